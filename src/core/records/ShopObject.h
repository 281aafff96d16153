#pragma once

#include "core/records/BaseObject.h"

// One offer of the shop.
class ShopObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    std::string name;
    int cost = 0;
    std::string itemType; // "equip", "item", "box" or "jewel": the tab where it stands
    int sequence = 0; // the highest comes first
    int toId = 0; // what one gets
    int needVip = 0;
    int bugCount = 0; // how many one may buy; 0: as many as one likes
    int Dailybuytime = 0;
    std::string icon; // of the price; "" for silver
    std::string method; // "item": exchanged for other items, else bought
    int changeItem = 0, changeNum = 0;
    bool hot = false;
    double startTime = 0, overTime = 0;
    int isVip = 0; // 1: the VIP level decides how many are left

    FIELDS(ShopObject, BaseObject, id, name, cost, itemType, sequence, toId, needVip, bugCount, Dailybuytime, icon,
        method, changeItem, changeNum, hot, startTime, overTime, isVip)
};
