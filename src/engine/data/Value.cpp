#include "engine/data/Value.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>
#include <new>

namespace {

constexpr std::uint8_t LongLength = 255;
constexpr std::size_t IndexFrom = 12;       // members of an object from which on a hash index pays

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

// The members of an object in their order. Large ones get a hash index at the first search.
struct Value::Members {
    struct Member {
        Value key, value;
    };

    int references = 1;
    std::vector<Member> all;
    std::vector<std::uint32_t> index;       // of places plus one, open addressing; empty: none yet

    Member* find(std::string_view key)
    {
        if (all.size() < IndexFrom) {
            for (std::size_t i = all.size(); i-- > 0;)      // of keys given twice the last one counts
                if (all[i].key.textView() == key)
                    return &all[i];
            return nullptr;
        }
        if (index.empty())
            buildIndex();
        for (std::size_t slot = slotOf(key); index[slot]; slot = (slot + 1) & (index.size() - 1))
            if (Member& member = all[index[slot] - 1]; member.key.textView() == key)
                return &member;
        return nullptr;
    }
    void add(std::string_view key, Value value)
    {
        all.push_back({Value(key), std::move(value)});
        if (index.size() < all.size() * 2)
            index.clear();
        else
            enter(all.size() - 1);
    }

private:
    std::size_t slotOf(std::string_view key) const
    {
        return std::hash<std::string_view>()(key) & (index.size() - 1);
    }
    void enter(std::size_t place)
    {
        const auto key = all[place].key.textView();
        std::size_t slot = slotOf(key);
        while (index[slot] && all[index[slot] - 1].key.textView() != key)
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

template <class T>
T Value::body() const
{
    T body;
    std::memcpy(&body, _raw, sizeof body);
    return body;
}

template <class T>
void Value::setBody(T body)
{
    std::memcpy(_raw, &body, sizeof body);
}

Value::Value(bool truth) : _kind(Kind::Truth)
{
    setBody(truth);
}

Value::Value(double number) : _kind(Kind::Number)
{
    setBody(number);
}

Value::Value(std::string_view text) : _kind(Kind::Text)
{
    if (text.size() <= InlineText) {
        std::memcpy(_raw, text.data(), text.size());
        _length = static_cast<std::uint8_t>(text.size());
    } else {
        setBody(LongText::make(text));
        _length = LongLength;
    }
}

Value::Value(const Ref<Record>& record)
{
    if (!record)
        return;
    new (_raw) Ref<Record>(record);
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
    made.members().all.reserve(entries.size());
    for (const auto& [key, value] : entries)
        made.set(key, value);
    return made;
}

Value Value::listOf(std::vector<Value>::iterator first, std::vector<Value>::iterator last)
{
    Value made;
    made.listBody().items.assign(std::make_move_iterator(first), std::make_move_iterator(last));
    return made;
}

Value Value::objectOf(std::vector<Value>::iterator first, std::vector<Value>::iterator last)
{
    Value made;
    auto& all = made.members().all;
    all.reserve((last - first) / 2);
    for (; first != last; first += 2)
        all.push_back({std::move(first[0]), std::move(first[1])});
    return made;
}

Value::Value(const Value& other) : _length(other._length), _kind(other._kind)
{
    std::memcpy(_raw, other._raw, sizeof _raw);
    keep();
}

Value::Value(Value&& other) noexcept : _length(other._length), _kind(std::exchange(other._kind, Kind::Null))
{
    std::memcpy(_raw, other._raw, sizeof _raw);
}

Value& Value::operator=(Value other) noexcept
{
    std::swap(_raw, other._raw);
    std::swap(_length, other._length);
    std::swap(_kind, other._kind);
    return *this;
}

Value::~Value()
{
    if (_kind >= Kind::Text)
        drop();
}

void Value::keep() const
{
    switch (_kind) {
    case Kind::Text:
        if (_length == LongLength)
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
        if (_length == LongLength)
            if (auto* text = body<LongText*>(); --text->references == 0)
                ::operator delete(text);
        break;
    case Kind::List:
        if (auto* list = body<List*>(); --list->references == 0)
            delete list;
        break;
    case Kind::Object:
        if (auto* members = body<Members*>(); --members->references == 0)
            delete members;
        break;
    case Kind::Record:
        std::launder(reinterpret_cast<Ref<Record>*>(_raw))->~Ref<Record>();
        break;
    default:
        break;
    }
}

std::string_view Value::textView() const
{
    return _length == LongLength ? body<LongText*>()->view() : std::string_view(_raw, _length);
}

Value::List& Value::listBody()
{
    if (_kind != Kind::List) {
        *this = Value();
        setBody(new List);
        _kind = Kind::List;
    }
    return *body<List*>();
}

Value::Members& Value::members()
{
    if (_kind != Kind::Object) {
        *this = Value();
        setBody(new Members);
        _kind = Kind::Object;
    }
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
        const auto* member = body<Members*>()->find(key);
        return member ? member->value : Value();
    }
    case Kind::Record:
        return body<Record*>()->field(key);
    default:
        return {};
    }
}

Value Value::operator[](int index) const
{
    if (_kind != Kind::List)
        return (*this)[std::string_view(NumberText(index))];
    const auto& items = body<List*>()->items;
    return index >= 0 && static_cast<std::size_t>(index) < items.size() ? items[index] : Value();
}

Value Value::operator[](const Value& key) const
{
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
            return;         // a list has no named members; an empty one is the server's empty object
    }
    Members& mine = members();
    if (auto* member = mine.find(key))
        member->value = std::move(value);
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
        auto& mine = members();
        std::erase_if(mine.all, [&](const auto& member) { return member.key.textView() == key; });
        mine.index.clear();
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
    else if (_kind == Kind::Object) {
        members().all.clear();
        members().index.clear();
    }
}

