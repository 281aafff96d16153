#include "beasts/BeastRow.h"

#include "core/DataModel.h"
#include "engine/display/Image.h"

namespace {

constexpr double ButtonsHeight = 22; // from the middle of the row, in design units
constexpr double Faded = 0.5;

}

void BeastRow::build()
{
    BaseView::build();
    _plate = putImage("list_beast_" + _beast);
}

bool BeastRow::isWithinReach() const
{
    return DataModel::userObject->level >= DataModel::beastPointList[_beast]["levelLimit"].toInt();
}

// The row itself gets its full colour back whenever its list slides in.
void BeastRow::fade()
{
    _plate->setAlpha(Faded);
}

void BeastRow::addButton(const std::string& picture, double x, Action action)
{
    onTap(*putImage(picture, x, ButtonsHeight), std::move(action));
}
