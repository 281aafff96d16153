// A game server to play against. README.md tells how to start it and how tests make it fail.

#include "Chat.h"
#include "Clock.h"
#include "Faults.h"
#include "Files.h"
#include "Game.h"
#include "HttpServer.h"
#include "Store.h"
#include "engine/data/Json.h"

#include <cstdio>
#include <deque>
#include <exception>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <utility>

namespace {

constexpr std::size_t mostRemembered = 10000; // commands that no test has asked for

using Settings = std::map<std::string, std::string>;

// "port=8001 player=fresh"
Settings readSettings(int count, char** arguments)
{
    const std::filesystem::path besideProgram = std::filesystem::path(arguments[0]).parent_path() / "pack";
    Settings settings{{"port", "0"}, {"player", "advanced"}, {"pack", besideProgram}, {"players", ""},
        {"resources", ""}, {"review", ""}, {"version", ""}};
    for (int i = 1; i < count; ++i) {
        const std::string argument = arguments[i];
        const std::size_t equals = argument.find('=');
        if (equals == std::string::npos || !settings.contains(argument.substr(0, equals)))
            throw std::runtime_error("Unknown setting " + argument
                + ". Known are port, player, pack, players, resources, review and version.");
        settings[argument.substr(0, equals)] = argument.substr(equals + 1);
    }
    return settings;
}

class PracticeServer {
public:
    explicit PracticeServer(const Settings& settings)
        : _settings(settings), _http(std::stoi(settings.at("port"))),
          _address("http://127.0.0.1:" + std::to_string(_http.port())),
          _world(settings.at("pack"), _address, settings.at("review") == "1", settings.at("version")),
          _game(_world, settings.at("players"), settings.at("player"))
    {
        if (!settings.at("resources").empty())
            _game.resourceList = _address + "/resources";
    }

    void run()
    {
        _http.onChat = [this](const std::string& bytes) { chat(bytes); };
        std::printf("%s\n", _address.c_str());
        std::fflush(stdout);
        _http.serve([this](const HttpRequest& request) { return answer(request); });
    }

private:
    HttpReply answer(const HttpRequest& request)
    {
        const std::string& path = request.path;
        if (path.starts_with("/index.php/"))
            return command(path.substr(11), request);
        if (path.starts_with("/practice/") && request.method == "POST")
            return control(path.substr(10), parseJson(request.body).value_or(Value()));
        if (path.starts_with("/services/") && request.method == "POST")
            return service(path.substr(10), parseJson(request.body).value_or(Value()));
        if (path == "/config.bin")
            return withFault("config.bin", {.type = "application/octet-stream", .body = _world.file()});
        if (path == "/resources" && !_settings["resources"].empty())
            return {.type = "application/json", .body = toJson(resources())};
        if (path.starts_with("/resources/"))
            return file(_settings["resources"], path.substr(11));
        return file(_settings["pack"] + "/pages", path.substr(1));
    }

    // A command of the game, with the fault that a test has ordered for it.
    HttpReply command(const std::string& name, const HttpRequest& request)
    {
        const Value sent = parseJson(request.body).value_or(Value::object());
        remember(name, sent);

        const std::optional<Fault> fault = _faults.next(name);
        const std::string cookie = request.query.starts_with("cookie=") ? request.query.substr(7) : "";
        const Value reply = fault && fault->kind == "refuse" ? Game::refusal({fault->argument.text(), fault->errorKey})
                                                             : _game.answer(name, sent, cookie);
        HttpReply page{.body = toJson(reply)};
        if (fault)
            fault->spoil(page);
        return page;
    }

    void chat(const std::string& bytes)
    {
        constexpr double secondsToAnswer = 1;

        ++_linesHeard;
        const ChatLine line = readChatLine(_world, bytes);
        if (line.fields.isNull())
            return;
        remember("chat", line.fields);
        _http.tellChat(bytes);
        if (!line.answer.empty())
            _http.tellChat(line.answer, secondsToAnswer);
    }

    // What the client asks of its device.
    HttpReply service(const std::string& name, const Value& arguments)
    {
        remember(name, arguments);
        return withFault(name, {.type = "application/json", .body = toJson(callService(name, arguments))});
    }

    void remember(const std::string& command, const Value& fields)
    {
        _received.push_back(Value::object({{"command", command}, {"fields", fields}}));
        if (_received.size() > mostRemembered)
            _received.pop_front();
    }

    HttpReply withFault(const std::string& name, HttpReply reply)
    {
        if (const std::optional<Fault> fault = _faults.next(name))
            fault->spoil(reply);
        return reply;
    }

    // What tests ask and order.
    HttpReply control(const std::string& what, const Value& order)
    {
        Value reply = Value::object();
        if (what == "sent") {
            Value sent = Value::list();
            for (const Value& command : _received)
                sent.push(command);
            _received.clear();
            reply.set("sent", sent);
        } else if (what == "belongings") {
            reply = _game.belongingsOf(order["player"].toInt());
        } else if (what == "release" || what == "calm") {
            _http.release();
            if (what == "calm")
                _faults.forget();
        } else if (what == "time") {
            setTime(order["now"].toNumber(), order["goesOn"].truthy());
            _http.countFromNow();
            reply.set("held", _http.heldReplies());
            reply.set("linesHeard", std::exchange(_linesHeard, 0));
            reply.set("linesDue", _http.chatLinesDue());
            reply.set("isChatWaiting", _http.isChatWaiting());
        } else if (what != "fault" || !_faults.order(order)) {
            return {.status = 400, .body = "See practice/server/README.md"};
        }
        return {.type = "application/json", .body = toJson(reply)};
    }

    // The addresses of all files that the client shall download, each with a version of its own.
    Value resources() const
    {
        Value addresses = Value::list();
        for (const auto& entry : std::filesystem::directory_iterator(_settings.at("resources"))) {
            const std::string name = entry.path().filename();
            const std::string version = std::to_string(entry.last_write_time().time_since_epoch().count());
            if (entry.is_regular_file())
                addresses.push(_address + "/resources/" + name + "?" + version);
        }
        return addresses;
    }

    static HttpReply file(const std::string& folder, const std::string& name)
    {
        const bool staysInside = !folder.empty() && !name.empty() && name.find_first_of("/\\") == std::string::npos;
        const std::optional<std::string> bytes = staysInside ? readFile(folder + "/" + name) : std::nullopt;
        if (!bytes)
            return {.status = 404, .body = "Not found"};
        const char* type = name.ends_with(".html") ? "text/html; charset=utf-8"
            : name.ends_with(".css")               ? "text/css"
                                                   : "application/octet-stream";
        return {.type = type, .body = *bytes};
    }

    Settings _settings;
    HttpServer _http;
    std::string _address;
    World _world;
    Game _game;
    Faults _faults;
    std::deque<Value> _received; // since a test last asked
    int _linesHeard = 0; // in the chat, since a test last told the time
};

}

int main(int count, char** arguments)
{
    try {
        PracticeServer(readSettings(count, arguments)).run();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "practice_server: %s\n", error.what());
        return 1;
    }
}
