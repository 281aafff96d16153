#pragma once

#include "engine/data/Value.h"

#include <algorithm>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

class BaseObject;

// One field of a record, as rows from the server and lists on the screen reach it by name.
struct Field {
    std::string_view name;
    Value (*read)(const BaseObject& record);
    void (*write)(BaseObject& record, const Value& value); // null: it can only be read
};

// All fields of a record class, the inherited ones first.
class FieldTable {
public:
    FieldTable() = default;
    FieldTable(const FieldTable& inherited, std::initializer_list<std::initializer_list<Field>> lists);

    const Field* find(std::string_view name) const;
    const std::vector<Field>& all() const { return _all; }

private:
    std::vector<Field> _all;
    std::unordered_map<std::string_view, std::size_t> _places;
};

// The base of all records. A record is built from a row by copying every column whose name is one
// of its fields, converted to the field's type; other columns do not count. Merging the static row
// of what it stands for works the same way, and usually overwrites `id`: the caller sets it back.
//
//     class SkillObject : public BaseObject {
//     public:
//         using BaseObject::BaseObject;
//         int id = 0;
//         int skill_id = 0;
//         FIELDS(SkillObject, BaseObject, id, skill_id)
//     };
class BaseObject : public Record {
public:
    // A level, or how often something was raised. The server may send any number, and screens add to it, multiply
    // it and go through all levels below it: so none is taken for more than the limit.
    using Level = short;
    static Level toLevel(const Value& value)
    {
        constexpr int limit = 999;
        return static_cast<Level>(std::clamp(value.toInt(), -limit, limit));
    }

    explicit BaseObject(Value row = {}) : _row(std::move(row)) { }

    void setObject(const Value& row);

    Value field(std::string_view name) const override;
    bool setField(std::string_view name, const Value& value) override;
    std::vector<std::string> fieldNames() const override;

protected:
    void build() override; // copies the row
    virtual const FieldTable& fields() const = 0;

    static const FieldTable& fieldTable(); // empty: where inheriting begins

private:
    Value _row; // until it has been copied
};

// --- How values become fields.

template <class T>
void convert(const Value& value, T& field)
{
    if constexpr (std::is_same_v<T, bool>)
        field = value.isSet();
    else if constexpr (std::is_same_v<T, BaseObject::Level>)
        field = BaseObject::toLevel(value);
    else if constexpr (std::is_same_v<T, int>)
        field = value.toInt();
    else if constexpr (std::is_same_v<T, unsigned>)
        field = value.toUnsigned();
    else if constexpr (std::is_floating_point_v<T>)
        field = value.toNumber();
    else if constexpr (std::is_same_v<T, std::string>)
        field = value.text();
    else
        field = value;
}

template <class Member>
struct MemberOf;
template <class Class, class T>
struct MemberOf<T Class::*> {
    using Owner = Class;
    using Type = T;
};

// A field that is a plain member.
template <auto member>
Field memberField(std::string_view name)
{
    using Owner = typename MemberOf<decltype(member)>::Owner;
    return {name, [](const BaseObject& record) { return Value(static_cast<const Owner&>(record).*member); },
        [](BaseObject& record, const Value& value) { convert(value, static_cast<Owner&>(record).*member); }};
}

// A field that is read and set by functions: property<UserObject, &UserObject::gold, &UserObject::setGold>("gold").
template <class Owner, auto getter, auto setter = nullptr>
Field property(std::string_view name)
{
    Field field{
        name, [](const BaseObject& record) { return Value((static_cast<const Owner&>(record).*getter)()); }, nullptr};
    if constexpr (!std::is_null_pointer_v<decltype(setter)>)
        field.write = [](BaseObject& record, const Value& value) {
            std::decay_t<decltype((std::declval<const Owner&>().*getter)())> converted{};
            convert(value, converted);
            (static_cast<Owner&>(record).*setter)(converted);
        };
    return field;
}

#define FIELDS_AGAIN() FIELDS_NEXT
#define FIELDS_NEXT(Class, name, ...)                                                                                  \
    memberField<&Class::name>(#name), __VA_OPT__(FIELDS_AGAIN FIELDS_PAREN(Class, __VA_ARGS__))
#define FIELDS_PAREN ()
#define FIELDS_EXPAND(...) FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(__VA_ARGS__)))
#define FIELDS_EXPAND3(...) FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(__VA_ARGS__))))
#define FIELDS_EXPAND2(...) FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(__VA_ARGS__))))
#define FIELDS_EXPAND1(...) __VA_ARGS__

// clang-format off
// The plain members of a class as a list of fields.
#define MEMBERS(Class, ...) {FIELDS_EXPAND(FIELDS_NEXT(Class, __VA_ARGS__))}

// Lists the fields of a record class, once. Classes with properties write `fieldTable` themselves.
#define FIELDS(Class, Base, ...) \
    static const FieldTable& fieldTable() \
    { \
        static const FieldTable table(Base::fieldTable(), {MEMBERS(Class, __VA_ARGS__)}); \
        return table; \
    } \
    const FieldTable& fields() const override { return fieldTable(); }
// clang-format on
