#pragma once

#include "engine/data/Value.h"

#include <map>
#include <random>

// Writes the record of a fight in which everything may happen, and knows how it ends.
class RandomBattle {
public:
    // Skills and buffs that the tests' tables hold.
    enum Skill { Ranged = 1, Melee, FullScreen, Healing, Unpainted, Strange };
    enum Buff { Poison = 1, Shield, Balm };

    explicit RandomBattle(unsigned seed) : _random(seed)
    {
        for (const char* side : {"role", "foe"})
            for (int place = 0; place < 6; ++place)
                if (place == 4 || draw(3) > 0)
                    enter(side, place);
        for (int i = 0; i < 12; ++i)
            addEntry(i / 3 + 1);
    }

    // Cuts entries out, doubles them, and writes nonsense into them.
    void garble()
    {
        const Value nonsense[] = {Value(), -1, 4, 9, "x", "role", true, Value::list(), Value::object()};
        std::vector<Value> entries;
        for (const Value& entry : turns.items()) {
            if (draw(6) == 0)
                continue;
            Value changed = entry.deepCopy();
            const auto keys = changed.keys();
            if (draw(2) == 0)
                changed.set(keys[draw(static_cast<int>(keys.size()))], nonsense[draw(std::size(nonsense))]);
            if (const auto parts = changed["list"].items(); !parts.empty() && draw(2) == 0)
                parts[0].copy().set("def_place", nonsense[draw(std::size(nonsense))]);
            entries.insert(entries.end(), draw(6) == 0 ? 2 : 1, changed);
        }
        turns = Value::list();
        for (const Value& entry : entries)
            turns.push(entry);
    }

    Value record() const
    {
        return Value::object({{"bg", "field"}, {"maps", Value::list()}, {"isOrd", true}, {"init", init}, {"turn", turns},
                              {"result", Value::object({{"isBoss", 1}, {"changeMoney", 100}})}});
    }

    // Hit points of those who live, by side and place.
    std::map<std::pair<std::string, int>, int> hp;

private:
    static constexpr int Most = 1000;

    int draw(int below) { return static_cast<int>(_random() % below); }

    void enter(const std::string& side, int place)
    {
        hp[{side, place}] = Most;
        init[side].push(Value::object({{"place", place}, {"card_id", 40001}, {"id", place + 1}, {"hp", Most}, {"max_hp", Most}}));
    }

    std::vector<int> alive(const std::string& side) const
    {
        std::vector<int> places;
        for (const auto& [who, points] : hp)
            if (who.first == side)
                places.push_back(who.second);
        return places;
    }

    int someone(const std::string& side)
    {
        const auto places = alive(side);
        return places[draw(static_cast<int>(places.size()))];
    }

    int change(const std::string& side, int place, int by)
    {
        int& points = hp[{side, place}];
        points = std::clamp(points + by, 0, Most);
        return by;
    }

    void addEntry(int turn)
    {
        const std::string side = draw(2) ? "role" : "foe", other = side == "role" ? "foe" : "role";
        if (alive(side).empty() || alive(other).empty())
            return;
        const int actor = someone(side);
        Value entry = Value::object({{"turn", turn}, {"attacker", side}, {"defender", other}, {"atk_place", actor}});
        const auto hit = [&](Value& part, int target) {
            const bool misses = draw(5) == 0;
            part.set("def_place", target);
            part.set("avoid_flg", misses);
            part.set("crit_flg", draw(4) == 0);
            part.set("hp", misses ? 0 : change(other, target, -draw(700)));
        };
        switch (draw(5)) {
        case 0:
        case 1:
            entry.set("type", 1);
            hit(entry, someone(other));
            break;
        case 2:
        case 3: {
            const int skill = Ranged + draw(Strange - 1);
            entry.set("type", 2);
            entry.set("skill_id", skill);
            Value parts = Value::list();
            for (const int target : alive(skill == Healing ? side : other)) {
                Value part = Value::object({{"skill_id", skill}, {"attacker", side}, {"atk_place", actor}});
                if (skill == Healing) {
                    part.set("atk_place", target);
                    part.set("hp", change(side, target, draw(300)));
                } else
                    hit(part, target);
                parts.push(part);
                if (skill == Melee)
                    break;
            }
            entry.set("list", parts);
            break;
        }
        default: {
            const int buff = Poison + draw(Balm);
            entry.set("type", 3);
            entry.set("buff_id", buff);
            entry.set("buff_flg", 1 + draw(4));
            entry.set("value", draw(100));
            if (entry["buff_flg"].toInt() == 2 && buff != Shield)
                entry.set("hp", change(side, actor, buff == Balm ? draw(200) : -draw(200)));
        }
        }
        turns.push(entry);
        bury();
    }

    // Who has no hit points left dies; some return, some others fall asleep and wake.
    void bury()
    {
        const auto all = hp;
        for (const auto& [who, points] : all) {
            const auto& [side, place] = who;
            const auto note = [&, &side = side, &place = place](int type) {
                return Value::object({{"type", type}, {"defender", side}, {"attacker", side == "role" ? "foe" : "role"}, {"def_place", place}});
            };
            const auto stay = [&](int type, int hit, int reborn) {
                Value entry = note(type);
                entry.set("hp", hit);
                entry.set("max_hp", Most);
                entry.set("reborn", reborn);
                turns.push(entry);
            };
            if (points == 0) {
                turns.push(note(0));
                hp.erase(who);
                if (draw(4) == 0) {
                    hp[who] = 400;
                    stay(4, 400, 0);
                }
            } else if (draw(20) == 0) {
                stay(5, 0, 0);
                stay(5, 0, 2);
            }
        }
    }

    std::mt19937 _random;
    Value init = Value::object({{"role", Value::list()}, {"foe", Value::list()}});
    Value turns = Value::list();
};
