#include "social/FamilyMenbersPanel.h"

#include "core/DataModel.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "lineup/CheckTeamPanel.h"
#include "social/FamilyController.h"
#include "social/PlayerRow.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameButton.h"

namespace {

enum Text { ReallyLeave = 19003, ReallyDismiss, ReallyDissolve, ReallySendAway, ReallyPromote };

// From the panel's origin, in design units.
constexpr double ListTop = 167, ListWidth = 800, ListHeight = 490, RowHeight = 125, OwnRowTop = 691;
constexpr double FooterGap = 17; // between the last row and the own one
constexpr double TeamHeight = 440;

// From the middle of a row.
constexpr Rectangle RankBox{85, -42, 200, 36}, DevotionBox{180, 2, 110, 36};
constexpr Point PointPlace{158, 20}, TopPlace{-235, -36};
constexpr double TopScale = 0.7;
constexpr double LineHeight = 36, FontSize = 30;

// From the middle of a member's team.
constexpr double ButtonLine = 318, ButtonX = 110;

bool isPlayer(const Value& member)
{
    return member["role_id"].toInt() == DataModel::userObject->role_id;
}

// --- A row

class FamilyMemberView : public PlayerRow {
public:
    enum class Place { InList, BelowList };

    FamilyMemberView(int slot, const Value& member, Place place, Action picked)
        : PlayerRow(slot, member,
            {.plate = place == Place::InList ? "family_list_" + member["bg"].text() : "family_list_bg2",
                .portrait = HeroFrame::Large,
                .portraitX = -235,
                .lineWidth = 240,
                .lineHeight = LineHeight,
                .fontSize = FontSize,
                .isShadowed = false}),
          _isInList(place == Place::InList), _picked(std::move(picked))
    {
    }

protected:
    void build() override
    {
        PlayerRow::build();
        if (_isInList && config["bg"].same("bg"))
            putImage("family_list_top", TopPlace.x, TopPlace.y)->setScale(TopScale);
        tell({config["name"].text(), _isInList ? level() : "Lv:" + config["level"].text()});
        write(RankBox, config[_isInList ? "rankText" : "rank"].text(), "right");
        putImage("com_point", PointPlace.x, PointPlace.y);
        write(DevotionBox, config["devote"].text(), "left");
        onTap(*_portrait, [this] {
            if (!_isInList || !isPlayer(config))
                _picked();
        });
    }

private:
    void write(const Rectangle& box, const std::string& text, const char* align)
    {
        addListText(box, text, FontSize, White, "normal", align);
    }

    const bool _isInList;
    const Action _picked;
};

BaseChooser::Maker rows(FamilyMenbersPanel& panel, FamilyMemberView::Place place)
{
    return [&panel, place](int slot, const Value& member) -> Ref<BaseView> {
        return make<FamilyMemberView>(slot, member, place, [&panel, member] { panel.showManager(member); });
    };
}

// --- A member's team

// Also offers what the player may do with the member. It closes with every touch, so what follows a reply is not
// its own affair: `changed` gets it.
class FamilyManagerPanel : public CheckTeamPanel {
public:
    FamilyManagerPanel(const Value& member, BaseController::Result changed)
        : CheckTeamPanel(member), _changed(std::move(changed))
    {
    }

protected:
    void build() override
    {
        CheckTeamPanel::build();
        const std::vector<Right> rights = rightsOf(teamInfo);
        double x = rights.size() == 1 ? 0 : -ButtonX;
        for (const Right& right : rights) {
            PngBtn(x, ButtonLine, right.button, [changed = _changed, right, member = teamInfo["role_id"]] {
                stage().addNewMsgBoxPanel(getText(right.question), FamilyBox::YesNo, [changed, right, member] {
                    const auto family = make<FamilyController>();
                    family->callback = changed;
                    right.use(*family, member);
                });
            });
            x += 2 * ButtonX;
        }
    }

private:
    struct Right {
        const char* button;
        Text question;
        void (*use)(FamilyController& family, const Value& member);
    };

    static std::vector<Right> rightsOf(const Value& member)
    {
        static constexpr Right dissolve{"btn_dissolvefamily", ReallyDissolve,
            [](FamilyController& family, const Value&) { family.dissolvefamily(); }};
        static constexpr Right leave{
            "btn_exit_family", ReallyLeave, [](FamilyController& family, const Value&) { family.quitFamily(); }};
        static constexpr Right promote{"btn_upManager", ReallyPromote,
            [](FamilyController& family, const Value& id) { family.setManager(id, true); }};
        static constexpr Right dismiss{"btn_downManager", ReallyDismiss,
            [](FamilyController& family, const Value& id) { family.setManager(id, false); }};
        static constexpr Right sendAway{
            "btn_exitfamily", ReallySendAway, [](FamilyController& family, const Value& id) { family.kickFamily(id); }};

        if (!DataModel::familyObject)
            return {}; // he is no longer one of them
        const Value managers = DataModel::familyObject->getManagers(), player = DataModel::userObject->role_id;
        const bool isFounder = player.same(DataModel::familyObject->founder);
        const bool isManager = contains(managers, member["role_id"]);
        if (isPlayer(member))
            return {isFounder ? dissolve : leave};
        if (isFounder)
            return {isManager ? dismiss : promote, sendAway};
        if (contains(managers, player) && !isManager)
            return {sendAway};
        return {};
    }

    const BaseController::Result _changed;
};

}

void FamilyMenbersPanel::init()
{
    initTopButton(Tab::Members);
    addOwnRow();
    putPages(rows(*this, FamilyMemberView::Place::InList),
        {.rowHeight = RowHeight, .top = ListTop, .width = ListWidth, .height = ListHeight, .footerGap = FooterGap});
    _list->setData(_members);
}

void FamilyMenbersPanel::addOwnRow()
{
    Value own;
    for (const Value& member : _members.items())
        if (isPlayer(member))
            own = member;
    if (own.isNull())
        return;
    putImage("family_list_effect", 0, OwnRowTop + RowHeight / 2);
    put(make<BaseChooser>(rows(*this, FamilyMemberView::Place::BelowList), 0, RowHeight), 0, OwnRowTop)
        ->setData(std::vector<Value>{own});
}

void FamilyMenbersPanel::update(const Value& members)
{
    _list->setData(members);
}

void FamilyMenbersPanel::showManager(const Value& member)
{
    const auto changed = whileAlive(this, [this](const Value& reply) {
        if (reply["menbers"].isSet())
            update(reply["menbers"]);
    });
    make<FamilyManagerPanel>(member, changed)->showOver(*this, TeamHeight);
}
