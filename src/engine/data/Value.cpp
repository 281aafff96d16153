#include "engine/data/Value.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>
#include <new>

namespace {

constexpr std::size_t IndexFrom = 8;        // members of an object from which on a hash index pays
constexpr std::size_t Nowhere = -1;

std::string_view trimmed(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n";
    const auto first = text.find_first_not_of(blanks);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// The whole text must be a number; blanks around it do not matter. "" counts as 0.
bool readNumber(std::string_view text, double& number)
{
    text = trimmed(text);
    number = 0;
    if (text.empty())
        return true;
    if (text.front() == '+')
        text.remove_prefix(1);
    if (text.size() > 2 && text[0] == '0' && (text[1] == 'x' || text[1] == 'X')) {
        std::uint64_t hexadecimal = 0;
        const auto [end, error] = std::from_chars(text.data() + 2, text.data() + text.size(), hexadecimal, 16);
        number = static_cast<double>(hexadecimal);
        return error == std::errc() && end == text.data() + text.size();
    }
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

// Room for the longest number: fixed form, 309 digits before the point or 324 zeros behind it.
struct NumberText {
    char digits[400];
    std::size_t length;

    explicit NumberText(double number)
    {
        char* end = std::to_chars(digits, digits + sizeof digits, number, std::chars_format::fixed).ptr;
        if (number == 0)
            end = digits + 1, digits[0] = '0';      // no "-0"
        length = end - digits;
    }
    explicit NumberText(int number) : length(std::to_chars(digits, digits + sizeof digits, number).ptr - digits) {}
    operator std::string_view() const { return {digits, length}; }
};

template <class T>
std::uint64_t part(const void* bytes)
{
    T whole;
    std::memcpy(&whole, bytes, sizeof whole);
    return whole;
}

// Up to eight bytes as one number, the first one lowest. The two parts may overlap.
std::uint64_t packed(const char* bytes, std::size_t count)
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

// The place that a key names in a list, or -1.
int placeOf(std::string_view key)
{
    int place = -1;
    const auto [end, error] = std::from_chars(key.data(), key.data() + key.size(), place);
    return error == std::errc() && end == key.data() + key.size() ? place : -1;
}

} // namespace

struct Value::LongText {
    int references;
    std::size_t length;

    static LongText* make(std::string_view text)
    {
        void* memory = ::operator new(sizeof(LongText) + text.size());
        auto* made = new (memory) LongText{1, text.size()};
        std::memcpy(made + 1, text.data(), text.size());
        return made;
    }
    std::string_view view() const { return {reinterpret_cast<const char*>(this + 1), length}; }
};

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
        return part<std::uint64_t>(&name) == _words[0] &&
               part<std::uint64_t>(reinterpret_cast<const char*>(&name) + 8) == _words[1];
    }
    std::size_t hash() const
    {
        if (!isShort())
            return std::hash<std::string_view>()(_text);
        const std::uint64_t mixed = (_words[0] ^ _words[1] * 0x9e3779b97f4a7c15) * 0xd6e8feb86659fd93;
        return mixed ^ mixed >> 32;
    }

private:
    bool isShort() const { return _text.size() <= InlineText; }

    std::string_view _text;
    std::uint64_t _words[2];
};

// The keys of an object in their order. Large ones get a hash index at the first search.
struct Value::Names {
    int references = 1;
    std::vector<Value> all;
    std::vector<std::uint32_t> index;       // of places plus one, open addressing; empty: none yet

    explicit Names(std::vector<Value> names = {}) : all(std::move(names)) {}

