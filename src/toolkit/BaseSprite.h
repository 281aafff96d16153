#pragma once

#include "core/DesignStage.h"
#include "engine/display/Container.h"

#include <functional>
#include <string>

class GameButton;
class GameFrame;
class GamePngButton;
class GButton;
class Image;
class Quad;

using Action = std::function<void()>;

// Centres an object on its position: the pivot becomes half of its size as it shows now.
void rePivot(DisplayObject& object);

// The base of nearly every widget, panel, row and effect. It places things in design units (one
// pixel of the 640 x 960 stage), and makes the buttons and item frames that all screens share.
class BaseSprite : public Container {
public:
    // Moves an object by design units from where it is. With `vAlign` its x, with `hAlign` its y
    // is counted from the centre of the design area instead.
    static void relocate(
        DisplayObject& object, double posX = 0, double posY = 0, bool vAlign = false, bool hAlign = false);

    // Adds an object on top and moves it by design units.
    template <class T>
    Ref<T> put(Ref<T> object, double posX = 0, double posY = 0)
    {
        relocate(*object, posX, posY);
        addChild(object);
        return object;
    }
    // Adds the picture of this name, centred on its position.
    Ref<Image> putImage(const std::string& name, double posX = 0, double posY = 0);

    // --- Buttons. The action runs when the finger lifts on them, then the click sound: the common
    // one unless another is given. Without an action a button only looks pressed.
    Ref<GameButton> setBtn(double x, double y, const std::string& upState, Action callback = {}, Action clickSound = {},
        const std::string& text = "", const std::string& downState = "", double fontSize = 12);
    // A picture that shrinks while it is pressed, without a sound.
    Ref<GameButton> PngBtn(double x, double y, const std::string& picture, Action callback = {});
    // Two pictures, one of them for the pressed state.
    Ref<GButton> setGBtn(double x, double y, const std::string& upState, Action callback = {}, Action clickSound = {},
        const std::string& downState = "");
    // A caption picture on the common plate, with a badge for news.
    Ref<GamePngButton> setPngBtn(double x, double y, const std::string& textPng, Action callback = {},
        Action pressed = {}, Action clickSound = {}, const std::string& upState = "btn_png_up",
        const std::string& downState = "btn_png_down");

    // --- Item frames. A tap on the first kind explains what it shows.
    Ref<GameFrame> setFrame(const std::string& photo, double x, double y, const std::string& rarity = "fg",
        bool showInfo = true, const std::string& id = "", bool special = false, bool isJewel = false);
    Ref<GameFrame> setFremeB(const std::string& photo, double x, double y, const std::string& rarity = "fg");
    Ref<GameFrame> setFremeS(const std::string& photo, double x, double y, const std::string& rarity = "fg");

protected:
    void rePivot() { ::rePivot(*this); }
    // Darkens the screen around a dialog that stands in its middle, and takes the touches beside it.
    void coverScreen(double darkness = 0);
};

// A layer as large as the design area, with a tint behind everything that lies in it. Also a
// transparent tint takes touches, so nothing beneath a layer can be pressed.
class GameLayer : public BaseSprite {
public:
    GameLayer(double width, double height, Colour colour, double alpha);

    void setMaskColor(Colour colour, double alpha);
    Quad& mask() const { return *_mask; }

protected:
    void build() override;

private:
    Ref<Quad> _mask;
    double _alpha;
};

// A full screen built of layers, with one background picture: the main screen and the battle.
class GameSprite : public BaseSprite {
public:
    GameLayer* infoLayer() const { return _infoLayer.get(); }

protected:
    void initBG(const std::string& picture); // the subclass makes _backLayer first
    void changeBG(const std::string& picture); // keeps size and place
    Ref<GameLayer> addLayer(Ref<GameLayer> layer);

    Ref<GameLayer> _backLayer, _mcLayer, _infoLayer;
    Ref<Image> _background;
};
