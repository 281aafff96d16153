#include "lineup/MyFormPanel.h"

#include "core/Hub.h"
#include "engine/display/Image.h"
#include "lineup/RefineMovieSprite.h"
#include "toolkit/GameButton.h"

namespace {

// In design units, from the panel's origin.
constexpr Point SignsPlace{0, -330};
constexpr double CardWidth = 630, CardHeight = 650, CardsTop = -190;
constexpr double ArrowX = 285, ArrowY = 135;
constexpr double DotsY = 395, DotPitch = 32;
constexpr Point OpenPlace{0, 455};

// From the middle of a card.
constexpr Point LevelLabel{10, -255}, LevelNumber{35, -255};

constexpr double BreathTick = 45, PaleOpacity = 0.8;

// A formation: its shape, which breathes once it has a level, and how far its places are.
class formView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const Formation form{config["currentForm"].toInt()};
        const int level = form.level();
        putImage(form.picture("form_level_f"), LevelLabel.x, LevelLabel.y);
        addShadowedText(60, 40, LevelNumber.x, LevelNumber.y - 20, std::to_string(level), 32);
        const auto shape = putShape(*this, form);
        if (!form.isOpen()) {
            putImage("formLock");
            return;
        }
        if (shape)
            pulse(*shape, breath(BreathTick, level == Formation::TopLevel ? 1 : PaleOpacity));
        put(make<RefineMovieSprite>(form));
    }
};

}

// --- The pager

ScrollFormContainer::ScrollFormContainer(
    Ref<BaseChooser> cards, double width, double height, Action touchFun, std::function<void(int index)> endFun)
    : ScrollTargetContainer(std::move(cards), width, height, std::move(touchFun)), _endFun(std::move(endFun))
{
}

void ScrollFormContainer::moveOnX(const Touch& touch)
{
    ScrollTargetContainer::moveOnX(touch);
    if (scrollItem->x() <= 0 && scrollItem->x() >= lastX())
        _endFun(nearestItem());
}

void ScrollFormContainer::endOnX(const Touch& touch)
{
    const int index = static_cast<int>(-restX() / itemWidth);
    ScrollTargetContainer::endOnX(touch);
    _endFun(index);
}

// --- The screen

void MyFormPanel::init()
{
    _cards = make<BaseChooser>(rowsOf<formView>(), CardWidth, 0);
    _cards->maxPageItem = Formation::All;
    _pager = put(make<ScrollFormContainer>(
                     _cards, CardWidth, CardHeight, Action(), [this](int index) { refreshScrollPannel(index); }),
        0, CardsTop);
    for (const int side : {-1, 1}) {
        const auto arrow = put(make<BaseSprite>(), side * ArrowX, ArrowY);
        arrow->setScaleX(side);
        arrow->PngBtn(0, 0, "pveArrow_c", [this, side] { refreshScrollPannel(form().index + side); });
    }
    _shown = put(make<BaseSprite>());
}

void MyFormPanel::refreshScrollPannel(int index)
{
    if (index == form().index || index < 0 || index >= Formation::All)
        return;
    setForm(index);
    refresh();
}

void MyFormPanel::refresh()
{
    _pager->toTargetItem(form().index);
    refreshForm();
    _shown->disposeChildren();
    initBtn();
    initPanel();
}

void MyFormPanel::refreshForm()
{
    std::vector<Value> cards;
    for (int i = 0; i < Formation::All; ++i)
        cards.push_back(Value::object({{"currentForm", i}}));
    _cards->setData(cards);
    _cards->addbottomLayer(true);
}

void MyFormPanel::initBtn()
{
    if (form().isOpen())
        _shown->PngBtn(OpenPlace.x, OpenPlace.y, "openForm", [] { hub().open("addFormPropertyPanel"); });
}

void MyFormPanel::initPanel()
{
    _shown->put(make<WenZiSprite>(form()), SignsPlace.x, SignsPlace.y);
    for (int i = 0; i < Formation::All; ++i)
        _shown->putImage(
            i == form().index ? "shidian" : "kongdian", (i - (Formation::All - 1) / 2.0) * DotPitch, DotsY);
}

void MyFormPanel::exit()
{
    curForm = 0;
    hub().open("addPvpFormPanel");
}
