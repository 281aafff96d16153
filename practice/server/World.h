#pragma once

#include "engine/data/Value.h"

#include <string>

// The static tables of the practice pack, and the file in which every client gets them.
class World {
public:
    // `address` is where this server listens; it stands in the tables' own addresses. Throws
    // std::runtime_error when the pack can't be read. In review the game is a smaller one.
    // `newVersion`: that of the client which everybody needs; empty when each one may play.
    World(const std::string& pack, const std::string& address, bool isInReview = false,
        const std::string& newVersion = "");

    Value table(std::string_view name) const { return _tables[name]; }
    // The row with this id, or an empty object.
    Value row(std::string_view table, const Value& id) const;
    // What the pack knows of a player with this name; empty when it has saved none.
    Value savedPlayer(const std::string& name) const { return _players[name]; }
    std::vector<std::string> savedPlayers() const { return _players.keys(); }
    Value setting(std::string_view name) const { return row("basic", name)["value"]; }
    Value parsedSetting(std::string_view name) const; // of those that are JSON texts

    // config.bin, and what changes whenever its content does.
    const std::string& file() const { return _file; }
    const std::string& version() const { return _version; }

private:
    Value _tables;
    Value _players = Value::object();
    std::string _file;
    std::string _version;
};
