#include "arena/MineMode.h"

#include "core/DataModel.h"

MineMode MineMode::own{
    .module = "mine",
    .hub = "addMinePanel",
    .field = "addMineDataPanle",
    .shop = "mineshop",
    .enter = "getMineAward",
    .exit = "addMainPanel",
    .fields = DataModel::mineList,
    .newGoods = Purchase::MineGoods,
    .fightsLeft = &GameUserObject::mineCount,
    .levels = &GameUserObject::mineLeve,
    .waitEnds = &GameUserObject::mineWaitEnds,
};

MineMode MineMode::across{
    .module = "acrossMine",
    .hub = "addAcrossMinePanel",
    .field = "addAcrossMineDataPanle",
    .shop = "acrossMineShop",
    .enter = "enterAcrossMine",
    .exit = "addActivePanel",
    .fields = DataModel::acrossmineList,
    .newGoods = Purchase::AcrossMineGoods,
    .fightsLeft = &GameUserObject::acrossMineCount,
    .levels = &GameUserObject::acrossMineLeve,
    .waitEnds = &GameUserObject::acrossMineWaitEnds,
};
