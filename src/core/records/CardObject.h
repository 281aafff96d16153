#pragma once

#include "core/records/BaseObject.h"
#include "core/records/BeastObject.h"
#include "core/records/BloodObject.h"
#include "core/records/EquipObject.h"
#include "core/records/FosterObject.h"
#include "core/records/PillObject.h"
#include "core/records/SummonObject.h"
#include "engine/data/WholeNumber.h"

#include <array>
#include <string_view>
#include <vector>

// A hero of the player. It computes every value that the client shows of him; the server keeps its
// own and decides all fights.
class CardObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0; // owned card id
    int card_id = 0; // row of `cardList`
    int place = 0; // in the current team, 0 to 5; -1: in none
    Level level = 1;
    int exp = 0;
    Level evo_level = 0, break_level = 0;
    bool lock = false; // may not be used up
    int role_skill_id = 0; // SkillObject
    int role_InitiativeSkill_id = 0, role_PassiveSkill_id = 0, role_SecondPassive_id = 0; // ScrollObject, 0: none
    int role_SecondPassive_state = 0; // 1: the second passive place is open
    Value group; // of a fusion card: owned card ids of its members
    int role_curSkin = 0; // the bought look that he wears; 0: his own
    Value equip_summon = Value::list(); // SummonObject ids by place, 0: none
    Value summon_state = Value::list(); // 1: the place is open
    std::string name;
    int initskill = 0, heroRank = 0, eatFirst = 0;
    bool isEvo = false;
    int commander = 0; // 1: may lead the support heroes
    Value reinforce; // what he gives as a support hero, by hero and attribute
    bool isChoose = false;

    std::vector<Ref<EquipObject>> equips; // that he wears
    std::array<int, 8> sigilInfo{}; // SigilObject ids by place, 0: none
    Ref<FosterObject> fosters = make<FosterObject>();
    Ref<BloodObject> blood = make<BloodObject>();
    Ref<RolePillObject> pillModel = make<RolePillObject>();
    Value role_addValue; // what his special looks add

    // --- His present form.
    Value heroRow() const; // of the hero himself, from which his values come
    Value curHeroConfig() const; // of the form to which he has grown
    int rare() const { return curHeroConfig()["heroRank"].toInt(); }
    int sort_priority() const { return curHeroConfig()["eatFirst"].toInt(); }
    int skill() const { return curHeroConfig()["initskill"].toInt(); }
    std::string growAdvice() const { return curHeroConfig()["show"].text(); }
    int curSkin() const;
    void setCurSkin(int skin) { role_curSkin = skin; }
    int sell_price() const;
    void setName();

    // The key of the picture that shows a hero.
    static std::string cardShowSkin(const Value& id, int evo = 0, int skin = 0, int breakLevel = 0);
    bool canSkinChange() const;
    bool haveSkin(const Value& skin) const;
    void upValueBySkin();

    // --- Values. The support heroes behind a team count with less of their own.
    double getBaseAtk() const { return body(evolution(), summons()); }
    double getBaseSkillAtk() const { return ninja(evolution(), summons()); }
    double getBaseHuanAtk() const { return magic(evolution(), summons()); }
    double getEnergy() const;
    int intel() const { return mind(evolution(), beasts()); }
    // A battle attribute by its name: "hp", "atk", "skill_atk", "magic_atk", "def" ...
    int getAttribute(std::string_view attribute, bool asSupport = false) const;
    int getHp(bool asSupport = false) const { return getAttribute("hp", asSupport); }
    int getNormalAtk(bool asSupport = false) const { return getAttribute("atk", asSupport); }
    int getSkillAtk(bool asSupport = false) const { return getAttribute("skill_atk", asSupport); }
    int getHuanAtk(bool asSupport = false) const { return getAttribute("magic_atk", asSupport); }
    int getNormalDef(bool asSupport = false) const { return getAttribute("def", asSupport); }
    int getSkillDef(bool asSupport = false) const { return getAttribute("skill_def", asSupport); }
    int getHuanDef(bool asSupport = false) const { return getAttribute("magic_def", asSupport); }
    int getHit(bool asSupport = false) const { return getAttribute("hit_value", asSupport); }
    int getCritical(bool asSupport = false) const { return getAttribute("crit_value", asSupport); }
    int getFlee(bool asSupport = false) const { return getAttribute("avoid_value", asSupport); }
    int getRengXing() const { return getAttribute("tenacity"); }
    int getSp() const { return getAttribute("sp"); }
    int getMp_recover() const { return getAttribute("mp_recover"); }
    // How much an attribute would change with another level.
    int changeByLevel(std::string_view attribute, int newLevel);

    double getFightScorce() const;
    bool inTeam() const; // fights in the current team, also within a fusion card
    int getBeastValue(std::string_view attribute) const { return beasts()[attribute]; }
    int getgroupBeast() const;

    // --- Sigils.
    void equipSigil(int sigil, int pos);
    void removeSigilById(int sigil);
    void upValueBySigil(); // after any change of them
    std::vector<std::string> cardEquipSigilType(std::string_view except = {}) const;

    // Puts a hero, with all that belongs to him, into the player's tables.
    static void updateCard(const Value& data);
    void deleteCard();

protected:
    void build() override;
    const FieldTable& fields() const override { return fieldTable(); }
    static const FieldTable& fieldTable();

private:
    struct Sources;
    using Summons = std::vector<SummonObject::Given>;
    struct Beasts {
        GrowingGains along; // of the one that fights along with the team
        BeastObject::Sealed sealed; // of the one that is sealed into this hero

        int operator[](std::string_view attribute) const
        {
            return wholeNumber(double(along[attribute]) + sealed[attribute]);
        }
    };

    int attributeFrom(const Sources& sources, std::string_view attribute, bool asSupport) const;
    double baseBonus(std::string_view attribute) const;
    double normal(const Sources& sources, std::string_view attribute, bool asSupport) const;
    double bloodline(std::string_view attribute) const;
    int support(std::string_view attribute) const;

    Gains evolution() const;
    Gains bonds() const;
    Summons summons() const;
    Beasts beasts() const;
    std::vector<GrowingGains> scrolls() const;
    double body(const Gains& evolution, const Summons& summons) const;
    double ninja(const Gains& evolution, const Summons& summons) const;
    double magic(const Gains& evolution, const Summons& summons) const;
    int mind(const Gains& evolution, const Beasts& beasts) const;

    Value _sigils = Value::object(); // what they add, by attribute
};
