/*
 * Pins the JSON that the containers are written as, and what reading gives back for good and for
 * damaged input. Both dictionary forms run through the same cases with ReadOverOld, which reads
 * into a map that already has an entry, so its result tells replaced content from kept content and
 * from an error. The remaining tests cover values that hold nothing and the reuse of cached keys.
 */
#include "framework/data/GameSerialization.h"
#include "framework/data/SerializableContainers.h"
#include "framework/helpers/StringCache.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

namespace {

// Storage for the values of Stored. Its member name becomes part of the JSON, so 50 is written as
// {"data":50}.
struct Price {
    int data = 0;
};
RECORD(Price, data)

enum class Clock { Local, Utc };
ENUM_NAMES(Clock, Local, Utc)

using Plain = SerializableDictionary<int, int>;
using Stored = SerializableDictionary<int, int, Price>;

// What is in a map after reading a text over {1: 10}; "error" when that fails.
template <class Dictionary>
std::string ReadOverOld(const std::string& json)
{
    Dictionary map;
    map[1] = 10;
    try {
        ReadJson(json, map);
    } catch (const GameError&) {
        return "error";
    }
    std::string text;
    for (const auto& [key, value] : map)
        text += ToText(key) + ":" + ToText(value) + " ";
    return text;
}

} // namespace

TEST(SerializableContainers, KeepTheirWrittenForm)
{
    // Cells are written row by row: (1, 0) in a grid 9 wide is number 1 * 9 + 0 = 9, so nine zeros
    // stand before the 5.
    SerializableArray<int> grid(7, 9);
    grid(1, 0) = 5;
    grid(6, 8) = 7;
    const std::string text = GameSerialization::ToRecordJson(grid);
    EXPECT_TRUE(text.starts_with(R"({"row":7,"col":9,"values":[0,0,0,0,0,0,0,0,0,5,)")) << text;
    const auto again = GameSerialization::FromRecordJson<SerializableArray<int>>(text).value();
    EXPECT_EQ(again(1, 0), 5);
    EXPECT_EQ(again(6, 8), 7);
    // Column 9 would be cell 9 of 63 and thus inside the values, so the column has to be checked
    // on its own.
    EXPECT_THROW(again(0, 9), GameError);
    // The first needs 4 values and has 3. In the second -1 * -1 is 1, which matches the single
    // value. In the third 65536 * 65536 is 2^32, which is 0 in 32 bits and would match the absent
    // values.
    for (const char* broken : {R"({"row":2,"col":2,"values":[1,2,3]})", R"({"row":-1,"col":-1,"values":[1]})",
                               R"({"row":65536,"col":65536})"})
        EXPECT_THROW(GameSerialization::FromRecordJson<SerializableArray<int>>(broken), GameError) << broken;

    Plain plain;
    // Put in as 5, then 3, to show that the order of insertion is written and not a sorted one.
    plain[5] = 50;
    plain[3] = 30;
    EXPECT_EQ(GameSerialization::ToRecordJson(plain), R"({"keys":[5,3],"values":[50,30]})");
    EXPECT_EQ(GameSerialization::ToRecordJson(Stored(plain)),
              R"({"m_keys":[5,3],"m_values":[{"data":50},{"data":30}]})");

    const SerializableList<int> list{1, 2, 3};
    EXPECT_EQ(GameSerialization::ToRecordJson(list), R"({"data":[1,2,3]})");
    SerializableList<int> read{9, 9, 9, 9};
    ReadJson(R"({"data":[1,2,3]})", read);
    EXPECT_EQ(read, list);

    EXPECT_EQ(GameSerialization::ToRecordJson(JsonTemplate<int>{{1, 2}}), R"({"values":[1,2]})");
}

TEST(SerializableContainers, DictionariesReadByTheirOwnRules)
{
    // With lists of unequal length the plain form keeps the complete pairs, while the one with
    // storage leaves the old map alone. A repeated key is an error for the first; for the second
    // the later value wins.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        // keys, values, what the plain form and the one with storage make of it
        {"[3,5],[30,50]", "3:30 5:50 ", "3:30 5:50 "},
        {"[3,5],[30]", "3:30 ", "1:10 "},
        {"[3],[30,50]", "3:30 ", "1:10 "},
        {"[3,4,3],[30,40,31]", "error", "3:31 4:40 "},
        {"[],[]", "", ""},
    };
    for (const auto& [lists, plain, stored] : cases) {
        // In "[3,5],[30,50]" the bracket is found at 4, so comma is 5: the keys are the first 5
        // characters and the values start at 6.
        const size_t comma = std::string_view(lists).find("],") + 1;
        const std::string keys(lists, comma), values(lists + comma + 1);
        EXPECT_EQ(ReadOverOld<Plain>("{\"keys\":" + keys + ",\"values\":" + values + "}"), plain) << lists;

        // Wraps each value for the storage form: [30,50] becomes [{"data":30},{"data":50}]. An
        // empty list is left as it is, since wrapping it would give a record without a value.
        std::string records = Replace(Replace(values, ",", "},{\"data\":"), "[", "[{\"data\":");
        records = values == "[]" ? values : Replace(records, "]", "}]");
        EXPECT_EQ(ReadOverOld<Stored>("{\"m_keys\":" + keys + ",\"m_values\":" + records + "}"), stored) << lists;
    }
}

TEST(GameSerialization, NothingIsNoTextAndNoTextIsNothing)
{
    for (const char* blank : {"", " \n\t", "null"})
        EXPECT_FALSE(GameSerialization::FromRecordJson<Price>(blank)) << blank;
    const Price price{3};
    const Price* const none = nullptr;
    EXPECT_EQ(GameSerialization::ToRecordJson(&price), R"({"data":3})");
    EXPECT_THROW(GameSerialization::ToRecordJson(none), GameError);
    EXPECT_THROW(GameSerialization::ToObjectJson(std::optional<Price>()), GameError);
}

TEST(StringCache, BuildsAKeyOnce)
{
    const std::string& key = StringCache::Get("HeartCountdown", Clock::Local);
    EXPECT_EQ(key, "HeartCountdown_Local");
    EXPECT_EQ(StringCache::Get("HeartCountdown", Clock::Utc), "HeartCountdown_Utc");
    // Compares addresses, not texts: the same string is handed out again, and adding the Utc key
    // in between hasn't moved it.
    EXPECT_EQ(&StringCache::Get("HeartCountdown", Clock::Local), &key);
}

} // namespace fernhill::tests
