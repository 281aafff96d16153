#include "engine/data/Json.h"

#include <rapidjson/error/error.h>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

namespace {

constexpr std::size_t DeepestNesting = 200;

// Hands what the reader of RapidJSON meets to the builder of values.
class JsonEvents {
public:
    ValueBuilder builder;

    bool Null() { return add({}); }
    bool Bool(bool truth) { return add(truth); }
    bool Int(int number) { return add(number); }
    bool Uint(unsigned number) { return add(number); }
    bool Int64(std::int64_t number) { return add(static_cast<double>(number)); }
    bool Uint64(std::uint64_t number) { return add(static_cast<double>(number)); }
    bool Double(double number) { return add(number); }
    bool RawNumber(const char*, rapidjson::SizeType, bool) { return false; }
    bool String(const char* text, rapidjson::SizeType length, bool) { return add(std::string_view(text, length)); }
    bool Key(const char* text, rapidjson::SizeType length, bool)
    {
        builder.key({text, length});
        return true;
    }
    bool StartObject()
    {
        builder.beginObject();
        return builder.depth() <= DeepestNesting;
    }
    bool StartArray()
    {
        builder.beginList();
        return builder.depth() <= DeepestNesting;
    }
    bool EndObject(rapidjson::SizeType members)
    {
        builder.endObject(members);
        return true;
    }
    bool EndArray(rapidjson::SizeType items)
    {
        builder.endList(items);
        return true;
    }

private:
    bool add(Value value)
    {
        builder.add(std::move(value));
        return true;
    }
};

void writeText(std::string& json, std::string_view text)
{
    constexpr char hexadecimal[] = "0123456789abcdef";

    json += '"';
    for (const char c : text) {
        const auto code = static_cast<unsigned char>(c);
        if (c == '"' || c == '\\')
            json += '\\', json += c;
        else if (c == '\n')
            json += "\\n";
        else if (code < 0x20)
            json += "\\u00", json += hexadecimal[code >> 4], json += hexadecimal[code & 15];
        else
            json += c;
    }
    json += '"';
}

void write(std::string& json, const Value& value, std::size_t depth)
{
    const char* separator = "";
    switch (value.kind()) {
    case Value::Kind::Truth:
        json += value.text();
        return;
    case Value::Kind::Number: {
        const std::string number = value.text();
        json += number.find_first_of("nN") == std::string::npos ? number : "null"; // nan, inf
        return;
    }
    case Value::Kind::Text:
        writeText(json, value.text());
        return;
    case Value::Kind::List:
        if (depth > DeepestNesting)
            break;
        json += '[';
        for (const Value& item : value.items()) {
            json += std::exchange(separator, ",");
            write(json, item, depth + 1);
        }
        json += ']';
        return;
    case Value::Kind::Object:
    case Value::Kind::Record:
        if (depth > DeepestNesting)
            break;
        json += '{';
        for (const auto& [key, member] : value.entries()) {
            json += std::exchange(separator, ",");
            writeText(json, key);
            json += ':';
            write(json, member, depth + 1);
        }
        json += '}';
        return;
    case Value::Kind::Null:
        break;
    }
    json += "null";
}

} // namespace

std::optional<Value> parseJson(std::string text)
{
    JsonEvents events;
    rapidjson::InsituStringStream stream(text.data());
    rapidjson::Reader reader;
    constexpr unsigned flags = rapidjson::kParseFullPrecisionFlag | rapidjson::kParseInsituFlag;
    if (!reader.Parse<flags>(stream, events) || stream.Tell() != text.size())
        return {};
    return events.builder.result();
}

std::optional<Value> readJson(std::string_view text, std::size_t& used)
{
    JsonEvents events;
    rapidjson::MemoryStream stream(text.data(), text.size());
    rapidjson::Reader reader;
    constexpr unsigned flags = rapidjson::kParseFullPrecisionFlag | rapidjson::kParseStopWhenDoneFlag;
    if (!reader.Parse<flags>(stream, events))
        return {};
    used = stream.Tell();
    return events.builder.result();
}

Value parseEach(const Value& texts)
{
    Value all = Value::list();
    texts.each([&](std::string_view, const Value& text) {
        if (const auto one = parseJson(text.text()))
            all.push(*one);
    });
    return all;
}

std::string toJson(const Value& value)
{
    std::string json;
    write(json, value, 0);
    return json;
}
