#include "beasts/BeastSealNinjaPanel.h"

#include "beasts/BeastController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/BeastObject.h"
#include "core/records/SigilObject.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"
#include "toolkit/QuadText.h"
#include "toolkit/TouchArea.h"

namespace {

enum Text {
    Chance = 18018,
    ChooseBoth = 18019,
    TooFewItems = 18021,
    Failed = 18022,
    Sealed = 18023,
    ChooseHeroFirst = 18024,
    NoBloodline = 10127,
};

constexpr int CardBeforeFirstBeast = 44008;
constexpr const char* buttons[] = {"btn_normal_seal", "btn_best_seal"};

// From the panel's origin, in design units.
constexpr Point GroundPlace{0, -18};
constexpr Point HeroPlace{-166, -182}, BeastPlace{166, -182};
constexpr double PlaceWidth = 195, PlaceHeight = 230, CardScale = 0.8;

// A column for each method: from its middle.
constexpr double ColumnX[] = {-148, 148};
constexpr double TermsHeight = -4, TermsWidth = 240, ButtonHeight = 262;
constexpr double FirstBonus = 42, BonusPitch = 30, BonusX = -124, BonusWidth = 122, BonusShift = 128, LineHeight = 30,
                 BonusSize = 18;
constexpr int MostBonuses = 6;
constexpr double BloodHeight = 160, BloodPitch = 88, BloodNameHeight = 200;

}

void BeastSealNinjaPanel::build()
{
    BasePanel::build();
    showWith({"beastseallock"}, [this] { show(); });
}

void BeastSealNinjaPanel::show()
{
    putImage("beast_seal_bg", GroundPlace.x, GroundPlace.y);
    addHeader({.title = "title_sealBeast",
        .plate = "title_c",
        .frame = "",
        .help = "sealBeast",
        .helpX = -20,
        .leadsTo = "addBeastPanel"});
    addPlaces();
    for (const int method : {0, 1})
        addMethod(method);
}

void BeastSealNinjaPanel::addPlaces()
{
    if (const Value hero = DataModel::roleCardList[ninjaContainer]; !hero.isNull())
        put(GameCard::of(hero), HeroPlace.x, HeroPlace.y)->setScale(CardScale);
    if (beastSeal != 0)
        put(make<GameCard>(std::to_string(CardBeforeFirstBeast + beastSeal)), BeastPlace.x, BeastPlace.y)
            ->setScale(CardScale);
    const auto addArea = [this](Point place, Action tapped) {
        put(touchArea(PlaceWidth, PlaceHeight, std::move(tapped)), place.x - PlaceWidth / 2, place.y - PlaceHeight / 2);
    };
    addArea(HeroPlace, [] {
        beastSeal = 0;
        hub().open("beastNinja");
    });
    addArea(BeastPlace, [] {
        if (ninjaContainer.empty())
            stage().addMsgboxPanel(getText(ChooseHeroFirst), Box::Ok);
        else
            hub().open("beastChooser");
    });
}

void BeastSealNinjaPanel::addMethod(int index)
{
    const Value terms = DataModel::parsedSetting("sealCost")[index];
    const double x = ColumnX[index];
    const auto putTerm = [&](const std::string& text, const char* side) {
        put(make<QuadText>(text, 22, White, TermsWidth, LineHeight, side), x - TermsWidth / 2,
            TermsHeight - LineHeight / 2);
    };
    putTerm(getText(Chance) + terms[0].text() + "%", "left");
    putTerm("x" + terms[1].text(), "right");
    PngBtn(x, ButtonHeight, buttons[index], [this, index] { seal(index); });

    const auto beast = DataModel::roleBeastList[beastSeal].as<BeastObject>();
    if (beast && !ninjaContainer.empty())
        addPreview(*beast, index);
}

void BeastSealNinjaPanel::addPreview(const BeastObject& beast, int index)
{
    const BeastObject::Sealed sealed{beast.gains(), DataModel::parsedSetting("sealCost")[index][2].toNumber()};
    int place = 0;
    sealed.beast.start.each([&](std::string_view attribute, const Value&) {
        if (place == MostBonuses)
            return;
        const std::string name = SigilObject::getPropNameByStr(attribute);
        put(make<QuadText>(
                name + ":" + std::to_string(sealed[attribute]), BonusSize, White, BonusWidth, LineHeight, "left"),
            ColumnX[index] + BonusX + place % 2 * BonusShift, FirstBonus + place / 2 * BonusPitch - LineHeight / 2);
        ++place;
    });
    const int card = DataModel::roleCardList[ninjaContainer]["card_id"].toInt();
    addBloodlines(beast.getBloodByNinja(card)[index], ColumnX[index]);
}

void BeastSealNinjaPanel::addBloodlines(const Value& bloodlines, double x)
{
    const auto putLine = [&](const std::string& text, double middle, double y, double width) {
        put(make<QuadText>(text, BonusSize, White, width, LineHeight), middle - width / 2, y - LineHeight / 2);
    };
    if (bloodlines.empty()) {
        putLine(getText(NoBloodline), x, BloodHeight, TermsWidth);
        return;
    }
    double middle = x - BloodPitch * (static_cast<double>(bloodlines.size()) - 1) / 2;
    for (const Value& id : bloodlines.items()) {
        const Value row = DataModel::bloodafterList[id];
        putImage("list_" + row["className"].text(), middle, BloodHeight);
        putLine(row["name"].text(), middle, BloodNameHeight, BloodPitch);
        middle += BloodPitch;
    }
}

void BeastSealNinjaPanel::seal(int method)
{
    if (ninjaContainer.empty() || beastSeal == 0) {
        stage().addMsgboxPanel(getText(ChooseBoth), Box::Ok);
        return;
    }
    const Value item = DataModel::setting("beastseal_cost_id");
    const int needed = DataModel::parsedSetting("sealCost")[method][1].toInt();
    if (needed > DataModel::roleItemList[item]["num"].toInt()) {
        const Value missing = Value::object({{"itemName", DataModel::itemList[item]["name"]}, {"needNum", needed}});
        stage().addMsgboxPanel(getText(TooFewItems, missing), Box::Ok);
        return;
    }
    const auto sealing = make<BeastController>();
    sealing->callback = [](const Value& reply) {
        stage().addMsgboxPanel(getText(reply["sealData"].empty() ? Failed : Sealed), Box::Ok);
    };
    sealing->beastSealToNinja(beastSeal, ninjaContainer, method);
}
