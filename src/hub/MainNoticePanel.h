#pragma once

#include "toolkit/BaseSprite.h"
#include "toolkit/GameAssetManager.h"

// The news that lie over the main screen after the sign-in. A card may lead to the feature that it
// tells of.
class MainNoticePanel : public BaseSprite {
protected:
    void build() override;

private:
    void showCards();

    AssetHold _art;
};
