#include "beasts/BeastPickers.h"

#include "beasts/BeastController.h"
#include "beasts/BeastRow.h"
#include "beasts/BeastSealNinjaPanel.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/BeastObject.h"
#include "core/records/SigilObject.h"
#include "engine/data/SortRows.h"
#include "toolkit/HeroRow.h"

namespace {

constexpr int BeforeFirstName = 18024, NamedBeasts = 9; // texts
constexpr int ReleaseQuestion = 18034; // text

// From the middle of a row, in design units.
constexpr Rectangle BeastNameBox{90, -18, 190, 36};
constexpr double ValuesX = 110, ActionX = 228;

// Tells which beast he carries.
class BeastNinjaView : public HeroRow {
    using HeroRow::HeroRow;

    void build() override
    {
        HeroRow::build();
        const int beast = BeastObject::getBeastStatus(config["id"]);
        if (beast > 0 && beast <= NamedBeasts)
            addShadowedText(BeastNameBox, getText(BeforeFirstName + beast));
    }
};

// A beast that can be sealed, or released from its hero.
class BesatChooserView : public BeastRow {
public:
    BesatChooserView(int slot, const Value& beast, Action released)
        : BeastRow(slot, beast, beast["beast"].text()), _released(std::move(released))
    {
    }

protected:
    void build() override
    {
        BeastRow::build();
        if (!isWithinReach()) {
            fade();
            return;
        }
        addButton("btn_atr_beast", ValuesX, [this] { tellValues(); });
        const std::string& hero = BeastSealNinjaPanel::ninjaContainer;
        const auto beast = config.as<BeastObject>();
        if (beast->isCurSealNinja(hero))
            addButton("btn_unlock_beast", ActionX, [this] { askToRelease(); });
        else if (BeastObject::getBeastStatus(hero) == 0 && !beast->isSeal())
            addButton("btn_choose_beast", ActionX, [id = Value(_beast).toInt()] {
                BeastSealNinjaPanel::beastSeal = id;
                hub().open("beastSeal");
            });
    }

private:
    void tellValues() const
    {
        std::string text;
        int count = 0;
        config.as<BeastObject>()->getAllPropAttr().each([&](std::string_view attribute, const Value& value) {
            text += SigilObject::getPropNameByStr(attribute) + ":" + value.text() + "   ";
            if (++count % 2 == 0)
                text += "\n";
        });
        stage().addMsgboxPanel(text, Box::Ok);
    }

    void askToRelease()
    {
        stage().addMsgboxPanel(getText(ReleaseQuestion), Box::YesNo, [id = Value(_beast).toInt(), then = _released] {
            const auto releasing = make<BeastController>();
            releasing->callback = [then](const Value&) { then(); };
            releasing->beastRemoveFromNinja(id, BeastSealNinjaPanel::ninjaContainer);
        });
    }

    const Action _released;
};

} // namespace

// --- The hero

BeastNinjaPanel::BeastNinjaPanel()
    : PickerPanel(
        {.title = "title_choosehero", .titleGround = "title_d", .width = 580, .height = 550, .leadsTo = "beastSeal"})
{
}

std::vector<Value> BeastNinjaPanel::records()
{
    std::vector<Value> heroes = DataModel::roleCardList.items();
    sortRows(heroes, {{"sort_priority", SortBy::TextDown}, {"level", SortBy::TextDown}});
    return heroes;
}

Ref<BaseView> BeastNinjaPanel::row(int slot, const Value& hero)
{
    return make<BeastNinjaView>(slot, hero, [hero] {
        BeastSealNinjaPanel::ninjaContainer = hero["id"].text();
        hub().open("beastSeal");
    });
}

// --- The beast

BeastChooserPanel::BeastChooserPanel()
    : PickerPanel({.titleGround = "title_d",
        .rowHeight = BeastRow::Height,
        .rowsOnPage = 0,
        .width = 1000,
        .leadsTo = "beastSeal"})
{
}

void BeastChooserPanel::build()
{
    PickerPanel::build();
    showWith({"beastseallock"}, [this] {
        addHeader({.title = "title_chooseBeast", .plate = "", .frame = ""});
        _hasButtons = true;
        refresh();
    });
}

std::vector<Value> BeastChooserPanel::records()
{
    return _hasButtons ? BeastObject::owned() : std::vector<Value>();
}

Ref<BaseView> BeastChooserPanel::row(int slot, const Value& beast)
{
    return make<BesatChooserView>(slot, beast, whileAlive(this, [this] { refresh(); }));
}
