#include "hub/EntryPoints.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"

#include <algorithm>
#include <cassert>
#include <map>

namespace {

constexpr int OpensAtLevel = 10003; // text

std::map<std::string, EntryPoint, std::less<>>& entryPoints()
{
    static std::map<std::string, EntryPoint, std::less<>> all;
    return all;
}

} // namespace

bool isOpen(std::string_view levelSetting, GateForm form, bool zeroIsClosed)
{
    const int needed = DataModel::setting(levelSetting).toInt();
    if (DataModel::userObject->level >= needed && (needed != 0 || !zeroIsClosed))
        return true;
    if (form == GateForm::Toast)
        stage().addMsgBoxWarnPanel(getText(OpensAtLevel, Value::object({{"lv", needed}})), Toast::Fading);
    else
        stage().addMsgboxPanel("This function level " + std::to_string(needed) + " open", Box::Ok);
    return false;
}

void registerEntryPoint(EntryPoint entry)
{
    const bool isNew = entryPoints().emplace(entry.name, entry).second;
    assert(isNew && "another room has registered this name");
    static_cast<void>(isNew);
}

void registerAction(std::string name, std::function<void(const Value&)> act)
{
    registerEntryPoint({.name = std::move(name), .open = [act = std::move(act)](const Value& value) {
                            act(value);
                            return nullptr;
                        }});
}

OpenPanel askFirst(std::function<void()> ask, OpenPanel open, std::function<bool()> isKnown)
{
    return [=](const Value& value) -> Ref<BasePanel> {
        if (!value.isNull() || (isKnown && isKnown()))
            return open(value);
        ask();
        return nullptr;
    };
}

const EntryPoint* findEntryPoint(std::string_view name)
{
    const auto found = entryPoints().find(name);
    return found == entryPoints().end() ? nullptr : &found->second;
}

std::vector<std::string> entryPointNames()
{
    std::vector<std::string> names;
    for (const auto& [name, entry] : entryPoints())
        names.push_back(name);
    return names;
}

std::string heroOr(const Value& ownedCard)
{
    Value card = DataModel::roleCardList[ownedCard];
    if (card.isNull())
        card = DataModel::getRoleBattleCard();
    if (const auto all = DataModel::roleCardList.items(); card.isNull() && !all.empty())
        card = all.front();
    return card["id"].text();
}

std::string plainHeroOr(const Value& ownedCard)
{
    if (const Value named = DataModel::roleCardList[ownedCard]; !named.isNull())
        return named["id"].text();
    std::vector<Value> heroes = DataModel::roleCardList.items();
    std::erase_if(heroes, isFusionCard);
    const auto strongest = std::ranges::max_element(
        heroes, {}, [](const Value& hero) { return std::pair(hero["place"].toInt() != -1, hero["level"].toInt()); });
    return strongest == heroes.end() ? "" : (*strongest)["id"].text();
}
