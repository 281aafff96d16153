#include "drive/Play.h"

#include "app/Main.h"
#include "core/BaseController.h"
#include "core/DataModel.h"
#include "core/DesignStage.h"
#include "core/GameConfig.h"
#include "core/Hub.h"
#include "core/SocketConnection.h"
#include "core/Stage.h"
#include "drive/Belongings.h"
#include "drive/Monkey.h"
#include "drive/Widgets.h"
#include "engine/Clock.h"
#include "engine/Worker.h"
#include "engine/assets/ImageFile.h"
#include "engine/data/Json.h"
#include "engine/display/Texture.h"
#include "engine/net/Http.h"
#include "engine/platform/NativeText.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "hub/EntryPoints.h"
#include "hub/GooglePlay.h"
#include "toolkit/BaseSprite.h"
#include "toolkit/ConnectionLoading.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <linux/close_range.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr int Finger = 1, SecondFinger = 2;
constexpr double Beginning = 1798048800; // a Wednesday, eleven o'clock by the server: no day ends by chance
constexpr double Patience = 20; // seconds of test time for what has to come or go
constexpr double NextReply = 0.5; // seconds of test time until it has had its effect
constexpr double LongestRequest = 31; // likewise, until the client gives it up
constexpr int DragSteps = 12;
constexpr int MostChatTries = 1000; // to hear a line again that has just been said
constexpr Colour WidgetGround = 0x2c3440;
constexpr auto LongestReply = std::chrono::seconds(20); // of real time
constexpr auto LongestSound = std::chrono::seconds(5); // likewise: the device counts it
constexpr auto FileStep = std::chrono::milliseconds(16); // for each step, while files load
constexpr auto PromptReply = std::chrono::milliseconds(5); // what takes longer may be held back on purpose

// Words are separated by blanks; quotes keep them together, and stay.
std::vector<std::string> splitWords(const std::string& line)
{
    std::vector<std::string> words;
    std::string word;
    bool quoted = false;
    for (const char c : line + ' ') {
        if (c == '"')
            quoted = !quoted;
        if (c != ' ' || quoted)
            word += c;
        else if (!word.empty())
            words.push_back(std::exchange(word, {}));
    }
    return words;
}

std::string unquoted(const std::string& word)
{
    return word.starts_with('"') ? word.substr(1, word.size() - 2) : word;
}

double numberAt(const std::vector<std::string>& words, std::size_t place, double otherwise)
{
    return place < words.size() ? Value(words[place]).toNumber() : otherwise;
}

std::string packFolder()
{
    return setting("pack", std::filesystem::read_symlink("/proc/self/exe").parent_path().string() + "/pack");
}

// Another pack with the same files, so that one can go missing.
void linkPack(const std::filesystem::path& copy)
{
    const auto pack = std::filesystem::absolute(packFolder());
    std::filesystem::create_directories(copy);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(pack)) {
        const auto place = copy / entry.path().lexically_relative(pack);
        if (entry.is_directory())
            std::filesystem::create_directory(place);
        else
            std::filesystem::create_symlink(entry.path(), place);
    }
}

// Most of the file has been lost, but not its beginning.
std::string damaged(std::string file)
{
    const std::size_t tenth = file.size() / 10;
    return file.replace(3 * tenth, 6 * tenth, 6 * tenth, '\0');
}

std::string storageFolder()
{
    return std::filesystem::temp_directory_path() / ("velmora-play-" + std::to_string(getpid()));
}

std::string noteOfRestart()
{
    return storageFolder() + ".restart";
}

// Starts this program anew in its own process, with the same settings. Returns only when that fails.
void startAnew(const std::vector<std::string>& words)
{
    std::vector<std::string> arguments{"drive"};
    arguments.insert(arguments.end(), words.begin(), words.end());
    std::ifstream own("/proc/self/cmdline");
    for (std::string word; std::getline(own, word, '\0');)
        if (word.find('=') != std::string::npos)
            arguments.push_back(word);
    std::vector<char*> pointers;
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    execv("/proc/self/exe", pointers.data());
}

} // namespace

