#include "growth/ResolveNewNinjaPanel.h"

#include "core/BagController.h"
#include "core/BusyCards.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "growth/ResolveSyntheticPanel.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameCard.h"
#include "toolkit/GameJuggler.h"
#include "toolkit/PlayOnce.h"
#include "toolkit/QuadText.h"

namespace {

// From the panel's origin, in design units.
constexpr Point CardPlace{0, -60};
constexpr double CardScale = 0.8;
constexpr Point TipPlace{0, 95}, ArrowPlace{0, 125};
constexpr double ArrowWay = 15, ArrowTime = 0.3;
constexpr Point MergePlace{-200, 205}, DissolvePlace{0, 205}, WearPlace{200, 205};
constexpr double NameDrop = 55, NameWidth = 164, NameHeight = 30, NameSize = 22; // below the soul

constexpr double ClipRate = 12, ClipScale = 2;

enum Text { Question = 10070, NobodyChosen = 18091 };

} // namespace

void ResolveNewNinjaPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "titile_soul", .help = "resolveNinja", .leadsTo = "addMainPanel"});
    showWith({"resolve"}, [this] { show(); });
}

void ResolveNewNinjaPanel::show()
{
    putImage("soul_frame_bg", CardPlace.x, CardPlace.y);
    initHeroBlock();
    putImage("tip_resolve", TipPlace.x, TipPlace.y);
    const auto arrow = putImage("movetip_resolve", ArrowPlace.x, ArrowPlace.y);
    GameJuggler::loopMove(arrow.get(), ArrowTime, arrow->x(), arrow->y() + ArrowWay * design().scale, 1);

    setBtn(MergePlace.x, MergePlace.y, "btn_reslve", [] { ResolveSyntheticPanel::openEmpty(); });
    setBtn(DissolvePlace.x, DissolvePlace.y, "btn_splitNinja", [this] { askToDissolve(); });
    setBtn(WearPlace.x, WearPlace.y, "btn_putonSoul", [] { hub().open("ninjaNewSoul"); });
    addScrollHero([this](const ScrollChooseHeroView& row) { refresh(row); });
    fillStrip();
}

void ResolveNewNinjaPanel::fillStrip()
{
    const BusyCards busy;
    Value heroes = Value::object();
    DataModel::roleCardList.each([&](std::string_view id, const Value& hero) {
        if (busy.isFree(hero))
            heroes.set(id, hero);
    });
    _scrollPanel->setItems(heroes);
}

void ResolveNewNinjaPanel::refresh(const ScrollChooseHeroView& row)
{
    _chosen = row.config["id"].text();
    _heroLayer->disposeChildren();
    _heroLayer->put(GameCard::of(row.config), CardPlace.x, CardPlace.y)->setScale(CardScale);
    _scrollPanel->refreshChooser(&row);
}

void ResolveNewNinjaPanel::askToDissolve()
{
    if (_chosen.empty())
        stage().addMsgboxPanel(getText(NobodyChosen), Box::Ok);
    else
        stage().addMsgboxPanel(
            getText(Question), Box::YesNo, whileAlive(this, [this, hero = _chosen] { dissolve(hero); }));
}

void ResolveNewNinjaPanel::dissolve(const std::string& hero)
{
    const auto bag = make<BagController>();
    bag->callback = whileAlive(this, [this](const Value& reply) {
        if (const Value soul = DataModel::soulList[reply["soul_id"]]; !soul.isNull())
            playDissolving(soul);
    });
    bag->resolveCard(Value::object({{"card_id", hero}}));
}

// The card falls apart in a ring of light. A flame gathers meanwhile, and stays as the soul.
void ResolveNewNinjaPanel::playDissolving(const Value& soul)
{
    _chosen.clear();
    _shield.lay(*this);
    _heroLayer->disposeChildren();
    const auto burst = put(make<BaseSprite>(), CardPlace.x, CardPlace.y);
    for (const char* clip : {"disresolve", "reso"})
        playOnce(
            *burst, clip, ClipRate, {}, [burst = burst.get()] { burst->dispose(); }, ClipScale);
    const auto flame = _heroLayer->put(make<BaseSprite>(), CardPlace.x, CardPlace.y);
    playOnce(
        *flame, "camreso", ClipRate, {},
        [this, soul] {
            showSoul(soul);
            fillStrip();
            _shield.lift();
        },
        ClipScale);
}

void ResolveNewNinjaPanel::showSoul(const Value& soul)
{
    const auto shown = _heroLayer->put(make<BaseSprite>(), CardPlace.x, CardPlace.y);
    shown->putImage(soul["className"].text());
    shown->putImage("soul_frame_fg");
    shown->put(make<QuadText>(soul["name"].text(), NameSize, White, NameWidth, NameHeight), -NameWidth / 2, NameDrop);
}
