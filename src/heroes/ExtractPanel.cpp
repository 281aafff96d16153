#include "heroes/ExtractPanel.h"

#include "core/DataModel.h"
#include "core/GuestHero.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "engine/Clock.h"
#include "engine/display/Image.h"
#include "heroes/ExtractController.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

namespace {

// In design units from the panel's origin.
constexpr Point GuestBoardPlace{0, -138}, PriceBoardPlace{0, 165};
constexpr Point CardPlace{-2, -142};
constexpr double CardScale = 0.95;
constexpr Point DaysLabelPlace{195, -106}, DaysPlace{195, -55}, DoublePlace{-190, -200};
constexpr Point OnePlace{-195, 250}, TenPlace{0, 250}, ByPointsPlace{195, 250};
constexpr double PriceDrop = 10; // from the middle of a button to its price
constexpr Point PointsPlace{130, 70}, PointPricePlace{-85, 142}, CountPlace{205, 142};

// In design units of the whole screen.
constexpr Point DialogPlace{320, 480}, OneByPointsPlace{215, 430}, TenByPointsPlace{425, 430}, ClosePlace{320, 535};

constexpr double FigureSize = 22;
constexpr Colour LimitColour = 0xff6a55;

constexpr int FirstDrawStep = 5; // of the tutorial
constexpr double Minute = 60 * 1000; // in milliseconds

// Asked before ten draws, as it stands.
constexpr const char* Question = "\"Are you sure click?\"";

void drawOne(ExtractController::Currency currency)
{
    if (ExtractController::canPay(currency))
        make<ExtractController>()->startOne(Value::object({{"type", currency}}));
}

void drawTenByPoints()
{
    if (ExtractController::canPay(ExtractController::Points, 10))
        make<ExtractController>()->startTenPoint();
}

} // namespace

void ExtractPanel::build()
{
    BasePanel::build();
    addHeader({.title = "title_extract", .frame = "", .leadsTo = "addShopMainPanel"});
    showWith({"extractCard"}, [this] { show(); });
}

// The tutorial goes on with the first hero only. When the reply that brought him is lost, he shows up later.
void ExtractPanel::dataChanged(std::string_view what)
{
    const std::vector<Value> heroes = DataModel::roleCardList.items();
    if (what == "belongings" && stage().isInGuide && stage().guideStep == FirstDrawStep && heroes.size() > 1)
        hub().open("addExtractResultPanel",
            Value::object({{"type", Value::object({{"type", ExtractController::Gems}})},
                {"cardId", heroes.back()["card_id"].text()}}));
}

void ExtractPanel::show()
{
    putImage("extract_bg1", GuestBoardPlace.x, GuestBoardPlace.y);
    putImage("extract_bg2", PriceBoardPlace.x, PriceBoardPlace.y);
    showGuest();
    if (DataModel::setting("lotteryCards_isDouble").isSet())
        putImage("extract_double", DoublePlace.x, DoublePlace.y);
    setBtn(OnePlace.x, OnePlace.y, "btn_extract_one", [] { drawOne(ExtractController::Gems); });
    setBtn(TenPlace.x, TenPlace.y, "btn_extract_ten", [this] { askForTen(); });
    setBtn(ByPointsPlace.x, ByPointsPlace.y, "btn_extract_point", [this] { openPointDialog(); });
    showPrices();
}

void ExtractPanel::showGuest()
{
    const Value hero = guestHero();
    if (hero.isNull())
        return;
    putImage("card_top_" + hero["className"].text(), CardPlace.x, CardPlace.y)->setScale(CardScale);
    const auto chip = putImage("hero_chip", CardPlace.x, CardPlace.y);
    chip->setScale(CardScale);
    chip->onTouch([](const Touch& touch) {
        if (touch.began())
            hub().open("addTimeNinjaHelp");
    });
    putImage("extract_dis", DaysLabelPlace.x, DaysLabelPlace.y);
    const auto days = put(make<QuadText>("", 30, White, 140, 40), DaysPlace.x - 70, DaysPlace.y - 20).get();
    const auto count = [days] { days->setText(std::to_string(guestDaysLeft())); };
    count();
    startTimer(days, Minute, count);
}

void ExtractPanel::showPrices()
{
    const auto show = [this](Point middle, const std::string& text) {
        return put(make<QuadText>(text, FigureSize, White, 160, 30), middle.x - 80, middle.y - 15);
    };
    const int points = static_cast<int>(DataModel::userObject->point);
    const int pointPrice = ExtractController::price(ExtractController::Points);
    show({OnePlace.x, OnePlace.y + PriceDrop}, std::to_string(ExtractController::price(ExtractController::Gems)));
    show({TenPlace.x, TenPlace.y + PriceDrop}, std::to_string(ExtractController::price(ExtractController::Gems, 10)));
    const std::string held = std::to_string(points), limit = "/" + DataModel::setting("pointlimit").text();
    show(PointsPlace, held + limit)
        ->setTextColor(static_cast<int>(held.size()), static_cast<int>((held + limit).size()) - 1, LimitColour);
    show(PointPricePlace, std::to_string(pointPrice));
    show(CountPlace, std::to_string(pointPrice > 0 ? points / pointPrice : 0));
}

void ExtractPanel::askForTen()
{
    if (DataModel::userObject->isBeyondCardLimit() || !ExtractController::canPay(ExtractController::Gems, 10))
        return;
    stage().addMsgboxPanel(Question, Box::YesNo, [] { make<ExtractController>()->startTen(); });
}

// Nothing beneath it can be touched.
void ExtractPanel::openPointDialog()
{
    if (_pointDialog)
        _pointDialog->dispose();
    const auto dialog = make<GameLayer>(design().correctWidth, design().correctHeight, Black, 0);
    _pointDialog = put(dialog, -DesignStage::rawWidth / 2, -488);
    dialog->putImage("msgbox_frame", DialogPlace.x, DialogPlace.y);
    dialog->setBtn(
        OneByPointsPlace.x, OneByPointsPlace.y, "btn_point_ext_one", [] { drawOne(ExtractController::Points); });
    dialog->setBtn(TenByPointsPlace.x, TenByPointsPlace.y, "btn_point_ext_ten", drawTenByPoints);
    dialog->setBtn(ClosePlace.x, ClosePlace.y, "btn_close", [this] { _pointDialog->dispose(); });
}
