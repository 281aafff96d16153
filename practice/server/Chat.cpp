#include "Chat.h"

#include "Rivals.h"
#include "engine/data/Amf3.h"
#include "engine/data/Json.h"

namespace {

// No longer than what players may type.
constexpr const char* answers[]
    = {"Well said!", "See you at the ferry.", "Who brings the lamp oil today?", "Long road, good company!"};

// The first of the others who is in the same guild, or on the same side.
Value speaker(const World& world, std::string_view list, std::string_view name)
{
    for (const Value& rival : rivals(world))
        if (rival[list].text() == name)
            return rival;
    return {};
}

const char* nextAnswer()
{
    static std::size_t given = 0;
    return answers[given++ % std::size(answers)];
}

std::string answerToGuild(const World& world, Value line)
{
    line.set("name", speaker(world, "fname", "Lamplight")["name"]);
    line.set("text", nextAnswer());
    return toAmf3(line);
}

// Who only comes in gets no answer.
std::string answerToCountry(const World& world, Value line)
{
    if (!line["action"].same("world"))
        return "";
    const Value other = speaker(world, "country", "Fire");
    line.set("name", other["name"]);
    line.set("roleInfo", other["id"].text() + "_" + other["server"].text());
    line.set("data", nextAnswer());
    return toJson(line);
}

}

ChatLine readChatLine(const World& world, const std::string& bytes)
{
    std::size_t used = 0;
    if (const std::optional<Value> line = readAmf3(bytes, used); line && line->isObject())
        return {*line, answerToGuild(world, line->copy())};
    if (const std::optional<Value> line = parseJson(bytes); line && line->isObject())
        return {*line, answerToCountry(world, line->copy())};
    return {};
}
