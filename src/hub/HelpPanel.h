#pragma once

#include "toolkit/BasePanel.h"

// A dark board that explains something, above the screen that opens it. Its button closes it. A
// subclass puts its own content on it:
//
//     class TimerNinjaPanel : public HelpBoard {
//         void showContent() override { putImage("timeNinja"); }
//     };
//
//     put(make<TimerNinjaPanel>());            // on a panel; the board's middle is the panel's origin
class HelpBoard : public BasePanel {
public:
    explicit HelpBoard(double x = 0, double y = 0, bool vAlign = false) : BasePanel(x, y, vAlign) { }

    static constexpr double BoardWidth = 580, BoardHeight = 650; // design units

protected:
    void build() override;
    virtual void showContent() = 0; // runs when the board's pictures are there
    virtual void leave() { dispose(); } // its button

    std::string _heading = "Help_special";

private:
    void showBoard();
};

// What the help icon of a screen opens: the paragraphs of the screen's help page.
class HelpPanel : public HelpBoard {
public:
    explicit HelpPanel(std::string helpKey) : HelpBoard(0, 0, true), _helpKey(std::move(helpKey)) { }

protected:
    void showContent() override;

private:
    std::string _helpKey;
};
