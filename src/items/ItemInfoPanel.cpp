#include "items/ItemInfoPanel.h"

#include "core/DataModel.h"
#include "core/ObjectKind.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"
#include "core/records/JewelObject.h"
#include "engine/display/Image.h"
#include "hub/GameMain.h"
#include "toolkit/Frames.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/RareHandler.h"

namespace {

enum Text { Name = 10136, Price, Gives, About, FoundAt };

constexpr int MostAttributes = 3;

// From the middle of the screen, in design units.
constexpr double TopEdge = -300, LowerEdge = 300, CloseY = 245;
constexpr Point FramePlace{-215, -215};
constexpr double LabelX = -134, LabelWidth = 110, ValueX = -20, ValueWidth = 290, LineHeight = 34, FontSize = 24;
constexpr double NameY = -268, PriceY = -222, GivesY = -146, AboutY = 38, FoundY = 138;
constexpr double LinePitch = 36, AttributeX = -110, RightColumn = 185;
constexpr Rectangle AboutBox{-250, 68, 500, 70}, FoundBox{-250, 168, 500, 50};

const Value& tableOf(const Value& id)
{
    switch (kindOfId(id)) {
    case ObjectKind::Equip:
        return DataModel::equipList;
    case ObjectKind::Jewel:
        return DataModel::jewelList;
    default:
        return DataModel::itemList;
    }
}

} // namespace

void ItemInfoPanel::build()
{
    BasePanel::build();
    const Value& table = tableOf(_curid);
    const Value row = table[_curid];
    addPlates();
    put(frameOf(_curid, OnTap::Nothing), FramePlace.x, FramePlace.y);
    addFacts(row);
    if (&table == &DataModel::itemList)
        write({AttributeX, GivesY, ValueWidth, 2 * LineHeight}, bloodlines(row));
    else
        addAttributes(row);
    setPngBtn(0, CloseY, "btn_close_a", [] { GameMain::instance()->removeShowLayerPanel(); });
}

void ItemInfoPanel::addPlates()
{
    putImage("itemInfo_bg");
    putImage("info_top", 0, TopEdge);
    putImage("info_bottom", 0, LowerEdge);
}

void ItemInfoPanel::addFacts(const Value& row)
{
    const auto label = [this](int text, double x, double y) {
        write({x, y, LabelWidth, LineHeight}, getText(text) + ":");
    };
    label(Name, LabelX, NameY);
    label(Price, LabelX, PriceY);
    label(Gives, AboutBox.x, GivesY);
    label(About, AboutBox.x, AboutY);
    label(FoundAt, FoundBox.x, FoundY);
    write({ValueX, NameY, ValueWidth, LineHeight}, row["name"].text());
    write({ValueX, PriceY, ValueWidth, LineHeight}, std::to_string(row["sell"].toInt()));
    write(AboutBox, row["info"].text());
    write(FoundBox, row["lootInfo"].text());
}

// What a skill that the item teaches asks of a hero.
std::string ItemInfoPanel::bloodlines(const Value& row) const
{
    std::string text;
    DataModel::skillList[row["toSkill"]]["needBlood"].each([&](std::string_view blood, const Value& count) {
        text += DataModel::bloodafterList[blood]["name"].text() + "*" + count.text() + " ; ";
    });
    return text;
}

void ItemInfoPanel::addAttributes(const Value& row)
{
    const auto piece = DataModel::roleEquipList[_equip].as<EquipObject>();
    const auto jewel = DataModel::roleJewelList[_jewel].as<JewelObject>();
    const int level = piece ? piece->level : jewel ? jewel->jewel_level : 0;
    write({AttributeX, GivesY, ValueWidth, LineHeight}, "Lv:" + std::to_string(level));

    constexpr Point places[MostAttributes] = {{AttributeX, GivesY + LinePitch}, {AttributeX, GivesY + 2 * LinePitch},
        {AttributeX + RightColumn, GivesY + LinePitch}};
    int line = 0;
    row["prop"].each([&](std::string_view attribute, const Value& base) {
        if (line == MostAttributes)
            return;
        const Value value = piece ? Value(piece->getAttribute(attribute))
            : jewel               ? Value(jewel->getAttribute(attribute))
                                  : base;
        const Point place = places[line++];
        write({place.x, place.y, RightColumn, LineHeight}, RareHandler::getAtuName(attribute) + "+" + value.text());
    });
}

void ItemInfoPanel::write(const Rectangle& box, const std::string& text)
{
    put(make<QuadText>(text, FontSize, White, box.width, box.height, "left", "top"), box.x, box.y);
}
