/*
 * Checks UnreadFields, which compares a JSON value with the Kind of a record and lists what
 * doesn't fit, each with its path. The records here cover a whole number, a text, an enum, a list
 * of records and an optional record.
 */
#include "game/core/tables/TableFields.h"

#include "engine/base/records/Json.h"
#include "framework/Engine.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

namespace {

enum class Mood { Calm, Merry };
ENUM_NAMES(Mood, Calm, Merry)

struct Prize {
    int count = 0;
    float chance = 0;
};
RECORD(Prize, count, chance)

struct Fair {
    int openLevel = 0;
    std::string name;
    Mood mood = Mood::Calm;
    std::vector<Prize> prizes;
    std::optional<Prize> first;
};
RECORD(Fair, openLevel, name, mood, prizes, first)

} // namespace

TEST(TableFields, AMisspeltNameAndAValueOfAnotherKindAreFound)
{
    // An empty fault means that the text fits. The first case also shows that the whole number 2
    // will do for a float and that a record may leave out fields, even all of them.
    const struct {
        std::string text, fault;
    } cases[] = {
        {R"({"openLevel": 3, "name": "May", "mood": "Merry", "prizes": [{"count": 1, "chance": 2}], "first": {}})", ""},
        {R"({"openLevl": 3})", "Fair has no field openLevl"},
        {R"({"openLevel": "3"})", "Fair.openLevel should be a whole number"},
        {R"({"openLevel": 2.5})", "Fair.openLevel should be a whole number"},
        {R"({"name": 3})", "Fair.name should be a text"},
        {R"({"mood": "Mery"})", "Fair.mood should be one of its names"},
        {R"({"prizes": {"count": 1}})", "Fair.prizes should be a list"},
        {R"({"prizes": [{}, {"cuont": 1}]})", "Fair.prizes[1] has no field cuont"},
        {R"({"first": {"chance": true}})", "Fair.first.chance should be a number"},
    };
    // Several faults would be joined into one text, so a case also fails when a second, unexpected
    // one is found.
    for (const auto& [text, fault] : cases)
        EXPECT_EQ(Join(UnreadFields(Value::Parse(text), KindOf<Fair>, "Fair"), "; "), fault) << text;
}

} // namespace fernhill::tests
