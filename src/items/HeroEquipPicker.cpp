#include "items/HeroEquipPicker.h"

#include "core/Hub.h"
#include "items/OwnedThing.h"

std::vector<Value> HeroEquipPicker::records()
{
    return wornBy(_curHeroId);
}

void HeroEquipPicker::leave()
{
    hub().open("addEquipShowPanel", _curHeroId);
}
