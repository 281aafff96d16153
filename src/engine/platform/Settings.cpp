#include "engine/platform/Settings.h"

#include <cctype>
#include <cstdlib>
#include <map>

namespace {

std::map<std::string, std::string, std::less<>>& given()
{
    static std::map<std::string, std::string, std::less<>> settings;
    return settings;
}

} // namespace

std::string setting(std::string_view name, std::string_view fallback)
{
    if (const auto found = given().find(name); found != given().end())
        return found->second;
    std::string variable = "VELMORA_";
    for (const char c : name)
        variable += static_cast<char>(std::toupper(static_cast<unsigned char>(c)));
    const char* value = std::getenv(variable.c_str());
    return value ? value : std::string(fallback);
}

void readSettings(int count, const char* const* arguments)
{
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (const auto equals = argument.find('='); equals != argument.npos)
            changeSetting(argument.substr(0, equals), argument.substr(equals + 1));
    }
}

void changeSetting(std::string_view name, std::string_view value)
{
    given()[std::string(name)] = value;
}
