#include "growth/ChooseSkillPanel.h"

#include "core/DataModel.h"
#include "core/FusionCard.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "core/records/CardObject.h"
#include "engine/display/Image.h"
#include "growth/NeedBloodPanel.h"
#include "growth/SkillController.h"
#include "growth/SkillPlaces.h"
#include "toolkit/GameButton.h"
#include "toolkit/TouchArea.h"

#include <algorithm>

namespace {

enum Text { NothingToChoose = 15128, BloodlinesMissing = 17087 };

// From the panel's origin, in design units.
constexpr Rectangle NoticeBox{-280, -70, 560, 100};
constexpr Colour NoticeColour = 0x2f3646;
constexpr Point SheetPlace{0, -7};

// From the middle of a row, in design units.
constexpr double IconX = -232;
constexpr double TextX = -180, NameY = -52, LevelY = -16, ValueY = 16, LineHeight = 34;
constexpr Point ButtonPlace{215, 0};
constexpr Point FirstBlood{5, 18};
constexpr double BloodPitch = 82, CountGap = 22, BloodHeight = 48;
constexpr double MostAtFullSize = 2; // bloodlines; the button begins behind them

// A skill or scroll that the hero may have in the place.
class ChooseSkillView : public BaseView {
public:
    // `explain` tells about the bloodlines that a scroll asks for.
    ChooseSkillView(int slot, Value record, Value hero, std::string place, Action explain)
        : BaseView(slot, std::move(record)), _hero(std::move(hero)), _place(std::move(place)),
          _explain(std::move(explain)), _skill(DataModel::skillList[config["skill_id"]])
    {
    }

protected:
    void build() override
    {
        BaseView::build();
        putImage("Achieve_bg");
        setFremeS(_skill["className"].text(), IconX, 0, "3");
        addShadowedText(300, LineHeight, TextX, NameY, _skill["name"].text(), 28);
        addShadowedText(200, LineHeight, TextX, LevelY, "LV: " + config["level"].text(), 24);
        if (const int value = valueInRow(config, _place); value != 0)
            addShadowedText(200, LineHeight, TextX, ValueY, valueLabel(_skill) + std::to_string(value), 24);
        const bool isWorn = config["id"].same(skillIn(_hero, _place));
        if (_place == SkillPlace::Slay) {
            addSlayButton(isWorn);
        } else {
            addBloodlines();
            addScrollButton(isWorn);
        }
    }

private:
    void addButton(const std::string& picture, void (ChooseSkillView::*act)())
    {
        PngBtn(ButtonPlace.x, ButtonPlace.y, picture, [this, act] { (this->*act)(); });
    }

    void addSlayButton(bool isWorn)
    {
        if (isWorn)
            putImage("equip_use", ButtonPlace.x, ButtonPlace.y);
        else
            addButton("btn_skillUse", &ChooseSkillView::useSlay);
    }

    void addScrollButton(bool isWorn)
    {
        if (isWorn)
            addButton("btn_skillDown", &ChooseSkillView::takeOff);
        else
            addButton("btn_skillUse", &ChooseSkillView::putOn);
    }

    void addBloodlines()
    {
        const auto needed = _skill["needBlood"].entries();
        if (needed.empty())
            return;
        const double size = std::min(1.0, MostAtFullSize / needed.size());
        double x = FirstBlood.x;
        for (const auto& [blood, count] : needed) {
            putImage("list_" + DataModel::bloodafterList[blood]["className"].text(), x, FirstBlood.y)->setScale(size);
            addShadowedText(
                60, LineHeight, x + CountGap * size, FirstBlood.y - LineHeight / 2, "x " + count.text(), 22 * size);
            x += BloodPitch * size;
        }
        put(touchArea(BloodPitch * needed.size() * size, BloodHeight, _explain), FirstBlood.x - CountGap,
            FirstBlood.y - BloodHeight / 2);
    }

    void useSlay() { make<SkillController>()->setCardSkill(_hero["id"], config["id"]); }

    void takeOff() { make<SkillController>()->DownCardActPasSkill(_hero["id"], _place); }

    void putOn()
    {
        if (hasBloodlines())
            make<SkillController>()->setCardActPasSkill(_hero["id"], config["id"], _place);
        else
            stage().addMsgboxPanel(missingBloodlines(), Box::Ok);
    }

    bool hasBloodlines() const
    {
        if (isFusionCard(_hero))
            return true;
        const auto his = _hero.as<CardObject>()->blood->blood.items();
        return std::ranges::all_of(_skill["needBlood"].entries(), [&](const auto& need) {
            return std::ranges::count_if(his, [&](const Value& blood) { return blood.same(need.first); })
                >= need.second.toInt();
        });
    }

    std::string missingBloodlines() const
    {
        std::string text = getText(BloodlinesMissing);
        for (const auto& [blood, count] : _skill["needBlood"].entries())
            text += DataModel::bloodafterList[blood]["name"].text() + "x" + count.text();
        return text;
    }

    Value _hero;
    std::string _place;
    Action _explain;
    Value _skill; // row of `skillList`
};

} // namespace

ChooseSkillPanel::ChooseSkillPanel(Value hero, std::string place, Value records)
    : PickerPanel({.title = "titile_change",
        .titleGround = "title_d",
        .rowHeight = 135,
        .rowsOnPage = 8,
        .shows = {"roleCardList"}}),
      _hero(std::move(hero)), _place(std::move(place)), _records(std::move(records))
{
}

void ChooseSkillPanel::build()
{
    PickerPanel::build();
    if (_records.empty())
        put(make<QuadText>(getText(NothingToChoose), 40, NoticeColour, NoticeBox.width, NoticeBox.height), NoticeBox.x,
            NoticeBox.y);
}

Ref<BaseView> ChooseSkillPanel::row(int slot, const Value& record)
{
    return make<ChooseSkillView>(slot, record, _hero, _place, [this, scroll = record["skill_id"]] {
        put(make<NeedBloodPanel>(DataModel::skillList[scroll]), SheetPlace.x, SheetPlace.y);
    });
}

void ChooseSkillPanel::leave()
{
    openSkillDetail(_hero, _place);
}
