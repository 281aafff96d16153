#pragma once

#include "engine/data/Value.h"

#include <vector>

// Lists as replies and the players' files hold them. Each answers a new one.

Value toList(const std::vector<Value>& rows);

// What has happened last stands first, and the oldest goes.
Value withNews(const Value& list, const Value& news, std::size_t most = 12);

Value without(const Value& list, const Value& item);
