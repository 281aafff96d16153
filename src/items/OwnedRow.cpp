#include "items/OwnedRow.h"

#include "core/DataModel.h"
#include "core/records/EquipObject.h"
#include "core/records/JewelObject.h"
#include "engine/display/Image.h"
#include "items/OwnedThing.h"
#include "toolkit/RareHandler.h"

#include <algorithm>
#include <array>

namespace {

constexpr std::size_t MostLines = 3;

// From the middle of the row, in design units.
constexpr double FrameX = -232, ButtonX = 218;
constexpr double TextX = -170, NameTop = -45, NameWidth = 325, NameHeight = 34, NameSize = 26;
constexpr double ValueWidth = 160, ValueHeight = 28, ValueSize = 22, LevelWidth = 80;
constexpr double RightX = 0, UpperTop = -13, LowerTop = 13;
constexpr Rectangle UpperLeft{TextX, UpperTop, ValueWidth, ValueHeight},
    UpperRight{RightX, UpperTop, ValueWidth, ValueHeight};
constexpr Rectangle LowerLeft{TextX, LowerTop, ValueWidth, ValueHeight},
    LowerRight{RightX, LowerTop, ValueWidth, ValueHeight};
constexpr Rectangle Level{TextX, UpperTop, LevelWidth, ValueHeight};
constexpr Rectangle BesideLevel{TextX + LevelWidth, UpperTop, NameWidth - LevelWidth, ValueHeight};

template <class ValueOf>
std::vector<std::string> linesFor(const Value& attributes, ValueOf valueOf)
{
    std::vector<std::string> lines;
    attributes.each([&](std::string_view attribute, const Value&) {
        lines.push_back(RareHandler::getAtuName(attribute) + "+" + std::to_string(valueOf(attribute)));
    });
    return lines;
}

}

std::vector<std::string> attributeLines(const JewelObject& jewel, int levels)
{
    auto lines
        = linesFor(jewel.gifts(), [&](std::string_view attribute) { return jewel.getAttribute(attribute, levels); });
    lines.resize(std::min(lines.size(), MostLines));
    return lines;
}

std::vector<std::string> attributeLines(const EquipObject& piece)
{
    return attributeLines(piece, DataModel::equipList[piece.equip_id]["prop"]);
}

std::vector<std::string> attributeLines(const EquipObject& piece, const Value& attributes)
{
    auto lines = linesFor(attributes, [given = piece.given()](std::string_view attribute) { return given[attribute]; });
    if (lines.size() > MostLines)
        lines.erase(lines.begin() + MostLines - 1, lines.end() - 1);
    return lines;
}

void OwnedRow::build()
{
    BaseView::build();
    putImage("point_bg");
    put(ownedFrame(config), FrameX);
    addShadowedText(NameWidth, NameHeight, TextX, NameTop, ownedName(config), NameSize);

    const auto line = [this](const Rectangle& box, const std::string& text) { addShadowedText(box, text, ValueSize); };
    std::array<Rectangle, MostLines> places{UpperLeft, LowerLeft, UpperRight};
    if (config.as<EquipObject>()) {
        line(Level, "Lv: " + config["level"].text());
        places = {BesideLevel, LowerLeft, LowerRight};
    }
    const auto lines = values();
    for (std::size_t i = 0; i < lines.size(); ++i)
        line(places[i], lines[i]);
}

std::vector<std::string> OwnedRow::values() const
{
    if (const auto piece = config.as<EquipObject>())
        return attributeLines(*piece);
    const auto jewel = config.as<JewelObject>();
    return jewel ? attributeLines(*jewel) : std::vector<std::string>();
}

void OwnedRow::addButton(const std::string& picture, Action tapped)
{
    onTap(*putImage(picture, ButtonX), std::move(tapped));
}
