#include "app/StartUp.h"

#include "app/GameStage.h"
#include "app/GameSwf.h"
#include "app/InitLoadProcess.h"
#include "core/AppsFlyerInterface.h"
#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/InitController.h"
#include "core/StaticInitController.h"
#include "engine/Clock.h"
#include "engine/Trace.h"
#include "engine/net/Http.h"
#include "engine/platform/Browser.h"
#include "engine/platform/NativeService.h"
#include "engine/platform/Settings.h"
#include "engine/storage/Files.h"
#include "hub/GooglePlay.h"
#include "hub/LoginController.h"
#include "hub/NoticePanel.h"
#include "hub/ServersLoginPanel.h"
#include "hub/SignPanel.h"
#include "toolkit/AssetURLLoader.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameSound.h"
#include "toolkit/GameText.h"
#include "toolkit/TouchArea.h"

#include <algorithm>
#include <filesystem>

namespace {

// --- Texture sets. The review mode has a smaller game with pictures of its own.

constexpr const char* LoaderPictures = "initLoad";
constexpr const char* GuidePictures[] = {"guide"};
constexpr const char* Pictures[] = {"guide", "zuhecard", "servers_loginEffect", "servers_login", "com_new", "com",
    "frame", "sigil", "herolist", "list", "itemlist", "scroll", "skincard", "zhaohuanshou"};
constexpr const char* ReviewPictures[]
    = {"app_servers_login", "app_com_new", "com", "player", "draw_card", "app_card", "player_beast_1"};
constexpr const char* MorePictures[] = {"gameloading", "mainBG", "player", "player_beast_1", "player_beast_2",
    "draw_card", "extract_mainbg", "extractcard", "reinforcement1", "reinforcement2", "reinforcement3",
    "reinforcement4", "reinforcement5", "jewel", "refine", "card1", "card2", "card3", "card4", "card5", "card6",
    "card7", "card", "scroll_herolist", "pvpForm", "pvpForm2", "equipdi"};
constexpr const char* MoreReviewPictures[] = {"gameloading", "app_mainBG", "zhaohuanshou"};

// Where the loader stands after each step.
constexpr double ChannelDone = 0.1, ServersDone = 0.2, VersionDone = 0.3;

constexpr const char* SocialNetwork = "social";

constexpr double FailureDimming = 0.5;
constexpr Point FailurePlace{40, 560}; // of its sentence, in design units
constexpr double FailureFontSize = 26;

constexpr int AccountListTries = 3;
constexpr double AccountListPause = 1000; // milliseconds

// Not every package has all sets, but what its index lists has to be there.
bool areWhole(std::span<const char* const> sets)
{
    return std::ranges::none_of(shippedFiles("assets/atf"), [&](const std::filesystem::path& picture) {
        const std::string set = picture.stem();
        return std::ranges::find(sets, set) != sets.end() && !assets().hasSet(set);
    });
}

// The device's own services. The game also runs without them.
void startServices()
{
    if (GameConfig::deviceType != "android")
        return;
    googlePlay().init();
    callNative(SocialNetwork, "init", Value::list({setting("socialAppId"), true, ""}));
    callNative(SocialNetwork, "activateApp");
    AppsFlyerInterface::setDeveloperKey(setting("attributionKey"), gameConfig().currentPackgeName);
    AppsFlyerInterface::sendTracking();
}

} // namespace

void StartUp::begin()
{
    if (const std::string& server = gameConfig().apiMainPath; isReadableOnItsWay(server))
        trace("Others can read what goes to " + server + ", passwords too: a released game needs an https:// address.");
    startServices();
    gameSound().load(Ref<AssetStore>(&assets().soundManager()), whileAlive(this, [this] {
        _isSoundLoaded = true;
        loadDynamicAsset();
    }));
    loadLoader();
}

void StartUp::loadLoader()
{
    assets().enqueuePng(LoaderPictures);
    assets().loadQueue(whileAlive(this, [this](double ratio) {
        if (ratio < 1)
            return;
        if (assets().hasSet(LoaderPictures)) {
            showLoader();
            return;
        }
        assets().removeTextureAtlas(LoaderPictures);
        fail("The files of the game are missing. Please install it again, then tap.", [this] { loadLoader(); });
    }));
}

