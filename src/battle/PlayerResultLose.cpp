#include "battle/PlayerResultLose.h"

#include "battle/FightResultEffect.h"
#include "battle/PlayedBattle.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "hub/MsgBoxPanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"

namespace {

// In design units; the banner from the corner of the design area, the rest from the middle of the group.
constexpr Point BannerPlace{320, 250}, GroupPlace{320, 560};
constexpr double SlideFrom = 400, SlideTime = 0.5;
constexpr double AdviceHeight = -120, ShortcutsHeight = -20, ShortcutPitch = 145;
constexpr double ButtonsHeight = 150, ButtonX = 130;
constexpr double NoticeHeight = 637; // between the two rows of buttons

constexpr int OpensAtLevel = 10003; // text

struct Shortcut {
    const char* picture;
    const char* entryPoint;
    const char* gate; // setting of its level
};
constexpr Shortcut shortcuts[] = {{"btn_levelup", "addHeroLeveUpPanel", ""}, {"btn_equip", "addEquipShowPanel", ""},
    {"btn_pill", "addNinjaPanel", ""}, {"btn_mark", "addSeekSigilPanel", "open_markLevel"}};

}

void PlayerResultLose::build()
{
    GameSprite::build();
    const auto layer = addLayer(make<GameLayer>(design().correctWidth, design().correctHeight, Black, 0.8));
    const auto buttons = layer->put(make<BaseSprite>(), GroupPlace.x, GroupPlace.y - SlideFrom);
    if (!DataModel::isInReview())
        addShortcuts(*buttons);
    buttons->PngBtn(-ButtonX, ButtonsHeight, "btn_fr_replay", [battle = _battle] { battle->review(); });
    buttons->PngBtn(ButtonX, ButtonsHeight, "btn_fr_sure", [battle = _battle] { battle->back(); });

    buttons->setAlpha(0);
    GameJuggler::move(buttons.get(), SlideTime, buttons->x(), GroupPlace.y * design().scale, 1,
        [layer = layer.get()] { layer->put(make<FightResultEffect>(false), BannerPlace.x, BannerPlace.y); });
}

void PlayerResultLose::addShortcuts(BaseSprite& buttons)
{
    buttons.putImage("lose_img", 0, AdviceHeight);
    double x = -1.5 * ShortcutPitch;
    for (const Shortcut& way : shortcuts) {
        buttons.PngBtn(x, ShortcutsHeight, way.picture, [this, way, battle = _battle] {
            const int needed = DataModel::setting(way.gate).toInt();
            if (DataModel::userObject->level < needed) {
                showNotice(getText(OpensAtLevel, Value::object({{"lv", needed}})));
                return;
            }
            battle->back();
            hub().open(way.entryPoint);
        });
        x += ShortcutPitch;
    }
}

// The common toast holds back all touches; here the other buttons keep working.
void PlayerResultLose::showNotice(const std::string& text)
{
    if (_notice)
        _notice->dispose();
    _notice = make<MsgBoxWarnPanel>(0, NoticeHeight);
    _notice->setTouchable(false);
    addChild(_notice);
    _notice->init(text, [notice = _notice.get()] { notice->remove_alpha([notice] { notice->dispose(); }); });
}
