#pragma once

#include "battle/FightResultEffect.h"
#include "toolkit/BaseView.h"
#include "toolkit/GameAssetManager.h"

class GameProgressBar;
class PlayedBattle;
class QuadText;

// The level bar of a result: it begins where the player stood before the fight, and grows by what the
// fight gave him.
class LevelGain {
public:
    // The player's level and his experience in it, as they are now.
    LevelGain(int level, int exp, int gain);
    // The same for a hero, as he stood before the gain.
    static LevelGain ofHero(int level, int exp, int gain);

    int level() const { return _level; }
    double ratio() const;
    bool isDone() const { return _left <= 0; }
    void advance(); // by one step of the game

private:
    // What a level takes: a column of the table of levels, and so many steps.
    struct Scale {
        const char* column;
        int steps;
    };
    LevelGain(Scale scale, int level, double exp, int gain);

    int needed() const; // 0: there is no next level
    void setPace();

    Scale _scale;
    int _level;
    double _exp;
    int _left, _pace = 1;
};

// Stars that drop into their holes one after the other.
class StarAdd : public BaseSprite {
public:
    StarAdd(int add, int hole) : _add(add), _hole(hole) { }

protected:
    void build() override;

private:
    void drop(int place);

    int _add, _hole;
};

// What somebody has won: a piece of equipment, a hero, or some pieces of an item.
class PlayerItemView : public BaseView {
public:
    using BaseView::BaseView;

protected:
    void build() override;

private:
    void show(const Value& id, const Value& name, const std::string& right);
};

// The screen after a victory: the stars, coins and experience, with the level bar growing, and the list
// of rewards. From here the player fights again, looks at the battle once more, or leaves. It stores
// nothing: that is done when the battle is left.
class PlayerResult : public GameSprite {
public:
    explicit PlayerResult(Value result, PlayedBattle* battle = nullptr)
        : _result(std::move(result)), _battle(battle) { }

protected:
    void build() override;
    virtual void addBottomBtn();
    void addButton(double x, const std::string& caption, Action action);

private:
    void showBackground();
    void buildBoard();
    void buildRewards();
    void showLevelUp(int before);
    void step();
    void fightAgain();

    Value _result;
    PlayedBattle* _battle; // null after a sweep
    AssetHold _pictures;
    LevelGain _gain{1, 0, 0};
    Ref<GameProgressBar> _levelBar;
    Ref<QuadText> _level;
    Ref<BaseChooser> _rewards;
    std::size_t _fading = 0; // the reward that is just appearing
    Ref<StarAdd> _stars;
};

// The same after a sweep, which can be repeated.
class PointSweepPlayerResult : public PlayerResult {
public:
    using PlayerResult::PlayerResult;

    Action again, leave; // run once the screen has gone

protected:
    void addBottomBtn() override;
};
