#pragma once

#include "toolkit/ListPanel.h"

class Backdrop;

// A screen about guilds. It stands in their hall, and builds itself when the hall is there:
//
//     class FamilyRankListPanel : public FamilyScreen {
//     protected:
//         void init() override
//         {
//             initTopButton(Tab::Ranking);
//             putPages(rowsOf<FamilyRankListView>(), {.rowHeight = 120, .height = 600, .top = 180});
//             _list->setData(_guilds);
//         }
//     };
//
// Its origin is the middle of the screen's upper edge.
class FamilyScreen : public ListPanel {
protected:
    void build() override;
    virtual void init() = 0;
    void addTitle(); // for screens without tabs

    enum class Tab { Members, Info, Ranking };
    // The tabs of those who have a guild. The one that the screen stands for does nothing.
    void initTopButton(Tab current);

private:
    Ref<Backdrop> _ground;
};
