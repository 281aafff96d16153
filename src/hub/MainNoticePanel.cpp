#include "hub/MainNoticePanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameText.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

constexpr double ListTop = -400, ListWidth = 650, ListHeight = 850, CardHeight = 300;
constexpr Point ExitPlace{220, -445};

// Of a card, from the upper left corner of its frame. The server places pictures in the same way, but
// counts to the left and up.
constexpr Rectangle TitleBox{90, 8, 400, 40}, TextBox{20, -20, 570, 350}, GoBox{60, 238, 400, 30};
constexpr double TitleSize = 30, TextSize = 24, GoSize = 28;
constexpr int GoThere = 10193; // text
constexpr Colour Gold = 0xb5651d, Brown = 0x3b2a20;

// Where a card may lead. The server names the target, so it can only be one of these.
constexpr std::string_view targets[] = {
    // They open their screen by themselves.
    "addPointPanel", "addHeroPointPanel", "addTeamPanel", "addBagPanel", "addBoxPanel", "addCombinePanel",
    "addShopMainPanel", "addShopPanel", "addRechargePanel", "addVIPInfoPanel", "addHonorShopPanel", "addActivePanel",
    "addAchievementPanel", "addAnswerPanel", "addNoodlePanel", "addEveryDaySginPanel", "addContinuousLoginPanel",
    "addMailPanel", "addExtractPanel", "addExtractCardPanel", "addBookPanel", "addNinjaPanel", "addHeroLeveUpPanel",
    "addEvolutionPannel", "addTupoPanel", "addGrowPanel", "addSkillPanel", "addHeroSkillPanel",
    "addHeroPassiveSkillPanel", "addHeroMainSkillPanel", "addChooseHeroSkill", "addBloodafterPanel", "addPillPanel",
    "addSeekSigilPanel", "addScrollListPanel", "addEquipShowPanel", "addEquipPanel", "addEquipAllPanel",
    "addJewelEquipListPanel", "addJuexingEquipListPanel", "addEquipRefineListPanel", "addZhaohuanshou", "addBeastPanel",
    "addBeastPointPanel", "addDecompositionPanel", "addSystemSettingPanel", "gotoPvp", "refreshArena", "refreshPvpForm",
    "buyMp",
    // They go on from a choice made elsewhere, and show their first state without one.
    "addAchievementPanelOk", "addArenaPanel", "addPvpFormPanel", "addMyFormPanel", "addFormPropertyPanel",
    "addMyTeamPanel", "addPvpFormShopPanel", "addExtractResultPanel", "addExtractTenResultPanel", "addBoxActivePanel",
    "addMinePanel", "addMineDataPanle", "addAcrossMinePanel", "addAcrossMineDataPanle", "addWorldwarMainPanel",
    "addWorldwarPanel", "addWorldwarInitBuffPanel", "addWorldwarRankPanel", "addNationalWarPanel", "addSearchPanel",
    "addDogActivePanel", "addReinforcementPanel", "addActiveSencondPanel", "addActivePointPanel", "addEquipUsePanel",
    "addEquipSmeltPanel", "addJuexingEquipSmeltPanel", "addSummonChoosePanel", "addHeroChoosePanel",
    "addResolveHeroChoosePanel", "addtupoHeroChoosePanel", "buynum", "acrossMineShopBuyNum", "addItemInfo",
    "addHeroBookInfo", "addSummonnfo"};

// One piece of news.
class MainNoticeView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override
    {
        BaseView::build();
        const auto card = putImage("notice_view");
        _corner = {-card->width() / 2 / design().scale, -card->height() / 2 / design().scale};
        Ref<Image> picture;
        if (const std::string image = config["image"].text(); !image.empty())
            picture = put(GameAssetManager::getIMG(image, false, false), _corner.x - config["pos"][0].toNumber(),
                _corner.y - config["pos"][1].toNumber());
        auto title = make<QuadText>(
            config["title"].text(), TitleSize, White, TitleBox.width, TitleBox.height, "left", "center", true);
        put(title, _corner.x + TitleBox.x, _corner.y + TitleBox.y);
        write(config["info"].text(), TextBox, TextSize, Brown)->setHAlign("left");
        const std::string target = config["gotoPanel"].text();
        if (target.empty())
            return;
        write(getText(GoThere), GoBox, GoSize, Gold);
        const auto follow = [target] {
            if (target == "addMainPanel")
                hub().dataChanged("removeNotice");
            else if (std::ranges::find(targets, target) != std::end(targets))
                hub().open(target);
        };
        onTap(*card, follow);
        if (picture)
            onTap(*picture, follow);
    }

private:
    // The card is of paper, on which the edge of the game's own font would smear dark letters.
    Ref<GameText> write(const std::string& text, const Rectangle& box, double size, Colour colour)
    {
        return put(make<GameText>(box.width, box.height, text, colour, true, size, "none"), _corner.x + box.x,
            _corner.y + box.y);
    }

    Point _corner; // of the frame
};

} // namespace

void MainNoticePanel::build()
{
    BaseSprite::build();
    _art = assets().hold({"noticeBG"}, whileAlive(this, [this] { showCards(); }));
}

void MainNoticePanel::showCards()
{
    putImage("notice_BG", 0, -5);
    auto list = make<BaseChooser>(rowsOf<MainNoticeView>(), 0, CardHeight);
    list->setData(DataModel::noticePanel);
    auto window = make<ScrollContainer>(list, ListWidth, ListHeight);
    put(window, 0, ListTop);
    setBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().dataChanged("removeNotice"); });
}