    std::size_t find(const Key& wanted)
    {
        if (all.size() < IndexFrom) {
            for (std::size_t i = all.size(); i-- > 0;)      // of keys given twice the last one counts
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

    explicit Members(Names* names = new Names, std::vector<Value> values = {}) : names(names), values(std::move(values)) {}
    ~Members() { names->letGo(); }

    std::string_view key(std::size_t place) const { return names->all[place].textView(); }
    Value* find(const Key& key)
    {
        const std::size_t place = names->find(key);
        return place == Nowhere ? nullptr : &values[place];
    }
    void add(std::string_view key, Value value)
    {
        ownNames().add(key);
        values.push_back(std::move(value));
    }
    void remove(std::string_view key)
    {
        if (names->find(key) == Nowhere)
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

Value::Value(bool truth) : ValueBody(Kind::Truth)
{
    setBody(truth);
}

Value::Value(std::string_view text) : ValueBody(Kind::Text)
{
    if (text.size() <= InlineText) {
        std::memcpy(_raw, text.data(), text.size());
        _length = static_cast<std::uint8_t>(text.size());
    } else {
        setBody(LongText::make(text));
        _length = Shared;
    }
}

Value::Value(const Ref<Record>& record)
{
    if (!record)
        return;
    new (_raw) Ref<Record>(record);
    _length = Shared;
    _kind = Kind::Record;
}

Value Value::list(std::initializer_list<Value> items)
{
    Value made;
    made.listBody().items = items;
    return made;
}

Value Value::object(std::initializer_list<Entry> entries)
{
    Value made;
    made.members();
    for (const auto& [key, value] : entries)
        made.set(key, value);
    return made;
}

void Value::keep() const
{
    switch (_kind) {
    case Kind::Text:
        ++body<LongText*>()->references;
        break;
    case Kind::List:
        ++body<List*>()->references;
        break;
    case Kind::Object:
        ++body<Members*>()->references;
        break;
    case Kind::Record: {
        Ref<Record> counted(body<Record*>());
        new (const_cast<char*>(_raw)) Ref<Record>(std::move(counted));
        break;
    }
    default:
        break;
    }
}

void Value::drop()
{
    switch (_kind) {
    case Kind::Text:
        if (auto* text = body<LongText*>(); --text->references == 0)
            ::operator delete(text);
        break;
    case Kind::List:
        if (auto* list = body<List*>(); --list->references == 0)
            end(list);
        break;
    case Kind::Object:
        if (auto* members = body<Members*>(); --members->references == 0)
            end(members);
        break;
    case Kind::Record:
        std::launder(reinterpret_cast<Ref<Record>*>(_raw))->~Ref<Record>();
        break;
    default:
        break;
    }
}

// Lists within lists end one inside the other. Those that lie very deep wait until the outermost has
// ended, or they would use up the stack.
template <class T>
void Value::end(T* body)
{
    constexpr int deepest = 100;
    static thread_local int depth = 0;
    static thread_local std::vector<T*>* waiting = nullptr;

    if (depth == deepest) {
        if (!waiting)
            waiting = new std::vector<T*>;
        waiting->push_back(body);
        return;
    }
    ++depth;
    delete body;
    if (depth == 1 && waiting) {
        while (!waiting->empty()) {
            T* next = waiting->back();
            waiting->pop_back();
            delete next;
        }
        delete std::exchange(waiting, nullptr);
    }
    --depth;
}

std::string_view Value::textView() const
{
    return isShared() ? body<LongText*>()->view() : std::string_view(_raw, _length);
}

Value::List& Value::listBody()
{
    if (_kind != Kind::List)
        *this = sharing(new List, Kind::List);
    return *body<List*>();
}

Value::Members& Value::members()
{
    if (_kind != Kind::Object)
        *this = sharing(new Members, Kind::Object);
    return *body<Members*>();
}

bool Value::truthy() const
{
    switch (_kind) {
    case Kind::Null:
        return false;
    case Kind::Truth:
        return body<bool>();
    case Kind::Number:
        return body<double>() != 0 && !std::isnan(body<double>());
    case Kind::Text:
        return _length != 0;
    default:
        return true;
    }
}

double Value::toNumber() const
{
    switch (_kind) {
    case Kind::Truth:
        return body<bool>();
    case Kind::Number:
        return std::isnan(body<double>()) ? 0 : body<double>();
    case Kind::Text: {
        double number;
        return readNumber(textView(), number) ? number : 0;
    }
    default:
        return 0;
    }
}

bool Value::looksLikeNumber() const
{
    double number;
    return _kind == Kind::Number || (_kind == Kind::Text && !trimmed(textView()).empty() && readNumber(textView(), number));
}

int Value::toInt() const
{
    const double number = toNumber();
    if (number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max())
        return static_cast<int>(number);
    if (!std::isfinite(number))
        return 0;
    constexpr double wrap = 4294967296.0;
    double rest = std::fmod(std::trunc(number), wrap);
    if (rest < 0)
        rest += wrap;
    return static_cast<int>(static_cast<std::uint32_t>(rest));
}

std::string Value::text() const
{
    switch (_kind) {
    case Kind::Truth:
        return body<bool>() ? "true" : "false";
    case Kind::Number:
        return std::string(NumberText(body<double>()));
    case Kind::Text:
        return std::string(textView());
    case Kind::List: {
        std::string joined;
        for (const Value& item : body<List*>()->items) {
            if (&item != &body<List*>()->items.front())
                joined += ',';
            joined += item.text();
        }
        return joined;
    }
    default:
        return {};
    }
}

bool Value::same(const Value& other) const
{
    if (_kind == other._kind)
        switch (_kind) {
        case Kind::Null:
            return true;
        case Kind::Text:
            return textView() == other.textView();
        case Kind::Truth:
            return body<bool>() == other.body<bool>();
        case Kind::Number:
            return body<double>() == other.body<double>();
        default:
            return body<void*>() == other.body<void*>();
        }
    // Truth values, numbers and texts compare as numbers; null equals only null.
    const auto simple = [](Kind kind) { return kind == Kind::Truth || kind == Kind::Number || kind == Kind::Text; };
    if (!simple(_kind) || !simple(other._kind))
        return false;
    double number;
    for (const Value* value : {this, &other})
        if (value->_kind == Kind::Text && !readNumber(value->textView(), number))
            return false;
    return toNumber() == other.toNumber();
}

Value Value::operator[](std::string_view key) const
{
    switch (_kind) {
    case Kind::List:
        return (*this)[placeOf(key)];
    case Kind::Object: {
        const Value* member = body<Members*>()->find(key);
        return member ? *member : Value();
    }
    case Kind::Record:
        return body<Record*>()->field(key);
    default:
        return {};
    }
}

Value Value::operator[](int index) const
{
    if (_kind == Kind::Object && index >= 0 && static_cast<unsigned>(index) <= Key::LongestId) {
        const Value* member = body<Members*>()->find(Key(static_cast<unsigned>(index)));
        return member ? *member : Value();
    }
    if (_kind != Kind::List)
        return (*this)[std::string_view(NumberText(index))];
    const auto& items = body<List*>()->items;
    return index >= 0 && static_cast<std::size_t>(index) < items.size() ? items[index] : Value();
}

Value Value::operator[](const Value& key) const
{
    // Most keys are ids, which are quicker to write as whole numbers.
    if (const int id = key._kind == Kind::Number ? key.toInt() : 0; id != 0 && id == key.body<double>())
        return (*this)[id];
    return key._kind == Kind::Text ? (*this)[key.textView()] : (*this)[std::string_view(key.text())];
}

bool Value::has(std::string_view key) const
{
    switch (_kind) {
    case Kind::List: {
        const int place = placeOf(key);
        return place >= 0 && static_cast<std::size_t>(place) < size();
    }
    case Kind::Object:
        return body<Members*>()->find(key) != nullptr;
    case Kind::Record:
        return !body<Record*>()->field(key).isNull();
    default:
        return false;
    }
}

void Value::set(std::string_view key, Value value)
{
    if (_kind == Kind::Record) {
        body<Record*>()->setField(key, value);
        return;
    }
    if (_kind == Kind::List) {
        if (const int place = placeOf(key); place >= 0) {
            set(place, std::move(value));
            return;
        }
        if (!empty())
            return;         // a list has no named members
    }
    Members& mine = members();
    if (Value* member = mine.find(key))
        *member = std::move(value);
    else
        mine.add(key, std::move(value));
}

void Value::set(int index, Value value)
{
    constexpr std::size_t longestGap = 100000;

    if (_kind != Kind::List) {
        set(std::string_view(NumberText(index)), std::move(value));
        return;
    }
    if (empty() && index != 0) {
        members().add(std::string_view(NumberText(index)), std::move(value));
        return;
    }
    auto& items = listBody().items;
    if (index < 0 || static_cast<std::size_t>(index) > items.size() + longestGap)
        return;
    if (static_cast<std::size_t>(index) >= items.size())
        items.resize(index + 1);
    items[index] = std::move(value);
}

void Value::remove(std::string_view key)
{
    if (_kind == Kind::List) {
        auto& items = listBody().items;
        if (const int place = placeOf(key); place >= 0 && static_cast<std::size_t>(place) < items.size())
            items.erase(items.begin() + place);
    } else if (_kind == Kind::Object) {
        members().remove(key);
    }
}

void Value::push(Value value)
{
    if (_kind == Kind::Null || _kind == Kind::List)
        listBody().items.push_back(std::move(value));
}

void Value::clear()
{
    if (_kind == Kind::List)
        listBody().items.clear();
    else if (_kind == Kind::Object)
        members().clear();
}

std::size_t Value::size() const
{
    return _kind == Kind::List ? body<List*>()->items.size() : _kind == Kind::Object ? body<Members*>()->values.size() : 0;
}

std::vector<Value> Value::items() const
{
    if (_kind == Kind::List)
        return body<List*>()->items;
    return _kind == Kind::Object ? body<Members*>()->values : std::vector<Value>();
}

std::vector<std::string> Value::keys() const
{
    std::vector<std::string> keys;
    if (_kind == Kind::Record)
        return body<Record*>()->fieldNames();
    if (_kind == Kind::List)
        for (std::size_t place = 0; place < size(); ++place)
            keys.push_back(std::to_string(place));
    if (_kind == Kind::Object)
        for (const Value& key : body<Members*>()->names->all)
            keys.emplace_back(key.textView());
    return keys;
}

std::vector<std::pair<std::string, Value>> Value::entries() const
{
    std::vector<std::pair<std::string, Value>> entries;
    each([&](std::string_view key, const Value& value) { entries.emplace_back(key, value); });
    return entries;
}

void Value::walk(void (*visit)(void*, std::string_view, const Value&), void* context) const
{
    if (_kind == Kind::Object) {
        const Members& members = *body<Members*>();
        for (std::size_t place = 0; place < members.values.size(); ++place)
            visit(context, members.key(place), members.values[place]);
    } else if (_kind == Kind::List) {
        for (int place = 0; const Value& item : body<List*>()->items)
            visit(context, NumberText(place++), item);
    } else if (_kind == Kind::Record) {
        for (const std::string& name : body<Record*>()->fieldNames())
            visit(context, name, body<Record*>()->field(name));
    }
}

Value Value::copy() const
{
    if (_kind == Kind::List)
        return sharing(new List{1, body<List*>()->items}, Kind::List);
    if (_kind == Kind::Object) {
        const Members& members = *body<Members*>();
        ++members.names->references;
        return sharing(new Members(members.names, members.values), Kind::Object);
    }
    return *this;
}

Value Value::deepCopy() const
{
    Value made = copy();
    if (_kind == Kind::List)
        for (Value& item : made.listBody().items)
            item = item.deepCopy();
    else if (_kind == Kind::Object)
        for (Value& member : made.members().values)
            member = member.deepCopy();
    return made;
}

Ref<Record> Value::record() const
{
    return _kind == Kind::Record ? Ref<Record>(body<Record*>()) : Ref<Record>();
}

bool contains(const Value& list, const Value& wanted)
{
    bool found = false;
    list.each([&](std::string_view, const Value& item) { found |= item.same(wanted); });
    return found;
}

ValueBuilder::~ValueBuilder()
{
    for (Value::Names* names : _lastNames)
        if (names)
            names->letGo();
}

void ValueBuilder::endList(std::size_t items)
{
    const auto first = _waiting.end() - items;
    auto* list = new Value::List{1, {std::make_move_iterator(first), std::make_move_iterator(_waiting.end())}};
    _waiting.erase(first, _waiting.end());
    _open.pop_back();
    add(Value::sharing(list, Value::Kind::List));
}

void ValueBuilder::beginObject()
{
    if (_lastNames.size() <= _open.size())
        _lastNames.resize(_open.size() + 1);
    _open.push_back({_lastNames[_open.size()]});
}

void ValueBuilder::key(std::string_view key)
{
    Open& open = _open.back();
    if (open.expected) {
        const auto& expected = open.expected->all;
        if (open.met < expected.size() && expected[open.met].textView() == key) {
            ++open.met;
            return;
        }
        giveUpExpected(open);
    }
    _keys.emplace_back(key);
}

void ValueBuilder::giveUpExpected(Open& open)
{
    const auto& expected = std::exchange(open.expected, nullptr)->all;
    _keys.insert(_keys.end(), expected.begin(), expected.begin() + open.met);
}

void ValueBuilder::endObject(std::size_t members)
{
    Open& open = _open.back();
    if (open.expected && members != open.expected->all.size())
        giveUpExpected(open);
    Value::Names* names = open.expected;
    _open.pop_back();
    if (!names) {
        const auto first = _keys.end() - members;
        names = new Value::Names({std::make_move_iterator(first), std::make_move_iterator(_keys.end())});
        _keys.erase(first, _keys.end());
        if (Value::Names* last = std::exchange(_lastNames[_open.size()], names))
            last->letGo();
    }
    ++names->references;

    const auto first = _waiting.end() - members;
    auto* object = new Value::Members(names, {std::make_move_iterator(first), std::make_move_iterator(_waiting.end())});
    _waiting.erase(first, _waiting.end());
    add(Value::sharing(object, Value::Kind::Object));
}
