#pragma once

#include "toolkit/BasePanel.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

// Features open from a player level on, which a setting names.
enum class GateForm { Toast, MessageBox };

// False when the player's level is too low; he has been told so. Some gates stay closed at 0.
bool isOpen(std::string_view levelSetting, GateForm form = GateForm::Toast, bool zeroIsClosed = false);

// Makes the panel. Null when it did something else, such as sending a request.
using OpenPanel = std::function<Ref<BasePanel>(const Value& value)>;

// A way to open something of the game, under the name by which all rooms know it. The value says what
// the screen shows; only the entry point passes it on to the panel, so each screen can be opened alone:
//
//     registerEntryPoint({.name = "addGrowPanel", .gate = "open_growLevel", .open = [](const Value& hero) {
//         GrowPanel::curHeroId = heroOr(hero);
//         return make<GrowPanel>(0, 410);
//     }});
struct EntryPoint {
    std::string name;
    std::string gate = {}; // setting of its level; "" for none
    GateForm gateForm = GateForm::Toast;
    std::string bar = {}; // the button of the bottom bar that lights up
    bool lightsInReviewOnly = false; // where that button leads here directly
    OpenPanel open;
};

void registerEntryPoint(EntryPoint entry);
// One that makes no panel: it lays something over the one on show, or asks the server, whose answer opens a screen.
//
//     registerAction("getBeastInfo", [](const Value&) { make<BeastController>()->getBeastInfo(); });
void registerAction(std::string name, std::function<void(const Value& value)> act);
// For a screen about what only the server knows. News may open it before anybody has asked: then `ask` sends the
// request, whose reply opens it again. That must come with a value, or when what it shows `isKnown`: else the server
// would be asked for ever.
//
//     .open = askFirst([] { make<ArenaController>()->getList(); }, [](const Value&) { return make<ArenaPanel>(); },
//         [] { return !ArenaController::roleData.empty(); })
OpenPanel askFirst(std::function<void()> ask, OpenPanel open, std::function<bool()> isKnown = {});
const EntryPoint* findEntryPoint(std::string_view name);
std::vector<std::string> entryPointNames();

// What was opened last though no room registers it. For the player nothing happens; a play fails.
inline std::string misspeltEntryPoint;

// The owned card that a caller names, or the strongest one of the team; the first of all while nobody stands in it.
std::string heroOr(const Value& ownedCard);
// The same for what does nothing for a fusion card: equipment and souls. One that leads the team gives way to a hero.
std::string plainHeroOr(const Value& ownedCard);
