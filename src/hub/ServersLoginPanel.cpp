#include "hub/ServersLoginPanel.h"

#include "core/AppsFlyerInterface.h"
#include "core/DataModel.h"
#include "core/GameConfig.h"
#include "core/Stage.h"
#include "engine/Clock.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/MovieClip.h"
#include "engine/storage/LocalStore.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameSound.h"
#include "toolkit/GameText.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

#include <vector>

namespace {

// All places in design units, from the top left corner of the design area.
constexpr double Middle = 320;
constexpr double BackgroundHeight = 480;

constexpr double LoadingTextHeight = 900;
constexpr double LoadingTextScale = 0.8;
constexpr Point DotsPlace{250, 930};
constexpr double DotGap = 15;
constexpr int MostDots = 6;
constexpr double DotTime = 500; // milliseconds
constexpr double ProgressHeight = 820;

constexpr double ChoiceFoot = 960;
constexpr Point LogOutPlace{75, 40};
constexpr double EnterHeight = 912;
constexpr Point VersionPlace{430, 22};
constexpr Colour VersionColour = 0xffb83c;

constexpr Point RowPlace{166, 659}; // the left middle of the chosen server
constexpr double ChosenWidth = 310, ChosenHeight = 38;
constexpr double ArrowPlace = 322; // from there
constexpr double ListTop = 697;
constexpr double ListWidth = 600, ListHeight = 170, RowHeight = 55;
constexpr double ListedLeft = -270, ListedWidth = 540; // of a server's words in its row
constexpr double ServerFontSize = 24, RoleFontSize = 18;
constexpr double RoleWidth = 150, RoleGap = 12;
constexpr double WordsHeight = 40;
constexpr Colour LightYellow = 0xfff2b0;

// A picture or clip that belongs to a figure, at its offset.
struct Piece {
    const char* name;
    int rate; // 0: a picture that does not move
    Point offset;
};
struct Figure {
    Point place; // x from the middle of the screen
    std::vector<Piece> pieces; // lowest first
};

// Five heroes stand in the valley; their hair and clothes move in the wind.
const Figure figures[] = {
    {{-40, 800},
        {{"drvbianzi", 14, {-40, -60}}, {"drvyihoucen", 18, {-21, 41}}, {"dravik", 0, {0, 0}},
            {"drvtoufa", 14, {-18, -141}}, {"drvzuoshoupao", 10, {-58, -16}}, {"drvpaoqiancen", 18, {19, 19}},
            {"drvyoushoupao", 18, {36, -38}}}},
    {{-185, 770},
        {{"crvyoushoupao", 16, {56, -48}}, {"crvpaohoucen", 14, {-61, 71}}, {"corvath", 0, {0, 0}},
            {"crvpaoqiancen", 14, {-98, 26}}, {"crvzuoshoupao", 16, {-65, -61}}}},
    {{250, 770},
        {{"bianzi", 17, {-19, -34}}, {"qunhoucen", 24, {-29, 56}}, {"meliant", 0, {-2, 15}},
            {"mltbinjiao", 17, {0, -122}}, {"qunqiancen", 24, {-27, 21}}}},
    {{155, 755},
        {{"brlbianzi", 16, {-9, -104}}, {"brlbinjiao", 14, {-25, -110}}, {"bralmo", 0, {0, 0}},
            {"brlyaodai", 15, {-36, 10}}}},
    {{60, 790}, {{"sairon", 0, {-2, 16}}, {"srntoufa", 17, {1, -131}}}},
};

struct Leaves {
    double height;
    int firstFrame; // the layers drift apart
};
constexpr Leaves leafLayers[] = {{225, 0}, {410, 20}};
constexpr int LeafRate = 20;
constexpr double LeafScale = 1.65;

Ref<MovieClip> movingClip(const char* name, int rate)
{
    auto clip = GameAssetManager::getMC(name, rate);
    scheduler().add(clip.get());
    return clip;
}

Ref<BaseSprite> makeFigure(const Figure& figure)
{
    auto sprite = make<BaseSprite>();
    for (const auto& [name, rate, offset] : figure.pieces)
        if (rate == 0)
            sprite->putImage(name, offset.x, offset.y);
        else
            sprite->put(movingClip(name, rate), offset.x, offset.y);
    return sprite;
}

std::string nameOf(const Value& server)
{
    const std::string special = server["showSPName"].text();
    return (special.empty() ? "" : special + "  ") + server["name"].text();
}

// A server, with the account's character there right behind the name.
Ref<BaseSprite> makeLabel(const Value& server, Colour colour, double width)
{
    auto label = make<BaseSprite>();
    const auto add = [&](const std::string& text, double x, double room, double size) {
        auto words = make<GameText>(room, WordsHeight, text, colour, true, size, "none");
        words->setHAlign("left");
        words->setPivotY(half(words->height()));
        return label->put(words, x, 0);
    };
    const Value role = ServersLoginPanel::RolesInfo[server["path"]];
    const auto name = add(nameOf(server), 0, role.isNull() ? width : width - RoleWidth - RoleGap, ServerFontSize);
    if (!role.isNull())
        add(role["role_name"].text() + "  Lv." + role["level"].text(), name->textWidth() / design().scale + RoleGap,
            RoleWidth, RoleFontSize);
    return label;
}

// A row of the server list.
class ServerZoneView : public BaseView {
public:
    ServerZoneView(int slot, const Value& server, ServersLoginPanel& panel) : BaseView(slot, server), _panel(panel) { }

protected:
    void build() override
    {
        BaseView::build();
        auto ground = putImage("serverItemBG");
        put(makeLabel(config, Black, ListedWidth), ListedLeft);
        onTap(*ground, [this] { _panel.outServersChoose(config); });
    }

private:
    ServersLoginPanel& _panel;
};

} // namespace

