#include "lineup/RefinePanel.h"

#include "core/Formations.h"
#include "core/Hub.h"
#include "core/Stage.h"
#include "core/TextTransformUtils.h"
#include "engine/display/Image.h"
#include "lineup/PvpFormController.h"
#include "lineup/RefineMovieSprite.h"
#include "toolkit/GameButton.h"
#include "toolkit/MaterialRow.h"

#include <algorithm>

namespace {

// In design units, from the panel's origin.
constexpr Point TitlePlace{0, -372};
constexpr Point FormationName{-190, -287}, PlaceName{0, -287}, LevelLabel{160, -287}, LevelNumber{245, -287};
constexpr Point ShapePlace{0, -25};
constexpr Point MaterialsPlace{0, 308};
constexpr Point RefineButton{0, 440};

// Texts.
constexpr int TooFewMaterials = 20017, FullyRefined = 20018;

}

RefinePanel::RefinePanel(Formation form, int place) : FormationScreen("BG_refine", {"refine"}, form), _place(place) { }

void RefinePanel::init()
{
    putImage("title_refine", TitlePlace.x, TitlePlace.y);
    PngBtn(RefineButton.x, RefineButton.y, "btn_refine_next", [this] { refineNext(); });
    _shown = put(make<BaseSprite>());
}

void RefinePanel::refresh()
{
    _shown->disposeChildren();
    initPng();
    initMovie();
    initMaterial();
}

void RefinePanel::initPng()
{
    const std::string heading = form().picture("form_eye_f");
    _shown->putImage(heading, FormationName.x, FormationName.y);
    _shown->putImage(heading + "_f" + std::to_string(_place), PlaceName.x, PlaceName.y);
    _shown->putImage(heading + "_level", LevelLabel.x, LevelLabel.y);
    putNumber(*_shown, LevelNumber, std::to_string(form().refineLevel(_place)));
    if (const auto shape = putShape(*_shown, form(), ShapePlace))
        pulse(*shape, {.interval = 45, .first = 0, .steps = {{80, 0.01}, {20, 0}, {40, -0.02}, {1, 0}}});
}

// What has been refined since the last look flashes.
void RefinePanel::initMovie()
{
    const int level = form().refineLevel(_place);
    const bool isRefined = level > std::exchange(_refineLevel, level).value_or(level);
    _shown->put(
        make<RefineMovieSprite>(form(), isRefined ? _place : RefineMovieSprite::NoPlace), ShapePlace.x, ShapePlace.y);
}

// One full material of several is enough.
void RefinePanel::initMaterial()
{
    const auto materials = itemMaterials(form().row()["Refine"][form().refineLevel(_place) + 1]);
    _canRefine = std::ranges::any_of(materials, &Material::isEnough);
    _shown->put(make<MaterialRow>(materials), MaterialsPlace.x, MaterialsPlace.y);
}

void RefinePanel::refineNext() const
{
    const bool isFull = form().refineLevel(_place) >= form().topRefineLevel();
    if (isFull || !_canRefine)
        stage().addMsgboxPanel(getText(isFull ? FullyRefined : TooFewMaterials), Box::Ok);
    else
        make<PvpFormController>()->updateRefine(positionId(form().index, _place));
}

void RefinePanel::exit()
{
    hub().open("addFootPropertyPanel", positionId(form().index, _place));
}
