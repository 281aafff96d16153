#include "core/ObjectKind.h"

ObjectKind kindOfId(const Value& id, bool inCostList)
{
    constexpr std::pair<const char*, ObjectKind> words[] = {
        {"gold", ObjectKind::Gold},
        {"gem", ObjectKind::Gem},
        {"mp", ObjectKind::Energy},
        {"point", ObjectKind::Point},
        {"honor", ObjectKind::Honor},
        {"lineup_point", ObjectKind::LineupPoint},
    };
    for (const auto& [word, kind] : words)
        if (id.same(word))
            return kind;

    const int number = id.toInt();
    if (number / 10000 == 4)
        return ObjectKind::Card;
    if (number / 10000 == 5)
        return ObjectKind::Equip;
    if (number / 10000 == 10)
        return ObjectKind::ScrollPiece;
    if (number / 100000 == 8)
        return ObjectKind::Jewel;
    if (inCostList ? number / 1000000 == 2 : number / 100000 == 20)
        return ObjectKind::Item;
    return ObjectKind::None;
}
