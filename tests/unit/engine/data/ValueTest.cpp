#include "engine/data/Inflate.h"
#include "engine/data/Json.h"
#include "engine/data/WholeNumber.h"

#include <cmath>
#include <gtest/gtest.h>
#include <random>

namespace {

const std::string LongText = "a text that is too long for the value itself";

struct Loose {
    Value value;
    bool truthy;
    int asInt;
    std::string text;
};

const Loose looseReadings[] = {
    {{}, false, 0, ""},
    {true, true, 1, "true"},
    {0, false, 0, "0"},
    {-0.0, false, 0, "0"},
    {NAN, false, 0, "nan"},
    {5, true, 5, "5"},
    {-7.9, true, -7, "-7.9"},
    {0.1, true, 0, "0.1"},
    {100000, true, 100000, "100000"},
    {1e21, true, -559939584, "1000000000000000000000"},
    {4294967295.0, true, -1, "4294967295"},
    {2147483648.0, true, INT32_MIN, "2147483648"},
    {"", false, 0, ""},
    {"0", true, 0, "0"},
    {" 12 ", true, 12, " 12 "},
    {"+3.7", true, 3, "+3.7"},
    {"0x10", true, 16, "0x10"},
    {"12 apples", true, 0, "12 apples"},
    {LongText, true, 0, LongText},
    {Value::list(), true, 0, ""},
    {Value::list({1, "b", LongText}), true, 0, "1,b," + LongText},
    {Value::object(), true, 0, ""},
};

TEST(Value, ReadsLoosely)
{
    for (const auto& [value, truthy, asInt, text] : looseReadings) {
        EXPECT_EQ(value.truthy(), truthy) << text;
        EXPECT_EQ(value.toInt(), asInt) << text;
        EXPECT_EQ(value.text(), text);
    }
    for (const char* word : {"NaN", "Infinity", "-inf", "12 apples"})
        EXPECT_EQ(Value(word).toNumber(), 0) << word;
}

TEST(Value, CutsWhatIsAlmostWhole)
{
    for (const auto& [number, whole] :
        {std::pair(0.29 * 100, 29), {-0.29 * 100, -29}, {-5.0, -5}, {-5.9, -5}, {5.9, 5}})
        EXPECT_EQ(wholePart(number), whole) << number;
}

TEST(Value, ReadsAFlagInEveryForm)
{
    for (const char* no : {"null", "false", "0", R"("0")", R"("")", "[]", "{}"})
        EXPECT_FALSE(parseJson(no)->isSet()) << no;
    for (const char* yes : {"true", "1", R"("1")", R"("yes")", "[0]", R"({"id":0})"})
        EXPECT_TRUE(parseJson(yes)->isSet()) << yes;
}

TEST(Value, ComparesLoosely)
{
    const Value list = Value::list({1});
    EXPECT_TRUE(Value(2).same("2"));
    EXPECT_TRUE(Value("").same(0));
    EXPECT_TRUE(Value(true).same(1));
    EXPECT_TRUE(list.same(Value(list)));
    EXPECT_FALSE(list.same(list.copy()));
    EXPECT_FALSE(Value().same(""));
    EXPECT_FALSE(Value().same(0));
    EXPECT_FALSE(Value("2").same("2.0"));
    EXPECT_FALSE(Value("two").same(0));
}

TEST(Value, FindsNumbersAndTextsAsOneKey)
{
    for (Value row : {Value::list({"a", "b"}), Value::object({{"0", "a"}, {"1", "b"}})}) {
        EXPECT_EQ(row[1].text(), "b");
        EXPECT_EQ(row["1"].text(), "b");
        EXPECT_EQ(row[Value(1)].text(), "b");
        EXPECT_TRUE(row[7].isNull());
        row.set(1, "c");
        EXPECT_EQ(row["1"].text(), "c");
    }
    EXPECT_TRUE(Value()["missing"]["deeper"][3].isNull());
}

TEST(Value, SharesListsAndObjectsUntilCopied)
{
    Value table = Value::object({{"first", Value::object({{"num", 1}})}});
    Value row = table["first"], own = row.copy();
    row.set("num", 2);
    own.set("num", 3);
    EXPECT_EQ(table["first"]["num"].toInt(), 2);
}

// The server writes an empty object as an empty list.
TEST(Value, MakesAnObjectOfAnEmptyListByItsFirstKey)
{
    const struct {
        Value key;
        const char* result;
    } cases[] = {{"key", R"({"key":1})"}, {3, R"({"3":1})"}, {1210011, R"({"1210011":1})"}, {0, "[1]"}, {"0", "[1]"}};
    for (const auto& [key, result] : cases) {
        Value fromServer = *parseJson("[]");
        if (key.isNumber())
            fromServer.set(key.toInt(), 1);
        else
            fromServer.set(key.text(), 1);
        EXPECT_EQ(toJson(fromServer), result);
    }
}

TEST(Value, RowsOfOneTableChangeTheirKeysAlone)
{
    const Value rows
        = *parseJson(R"([{"id":1,"num":2},{"id":3,"num":4},{"id":5},{"num":6,"id":7},{"id":8,"num":9,"new":0}])");
    Value first = rows[0], copy = first.copy();
    first.set("isChoose", true);
    rows[1].set("num", 44);
    copy.remove("id");
    EXPECT_EQ(toJson(rows),
        R"([{"id":1,"num":2,"isChoose":true},{"id":3,"num":44},{"id":5},{"num":6,"id":7},)"
        R"({"id":8,"num":9,"new":0}])");
    EXPECT_EQ(toJson(copy), R"({"num":2})");
}

TEST(Value, EndsHoweverDeepItIs)
{
    Value deep;
    for (int i = 0; i < 300000; ++i)
        deep = i % 2 ? Value::list({deep}) : Value::object({{"in", deep}});
}

TEST(Value, KeepsTheOrderOfManyKeys)
{
    Value table;
    for (int id = 500; id > 0; --id)
        table.set(id, id);
    table.remove("250");
    table.set(1000, 1000);
    EXPECT_EQ(table.size(), 500u);
    EXPECT_TRUE(table[250].isNull());
    EXPECT_EQ(table[1].toInt(), 1);
    EXPECT_EQ(table.keys().front(), "500");
    EXPECT_EQ(table.keys().back(), "1000");
}

TEST(Json, ReadsAndWritesTheSame)
{
    const std::string json
        = R"({"id":40001,"name":"\"Fu\"\n春","rate":0.1,"none":null,"yes":true,"list":[1,[],{}],"id2":-5})";
    const auto value = parseJson(json);
    ASSERT_TRUE(value);
    EXPECT_EQ((*value)["name"].text(), "\"Fu\"\n春");
    EXPECT_EQ(toJson(*value), json);
    EXPECT_EQ((*parseJson(R"({"a":1,"a":2})"))["a"].toInt(), 2);
}

TEST(Json, DropsCutAndGarbledTexts)
{
    const std::string json = R"({"rows":[{"id":1,"text":"abc\u00e9","list":[1.5e3,false,null]},{"id":2}],"more":"é"})";
    std::mt19937 random(1);
    for (int round = 0; round < 5000; ++round) {
        std::string garbled = json.substr(0, random() % json.size());
        EXPECT_FALSE(parseJson(garbled));
        garbled = json;
        garbled[random() % json.size()] = static_cast<char>(random());
        parseJson(garbled);
    }
    EXPECT_FALSE(parseJson(std::string(100000, '[')));
    EXPECT_FALSE(parseJson("{\"a\":1} trailing"));
    EXPECT_FALSE(parseJson(std::string("{}\0{}", 5)));
}

TEST(Inflate, StopsAtItsLimitAndAtDamage)
{
    const std::string bytes(100000, 'x');
    const std::string packed = deflate(bytes);
    EXPECT_EQ(inflate(packed, bytes.size()), bytes);
    EXPECT_FALSE(inflate(packed, bytes.size() - 1));
    EXPECT_FALSE(inflate(packed.substr(0, packed.size() - 5), bytes.size()));
    EXPECT_FALSE(inflate("no zlib", 100));
}

} // namespace
