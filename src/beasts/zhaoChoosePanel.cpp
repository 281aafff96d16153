#include "beasts/zhaoChoosePanel.h"

#include "beasts/SummonController.h"
#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "toolkit/GameButton.h"
#include "toolkit/HeroRow.h"
#include "toolkit/MaterialRow.h"

#include <algorithm>

namespace {

constexpr int MaterialsShort = 10061; // text

constexpr double RowHeight = 150, ListWidth = 580, ListHeight = 550;

// From the middle of a row, in design units.
constexpr double PictureX = -232, ButtonX = 215, ButtonScale = 0.8;
constexpr Rectangle NameLine{-170, -38, 310, 38}, LevelLine{-170, 2, 310, 34}, OnlyLine{-170, -19, 310, 38};
constexpr double NameSize = 30, TextSize = 26, LongTextSize = 20;

enum State { Closed = 0, Open = 1 };

void addButton(BaseView& row, const char* picture, Action pressed)
{
    row.PngBtn(ButtonX, 0, picture, std::move(pressed))->setScale(ButtonScale);
}

// "Echo Bell * 5"
std::string priceText(const Value& costs)
{
    std::string text;
    costs.each([&](std::string_view item, const Value& count) {
        text += (text.empty() ? "" : ", ") + DataModel::itemList[item]["name"].text() + " * " + count.text();
    });
    return text;
}

// A place for a summon. `config` has the owned id of who is in it, or 0; its `state`, its index `num`, and the costs
// of opening it.
class zhaoChooseView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        putImage("Achieve_bg");
        const int state = config["state"].toInt();
        if (state == Open) {
            showSummon(DataModel::rolesummonlist[config["id"]]);
            addButton(*this, "zhao_genghuan", [this] {
                SummonChoosePanel::num = config["num"].toInt();
                hub().open("addSummonChoosePanel");
            });
            return;
        }
        putImage("864", PictureX);
        addShadowedText(OnlyLine, priceText(config["costs"]), TextSize);
        addButton(*this, state == Closed ? "zhao_kaiqi" : "zhao_genghuan", [this] { unlock(); });
    }

private:
    void showSummon(const Value& summon)
    {
        if (summon.isNull()) {
            putImage("com_frame_fg", PictureX);
            addShadowedText(OnlyLine, "You can select the Summon Beast!", LongTextSize);
            return;
        }
        put(summonFrame(summon), PictureX);
        addShadowedText(NameLine, summon["name"].text(), NameSize);
        addShadowedText(LevelLine, "Lv: " + summon["level"].text(), TextSize);
    }

    void unlock()
    {
        if (std::ranges::all_of(itemMaterials(config["costs"]), &Material::isEnough))
            make<SummonController>()->uplockposition(zhaoChoosePanel::curHeroId);
        else
            stage().addMsgboxPanel(getText(MaterialsShort), Box::Ok);
    }
};

// A summon that can take the place, or leave it.
class SummonChooseView : public HeroRow {
public:
    using HeroRow::HeroRow;

protected:
    void build() override
    {
        HeroRow::build();
        const bool isBound = config["summon_use_flg"].truthy();
        addButton(*this, isBound ? "zhao_xiexia" : "zhao_guanlan", [this, isBound] { bind(!isBound); });
    }

    Ref<GameFrame> portrait() const override { return summonFrame(config); }

private:
    void bind(bool isBound)
    {
        const std::string hero = SummonChoosePanel::curHeroId;
        const auto controller = make<SummonController>();
        controller->callback = whileAlive(this, [hero](const Value&) { hub().open("addZhaoChoosePanel", hero); });
        if (isBound)
            controller->equipSummon(config["id"], hero, SummonChoosePanel::num);
        else
            controller->unequipSummon(config["id"], hero, SummonChoosePanel::num);
    }
};

} // namespace

zhaoChoosePanel::zhaoChoosePanel()
    : PickerPanel({.title = "850",
        .rowHeight = RowHeight,
        .width = ListWidth,
        .height = ListHeight,
        .shows = {"roleCardList"},
        .leadsTo = "addNinjaPanel"})
{
}

std::vector<Value> zhaoChoosePanel::records()
{
    const Value hero = DataModel::roleCardList[curHeroId];
    const Value costs = DataModel::cardList[hero["card_id"]]["unlockItem"];
    std::vector<Value> places;
    for (const Value& state : hero["summon_state"].items()) {
        const int place = static_cast<int>(places.size());
        places.push_back(Value::object(
            {{"id", hero["equip_summon"][place]}, {"state", state}, {"num", place}, {"costs", costs[place]}}));
    }
    return places;
}

Ref<BaseView> zhaoChoosePanel::row(int slot, const Value& place)
{
    return make<zhaoChooseView>(slot, place);
}

SummonChoosePanel::SummonChoosePanel()
    : PickerPanel({.title = "850", .rowHeight = HeroRow::Height, .width = ListWidth, .height = ListHeight})
{
}

std::vector<Value> SummonChoosePanel::records()
{
    const Value hero = DataModel::roleCardList[curHeroId];
    if (hero.isNull())
        return {};
    std::vector<Value> summons;
    if (const Value bound = DataModel::rolesummonlist[hero["equip_summon"][num]]; !bound.isNull())
        summons.push_back(bound);
    for (const Value& summon : DataModel::rolesummonlist.items())
        if (!summon["summon_use_flg"].truthy())
            summons.push_back(summon);
    return summons;
}

Ref<BaseView> SummonChoosePanel::row(int slot, const Value& summon)
{
    return make<SummonChooseView>(slot, summon);
}

void SummonChoosePanel::leave()
{
    hub().open("addZhaoChoosePanel", curHeroId);
}
