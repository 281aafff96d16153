#include "activities/ContinuousLoginPanel.h"

#include "activities/Chance.h"
#include "activities/NoodleController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/particles/ParticleSystem.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"
#include "toolkit/PlayOnce.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

constexpr int Cards = 9;
constexpr int Silver = 999999, Points = 999998; // ids of awards that are no items
constexpr int SilverText = 10016, PointsText = 10023;
constexpr int CurrencyRarity = 2;

// From the panel's origin, in design units.
constexpr Point HeaderPlace{0, -375}, ClosePlace{0, 425};
constexpr Rectangle ClaimsBox{20, -369, 60, 36}; // in the header
constexpr double ColumnX[] = {-200, 0, 200}, RowY[] = {-190, 45, 275};

// From the middle of a card.
constexpr double FrameY = -31;
constexpr Rectangle LabelBox{-75, 41, 150, 42};

ParticleDefinition::Tint tintOf(int rarity)
{
    switch (rarity) {
    case 1:
        return {0, 1, 0};
    case 2:
        return {0.13f, 0.73f, 0.96f};
    case 3:
        return {0.88f, 0.24f, 1};
    case 7:
        return {1, 1, 0};
    default:
        return {};
    }
}

Point placeOf(int index)
{
    return {ColumnX[index % 3], RowY[index / 3]};
}

bool isTurned(const Value& card)
{
    return card["id"].truthy();
}

}

// --- The board

void ContinuousLoginPanel::forget()
{
    _cards = Value::list();
    _canReveal = true;
}

void ContinuousLoginPanel::build()
{
    BasePanel::build();
    if (_cards.empty())
        for (int index = 0; index < Cards; ++index)
            _cards.push(Value::object({{"index", index}}));
    _ground = make<Backdrop>(*this,
        Backdrop::Style{
            .sets = {"everylogin"}, .picture = "mainBG", .hides = Backdrop::BothBars, .shown = [this] { show(); }});
}

void ContinuousLoginPanel::show()
{
    putImage("Continuous_top", HeaderPlace.x, HeaderPlace.y);
    _claims = put(make<QuadText>("", 30, White, ClaimsBox.width, ClaimsBox.height, "left"), ClaimsBox.x, ClaimsBox.y);
    const auto card = [this](int slot, const Value& record) -> Ref<BaseView> {
        return make<ContinuousView>(slot, record, [this, record] { turn(record); });
    };
    _board = put(make<CustomizeChooser>(card, 200, 230, 3));
    for (int index = 0; index < Cards; ++index)
        _board->places.push_back(placeOf(index));
    _close = setBtn(ClosePlace.x, ClosePlace.y, "btn_close_everyLogin", [this] { gotoMainPanel(); });
    _close->setVisible(false);
    refresh();
}

// Nobody may be locked in: who can do nothing more here finds the way out.
void ContinuousLoginPanel::refresh()
{
    _claims->setText(std::to_string(DataModel::gameUserObject->ContinuCount));
    const std::vector<Value> cards = _cards.items();
    if (!_canReveal || std::ranges::all_of(cards, isTurned))
        _close->setVisible(true);
    _board->setData(_cards);
}

void ContinuousLoginPanel::turn(const Value& card)
{
    if (DataModel::gameUserObject->ContinuCount > 0) {
        if (const int index = card["index"].toInt(); !isTurned(_cards[index]))
            claim(index);
    } else if (_canReveal) {
        revealAll();
    }
}

void ContinuousLoginPanel::claim(int index)
{
    const auto order = make<NoodleController>();
    const Action layAnew = whileAlive(this, [this] {
        refresh();
        _close->setVisible(true);
    });
    order->failed = layAnew;
    const auto show = whileAlive(this, [this, layAnew](const Value& award) {
        if (award.empty())
            layAnew();
        else
            animationPX(award["index"].toInt(),
                award.has("id") ? CurrencyRarity : DataModel::itemList[award[0]["item_id"]]["rare"].toInt());
    });
    order->callback = [show](const Value& reply) {
        keepTurned(reply["bag_change"]);
        show(reply["bag_change"]);
    };
    order->continuLoginGetAward(index);
}

// Also when the board has gone: it shows the card when it comes back.
void ContinuousLoginPanel::keepTurned(const Value& award)
{
    const int index = award["index"].toInt();
    if (!award.empty() && index >= 0 && index < static_cast<int>(_cards.size()))
        _cards.set(index,
            Value::object({{"index", index}, {"count", award["changeCount"]},
                {"id", award.has("id") ? award["id"] : award[0]["id"]}}));
}

void ContinuousLoginPanel::revealAll()
{
    const Value awards = DataModel::parsedSetting("continueLoginAward");
    for (Value card : _cards.items())
        if (const Value award = pickAny(awards); !isTurned(card)) {
            card.set("id", award[0]);
            card.set("count", award[1]);
        }
    _canReveal = false;
    refresh();
}

void ContinuousLoginPanel::animationPX(int index, int rarity)
{
    const Point place = placeOf(std::clamp(index, 0, Cards - 1));
    const double scale = design().scale;
    playOnce(*this, "everyLogin", 28, {place.x * scale, place.y * scale}, [this, place, rarity] {
        refresh();
        shine(place, rarity);
    });
}

// Light on the card, and scraps in the colour of what lay under it.
void ContinuousLoginPanel::shine(Point place, int rarity)
{
    const auto flash = putImage("sunshine1", place.x, place.y), ring = putImage("sunshine2", place.x, place.y);
    const auto scraps = put(assets().getParticle("path_everyLogin", "texture_everyLogin"), place.x, place.y);
    const ParticleDefinition::Tint colour = tintOf(rarity);
    scraps->setColours(colour, colour, colour, colour);
    scraps->setScale(0.6 * design().scale);
    scheduler().add(scraps.get());
    scraps->start();
    const auto fade = [](const Ref<DisplayObject>& light, double seconds, double alpha) -> Tween& {
        light->setTouchable(false);
        return scheduler().tween(light.get(), seconds).fadeTo(alpha).onComplete([light = light.get()] {
            light->dispose();
        });
    };
    fade(flash, 0.4, 0.1);
    fade(ring, 0.5, 0).scaleTo(1.2, 1.2);
    fade(scraps, 2, 0.1);
}

// The news of the day come after the cards.
void ContinuousLoginPanel::gotoMainPanel()
{
    hub().open("addMainPanel");
    hub().dataChanged("displayNotice");
}

// --- A card

void ContinuousView::build()
{
    BaseView::build();
    const auto face = putImage(isTurned(config) ? "continueLogin" : "continueLogin_b");
    if (isTurned(config))
        showAward();
    // A card that the server is asked for is taken off the board until it comes back turned.
    onTap(*face, [this, face = face.get()] {
        if (DataModel::gameUserObject->ContinuCount > 0 && !isTurned(config))
            face->setVisible(false);
        _turned();
    });
}

void ContinuousView::showAward()
{
    std::string picture, rarity = std::to_string(CurrencyRarity), name;
    if (const int id = config["id"].toInt(); id == Silver) {
        picture = "item_gold";
        name = getText(SilverText);
    } else if (id == Points) {
        picture = "item_point";
        name = getText(PointsText);
    } else {
        const Value item = DataModel::itemList[id];
        picture = item["className"].text();
        rarity = item["rare"].text();
        name = item["name"].text();
    }
    setFrame(picture, 0, FrameY, rarity, false)->setTouchable(false);
    put(make<QuadText>(name + "x" + config["count"].text(), 24, White, LabelBox.width, LabelBox.height), LabelBox.x,
        LabelBox.y);
}
