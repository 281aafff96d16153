#include "growth/BloodafterPanel.h"

#include "core/DataModel.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"
#include "growth/BloodInfo.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

enum Text { NeverOpens = 10160, OpensAtLevel = 10161 };

constexpr int Places = 8, PlacesInLine = 4, PossibleInLine = 4;

// From the panel's origin, in design units.
constexpr double CardShift = -58, CardScale = 0.9;
constexpr Point FramePlace{125, -88}, HeadingPlace{125, -192};
constexpr double PossibleTop = -170, PossibleWidth = 80, PossibleHeight = 70, PossibleLines = 3;
constexpr double PlacesX = 12, PlacesTop = 50, PlaceWidth = 140, PlaceHeight = 100;
constexpr double SheetHeight = 78; // the middle between the bars
constexpr double LevelSize = 26, NeverSize = 24, LevelWidth = 90, LevelHeight = 36;

// A bloodline that the hero can have.
class BloodInitView : public BaseView {
public:
    BloodInitView(int dataIndex, const Value& bloodline, Action tapped)
        : BaseView(dataIndex, bloodline), _tapped(std::move(tapped))
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        putImage("s_" + DataModel::bloodafterList[config]["className"].text());
        putImage("bloodframe_a");
        onTap(*this, _tapped);
    }

private:
    const Action _tapped;
};

// A place of the hero. Its record names the `bloodline` in it, 0 for none, and the level at which it opens.
class BloodView : public BaseView {
public:
    BloodView(int dataIndex, const Value& place, Action tapped) : BaseView(dataIndex, place), _tapped(std::move(tapped))
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        putImage("blood_bg");
        if (const int level = config["opensAt"].toInt(); level > 0)
            putLevel(level);
        else if (config["bloodline"].isSet())
            putImage(DataModel::bloodafterList[config["bloodline"]]["className"].text());
        putImage("blood_fg");
        if (!config["opensAt"].truthy())
            onTap(*this, _tapped);
    }

private:
    void putLevel(int level)
    {
        const bool isPossible = level <= static_cast<int>(DataModel::levelList.size());
        const std::string text
            = isPossible ? getText(OpensAtLevel, Value::object({{"lv", level}})) : getText(NeverOpens);
        addShadowedText(LevelWidth, LevelHeight, -LevelWidth / 2, -LevelHeight / 2, text,
            isPossible ? LevelSize : NeverSize, White, "center");
    }

    const Action _tapped;
};

} // namespace

void BloodafterPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "title_ninja", .help = "bloodafter", .helpX = -20, .leadsTo = "addNinjaPanel"});
    initHeroBlock();
    _heroLayer->setScale(CardScale);
    relocate(*_heroLayer, CardShift);
    putImage("com_skill_frame", FramePlace.x, FramePlace.y);
    putImage("hero_blood_fg", HeadingPlace.x, HeadingPlace.y);

    const auto showSheet = [this](Ref<BloodInfo> sheet) {
        sheet->closed = [this] { setCardBlood(); };
        put(std::move(sheet), 0, SheetHeight);
    };
    _possible = make<CustomizeChooser>(
        [showSheet](int slot, const Value& bloodline) {
            return make<BloodInitView>(
                slot, bloodline, [showSheet, bloodline] { showSheet(make<BloodInfo>(bloodline.toInt())); });
        },
        PossibleWidth, PossibleHeight, PossibleInLine);
    put(make<ScrollContainer>(_possible, PossibleInLine * PossibleWidth, PossibleLines * PossibleHeight), FramePlace.x,
        PossibleTop);
    _places = make<CustomizeChooser>(
        [showSheet](int slot, const Value& place) {
            return make<BloodView>(slot, place, [showSheet, slot, bloodline = place["bloodline"].toInt()] {
                showSheet(make<BloodInfo>(bloodline, ScrollPanel::curHeroId, slot));
            });
        },
        PlaceWidth, PlaceHeight, PlacesInLine);
    put(_places, PlacesX, PlacesTop);
    for (int place = 1; place < Places; ++place) // an arrow leads into each but the first
        putImage("sigil_arrow", PlacesX + (place % PlacesInLine - PlacesInLine / 2) * PlaceWidth,
            PlacesTop + (place / PlacesInLine + 0.5) * PlaceHeight);

    addAllHeroes([this] { refresh(); });
}

void BloodafterPanel::refresh()
{
    setHeroCard(ScrollPanel::curHeroId);
    _possible->setData(BloodInfo::bloodlinesOf(ScrollPanel::curHeroId));
    setCardBlood();
}

void BloodafterPanel::setCardBlood()
{
    const auto hero = ScrollPanel::curHero();
    if (!hero)
        return;
    const Value levels = DataModel::parsedSetting("bloodSlot_openLv"), blood = hero->blood->blood;
    std::vector<Value> places;
    for (int place = 0; place < std::max(Places, static_cast<int>(blood.size())); ++place) {
        const int level = levels[place].toInt();
        places.push_back(
            Value::object({{"opensAt", hero->level < level ? level : 0}, {"bloodline", blood[place].toInt()}}));
    }
    _places->setData(std::move(places));
}
