#include "lineup/PvpForm.h"

#include "core/DataModel.h"
#include "core/Hub.h"

int PvpForm::FORM_BATTLE_COUNT()
{
    return DataModel::setting("lineup_day_times").toInt();
}

void PvpForm::take(const Value& reply)
{
    const struct {
        const char* key;
        Value& part;
    } parts[] = {{"ranklist", rankListForm}, {"lineup", roleLineup}, {"formationlist", DataModel::formationlist},
        {"lineuplist", lineuplist}};
    for (const auto& [key, part] : parts)
        if (const Value told = reply[key]; told.isSet()) {
            part = told;
            hub().noteChange(key);
        }
}

void PvpForm::clear()
{
    rankListForm = Value::list();
    roleLineup = lineuplist = Value::object();
    DataModel::formationlist = {};
}
