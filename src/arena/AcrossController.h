#pragma once

#include "core/BaseController.h"

// The commands of the tournament between the servers. What the server has last told of it stands here.
class AcrossController : public BaseController {
public:
    static inline Value champions = Value::object(); // `lastChampion`, and `newChampion` when he is known
    static inline bool registered = false; // the player had signed up when he entered
    static inline Value players = Value::object(); // the eight finalists by their place in the bracket, from 0
    static void clear();

    void enterAcross(); // then opens the screen of the present phase
    void registrate(); // the callback hears whether it held, under `registeredInfo`
    void acrossGuess(const Value& finalist); // asks for the odds, then opens the guess
    void guess(const Value& finalist, const Value& option); // then leads back to the finals
    void getReport(); // then opens the player's own fights
};
