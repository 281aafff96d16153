#include "hub/MsgBoxPanel.h"

#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameText.h"
#include "toolkit/QuadText.h"

namespace {

// In design units from the middle of a box.
constexpr Point MessagePlace{-180, -100};
constexpr double ButtonRow = 75;
constexpr double ButtonPitch = 200;
constexpr double FourButtonsPitch = 134;
constexpr double FourButtonsFontSize = 22;

constexpr double AutomaticPress = 200; // milliseconds
constexpr int GuideStepOfTheBox = 27; // the tutorial waits for a press on a box

constexpr Point ToastTextPlace{0, -20};
constexpr double ToastStretch = 1.4;
constexpr double ToastTime = 1.5;
constexpr double ToastPop = 0.2;
constexpr double ToastFade = 0.3;

constexpr double FamilyCoverOffset = 55;
constexpr Point FamilyMessagePlace{-200, -170};
constexpr double FamilyButtonRow = 20;

// A button of the full-bag box that leads to another screen instead of the caller's function.
struct WayOut {
    int text;
    const char* entryPoint;
};
constexpr WayOut WaysOut[] = {{10144, "addShopMainPanel"}, {10145, "addHeroLeveUpPanel"}, {10147, "addBagPanel"}};
constexpr int CloseText = 10146;

// Where the n-th of `count` buttons stands, counted from the middle.
double inRow(int index, int count, double pitch)
{
    return (index - (count - 1) / 2.0) * pitch;
}

} // namespace

void MsgBoxPanel::build()
{
    BaseSprite::build();
    relocate(*this, _posX, _posY, true);
    putImage("msgbox_frame");
}

void MsgBoxPanel::init(const std::string& text, Box type, Action success, Action fail, bool isAuto)
{
    _success = std::move(success);
    _fail = std::move(fail);
    disposeChildren(1);
    // What lies on a new sheet is something else to a double tap: its second half doesn't answer the next question.
    _sheet = put(make<BaseSprite>());
    _sheet->put(make<QuadText>(text, 36, White, 360, 100, "center", "center", true), MessagePlace.x, MessagePlace.y);
    // From the offers no way leads back into the tutorial.
    addButtons(type == Box::OkOrRecharge && stage().isInGuide ? Box::Ok : type);

    ++_filling;
    if (isAuto && (type == Box::Ok || type == Box::OkInBattle))
        runLater(this, AutomaticPress, [this, filling = _filling] {
            if (filling == _filling && parent())
                succeed();
        });
}

void MsgBoxPanel::addButtons(Box type)
{
    const Action yes = [this] { succeed(); };
    const Action no = [this] { refuse(); };
    const auto pair = [this](const char* left, const Action& leftAction, const char* right, const Action& rightAction) {
        _sheet->setBtn(inRow(0, 2, ButtonPitch), ButtonRow, left, leftAction);
        _sheet->setBtn(inRow(1, 2, ButtonPitch), ButtonRow, right, rightAction);
    };

    switch (type) {
    case Box::YesNo:
        pair("btn_yes", yes, "btn_no", no);
        break;
    case Box::Ok:
    case Box::OkInBattle:
        _sheet->setBtn(0, ButtonRow, "btn_sure", yes);
        break;
    case Box::NoButton:
        break;
    case Box::FullBag: {
        const auto add = [this](int index, int text, Action action) {
            _sheet->setBtn(inRow(index, 4, FourButtonsPitch), ButtonRow, "btn_bg_b", std::move(action), {},
                getText(text), "", FourButtonsFontSize);
        };
        int index = 0;
        for (const WayOut& way : WaysOut)
            add(index++, way.text, [this, way] {
                _success = [way] { hub().open(way.entryPoint); };
                succeed();
            });
        add(index, CloseText, yes);
        break;
    }
    case Box::OkOrRecharge:
        pair("btn_sure", yes, "btn_recharge_b", [this] {
            hub().open("addRechargePanel");
            stage().removeMsgBoxPanel(*this);
        });
        break;
    case Box::GoTo:
        _sheet->setBtn(0, ButtonRow, "btn_goto", yes);
        break;
    case Box::GoToOrClose:
        pair("btn_goto", yes, "btn_close", no);
        break;
    }
}

// The box closes first, so that the function may open the next one.
void MsgBoxPanel::succeed()
{
    const Action success = std::exchange(_success, {});
    stage().removeMsgBoxPanel(*this);
    if (success)
        success();
    if (stage().guideStep == GuideStepOfTheBox)
        hub().addGameMask(GuideStepOfTheBox + 1);
}

void MsgBoxPanel::refuse()
{
    const Action fail = std::exchange(_fail, {});
    stage().removeMsgBoxPanel(*this);
    if (fail)
        fail();
}

void MsgBoxWarnPanel::build()
{
    BaseSprite::build();
    relocate(*this, _posX, _posY, true);
    putImage("msgbox_warn")->setScaleX(ToastStretch);
}

void MsgBoxWarnPanel::init(const std::string& text, Action then)
{
    disposeChildren(1);
    auto message = make<GameText>(300, 40, text, White, true, 25);
    message->setPivotX(half(message->width()));
    put(message, ToastTextPlace.x, ToastTextPlace.y);

    setScale(0);
    setAlpha(0);
    scheduler().tween(this, ToastPop, "easeOut").scaleTo(1, 1).fadeTo(1);
    // Not a tween of the toast: the next showing ends those.
    if (then)
        runLater(this, ToastTime * 1000, std::move(then));
}

void MsgBoxWarnPanel::remove(Action then)
{
    scheduler().tween(this, ToastPop, "easeOut").scaleTo(0, 0).fadeTo(0).onComplete(std::move(then));
}

void MsgBoxWarnPanel::remove_alpha(Action then)
{
    scheduler().tween(this, ToastFade, "easeOut").fadeTo(0).onComplete(std::move(then));
}

void NewMsgBoxPanel::build()
{
    BaseSprite::build();
    relocate(*this, _posX, _posY, true);
    auto cover = make<Quad>(design().correctWidth, design().correctHeight, Black);
    cover->setAlpha(0.7);
    ::rePivot(*cover);
    put(cover, 0, FamilyCoverOffset);
    putImage("family_notice", 0, -FamilyCoverOffset);
}

void NewMsgBoxPanel::init(const std::string& text, FamilyBox type, Action success, Action fail)
{
    put(make<QuadText>(text, 34, White, 400, 100, "center", "center", true), FamilyMessagePlace.x,
        FamilyMessagePlace.y);

    const Action yes = [success = std::move(success)] {
        stage().removeNewMsgBoxPanel();
        if (success)
            success();
    };
    if (type == FamilyBox::Yes) {
        setBtn(0, FamilyButtonRow, "n_btn_yes", yes);
        return;
    }
    setBtn(inRow(0, 2, ButtonPitch), FamilyButtonRow, "n_btn_yes", yes);
    setBtn(inRow(1, 2, ButtonPitch), FamilyButtonRow, "n_btn_no", [fail = std::move(fail)] {
        stage().removeNewMsgBoxPanel();
        if (fail)
            fail();
    });
}