Play::Play(std::string file) : _file(std::move(file)), _eyes(std::make_unique<Eyes>(packFolder())) { }

Play::~Play()
{
    if (_main)
        _main->dispose();
    if (_application)
        _application->dispose();
    if (!_storage.empty())
        std::filesystem::remove_all(_storage);
}

bool Play::run()
{
    std::ifstream lines(_file);
    if (!lines) {
        std::cerr << _file << ": cannot be read\n";
        return false;
    }
    return run(lines);
}

bool Play::run(std::istream& lines)
{
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        const Words words = splitWords(line);
        if (words.empty() || words[0].starts_with('#'))
            continue;
        if (number <= _left["line"].toInt() && words[0] != "start")
            continue; // played before the restart
        _line = number;
        try {
            perform(words);
        } catch (const Failure& failure) {
            std::cerr << _file << ':' << number << ": " << line << "\n    " << failure.what << '\n';
            if (_main) {
                std::cerr << "    In sight: " << _eyes->describe(_application->screen()) << '\n';
                save(std::filesystem::path(_file).stem().string() + ".failed.png");
            }
            return false;
        }
    }
    if (const std::string wrong = wrongAtTheEnd(); !wrong.empty()) {
        std::cerr << _file << ": the client and the server disagree on what the player owns: " << wrong << '\n';
        return false;
    }
    return true;
}

// The next reply at the latest makes the client fetch what lost ones have left out. One that it could not read it still
// waits for, until it gives that up.
std::string Play::wrongAtTheEnd()
{
    if (!_server || _mayDiffer || !hub().exists() || httpWaiting() > 0)
        return "";
    _server->ask("calm");
    std::string wrong;
    for (double left = LongestRequest; left > 0; left -= NextReply) {
        make<BaseController>()->call("init/initMail", {});
        run(NextReply);
        wrong
            = wrongBelongings(_server->ask("belongings", Value::object({{"player", DataModel::userObject->role_id}})));
        if (wrong.empty())
            break;
    }
    return wrong;
}

// Each with the number of words that it needs behind its name.
const std::map<std::string, Play::Step>& Play::steps()
{
    static const std::map<std::string, Step> all{
        {"start", {0, [](Play& play, const Words& words) { play.start(words); }}},
        {"enter", {0, [](Play& play, const Words&) { play.enter(); }}},
        {"restart", {0, [](Play& play, const Words&) { play.restart(); }}},
        {"buy", {1, [](Play& play, const Words& words) { play.buy(words); }}},
        {"tap", {1, [](Play& play, const Words& words) { play.touch(words); }}},
        {"press", {1, [](Play& play, const Words& words) { play.touch(words); }}},
        {"drag", {1, [](Play& play, const Words& words) { play.touch(words); }}},
        {"hold", {1, [](Play& play, const Words& words) { play.hold(words); }}},
        {"lift", {0, [](Play& play, const Words&) { play.lift(); }}},
        {"touch", {1, [](Play& play, const Words& words) { play.touchPlace(words); }}},
        {"open", {1, [](Play& play, const Words& words) { play.open(words); }}},
        {"type", {1, [](Play& play, const Words& words) { play.type(words); }}},
        {"back", {0, [](Play& play, const Words&) { play._application->send("back"); }}},
        {"sleep", {0, [](Play& play, const Words&) { play._application->goToBackground(); }}},
        {"wake", {0, [](Play& play, const Words&) { play._application->returnFromBackground(); }}},
        {"wait", {1, [](Play& play, const Words& words) { play.run(numberAt(words, 1, 1)); }}},
        {"until", {1, [](Play& play, const Words& words) { play.until(words); }}},
        {"gone", {1, [](Play& play, const Words& words) { play.until(words); }}},
        {"see", {1, [](Play& play, const Words& words) { play.see(words); }}},
        {"miss", {1, [](Play& play, const Words& words) { play.see(words); }}},
        {"covered", {1, [](Play& play, const Words& words) { play.covered(words); }}},
        {"sent", {1, [](Play& play, const Words& words) { play.sent(words); }}},
        {"unsent", {1, [](Play& play, const Words& words) { play.sent(words); }}},
        {"server", {1, [](Play& play, const Words& words) { play.server(words); }}},
        {"picture", {1, [](Play& play, const Words& words) { play.save(words[1]); }}},
        {"widget", {1, [](Play& play, const Words& words) { play.widget(words); }}},
        {"monkey", {1, [](Play& play, const Words& words) { play.monkey(words); }}},
        {"round", {0, [](Play& play, const Words&) { play._round.clear(); }}},
        {"again", {0, [](Play& play, const Words&) { play.again(); }}},
    };
    return all;
}

