#pragma once

#include "engine/Object.h"

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Record;

// The loose value in which the game server speaks: null, truth value, number, text, list, object,
// or one of our own records. Numbers may come as text, empty objects as lists, and keys that no
// one announced; so reading never throws, and every reader follows the same loose rules.
//
// Lists and objects are shared, not copied: a screen may mark the very row that the data model
// holds. `copy()` makes a row of one's own. Objects keep the order of their keys.
class Value {
public:
    enum class Kind : std::uint8_t { Null, Truth, Number, Text, List, Object, Record };
    using Entry = std::pair<std::string_view, Value>;

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool truth);
    Value(int number) : Value(static_cast<double>(number)) {}
    Value(unsigned number) : Value(static_cast<double>(number)) {}
    Value(long number) : Value(static_cast<double>(number)) {}
    Value(long long number) : Value(static_cast<double>(number)) {}
    Value(std::size_t number) : Value(static_cast<double>(number)) {}
    Value(double number);
    Value(const char* text) : Value(std::string_view(text)) {}
    Value(const std::string& text) : Value(std::string_view(text)) {}
    Value(std::string_view text);
    Value(const Ref<Record>& record);
    template <class T, class = std::enable_if_t<std::is_base_of_v<Record, T>>>
    Value(const Ref<T>& record) : Value(Ref<Record>(record)) {}

    static Value list(std::initializer_list<Value> items = {});
    static Value object(std::initializer_list<Entry> entries = {});

    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(Value other) noexcept;
    ~Value();

    Kind kind() const { return _kind; }
    bool isNull() const { return kind() == Kind::Null; }
    bool isNumber() const { return kind() == Kind::Number; }
    bool isText() const { return kind() == Kind::Text; }
    bool isList() const { return kind() == Kind::List; }
    bool isObject() const { return kind() == Kind::Object; }
    bool isRecord() const { return kind() == Kind::Record; }

    // False for null, false, 0, a number that is none, and "". An empty list is true, so is "0".
    bool truthy() const;
    // Truncates toward zero, wraps to 32 bits, accepts number text, 0 for what is no number.
    int toInt() const;
    unsigned toUnsigned() const { return static_cast<unsigned>(toInt()); }
    // Not-a-number text reads as 0 too; `looksLikeNumber` tells the two apart.
    double toNumber() const;
    bool looksLikeNumber() const;
    // Numbers in their shortest form, without exponent and without ".0"; null gives "".
    std::string text() const;
    // Loose equality: 2 equals "2". Lists, objects and records are equal when they are the same one.
    bool same(const Value& other) const;

    // Lists, objects and records read alike; 5 and "5" are one key. What is missing reads as null.
    Value operator[](std::string_view key) const;
    Value operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    Value operator[](const std::string& key) const { return (*this)[std::string_view(key)]; }
    Value operator[](int index) const;
    Value operator[](const Value& key) const;
    bool has(std::string_view key) const;

    // Writing makes an object of null. Into a list, a number key writes that place.
    void set(std::string_view key, Value value);
    void set(int index, Value value);
    void remove(std::string_view key);
    // Makes a list of null.
    void push(Value value);
    void clear();

    std::size_t size() const;
    bool empty() const { return size() == 0; }

    // Calls `visit(key, value)` for each member of an object, and for each item of a list with its
    // place as key. It must not change the value meanwhile; the copies below are for that.
    template <class Visit>
    void each(Visit visit) const
    {
        walk([](void* context, std::string_view key, const Value& value) { (*static_cast<Visit*>(context))(key, value); },
             &visit);
    }

    // Stable copies of what is there now, so that a loop may change the value it walks over.
    std::vector<Value> items() const;           // the values of a list or an object, in order
    std::vector<std::string> keys() const;
    std::vector<std::pair<std::string, Value>> entries() const;

    Value copy() const;                         // a new list or object with the same content, one level deep
    Value deepCopy() const;

    Ref<Record> record() const;
    template <class T> Ref<T> as() const { return Ref<T>(dynamic_cast<T*>(record().get())); }

    // For readers of files: takes over ready items, or keys and values in turn.
    static Value listOf(std::vector<Value>::iterator first, std::vector<Value>::iterator last);
    static Value objectOf(std::vector<Value>::iterator first, std::vector<Value>::iterator last);

private:
    struct LongText;
    struct List;
    struct Members;

    // Sixteen bytes: short texts lie in the value itself, everything larger is shared by counting.
    static constexpr std::size_t InlineText = 14;

    void walk(void (*visit)(void* context, std::string_view key, const Value& value), void* context) const;
    template <class T> T body() const;
    template <class T> void setBody(T body);
    std::string_view textView() const;
    List& listBody();
    Members& members();
    void keep() const;
    void drop();

    alignas(8) char _raw[InlineText] = {};
    std::uint8_t _length = 0;       // of a short text; LongLength marks one that lies elsewhere
    Kind _kind = Kind::Null;
};

// A record that lists can show beside plain rows: `row["card_id"]` reads its field.
class Record : public Object {
public:
    virtual Value field(std::string_view name) const = 0;
    virtual bool setField(std::string_view name, const Value& value) = 0;   // false: no such field
    virtual std::vector<std::string> fieldNames() const = 0;
};
