#pragma once

#include "core/records/CardObject.h"
#include "toolkit/BasePanel.h"

// The looks of a hero, in a row that the player turns through. Below stands what each one gives, and how to
// get it. The hero wears the look on which the row rests when the player leaves, if it is his.
class SkinCardPanel : public BasePanel {
public:
    explicit SkinCardPanel(const std::string& ownedCard);

    void hideNotify() override;
    void dataChanged(std::string_view what) override;
    bool givesWayToItsLike() const override { return true; }

    // The two bars of an attribute: what the looks of a hero have given him, and what they all could give.
    // 1 is a full bar.
    struct Bars {
        double owned, reachable;
    };
    static Bars barsOf(const CardObject& hero, const std::string& attribute);

protected:
    void build() override;

private:
    void show();
    void showBars();
    void showSkinInfo(const Value& look); // one of the row of the hero: id, method, cost
    void setSkinGrowValue();
    void showGains();
    void wear(int look);
    int recordOf(int look) const; // as the hero's record names it
    void save(bool isAsked); // by the player, who then hears how it ends
    void buy();

    const Ref<CardObject> _hero;
    const int _boughtLookBefore, _lookBefore; // as he came; the first one is 0 while he wears his own
    int _look; // that he will wear
    int _savedLook; // the last one of which the server has heard
    Value _shown; // the look on which the row rests
    Ref<BaseSprite> _detail; // all that depends on it
};
