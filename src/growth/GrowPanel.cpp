#include "growth/GrowPanel.h"

#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Hub.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/PriceFrame.h"
#include "toolkit/QuadText.h"

#include <algorithm>

namespace {

// From top to bottom.
struct Attribute {
    const char *bar, *advice; // its plate, and its name where a hero's row recommends it
    int FosterObject::*saved;
    int FosterObject::*proposed;
};
constexpr Attribute attributes[] = {
    {"grow_renshu_bar", "ninja", &FosterObject::ninja_atk, &FosterObject::tmp_ninja_atk},
    {"grow_tishu_bar", "body", &FosterObject::body_atk, &FosterObject::tmp_body_atk},
    {"grow_huanshu_bar", "magic", &FosterObject::magic_atk, &FosterObject::tmp_magic_atk},
    {"grow_zhili_bar", "intel", &FosterObject::intel, &FosterObject::tmp_intel},
    {"grow_jingli_bar", "energy", &FosterObject::mp, &FosterObject::tmp_mp},
};

constexpr int BeyondLevel = 40; // how far a hero can be trained above his level
constexpr int SilverFactor = 30;

// From the panel's origin, in design units.
constexpr double CardShift = -58, CardScale = 0.9;
constexpr double RowX = 102, FirstRow = -190, RowPitch = 50, AdviceX = 272;
constexpr double ValueX = 62, ChangeX = 172, TextWidth = 100, TextHeight = 30, TextSize = 24;
constexpr double ChoiceHeight = 78, SaveX = 45, CancelX = 185;
constexpr double ButtonsHeight = 178, NormalX = -115, SuperX = 115;

constexpr Colour Green = 0x00FF00, Red = 0xFF0000;

} // namespace

void GrowPanel::build()
{
    BaseHeroPanel::build();
    addHeader({.title = "title_grow", .leadsTo = "addNinjaPanel"});
    initHeroBlock();
    _heroLayer->setScale(CardScale);
    relocate(*_heroLayer, CardShift);
    addRows();
    addButtons();
    addAllHeroes([this] { refresh(); });
}

void GrowPanel::addRows()
{
    double y = FirstRow;
    for (const Attribute& attribute : attributes) {
        putImage(attribute.bar, RowX, y);
        const auto putText = [&](double x) {
            return put(make<QuadText>("", TextSize, White, TextWidth, TextHeight, "left"), x, y - TextHeight / 2);
        };
        _rows.push_back({putText(ValueX), putText(ChangeX)});
        y += RowPitch;
    }
    _advice = putImage("com_Jian", AdviceX, FirstRow);
}

void GrowPanel::addButtons()
{
    _save = PngBtn(SaveX, ChoiceHeight, "btn_save_c", [this] { save(); });
    _cancel = PngBtn(CancelX, ChoiceHeight, "btn_cancel_c", [this] {
        showValues();
        offerChoice(false);
    });
    _normal = put(make<PriceFrame>(PriceFrame::Silver), NormalX, ButtonsHeight);
    _normal->setPngBtn(0, PriceFrame::ButtonHeight, "btn_normalgrow_a", [this] { foster(FosterController::Normal); });
    const auto super = put(make<PriceFrame>(PriceFrame::Gems), SuperX, ButtonsHeight);
    super->setPngBtn(0, PriceFrame::ButtonHeight, "btn_supergrow_a", [this] { foster(FosterController::Super); });
    super->setPrice(DataModel::parsedSetting("foster_gem")[0].toInt());
}

void GrowPanel::refresh()
{
    const auto hero = ScrollPanel::curHero();
    if (!hero)
        return;
    setHeroCard(ScrollPanel::curHeroId);
    _normal->setPrice(hero->level * hero->level * SilverFactor);

    const auto best = std::ranges::find(attributes, hero->growAdvice(), &Attribute::advice);
    const auto advised = best == std::end(attributes) ? 0 : best - std::begin(attributes);
    _advice->setY((FirstRow + advised * RowPitch) * design().scale);
    endProposal();
}

// A training whose reply got lost is paid for, and the server keeps what it has proposed.
void GrowPanel::dataChanged(std::string_view what)
{
    const auto hero = ScrollPanel::curHero();
    if (what != "roleCardList" || !_before || !hero)
        return;
    const auto isNew = [&](const Attribute& attribute) {
        const int proposed = (*hero->fosters).*attribute.proposed;
        return proposed != 0 && proposed != (*_before).*attribute.proposed;
    };
    if (std::ranges::any_of(attributes, isNew))
        showProposal();
}

void GrowPanel::endProposal()
{
    for (const Row& row : _rows)
        row.change->setText("");
    showValues();
    offerChoice(false);
}

void GrowPanel::showValues()
{
    const auto hero = ScrollPanel::curHero();
    const std::string most = "/" + std::to_string(hero->level + BeyondLevel);
    for (std::size_t i = 0; i < _rows.size(); ++i)
        _rows[i].value->setText(std::to_string((*hero->fosters).*attributes[i].saved) + most);
}

void GrowPanel::showProposal()
{
    const FosterObject& fosters = *ScrollPanel::curHero()->fosters;
    for (std::size_t i = 0; i < _rows.size(); ++i) {
        const int change = fosters.*attributes[i].proposed - fosters.*attributes[i].saved;
        _rows[i].change->setColor(change >= 0 ? Green : Red);
        _rows[i].change->setText((change >= 0 ? "+" : "") + std::to_string(change));
    }
    offerChoice(true);
}

void GrowPanel::offerChoice(bool isOffered)
{
    _before = nullptr;
    _save->setVisible(isOffered);
    _cancel->setVisible(isOffered);
}

void GrowPanel::foster(FosterController::Kind kind)
{
    const auto fostering = make<FosterController>();
    fostering->callback = whileAlive(this, [this] { showProposal(); });
    fostering->on(GameEvent::ConnectionError, whileAlive(this, [this] { _before = ScrollPanel::curHero()->fosters; }));
    fostering->foster(kind, ScrollPanel::curHeroId);
}

void GrowPanel::save()
{
    const auto saving = make<FosterExecController>();
    saving->callback = whileAlive(this, [this] { endProposal(); });
    saving->save(ScrollPanel::curHeroId);
}
