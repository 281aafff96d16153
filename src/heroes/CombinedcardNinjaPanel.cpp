#include "heroes/CombinedcardNinjaPanel.h"

#include "battle/CombinedcardController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/TouchArea.h"

#include <algorithm>

namespace {

enum Text { Saved = 19138, PlacesEmpty = 19139 };

// From the panel's origin, in design units.
constexpr Point RingPlace{0, 10};
constexpr Point SavePlace{0, 290};

// The places around the fusion card: two above it, one on each side, two below. A card with more members has
// the corners, too.
constexpr int PlacesOfRing = 6;
const std::vector<Point> RingPlaces{
    {-85, -129}, {85, -129}, {-139, 0}, {139, 0}, {-85, 136}, {85, 136}, // of the ring
    {-230, -129}, {230, -129}, {-230, 136}, {230, 136}, // the corners
};
constexpr double CellWidth = 130, CellHeight = 120, TouchSize = 90;

Value neededHeroes()
{
    return DataModel::fateCardList[DataModel::roleCardList[CombinedcardNinjaPanel::_curHeroId]["card_id"]]["fate"];
}

// A place of the ring. Its record is the hero who was chosen for it, "open" without one, or "close" where
// the fusion card has no place.
class CombinedcardNonjaView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        if (config.same("close"))
            return;
        if (dataIndex >= PlacesOfRing)
            putEmptyGround(*this, "scroll_frame_bg"); // the ring is painted with six
        if (const Value hero = DataModel::roleCardList[config]; !hero.isNull())
            put(heroFrame(hero, HeroFrame::Large, OnTap::Nothing));
        const auto area = put(touchArea(TouchSize, TouchSize), -TouchSize / 2, -TouchSize / 2);
        area->onTouch([this](const Touch& touch) {
            if (touch.began())
                hub().open("addCombinedcardChoosePanel", dataIndex);
        });
    }
};

} // namespace

void CombinedcardNinjaPanel::build()
{
    BasePanel::build();
    addHeader({.title = "hero_cooperate_title", .leave = [] {
                   list.clear();
                   hub().open("addNinjaPanel", _curHeroId);
               }});
    showWith({"resolve"}, [this] { show(); });
}

void CombinedcardNinjaPanel::show()
{
    putImage("combin_frame_bg", RingPlace.x, RingPlace.y);
    putImage("btn_reslve_frame", SavePlace.x, SavePlace.y);
    if (const Value fusionCard = DataModel::roleCardList[_curHeroId]; !fusionCard.isNull())
        put(heroFrame(fusionCard, HeroFrame::Large, OnTap::Nothing), RingPlace.x, RingPlace.y);
    setPngBtn(SavePlace.x, SavePlace.y, "btn_hero_cooperate_a", [this] { save(); });
    _ring = make<CustomizeChooser>(rowsOf<CombinedcardNonjaView>(), CellWidth, CellHeight, 2);
    _ring->places = RingPlaces;
    put(_ring, RingPlace.x, RingPlace.y);
    refresh();
}

void CombinedcardNinjaPanel::refresh()
{
    const int open = static_cast<int>(neededHeroes().size());
    std::vector<Value> places;
    for (int place = 0; place < std::max(open, PlacesOfRing); ++place) {
        const auto chosen = list.find(place);
        places.push_back(place >= open ? Value("close") : chosen == list.end() ? Value("open") : Value(chosen->second));
    }
    _ring->setData(std::move(places));
}

void CombinedcardNinjaPanel::save()
{
    if (DataModel::roleCardList[_curHeroId].isNull() || list.size() < neededHeroes().size()) {
        stage().addMsgboxPanel(getText(PlacesEmpty), Box::Ok);
        return;
    }
    Value members = Value::list();
    for (const auto& [place, hero] : list)
        members.push(hero);
    const auto controller = make<CombinedcardController>();
    controller->callback = whileAlive(this, [this] { celebrate(); });
    controller->saveGroup(Value::object({{"id", _curHeroId}, {"group", members}}));
}

// The members melt into one. Then all places are open again, for others.
void CombinedcardNinjaPanel::celebrate()
{
    list.clear();
    _shield.lay(*this);
    _ring->melt([this] {
        _shield.lift();
        refresh();
        stage().addMsgboxPanel(getText(Saved), Box::Ok);
    });
}
