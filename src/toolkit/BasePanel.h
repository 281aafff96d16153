#pragma once

#include "toolkit/BaseSprite.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AssetHold;
class QuadBatch;
class QuadText;

// A screen that the main screen shows one at a time, or a dialog inside another screen. Its origin
// lies on the middle of the design area, `y` design units below its top; children are placed from
// there.
//
// A panel is built whole by build(). To replace it, the main screen calls hideNotify() and waits for
// "complete": a panel that never sends it blocks all others.
//
// A panel with pictures of its own builds the rest when they are there:
//
//     void GrowPanel::build()
//     {
//         BasePanel::build();
//         showWith({"growView"}, [this] { show(); });
//     }
class BasePanel : public BaseSprite {
public:
    explicit BasePanel(double x = 0, double y = 0, bool vAlign = true);

    virtual void hideNotify(); // an override ends by calling this one, at once or later
    virtual void showNotify();

    // A screen that is asked for once more stays as it is. One about a single hero gives way to the
    // new one, which may be about another.
    virtual bool givesWayToItsLike() const { return false; }
    // When a reply got lost that had changed something, the main screen opens the panel anew, with the value that
    // shownNow() answers: the player may have turned to another hero or tab since. One that redraws whatever a reply
    // may change stays open instead, on its tab and page.
    virtual Value shownNow(const Value& opened) const { return opened; }
    virtual bool staysOpen() const { return false; }

    // A reply has changed this part of the player's data ("roleItemList"); panels that show it
    // redraw. Never comes before the panel is built.
    virtual void dataChanged(std::string_view what);
    // For the main screen: passes news on to dataChanged(), at once or as soon as the panel is built, each name once.
    void hearNews(std::string_view what);
    // For what builds the rest of the panel after build(), as showWith() and a Backdrop do: wraps `show`, and until
    // that has run the panel hears no news.
    Action beforeNews(Action show);

    // Makes the page that the help icon opens; the room of the help pages says how.
    static inline std::function<Ref<BasePanel>(const std::string& helpKey)> makeHelpPanel;

protected:
    void build() override; // only places the panel

    // The head of most screens. All of it lies at the same places of the screen, wherever the panel has its
    // origin; what a screen has elsewhere, it puts there by itself.
    struct Header {
        std::string title; // pictures; "": none
        std::string plate = "title_d"; // behind the title
        std::string frame = "frame_a"; // fills the room between the bars
        std::string help = {}; // the key of its help page; "": no icon
        double helpX = 10;
        std::string leadsTo = {}; // the entry point behind the exit button
        Action leave = {}; // or what else that button does
    };
    Ref<GameButton> addHeader(const Header& header); // answers the exit button
    // The head of lists as wide as the screen: a bar across it, with a strip for tabs and the title on it.
    void addTitleBar(const std::string& title, const std::string& strip = "title_a", bool hasRedBand = false);
    // Two arrows, left and right of the middle. They only tell that a swipe turns the page or moves the list.
    void addArrows(double x, double y, double scale = 1);
    // Holds texture sets for as long as the panel lives. `show` runs on a later frame, when they are
    // there, and not at all if the panel has gone by then.
    void showWith(std::vector<std::string> sets, Action show);
    // The help icon; a press opens the help page of this key over `parent`.
    void helpMask(const std::string& helpKey, double x = -170, double y = -278, double panelX = -320,
        double panelY = 80, Action pressed = {}, const std::string& picture = "mask_help");
    // Draws the texts of `textList` in one go; call it after they have changed.
    void resetText();

    Ref<QuadBatch> textListQuad;
    std::vector<Ref<QuadText>> textList;
    Ref<Image> helpImage;

private:
    void addToScreen(const std::string& picture, Point place);

    double _posX, _posY;
    bool _vAlign;
    std::vector<std::shared_ptr<AssetHold>> _sets;
    int _partsToCome = 0; // functions wrapped by beforeNews() that have not run
    std::vector<std::string> _news; // that came meanwhile
};
