#pragma once

#include "engine/data/Value.h"

#include <string>
#include <string_view>

// The edition: it decides on the key and the path of payments.
enum class GameName { KOVA, TELMARIS };
enum class VersionName { IPHONE, ANDROID };

// What is fixed when the client is built, and the few things that start-up and sign-in leave behind
// for later steps. A sign-out sets the latter back: gameConfig() = {}.
struct GameConfig {
    static constexpr std::string_view deviceType = "android";
    static constexpr VersionName versionName = VersionName::ANDROID;

    // How the player signs in: id, password, name, sessionkey, token_key, and rcName, the command.
    // It outlives a sign-out, but never the application.
    static inline Value platformPara = Value::object();

    GameConfig();

    // Settings of the same names try another build.
    std::string platform; // the distribution channel
    GameName gameName;
    bool LoginVersion; // the settings screen lists the account

    std::string currentVersion;
    std::string currentPackgeName;
    std::string IPHost; // of the game server: scheme and host
    std::string port;
    std::string apiMainPath; // a command follows
    std::string staticConfigPath; // "config.bin" follows

    std::string configVersion = "-1"; // of the static data that the server has now
    std::string dynamic_resource; // address of the list of downloads; empty: none
    bool isNeedCreateName = false; // the player has no name yet
    std::string mainVersion = "v.1.0.0.0";
    std::string updateurl;
};

GameConfig& gameConfig();
