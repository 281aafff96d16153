// From the first request of a client until its player has entered a server.

#include "Game.h"

#include <algorithm>

namespace {

constexpr std::size_t longestAccount = 32;
constexpr int closed = 2; // status of a server that nobody may enter

void chooseServers(Call& call)
{
    call.reply.set("configVersion", call.world.version());
    if (!call.game.resourceList.empty())
        call.reply.set("dynamic_resource", call.game.resourceList);
}

void getAccounts(Call& call)
{
    Value rows = Value::list();
    for (const auto& [id, account] : call.game.accounts)
        if (account.isOnDevice)
            rows.push(Value::object({{"id", id}, {"pw", account.password}, {"token", account.token},
                {"auto", account.isAutomatic}, {"loginTime", account.lastSignIn}}));
    call.reply.set("accounts", rows);
}

void signIn(Call& call, const std::string& id)
{
    Account& account = call.game.accounts[id];
    if (account.token.empty())
        account.token = secret();
    account.lastSignIn = timeNow();
    account.isOnDevice = true;
    account.isAutomatic = call.sent["auto"].truthy();
    call.session = {id, ""};

    Value roles = Value::object();
    for (const auto& [server, player] : call.game.playersOf(id))
        if (const Value user = player.user(); user["name"].truthy())
            roles.set(server,
                Value::object({{"time", user["timestamp"]}, {"role_name", user["name"]}, {"level", user["level"]}}));
    call.reply = Value::object({{"result", 1}, {"token", account.token}});
    if (!roles.empty())
        call.reply.set("roles", roles);
}

bool isPassword(Call& call, const std::string& id, const Value& password)
{
    const auto account = call.game.accounts.find(id);
    return account != call.game.accounts.end() && account->second.password == password.text();
}

void signInByPassword(Call& call)
{
    const std::string id = call.sent["id"].text();
    if (isPassword(call, id, call.sent["pw"]))
        signIn(call, id);
    else
        call.reply.set("result", 0);
}

void signInByToken(Call& call)
{
    const auto account = call.game.accounts.find(call.sent["id"].text());
    const std::string token = call.sent["token"].text();
    if (account == call.game.accounts.end() || token.empty() || account->second.token != token)
        throw Refusal{"Please sign in with your password.", "token_error"};
    signIn(call, account->first);
}

// Account names become file names.
bool isGoodName(const std::string& id)
{
    return !id.empty() && id.size() <= longestAccount
        && std::all_of(id.begin(), id.end(), [](unsigned char letter) { return std::isalnum(letter) && letter < 128; });
}

void createAccount(Call& call)
{
    const std::string id = call.sent["id"].text();
    const std::string password = call.sent["pw"].text();
    const char* fault = !isGoodName(id)   ? "An account name has only letters and digits."
        : password.empty()                ? "Please choose a password."
        : call.game.accounts.contains(id) ? "This account name is taken."
                                          : nullptr;
    if (fault) {
        call.reply = Value::object({{"re", false}, {"ErrorDesc", fault}});
        return;
    }
    call.game.accounts[id].password = password;
    call.reply = Value::object({{"re", true}, {"id", id}, {"pw", password}});
}

// The client names its player; the password is that of the account he plays with.
void changePassword(Call& call)
{
    const std::string& id = call.session.account;
    const std::string password = call.sent["newPw"].text();
    const bool isChanged = isPassword(call, id, call.sent["oldPw"]) && !password.empty();
    if (isChanged) {
        call.game.accounts[id].password = password;
        call.game.accounts[id].token.clear();
    }
    call.reply.set("re", isChanged);
}

void enterServer(Call& call)
{
    const std::string id = call.sent["id"].text();
    if (!isPassword(call, id, call.sent["pw"]))
        throw Refusal{"Please sign in again."};
    const std::string path = call.sent["serversName"].text();
    for (const Value& server : call.world.table("servers").items()) {
        if (server["path"].text() != path)
            continue;
        if (server["status"].toInt() == closed)
            throw Refusal{server["name"].text() + " is closed. Please choose another server."};
        call.session = {id, path};
        const Value user = call.game.player(id, path).user();
        call.reply = Value::object({{"version", call.world.setting("version")},
            {"updateurl", call.world.setting("updateurl")}, {"isNeedCreateName", !user["name"].truthy()}});
        return;
    }
    throw Refusal{"Please choose a server."};
}

const Commands commands{
    {"sns/chooseServers", chooseServers, Command::ForEverybody},
    {"sns/getAccounts", getAccounts, Command::ForEverybody},
    {"sns/login_oumei", signInByPassword, Command::ForEverybody},
    {"sns/checkToken", signInByToken, Command::ForEverybody},
    {"sns/regest_oumei", createAccount, Command::ForEverybody},
    {"sns/changePassword", changePassword},
    {"sns/login", enterServer, Command::ForEverybody},
    {"sns/accountLogin", enterServer, Command::ForEverybody},
};

}