void StartUp::showLoader()
{
    _loader = make<InitLoadProcess>();
    _stage.stageLayer().addChild(_loader);
    make<LoginController>()->login(whileAlive(this, [this] {
        _loader->changeProcess(ChannelDone);
        askForServers();
    }));
}

void StartUp::load(std::span<const char* const> sets, std::function<void(double)> onProgress, Action then)
{
    for (const char* set : sets)
        assets().enqueuePng(set);
    assets().loadQueue(
        whileAlive(this, [this, sets, onProgress = std::move(onProgress), then = std::move(then)](double ratio) {
            onProgress(ratio);
            if (ratio < 1)
                return;
            if (areWhole(sets))
                then();
            else
                fail("Some pictures of the game are missing. Tap to go on without them.", then);
        }));
}

void StartUp::fail(const std::string& sentence, Action goOn)
{
    const auto layer = make<GameLayer>(design().correctWidth, design().correctHeight, Black, FailureDimming);
    layer->moveTo(half(design().screenWidth), half(design().screenHeight));
    layer->put(make<GameText>(560, 120, sentence, White, true, FailureFontSize), FailurePlace.x, FailurePlace.y);
    onTap(*layer, [layer = layer.get(), goOn = whileAlive(this, std::move(goOn))] {
        layer->dispose();
        goOn();
    });
    _stage.addChild(layer);
}

void StartUp::askForServers()
{
    const auto connected = [this] {
        _loader->changeProcess(ServersDone);
        loadStaticData();
    };
    const auto failed
        = [this](const std::string& reason) { fail(reason + "\nTap to try again.", [this] { askForServers(); }); };
    make<ServersChooseController>()->connect(whileAlive(this, connected), whileAlive(this, failed));
}

void StartUp::loadStaticData()
{
    const auto controller = make<StaticInitController>();
    controller->load(whileAlive(this, [this, controller] { checkVersion(); }),
        whileAlive(
            this, [this, controller](const std::string& sentence) { fail(sentence, [this] { loadStaticData(); }); }));
}

// A client that is too old goes no further than to the page with the new one.
void StartUp::checkVersion()
{
    const bool isCurrent = DataModel::setting("version").text() == gameConfig().currentVersion;
    if (isCurrent || !DataModel::setting("versionCheck").isSet()) {
        _loader->changeProcess(VersionDone);
        loadPictures();
        return;
    }
    showNewVersion();
}

// The notice stays: whoever comes back from the browser has to know why nothing goes on.
void StartUp::showNewVersion()
{
    openInBrowser(DataModel::setting("updateurl").text() + "?platform=" + gameConfig().platform);
    fail("There is a new version of the game. Tap to open its page.", [this] { showNewVersion(); });
}

void StartUp::loadPictures()
{
    const auto showProgress = [this](double ratio) { _loader->changeProcess(VersionDone + (1 - VersionDone) * ratio); };
    load(DataModel::isInReview() ? std::span<const char* const>(ReviewPictures) : Pictures, showProgress, [this] {
        _stage.makeBoxes();
        _loader->waitLoadPex([this] { showLoginPanel(); });
    });
}

void StartUp::showLoginPanel()
{
    if (_loader) {
        _loader->dispose();
        _loader = nullptr;
        _stage.addLetterbox();
    }
    if (_server)
        _server->dispose();
    _server = make<ServersLoginPanel>();
    _stage.stageLayer().addChild(_server);
    gameSound().playLoginBGM();
    if (!_isReady) {
        loadTheRest();
        return;
    }
    _server->loadingOk();
    // The review mode did without the tutorial's pictures; the next player may need them.
    if (!assets().hasSet(GuidePictures[0]))
        load(
            GuidePictures, [](double) {}, [this] { getAccounts(); });
    else
        getAccounts();
}

