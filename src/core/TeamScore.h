#pragma once

// What the current team is worth.
struct FightInfo {
    static inline int fightValue = 0;       // the last score of a team, for sign-ups that send it
};

// Builds the three teams from the player's start data.
void buildTeams();
// Tells every card its place in the current team. Follows whatever changes teams or heroes.
void markPlaces();
double getTeamFightScroce();
// What the formations of the line-up ranking add.
double zhenfaSource();
