#include "core/records/TaskRecordObject.h"

#include "core/DataModel.h"

void TaskRecordObject::build()
{
    BaseObject::build();
    const Value task = DataModel::taskList[task_id];
    if (task.isNull())
        return;
    type = task["action"].text();
    max_num = task["num"].toUnsigned();
    if (type == "arena_rank") { // a rank is better the smaller it is
        if (num <= max_num)
            state = 1;
        return;
    }
    if (type == "zf_total")
        num = static_cast<unsigned>(DataModel::zf_total());
    state = num >= max_num;
}

void TaskRecordObject::updateMonthCard(const Value& data)
{
    DataModel::taskList.each([&](std::string_view id, const Value& task) {
        if (task["action"].same("month_card"))
            DataModel::monthCard.set(id, data["monthcardcount_" + std::string(id)].toInt());
    });
}
