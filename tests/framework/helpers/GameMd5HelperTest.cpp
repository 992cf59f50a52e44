/*
 * Lays one JSON text out tight and wide and compares the fingerprints of both, then tries the
 * lookup of a single field. The JSON fingerprint must be equal for both files, while the byte
 * fingerprint must tell them apart.
 */
#include "framework/helpers/GameMd5Helper.h"
#include "engine/base/records/Json.h"
#include "engine/device/Files.h"
#include "framework/helpers/SimpleJsonParser.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

TEST(GameMd5Helper, TheSameJsonHasOneFingerprintHoweverItIsLaidOut)
{
    // The inner string holds an escaped quote, a colon and an escaped backslash, so a layout step
    // that loses track of strings would change its spaces.
    const std::string json = R"( { "a b" : [ 1, 2.50 , {"c": "x \" : \\"} , [] ] , "d" : { } } )";
    EXPECT_EQ(GameMd5Helper::Compress(json), R"({"a b":[1,2.50,{"c":"x \" : \\"},[]],"d":{}})");
    const std::string pretty = GameMd5Helper::Format(json);
    EXPECT_EQ(pretty, "{\n\t\"a b\": [1,\n\t\t2.50,\n\t\t{\n\t\t\t\"c\": \"x \\\" : \\\\\"\n\t\t},\n\t\t[]\n\t],\n"
                      "\t\"d\": {}\n}");

    const TemporaryFolder folder;
    Files::WriteSafely(folder / "a.json", json);
    Files::WriteSafely(folder / "b.json", pretty);
    EXPECT_EQ(GameMd5Helper::GetJsonFileMD5(folder / "a.json"), GameMd5Helper::GetJsonFileMD5(folder / "b.json"));
    EXPECT_NE(GameMd5Helper::GetByteFileMD5(folder / "a.json"), GameMd5Helper::GetByteFileMD5(folder / "b.json"));
    EXPECT_EQ(GameMd5Helper::GetByteFileMD5(folder / "missing"), "");
}

TEST(SimpleJsonParser, PicksAField)
{
    // Each case gives the JSON, the field's text and its number. Text that is no number gives -1,
    // and the comma and brace inside quotes don't end a value.
    const std::tuple<const char*, const char*, int> cases[] = {
        {R"({"id":"a","eventType": 12 ,"x":1})", "12", 12},
        {R"({"EVENTTYPE":7})", "7", 7},
        {R"({"eventType":"big, red}"})", "big, red}", -1},
        {R"({"eventType":"")", "", -1},
        {R"({"eventType":"open)", "", -1},
        {R"("eventType":5)", "", -1}, // nothing ends it
        {R"({"eventType" :5})", "", -1},
        {R"({"other":5})", "", -1},
    };
    for (const auto& [json, text, number] : cases) {
        // The name is asked for in lower case, so the case of letters must not matter.
        EXPECT_EQ(SimpleJsonParser::ExtractFieldFromJson(json, "eventtype"), text) << json;
        EXPECT_EQ(SimpleJsonParser::ExtractEventTypeFromJson(json), number) << json;
    }
}

} // namespace fernhill::tests
