#include "items/EquipStrengthPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/EquipObject.h"
#include "engine/data/WholeNumber.h"
#include "engine/display/Image.h"
#include "items/EquipController.h"
#include "items/OwnedThing.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/ParticleEffect.h"
#include "toolkit/QuadText.h"

#include <cmath>

namespace {

enum Text { OnlyGemsHelp = 10062 };

// From the panel's origin, in design units.
constexpr double BoardY = -60, StripY = 258;
constexpr Point PiecePlace{-215, -210};
constexpr Rectangle NameBox{-145, -258, 400, 40};
constexpr double FirstLine = -113, LinePitch = 58, NowIcon = -230, NextIcon = 75;
constexpr double ValueGap = 46, ValueWidth = 120, LineHeight = 34, ValueSize = 26;
constexpr Point SilverButton{-150, 188}, GemButton{150, 188}, OneKeyButton{180, -176}, SuperButton{0, 188};
constexpr double CostWidth = 180, CostSize = 24;
constexpr Point CostPlaces[] = {{-195, 244}, {80, 244}, {-195, 276}, {80, 276}}; // behind the labels of the strip

constexpr double GainGap = 60, GainWay = 150, GainTime = 1.2; // it starts beside the value
constexpr double EffectTime = 0.5, EffectSpeed = 60;
constexpr std::int64_t FirstShortened = 10000;
constexpr Colour Green = 0x00ff00;

// What a level of strengthening alone gives. Attributes that don't grow keep what their row says.
Value valueAt(const Value& row, std::string_view attribute, int level)
{
    const Value base = row["prop"][attribute];
    const double growth = row["propRate"][attribute].toNumber();
    return growth == 0 ? base : Value(base.toInt() + wholeNumber(std::floor(meantSum(level * growth))));
}

std::string shortened(std::int64_t silver)
{
    return silver < FirstShortened ? std::to_string(silver) : std::to_string(silver / 1000) + "k";
}

} // namespace

std::int64_t EquipStrengthPanel::silverFor(int level, int costBase)
{
    return static_cast<std::int64_t>(std::floor(costBase * std::pow(level, 5) / (level + 200))) + 100;
}

std::int64_t EquipStrengthPanel::silverUpTo(int playerLevel, int level, int costBase)
{
    std::int64_t sum = 0;
    for (; level < playerLevel; ++level)
        sum += silverFor(level, costBase);
    return sum;
}

int EquipStrengthPanel::gemsFor(int level, int playerLevel, int costBase)
{
    return level < playerLevel ? costBase * (level / 10 + 1) * 2 : (level - playerLevel + 1) * 10;
}

void EquipStrengthPanel::build()
{
    BasePanel::build();
    addHeader({.title = "title_equipStrength", .leave = [this] { leave(); }});
    putImage("equipStrength_status_bg", 0, BoardY);
    putImage("world_boss_info", 0, StripY);
    putImage("EquipStrength_info", 0, StripY);
    _content = put(make<BaseSprite>());
    refresh(false);
}

// The reply to gems may have got lost. That is no reason to ask for more.
Value EquipStrengthPanel::shownNow(const Value&) const
{
    return Value::object({{"id", _curEquipId}, {"usesGems", !_isFristUseGem}});
}

void EquipStrengthPanel::refresh(bool isShow)
{
    _content->disposeChildren();
    const auto piece = DataModel::roleEquipList[_curEquipId].as<EquipObject>();
    if (!piece)
        return;
    const Value row = DataModel::equipList[piece->equip_id];
    const int playerLevel = DataModel::userObject->level;
    showPiece(*piece, row, isShow);
    showCosts(piece->level, playerLevel, row["pureCost"].toInt());
    addButtons(piece->level, playerLevel);
}

