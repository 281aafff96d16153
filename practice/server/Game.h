#pragma once

#include "Clock.h"
#include "Command.h"

#include <map>
#include <string>

// A way to sign in. Passwords and tokens live as long as the server runs, and are written nowhere.
struct Account {
    std::string password = "practice";
    std::string token = {}; // signs in as well, until the password changes
    double lastSignIn = 0; // Unix seconds
    bool isOnDevice = false; // stands in the list of the sign-in screen
    bool isAutomatic = false;
};

// Everything that lasts longer than one request: accounts, players, and who is signed in.
class Game {
public:
    // Players are kept in `folder`, or forgotten at the end if that is empty. `signedIn` is the
    // account that the client signs in by itself; empty lets it ask.
    Game(const World& world, std::string folder, const std::string& signedIn);

    // Carries out a command and answers the whole reply, as the client gets it.
    Value answer(const std::string& command, const Value& sent, const std::string& cookie);
    // The same reply to a command that is not carried out.
    static Value refusal(const Refusal& refusal);

    // The account's player on a server, who begins anew when there is none yet.
    Player player(const std::string& account, const std::string& server);
    // Server path to player, of one account.
    std::map<std::string, Player> playersOf(const std::string& account) const;
    Value belongingsOf(int id) const; // the lists of this player, or null
    bool isNameTaken(const Session& by, const std::string& name) const; // by somebody else

    std::map<std::string, Account> accounts;
    std::string resourceList; // address of the files that a client shall download, or empty

private:
    using Place = std::pair<std::string, std::string>; // account, server path

    static void carryOut(const std::string& name, Call& call);
    void readPlayers();
    void keep(const Place& place) const;

    const World& _world;
    const std::string _folder;
    std::map<Place, Player> _players;
    std::map<std::string, Session> _sessions; // by cookie
    int _answered = 0;
};

// 32 letters that nobody can guess.
std::string secret();
