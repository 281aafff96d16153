#include "heroes/FormPanel.h"

#include "core/BusyCards.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/ObjectKind.h"
#include "core/TeamScore.h"
#include "core/TextTransformUtils.h"
#include "toolkit/GameCard.h"

namespace {

enum Texts { Level = 10132, Power = 17067 };

std::string skillName(const Value& skill)
{
    return DataModel::skillList[skill]["name"].text();
}

} // namespace

Ref<CardObject> FormPanel::hero() const
{
    return DataModel::roleCardList[_curHero].as<CardObject>();
}

TransformPanel::Side FormPanel::before()
{
    const auto card = hero();
    if (!card)
        return {};
    auto picture = GameCard::of(card);
    picture->setScale(_cardScale);

    const std::string level = std::to_string(card->level) + '/';
    const int needed = _way.neededLevel(*card);
    return {picture,
        {{getText(Level) + ": ", level + std::to_string(needed),
             card->level < needed ? static_cast<int>(level.size()) : -1},
            {getText(Power) + ": ", scoreText(card->getFightScorce())},
            {"", skillName(DataModel::roleSkillList[card->role_skill_id]["skill_id"])}}};
}

TransformPanel::Side FormPanel::after()
{
    const auto card = hero();
    const Value form = _way.nextForm(*card);
    if (form.isNull())
        return {};
    const int now = _way.neededLevel(*card), next = _way.neededLevel(*card, 1);

    auto& reached = (*card).*_way.level;
    ++reached; // for a moment, to see what he will be
    auto picture
        = make<GameCard>(Value(card->card_id).text(), "", card->evo_level, form["id"].toInt(), card->break_level);
    const double power = card->getFightScorce();
    --reached;

    picture->setScale(_cardScale);
    return {picture,
        {{getText(Level) + ": ", std::to_string(now) + '/' + std::to_string(next > 0 ? next : now)},
            {getText(Power) + ": ", scoreText(power)}, {"", skillName(form["initskill"])}}};
}

std::vector<Material> FormPanel::materials()
{
    const auto card = hero();
    const BusyCards busy;
    std::vector<Material> all;
    _way.costs(*card, _way.heroes).each([&](std::string_view id, const Value& needed) {
        if (kindOfId(id, true) != ObjectKind::Card)
            return;
        Value copy = Value::object({{"card_id", id}, {"evo_level", _way.costs(*card, _way.copyEvolutions)[id]}});
        if (_way.copyBreakthroughs) {
            copy.set("break_level", _way.costs(*card, _way.copyBreakthroughs)[id]);
            copy.set("curSkin", id); // his first picture, whatever the form
        }
        all.push_back({heroFrame(copy), _way.getHeroCount(*card, id, busy), needed.toInt()});
    });
    for (Material& item : itemMaterials(_way.costs(*card, _way.items)))
        all.push_back(std::move(item));
    return all;
}

std::string FormPanel::refusal()
{
    const auto card = hero();
    if (!card || _way.nextForm(*card).isNull())
        return lastForm();
    return card->level < _way.neededLevel(*card) ? levelTooLow() : "";
}

void FormPanel::leave()
{
    hub().open("addMainPanel");
}
