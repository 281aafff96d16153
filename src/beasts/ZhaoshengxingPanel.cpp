#include "beasts/ZhaoshengxingPanel.h"

#include "beasts/SummonController.h"
#include "beasts/summonScrollPanel.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

constexpr int MaterialsShort = 10061; // text
constexpr int Rings = 7, StarsInRing = 9;
constexpr double Long = 10000; // from here on a gain is told in thousands

// From the top of the screen, in design units.
constexpr Point BoardPlace{0, 488};
constexpr double NodeY = 237, NodePitch = 80;
constexpr Point StarPlaces[StarsInRing]
    = {{-230, 420}, {-180, 540}, {-70, 570}, {-120, 450}, {30, 390}, {-5, 490}, {105, 540}, {140, 420}, {220, 480}};
constexpr double PlateBelowStar = 40, PlateWidth = 110, PlateHeight = 30;
constexpr Rectangle Summary{-270, 740, 540, 48};
constexpr Point CostPlace{-225, 672}, ButtonPlace{190, 690};
constexpr Rectangle CostName{-175, 655, 220, 36};

std::string labelOf(std::string_view attribute)
{
    static constexpr std::pair<std::string_view, const char*> labels[]
        = {{"hp", "HP"}, {"magic_atk", "G.ATK"}, {"magic_def", "G.DEF"}, {"skill_atk", "N.ATK"}, {"skill_def", "N.DEF"},
            {"atk", "T.ATK"}, {"def", "T.DEF"}, {"hit_value", "Hit"}, {"avoid_value", "Dodge"}};
    const auto* found = std::ranges::find(labels, attribute, [](const auto& label) { return label.first; });
    return found == std::end(labels) ? "" : found->second;
}

// What a star or a full ring brings. Where it is several things, the last one of them is shown.
struct Gain {
    explicit Gain(const Value& row)
    {
        row.each([this](std::string_view attribute, const Value& gain) {
            label = labelOf(attribute);
            value = gain.toNumber();
            isThere = true;
        });
    }
    std::string text() const
    {
        const std::string number = value < Long ? Value(value).text() : shortNumber(value);
        return isThere ? label + ":" + number : "";
    }

    std::string label;
    double value = 0;
    bool isThere = false;
};

int ringOf(const Value& summon)
{
    return summon["summon_break_level"].toInt();
}

Value rowOf(const Value& summon)
{
    return DataModel::summonlist[summon["summon_id"]];
}

Gain starGain(int ring)
{
    return Gain(rowOf(summonScrollPanel::curSummon())["summonStarChange"][std::min(ring + 1, Rings)]);
}

// A ring: a moon when it is full. A press shows its stars.
class ZhaoshengxingView : public BaseView {
public:
    ZhaoshengxingView(int dataIndex, Value config, std::function<void(int ring)> pressed)
        : BaseView(dataIndex, std::move(config)), _pressed(std::move(pressed))
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        const int ring = config["state"].toInt(), reached = ringOf(config);
        const auto moon = putImage(ring < reached ? "big_" + std::to_string(ring) : "876");
        if (ring <= reached)
            onTap(*moon, [this, ring] { _pressed(ring); });
    }

private:
    std::function<void(int ring)> _pressed;
};

} // namespace

void ZhaoshengxingPanel::build()
{
    BasePanel::build();
    putImage("868", BoardPlace.x, BoardPlace.y);
    addHeader({.title = "850", .frame = "", .leave = [] { hub().open("addZhaohuanshou", summonScrollPanel::curID); }});
    const auto show = [this](int ring) { refresh(StarsInRing, ring, ring == ringOf(summonScrollPanel::curSummon())); };
    const auto node = [show](int slot, const Value& config) -> Ref<BaseView> {
        return make<ZhaoshengxingView>(slot, config, show);
    };
    _nodes = put(make<CustomizeChooser>(node, NodePitch, NodePitch, Rings), 0, NodeY - NodePitch / 2);
    _content = put(make<BaseSprite>());
    PngBtn(ButtonPlace.x, ButtonPlace.y, "zhao_shengjie", [this] { press(); });
    refresh(0, 0, true);
}

void ZhaoshengxingPanel::dataChanged(std::string_view what)
{
    if (what == "rolesummonlist")
        refresh(0, 0, true);
}

void ZhaoshengxingPanel::refresh(int index, int refbigindex, bool isCurrent)
{
    const Value summon = summonScrollPanel::curSummon();
    const int ring = isCurrent ? ringOf(summon) : refbigindex;
    const int lit = ring == Rings ? StarsInRing : isCurrent ? summon["summon_star_level"].toInt() : index;
    _content->disposeChildren();
    showNodes();
    showStars(lit, ring);
    showSummary(lit, ring, isCurrent);
    showCosts();
}

void ZhaoshengxingPanel::showNodes()
{
    const Value summon = summonScrollPanel::curSummon();
    std::vector<Value> nodes;
    for (int ring = 0; ring < Rings; ++ring)
        nodes.push_back(Value::object({{"id", summon["id"]}, {"summon_id", summon["summon_id"]}, {"state", ring},
            {"summon_break_level", ringOf(summon)}, {"summon_star_level", summon["summon_star_level"]}}));
    _nodes->setData(std::move(nodes));
}

void ZhaoshengxingPanel::showStars(int lit, int ring)
{
    const std::string gain = starGain(ring).text();
    const std::string star = "xiao_" + std::to_string(std::min(ring, Rings - 1));
    for (int i = 0; i < StarsInRing; ++i) {
        const Point place = StarPlaces[i];
        _content->putImage(i < lit ? star : "885", place.x, place.y);
        if (i >= lit)
            continue;
        const double plateY = place.y + PlateBelowStar;
        _content->putImage("877", place.x, plateY);
        _content->put(make<QuadText>(gain, 18, White, PlateWidth, PlateHeight), place.x - PlateWidth / 2,
            plateY - PlateHeight / 2);
    }
}

void ZhaoshengxingPanel::showSummary(int lit, int ring, bool isCurrent)
{
    const Value summon = summonScrollPanel::curSummon(), rings = rowOf(summon)["summonBreakChange"];
    const int reached = ringOf(summon);
    std::string text;
    if (reached == Rings)
        text = Gain(rings[ring]).text();
    else if (const Gain star = starGain(ring); star.value * lit != 0)
        text = star.label + " : " + Value(meantSum(star.value * lit)).text();
    if (ring < reached && !isCurrent)
        text = Gain(rings[ring + 1]).text();
    _content->put(make<QuadText>(text, 26, White, Summary.width, Summary.height), Summary.x, Summary.y);
}

void ZhaoshengxingPanel::showCosts()
{
    const Value summon = summonScrollPanel::curSummon();
    const auto costs = itemMaterials(rowOf(summon)["summonStarItem"][ringOf(summon)]);
    _costs = _content->put(make<MaterialRow>(costs, 1), CostPlace.x, CostPlace.y);
    if (costs.empty())
        return;
    const Material& cost = costs.front();
    const std::string name = DataModel::itemList[cost.frame->id]["name"].text();
    _content->put(
        make<QuadText>(name, 26, cost.colour(), CostName.width, CostName.height, "left"), CostName.x, CostName.y);
}

void ZhaoshengxingPanel::press()
{
    if (ringOf(summonScrollPanel::curSummon()) == Rings)
        stage().addMsgboxPanel("Max level", Box::Ok);
    else if (!_costs->isComplete())
        stage().addMsgboxPanel(getText(MaterialsShort), Box::Ok);
    else
        make<SummonController>()->summonStar(summonScrollPanel::curID);
}
