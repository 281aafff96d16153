#include "social/FamilyPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "social/FamilyController.h"
#include "social/NoticeEditor.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"
#include "toolkit/TouchArea.h"

namespace {

enum Text { Name = 19008, Level = 19009, Experience = 19010, Notice = 19011 };

// From the panel's origin, in design units.
constexpr double MarkHeight = 700, MarkMiddle = 460, MarkDarkness = 0.6;
constexpr Point FramePlace{0, 476};
constexpr double LabelX = -280, ValueX = -150, FirstLine = 183, LinePitch = 32, LabelSize = 30;
constexpr Point NoticePlace{-180, 318}, EditPlace{420, -24};
constexpr double NewsTop = 524, NewsWidth = 560, NewsHeight = 190, NewsPitch = 30;
constexpr double NewsGround = 700, NewsSize = 24; // of a line
constexpr Rectangle NewsBox{-265, -15, 530, 30}; // from the middle of a line
constexpr double ButtonLine = 752, ButtonPitch = 142;
constexpr Point BadgePlace{60, -24}; // from the middle of a button
constexpr double BadgeScale = 0.8, BadgePulse = 0.5;

constexpr Point SkillsPlace{0, 460};
constexpr double SkillsStretch = 1.3, SkillsDarkness = 0.8;
constexpr Rectangle SkillsText{-230, -180, 460, 400};
constexpr double SkillsButton = 165;

// One line of what has happened in the guild.
class TextListView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        put(touchArea(NewsGround, NewsBox.height), -NewsGround / 2, -NewsBox.height / 2);
        addListText(NewsBox, config.text(), NewsSize, White, "normal", "left");
    }
};

// Tells what a guild does for the heroes of its members.
class FamilySkillView : public BaseSprite {
protected:
    void build() override
    {
        BaseSprite::build();
        coverScreen(SkillsDarkness);
        putImage("family_notice")->setScaleY(SkillsStretch);
        put(make<QuadText>(DataModel::setting("family_skill_info").text(), 25, White, SkillsText.width,
                SkillsText.height, "left", "top"),
            SkillsText.x, SkillsText.y);
        PngBtn(0, SkillsButton, "n_btn_yes", [this] { dispose(); });
    }
};

}

void FamilyPanel::init()
{
    addMark();
    putImage("frame_a", FramePlace.x, FramePlace.y);
    initTopButton(Tab::Info);
    if (DataModel::familyObject) // he may have lost it while the pictures came
        initInfoPanel();
}

// A dark ground as wide as the screen, on which everything can be read.
void FamilyPanel::addMark()
{
    const auto ground = make<Quad>(design().screenWidth, MarkHeight * design().scale, Black);
    ground->setAlpha(MarkDarkness);
    ::rePivot(*ground);
    put(ground, 0, MarkMiddle);
}

void FamilyPanel::initInfoPanel()
{
    const FamilyObject& family = *DataModel::familyObject;
    double y = FirstLine;
    const auto tell = [&](Text label, const std::string& value) {
        put(make<QuadText>(getText(label), LabelSize, White, 130, LinePitch, "left"), LabelX, y);
        put(make<QuadText>(value, LabelSize, White, 420, LinePitch, "left"), ValueX, y);
        y += LinePitch;
    };
    tell(Name, family.name);
    tell(Level, std::to_string(family.getLeve()));
    tell(Experience, family.getFamilyLeveInfo());
    tell(Notice, "");

    const bool isManager = contains(family.getManagers(), DataModel::userObject->role_id);
    addNotice(isManager);
    addNews();
    addButtons(isManager);
}

void FamilyPanel::addNotice(bool isManager)
{
    _notice = put(make<NoticeEditor>(NoticeEditor::Look{.edit = "btn_family_edit_notice",
                      .save = "btn_family_OK",
                      .ground = "family_notice_input",
                      .button = EditPlace,
                      .record = "family"}),
        NoticePlace.x, NoticePlace.y);
    _notice->submit = [](const std::string& notice) {
        const auto family = make<FamilyController>();
        family->submitNotice(notice);
        return family;
    };
    _notice->show(DataModel::familyObject->notice);
    if (isManager)
        _notice->allowEditing();
}

void FamilyPanel::addNews()
{
    const auto news = make<BaseChooser>(rowsOf<TextListView>(), 0, NewsPitch);
    put(make<ScrollContainer>(news, NewsWidth, NewsHeight), 0, NewsTop);
    news->setData(DataModel::familyObject->notices);
}

void FamilyPanel::addButtons(bool isManager)
{
    const std::pair<const char*, Action> buttons[] = {
        {"btn_family_devote", [] { hub().open("addFamilyDonationPanel"); }},
        {"btn_clanChat", [] { hub().open("addFamilyChatPanel"); }},
        {"btn_family_skill", [this] { showSkills(); }},
    };
    double x = -ButtonPitch * (isManager ? 1.5 : 1);
    for (const auto& [picture, action] : buttons) {
        PngBtn(x, ButtonLine, picture, action);
        x += ButtonPitch;
    }
    if (isManager)
        addRequests(x);
}

void FamilyPanel::addRequests(double x)
{
    PngBtn(x, ButtonLine, "btn_family_apply", [] { make<FamilyController>()->getApplyList(); });
    if (DataModel::familyObject->apply.empty())
        return;
    const auto badge = putImage("round_N", x + BadgePlace.x, ButtonLine + BadgePlace.y);
    badge->setTouchable(false);
    scheduler().tween(badge.get(), BadgePulse, "EASE_AVERAGE").scaleTo(BadgeScale, BadgeScale).repeat(0, true);
}

void FamilyPanel::showSkills()
{
    _notice->hideUnder(*put(make<FamilySkillView>(), SkillsPlace.x, SkillsPlace.y));
}
