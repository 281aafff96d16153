#include "social/NationalNoticeView.h"

#include "core/ServerTime.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/NationalWarController.h"
#include "toolkit/Countdown.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

constexpr int Welcome = 19183; // text
constexpr const char* NotOpenYet = "Nation war not open yet";

enum TarquellsCall { Called = 1, Joined };

// From the middle of the screen's upper edge, in design units.
constexpr double BoardY = 480, BoardButtonY = 815;
constexpr Rectangle WelcomeBox{-260, 160, 520, 500};

// From the middle of a phase's picture.
constexpr Rectangle UpperField{-45, 18, 219, 30}, LowerField{-45, 74, 219, 30};
constexpr double PhaseButtonY = 185;
constexpr double TextSize = 24;

void tell(const char* text)
{
    stage().addMsgboxPanel(text, Box::Ok);
}

}

WarDates::WarDates(const Value& reply)
    : signUpEnds(serverTime() + reply["first_time"].toNumber()),
      battleBegins(std::max(serverTime(), signUpEnds) + reply["second_time"].toNumber()),
      startDay(reply["startDay"].text()), endDay(reply["endDay"].text())
{
}

// --- The board

void NationalNoticeView::build()
{
    BaseSprite::build();
    putImage("noticeBoard", 0, BoardY);
    put(make<QuadText>(getText(Welcome), 28, Black, WelcomeBox.width, WelcomeBox.height, "left", "top"), WelcomeBox.x,
        WelcomeBox.y);
    setPngBtn(0, BoardButtonY, "btn_sure_a", [this] { exit(); });
}

void NationalNoticeView::exit()
{
    disposeChildren();
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [this](const Value& reply) { refush(reply); });
    request->getDeadLine(_entry);
}

void NationalNoticeView::refush(const Value& reply)
{
    const WarDates dates(reply);
    const bool isSignedUp = _entry["registration"].toInt() == 1;
    const int call = _entry["tarquell_registration"].toInt();
    Ref<WarPhasePanel> phase;
    if (reply["first_time"].toNumber() <= 0) {
        if (isSignedUp && reply["second_time"].toNumber() > 0)
            phase = make<NationalwarfightPanel>(dates);
    } else if (call == Joined) {
        phase = make<NationalwarfenpeiPanel>(dates);
    } else if (isSignedUp) {
        phase = make<NationalwarTarquellPanel>(call == Called, dates);
    } else if (_entry["registration"].same(0)) { // who may not sign up has none
        phase = make<NationalwarEnterPanel>(dates);
    }
    if (phase)
        put(phase, 0, BoardY);
}

// --- All phases

void WarPhasePanel::show(const std::string& picture, double until, const std::optional<std::string>& day)
{
    const auto addText = [this](const Rectangle& field, const std::string& text) {
        return put(make<QuadText>(text, TextSize, White, field.width, field.height, "left"), field.x, field.y);
    };
    putImage(picture);
    if (day)
        addText(UpperField, *day);
    _time = addText(day ? LowerField : UpperField, "");

    _countdown = make<Countdown>(this);
    _countdown->show = [this](int left) { _time->setText(TimeFormat::getTimerString(left)); };
    _countdown->ended = [this] { end(); };
    _countdown->start(until);
}

void WarPhasePanel::end()
{
    giveWayTo(make<NationalwarfightPanel>(_dates));
}

bool WarPhasePanel::isOver() const
{
    return _countdown->left() == 0;
}

void WarPhasePanel::giveWayTo(Ref<WarPhasePanel> next)
{
    next->moveTo(x(), y());
    parent()->addChild(next);
    dispose();
}

// --- Each phase

void NationalwarEnterPanel::build()
{
    WarPhasePanel::build();
    show("nationalwar_kaiqi", _dates.signUpEnds, _dates.startDay);
    PngBtn(0, PhaseButtonY, "btn_canzhan", [this] { press(); });
}

void NationalwarEnterPanel::press()
{
    if (isOver()) {
        tell("Join time is over");
        return;
    }
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [this](const Value& reply) {
        if (reply["registration"].toInt() == 1)
            giveWayTo(make<NationalwarTarquellPanel>(reply["tarquell_registration"].toInt() == Called, _dates));
    });
    request->getSignUp();
}

void NationalwarTarquellPanel::build()
{
    WarPhasePanel::build();
    show("nationalwar_baoming", _dates.signUpEnds);
    PngBtn(0, PhaseButtonY, "btn_jiarutarquell", [this] { press(); });
}

void NationalwarTarquellPanel::press()
{
    if (isOver()) {
        tell("Join Tarquell time is over");
        return;
    }
    if (!_isCalled) {
        tell("You don't have qualification join the  Tarquell");
        return;
    }
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [this](const Value& reply) {
        if (reply["tarquell_registration"].toInt() == Joined)
            giveWayTo(make<NationalwarfenpeiPanel>(_dates));
    });
    request->getTarquellUp();
}

void NationalwarfenpeiPanel::build()
{
    WarPhasePanel::build();
    show("nationalwar_tarquell", _dates.signUpEnds);
    PngBtn(0, PhaseButtonY, "guanbi", [this] { isOver() ? end() : tell(NotOpenYet); });
}

void NationalwarfightPanel::build()
{
    WarPhasePanel::build();
    show("nationalwar_juanxian", _dates.battleBegins, _dates.endDay);
    setPngBtn(0, PhaseButtonY, "btn_sure_a", [this] { press(); });
}

void NationalwarfightPanel::press()
{
    if (!isOver())
        tell(NotOpenYet);
    dispose();
}
