#include "hub/MainNoticePanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "toolkit/GameButton.h"
#include "toolkit/QuadText.h"
#include "toolkit/ScrollContainer.h"

#include <algorithm>

namespace {

constexpr double ListTop = -400, ListWidth = 650, ListHeight = 850, CardHeight = 300;
constexpr Point ExitPlace{220, -445};
constexpr int GoThere = 10193;          // text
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
    "addJewelEquipListPanel", "addJuexingEquipListPanel", "addEquipRefineListPanel", "addZhaohuanshou",
    "addBeastPanel", "addBeastPointPanel", "addDecompositionPanel", "addSystemSettingPanel", "gotoPvp", "refreshArena",
    "refreshPvpForm", "buyMp",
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
        // The server places the picture from the middle of the card's upper edge, backwards.
        if (const std::string image = config["image"].text(); !image.empty())
            putImage(image, -config["pos"][0].toNumber(), -config["pos"][1].toNumber() - CardHeight / 2);
        put(make<QuadText>(config["title"].text(), 28, White, 500, 40, "left", "center", true), -276, -139);
        put(make<QuadText>(config["info"].text(), 22, Brown, 400, 170, "left", "top"), -276, -85);
        const std::string target = config["gotoPanel"].text();
        if (target.empty())
            return;
        put(make<QuadText>(getText(GoThere), 26, Gold, 260, 34, "right"), 2, 93);
        onTap(*card, [target] {
            if (target == "addMainPanel")
                hub().dataChanged("removeNotice");
            else if (std::ranges::find(targets, target) != std::end(targets))
                hub().open(target);
        });
    }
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
