#include "lineup/ReinforcementPanel.h"

#include "core/DataModel.h"
#include "core/Hub.h"
#include "engine/display/Image.h"
#include "toolkit/Frames.h"

#include <vector>

namespace {

// From the panel's origin, in design units.
struct Row {
    double y;
    std::vector<std::pair<double, int>> places; // x and number
};
const Row rows[] = {
    {-195, {{-245, 19}, {-145, 9}, {-53, 6}, {53, 2}, {145, 15}, {245, 25}}},
    {-90, {{-245, 22}, {-145, 12}, {-53, 8}, {53, 4}, {145, 17}, {245, 27}}},
    {0, {{-245, 20}, {-110, 11}, {0, 0}, {110, 16}, {245, 26}}},
    {97, {{-245, 23}, {-145, 13}, {-53, 7}, {53, 3}, {145, 18}, {245, 28}}},
    {200, {{-245, 21}, {-145, 10}, {-53, 5}, {53, 1}, {145, 14}, {245, 24}}},
};
constexpr Point ExitPlace{250, 290};

}

void ReinforcementPanel::build()
{
    BasePanel::build();
    addHeader({.plate = ""});
    putImage("reinforcement_bg");
    putImage("com_reinf_bg");
    PngBtn(ExitPlace.x, ExitPlace.y, "com_exit", [] { hub().open("addTeamPanel"); });
    for (const auto& [y, places] : rows)
        for (const auto& [x, number] : places) {
            Value place = DataModel::reinforcement[number];
            if (place.isNull())
                place = Value::object({{"type", number == 0 ? "commander" : "normal"}, {"pos", number}});
            put(make<ReinforcementView>(number, place), x, y);
        }
}

void ReinforcementView::build()
{
    BaseView::build();
    if (const Value hero = config["card"]; !hero.isNull())
        put(heroFrame(hero, HeroFrame::Large, OnTap::Nothing));
    else
        putEmptyGround(*this, "scroll_frame_bg");
    onTap(*this, [this] {
        hub().open("addReinforcementChoosePanel", Value::object({{"type", config["type"]}, {"pos", config["pos"]}}));
    });
}