void Play::perform(const Words& words)
{
    const std::string& name = words[0];
    if (name != "start" && !_application)
        throw Failure{"a play begins with `start`"};
    if (name == "start" && _application)
        throw Failure{"a play starts one client; `restart` launches it again"};
    const auto step = steps().find(name);
    if (step == steps().end())
        throw Failure{"there is no such step"};
    if (words.size() <= step->second.wordsNeeded)
        throw Failure{"a word is missing"};

    step->second.run(*this, words);
    if (name != "round" && name != "again")
        _round.push_back(words);
    if (!misspeltEntryPoint.empty())
        throw Failure{"no room registers the entry point " + misspeltEntryPoint};
}

// start [player=NAME] [size=WxH] [review=1] [version=2.0] [window=1] [without=FILE] [damaged=FILE] [SETTING=VALUE ...]
void Play::start(const Words& words)
{
    _storage = storageFolder();
    std::string player, newVersion;
    changeSetting("pack", packFolder());
    changeSetting("server", "");
    for (std::size_t i = 1; i < words.size(); ++i) {
        const auto equals = words[i].find('=');
        const std::string name = words[i].substr(0, equals), value = words[i].substr(equals + 1);
        if (name == "player")
            player = value;
        else if (name == "review")
            _isInReview = value == "1";
        else if (name == "version")
            newVersion = value;
        else if (name == "window")
            _options.offscreen = value != "1";
        else if (name == "size") {
            _options.width = Value(value.substr(0, value.find('x'))).toInt();
            _options.height = Value(value.substr(value.find('x') + 1)).toInt();
        } else if (name == "without" || name == "damaged")
            spoil(value, name == "damaged");
        else
            changeSetting(name, value);
    }
    if (setting("server").empty()) {
        _server = _left.isNull() ? std::make_unique<PracticeServer>(player, _isInReview, newVersion)
                                 : PracticeServer::takeOver(_left["server"]);
        if (_server->address().empty())
            throw Failure{"the practice server did not start"};
        changeSetting("server", _server->address());
        changeSetting("services", _server->address() + "/services");
    }
    changeSetting("storage", _storage);

    gameConfig() = {}; // an earlier client of this process had another server
    setWallTime(_left.isNull() ? Beginning : _left["time"].toNumber());
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    _application = make<Application>(_options);
    if (!_application->error().empty())
        throw Failure{"the client cannot draw: " + _application->error()};
    _main = make<Main>(*_application);
}

// From now on a file of the pack is missing or damaged.
void Play::spoil(const std::string& file, bool isDamaged)
{
    const std::string pack = _storage + "/pack", path = pack + '/' + file;
    if (_left.isNull())
        linkPack(pack);
    const std::string whole = readFile(path).value_or("");
    std::filesystem::remove(path);
    if (isDamaged)
        writeFile(path, damaged(whole));
    // The same picture for graphics chips would take its place.
    std::filesystem::remove(std::filesystem::path(path).replace_extension("astc"));
    changeSetting("pack", pack);
}

// restart: this program takes its own place, so that nothing of the old client stays in memory. The
// new one keeps the process, and with it the client's files and the server.
void Play::restart()
{
    if (!_server)
        throw Failure{"only a client with a practice server can start again"};
    std::exchange(_main, nullptr)->dispose();
    std::exchange(_application, nullptr)->dispose();
    Value received = Value::list();
    for (const Value& request : _received)
        received.push(request);
    close_range(STDERR_FILENO + 1, ~0u, CLOSE_RANGE_CLOEXEC);
    const Value left = Value::object(
        {{"line", _line}, {"time", wallTime()}, {"received", received}, {"server", _server->handOver()}});
    if (writeFile(noteOfRestart(), toJson(left)))
        startAnew({"--go-on", _file});
    throw Failure{"the client cannot start again"};
}

