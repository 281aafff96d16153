#include "World.h"

#include "Files.h"
#include "engine/data/Inflate.h"
#include "engine/data/Json.h"

#include <algorithm>
#include <filesystem>
#include <functional>
#include <stdexcept>

namespace {

constexpr std::string_view activitiesInReview[] = {"daysigin", "answer", "heropve"};

// The address that the tables write where this server's own belongs.
constexpr std::string_view placeOfAddress = "http://127.0.0.1:9400";

std::string replaced(std::string text, std::string_view old, std::string_view with)
{
    for (std::size_t at = text.find(old); at != std::string::npos; at = text.find(old, at + with.size()))
        text.replace(at, old.size(), with);
    return text;
}

}

World::World(const std::string& pack, const std::string& address, bool isInReview, const std::string& newVersion)
{
    const std::string path = pack + "/config.json";
    std::string text = replaced(readFile(path).value_or(""), placeOfAddress, address);
    const std::optional<Value> tables = parseJson(text);
    if (!tables)
        throw std::runtime_error("No tables in " + path + ": build the target `pack` first.");
    _tables = *tables;
    // The chat listens at the same place.
    const std::size_t colon = address.rfind(':'), host = address.find("//") + 2;
    if (colon != std::string::npos && colon > host) {
        row("nationalwar", "ip").set("value", address.substr(host, colon - host));
        row("nationalwar", "port").set("value", address.substr(colon + 1));
        text = toJson(_tables);
    }
    if (isInReview) {
        row("basic", "isInCheck").set("value", 1);
        Value activities = Value::list();
        for (const Value& activity : table("active").items())
            if (std::ranges::count(activitiesInReview, activity["activeName"].text()) > 0)
                activities.push(activity);
        _tables.set("active", activities);
        text = toJson(_tables);
    }
    if (!newVersion.empty()) {
        row("basic", "version").set("value", newVersion);
        row("basic", "versionCheck").set("value", 1);
        row("basic", "updateurl").set("value", ""); // no test opens a browser
        text = toJson(_tables);
    }
    for (const auto& file : std::filesystem::directory_iterator(pack + "/players")) {
        const std::optional<Value> player = parseJson(readFile(file.path()).value_or(""));
        if (!player)
            throw std::runtime_error(file.path().string() + " is no JSON.");
        if (isInReview) { // nobody has beasts or supports there
            Value(player.value()["user"]).set("beastId", 0);
            Value(*player).set("reinforcement", Value::list());
        }
        _players.set(file.path().stem().string(), *player);
    }
    _file = deflate(text);
    _version = std::to_string(std::hash<std::string>()(text));
}

Value World::parsedSetting(std::string_view name) const
{
    return parseJson(setting(name).text()).value_or(Value());
}

Value World::row(std::string_view table, const Value& id) const
{
    for (const Value& row : _tables[table].items())
        if (row["id"].same(id))
            return row;
    return Value::object();
}
