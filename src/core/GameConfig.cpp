#include "core/GameConfig.h"

#include "engine/platform/Settings.h"

namespace {

constexpr const char* packageId = "com.velmora.client";
constexpr const char* builtInServer = "http://127.0.0.1:8001";
constexpr const char* usualPort = "8001";

}

GameConfig::GameConfig()
    : platform(setting("platform", "local")),
      gameName(setting("gameName") == "KOVA" ? GameName::KOVA : GameName::TELMARIS),
      LoginVersion(setting("LoginVersion") == "1"), currentVersion(VELMORA_VERSION), currentPackgeName(packageId)
{
    const std::string server = setting("server", builtInServer);
    const std::size_t colon = server.rfind(':');
    const bool hasPort = colon != server.npos && server.find_first_not_of("0123456789", colon + 1) == server.npos;
    IPHost = hasPort ? server.substr(0, colon) : server;
    port = hasPort ? server.substr(colon + 1) : usualPort;
    staticConfigPath = IPHost + ':' + port + '/';
    apiMainPath = staticConfigPath + "index.php/";
}

GameConfig& gameConfig()
{
    static GameConfig config;
    return config;
}
