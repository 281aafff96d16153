#pragma once

#include "hub/Backdrop.h"
#include "toolkit/BasePanel.h"
#include "toolkit/BaseView.h"

class CustomizeChooser;
class QuadText;

// Nine cards, face down, for who has signed in day after day. He turns as many as he has days; then one more
// tap shows what lies under the others, and the way out.
class ContinuousLoginPanel : public BasePanel {
public:
    ContinuousLoginPanel() : BasePanel(0, 488) { }

    static void forget(); // new cards for the next player

protected:
    void build() override;

private:
    void show();
    void refresh();
    void turn(const Value& card);
    void claim(int index);
    static void keepTurned(const Value& award);
    void revealAll();
    void animationPX(int index, int rarity);
    void shine(Point place, int rarity);
    void gotoMainPanel();

    // The cards as the player has left them: `index`, and once turned `id` and `count`.
    static inline Value _cards = Value::list();
    static inline bool _canReveal = true;

    Ref<Backdrop> _ground;
    Ref<QuadText> _claims;
    Ref<CustomizeChooser> _board;
    Ref<GameButton> _close;
};

class ContinuousView : public BaseView {
public:
    ContinuousView(int dataIndex, Value card, Action turned)
        : BaseView(dataIndex, std::move(card)), _turned(std::move(turned))
    {
    }

protected:
    void build() override;

private:
    void showAward();

    Action _turned;
};