std::size_t Value::size() const
{
    return _kind == Kind::List ? body<List*>()->items.size() : _kind == Kind::Object ? body<Members*>()->all.size() : 0;
}

std::vector<Value> Value::items() const
{
    if (_kind == Kind::List)
        return body<List*>()->items;
    std::vector<Value> values;
    if (_kind == Kind::Object)
        for (const auto& member : body<Members*>()->all)
            values.push_back(member.value);
    return values;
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
        for (const auto& member : body<Members*>()->all)
            keys.emplace_back(member.key.textView());
    return keys;
}

std::vector<std::pair<std::string, Value>> Value::entries() const
{
    std::vector<std::pair<std::string, Value>> entries;
    if (_kind == Kind::Object)
        for (const auto& member : body<Members*>()->all)
            entries.emplace_back(member.key.textView(), member.value);
    else
        for (auto& key : keys())
            entries.emplace_back(key, (*this)[key]);
    return entries;
}

void Value::walk(void (*visit)(void*, std::string_view, const Value&), void* context) const
{
    if (_kind == Kind::Object)
        for (const auto& member : body<Members*>()->all)
            visit(context, member.key.textView(), member.value);
    else if (_kind == Kind::List)
        for (int place = 0; const Value& item : body<List*>()->items)
            visit(context, NumberText(place++), item);
    else if (_kind == Kind::Record)
        for (const auto& [name, value] : entries())
            visit(context, name, value);
}

Value Value::copy() const
{
    Value made = *this;
    if (_kind == Kind::List)
        made.setBody(new List{1, body<List*>()->items}), --body<List*>()->references;
    else if (_kind == Kind::Object)
        made.setBody(new Members{1, body<Members*>()->all, {}}), --body<Members*>()->references;
    return made;
}

Value Value::deepCopy() const
{
    Value made = copy();
    if (_kind == Kind::List)
        for (Value& item : made.listBody().items)
            item = item.deepCopy();
    else if (_kind == Kind::Object)
        for (auto& member : made.members().all)
            member.value = member.value.deepCopy();
    return made;
}

Ref<Record> Value::record() const
{
    return _kind == Kind::Record ? Ref<Record>(body<Record*>()) : Ref<Record>();
}
