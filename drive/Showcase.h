#pragma once

#include <string>

// Shows one thing of the game alone: in a window where it can be touched, or as a picture that is
// saved. The settings tell how: "player", "review", "size" (480x800) and "picture" (a file).

// A scene of drive/widgets/. Without a name it lists them.
int showWidget(const std::string& name);

// What an entry point opens on the main screen; `value` is JSON or a bare text. Tells the class of
// what has come. Without a name it lists the entry points.
int showScreen(const std::string& name, const std::string& value);
