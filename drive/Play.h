#pragma once

#include "drive/Eyes.h"
#include "drive/PracticeServer.h"
#include "engine/platform/Application.h"

#include <istream>
#include <map>
#include <memory>
#include <string>
#include <vector>

class Main;

// Plays one text file against the real client: touches what a player would touch, and looks for
// what a player would see. Test time runs as fast as the machine allows.
class Play {
public:
    explicit Play(std::string file);
    ~Play();

    // Prints what failed, and what could be seen instead.
    bool run();
    bool run(std::istream& lines);
    // The same after a `restart`, from the line behind it.
    bool goOn();
    // Goes on in real time, in the window of `start window=1`, until the player closes it.
    void handOver();

    // For whoever measures the client that plays.
    Application& application() const { return *_application; }
    bool isInSight(const std::string& name, int times = 1) const;
    void settle(); // waits for the server and for files

private:
    using Words = std::vector<std::string>;
    struct Failure {
        std::string what;
    };

    struct Step {
        std::size_t wordsNeeded;
        void (*run)(Play& play, const Words& words);
    };
    static const std::map<std::string, Step>& steps();
    void perform(const Words& words);

    // --- The steps.
    void start(const Words& words);
    void enter();
    void restart();
    void buy(const Words& words);
    void touch(const Words& words); // tap, press and drag
    void hold(const Words& words);
    void lift();
    void touchPlace(const Words& words);
    void open(const Words& words);
    void type(const Words& words);
    void until(const Words& words); // until and gone
    void see(const Words& words); // see and miss
    void covered(const Words& words);
    void sent(const Words& words); // sent and unsent
    void server(const Words& words);
    void widget(const Words& words);
    void monkey(const Words& words);
    void again();

    std::string wrongAtTheEnd();
    void spoil(const std::string& file, bool isDamaged);
    void step(); // a sixtieth of a second of test time
    void settleChat();
    Value tellTime();
    void run(double seconds);
    Eyes::Seen find(const std::string& name, int number = 1) const;
    Eyes::Seen findSoon(const std::string& name, int number);
    bool isUnderSpinner(Point place) const;
    void save(const std::string& file);

    std::string _file;
    std::unique_ptr<Eyes> _eyes;
    std::unique_ptr<PracticeServer> _server;
    std::string _storage; // the client's private files, removed afterwards
    bool _isInReview = false;
    int _line = 0;
    Value _left; // what the program before a `restart` has left to this one
    Application::Options _options{"play", 640, 960, true};
    Ref<Application> _application;
    Ref<Main> _main;
    std::vector<Value> _received; // by the server, and not asked for yet

    Point _held; // where the second finger rests
    bool _mayDiffer = false; // from the server: a widget has brought its own data
    std::vector<Words> _round; // played since the step `round`
    int _linesHeard = 0; // of the chat, by the server
    bool _isChatWaiting = false; // somebody is about to answer
};
