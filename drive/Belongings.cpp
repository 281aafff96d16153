#include "drive/Belongings.h"

#include "core/DataModel.h"

#include <map>

namespace {

struct Kind {
    const char* list; // the server's
    const Value& table; // the client's
    const char* amount; // what else must agree
};

// What is used up may stay as a row that counts none.
std::map<std::string, int> amounts(const Value& rows, const char* amount)
{
    std::map<std::string, int> all;
    rows.each([&](std::string_view, const Value& row) {
        if (const int number = row[amount].toInt())
            all[row["id"].text()] = number;
    });
    return all;
}

}

std::string wrongBelongings(const Value& kept)
{
    const Kind kinds[] = {
        {"bag_list", DataModel::roleItemList, "num"},
        {"equipment_list", DataModel::roleEquipList, "equip_id"},
        {"jewel_list", DataModel::roleJewelList, "jewel_id"},
        {"card_list", DataModel::roleCardList, "level"},
        {"summon_list", DataModel::rolesummonlist, "level"},
    };
    std::string wrong;
    for (const Kind& kind : kinds) {
        const auto own = amounts(kind.table, kind.amount);
        auto missing = amounts(kept[kind.list], kind.amount);
        const auto tell = [&](const std::string& id, int client, int server) {
            wrong += std::string(wrong.empty() ? "" : "; ") + kind.list + " " + id + ": " + kind.amount + " "
                + std::to_string(client) + " instead of " + std::to_string(server);
        };
        for (const auto& [id, amount] : own)
            if (const int server = missing.contains(id) ? missing.extract(id).mapped() : 0; server != amount)
                tell(id, amount, server);
        for (const auto& [id, amount] : missing)
            tell(id, 0, amount);
    }
    return wrong;
}
