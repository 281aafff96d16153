#pragma once

#include "toolkit/BaseSprite.h"

class MsgBoxWarnPanel;
class PlayedBattle;

// The screen after a defeat. It leads to where the player can make his heroes stronger, shows the
// battle again, or goes back.
class PlayerResultLose : public GameSprite {
public:
    explicit PlayerResultLose(PlayedBattle& battle) : _battle(&battle) { }

protected:
    void build() override;

private:
    void addShortcuts(BaseSprite& buttons);
    void showNotice(const std::string& text);

    PlayedBattle* _battle;
    Ref<MsgBoxWarnPanel> _notice;
};
