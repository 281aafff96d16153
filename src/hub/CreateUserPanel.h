#pragma once

#include "hub/InputDialog.h"
#include "toolkit/GameAssetManager.h"

class GameText;

// Asks a new player for the name of his character.
class CreateUserPanel : public InputDialog {
public:
    // Names may not contain banned words, nor two different ones of six letters that only together
    // say something bad.
    static bool checkName(const std::string& name);

protected:
    void build() override;

private:
    void show();
    void confirm();

    AssetHold _art;
    Ref<NativeText> _name;
    Ref<GameText> _message;
};
