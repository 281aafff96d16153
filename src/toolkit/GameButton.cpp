#include "toolkit/GameButton.h"

#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "toolkit/BaseChooser.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameSound.h"
#include "toolkit/GameText.h"
#include "toolkit/TouchArea.h"

namespace {

constexpr double PressedScale = 0.9;
constexpr double DisabledAlpha = 0.5;

// Of a button with a caption picture: the caption within the plate, the badge from its centre.
constexpr Point CaptionInset{28, 15};
constexpr Point BadgePlace{80, -15};

constexpr double BadgeScale = 0.8;
constexpr double BadgePulse = 0.5; // seconds for each way

} // namespace

void PressTracker::act(Action action, Action clickSound)
{
    if (!action)
        return;
    touchCB = std::move(action);
    clickSoundCB = clickSound ? std::move(clickSound) : [] { gameSound().playButtonClick(); };
}

void PressTracker::setEnabled(bool enabled)
{
    _enabled = enabled;
    setTouchable(enabled);
    setAlpha(enabled ? 1 : DisabledAlpha);
}

void PressTracker::touched(const Touch& touch)
{
    BaseSprite::touched(touch);
    if (touch.began()) {
        if (_finger || !_enabled)
            return;
        _finger = touch.finger;
        showPressed(true);
        if (touchStart)
            touchStart();
    } else if (touch.finger == _finger && touch.moved()) {
        if (BaseChooser::isDragged(*this))
            showPressed(false);
    } else if (touch.finger == _finger) {
        _finger.reset();
        showPressed(false); // with its size it gets its rim back
        if (!_enabled || !isTap(*this, touch))
            return;
        // The action may replace the actions themselves, or end this button.
        const Action action = touchCB, sound = clickSoundCB;
        if (action)
            action();
        if (sound)
            sound();
    }
}

GameButton::GameButton(std::string upState, std::string text, std::string downState, double fontSize)
    : _upState(std::move(upState)), _text(std::move(text)), _downState(std::move(downState)), _fontSize(fontSize)
{
}

void GameButton::build()
{
    PressTracker::build();
    _image = GameAssetManager::getIMG(_upState);
    addChild(_image);
    if (!_text.empty())
        setText(_text);
}

void GameButton::setUpState(const std::string& picture)
{
    _upState = picture;
    _image->setTexture(GameAssetManager::getTexture(picture));
}

void GameButton::setTint(Colour tint)
{
    _image->setTint(tint);
}

void GameButton::setText(const std::string& text)
{
    _text = text;
    if (_caption)
        _caption->removeFromParent();
    const double scale = design().scale;
    _caption = make<GameText>(_image->width() / scale, _image->height() / scale, text, White, true, _fontSize);
    ::rePivot(*_caption);
    addChild(_caption);
}

void GameButton::showPressed(bool pressed)
{
    if (!_downState.empty()) {
        _image->setTexture(GameAssetManager::getTexture(pressed ? _downState : _upState));
    } else if (pressed) {
        _restSize = {scaleX(), scaleY()};
        setScaleX(_restSize.x * PressedScale);
        setScaleY(_restSize.y * PressedScale);
    } else {
        setScaleX(_restSize.x);
        setScaleY(_restSize.y);
    }
}

GButton::GButton(std::string upImage, std::string downImage)
    : _upName(std::move(upImage)), _downName(std::move(downImage))
{
}

void GButton::build()
{
    PressTracker::build();
    _upImage = GameAssetManager::getIMG(_upName);
    if (!_downName.empty())
        _downImage = GameAssetManager::getIMG(_downName);
    changeBg(_upImage);
}

void GButton::changeBg(Ref<Image> picture)
{
    if (!picture || picture == _btnBg)
        return;
    if (_btnBg) {
        removeChild(_btnBg.get());
        if (_btnBg != _upImage && _btnBg != _downImage)
            _btnBg->dispose();
    }
    _btnBg = picture;
    addChild(picture);
}

void GButton::showPressed(bool pressed)
{
    changeBg(pressed ? _downImage : _upImage);
}

GamePngButton::GamePngButton(std::string textPng, std::string upState, std::string downState)
    : GButton(std::move(upState), std::move(downState)), _textPng(std::move(textPng))
{
}

void GamePngButton::build()
{
    _name = GameAssetManager::getIMG(_textPng, false, false);
    _round = GameAssetManager::getIMG("round_N");
    GButton::build();
    relocate(*_name, CaptionInset.x, CaptionInset.y);
    _name->moveTo(_name->x() - _upImage->pivotX(), _name->y() - _upImage->pivotY());
    relocate(*_round, BadgePlace.x, BadgePlace.y);
    _name->setTouchable(false);
    _round->setTouchable(false);
    _round->setVisible(false);
}

void GamePngButton::changeBg(Ref<Image> picture)
{
    GButton::changeBg(picture);
    addChild(_name);
    addChild(_round);
}

void GamePngButton::roundVisbale(bool visible)
{
    _round->setVisible(visible);
}

void GamePngButton::animation()
{
    clearAnimation();
    _round->setScale(1);
    scheduler().tween(_round.get(), BadgePulse, "EASE_AVERAGE").scaleTo(BadgeScale, BadgeScale).repeat(0, true);
}

void GamePngButton::clearAnimation()
{
    scheduler().removeTweens(_round.get());
}

GameSwitch::GameSwitch(std::string onState, std::string offState, bool isFlip, bool isOn)
    : _onState(std::move(onState)), _offState(std::move(offState)), _isFlip(isFlip), _isOn(isOn)
{
}

void GameSwitch::touched(const Touch& touch)
{
    BaseSprite::touched(touch);
    if (const Action action = _action; action && isTap(*this, touch))
        action();
}

void GameSwitch::show(bool on)
{
    _isOn = on;
    disposeChildren();
    addChild(GameAssetManager::getIMG(on ? _onState : _offState, _isFlip));
}
