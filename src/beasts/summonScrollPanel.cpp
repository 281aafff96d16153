#include "beasts/summonScrollPanel.h"

#include "core/DataModel.h"
#include "core/records/SummonObject.h"
#include "toolkit/RareHandler.h"

std::string summonListView::rarity() const
{
    return RareHandler::getSummonItemRareSmall(config["summon_id"], config["summon_evo_level"].toInt());
}

std::string summonListView::portrait() const
{
    return SummonObject::cardShowSkin(config["summon_id"], config["summon_evo_level"].toInt());
}

void ScrollChooseSummonView::build()
{
    summonListView::build();
    const auto isChosen = [this] { return config["id"].text() == summonScrollPanel::curID; };
    showChoose(isChosen());
    onTap(*this, [this, isChosen] {
        if (!isChosen())
            _picked(*this);
    });
}

summonScrollPanel::summonScrollPanel(ScrollChooseSummonView::Picked picked, double x, double y)
    : ScrollPanel(
        [picked = std::move(picked)](int slot, const Value& config) -> Ref<BaseView> {
            return make<ScrollChooseSummonView>(slot, config, picked);
        },
        x, y)
{
}

Value summonScrollPanel::curSummon()
{
    return DataModel::rolesummonlist[curID];
}

void summonScrollPanel::setItems(const Value& itemList)
{
    _scrollChooser->setData(itemList);
    _scrollChooser->pageInfoSprite->setItemsText(std::to_string(itemList.size()));
}

void summonScrollPanel::refreshChooser(const BaseView* row)
{
    if (row)
        curID = row->config["id"].text();
    setItems(DataModel::rolesummonlist);
}
