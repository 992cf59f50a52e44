/*
 * Checks how JSON text and a Value tree turn into each other, and what happens at the limits. Text
 * goes through Value::Parse into a tree, which is read by key or index, changed in place and
 * written by ToJson. Broken text ends in a JsonError with line and column, a tree that can't be
 * written in a GameError.
 */
#include "engine/base/records/Json.h"

#include <gtest/gtest.h>

using namespace fernhill::engine;

TEST(Json, ADocumentKeepsItsOrderAndItsKindsOfNumbers)
{
    // 9007199254740993 is 2^53 + 1, which a double can't hold, so whole numbers must be kept as
    // integers, while 1.0 must keep its fraction.
    const std::string text = R"({"z":1,"a":1.0,"m":[null,true,-0.5,9007199254740993],"t":"Ä \"\n\u0001","o":{}})";
    EXPECT_EQ(Value::Parse(text).ToJson(), text);
    EXPECT_EQ(Value(0.1f).ToJson(), "0.1");
    EXPECT_EQ(Value(1e21).ToJson(), "1000000000000000000000.0");
}

TEST(Json, ReadingByHandGivesTheDefaultForWhatIsNotThere)
{
    const Value json = Value::Parse(R"({"rect":{"x":2.5,"y":3},"items":["a","b"],"big":5000000000})");
    EXPECT_EQ(json["rect"]["x"].AsFloat(), 2.5f);
    EXPECT_EQ(json["rect"]["x"].AsInt(7), 7);
    EXPECT_EQ(json["rect"]["y"].AsInt(), 3);
    EXPECT_EQ(json["rect"]["z"]["deeper"].AsInt(-1), -1);
    EXPECT_EQ(json["items"][1].AsText(), "b");
    EXPECT_EQ(json["items"][2].AsText("none"), "none");
    EXPECT_EQ(json["items"].AsBool(true), true);
    // 5000000000 doesn't fit into 32 bits, so AsInt gives the default instead of a cut number.
    EXPECT_EQ(json["big"].AsInt(1), 1);
    EXPECT_EQ(json["big"].AsInt64(), 5000000000);
}

TEST(Json, ADocumentCanBeBuiltAndChanged)
{
    Value json;
    json.Set("name", "Rose");
    Value& list = json.Set("items", Value::List());
    list.Add(1);
    list.Add(Value::Object()).Set("deep", true);
    json.Set("name", "Ivy"); // keeps its place
    json.Set("gone", 1);
    EXPECT_TRUE(json.Remove("gone"));
    EXPECT_FALSE(json.Remove("gone"));
    EXPECT_EQ(json.ToJson(), R"({"name":"Ivy","items":[1,{"deep":true}]})");
    EXPECT_EQ(json.ToJson(Indent::Pretty), R"({
    "name": "Ivy",
    "items": [
        1,
        {
            "deep": true
        }
    ]
})");
}

TEST(Json, AnErrorTellsWhereTheTextBreaks)
{
    // One bracket more than allowed, so the error falls on the last one.
    const std::string deep(MaxJsonDepth + 1, '[');
    const struct {
        std::string text;
        // Both count from 1, and the column counts characters, not bytes: in {"Ä":tru} the t is
        // the sixth character though the seventh byte.
        int line, column;
        std::string expected;
    } cases[] = {
        {"{", 1, 2, "a name"},
        {"{\"a\":1\n \"b\":2}", 2, 2, "','"},
        {"{\"a\" 1}", 1, 6, "':'"},
        {"[1,]", 1, 4, "a value"},
        {"[1 2]", 1, 4, "']'"},
        {"{\"Ä\":tru}", 1, 6, "a value"},
        {"[01]", 1, 2, "leading zeros"},
        {"[1.]", 1, 4, "a digit"},
        {"[\"a]", 1, 5, "closing quote"},
        {"[\"\\x\"]", 1, 3, "escape"},
        {"[\"\xff\"]", 1, 3, "UTF-8"},
        {"[99999999999999999999]", 1, 2, "64 bits"},
        {"{} {}", 1, 4, "nothing more"},
        {deep, 1, MaxJsonDepth + 1, "inside each other"},
        {std::string(5'000'000, '['), 1, MaxJsonDepth + 1, "inside each other"},
    };
    for (const auto& [text, line, column, expected] : cases) {
        try {
            Value::Parse(text);
            ADD_FAILURE() << "accepted " << text.substr(0, 40);
        } catch (const JsonError& error) {
            EXPECT_EQ(std::pair(error.line, error.column), std::pair(line, column)) << error.what();
            EXPECT_NE(std::string(error.what()).find(expected), std::string::npos) << error.what();
        }
    }
}

TEST(Json, WhatCanBeWrittenCanBeRead)
{
    Value deepest = 1;
    for (int i = 0; i < MaxJsonDepth; ++i)
        deepest = Value::List({std::move(deepest)});
    EXPECT_EQ(Value::Parse(deepest.ToJson()), deepest);
    // One level more than the reader takes, so the writer refuses it too.
    EXPECT_THROW(Value::List({deepest}).ToJson(), GameError);

    EXPECT_THROW(Value(NAN).ToJson(), GameError);
    EXPECT_THROW(Value(INFINITY).ToJson(), GameError);
    // \xc3 opens a two-byte UTF-8 character that is cut off here; the writer puts U+FFFD in its
    // place, since the reader refuses broken UTF-8.
    EXPECT_EQ(Value::Parse(Value("cut \xc3").ToJson()).AsText(), "cut \xef\xbf\xbd");
    EXPECT_TRUE(Value::Parse(" \n").IsNone());
    EXPECT_EQ(Value::Parse("\xef\xbb\xbf[1]")[0].AsInt(), 1);
}
