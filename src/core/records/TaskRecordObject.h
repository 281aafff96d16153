#pragma once

#include "core/records/BaseObject.h"

// How far the player is with a task.
class TaskRecordObject : public BaseObject {
public:
    using BaseObject::BaseObject;

    int id = 0;
    std::string type; // kind of task
    std::string type_id;
    unsigned num = 0, max_num = 0;
    int task_id = 0; // row of `taskList`
    int state = 0; // 1: the award can be claimed
    int show = 0; // tab of the list

    FIELDS(TaskRecordObject, BaseObject, id, type, type_id, num, max_num, task_id, state, show)

    // Takes the days left on each month card from a reply.
    static void updateMonthCard(const Value& data);

protected:
    void build() override;
};
