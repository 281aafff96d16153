#pragma once

#include "toolkit/BaseSprite.h"

#include <optional>

class GameText;

// Follows the finger on a button. A tap runs the action, then the click sound.
class PressTracker : public BaseSprite {
public:
    Action touchCB; // the action
    Action clickSoundCB;
    Action touchStart; // runs when a finger comes down

    // Sets the action with its sound, the common click unless another is given. Without an action
    // the button only looks pressed.
    void act(Action action, Action clickSound = {});

    bool enabled() const { return _enabled; }
    virtual void setEnabled(bool enabled);
    bool hearsTouches() const override { return true; }

protected:
    virtual void showPressed(bool pressed) = 0;
    void touched(const Touch& touch) override;

private:
    bool _enabled = true;
    std::optional<int> _finger; // the one that holds the button
};

// A picture with a caption. Pressed, it shows its second picture, or shrinks a little.
class GameButton : public PressTracker {
public:
    explicit GameButton(std::string upState, std::string text = "", std::string downState = "", double fontSize = 12);

    void setUpState(const std::string& picture);
    void setText(const std::string& text);
    void setTint(Colour tint); // of the picture, not of the caption

protected:
    void build() override;
    void showPressed(bool pressed) override;

private:
    std::string _upState, _text, _downState;
    double _fontSize;
    Point _restSize{1, 1}; // its scale, as its screen has set it
    Ref<Image> _image;
    Ref<GameText> _caption;
};

// Two pictures, of which one is shown; the bottom bar also puts others in their place.
class GButton : public PressTracker {
public:
    explicit GButton(std::string upImage, std::string downImage = "");

    // Shows another picture until the next touch.
    virtual void changeBg(Ref<Image> picture);

protected:
    void build() override;
    void showPressed(bool pressed) override;

    Ref<Image> _upImage, _downImage;
    Ref<Image> _btnBg; // the one that is shown

private:
    std::string _upName, _downName;
};

// A caption picture on a plate, with a red badge that can pulse.
class GamePngButton : public GButton {
public:
    explicit GamePngButton(
        std::string textPng, std::string upState = "btn_png_up", std::string downState = "btn_png_down");

    void roundVisbale(bool visible);
    void animation();
    void clearAnimation();
    void changeBg(Ref<Image> picture) override;

protected:
    void build() override;

private:
    std::string _textPng;
    Ref<Image> _name, _round;
};

// A picture that is either on or off: the arrows of lists, tabs with two states.
class GameSwitch : public BaseSprite {
public:
    GameSwitch(std::string onState, std::string offState, bool isFlip = false, bool isOn = true);

    void toOnState() { show(true); }
    void toOffState() { show(false); }
    bool isOn() const { return _isOn; }
    void act(Action action) { _action = std::move(action); } // runs when a finger has touched it
    bool hearsTouches() const override { return BaseSprite::hearsTouches() || _action; }

protected:
    void build() override { show(_isOn); }
    void touched(const Touch& touch) override;

private:
    void show(bool on);

    std::string _onState, _offState;
    bool _isFlip, _isOn;
    Action _action;
};
