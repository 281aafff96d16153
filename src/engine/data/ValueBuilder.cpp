#include "engine/data/ValueContents.h"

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
        if (open.met < expected.size() && Value::Key(key).is(expected[open.met])) {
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
