#pragma once

#include "toolkit/BasePanel.h"
#include "toolkit/ScrollPanel.h"

#include <string>

class Backdrop;

// The strip of books. One of them is open.
class CardBookScrollPanel : public ScrollPanel {
public:
    CardBookScrollPanel(Action picked, double x, double y);

    // The open book, also the next time that the player comes.
    static inline std::string curID = "10001";

protected:
    void build() override;
};

// Books full of sets of heroes. Who owns all heroes of a set may switch on its bonus, which counts for
// every hero.
class CardBookMainPanel : public BasePanel {
public:
    CardBookMainPanel() : BasePanel(0, 410) { }

protected:
    void build() override;

private:
    void show();
    void refresh(); // shows the sets of the open book
    void updateCardBookInfo(const Value& set); // shows the heroes of one of them
    void showAction(BaseSprite& board, const Value& set, bool isOn);
    void leave();

    Ref<Backdrop> _ground;
    Ref<CardBookScrollPanel> _books;
    Ref<BaseSprite> _sets, _info;
    Ref<GameButton> _action;
};
