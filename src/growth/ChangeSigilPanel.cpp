#include "growth/ChangeSigilPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "core/records/SigilObject.h"
#include "engine/data/SortRows.h"
#include "engine/data/WholeNumber.h"
#include "growth/SigilController.h"
#include "growth/ThingRow.h"

#include <algorithm>

namespace {

enum Text { QualityLabel = 10141, KindWorn = 13011 };

constexpr Point OkPlace{215, -330}; // from the panel's origin, in design units

// What stands in the two lines of a row, from its middle, in design units.
constexpr double QualityX = 0, QualityNameX = 108;
constexpr double LevelX = -115, AttributeX = -72, GainX = 135, TickX = 240;

constexpr int EverySigil = 1000; // stands on one page
constexpr Colour Green = 0x00FF00;

class ChangeSigilView : public ThingRow {
public:
    ChangeSigilView(int dataIndex, const Value& sigil, bool isChosen, Action picked)
        : ThingRow(dataIndex, sigil), _isChosen(isChosen), _picked(std::move(picked))
    {
    }

protected:
    void build() override
    {
        ThingRow::build();
        const auto sigil = config.as<SigilObject>();
        const Value row = sigil->itemConfig();
        const Colour colour = SigilObject::getColorByQuality(sigil->quality());
        putImage(row["className"].text(), PictureX);
        putImage("sigil_change_fixbg", TickX);
        if (_isChosen)
            putImage("sigil_change_fix", TickX);
        addLine(Upper, row["sigilname"].text(), colour);
        addLine(Upper, getText(QualityLabel), White, QualityX);
        addLine(Upper, SigilObject::getChineseByQuality(sigil->quality()), colour, QualityNameX);
        addLine(Lower, "LV:");
        addLine(Lower, std::to_string(sigil->level), Green, LevelX);
        addLine(Lower, SigilObject::getPropNameByStr(row["type"].text()) + ":", White, AttributeX);
        addLine(Lower, "+" + std::to_string(wholePart(sigil->getAddValueByLv(sigil->level))), Green, GainX);
    }
    void onTouchEnd(const Touch&) override { _picked(); }

private:
    const bool _isChosen;
    const Action _picked;
};

} // namespace

ChangeSigilPanel::ChangeSigilPanel(std::string hero, int place)
    : PickerPanel({.title = "sigil_change_title",
        .rowHeight = ThingRow::Height,
        .rowsOnPage = EverySigil,
        .isBatched = true,
        .shows = {"roleSigilList"},
        .exit = "sigil_btn_ok",
        .exitPlace = OkPlace}),
      _hero(std::move(hero)),
      _place(std::clamp(place, 0, static_cast<int>(std::tuple_size_v<decltype(CardObject::sigilInfo)>) - 1))
{
}

std::vector<Value> ChangeSigilPanel::records()
{
    const auto idle = SigilObject::getAllIdleSigil();
    std::vector<Value> sigils(idle.begin(), idle.end());
    sortRows(sigils, {{"quality", SortBy::NumberDown}, {"level", SortBy::NumberDown}});
    return sigils;
}

Ref<BaseView> ChangeSigilPanel::row(int slot, const Value& sigil)
{
    const int id = sigil["id"].toInt();
    return make<ChangeSigilView>(slot, sigil, id == _chosen, [this, id] { choose(id); });
}

void ChangeSigilPanel::choose(int sigil)
{
    _chosen = sigil == _chosen ? 0 : sigil;
    refresh();
}

void ChangeSigilPanel::leave()
{
    const auto back = [hero = _hero] { hub().open("addPersonSigilPanel", hero); };
    if (_chosen == 0) {
        back();
        return;
    }
    const auto hero = DataModel::roleCardList[_hero].as<CardObject>();
    const auto sigil = DataModel::roleSigilList[_chosen].as<SigilObject>();
    if (!hero || !sigil)
        return;
    const Value replaced = DataModel::roleSigilList[hero->sigilInfo[_place]];
    const auto worn = hero->cardEquipSigilType(replaced["itemConfig"]["type"].text());
    if (std::ranges::count(worn, sigil->itemConfig()["type"].text()) > 0) {
        stage().addMsgBoxWarnPanel(getText(KindWorn), Toast::Fading);
        return;
    }
    const auto sigils = make<SigilController>();
    sigils->callback = whileAlive(this, back);
    sigils->mountSigil(_chosen, _hero, _place);
}
