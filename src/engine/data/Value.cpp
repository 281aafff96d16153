#include "engine/data/ValueContents.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <new>

namespace {

std::string_view trimmed(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n";
    const auto first = text.find_first_not_of(blanks);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// The whole text must be a number; blanks around it do not matter. "" counts as 0, and "nan" and "inf" are words.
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
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(number);
}

// Room for the longest number: fixed form, 309 digits before the point or 324 zeros behind it.
struct NumberText {
    char digits[400];
    std::size_t length;

    explicit NumberText(double number)
    {
        char* end = std::to_chars(digits, digits + sizeof digits, number, std::chars_format::fixed).ptr;
        if (number == 0)
            end = digits + 1, digits[0] = '0'; // no "-0"
        length = end - digits;
    }
    explicit NumberText(int number) : length(std::to_chars(digits, digits + sizeof digits, number).ptr - digits) { }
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

Value::Value(bool truth) : ValueBody(Kind::Truth)
{
    setBody(truth);
}

Value::Value(std::string_view text) : ValueBody(Kind::Text)
{
    if (text.size() <= InlineText) {
        text.copy(_raw, text.size()); // also one without a place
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

bool Value::isSet() const
{
    return truthy() && !same(0) && !((isList() || isObject()) && empty());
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
    return _kind == Kind::Number
        || (_kind == Kind::Text && !trimmed(textView()).empty() && readNumber(textView(), number));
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
            return; // a list has no named members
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
    return _kind == Kind::List  ? body<List*>()->items.size()
        : _kind == Kind::Object ? body<Members*>()->values.size()
                                : 0;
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
