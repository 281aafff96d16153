#pragma once

#include "engine/Object.h"

#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

class Record;

// What a value consists of: sixteen bytes, which are copied in one go. Short texts lie in the value
// itself, everything larger is shared by counting.
struct ValueBody {
    enum class Kind : std::uint8_t { Null, Truth, Number, Text, List, Object, Record };

    static constexpr std::size_t InlineText = 14;
    static constexpr std::uint8_t Shared = 255;

    ValueBody() = default;
    explicit ValueBody(Kind kind) : _kind(kind) { }

    alignas(8) char _raw[InlineText] = {};
    std::uint8_t _length = 0; // of a short text; Shared: what lies here is a pointer
    Kind _kind = Kind::Null;
};

// The loose value in which the game server speaks: null, truth value, number, text, list, object,
// or one of our own records. Numbers may come as text, empty objects as lists, and keys that no
// one announced; so reading never throws, and every reader follows the same loose rules.
//
// Lists and objects are shared, not copied: a screen may mark the very row that the data model
// holds. `copy()` makes a row of one's own. Objects keep the order of their keys. An empty list that gets a named
// member turns into an object of its own: whoever else holds the list doesn't see it.
class Value : private ValueBody {
public:
    using ValueBody::Kind;
    using Entry = std::pair<std::string_view, Value>;

    Value() = default;
    Value(std::nullptr_t) { }
    Value(bool truth);
    Value(int number) : Value(static_cast<double>(number)) { }
    Value(unsigned number) : Value(static_cast<double>(number)) { }
    Value(long number) : Value(static_cast<double>(number)) { }
    Value(long long number) : Value(static_cast<double>(number)) { }
    Value(std::size_t number) : Value(static_cast<double>(number)) { }
    Value(double number) : ValueBody(Kind::Number) { setBody(number); }
    Value(const char* text) : Value(std::string_view(text)) { }
    Value(const std::string& text) : Value(std::string_view(text)) { }
    Value(std::string_view text);
    Value(const Ref<Record>& record);
    template <class T, class = std::enable_if_t<std::is_base_of_v<Record, T>>>
    Value(const Ref<T>& record) : Value(Ref<Record>(record))
    {
    }

    static Value list(std::initializer_list<Value> items = {});
    static Value object(std::initializer_list<Entry> entries = {});

    Value(const Value& other) : ValueBody(other)
    {
        if (isShared())
            keep();
    }
    Value(Value&& other) noexcept : ValueBody(other)
    {
        other._length = 0;
        other._kind = Kind::Null;
    }
    Value& operator=(Value other) noexcept
    {
        std::swap<ValueBody>(*this, other);
        return *this;
    }
    ~Value()
    {
        if (isShared())
            drop();
    }

    Kind kind() const { return _kind; }
    bool isNull() const { return kind() == Kind::Null; }
    bool isNumber() const { return kind() == Kind::Number; }
    bool isText() const { return kind() == Kind::Text; }
    bool isList() const { return kind() == Kind::List; }
    bool isObject() const { return kind() == Kind::Object; }
    bool isRecord() const { return kind() == Kind::Record; }

    // False for null, false, 0, a number that is none, and "". An empty list is true, so is "0".
    bool truthy() const;
    // Whether a flag of the server is set, in whatever form it comes: also "0", [] and {} say no.
    bool isSet() const;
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

    // Writing makes an object of null, and of an empty list unless the key is 0. Else lists have places.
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
        walk([](void* context, std::string_view key,
                 const Value& value) { (*static_cast<Visit*>(context))(key, value); },
            &visit);
    }

    // Stable copies of what is there now, so that a loop may change the value it walks over.
    std::vector<Value> items() const; // the values of a list or an object, in order
    std::vector<std::string> keys() const;
    std::vector<std::pair<std::string, Value>> entries() const;

    Value copy() const; // a new list or object with the same content, one level deep
    Value deepCopy() const;

    Ref<Record> record() const;
    template <class T>
    Ref<T> as() const
    {
        return Ref<T>(dynamic_cast<T*>(record().get()));
    }

private:
    friend class ValueBuilder;
    struct LongText;
    struct List;
    class Key;
    struct Names;
    struct Members;

    bool isShared() const { return _length == Shared; }
    void walk(void (*visit)(void* context, std::string_view key, const Value& value), void* context) const;
    template <class T>
    T body() const
    {
        T body;
        std::memcpy(&body, _raw, sizeof body);
        return body;
    }
    template <class T>
    void setBody(T body)
    {
        std::memcpy(_raw, &body, sizeof body);
    }
    template <class T>
    static Value sharing(T* body, Kind kind);
    std::string_view textView() const;
    List& listBody();
    Members& members();
    void keep() const;
    void drop();
    template <class T>
    static void end(T* body);
};

// Whether a list, or an object, has an item that is the same as this one, loosely.
bool contains(const Value& list, const Value& wanted);

// Builds a value from what the reader of a file meets, in that order. The rows of a table, which all
// have the same keys, share them.
class ValueBuilder {
public:
    ValueBuilder() = default;
    ValueBuilder(const ValueBuilder&) = delete;
    ~ValueBuilder();

    void add(Value value) { _waiting.push_back(std::move(value)); }
    void beginList() { _open.emplace_back(); }
    void endList(std::size_t items);
    void beginObject();
    void key(std::string_view key);
    void endObject(std::size_t members);

    std::size_t depth() const { return _open.size(); }
    Value result() { return std::move(_waiting.back()); }

private:
    struct Open {
        Value::Names* expected = nullptr; // those of the last object at this depth, while they fit
        std::size_t met = 0; // of the expected ones
    };

    void giveUpExpected(Open& open);

    std::vector<Value> _waiting; // items and members whose list or object has not ended
    std::vector<Value> _keys; // likewise, of objects with keys of their own
    std::vector<Open> _open;
    std::vector<Value::Names*> _lastNames; // by depth
};

// A record that lists can show beside plain rows: `row["card_id"]` reads its field.
class Record : public Object {
public:
    virtual Value field(std::string_view name) const = 0;
    virtual bool setField(std::string_view name, const Value& value) = 0; // false: no such field
    virtual std::vector<std::string> fieldNames() const = 0;
};
