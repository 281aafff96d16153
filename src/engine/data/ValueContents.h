#pragma once

#include "engine/data/Value.h"

#include <algorithm>
#include <bit>

// What lists and objects consist of. Only values and their builder look in here.

struct Value::List {
    int references = 1;
    std::vector<Value> items;
};

// A key that is looked for. Nearly all keys are so short that they lie in their value; such a value
// is compared as two whole numbers.
class Value::Key {
public:
    Key(std::string_view text) : _text(text)
    {
        if (!isShort())
            return;
        // Filled in registers: a value written byte by byte could not be read as a whole at once.
        _words[0] = packed(text.data(), std::min<std::size_t>(text.size(), 8));
        _words[1] = text.size() > 8 ? packed(text.data() + 8, text.size() - 8) : 0;
        _words[1] |= std::uint64_t(text.size()) << 48 | std::uint64_t(Kind::Text) << 56;
    }
    // Of an id. It is never written down, since reading back what has just been written takes long.
    static constexpr unsigned LongestId = 99'999'999;
    explicit Key(unsigned id)
    {
        std::uint64_t digits = 0;
        int count = 0;
        for (; count == 0 || id > 0; id /= 10, ++count)
            digits = digits << 8 | ('0' + id % 10);
        _words[0] = digits;
        _words[1] = std::uint64_t(count) << 48 | std::uint64_t(Kind::Text) << 56;
    }
    bool is(const Value& name) const
    {
        if (!isShort())
            return name.textView() == _text;
        return part<std::uint64_t>(&name) == _words[0]
            && part<std::uint64_t>(reinterpret_cast<const char*>(&name) + 8) == _words[1];
    }
    std::size_t hash() const
    {
        if (!isShort())
            return std::hash<std::string_view>()(_text);
        const std::uint64_t mixed = (_words[0] ^ _words[1] * 0x9e3779b97f4a7c15) * 0xd6e8feb86659fd93;
        return mixed ^ mixed >> 32;
    }

private:
    template <class T>
    static std::uint64_t part(const void* bytes)
    {
        T whole;
        std::memcpy(&whole, bytes, sizeof whole);
        return whole;
    }
    // Up to eight bytes as one number, the first one lowest. The two parts may overlap.
    static std::uint64_t packed(const char* bytes, std::size_t count)
    {
        static_assert(std::endian::native == std::endian::little);
        if (count == 8)
            return part<std::uint64_t>(bytes);
        if (count >= 4)
            return part<std::uint32_t>(bytes) | part<std::uint32_t>(bytes + count - 4) << (count - 4) * 8;
        if (count >= 2)
            return part<std::uint16_t>(bytes) | part<std::uint16_t>(bytes + count - 2) << (count - 2) * 8;
        return count == 1 ? part<std::uint8_t>(bytes) : 0;
    }
    bool isShort() const { return _text.size() <= InlineText; }

    std::string_view _text;
    std::uint64_t _words[2];
};

// The keys of an object in their order. Large ones get a hash index at the first search.
struct Value::Names {
    static constexpr std::size_t IndexFrom = 8; // names from which on a hash index pays
    static constexpr std::size_t Nowhere = -1;

    int references = 1;
    std::vector<Value> all;
    std::vector<std::uint32_t> index; // of places plus one, open addressing; empty: none yet

    explicit Names(std::vector<Value> names = {}) : all(std::move(names)) { }

    std::size_t find(const Key& wanted)
    {
        if (all.size() < IndexFrom) {
            for (std::size_t i = all.size(); i-- > 0;) // of keys given twice the last one counts
                if (wanted.is(all[i]))
                    return i;
            return Nowhere;
        }
        return findInIndex(wanted);
    }
    [[gnu::noinline]] std::size_t findInIndex(const Key& wanted)
    {
        if (index.empty())
            buildIndex();
        for (std::size_t slot = slotOf(wanted); index[slot]; slot = (slot + 1) & (index.size() - 1))
            if (const std::size_t place = index[slot] - 1; wanted.is(all[place]))
                return place;
        return Nowhere;
    }
    void add(std::string_view key)
    {
        all.emplace_back(key);
        if (index.size() < all.size() * 2)
            index.clear();
        else
            enter(all.size() - 1);
    }
    void letGo()
    {
        if (--references == 0)
            delete this;
    }

private:
    std::size_t slotOf(const Key& key) const { return key.hash() & (index.size() - 1); }
    void enter(std::size_t place)
    {
        const Key key(all[place].textView());
        std::size_t slot = slotOf(key);
        while (index[slot] && !key.is(all[index[slot] - 1]))
            slot = (slot + 1) & (index.size() - 1);
        index[slot] = static_cast<std::uint32_t>(place + 1);
    }
    void buildIndex()
    {
        std::size_t size = 32;
        while (size < all.size() * 3)
            size *= 2;
        index.assign(size, 0);
        for (std::size_t place = 0; place < all.size(); ++place)
            enter(place);
    }
};

// The members of an object. Many objects may have the same names; one that changes them gets its own.
struct Value::Members {
    int references = 1;
    Names* names;
    std::vector<Value> values;

    explicit Members(Names* names = new Names, std::vector<Value> values = {}) : names(names), values(std::move(values))
    {
    }
    ~Members() { names->letGo(); }

    std::string_view key(std::size_t place) const { return names->all[place].textView(); }
    Value* find(const Key& key)
    {
        const std::size_t place = names->find(key);
        return place == Names::Nowhere ? nullptr : &values[place];
    }
    void add(std::string_view key, Value value)
    {
        ownNames().add(key);
        values.push_back(std::move(value));
    }
    void remove(std::string_view key)
    {
        if (names->find(key) == Names::Nowhere)
            return;
        Names& own = ownNames();
        for (std::size_t place = own.all.size(); place-- > 0;)
            if (own.all[place].textView() == key) {
                own.all.erase(own.all.begin() + place);
                values.erase(values.begin() + place);
            }
        own.index.clear();
    }
    void clear()
    {
        std::exchange(names, new Names)->letGo();
        values.clear();
    }

private:
    Names& ownNames()
    {
        if (names->references > 1) {
            auto* own = new Names(names->all);
            std::exchange(names, own)->letGo();
        }
        return *names;
    }
};

template <class T>
Value Value::sharing(T* body, Kind kind)
{
    Value made;
    made.setBody(body);
    made._length = Shared;
    made._kind = kind;
    return made;
}
