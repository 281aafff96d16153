#include "toolkit/GameFrame.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ObjectKind.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/TouchArea.h"

namespace {

constexpr double SocketRow = 40; // below the middle, in design units
constexpr double SocketPitch = 20;
constexpr double PortraitRise = 12;
constexpr int PicturePlace = 1; // among the layers
constexpr Colour Dark = 0x333333;

// The number behind the last "_" of a picture's name: item names end in their id.
int idInName(const std::string& picture)
{
    const auto end = picture.rfind('_');
    return Value(end == std::string::npos ? picture : picture.substr(end + 1)).toInt();
}

} // namespace

GameFrame::GameFrame(
    std::string photo, double x, double y, std::string bg, std::string fg, std::string id, bool isSpecial, bool isJewel)
    : photo(std::move(photo)), id(std::move(id)), _posX(x), _posY(y), _bg(std::move(bg)), _fg(std::move(fg)),
      _isSpecial(isSpecial), _isJewel(isJewel)
{
}

void GameFrame::build()
{
    BaseSprite::build();
    putImage(_isJewel ? "jewel_bg" : _bg);
    _picture = putImage(photo);
    if (_isSpecial)
        putImage("com_frame_sp");
    putImage(_fg);
    relocate(*this, _posX, _posY);
}

void GameFrame::addEquipID(int role_equip_id)
{
    equip_id = role_equip_id;
    const Value equip = DataModel::roleEquipList[role_equip_id];
    if (equip.isNull() || DataModel::isInReview())
        return;
    showGlow(equip);
    showSockets(equip["jewel_id"]);
}

void GameFrame::showSockets(const Value& jewels)
{
    putImage("jewelItem_bg", 0, SocketRow);
    const auto all = jewels.items();
    for (int place = 0; place < static_cast<int>(all.size()); ++place)
        if (all[place].toInt() != 0)
            putImage("jewel_state_" + std::to_string(place), (place - 1) * SocketPitch, SocketRow);
}

// The more often a piece has been awakened, the stronger it glows.
void GameFrame::showGlow(const Value& equip)
{
    const Value row = DataModel::equipBreakList[DataModel::equipList[equip["equip_id"]]["breakId"]];
    const int strength = row["light"][equip["juexing_level"]].toInt();
    if (strength <= 0)
        return;
    const auto glow = GameAssetManager::getMC("zhuangbei" + std::to_string(strength));
    scheduler().add(glow.get());
    addChild(glow);
}

void GameFrame::addheroInfo(const std::string& huid, int evoLevel, int breakLevel)
{
    hero_uid = huid;
    evo_level = evoLevel;
    break_level = breakLevel;
}

void GameFrame::addsummonInfo(const std::string& huid, int evoLevel)
{
    summon_uid = huid;
    summonevo_level = evoLevel;
}

void GameFrame::heroImageBig()
{
    addChildAt(_picture, PicturePlace + 1);
    relocate(*_picture, 0, -PortraitRise);
}

void GameFrame::darken()
{
    _picture->setTint(Dark);
}

void GameFrame::explainOnTap()
{
    onTap(*this, [this] { explain(); });
}

// There are sheets for summons, heroes, items, equipment and jewels.
void GameFrame::explain() const
{
    const int shown = id.empty() ? idInName(photo) : Value(id).toInt();
    if (!summon_uid.empty())
        hub().open("addSummonnfo", Value::object({{"hid", summon_uid}, {"evo_level", summonevo_level}}));
    else if (kindOfId(shown) == ObjectKind::Card)
        hub().open("addHeroBookInfo",
            Value::object({{"hid", Value(shown).text()}, {"uid", hero_uid}, {"evo_level", evo_level},
                {"break_level", break_level}}));
    else if (const std::string key = Value(shown).text();
             DataModel::itemList.has(key) || DataModel::equipList.has(key) || DataModel::jewelList.has(key))
        hub().open("addItemInfo", Value::object({{"itemid", shown}, {"equip_id", equip_id}, {"jewel_id", jewel_id}}));
}