void EquipStrengthPanel::addButtons(int level, int playerLevel)
{
    if (level < playerLevel) {
        _content->setPngBtn(SilverButton.x, SilverButton.y, "btn_coinStrength_a", [this] { strengthen(Silver); });
        _content->setPngBtn(GemButton.x, GemButton.y, "btn_goldStrength_a", [this] { strengthen(Gems); });
        _content->setPngBtn(OneKeyButton.x, OneKeyButton.y, "btn_oneKeyCoinStrength_a", [this] { askOneKey(); });
        return;
    }
    _content->setPngBtn(SuperButton.x, SuperButton.y, "btn_superStrength_a", [this] { strengthen(Gems); });
    if (_isFristUseGem)
        stage().addBoxUnlessOpen(getText(OnlyGemsHelp), Box::YesNo, whileAlive(this, [this] { strengthen(Gems); }));
}

void EquipStrengthPanel::showPiece(const EquipObject& piece, const Value& row, bool isShow)
{
    _content->put(frameOf(piece.equip_id), PiecePlace.x, PiecePlace.y);
    const auto write = [this](double x, double y, double width, const std::string& text, Colour colour) {
        return _content->put(make<QuadText>(text, ValueSize, colour, width, LineHeight, "left"), x, y - LineHeight / 2);
    };
    write(NameBox.x, NameBox.y + NameBox.height / 2, NameBox.width, row["name"].text(), White);

    double y = FirstLine;
    row["prop"].each([&](std::string_view attribute, const Value&) {
        const std::string icon = "com_prop_" + std::string(attribute);
        const Value now = valueAt(row, attribute, piece.level);
        _content->putImage(icon, NowIcon, y);
        write(NowIcon + ValueGap, y, ValueWidth, now.text(), White);
        _content->putImage(icon, NextIcon, y);
        write(NextIcon + ValueGap, y, ValueWidth, valueAt(row, attribute, piece.level + 1).text(), Green);
        if (isShow) {
            const int gain = now.toInt() - valueAt(row, attribute, piece.level - 1).toInt();
            const auto text = write(NowIcon + ValueGap + GainGap, y, ValueWidth, "+" + std::to_string(gain), Green);
            GameJuggler::move(text.get(), GainTime, text->x() + GainWay * design().scale, text->y());
        }
        y += LinePitch;
    });
}

void EquipStrengthPanel::showCosts(int level, int playerLevel, int costBase)
{
    const bool isSilverEnough = level < playerLevel;
    const std::string figures[] = {isSilverEnough ? std::to_string(silverFor(level, costBase)) : "-",
        std::to_string(gemsFor(level, playerLevel, costBase)), std::to_string(level), std::to_string(playerLevel)};
    for (int i = 0; i < 4; ++i)
        _content->put(make<QuadText>(figures[i], CostSize, White, CostWidth, LineHeight, "left"), CostPlaces[i].x,
            CostPlaces[i].y - LineHeight / 2);
}

void EquipStrengthPanel::askOneKey()
{
    const Value piece = DataModel::roleEquipList[_curEquipId];
    const Value row = DataModel::equipList[piece["equip_id"]];
    const int playerLevel = DataModel::userObject->level;
    const std::string amount = shortened(silverUpTo(playerLevel, piece["level"].toInt(), row["pureCost"].toInt()));
    stage().addMsgboxPanel("Whether the Consume " + amount + " Silver, Will enhance the " + row["name"].text()
            + " to Lv" + std::to_string(playerLevel),
        Box::YesNo, whileAlive(this, [this] { strengthen(OneKey); }));
}

void EquipStrengthPanel::strengthen(Way way)
{
    if (way == Gems)
        _isFristUseGem = false;
    const auto controller = make<EquipController>();
    controller->callback = whileAlive(this, [this](const Value&) {
        refresh(true);
        addEffect();
    });
    controller->strength(Value::object({{"id", _curEquipId}, {"type", static_cast<int>(way)}}));
}

void EquipStrengthPanel::addEffect()
{
    ParticleEffect(*this,
        Value::object({{"pex", "strong"}, {"png", "strong"}, {"duration", EffectTime}, {"speed", EffectSpeed},
            {"posx", PiecePlace.x}, {"posy", PiecePlace.y}}))
        .addEffect();
}

void EquipStrengthPanel::leave()
{
    const Value wearer = DataModel::roleEquipList[_curEquipId]["role_card_id"];
    if (wearer.truthy())
        hub().open("addEquipPanel", wearer.text());
    else
        hub().open("addEquipAllPanel");
}
