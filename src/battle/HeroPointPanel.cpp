#include "battle/HeroPointPanel.h"

#include "battle/ActivePointController.h"
#include "core/Hub.h"

namespace {

// In design units from the middle of the panel.
constexpr Point EventsPlace{92, -330}, StoryPlace{238, -330};

}

void HeroPointPanel::build()
{
    _title = "title_heroPoint";
    _hasRedBand = true;
    _arrowBlinks = false;
    StagePanel::build();
    setBtn(EventsPlace.x, EventsPlace.y, "btn_activePoint", [] { hub().open("getActivePointTimer"); });
    setBtn(StoryPlace.x, StoryPlace.y, "btn_normalpve", [] { hub().open("addPointPanel"); });
}

Ref<BaseView> HeroPointPanel::makeRow(int slot, const Value& record)
{
    return make<HeroPointView>(*this, slot, record);
}

std::string HeroPointView::ground() const
{
    return id == _panel.chain.nextAreaRow ? "point_bg2" : "heropoint_bg";
}

void HeroPointView::fight()
{
    make<ActivePointController>()->heroFight(Value::object({{"id", id}}));
}
