#include "lineup/FootPropertyPanel.h"

#include "core/DataModel.h"
#include "core/Formations.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "lineup/PvpFormController.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"

namespace {

// In design units, from the panel's origin. The board names what stands where.
constexpr Point NamePlace{0, -337};
constexpr double TotalsX = -83, TotalsTop = -268, TotalsPitch = 34;
constexpr Point LevelPlace{230, -250}, RefineLevelPlace{230, -190}, RefineGainPlace{230, -130};
constexpr Point RefineButton{170, -30};
constexpr double TilesTop = 130, TileWidth = 186, TileHeight = 92;
constexpr int TilesInLine = 3;

constexpr Point BadgePlace{56, -25}; // from the middle of a tile

// Those that a place can give, in the order of the board.
constexpr std::string_view attributes[] = {"hp", "magic_atk", "magic_def", "skill_atk", "skill_def", "atk", "def",
    "tenacity", "avoid_value", "hit_value", "critical"};

constexpr int Whistle = 2080000;
constexpr int PointsOfALevel = 5; // which each level of the formation allows

// Texts.
constexpr int AtTopLevel = 20003, RaiseFormationFirst = 20004, RaiseAttribute = 20006;
constexpr int RaisePlaceFirst = 20016, FullyRefined = 20018;

// An attribute of the place with the points of its present level. A tap raises it.
class FootpropertyView : public BaseView {
public:
    FootpropertyView(int slot, Value config, Formation form, int place)
        : BaseView(slot, std::move(config)), _form(form), _place(place)
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        const auto tile = putImage("property_" + config["property"].text());
        if (isAtTop()) {
            putImage("foot_max", BadgePlace.x, BadgePlace.y);
        } else {
            putImage("foot_level", BadgePlace.x, BadgePlace.y);
            addListText(34, 34, BadgePlace.x - 17, BadgePlace.y - 17, std::to_string(points() % PointsOfALevel), 22);
        }
        onTap(*tile, [this] { confirmUpgrade(); });
    }

private:
    int points() const { return config["level"].toInt(); }
    bool isFormationAtTop() const { return _form.level() == Formation::TopLevel; }
    bool isAtTop() const { return isFormationAtTop() || points() >= (_form.level() + 1) * PointsOfALevel; }

    void confirmUpgrade() const
    {
        if (isAtTop()) {
            stage().addMsgboxPanel(getText(isFormationAtTop() ? AtTopLevel : RaiseFormationFirst), Box::Ok);
            return;
        }
        const int price = DataModel::parsedSetting("formation_consume")[0][_form.index].toInt();
        askToRaise(RaiseAttribute, Whistle, price,
            [position = positionId(_form.index, _place), attribute = config["property"].text()] {
                make<PvpFormController>()->updatePosition(position, attribute);
            });
    }

    Formation _form;
    int _place;
};

}

FootPropertyPanel::FootPropertyPanel(Formation form, int place)
    : FormationScreen("BG_footProperty", {}, form), _place(place)
{
}

void FootPropertyPanel::init()
{
    putImage(form().picture("form_name_p"), NamePlace.x, NamePlace.y);
    PngBtn(RefineButton.x, RefineButton.y, "btn_refine_next", [this] { gotoRefinePanel(); });
    _shown = put(make<BaseSprite>());
}

void FootPropertyPanel::refresh()
{
    _shown->disposeChildren();
    initPanel();
    attributeFormate();
    initRefine();
}

void FootPropertyPanel::initPanel()
{
    putNumber(*_shown, LevelPlace, std::to_string(form().placeLevel(_place)));
    std::vector<Value> tiles;
    DataModel::formationlist["position"][positionId(form().index, _place)].each(
        [&](std::string_view attribute, const Value& points) {
            tiles.push_back(Value::object({{"property", attribute}, {"level", points}}));
        });
    const auto tile = [this](int slot, const Value& config) -> Ref<BaseView> {
        return make<FootpropertyView>(slot, config, form(), _place);
    };
    _shown->put(make<CustomizeChooser>(tile, TileWidth, TileHeight, TilesInLine), 0, TilesTop)->setData(tiles);
}

void FootPropertyPanel::attributeFormate()
{
    Point at{TotalsX, TotalsTop};
    for (const std::string_view attribute : attributes) {
        putNumber(*_shown, at, std::to_string(placeTotal(form().index, _place, attribute)), 24);
        at.y += TotalsPitch;
    }
}

void FootPropertyPanel::initRefine()
{
    putNumber(*_shown, RefineLevelPlace, std::to_string(form().refineLevel(_place)));
    putNumber(*_shown, RefineGainPlace, "+" + std::to_string(refinementPercent(form().index, _place)) + "%");
}

void FootPropertyPanel::gotoRefinePanel() const
{
    const bool isFull = form().refineLevel(_place) >= form().topRefineLevel();
    if (isFull || form().placeLevel(_place) == 0)
        stage().addMsgboxPanel(getText(isFull ? FullyRefined : RaisePlaceFirst), Box::Ok);
    else
        hub().open("addRefinePanel", positionId(form().index, _place));
}

void FootPropertyPanel::exit()
{
    hub().open("addFormPropertyPanel");
}
