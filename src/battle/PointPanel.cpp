#include "battle/PointPanel.h"

#include "battle/PointController.h"
#include "battle/SweepDialog.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"

#include <algorithm>

namespace {

constexpr int StarBoxRow = 128000;
constexpr int StoryRow = 128002; // the way to the next area stands between them

// In design units from the middle of the panel, and of a row.
constexpr Point EventsPlace{92, -330}, HeroesPlace{238, -330};
constexpr Point BoxPlace{-232, 0}, BoxButtonPlace{200, 0};

constexpr int StageGivesText = 17062;
constexpr int MostStars = 3;
constexpr int CanTake = 2; // state of a star box

// Where the lines of the areas lead.
void follow(const std::string& way)
{
    constexpr std::pair<const char*, const char*> entryPoints[] = {
        {"answer", "addAnswerPanel"},
        {"noodles", "addNoodlePanel"},
        {"activePoint", "getActivePointTimer"},
        {"beast", "addBeastPointPanel"},
        {"worldwar", "initWorldwar"},
    };
    for (const auto& [name, entryPoint] : entryPoints)
        if (way == name)
            hub().open(entryPoint);
}

} // namespace

void PointPanel::build()
{
    _title = "title_point";
    StagePanel::build();
    if (DataModel::isInReview())
        return;
    setBtn(EventsPlace.x, EventsPlace.y, "btn_activePoint", [] { hub().open("getActivePointTimer"); });
    setBtn(HeroesPlace.x, HeroesPlace.y, "btn_heropve", [] { hub().open("addHeroPointPanel"); });
}

Ref<BaseView> PointPanel::makeRow(int slot, const Value& record)
{
    return make<PointView>(*this, slot, record);
}

// A finished area shows its extra rows once the server keeps its star box.
std::vector<Value> PointPanel::getPvePoint(int area) const
{
    std::vector<Value> rows = StagePanel::getPvePoint(area);
    if (rows.empty() || rows.front()["id"].toInt() != chain.nextAreaRow)
        return rows;
    const Value award = DataModel::rolePointAwardList[area];
    if (award.isNull()) {
        rows.erase(rows.begin());
        return rows;
    }
    if (const int state = award["canget"].toInt(); state != 0) {
        const bool hasAllStars = std::all_of(
            rows.begin() + 1, rows.end(), [](const Value& stage) { return stage["stars"].toInt() >= MostStars; });
        rows.insert(rows.begin() + 1,
            Value::object({{"id", StarBoxRow}, {"pid", area}, {"isget", hasAllStars ? CanTake : state}}));
    }
    if (const Value row = DataModel::pveareaList[area]; row["func"].truthy())
        rows.insert(rows.begin(), Value::object({{"id", StoryRow}, {"talk", row["talk"]}, {"func", row["func"]}}));
    return rows;
}

std::string PointPanel::firstInfoLine(const Value&) const
{
    return getText(StageGivesText);
}

void PointPanel::showRows()
{
    openInfoOf(*chain.newest);
}

Ref<SweepDialog> PointPanel::makeSweepDialog(const Value& stage)
{
    return make<SweepDialog>(stage, "", SweepDialog::through<PointController>);
}

void PointView::build()
{
    StageView::build();
    if (id == StarBoxRow)
        buildStarBox();
    else if (id == StoryRow)
        buildLink("point_bg2", config["talk"].text(), [way = config["func"].text()] { follow(way); });
}

std::string PointView::ground() const
{
    if (id == _panel.chain.nextAreaRow)
        return "point_bg2";
    return _stage["isBoss"].isSet() ? "heropoint_bg" : "point_bg";
}

void PointView::buildStage()
{
    StageView::buildStage();
    addProgress(!DataModel::isInReview());
}

void PointView::fight()
{
    make<PointController>()->fight(Value::object({{"id", id}}));
}

void PointView::buildStarBox()
{
    const Value area = config["pid"];
    const Value box = DataModel::itemList[DataModel::pveareaList[area]["starBox"]];
    _tile->putImage("point_bg3");
    _tile->setFrame(box["className"].text(), BoxPlace.x, BoxPlace.y, box["rare"].text())->setScale(0.86);
    addShadowedText(300, 34, -160, -17, box["name"].text());
    const auto take = _tile->setBtn(BoxButtonPlace.x, BoxButtonPlace.y, "btn_point_award", [area] {
        make<PointController>()->getPointAward(Value::object({{"aid", area}}));
    });
    take->setEnabled(config["isget"].toInt() == CanTake);
}
