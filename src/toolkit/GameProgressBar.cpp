#include "toolkit/GameProgressBar.h"

#include "core/DesignStage.h"
#include "engine/Scheduler.h"
#include "engine/display/MovieClip.h"
#include "toolkit/GameAssetManager.h"

namespace {

constexpr double ClipScale = 2;

} // namespace

GameProgressBar::GameProgressBar(std::string content, std::string background, std::string frontground)
    : _contentName(std::move(content)), _background(std::move(background)), _frontground(std::move(frontground))
{
}

void GameProgressBar::build()
{
    Container::build();
    if (!_background.empty())
        addChild(GameAssetManager::getIMG(_background, false, false));
    if (!_contentName.empty()) {
        _content = makeContent();
        _fullWidth = _content->width();
        addChild(_content);
    }
    if (!_frontground.empty())
        addChild(GameAssetManager::getIMG(_frontground, false, false));
}

Ref<Image> GameProgressBar::makeContent()
{
    return GameAssetManager::getIMG(_contentName, false, false);
}

void GameProgressBar::change(double value)
{
    if (!_content)
        return;
    value = std::min(value, 1.0);
    _content->setTexturePoint(Image::TopRight, {value, 0});
    _content->setTexturePoint(Image::BottomRight, {value, 1});
    _content->setWidth(_fullWidth * value);
    _content->setX(_fullWidth * (1 - value) / (drift() * design().scale));
}

void GameProgressBar::changeContentColor(Colour color)
{
    if (_content)
        _content->setTint(color);
}

MovieClipProgressBar::MovieClipProgressBar(
    std::string content, std::string background, std::string frontground, int frameNum)
    : GameProgressBar(std::move(content), std::move(background), std::move(frontground)), _frameNum(frameNum)
{
}

Ref<Image> MovieClipProgressBar::makeContent()
{
    showMovieClip = GameAssetManager::getMC(_contentName, _frameNum, false);
    showMovieClip->setScale(ClipScale);
    scheduler().add(showMovieClip.get());
    return showMovieClip;
}

void MovieClipProgressBar::build()
{
    GameProgressBar::build();
    addChild(_content); // above the foreground too
}
