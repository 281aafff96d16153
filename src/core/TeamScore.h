#pragma once

#include "engine/data/Value.h"

#include <string>

// What the current team is worth.
struct FightInfo {
    static inline int fightValue = 0; // the last score of a main team, for sign-ups that send it
};

// Builds the three teams from the player's start data.
void buildTeams();
// Tells every card its place in the current team. Follows whatever changes teams or heroes.
void markPlaces();

// A screen that arranges other teams than the three main ones lends the one that it shows to
// `Teams::current()`, each time it reckons with it: all formulas then speak of that team. The screens of the
// main teams end the loan before they do anything else, and so does the end of the screen that lends.
void lendTeam(const Value& team);
void endTeamLoan();

// What the commands that save a team want to know about it: its number, and who stands where.
Value teamSave(int number, const Value& team);

double getTeamFightScroce();
// A fight score of heroes or teams as the screens write it, with its fraction.
std::string scoreText(double score);
// What the formations of the line-up ranking add.
double zhenfaSource();
