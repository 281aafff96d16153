#include "Game.h"

#include "Files.h"
#include "Renewal.h"
#include "Tasks.h"
#include "engine/Trace.h"
#include "engine/data/Json.h"

#include <filesystem>
#include <random>

namespace {

constexpr int firstPlayerId = 1001;

Value envelope(int status, const Refusal& refusal, const std::string& cookie, const Value& data)
{
    const Value result = Value::object({{"status", status}, {"msg", refusal.message}, {"en_msg", refusal.key}});
    return Value::object({{"protocol", Value::object({{"result", result}, {"cookie", cookie}})}, {"data", data}});
}

}

Game::Game(const World& world, std::string folder, const std::string& signedIn)
    : _world(world), _folder(std::move(folder))
{
    readPlayers();
    const std::string firstServer = world.table("servers")[0]["path"].text();
    for (const std::string& saved : world.savedPlayers()) {
        accounts[saved].isOnDevice = signedIn.empty();
        player(saved, firstServer);
    }
    if (!signedIn.empty())
        accounts[signedIn].isOnDevice = accounts[signedIn].isAutomatic = true;
}

Value Game::answer(const std::string& command, const Value& sent, const std::string& cookie)
{
    const auto known = _sessions.find(cookie);
    Session session = known == _sessions.end() ? Session{} : known->second;
    const Place place{session.account, session.server};
    const bool isPlaying = !session.server.empty();

    Call call{*this, _world, sent, session, isPlaying ? _players[place] : Player()};
    if (isPlaying) {
        call.player.rest(_world, timeNow());
        Renewal::carryOut(call);
    }
    const Value before = call.player.state.deepCopy();
    try {
        carryOut(command, call);
    } catch (const Refusal& refused) {
        if (isPlaying)
            _players[place] = Player(before);
        return refusal(refused);
    }

    if (isPlaying) {
        if (toJson(call.player.user()) != toJson(before["user"]))
            call.reply.set("user_change", call.player.user());
        // What waits for him lights the badges of his main screen.
        if (!reachedTasks(_world, call.player).empty())
            call.reply.set("isAchievement", true);
        if (call.player.state["isMail"].truthy())
            call.reply.set("isMail", true);
        keep(place);
    }
    call.reply.set("verify", ++_answered);
    if (session.account.empty())
        return envelope(1, {}, "", call.reply);
    const std::string newCookie = known == _sessions.end() ? secret() : cookie;
    _sessions[newCookie] = session;
    return envelope(1, {}, newCookie, call.reply);
}

Value Game::refusal(const Refusal& refusal)
{
    return envelope(0, refusal, "", Value::object());
}

void Game::carryOut(const std::string& name, Call& call)
{
    const Command* command = Commands::find(name);
    if (!command) {
        trace("The practice server does not know the command " + name);
        throw Refusal{"The practice server does not know " + name + " yet."};
    }
    if (command->open == Command::ForPlayers && call.session.server.empty())
        throw Refusal{"Please sign in again."};
    command->run(call);
}

Player Game::player(const std::string& account, const std::string& server)
{
    Player& player = _players[{account, server}];
    if (player.state.isNull()) {
        const bool isSaved = server == _world.table("servers")[0]["path"].text();
        const int id = firstPlayerId + static_cast<int>(_players.size()) - 1;
        player = Player::saved(_world, isSaved ? account : "fresh", id);
        player.rest(_world, timeNow());
    }
    return player;
}

std::map<std::string, Player> Game::playersOf(const std::string& account) const
{
    std::map<std::string, Player> players;
    for (const auto& [place, player] : _players)
        if (place.first == account)
            players[place.second] = player;
    return players;
}

Value Game::belongingsOf(int id) const
{
    for (const auto& [place, player] : _players)
        if (player.user()["id"].toInt() == id)
            return player.state;
    return {};
}

bool Game::isNameTaken(const Session& by, const std::string& name) const
{
    for (const auto& [place, player] : _players)
        if (place.second == by.server && place.first != by.account && player.user()["name"].text() == name)
            return true;
    return false;
}

// One file a player: "advanced@s1.json".
void Game::readPlayers()
{
    if (_folder.empty())
        return;
    std::filesystem::create_directories(_folder);
    for (const auto& file : std::filesystem::directory_iterator(_folder)) {
        const std::string place = file.path().stem();
        const std::size_t at = place.find('@');
        const std::optional<Value> state = parseJson(readFile(file.path()).value_or(""));
        if (file.path().extension() != ".json" || at == std::string::npos || !state || !state->isObject())
            continue;
        accounts[place.substr(0, at)].isOnDevice = true;
        _players[{place.substr(0, at), place.substr(at + 1)}] = Player(*state);
    }
}

void Game::keep(const Place& place) const
{
    const std::string path = _folder + "/" + place.first + "@" + place.second + ".json";
    if (!_folder.empty() && !writeFile(path, toJson(_players.at(place).state)))
        trace("Cannot write " + path);
}

std::string secret()
{
    std::random_device random;
    std::string letters;
    while (letters.size() < 32)
        letters += static_cast<char>('a' + random() % 26);
    return letters;
}
