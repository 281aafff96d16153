#pragma once

#include <string>
#include <string_view>

// What can be set from outside, such as "server" or "pack": on the command line
// (server=http://127.0.0.1:8001), else in the environment (VELMORA_SERVER), else the fallback.
std::string setting(std::string_view name, std::string_view fallback = "");

// Takes the settings among the arguments of the program.
void readSettings(int count, const char* const* arguments);
void changeSetting(std::string_view name, std::string_view value);
