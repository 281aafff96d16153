#pragma once

#include "core/records/FamilyObject.h"
#include "core/records/GameUserObject.h"
#include "core/records/UserObject.h"
#include "engine/data/Value.h"

#include <string_view>
#include <vector>

// The one registry of game data. Every table is an object of rows or records by their key (an id as
// number or text), unless it says that it is a list. What is missing reads as null.
struct DataModel {
    // --- The static tables of the game, filled once at start-up and the same for every player.
    static inline Value cardList, itemList, equipList, equipBreakList, jewelList;
    static inline Value skillList, buffList, buffInfoList, bloodafterList, sigilList, sigilLvList;
    static inline Value scrollList, scrollPathList, soulList, SoulSynthesis;
    static inline Value summonlist, summonskilllist, beast, beastPointList;
    static inline Value pointList, heroPointList, activePointList, fatebarrierList;     // stages
    static inline Value pveareaList, fatePveareaList, activePoint;                      // their areas
    static inline Value levelList;              // by player level
    static inline Value vipList, taskList, rechargeList, active, answer;
    static inline Value shopList;               // of ShopObject
    static inline Value gloryShop, scoreShopList, familyShopList, nationalShop;
    static inline Value mineList, acrossmineList, acrossmineAwardList, acrossGuess, worldwarBoss;
    static inline Value familyList, cardBookList, cardBookInfoList, fateCardList;
    static inline Value cityState, notionalDonate, technology, nationalTitleConfig;
    static inline Value guideList, helpList, particleEffect, textTransform;
    static inline Value basic, nationalwarConfig;                                       // settings by name
    static inline Value formation, position, lineupShop, fateList, serversList, noticePanel, GMnews;    // lists

    // A setting of the server, as it stands; and one that holds JSON text, as what it means.
    static Value setting(std::string_view name);
    static Value parsedSetting(std::string_view name);

    // --- What the player has. Filled after each sign-in, kept up to date by replies, and emptied by
    // reset() at sign-out.
    static inline Value roleCardList = Value::object();             // CardObject by owned card id
    static inline Value roleCardPill = Value::object();             // RolePillObject by owned card id
    static inline Value roleFosterList = Value::object();           // FosterObject by owned card id
    static inline Value roleBloodList = Value::object();            // BloodObject by owned card id
    static inline Value roleSoulInfoList = Value::object();         // SoulInfoModel by owned card id
    static inline Value roleSkinSPList = Value::object();           // lists of skin ids by hero id
    static inline Value roleItemList = Value::object();             // ItemObject
    static inline Value roleEquipList = Value::object();            // EquipObject
    static inline Value roleJewelList = Value::object();            // JewelObject
    static inline Value roleSkillList = Value::object();            // SkillObject, of cards
    static inline Value roleSigilList = Value::object();            // SigilObject
    static inline Value roleScrollList = Value::object();           // ScrollObject
    static inline Value roleScrollPathList = Value::object();       // rows id, num, role_id by piece id
    static inline Value roleSoulList = Value::object();             // counts by soul id
    static inline Value roleBeastList = Value::object();            // BeastObject by beast id
    static inline Value beastContainer = Value::object();           // rows beast, type, blood by owned card id
    static inline Value beastSealList = Value::list();              // beast ids
    static inline Value rolesummonlist = Value::object();           // SummonObject
    static inline Value rolesummonskilllist = Value::object();      // SkillObject, of summons
    static inline Value rolePointList = Value::object();            // PointObject of story stages
    static inline Value roleHeroPointList = Value::object();        // PointObject of hero stages
    static inline Value roleActivePointList = Value::object();      // PointObject of activity stages
    static inline Value rolefatebarrierList = Value::object();      // PointObject of fusion-card stages
    static inline Value rolePointAwardList = Value::object();       // PointAwardObject
    static inline Value roleTaskRecordList = Value::object();       // TaskRecordObject by task id
    static inline Value finishTask = Value::list();                 // ids of finished achievements
    static inline Value monthCard = Value::object();                // days left by task id
    static inline Value DoubleRecharge = Value::list();             // amounts whose bonus is used up
    static inline Value roleCardBook = Value::object();             // CardBookObject
    static inline Value reinforcement = Value::object();            // ReinforcementObject by place
    static inline Value result1 = Value::object();                  // "result1": the number of the current team
    static inline Value result2 = Value::object();                  // "result2": all teams, as JSON text
    static inline Value friendsApplyList = Value::list();
    static inline Value roleState = Value::object();                // the player in the country war
    static inline Value countryState = Value::object();             // rows by country id
    static inline Value familyChatData = Value::list();
    static inline Value nationalChatData = Value::list();
    static inline Value formationlist;
    static inline Value accountList;

    static inline Ref<UserObject> userObject;
    static inline Ref<UserObject> lastUserObject;                   // which the last change replaced
    static inline Ref<GameUserObject> gameUserObject;
    static inline Ref<FamilyObject> familyObject;                   // none without a guild
    static inline Value resultObject;                               // common part of the last reply

    // How often the player has bought these today.
    static inline int cost_mp_count = 0, cost_mine_count = 0, cost_acrossmine_count = 0, cost_blood_count = 0,
                      cost_stone_count = 0;
    static inline int sigilPos = 1;
    static inline int nationalWarState = -1;
    static inline double subTime = 0;           // milliseconds by which this device is ahead of the server

    // All that the player has ever paid; it decides on the VIP level.
    static int zf_total() { return _zf_total; }
    static void setZf_total(int total);

    static void reset();

    // Every card of the player, with placeholders (`card_id` -1) up to six.
    static std::vector<Value> getRoleCard();
    // The card of the highest level that stands in a team, and the strongest summon; null: none.
    static Value getRoleBattleCard();
    static Value getRoleBattleSummon();
    // What the souls in a card add, by attribute.
    static Value getCardSoulAttr(const Value& ownedCardId);

    // Take what has just arrived on the chat socket. The guild's messages, or null when it was none of
    // them; those of the country war.
    static Value refreshFamilyChatData();
    static Value refreshNationalwarChatData();

private:
    static inline int _zf_total = 0;
};
