#include "hub/BottomPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "engine/Clock.h"
#include "engine/display/Image.h"
#include "engine/text/Utf8.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameSound.h"
#include "toolkit/GameText.h"

#include <sstream>

namespace {

struct BarEntry {
    const char* name;
    const char* entryPoint;
    const char* inReview;
};
constexpr BarEntry entries[] = {
    {"main", "addMainPanel", "addMainPanel"},
    {"point", "addPointPanel", "addPointPanel"},
    {"shop", "addShopMainPanel", "addRechargePanel"},
    {"pvp", "gotoPvp", "addAchievementPanel"},
    {"bag", "addBagPanel", "addBagPanel"},
    {"active", "addActivePanel", "addActivePanel"},
};
constexpr double ButtonPitch = 106; // design units
constexpr double ButtonRow = 56;

// The news line. Places and steps are in pixels where they do not say otherwise.
constexpr Point NewsPlace{1, -15};
constexpr Point LinesPlace{-300, -40};
constexpr double WindowLeft = 40, WindowRight = 80; // design units cut off on both sides
constexpr double TickTime = 100;
constexpr double TickStep = 3;
constexpr double NewsWidth = 1000, NewsHeight = 11; // design units
constexpr double NewsStart = 650; // design units
constexpr double NewsRestart = 400;
constexpr double BeyondWindow = 200;
constexpr double BroadcastStart = 550, BroadcastHeight = 25; // design units
constexpr double LineFontSize = 22;
constexpr double WideCharacter = 32; // room for one
constexpr double Blank = 6; // between two words

constexpr Colour Red = 0xff0000;

// What the server tells everybody; the second word, usually a name, stands out. The first of the news
// stands in for an empty one.
Ref<BaseSprite> makeBroadcast(const std::string& text)
{
    auto line = make<BaseSprite>();
    std::istringstream words(text.find_first_not_of(' ') == text.npos ? DataModel::GMnews[0].text() : text);
    std::string word;
    double x = 0;
    for (int i = 0; words >> word; ++i) {
        double weight = 0.5;
        for (const char32_t character : characters(word))
            weight += character > 255 ? 1 : 0.5;
        auto shown
            = make<GameText>(weight * WideCharacter, 30, word, i == 1 ? Red : White, true, LineFontSize, "Shadow");
        shown->setHAlign("left");
        line->put(shown, x, 0);
        x += shown->textWidth() / design().scale + Blank;
    }
    rePivot(*line);
    return line;
}

} // namespace

// One of the six buttons.
class BottomIconView : public PressTracker {
public:
    BottomIconView(const BarEntry& entry, bool isReview)
        : _name(entry.name), _entryPoint(isReview ? entry.inReview : entry.entryPoint)
    {
    }

    void setButtonImg()
    {
        const bool isCurrent = stage().curButton == _name;
        _icon->setTexture(GameAssetManager::getTexture("icon_" + _name + (isCurrent ? "_1" : "_2")));
    }

protected:
    void build() override
    {
        PressTracker::build();
        _ground = putImage("icon_bg_1");
        _icon = putImage("icon_" + _name + "_2");
        act([this] { hub().open(_entryPoint); }, [] { gameSound().playMainClick(); });
    }
    void showPressed(bool pressed) override
    {
        _ground->setTexture(GameAssetManager::getTexture(pressed ? "icon_bg_2" : "icon_bg_1"));
    }

private:
    std::string _name, _entryPoint;
    Ref<Image> _ground, _icon;
};

void BottomPanel::build()
{
    BaseSprite::build();
    relocate(*this, _posX, _posY, true);
    auto ground = putImage("news_bg", NewsPlace.x, NewsPlace.y);

    const double scale = design().scale;
    _lines = put(make<BaseSprite>(), LinesPlace.x, LinesPlace.y);
    _lines->setClip(
        Rectangle{WindowLeft * scale, 0, ground->width() - (WindowLeft + WindowRight) * scale, ground->height()});
    _news = _lines->put(make<GameText>(NewsWidth, 30, "", White, true, LineFontSize, "Shadow"), NewsStart, NewsHeight);
    _news->setHAlign("left");

    stage().curButton = "main";
    const bool isReview = DataModel::isInReview();
    for (const BarEntry& entry : entries) {
        const double place = (static_cast<double>(_buttons.size()) - 2.5) * ButtonPitch;
        _buttons.push_back(put(make<BottomIconView>(entry, isReview), place, ButtonRow));
    }
    refresh();

    queueBroadcasts();
    showNews();
    startTimer(this, TickTime, [this] { tick(); });
}

void BottomPanel::refresh()
{
    for (const auto& button : _buttons)
        button->setButtonImg();
}

// The newest need not be among them: a reply that comes late brings older ones.
void BottomPanel::queueBroadcasts()
{
    stage().TV_list.each([this](std::string_view, const Value& text) { _waiting.push_back(text.text()); });
    _latest = stage().TV_index;
}

void BottomPanel::showNews()
{
    _news->setText(DataModel::GMnews[_newsIndex].text());
}

void BottomPanel::tick()
{
    // News that have begun to run always finish.
    const bool newsRun = _news->visible() && _news->x() != NewsRestart && _news->x() > -_news->width() - BeyondWindow;
    if (_broadcast || (!_waiting.empty() && !newsRun))
        runBroadcasts();
    else
        runNews();
}

void BottomPanel::runBroadcasts()
{
    const double scale = design().scale;
    if (!_broadcast) {
        _broadcast = makeBroadcast(_waiting.front());
        _waiting.pop_front();
        _broadcast->moveTo(_broadcast->width() / 2 + BroadcastStart * scale, BroadcastHeight * scale);
        _lines->addChild(_broadcast);
        _news->setVisible(false);
    } else if (_broadcast->x() <= -_broadcast->width() - BeyondWindow * scale) {
        std::exchange(_broadcast, nullptr)->dispose();
        _news->setVisible(_waiting.empty());
    } else {
        _broadcast->setX(_broadcast->x() - TickStep);
    }
}

void BottomPanel::runNews()
{
    if (_news->x() <= -_news->width() - BeyondWindow) {
        _news->setX(NewsRestart);
        const int lines = static_cast<int>(DataModel::GMnews.size());
        _newsIndex = lines > 0 ? (_newsIndex + 1) % lines : 0;
        showNews();
    } else {
        _news->setX(_news->x() - TickStep);
    }
    if (_waiting.empty() && _latest < stage().TV_index)
        queueBroadcasts();
}

void PvpActiveSprite::build()
{
    BaseSprite::build();
    PngBtn(-50, 0, "pvpList", [] { hub().open("refreshArena"); });
    PngBtn(50, 0, "pvpForm", [] { hub().open("refreshPvpForm"); });
}
