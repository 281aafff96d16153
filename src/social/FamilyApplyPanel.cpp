#include "social/FamilyApplyPanel.h"

#include "core/Hub.h"
#include "lineup/CheckTeamPanel.h"
#include "social/FamilyController.h"
#include "social/PlayerRow.h"
#include "toolkit/GameButton.h"

namespace {

// From the panel's origin, in design units.
constexpr double ListTop = 174, ListWidth = 800, ListHeight = 600, RowHeight = 120;
constexpr double FooterGap = 12; // clear of the news
constexpr Point ExitPlace{265, 148};
constexpr double TeamHeight = 440;

constexpr double RefuseX = 125, AgreeX = 235; // from the middle of a row

class FamilyApplyView : public PlayerRow {
public:
    FamilyApplyView(int slot, const Value& applicant, FamilyApplyPanel& panel)
        : PlayerRow(slot, applicant,
            {.plate = "family_list_bg2",
                .portrait = HeroFrame::Large,
                .portraitX = -235,
                .lineHeight = 29,
                .fontSize = 30,
                .isShadowed = false}),
          _panel(panel)
    {
    }

protected:
    void build() override
    {
        PlayerRow::build();
        tell({config["name"].text(), level(), "ID:" + config["user_id"].text()});
        onTap(*_portrait, [this] { _panel.showTeam(config); });
        PngBtn(RefuseX, 0, "btn_family_refuse", [this] { _panel.answer(config, false); });
        PngBtn(AgreeX, 0, "btn_family_agree", [this] { _panel.answer(config, true); });
    }

private:
    FamilyApplyPanel& _panel;
};

}

void FamilyApplyPanel::init()
{
    putPages([this](int slot, const Value& applicant) { return make<FamilyApplyView>(slot, applicant, *this); },
        {.rowHeight = RowHeight, .top = ListTop, .width = ListWidth, .height = ListHeight, .footerGap = FooterGap});
    _list->setData(_applicants);
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addFamilyPanel"); });
}

void FamilyApplyPanel::updateData(const Value& applicants)
{
    _list->setData(applicants);
}

void FamilyApplyPanel::showTeam(const Value& applicant)
{
    make<CheckTeamPanel>(applicant)->showOver(*this, TeamHeight);
}

void FamilyApplyPanel::answer(const Value& applicant, bool isAccepted)
{
    const auto family = make<FamilyController>();
    family->callback = whileAlive(this, [this](const Value& reply) {
        if (reply["apply"].truthy())
            updateData(reply["apply"]);
    });
    family->submitApplyRes(applicant["role_id"], isAccepted);
}
