#include "Lists.h"

Value toList(const std::vector<Value>& rows)
{
    Value list = Value::list();
    for (const Value& row : rows)
        list.push(row);
    return list;
}

Value withNews(const Value& list, const Value& news, std::size_t most)
{
    Value longer = Value::list({news});
    for (const Value& before : list.items())
        if (longer.size() < most)
            longer.push(before);
    return longer;
}

Value without(const Value& list, const Value& item)
{
    Value left = Value::list();
    for (const Value& other : list.items())
        if (!other.same(item))
            left.push(other);
    return left;
}