bool Play::goOn()
{
    _left = parseJson(readFile(noteOfRestart()).value_or("")).value_or(Value());
    removeFile(noteOfRestart());
    for (const Value& request : _left["received"].items())
        _received.push_back(request);
    return !_left.isNull() && run();
}

// buy PRODUCT: pays for a row of the recharge table.
void Play::buy(const Words& words)
{
    for (const Value& row : DataModel::rechargeList.items())
        if (row["pid"].text() == words[1]) {
            googlePlay().pay(row);
            step();
            return;
        }
    throw Failure{"nobody sells it"};
}

// enter: a returning player signs in and puts the news away. Then the main screen is free. In the tutorial there
// are no news of the day.
void Play::enter()
{
    const auto press = [this](const char* button) {
        until({"until", button, "60"});
        touch({"tap", button});
    };
    if (!_isInReview)
        press("btn_close_a"); // the news before the sign-in
    press("btn_login");
    until({"until", "news_bg", "60"});
    if (stage().isInGuide)
        return;
    press("com_exit");
    until({"gone", "com_exit"});
}

// Replies take no test time, except those that are held back on purpose. Files take as long as they
// do for a player.
void Play::settle()
{
    using Clock = std::chrono::steady_clock;
    const auto begin = Clock::now();
    auto asked = begin - PromptReply;
    int held = 0;
    while (workerIsBusy() || httpWaiting() > 0) {
        if (httpWaiting() > 0 && Clock::now() - asked >= PromptReply) {
            held = tellTime()["held"].toInt();
            asked = Clock::now();
        }
        const auto waited = Clock::now() - begin;
        if (httpWaiting() <= held && (!workerIsBusy() || waited > FileStep))
            return;
        if (waited > LongestReply)
            throw Failure{"the server or a file took too long"};
        _application->deliver();
        std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
}

// A line of the chat comes back at once, and the server must know the time to answer it.
void Play::settleChat()
{
    if (!_server || !hub().exists()) // the main screen opens the chat
        return;
    const SocketConnection& chat = socketConnection();
    bool isSettled = chat.written() == _linesHeard && !_isChatWaiting && !chat.isConnecting();
    for (int tries = 0; !isSettled && tries < MostChatTries; ++tries) {
        const Value state = tellTime();
        isSettled = _linesHeard >= chat.written() && state["linesDue"].toInt() == 0 && !chat.isConnecting();
        _application->deliver();
    }
    _linesHeard = chat.written(); // what was lost on the way is not waited for again
    _application->deliver(); // what somebody else says
}

// Tells the server how late it is, before it works on what the client has sent. Answers what it holds back.
Value Play::tellTime()
{
    if (!_server)
        return {};
    const Value state = _server->ask("time", Value::object({{"now", wallTime()}}));
    _linesHeard += state["linesHeard"].toInt();
    _isChatWaiting = state["isChatWaiting"].truthy();
    return state;
}

// In the background the client stands still, but not the time of day.
void Play::step()
{
    if (!_application->isActive()) {
        setWallTime(wallTime() + StepTime);
        return;
    }
    settle();
    settleChat();
    _application->step();
}

void Play::run(double seconds)
{
    for (double left = seconds; left > 0; left -= StepTime)
        step();
}

bool Play::isInSight(const std::string& name, int times) const
{
    const auto all = _eyes->look(_application->screen());
    return std::ranges::count_if(all, [&](const auto& seen) { return _eyes->means(seen, name); }) >= times;
}

Eyes::Seen Play::find(const std::string& name, int number) const
{
    bool covered = false;
    for (const auto& seen : _eyes->look(_application->screen())) {
        if (!_eyes->means(seen, name))
            continue;
        if (seen.touchable && --number == 0)
            return seen;
        covered |= !seen.touchable;
    }
    throw Failure{covered ? name + " is covered" : name + " is not there"};
}

// A player waits until a spinner or a notice has gone.
Eyes::Seen Play::findSoon(const std::string& name, int number)
{
    for (double left = Patience; left > 0; left -= StepTime) {
        try {
            return find(name, number);
        } catch (const Failure&) {
            step();
        }
    }
    return find(name, number);
}

// tap NAME [N], press NAME, drag NAME DX DY. The way is in design units.
void Play::touch(const Words& words)
{
    const bool isTap = words[0] == "tap";
    const Point place = findSoon(words[1], isTap ? static_cast<int>(numberAt(words, 2, 1)) : 1).middle();
    _application->fingerDown(Finger, place);
    step();
    if (words[0] == "press")
        return; // the finger stays, until the next touch
    Point end = place;
    if (words[0] == "drag") {
        const double scale = design().scale;
        const Point way{numberAt(words, 2, 0) * scale, numberAt(words, 3, 0) * scale};
        for (int i = 1; i <= DragSteps; ++i) {
            end = {place.x + way.x * i / DragSteps, place.y + way.y * i / DragSteps};
            _application->fingerMoved(Finger, end);
            step();
        }
    }
    _application->fingerUp(Finger, end);
    step();
}

// hold NAME: a second finger rests there, until `lift`.
void Play::hold(const Words& words)
{
    _held = findSoon(words[1], 1).middle();
    _application->fingerDown(SecondFinger, _held);
    step();
}

void Play::lift()
{
    _application->fingerUp(SecondFinger, _held);
    step();
}

bool Play::isUnderSpinner(Point place) const
{
    for (const DisplayObject* link = _application->screen().hitTest(place); link; link = link->parent())
        if (dynamic_cast<const ConnectionLoading*>(link))
            return true;
    return false;
}

// touch X Y: taps a bare place, in design units.
void Play::touchPlace(const Words& words)
{
    const DesignStage& stage = design();
    const Point place{stage.deltaWidth() + numberAt(words, 1, 0) * stage.scale,
        stage.deltaHeight() + numberAt(words, 2, 0) * stage.scale};
    for (double left = Patience; left > 0 && isUnderSpinner(place); left -= StepTime)
        step();
    _application->fingerDown(Finger, place);
    step();
    _application->fingerUp(Finger, place);
    step();
}

// open NAME [VALUE]: opens what news and buttons lead to. The value is JSON, or else a bare text.
void Play::open(const Words& words)
{
    if (!hub().exists())
        throw Failure{"there is no main screen yet"};
    if (!findEntryPoint(words[1]))
        throw Failure{"there is no such entry point"};
    std::string value;
    for (std::size_t i = 2; i < words.size(); ++i)
        value += (i > 2 ? " " : "") + words[i];
    hub().open(words[1], value.empty() ? Value() : parseJson(value).value_or(value));
    step();
}

void Play::type(const Words& words)
{
    NativeText* field = NativeText::focused();
    if (!field)
        throw Failure{"no text field has the focus"};
    field->setText(""); // what it held is replaced
    for (std::size_t i = 1; i < words.size(); ++i)
        field->type((i > 1 ? " " : "") + unquoted(words[i]));
    step();
}

void Play::until(const Words& words)
{
    const bool wanted = words[0] == "until";
    for (double left = numberAt(words, 2, Patience); isInSight(words[1]) != wanted; left -= StepTime) {
        if (left <= 0)
            throw Failure{"it took too long"};
        step();
    }
}

// see NAME [TIMES], miss NAME [TIMES]
void Play::see(const Words& words)
{
    if (isInSight(words[1], static_cast<int>(numberAt(words, 2, 1))) != (words[0] == "see"))
        throw Failure{words[0] == "see" ? "it is not there" : "it is there"};
}

// covered NAME: it can be seen, but no finger reaches it.
void Play::covered(const Words& words)
{
    see({"see", words[1]});
    for (const auto& seen : _eyes->look(_application->screen()))
        if (seen.touchable && _eyes->means(seen, words[1]))
            throw Failure{"a finger reaches it"};
}

// sent COMMAND [FIELD=VALUE ...]: what came before the one that is found counts as asked for too.
void Play::sent(const Words& words)
{
    const Value answer = _server->ask("sent");
    for (const Value& request : answer["sent"].items())
        _received.push_back(request);
    const auto found = std::ranges::find_if(_received, [&](const Value& request) {
        if (request["command"].text() != words[1])
            return false;
        return std::all_of(words.begin() + 2, words.end(), [&](const std::string& field) {
            const auto equals = field.find('=');
            return request["fields"][field.substr(0, equals)].text() == unquoted(field.substr(equals + 1));
        });
    });
    const bool wanted = words[0] == "sent";
    if ((found != _received.end()) != wanted) {
        std::string commands;
        for (const Value& request : _received)
            commands += ' ' + request["command"].text();
        throw Failure{(wanted ? "the server has received only:" : "the server has received:") + commands};
    }
    if (wanted)
        _received.erase(_received.begin(), found + 1);
}

// server [every N] refuse|drop|delay|garble|empty COMMAND [ARGUMENT]
void Play::server(const Words& words)
{
    std::size_t place = 1;
    Value fault = Value::object();
    if (words[place] == "every") {
        fault.set("every", numberAt(words, 2, 1));
        place += 2;
    }
    if (place >= words.size())
        throw Failure{"a word is missing"};
    fault.set("fault", words[place]);
    if (place + 1 < words.size())
        fault.set("command", words[place + 1]);
    if (words[place] == "delay")
        fault.set("argument", numberAt(words, place + 2, 1));
    else if (place + 2 < words.size())
        fault.set("argument", unquoted(words[place + 2]));
    if (place + 3 < words.size())
        fault.set("en_msg", words[place + 3]); // the key of a refusal
    _server->ask(words[place] == "calm" ? "calm" : "fault", fault);
}

// widget NAME: covers the screen with a sample of one widget.
void Play::widget(const Words& words)
{
    const auto show = widgetScene(words[1]);
    if (!show)
        throw Failure{"there is no such widget"};
    auto layer = make<GameLayer>(design().correctWidth, design().correctHeight, WidgetGround, 1);
    layer->moveTo(design().correctWidth / 2, design().correctHeight / 2);
    stage().stageLayer().addChild(layer); // boxes and notices still lie above
    show(*layer);
    _mayDiffer = true;
    step();
}

void Play::handOver()
{
    if (_server)
        _server->ask("time", Value::object({{"now", wallTime()}, {"goesOn", true}}));
    _application->run();
}

// again: plays all since `round` once more. That must leave nothing behind, once the last tap has sounded and the
// bars show again what they showed after the first time.
void Play::again()
{
    const int objects = Object::living();
    const std::size_t textures = TextureSheet::bytesInUse();
    for (const Words& words : std::exchange(_round, {}))
        try {
            perform(words);
        } catch (const Failure& failure) {
            throw Failure{"the second time `" + words[0] + ' ' + words.back() + "` fails: " + failure.what};
        }
    const double end = now() + Patience;
    const auto silence = std::chrono::steady_clock::now() + LongestSound;
    for (; Object::living() > objects || TextureSheet::bytesInUse() > textures; step())
        if (now() > end && std::chrono::steady_clock::now() > silence)
            throw Failure{"the second round has left " + std::to_string(Object::living() - objects) + " objects and "
                + std::to_string(static_cast<long>(TextureSheet::bytesInUse() - textures)) + " bytes of pictures"};
}

// monkey SECONDS SEED: plays at random. Then the server heals, and there must be a way back to the
// stages. A crash ends the program, which is a failure too.
void Play::monkey(const Words& words)
{
    Monkey monkey(
        *_application, *_eyes, [this] { step(); }, static_cast<unsigned>(numberAt(words, 2, 1)));
    std::string wrong = monkey.play(numberAt(words, 1, 10));
    if (_server)
        _server->ask("calm");
    if (wrong.empty())
        wrong = monkey.returnToStages();
    if (!wrong.empty())
        throw Failure{wrong};
}

void Play::save(const std::string& file)
{
    if (!writeFile(std::filesystem::absolute(file), writePng(_application->picture())))
        throw Failure{"the picture cannot be written"};
}
