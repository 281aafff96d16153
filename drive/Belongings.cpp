#include "drive/Belongings.h"

#include "core/DataModel.h"

#include <map>
#include <vector>

namespace {

struct Kind {
    const char* list; // the server's
    const Value& table; // the client's
    std::vector<const char*> amounts; // what else must agree
};

std::string told(const Value& row, const std::vector<const char*>& amounts)
{
    std::string text;
    for (const char* amount : amounts)
        text += (text.empty() ? "" : ", ") + std::string(amount) + " " + std::to_string(row[amount].toInt());
    return text;
}

// By id. What is used up may stay as a row that counts none.
std::map<std::string, std::string> contents(const Value& rows, const std::vector<const char*>& amounts)
{
    std::map<std::string, std::string> all;
    rows.each([&](std::string_view, const Value& row) {
        if (row[amounts.front()].toInt() != 0)
            all[row["id"].text()] = told(row, amounts);
    });
    return all;
}

}

std::string wrongBelongings(const Value& kept)
{
    const Kind kinds[] = {
        {"bag_list", DataModel::roleItemList, {"num"}},
        {"equipment_list", DataModel::roleEquipList, {"equip_id", "level", "refine_level", "role_card_id"}},
        {"jewel_list", DataModel::roleJewelList, {"jewel_id", "jewel_exp"}},
        {"card_list", DataModel::roleCardList, {"level", "exp", "evo_level", "break_level"}},
        {"role_sigil_list", DataModel::roleSigilList, {"sigil_id", "level", "exp", "placeid"}},
        {"role_scroll_path_list", DataModel::roleScrollPathList, {"num"}},
        {"summon_list", DataModel::rolesummonlist, {"level", "exp", "summon_evo_level", "summon_star_level"}},
    };
    std::string wrong;
    const auto compare = [&wrong](const std::string& what, const std::string& client, const std::string& server) {
        if (client != server)
            wrong += (wrong.empty() ? "" : "; ") + what + ": " + (client.empty() ? "nothing" : client) + " instead of "
                + (server.empty() ? "nothing" : server);
    };
    for (const Kind& kind : kinds) {
        const auto own = contents(kind.table, kind.amounts);
        auto missing = contents(kept[kind.list], kind.amounts);
        for (const auto& [id, amounts] : own)
            compare(kind.list + (" " + id), amounts, missing.contains(id) ? missing.extract(id).mapped() : "");
        for (const auto& [id, amounts] : missing)
            compare(kind.list + (" " + id), "", amounts);
    }
    return wrong;
}
