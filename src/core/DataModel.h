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
    // clang-format off
    static Value cardList, itemList, equipList, equipBreakList, jewelList;
    static Value skillList, buffList, buffInfoList, bloodafterList, sigilList, sigilLvList;
    static Value scrollList, scrollPathList, soulList, SoulSynthesis;
    static Value summonlist, summonskilllist, beast, beastPointList;
    static Value pointList, heroPointList, activePointList, fatebarrierList;                  // stages
    static Value pveareaList, fatePveareaList, activePoint;                                   // their areas
    static Value levelList;                                                                   // by player level
    static Value vipList, taskList, rechargeList, active, answer;
    static Value shopList;                                                                    // of ShopObject
    static Value gloryShop, scoreShopList, familyShopList, nationalShop;
    static Value mineList, acrossmineList, acrossmineAwardList, acrossGuess, worldwarBoss;
    static Value familyList, cardBookList, cardBookInfoList, fateCardList;
    static Value cityState, notionalDonate, technology, nationalTitleConfig;
    static Value guideList, helpList, particleEffect, textTransform;
    static Value basic, nationalwarConfig;                                                    // settings by name
    static Value formation, position, lineupShop, fateList, serversList, noticePanel, GMnews; // lists
    // clang-format on

    // A setting of the server, as it stands; and one that holds JSON text, as what it means. Everybody gets
    // the same parsed value: copy it before you change anything in it.
    static Value setting(std::string_view name);
    static Value parsedSetting(std::string_view name);
    // The shop of the platform is looking at the game: what could trouble it is left out.
    static bool isInReview() { return setting("isInCheck").isSet(); }

    // --- What the player has. Filled after each sign-in, kept up to date by replies, and emptied by
    // reset() at sign-out.
    // clang-format off
    static Value roleCardList;             // CardObject by owned card id
    static Value roleCardPill;             // RolePillObject by owned card id
    static Value roleFosterList;           // FosterObject by owned card id
    static Value roleBloodList;            // BloodObject by owned card id
    static Value roleSoulInfoList;         // SoulInfoModel by owned card id
    static Value roleSkinSPList;           // lists of skin ids by hero id
    static Value roleItemList;             // ItemObject
    static Value roleEquipList;            // EquipObject
    static Value roleJewelList;            // JewelObject
    static Value roleSkillList;            // SkillObject, of cards
    static Value roleSigilList;            // SigilObject
    static Value roleScrollList;           // ScrollObject
    static Value roleScrollPathList;       // rows id, num, role_id by piece id
    static Value roleSoulList;             // counts by soul id
    static Value roleBeastList;            // BeastObject by beast id
    static Value beastContainer;           // rows beast, type, blood by owned card id
    static Value beastSealList;            // beast ids
    static Value rolesummonlist;           // SummonObject
    static Value rolesummonskilllist;      // SkillObject, of summons
    static Value rolePointList;            // PointObject of story stages
    static Value roleHeroPointList;        // PointObject of hero stages
    static Value roleActivePointList;      // PointObject of activity stages
    static Value rolefatebarrierList;      // PointObject of fusion-card stages
    static Value rolePointAwardList;       // PointAwardObject
    static Value roleTaskRecordList;       // TaskRecordObject by task id
    static Value finishTask;               // ids of finished achievements
    static Value monthCard;                // days left by task id
    static Value DoubleRecharge;           // amounts whose bonus is used up
    static Value roleCardBook;             // CardBookObject
    static Value reinforcement;            // ReinforcementObject by place
    static Value result1;                  // "result1": the number of the current team
    static Value result2;                  // "result2": all teams, as JSON text
    static Value friendsApplyList;         // players who want to be friends, or the one found
    static Value mails;                    // the mail box; null until the server has told of it
    static Value roleState;                // the player in the country war
    static Value countryState;             // rows by country id
    static Value familyChatData;
    static Value nationalChatData;
    static Value formationlist;
    static Value accountList;              // accounts of this device, by id

    static Ref<UserObject> userObject;
    static Ref<UserObject> lastUserObject; // which the last change replaced
    static Ref<GameUserObject> gameUserObject;
    static Ref<FamilyObject> familyObject; // none without a guild
    static Value resultObject;             // common part of the last reply
    // clang-format on

    // How often the player has bought these today.
    static int cost_mp_count, cost_mine_count, cost_acrossmine_count, cost_blood_count, cost_stone_count;
    static int sigilPos;
    static int nationalWarState;
    static double subTime; // of serverTime(): milliseconds that this device is ahead

    // All that the player has ever paid; it decides on the VIP level.
    static int zf_total() { return _zf_total; }
    static void setZf_total(int total);

    static void emptyBelongings(); // all that the start data tell of
    static void reset();

    // Every card of the player, with placeholders (`card_id` -1) up to six.
    static std::vector<Value> getRoleCard();
    // The card of the highest level that stands in a team, and the strongest summon; null: none.
    static Value getRoleBattleCard();
    static Value getRoleBattleSummon();
    // The souls in a card, of all elements, and what they add, by attribute.
    static Value getCardSouls(const Value& ownedCardId);
    static Value getCardSoulAttr(const Value& ownedCardId);

    // Take what has just arrived on the chat socket, for both chats. The guild's messages, or null when none of
    // them is new; those of the country war.
    static Value refreshFamilyChatData();
    static Value refreshNationalwarChatData();

private:
    static int _zf_total;
};
