#pragma once

#include "engine/data/Value.h"

#include <functional>
#include <string>
#include <string_view>

// Services that the device has beside the game, such as its store. Their functions are called by
// name, with a list of arguments. What they have to say comes later, never inside the call: a code
// and a text that the code gives a meaning.
//
// They are reached at the address of the setting "services". Without it there are none, as on a
// device that lacks them: calls do nothing and nothing comes back.
using NativeStatus = std::function<void(const std::string& code, const std::string& level)>;

void callNative(std::string_view service, std::string_view function, const Value& arguments = Value::list(),
    NativeStatus onStatus = {});
