#include "core/records/BloodObject.h"

#include "core/DataModel.h"
#include "engine/data/WholeNumber.h"

void BloodObject::build()
{
    BaseObject::build();
    const std::pair<std::string_view, int*> sums[] = {
        {"ninja", &ninja},
        {"body", &body},
        {"magic", &magic},
        {"intel", &intel},
        {"energy", &energy},
        {"hp", &hp},
        {"def", &def},
        {"skill_def", &skill_def},
        {"magic_def", &magic_def},
    };
    blood.each([&](std::string_view, const Value& id) {
        const Value prop = DataModel::bloodafterList[id]["prop"];
        for (const auto& [name, sum] : sums)
            *sum = wholeNumber(*sum + prop[name].toNumber());
    });
}
