#include "toolkit/DigitRow.h"

#include "engine/Scheduler.h"
#include "engine/display/Image.h"
#include "toolkit/GameAssetManager.h"

double digitRow(Container& row, const std::string& family, int number, double from)
{
    for (const char digit : std::to_string(number)) {
        auto picture = GameAssetManager::getIMG(family + digit, false, false);
        picture->setX(from);
        from += picture->width();
        row.addChild(picture);
    }
    return from;
}

GameUpdateText::GameUpdateText(int start, double time, std::string type)
    : _num(start), _time(time), _type(std::move(type))
{
}

void GameUpdateText::build()
{
    BaseSprite::build();
    next(_num);
}

void GameUpdateText::next(int end)
{
    scheduler()
        .tween(this, _time, "easeInOut")
        .animate([this] { return _num; }, [this](double num) { setNum(static_cast<int>(num)); }, end);
}

void GameUpdateText::setNum(int num)
{
    if (num == _num && childCount() > 0)
        return;
    _num = num;
    disposeChildren();
    digitRow(*this, _type + "_", num);
    rePivot();
}