void ServersLoginPanel::build()
{
    BaseSprite::build();
    putImage("servers_choose_bg", Middle, BackgroundHeight);
    if (!DataModel::isInReview())
        showArt();
    _loading = put(make<BaseSprite>());
    _loading->putImage("loadingText", Middle, LoadingTextHeight)->setScale(LoadingTextScale);
    showDots();
}

void ServersLoginPanel::showArt()
{
    for (const Figure& figure : figures)
        put(makeFigure(figure), Middle + figure.place.x, figure.place.y);
    for (const auto& [height, firstFrame] : leafLayers) {
        auto leaves = movingClip("dapiaoye", LeafRate);
        leaves->setScale(LeafScale);
        leaves->setCurrentFrame(firstFrame);
        leaves->setTouchable(false);
        put(leaves, Middle, height);
    }
}

void ServersLoginPanel::showDots()
{
    _dots = _loading->put(make<BaseSprite>(), DotsPlace.x, DotsPlace.y);
    _dotTimer = startTimer(this, DotTime, [this] { showDot(); });
}

void ServersLoginPanel::showDot()
{
    if (_dotCount == MostDots) {
        _dots->disposeChildren();
        _dotCount = 0;
        return;
    }
    auto dot = _dots->putImage("loadingPoint");
    relocate(*dot, DotGap);
    dot->setX(dot->x() + _dotCount * dot->width());
    ++_dotCount;
}

void ServersLoginPanel::showDynamicLoad(const std::string& text)
{
    if (text.empty() || text == _progressText)
        return;
    _progressText = text;
    if (_progress)
        _progress->dispose();
    auto label = make<GameText>(600, 40, text, White, true, 30);
    ::rePivot(*label);
    _progress = put(label, Middle, ProgressHeight);
}

void ServersLoginPanel::loadingOk()
{
    stopTimer(std::exchange(_dotTimer, 0));
    for (DisplayObject* gone : {static_cast<DisplayObject*>(_loading.get()), _progress.get()})
        if (gone)
            gone->dispose();
}

