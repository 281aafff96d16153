#pragma once

#include "core/BaseController.h"
#include "toolkit/BasePanel.h"
#include "toolkit/MaterialRow.h"

// A thing before and after a change: an evolution, an exchange, a smelting. Below both sides stand the
// materials, and the button that does it. The change shows as soon as the request is sent; when it
// fails, the screen is as before, and the next press sends again.
//
//     class WakePanel : public TransformPanel {
//     public:
//         WakePanel() : TransformPanel({.title = "title_evolution", .button = "btn_evolution_a"}) {}
//         static inline std::string _curHero;
//
//     protected:
//         std::string& subject() override { return _curHero; }
//         Side before() override
//         {
//             const Value hero = DataModel::roleCardList[_curHero];
//             return {GameCard::of(hero), {{"Level:", hero["level"].text()}, {"", hero["name"].text()}}};
//         }
//         Side after() override { return {make<GameCard>("40012"), {{"Level:", "1"}}}; }
//         std::vector<Material> materials() override { return itemMaterials(row["evoItem"][1]); }
//         std::string refusal() override { return _curHero.empty() ? getText(10063) : ""; }
//         Ref<BaseController> send() override
//         {
//             const auto controller = make<EvolutionController>();
//             controller->evolution(_curHero);
//             return controller;
//         }
//         void leave() override { hub().open("addMainPanel"); }
//     };
class TransformPanel : public BasePanel {
public:
    struct Look {
        std::string title; // pictures
        std::string button; // the caption on the button
        bool isWholeButton = false; // that picture is the whole button
        std::string help = ""; // key of the help page; "": no icon
        bool isLocked = false; // a padlock lies on the right side until it is done
        std::string emptyPlace = ""; // on the left, where a tap runs choose()
    };

    explicit TransformPanel(Look look, double x = 0, double y = 410) : BasePanel(x, y), _look(std::move(look)) { }

    // The left side fades, the materials are gone, the right side sparkles. It runs by itself with the
    // request; once more from the controller's `callback` where the reply sparkles, too.
    void costItemAndFlushPanel();

protected:
    // "Level: 12/20". From `tooLowFrom` on the characters of the value are red.
    struct Line {
        std::string label, value;
        int tooLowFrom = -1;
    };
    struct Side {
        Ref<DisplayObject> picture; // placed by its middle; none: there is nothing
        std::vector<Line> lines; // three, or four
    };

    void build() override;

    // --- What a subclass says. Both sides and the materials are asked for when the screen builds itself,
    // and only while there is a subject.
    virtual std::string& subject() = 0; // id of what is changed; "": nothing yet. Emptied with the request
    virtual Side before() = 0;
    virtual Side after() = 0; // no picture: there is no further form
    virtual std::vector<Material> materials() = 0;
    virtual std::string refusal() { return {}; } // tells the player what else is missing
    virtual void refused() { } // by refusal(), for a lack of materials, or by the server; he has been told
    virtual Ref<BaseController> send() = 0;
    virtual void choose() { }
    virtual void leave() = 0;

    Ref<DisplayObject> _button;

private:
    void show();
    void showLines(const std::vector<Line>& lines, double x, BaseSprite& layer);
    void press();
    void tell(const std::string& reason);
    void showAgain(const std::string& who);

    Look _look;
    Ref<BaseSprite> _content, _leftTexts;
    Ref<DisplayObject> _place, _left, _right, _lock;
    Ref<MaterialRow> _materials;
    bool _isSent = false;
};
