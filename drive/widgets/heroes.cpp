#include "core/DataModel.h"
#include "core/records/CardObject.h"
#include "drive/Widgets.h"
#include "engine/Scheduler.h"
#include "hub/Backdrop.h"
#include "hub/HelpPanel.h"
#include "toolkit/BaseHeroPanel.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"
#include "toolkit/HeroRow.h"
#include "toolkit/PickerPanel.h"
#include "toolkit/TransformPanel.h"

namespace {

// Eleven heroes of rising levels, some of them evolved, and some things in the bag.
void ownHeroes()
{
    DataModel::userObject = make<UserObject>();
    DataModel::roleCardList = Value::object();
    for (int i = 1; i <= 11; ++i)
        DataModel::roleCardList.set(i,
            make<CardObject>(Value::object(
                {{"id", i}, {"card_id", 40000 + i}, {"place", -1}, {"evo_level", i == 3 ? 1 : 0}, {"level", 9 * i}})));
    DataModel::roleItemList.set("2041001", Value::object({{"id", 2041001}, {"num", 7}}));
    ScrollPanel::curHeroId = "2";
}

class PickerExample : public PickerPanel {
public:
    PickerExample() : PickerPanel({.title = "title_choosehero"}) { }

protected:
    std::vector<Value> records() override { return DataModel::roleCardList.items(); }
    Ref<BaseView> row(int slot, const Value& hero) override
    {
        return make<HeroRow>(slot, hero, [this] { leave(); });
    }
    void leave() override { dispose(); }
};

// Goes away as soon as a hero is picked.
const WidgetScene picker("picker", [](GameLayer& layer) {
    ownHeroes();
    layer.addChild(make<PickerExample>());
});

// Sends nothing. The first request fails after a while, all others succeed.
class TransformExample : public TransformPanel {
public:
    TransformExample()
        : TransformPanel({.title = "title_evolution",
            .button = "btn_evolution_a",
            .help = "evo",
            .isLocked = true,
            .emptyPlace = "evo_chooseHero"})
    {
    }
    static inline std::string hero;

protected:
    std::string& subject() override { return hero; }
    Side before() override { return side(DataModel::roleCardList[hero], {"Level: ", "18/20", 3}); }
    Side after() override { return side(Value::object({{"card_id", 40002}, {"evo_level", 1}}), {"Level: ", "20/40"}); }
    std::vector<Material> materials() override
    {
        auto all = itemMaterials(Value::object({{"2041001", 5}, {"2043001", 0}, {"gold", 300}}));
        all.push_back({heroFrame(DataModel::roleCardList[3]), 2, 2});
        return all;
    }
    Ref<BaseController> send() override
    {
        const auto request = make<BaseController>();
        if (!std::exchange(_hasFailed, true))
            scheduler().callLater(this, 1, [request] { request->failed(); });
        return request;
    }
    void choose() override
    {
        hero = "2";
        dispose();
    }
    void leave() override { dispose(); }

private:
    bool _hasFailed = false;

    static Side side(const Value& card, const Line& level)
    {
        auto picture = GameCard::of(card);
        picture->setScale(0.8);
        return {picture, {level, {"Fight: ", "812.5"}, {"", "Oar Sweep"}}};
    }
};

const WidgetScene transform("transform", [](GameLayer& layer) {
    ownHeroes();
    TransformExample::hero = "2";
    layer.addChild(make<TransformExample>());
});

class ValuesExample : public BaseHeroPanel {
public:
    ValuesExample() : BaseHeroPanel(0, 410) { }

protected:
    void build() override
    {
        BaseHeroPanel::build();
        addHeader({});
        initHeroBlock();
        setHeroCard("2");
        showValues(DataModel::roleCardList[2]);
        addScrollHero([](const ScrollChooseHeroView&) {});
        _scrollPanel->setItems(DataModel::roleCardList);
        _scrollPanel->refreshChooser();
    }
};

const WidgetScene values("values", [](GameLayer& layer) {
    ownHeroes();
    layer.addChild(make<ValuesExample>());
});

// A place in a ring.
class RingView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        put(heroFrame(config, HeroFrame::Large, OnTap::Nothing));
    }
};

// Six heroes around the place that they melt into, again and again.
class RingExample : public BaseSprite {
protected:
    void build() override
    {
        BaseSprite::build();
        _art = assets().hold({"resolve"}, whileAlive(this, [this] { show(); }));
    }

private:
    void show()
    {
        putImage("combin_frame_bg");
        _ring = make<CustomizeChooser>(rowsOf<RingView>(), 130, 120, 2);
        _ring->places = {{-85, -129}, {85, -129}, {-139, 0}, {139, 0}, {-85, 136}, {85, 136}};
        put(_ring);
        fill();
    }
    void fill()
    {
        auto heroes = DataModel::roleCardList.items();
        heroes.resize(6);
        _ring->setData(std::move(heroes));
        scheduler().callLater(this, 2, [this] { _ring->melt([this] { fill(); }); });
    }

    Ref<CustomizeChooser> _ring;
    AssetHold _art;
};

const WidgetScene ring("ring", [](GameLayer& layer) {
    ownHeroes();
    layer.put(make<RingExample>(), 320, 480);
});

// Hides the main screen's ground and both bars until it is closed. To be seen in a play: the scene's
// own ground lies above.
class BackdropExample : public BaseSprite {
protected:
    void build() override
    {
        BaseSprite::build();
        _ground = make<Backdrop>(*this,
            Backdrop::Style{
                .sets = {"family_bg"}, .picture = "family_bg", .hides = Backdrop::BothBars, .shown = [this] {
                    setBtn(0, 0, "com_exit", [this] { dispose(); });
                }});
    }

private:
    Ref<Backdrop> _ground;
};

const WidgetScene backdrop("backdrop", [](GameLayer& layer) { layer.put(make<BackdropExample>(), 320, 480); });

// The board of the help pages with a picture on it.
class BoardExample : public HelpBoard {
protected:
    void showContent() override { putImage("timeNinja"); }
};

const WidgetScene board("board", [](GameLayer& layer) { layer.put(make<BoardExample>(), 320, 480); });

} // namespace
