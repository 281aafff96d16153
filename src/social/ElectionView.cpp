#include "social/ElectionView.h"

#include "core/DataModel.h"
#include "core/GameEvent.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "social/NationalWarController.h"
#include "toolkit/GameButton.h"
#include "toolkit/ScrollContainer.h"

namespace {

enum Text { Thanks = 19175, Votes = 19200 };

// From the middle of the screen's upper edge, in design units.
constexpr double TabY = 130, TabStretch = 2.05, GroundY = 480, ListTop = 195, ListWidth = 640, ListHeight = 575;
constexpr double RowHeight = 129, DialogY = 425;

constexpr double VoteX = 240; // from the middle of a row

// The player's stack of ballot slips, perhaps an empty one.
Value slips()
{
    const Value item = DataModel::nationalwarConfig["vote"]["value"];
    return Value::object({{"id", item}, {"num", DataModel::roleItemList[item]["num"].toInt()}});
}

}

void ElectionView::build()
{
    NationPage::build();
    putImage("title2", 0, TabY);
    putImage("longBtnBg_up", 0, TabY)->setScaleX(TabStretch);
    putImage("tf_vote_down", 0, TabY);
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [this](const Value& reply) { put(make<VoteView>(reply["candidates"])); });
    request->getCandidates(countryId);
}

void VoteView::build()
{
    BaseSprite::build();
    putImage("nationalwar_bg", 0, GroundY);
    const auto row = [this](int slot, const Value& candidate) -> Ref<BaseView> {
        return make<CandidateView>(slot, candidate, [this, candidate] { ask(candidate); });
    };
    _list = make<BaseChooser>(row, 0, RowHeight);
    put(make<ScrollContainer>(_list, ListWidth, ListHeight), 0, ListTop)->path = ScrollContainer::SCROLL_Y;
    _list->setData(_candidates);
}

void VoteView::refreshData(const Value& candidates)
{
    _list->setData(candidates);
    stage().addMsgboxPanel(getText(Thanks), Box::Ok);
}

void VoteView::ask(const Value& candidate)
{
    put(make<VoteInputPanel>(slips(), [this, candidate](int count) { vote(candidate, count); }), 0, DialogY);
}

void VoteView::vote(const Value& candidate, int count)
{
    const auto request = make<NationalWarController>();
    request->callback = whileAlive(this, [this](const Value& reply) {
        if (reply["result"].same("success"))
            refreshData(reply["candidates"]);
    });
    // It may count all the same.
    request->once(GameEvent::ConnectionError, whileAlive(this, [this, country = candidate["country"]] {
        const auto votes = make<NationalWarController>();
        votes->callback = whileAlive(this, [this](const Value& reply) { _list->setData(reply["candidates"]); });
        votes->getCandidates(country);
    }));
    request->vote(Value::object({{"roleId", candidate["id"]}, {"server", candidate["server"]},
        {"cid", candidate["country"]}, {"item_id", slips()["id"]}, {"item_num", count}}));
}

void CandidateView::build()
{
    PlayerRow::build();
    tell({nameWithServer(), getText(Votes) + config["votes"].text()});
    onTap(*putImage("btn_vote", VoteX), _chosen);
}

void VoteInputPanel::order(int count)
{
    const Ref<VoteInputPanel> alive(this);
    dispose();
    _given(count);
}
