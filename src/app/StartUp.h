#pragma once

#include "engine/Object.h"
#include "engine/data/Value.h"

#include <functional>
#include <span>
#include <string>

class AssetURLLoader;
class GameStage;
class InitLoadProcess;
class ServersLoginPanel;
class SignPanel;

// The way from the start of the application to the player's main screen: loader, server data,
// pictures, sign-in, the player's own data. Each step begins when the one before has ended; what
// fails says so and can be tried again.
class StartUp : public Object {
public:
    explicit StartUp(GameStage& stage) : _stage(stage) { }

    void begin();
    void showLoginPanel(); // also after a sign-out, without loading anything

    void getAccounts();
    void accountsData(const Value& reply);
    void createAccount();
    void preloadGame();

private:
    using Action = std::function<void()>;

    void loadLoader();
    void showLoader();
    void askForServers();
    void loadStaticData();
    void checkVersion();
    void showNewVersion();
    void loadPictures();
    void loadTheRest(); // behind the server screen
    void loadDynamicAsset();
    void allLoadCompleted();
    void showNotice();
    void loadPlayer();
    void enterGame();

    // Loads texture sets. When some are missing the player is told, and may go on without them.
    void load(std::span<const char* const> sets, std::function<void(double ratio)> onProgress, Action then);
    // One sentence above everything; a tap takes it away and goes on.
    void fail(const std::string& sentence, Action goOn);

    GameStage& _stage;
    Ref<InitLoadProcess> _loader;
    Ref<ServersLoginPanel> _server;
    Ref<SignPanel> _signIn; // not on the stage while an account signs in by itself
    Ref<AssetURLLoader> _downloads; // while they come
    bool _isLoaded = false; // all pictures, the font with them
    bool _isSoundLoaded = false;
    bool _isReady = false; // the way in is open
    int _lostAccountLists = 0;
};
