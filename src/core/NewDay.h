#pragma once

#include <functional>

// What the client counts for a day only must begin anew when the server's clock strikes midnight, for a player who is
// signed in as well, or has fallen asleep over a screen. Most counts come with the screen's own request; of those by
// which the client itself says "Come back tomorrow!", the room hands in what to do where it registers:
//
//     atNewDay([] { AnswersPanel::answerQ = Value::list(); });
//
// Then the screen on show hears of the "day", after a battle if one plays: what else it shows of today, it asks the
// server for.
void atNewDay(std::function<void()> beginAnew);

// Begins the day if the clock has struck. It is asked each second, on waking, and by each reply that tells the time:
// what such a reply brings counts for the new day.
void lookAtDay();
