#include "toolkit/BaseSprite.h"

#include "engine/display/Image.h"
#include "engine/display/Quad.h"
#include "toolkit/GameAssetManager.h"
#include "toolkit/GameButton.h"
#include "toolkit/GameFrame.h"

void rePivot(DisplayObject& object)
{
    object.setPivot(half(object.width()), half(object.height()));
}

void BaseSprite::relocate(DisplayObject& object, double posX, double posY, bool vAlign, bool hAlign)
{
    const double scale = design().scale;
    object.setX((vAlign ? half(design().correctWidth) : object.x()) + posX * scale);
    object.setY((hAlign ? half(design().correctHeight) : object.y()) + posY * scale);
}

void BaseSprite::coverScreen(double darkness)
{
    auto cover = make<Quad>(2 * design().correctWidth, 2 * design().correctHeight, Black);
    cover->setAlpha(darkness);
    ::rePivot(*cover);
    addChild(cover);
}

Ref<Image> BaseSprite::putImage(const std::string& name, double posX, double posY)
{
    return put(GameAssetManager::getIMG(name), posX, posY);
}

Ref<GameButton> BaseSprite::setBtn(double x, double y, const std::string& upState, Action callback, Action clickSound,
    const std::string& text, const std::string& downState, double fontSize)
{
    auto button = make<GameButton>(upState, text, downState, fontSize);
    button->act(std::move(callback), std::move(clickSound));
    return put(button, x, y);
}

Ref<GameButton> BaseSprite::PngBtn(double x, double y, const std::string& picture, Action callback)
{
    auto button = make<GameButton>(picture);
    button->touchCB = std::move(callback);
    return put(button, x, y);
}

Ref<GButton> BaseSprite::setGBtn(
    double x, double y, const std::string& upState, Action callback, Action clickSound, const std::string& downState)
{
    auto button = make<GButton>(upState, downState);
    button->act(std::move(callback), std::move(clickSound));
    return put(button, x, y);
}

Ref<GamePngButton> BaseSprite::setPngBtn(double x, double y, const std::string& textPng, Action callback,
    Action pressed, Action clickSound, const std::string& upState, const std::string& downState)
{
    auto button = make<GamePngButton>(textPng, upState, downState);
    button->act(std::move(callback), std::move(clickSound));
    button->touchStart = std::move(pressed);
    return put(button, x, y);
}

Ref<GameFrame> BaseSprite::setFrame(const std::string& photo, double x, double y, const std::string& rarity,
    bool showInfo, const std::string& id, bool special, bool isJewel)
{
    auto frame = make<GameFrame>(
        photo, x, y, "com_frame_bg", "com_frame_" + (rarity.empty() ? "fg" : rarity), id, special, isJewel);
    if (showInfo)
        frame->explainOnTap();
    addChild(frame);
    return frame;
}

Ref<GameFrame> BaseSprite::setFremeB(const std::string& photo, double x, double y, const std::string& rarity)
{
    auto frame = make<GameFrame>(photo, x, y, "scroll_frame_bg", "scroll_frame_" + rarity);
    addChild(frame);
    return frame;
}

Ref<GameFrame> BaseSprite::setFremeS(const std::string& photo, double x, double y, const std::string& rarity)
{
    auto frame = make<GameFrame>(photo, x, y, "com_frame_bg", "com_frame_" + rarity);
    addChild(frame);
    return frame;
}

GameLayer::GameLayer(double width, double height, Colour colour, double alpha)
    : _mask(make<Quad>(width, height, colour)), _alpha(alpha)
{
}

void GameLayer::build()
{
    BaseSprite::build();
    _mask->setAlpha(_alpha);
    addChild(_mask);
    rePivot();
    relocate(*this, 0, 0, true, true);
}

void GameLayer::setMaskColor(Colour colour, double alpha)
{
    _mask->setColour(colour);
    _mask->setAlpha(alpha);
}

void GameSprite::initBG(const std::string& picture)
{
    _background = GameAssetManager::getIMG(picture);
    relocate(*_background, 0, 0, true, true);
    _backLayer->addChild(_background);
}

void GameSprite::changeBG(const std::string& picture)
{
    _background->setTexture(GameAssetManager::getTexture(picture));
}

Ref<GameLayer> GameSprite::addLayer(Ref<GameLayer> layer)
{
    addChild(layer);
    return layer;
}
