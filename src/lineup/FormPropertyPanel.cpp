#include "lineup/FormPropertyPanel.h"

#include "core/Formations.h"
#include "core/Hub.h"
#include "engine/display/Image.h"
#include "lineup/PvpFormController.h"
#include "lineup/RefineMovieSprite.h"
#include "toolkit/GameButton.h"

namespace {

// In design units, from the panel's origin.
constexpr Point CardPlace{0, -40};
constexpr Point SignsPlace{0, 270};
constexpr double ButtonX = 215, ButtonsTop = -190, ButtonPitch = 155;
constexpr int ButtonsInColumn = 3;

// From the middle of the card.
constexpr double ShapeScale = 0.52;
constexpr double ShapeY = -45;
constexpr double BreathTick = 40, ShapeOpacity = 0.8;
constexpr Point NamePlace{-20, -297}, LevelPlace{110, -297};
constexpr double LevelSize = 34;
constexpr Point RaisePlace{0, 125};

constexpr double PlaceLevelX = 42; // from the middle of a button

// Texts.
constexpr int RaiseFormation = 20012, PlacesNotReady = 20013;

bool areAllPlacesAt(const Formation& form, int level)
{
    for (int place = 0; place < Formation::Places; ++place)
        if (form.placeLevel(place) != level)
            return false;
    return true;
}

void confirmUpdate(const Formation& form)
{
    const int next = form.level() + 1;
    Value item, price;
    form.row()["addConsume"][next].each([&](std::string_view id, const Value& count) {
        item = id;
        price = count;
    });
    const auto raise = [form] { make<PvpFormController>()->updateFormation(form.record()["id"]); };
    askToRaise(RaiseFormation, item, price.toInt(), raise,
        [form, next] { return areAllPlacesAt(form, next) ? 0 : PlacesNotReady; });
}

// The formation in small, with its name, its level and the button that raises it.
class FormChooseView : public BaseSprite {
public:
    explicit FormChooseView(Formation form) : _form(form) { }

protected:
    void build() override
    {
        BaseSprite::build();
        putImage(_form.picture("form_name_f"), NamePlace.x, NamePlace.y);
        putNumber(*this, LevelPlace, std::to_string(_form.level()), LevelSize);
        const auto small = put(make<BaseSprite>(), 0, ShapeY);
        small->setScale(ShapeScale);
        if (const auto shape = putShape(*small, _form))
            pulse(*shape, breath(BreathTick, ShapeOpacity));
        small->put(make<RefineMovieSprite>(_form));
        if (_form.level() < Formation::TopLevel)
            PngBtn(RaisePlace.x, RaisePlace.y, "form_property_update", [form = _form] { confirmUpdate(form); });
    }

private:
    Formation _form;
};

// Leads to a place of the formation, and shows its level.
class FootChooseView : public BaseSprite {
public:
    FootChooseView(Formation form, int place) : _form(form), _place(place) { }

protected:
    void build() override
    {
        BaseSprite::build();
        PngBtn(0, 0, "form_foot_choose",
            [position = positionId(_form.index, _place)] { hub().open("addFootPropertyPanel", position); });
        putNumber(*this, {PlaceLevelX, 0}, std::to_string(_form.placeLevel(_place)));
    }

private:
    Formation _form;
    int _place;
};

}

FormPropertyPanel::FormPropertyPanel() : FormationScreen("BG_FromProperty") { }

void FormPropertyPanel::init()
{
    _shown = put(make<BaseSprite>());
}

void FormPropertyPanel::refresh()
{
    _shown->disposeChildren();
    _shown->put(make<WenZiSprite>(form()), SignsPlace.x, SignsPlace.y);
    _shown->put(make<FormChooseView>(form()), CardPlace.x, CardPlace.y);
    for (int place = 0; place < Formation::Places; ++place)
        _shown->put(make<FootChooseView>(form(), place), place < ButtonsInColumn ? -ButtonX : ButtonX,
            ButtonsTop + place % ButtonsInColumn * ButtonPitch);
}

void FormPropertyPanel::exit()
{
    curForm = 0;
    hub().open("addMyFormPanel");
}