void ServersLoginPanel::init()
{
    showChoice(usualServer());
}

void ServersLoginPanel::showChoice(const Value& server)
{
    removeChoice();
    _isEntering = false;
    _choice = put(make<BaseSprite>());
    auto foot = GameAssetManager::getIMG("chooseServerBG", false, false);
    foot->setPivot(half(foot->width()), foot->height());
    _choice->put(foot, Middle, ChoiceFoot);
    _choice->setBtn(LogOutPlace.x, LogOutPlace.y, "btn_loginout", [this] { loginOut(); });
    _choice->setBtn(Middle, EnterHeight, "btn_login", [this] { loginGame(); });
    _choice->put(make<GameText>(200, 40, "v" + gameConfig().currentVersion, VersionColour, true, 30), VersionPlace.x,
        VersionPlace.y);
    if (!server.isNull())
        choose(server);
}

// Where the account played last; without a character the server of before, or the first one.
Value ServersLoginPanel::usualServer() const
{
    Value usual;
    double latest = 0;
    DataModel::serversList.each([&](std::string_view, const Value& server) {
        const double time = RolesInfo[server["path"]]["time"].toNumber();
        if (time > latest) {
            latest = time;
            usual = server;
        }
    });
    return !usual.isNull() ? usual : !_server.isNull() ? _server : DataModel::serversList[0];
}

void ServersLoginPanel::choose(const Value& server)
{
    _server = server;
    stage().connectPath = server["path"].text();
    if (_currentRow)
        _currentRow->dispose();

    auto row = _choice->put(make<BaseSprite>(), RowPlace.x, RowPlace.y);
    row->put(touchArea(ChosenWidth, ChosenHeight), 0, -ChosenHeight / 2);
    row->put(makeLabel(server, LightYellow, ChosenWidth));
    row->putImage("btn_triangle2", ArrowPlace, 0);
    onTap(*row, [this] { serversChoose(); });
    _currentRow = row;
}

void ServersLoginPanel::serversChoose()
{
    if (_list && _list->parent()) {
        _list->removeFromParent();
        return;
    }
    if (!_list) {
        const auto makeRow
            = [this](int slot, const Value& server) { return make<ServerZoneView>(slot, server, *this); };
        _list = make<ScrollContainer>(make<BaseChooser>(makeRow, 0, RowHeight), ListWidth, ListHeight);
        relocate(*_list, Middle, ListTop);
    }
    _list->scrollItem->setData(DataModel::serversList);
    _choice->addChild(_list);
}

void ServersLoginPanel::outServersChoose(const Value& server)
{
    LocalStore("servers").set({{"defaultServers", server["id"]}});
    choose(server);
    _list->removeFromParent();
}

void ServersLoginPanel::loginGame()
{
    AppsFlyerInterface::sendTrackingWithValues("login", Value::object({{"login", "login"}}));
    if (stage().connectPath.empty()) {
        stage().addMsgboxPanel("There is no game server at the moment. Please try again later.", Box::Ok);
        return;
    }
    if (std::exchange(_isEntering, true))
        return;
    stage().loadingShow();
    stage().preloadGame();
}

void ServersLoginPanel::enteringFailed()
{
    stage().removeLoadingShow();
    gameSound().playLoginBGM();
    Value chosen; // a new account has not chosen, but has been sent to a server
    DataModel::serversList.each([&](std::string_view, const Value& server) {
        if (server["path"].text() == stage().connectPath)
            chosen = server;
    });
    showChoice(chosen);
}

void ServersLoginPanel::removeChoice()
{
    if (_choice)
        _choice->dispose();
    _choice = nullptr;
    _currentRow = nullptr;
    _list = nullptr;
}

void ServersLoginPanel::loginOut()
{
    removeChoice();
    RolesInfo = {};
    stage().ifNeedAutoLogin = false;
    stage().getAccounts();
}
