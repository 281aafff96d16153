#pragma once

#include "toolkit/ListPanel.h"

// A screen on which the player picks one of many things: a list with pages, its footer and the way
// out. A subclass says what is listed; the taps of its rows do the picking:
//
//     class HeroPicker : public PickerPanel {
//     public:
//         HeroPicker()
//             : PickerPanel({.title = "title_choosehero", .shows = {"roleCardList"}, .leadsTo = "addMainPanel"}) {}
//
//     protected:
//         std::vector<Value> records() override { return DataModel::roleCardList.items(); }
//         Ref<BaseView> row(int slot, const Value& hero) override
//         {
//             return make<HeroRow>(slot, hero, [hero] { hub().open("addGrowPanel", hero["id"]); });
//         }
//     };
//
//     registerEntryPoint({.name = "addHeroPicker", .open = [](const Value&) { return make<HeroPicker>(); }});
class PickerPanel : public ListPanel {
public:
    struct Look {
        std::string title; // its picture
        std::string titleGround = "title_c"; // "": none
        std::string help = {}; // the key of its help page; "": no icon
        double rowHeight = 110;
        int rowsOnPage = 10; // 0: one page, without a footer
        double width = 600, height = 570; // of the window; without pages it reaches down to the bars
        double top = -300; // where it begins, for screens with something above the list
        bool isBatched = false; // many plain rows, each a BaseQuadBatch
        std::vector<std::string> shows = {}; // data that the records come from: it lists anew when a reply changes them
        std::string leadsTo = {}; // the entry point to which the player leaves
        std::string exit = "com_exit"; // the button that runs leave()
        Point exitPlace = {250, -330};
        int guideStep = 0; // of the tutorial, at which the player picks something here
    };

    explicit PickerPanel(Look look, double x = 0, double y = 488) : ListPanel(x, y), _look(std::move(look)) { }

    void refresh(); // lists anew and stays on its page

    void dataChanged(std::string_view what) override;
    void showNotify() override;

protected:
    void build() override;

    // --- The steps that a subclass replaces.
    virtual std::vector<Value> records() = 0; // what can be picked, in order
    virtual Ref<BaseView> row(int slot, const Value& record) = 0;
    virtual void leave(); // the player goes without a choice

    Ref<GameButton> _exit;

private:
    Look _look;
};
