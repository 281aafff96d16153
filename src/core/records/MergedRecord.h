#pragma once

#include "core/records/BaseObject.h"

#include <initializer_list>

// A record made of the server's row and, over it, the static row of what it stands for. The columns in
// `own` stay as the server sent them.
template <class T>
Ref<T> mergedRecord(const Value& row, const Value& staticRow, std::initializer_list<const char*> own = {"id"})
{
    auto record = make<T>(row);
    record->setObject(staticRow);
    for (const char* column : own)
        if (row.has(column))
            record->setField(column, row[column]);
    return record;
}
