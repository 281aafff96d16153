#pragma once

#include <functional>

// What a player may buy a few times a day, at a price that grows with each time. The table "vip"
// holds the prices and the limits.
enum class Purchase {
    Energy, // asked when he is short of it
    EnergyInShop,
    MineGoods, // new goods in the shop of the mine
    AcrossMineGoods, // and in the one that all servers share
    IronGoods, // and in the iron shop
    BloodStones, // asked when a bloodline needs more of them
    BloodStonesInShop,
    HeroPlaces, // these two never run out, and always cost the same
    BagPlaces
};

// Names price and rest and asks whether to buy; `then` runs when the server has confirmed it, `lost` when its reply
// got lost. Places for heroes and things know no `lost`.
void askToBuy(Purchase purchase, std::function<void()> then = {}, std::function<void()> lost = {});
