#include "core/records/BaseObject.h"

FieldTable::FieldTable(const FieldTable& inherited, std::initializer_list<std::initializer_list<Field>> lists)
    : FieldTable(inherited)
{
    for (const auto& list : lists)
        for (const Field& field : list) {
            const auto [place, isNew] = _places.try_emplace(field.name, _all.size());
            if (isNew)
                _all.push_back(field);
            else
                _all[place->second] = field; // a subclass replaces it
        }
}

const Field* FieldTable::find(std::string_view name) const
{
    const auto place = _places.find(name);
    return place == _places.end() ? nullptr : &_all[place->second];
}

const FieldTable& BaseObject::fieldTable()
{
    static const FieldTable none;
    return none;
}

void BaseObject::build()
{
    Record::build();
    setObject(std::exchange(_row, {}));
}

void BaseObject::setObject(const Value& row)
{
    const FieldTable& known = fields();
    row.each([&](std::string_view name, const Value& value) {
        if (const Field* field = known.find(name); field && field->write)
            field->write(*this, value);
    });
}

Value BaseObject::field(std::string_view name) const
{
    const Field* field = fields().find(name);
    return field ? field->read(*this) : Value();
}

bool BaseObject::setField(std::string_view name, const Value& value)
{
    const Field* field = fields().find(name);
    if (!field || !field->write)
        return false;
    field->write(*this, value);
    return true;
}

std::vector<std::string> BaseObject::fieldNames() const
{
    std::vector<std::string> names;
    for (const Field& field : fields().all())
        names.emplace_back(field.name);
    return names;
}
