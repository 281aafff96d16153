#include "engine/data/Amf3.h"

#include <bit>
#include <cmath>
#include <cstdint>
#include <vector>

namespace {

constexpr int DeepestNesting = 100;
constexpr std::size_t MostRepeated = 1 << 20; // bytes
constexpr double SmallestInteger = -(1 << 28), LargestInteger = (1 << 28) - 1;

enum Marker : std::uint8_t {
    Undefined = 0,
    Null = 1,
    False = 2,
    True = 3,
    Integer = 4,
    Double = 5,
    String = 6,
    Date = 8,
    Array = 9,
    AnObject = 10,
    ByteArray = 12,
};

// The shape of an object: its class's fixed members, and whether more may follow by name.
struct Traits {
    std::vector<std::string> members;
    bool dynamic = false;
};

// What came once, and the size of all that it stands for. 0: it is still being read.
template <class T>
struct Known {
    T value;
    std::size_t size = 0;
};

// Reads on after damage without harm: everything then is null or empty, until the caller looks.
class Reader {
public:
    explicit Reader(std::string_view bytes) : _bytes(bytes) { }

    bool damaged() const { return _damaged; }
    std::size_t used() const { return _place; }

    Value value(int depth = 0)
    {
        if (depth > DeepestNesting)
            return damage();
        switch (byte()) {
        case Undefined:
        case Null:
            return {};
        case False:
            return false;
        case True:
            return true;
        case Integer: {
            const int number = static_cast<int>(packed());
            return number > LargestInteger ? number - (1 << 29) : number;
        }
        case Double:
            return real();
        case String:
            return string();
        case Date:
            return shared([&](std::uint32_t) { return Value(real()); });
        case ByteArray:
            return shared([&](std::uint32_t length) { return Value(take(length)); });
        case Array:
            return shared([&](std::uint32_t length) { return array(length, depth); });
        case AnObject:
            return shared([&](std::uint32_t head) { return object(head, depth); });
        default:
            return damage();
        }
    }

private:
    Value damage()
    {
        _damaged = true;
        _place = _bytes.size();
        return {};
    }
    std::size_t left() const { return _bytes.size() - _place; }

    std::string_view take(std::size_t length)
    {
        if (length > left()) {
            damage();
            return {};
        }
        _place += length;
        return _bytes.substr(_place - length, length);
    }
    std::uint8_t byte()
    {
        const auto taken = take(1);
        return taken.empty() ? 0 : static_cast<std::uint8_t>(taken[0]);
    }
    // 29 bits in one to four bytes; only the fourth gives all its eight.
    std::uint32_t packed()
    {
        std::uint32_t number = 0;
        for (int i = 0; i < 3; ++i) {
            const std::uint8_t next = byte();
            number = number << 7 | (next & 0x7f);
            if (next < 0x80)
                return number;
        }
        return number << 8 | byte();
    }
    double real()
    {
        std::uint64_t bits = 0;
        for (int i = 0; i < 8; ++i)
            bits = bits << 8 | byte();
        return std::bit_cast<double>(bits);
    }

    // Texts, traits, and all else that has a length come once; later they are named by their number. What is
    // named may name others: without a bound a short message could stand for more than any memory holds.
    // And an object inside itself could never be let go again.
    template <class T>
    T again(const std::vector<Known<T>>& all, std::uint32_t number)
    {
        if (number < all.size() && all[number].size > 0) {
            _repeated += all[number].size;
            if (_repeated <= MostRepeated)
                return all[number].value;
        }
        damage();
        return {};
    }
    std::size_t size() const { return _place + _repeated; }

    std::string string()
    {
        const std::size_t before = size();
        const std::uint32_t head = packed();
        if (!(head & 1))
            return again(_texts, head >> 1);
        std::string text(take(head >> 1));
        if (!text.empty())
            _texts.push_back({text, size() - before});
        return text;
    }
    template <class Function>
    Value shared(Function read)
    {
        const std::size_t before = size(), number = _objects.size();
        const std::uint32_t head = packed();
        if (!(head & 1))
            return again(_objects, head >> 1);
        _objects.emplace_back();
        const Value made = read(head >> 1);
        _objects[number] = {made, size() - before};
        return made;
    }

