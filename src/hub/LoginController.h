#pragma once

#include "core/BaseController.h"

// Carries the requests of the way into the game: accounts, the sign-in to a game server, the name
// of a new character. Make a new one for each operation.
class LoginController : public BaseController {
public:
    // The distribution channel's own sign-in. None is connected, so each channel goes on at once.
    void login(Action then);

    // --- Accounts. `failed` hears of a lost connection and of a time-out.
    void getAccounts(Result result, Action failed, Error refused);
    void accountLogin(const Value& account, Result result, Error error, Action failed);
    void checkToken(const Value& account, Result result, Error error, Action failed);
    void createNewAccount(const Value& account, Result result);
    void changePassword(const Value& passwords, Result result);

    // Enters the chosen game server with the account that has signed in.
    void loginInitGame(Action then, Action failed);
    // `then` gets true when somebody else has the name.
    void createName(const std::string& name, std::function<void(bool isTaken)> then);
};

// Asks which version of the static data the server has, and what there is to download.
class ServersChooseController : public BaseController {
public:
    void connect(Action then, std::function<void(const std::string& reason)> failed);
};
