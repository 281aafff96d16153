#pragma once

#include "hub/InputDialog.h"
#include "toolkit/GameAssetManager.h"

// A letter to another player. It lies over the screen that opens it:
//
//     put(make<SendMailPanel>(Value::object({{"role_id", mail["uid"]}, {"name", mail["name"]}})));
class SendMailPanel : public InputDialog {
public:
    explicit SendMailPanel(Value user) : _user(std::move(user)) { }

protected:
    void build() override;

private:
    void show();
    void submit();

    const Value _user;
    AssetHold _art;
    Ref<NativeText> _letter;
};