    // Named members come first. With some, the array reads as an object.
    Value array(std::uint32_t length, int depth)
    {
        Value made = Value::object(); // in a list a name such as "100000" would make room for all before it
        named(made, depth);
        if (made.empty())
            made = Value::list();
        if (length > left())
            return damage();
        for (std::uint32_t i = 0; i < length && !_damaged; ++i)
            made.set(static_cast<int>(i), value(depth + 1));
        return made;
    }
    Value object(std::uint32_t head, int depth)
    {
        const Traits traits = traitsOf(head);
        Value made = Value::object();
        for (const auto& name : traits.members) {
            if (_damaged)
                break;
            made.set(name, value(depth + 1));
        }
        if (traits.dynamic)
            named(made, depth);
        return made;
    }
    void named(Value& made, int depth)
    {
        for (std::string name = string(); !name.empty() && !_damaged; name = string())
            made.set(name, value(depth + 1));
    }
    Traits traitsOf(std::uint32_t head)
    {
        if (!(head & 1))
            return again(_traits, head >> 1);
        const std::size_t before = size();
        const bool writesItself = head & 2; // in a form that only its class knows
        const std::uint32_t count = head >> 3;
        string(); // the name of the class
        if (writesItself || count > left()) {
            damage();
            return {};
        }
        Traits traits{{}, (head & 4) != 0};
        for (std::uint32_t i = 0; i < count; ++i)
            traits.members.push_back(string());
        _traits.push_back({traits, size() - before});
        return traits;
    }

    std::string_view _bytes;
    std::size_t _place = 0, _repeated = 0;
    bool _damaged = false;
    std::vector<Known<std::string>> _texts;
    std::vector<Known<Value>> _objects;
    std::vector<Known<Traits>> _traits;
};

class Writer {
public:
    std::string bytes;

    void value(const Value& value, int depth = 0)
    {
        const bool tooDeep = depth > DeepestNesting;
        switch (value.kind()) {
        case Value::Kind::Truth:
            marker(value.truthy() ? True : False);
            break;
        case Value::Kind::Number:
            number(value.toNumber());
            break;
        case Value::Kind::Text:
            marker(String);
            string(value.text());
            break;
        case Value::Kind::List:
            if (tooDeep)
                return marker(Null);
            marker(Array);
            packed(static_cast<std::uint32_t>(value.size()) << 1 | 1);
            string(""); // no named members
            for (const Value& item : value.items())
                this->value(item, depth + 1);
            break;
        case Value::Kind::Object:
        case Value::Kind::Record:
            if (tooDeep)
                return marker(Null);
            marker(AnObject);
            packed(0b1011); // no fixed members, all by name
            string(""); // no class
            for (const auto& [name, member] : value.entries())
                if (!name.empty()) {
                    string(name);
                    this->value(member, depth + 1);
                }
            string("");
            break;
        case Value::Kind::Null:
            marker(Null);
            break;
        }
    }

private:
    void marker(Marker marker) { bytes += static_cast<char>(marker); }

    void number(double number)
    {
        if (number == std::trunc(number) && number >= SmallestInteger && number <= LargestInteger) {
            marker(Integer);
            packed(static_cast<std::uint32_t>(static_cast<int>(number)) & 0x1fffffff);
            return;
        }
        marker(Double);
        const auto bits = std::bit_cast<std::uint64_t>(number);
        for (int shift = 56; shift >= 0; shift -= 8)
            bytes += static_cast<char>(bits >> shift);
    }
    void packed(std::uint32_t number)
    {
        const auto more = [&](int shift) { bytes += static_cast<char>((number >> shift & 0x7f) | 0x80); };
        if (number >= 1 << 21) {
            more(22), more(15), more(8);
            bytes += static_cast<char>(number);
            return;
        }
        if (number >= 1 << 14)
            more(14);
        if (number >= 1 << 7)
            more(7);
        bytes += static_cast<char>(number & 0x7f);
    }
    void string(std::string_view text)
    {
        packed(static_cast<std::uint32_t>(text.size()) << 1 | 1);
        bytes += text;
    }
};

} // namespace

std::string toAmf3(const Value& value)
{
    Writer writer;
    writer.value(value);
    return std::move(writer.bytes);
}

std::optional<Value> readAmf3(std::string_view bytes, std::size_t& used)
{
    Reader reader(bytes);
    Value value = reader.value();
    if (reader.damaged())
        return {};
    used = reader.used();
    return value;
}
