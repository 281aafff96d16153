#include "social/CheckMailPanel.h"

#include "core/Hub.h"
#include "core/ObjectKind.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "social/MailController.h"
#include "social/SendMailPanel.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

constexpr int ReallyDelete = 10059; // text

// Anybody can write to the player, and each letter is drawn.
constexpr std::size_t MostLetters = 2000;

// From the panel's origin, in design units. The sheet lies in the middle of the screen.
constexpr double SheetY = -8;
constexpr Rectangle HeadingBox{-250, SheetY - 388, 420, 46}, BodyBox{-250, SheetY - 310, 500, 400},
    SignatureBox{-250, SheetY + 120, 500, 40};
constexpr double AwardsX = -240, AwardsY = SheetY + 226, AwardPitch = 70, AwardScale = 0.9;
constexpr double TakeX = -190, ReplyX = 0, CloseX = 190, ButtonsY = SheetY + 345;

// A hero may come in an evolved form. Currencies have no frame.
Ref<GameFrame> frameOfAward(const Value& id, const Value& award)
{
    switch (kindOfId(id)) {
    case ObjectKind::Card:
        return heroFrame(Value::object({{"card_id", id}, {"evo_level", award["evo"].toInt()}}));
    case ObjectKind::Equip:
    case ObjectKind::Item:
    case ObjectKind::Jewel:
        return frameOf(id);
    default:
        return nullptr;
    }
}

} // namespace

void CheckMailPanel::build()
{
    BasePanel::build();
    _ground = make<Backdrop>(*this,
        Backdrop::Style{
            .sets = {"mail_BG"}, .picture = "mainBG", .hides = Backdrop::BothBars, .shown = [this] { show(); }});
}

void CheckMailPanel::show()
{
    putImage("mail_BG", 0, SheetY);
    addLetter();
    addAwards();
    addButtons();
}

void CheckMailPanel::addLetter()
{
    const auto write
        = [this](const Rectangle& box, const char* field, double size, const char* hAlign, const char* vAlign) {
              const std::string text = firstCharacters(_mail[field].text(), MostLetters);
              put(make<QuadText>(text, size, White, box.width, box.height, hAlign, vAlign), box.x, box.y);
          };
    write(HeadingBox, "name", 32, "left", "center");
    write(BodyBox, "info", 28, "left", "top");
    write(SignatureBox, "form", 26, "right", "center");
}

void CheckMailPanel::addAwards()
{
    double x = AwardsX;
    _mail["award"].each([&](std::string_view id, const Value& award) {
        if (const auto frame = frameOfAward(id, award)) {
            put(frame, x, AwardsY)->setScale(AwardScale);
            x += AwardPitch;
        }
    });
}

void CheckMailPanel::addButtons()
{
    const Value key = _mail["key"];
    if (MailController::hasAwards(_mail))
        setPngBtn(TakeX, ButtonsY, "btn_accept_a", [key] { make<MailController>()->getMail(key); });
    else
        setBtn(TakeX, ButtonsY, "del_mail_btn", [key] {
            stage().addMsgboxPanel(getText(ReallyDelete), Box::YesNo, [key] { make<MailController>()->delMail(key); });
        });
    if (_mail["id"].same("friend_mail"))
        setBtn(ReplyX, ButtonsY, "btn_replymail", [this] {
            put(make<SendMailPanel>(Value::object({{"role_id", _mail["uid"]}, {"name", _mail["name"]}})));
        });
    setPngBtn(CloseX, ButtonsY, "btn_close_a", [] { hub().open("addMailPanel"); });
}
