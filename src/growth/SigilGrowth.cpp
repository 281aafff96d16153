#include "growth/SigilGrowth.h"

#include "core/DataModel.h"

namespace {

int neededAt(int quality, int level)
{
    return DataModel::sigilLvList[310000 + 100 * quality + level]["exp"].toInt();
}

} // namespace

SigilGrowth growSigil(int quality, int level, int exp)
{
    SigilGrowth growth{level, exp, neededAt(quality, level)};
    for (int next; growth.exp > growth.needed && (next = neededAt(quality, growth.level + 1)) > 0;
         growth.needed = next) {
        growth.exp -= growth.needed;
        ++growth.level;
    }
    return growth;
}