void StartUp::loadTheRest()
{
    assets().enqueueFnt("font");
    load(
        DataModel::isInReview() ? std::span<const char* const>(MoreReviewPictures) : MorePictures, [](double) {},
        [this] {
            if (!assets().loadFont()) {
                fail("The font of the game is missing. Please install it again, then tap.", [this] { loadTheRest(); });
                return;
            }
            _stage.canUseMsgBox = true;
            _isLoaded = true;
            loadDynamicAsset();
        });
}

// Waits for the pictures and for the sounds, whichever come last.
void StartUp::loadDynamicAsset()
{
    if (_isReady || _downloads || !_isLoaded || !_isSoundLoaded)
        return;
    if (gameConfig().dynamic_resource.empty()) {
        allLoadCompleted();
        return;
    }
    _downloads = make<AssetURLLoader>(whileAlive(this, [this] { allLoadCompleted(); }));
    _downloads->loadConfig(gameConfig().dynamic_resource);
    _server->on("enterFrame", whileAlive(this, [this] { _server->showDynamicLoad(_downloads->loadPercent()); }));
}

void StartUp::allLoadCompleted()
{
    _server->off("enterFrame");
    _downloads = nullptr;
    _isReady = true;
    _server->loadingOk();
    showNotice();
}

// The news of the game come first; closing them leads to the sign-in.
void StartUp::showNotice()
{
    const auto goOn = whileAlive(this, [this] {
        _stage.noticeLayer().removeFromParent();
        getAccounts();
    });
    if (const std::string url = DataModel::setting("notice_URL").text(); !url.empty() && !DataModel::isInReview())
        _stage.noticeLayer().addChild(make<NoticePanel>(url, goOn));
    else
        goOn();
}

void StartUp::getAccounts()
{
    const auto show = whileAlive(this, [this](const Value& reply) {
        _lostAccountLists = 0;
        accountsData(reply);
    });
    const auto lost = whileAlive(this, [this, show]() mutable {
        if (++_lostAccountLists < AccountListTries)
            runLater(this, AccountListPause, [this] { getAccounts(); });
        else
            show(Value());
    });
    make<LoginController>()->getAccounts(show, lost, [show](const ErrorObject&) mutable { show(Value()); });
}

// An account may be marked to sign in by itself; else the player chooses.
void StartUp::accountsData(const Value& reply)
{
    const bool mayBeAutomatic = std::exchange(_stage.ifNeedAutoLogin, true);
    _signIn = make<SignPanel>(reply["accounts"], whileAlive(this, [this] { _server->init(); }));
    if (const Value account = _signIn->marked(); mayBeAutomatic && !account.isNull())
        _signIn->login(account);
    else
        _stage.stageLayer().addChild(_signIn);
}

// A new account enters the newest server at once.
void StartUp::createAccount()
{
    const auto enter = whileAlive(this, [this] {
        const auto servers = DataModel::serversList.items();
        _stage.connectPath = servers.empty() ? "" : servers.back()["path"].text();
        _server->loginGame();
    });
    _stage.stageLayer().addChild(make<CreateAccountPanel>(enter, 0, -50));
}

void StartUp::preloadGame()
{
    gameSound().allSoundStop();
    make<LoginController>()->loginInitGame(
        whileAlive(this, [this] { loadPlayer(); }), whileAlive(this, [this] { _server->enteringFailed(); }));
}

void StartUp::loadPlayer()
{
    make<InitController>()->start(
        whileAlive(this, [this] { enterGame(); }), whileAlive(this, [this] { _server->enteringFailed(); }));
}

void StartUp::enterGame()
{
    _server->dispose();
    _server = nullptr;
    _stage.removeLoadingShow();
    _stage.isInGuide = DataModel::userObject->isInGuide();
    // A new player fights first, and is asked for his name afterwards.
    if (DataModel::userObject->guide_step == 1 && gameConfig().isNeedCreateName) {
        GameSwf::loadSwf(_stage, [&stage = _stage] { stage.makeMain(); });
    } else {
        _stage.makeMain();
        _stage.addMain();
    }
}
