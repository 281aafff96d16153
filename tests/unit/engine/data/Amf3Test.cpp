#include "engine/data/Amf3.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>
#include <random>

namespace {

using namespace std::string_literals;

std::string readToJson(const std::string& bytes)
{
    std::size_t used = 0;
    const auto value = readAmf3(bytes, used);
    return value && used == bytes.size() ? toJson(*value) : "damaged";
}

TEST(Amf3, ReadsWhatItWrites)
{
    const std::string json
        = R"({"name":"春 Fu","family":12,"text":"","numbers":[0,-1,127,128,16384,2097152,)"
          R"(268435455,-268435456,268435456,-0.5],"none":null,"yes":true,"no":false,"deep":[[],{}]})";
    EXPECT_EQ(readToJson(toAmf3(*parseJson(json))), json);
}

TEST(Amf3, ReadsEveryFormOfOthers)
{
    const struct {
        std::string bytes, json;
    } cases[] = {
        {"\x00"s, "null"},
        {"\x04\xff\xff\xff\xff"s, "-1"},
        {"\x08\x01\x40\x59\x00\x00\x00\x00\x00\x00"s, "100"}, // a date
        {"\x0c\x07"s + "abc", "\"abc\""}, // a byte array
        {"\x09\x05\x01\x06\x03k\x06\x00"s, R"(["k","k"])"}, // a text named by number
        {"\x09\x03\x03k\x02\x01\x03"s, R"({"k":false,"0":true})"}, // an array with a named member
        {"\x09\x01\x03"s + "9\x03\x01", R"({"9":true})"}, // and one that looks like a place
        // Two objects of a class with the fixed member "a"; the second names the traits and adds "b".
        {"\x09\x05\x01\x0a\x1b\x03T\x03"s + "a\x04\x01\x01\x0a\x01\x04\x02\x03"s + "b\x04\x03\x01",
            R"([{"a":1},{"a":2,"b":3}])"},
        {"\x09\x05\x01\x09\x01\x01\x09\x02"s, "[[],[]]"}, // an array named by number
        {"\x09\x03\x01\x09\x00"s, "damaged"}, // an array inside itself
        {"\x0a\x07\x03T\x01"s, "damaged"}, // a class that writes itself
        {"\x06\x02"s, "damaged"}, // a text that never came
        {"\x09\xff\xff\xff\xff\x01"s, "damaged"}, // longer than all there is
        {"\x11"s, "damaged"},
        {"", "damaged"},
    };
    for (const auto& [bytes, json] : cases)
        EXPECT_EQ(readToJson(bytes), json);
}

TEST(Amf3, DropsCutAndGarbledBytes)
{
    const std::string bytes
        = toAmf3(*parseJson(R"({"name":"Fu","list":[1,2.5,"Fu",{"a":[true,null]}],"text":"hello"})"));
    std::mt19937 random(1);
    std::size_t used;
    for (int round = 0; round < 5000; ++round) {
        EXPECT_FALSE(readAmf3(bytes.substr(0, random() % bytes.size()), used));
        std::string garbled = bytes;
        garbled[random() % garbled.size()] = static_cast<char>(random());
        readAmf3(garbled, used);
    }
    std::string deep, wide = "\x09\x7f\x01\x09\x01\x01";
    for (int i = 0; i < 100000; ++i)
        deep += "\x09\x03\x01";
    EXPECT_FALSE(readAmf3(deep, used));
    for (char i = 1; i < 63; ++i) // each list holds the one before it twice
        wide.append("\x09\x05\x01\x09").append(1, 2 * i).append("\x09").append(1, 2 * i);
    EXPECT_FALSE(readAmf3(wide, used));
}

} // namespace
