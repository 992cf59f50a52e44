/*
 * Pins down how the text and number helpers treat odd input: list parsers, time and numeral
 * writers, the word filter, packing, key and value files and placeholders in localized texts.
 * Several helpers do nearly the same job with different rules for bad parts, and the tests put
 * them side by side so that one isn't swapped for another by mistake. The placeholder tests share
 * a fixture that loads a small English table before each test.
 */
#include "game/core/util/Util.h"

#include "engine/base/time/Frame.h"
#include "framework/data/LocalizationManager.h"
#include "framework/save/DB.h"
#include "game/core/text/CapsConfig.h"
#include "game/core/text/FilterWord.h"
#include "game/core/text/Localization.h"
#include "game/core/text/StringHelper.h"
#include "game/core/util/GameRandom.h"
#include "game/core/util/MD5.h"
#include "game/core/util/ZipHelper.h"
#include "support/StoreTest.h"
#include "support/TestAssets.h"

namespace fernhill::tests {

TEST(Util, ReadsNumbersThatAreNearlyWhole)
{
    // The fraction is cut toward zero unless it almost reaches the next whole number: 2.98 becomes
    // 3, but 2.96 becomes 2 and -2.5 becomes -2.
    const std::pair<float, int> cases[] = {{2.98f, 3}, {2.96f, 2}, {-2.98f, -3}, {-2.5f, -2}, {0, 0}};
    for (const auto& [number, whole] : cases)
        EXPECT_EQ(Util::FloatToInt(number), whole) << number;
    EXPECT_FLOAT_EQ(Util::StringToFloat("-1.25"), -1.25f);
    // A character that belongs to no number is skipped, so the digits on both sides of it join.
    EXPECT_FLOAT_EQ(Util::StringToFloat("1x2"), 12);
}

TEST(Util, EachReaderOfNumberListsHasItsOwnWayWithBadParts)
{
    using List = std::vector<int>;
    // Empty and unreadable parts turn into 0 and keep their place, so later entries don't shift.
    EXPECT_EQ(Util::StringToIntArray("1,,x,4"), (List{1, 0, 0, 4}));
    EXPECT_EQ(Util::StringToIntArray("1|2"), (List{1, 2}));
    // The second argument is the least length, and the third fills what is lacking.
    EXPECT_EQ(Util::StringToIntArray("1", 3, 7), (List{1, 7, 7}));
    // Given its own separators, the same name follows other rules: empty parts vanish and
    // unreadable ones throw.
    EXPECT_EQ(Util::StringToIntArray("1;2;;3", {";"}), (List{1, 2, 3}));
    EXPECT_THROW(Util::StringToIntArray("1;x", {";"}), GameError);
    EXPECT_EQ(Util::StringToIntArray2("1,2|3"), (std::vector<List>{{1, 2}, {3}}));

    EXPECT_EQ(CapsConfig::ParseStringToIntArray("1,,2"), (List{1, 2}));
    EXPECT_THROW(CapsConfig::ParseStringToIntArray("1,x"), GameError);
    // One empty part costs the whole list here, whereas ParseStringToIntArray just leaves it out.
    EXPECT_EQ(CapsConfig::StringToIntArray("1,,2"), std::nullopt);

    EXPECT_EQ(StringHelper::TransStringToIntArray("1,2|3", 4), (List{1, 2, 3, 0}));
    // Too few numbers are filled up with 0, but too many give a list of zeros, not the first two.
    EXPECT_EQ(StringHelper::TransStringToIntArray("1,2,3", 2), (List{0, 0}));

    // Not a plain sum, as the two fives give 0. The result is as long as the longer list, and the
    // 3 without a partner is kept.
    EXPECT_EQ(Util::ArrayAdd({5, 1}, {5, 2, 3}), (List{0, 3, 3}));
}

TEST(Util, WritesTimes)
{
    // 89999 seconds are one short of 25 hours. Days appear from 25 hours on, not from 24, so
    // "1d0h" is never written.
    EXPECT_EQ(Util::GetTimeStrDH_Or_HMS(89999), "24:59:59");
    EXPECT_EQ(Util::GetTimeStrDH_Or_HMS(90000), "1d1h");
    EXPECT_EQ(Util::GetTimeStrMS(-5), "00:00");
    EXPECT_EQ(Util::GetTimeStrHM(3725), "01h 02m");
    const DateTime date = DateTime::Of(2026, 3, 1, 12);
    EXPECT_EQ(Util::ParseStringToDateTime(Util::ParseDateTimeToString(date)), date);

    // Five seconds are added to each span, which shows where a format drops them: 27 hours give
    // "1d 3h", 2 hours give "02:00:05".
    const auto hours = [](double h) { return TimeSpan::Seconds(h * 3600 + 5); };
    EXPECT_EQ(StringHelper::GetTimeCountDownString(hours(24)), "1 day");
    EXPECT_EQ(StringHelper::GetTimeCountDownString(hours(27)), "1d 3h");
    EXPECT_EQ(StringHelper::GetTimeCountDownString(hours(2)), "02:00:05");
    EXPECT_EQ(StringHelper::GetTimeCountDownHideSescondString(hours(2)), "2h 0m");
    // Below a minute even the form that hides seconds shows them, as nothing else would be left to
    // count.
    EXPECT_EQ(StringHelper::GetTimeCountDownHideSescondString(hours(0)), "00:05");

    int64_t left = 0;
    bool isNew = false;
    StringHelper::GetTimeCountDownString(TimeSpan::Seconds(360010), left, isNew);
    // left carries the last second shown from call to call. 360010 to 360009 is a change and sets
    // isNew; the same value again clears it.
    EXPECT_EQ(StringHelper::GetTimeCountDownString(TimeSpan::Seconds(360009), left, isNew), "100:00:09");
    EXPECT_TRUE(isNew);
    StringHelper::GetTimeCountDownString(TimeSpan::Seconds(360009), left, isNew);
    EXPECT_FALSE(isNew);
}

TEST(Util, WritesChineseNumerals)
{
    // Only 1 to 999 have a numeral, the rest give an empty text. 10 and 15 start with the bare
    // ten, while 110 needs a one before it, and 105 needs a zero for the empty tens.
    const std::pair<int, const char*> cases[] = {
        {0, ""},       {7, "七"},         {10, "十"},        {15, "十五"},        {20, "二十"}, {99, "九十九"},
        {100, "一百"}, {105, "一百零五"}, {110, "一百一十"}, {999, "九百九十九"}, {1000, ""},
    };
    for (const auto& [number, text] : cases)
        EXPECT_EQ(StringHelper::GetChineseNumber(number), text);
}

TEST(Util, RandomRangesLeaveOutTheirUpperEnd)
{
    std::set<int> seen;
    // A hundred draws make it all but impossible to miss either value by chance.
    for (int i = 0; i < 100; ++i)
        seen.insert(GameRandom::Range(2, 4));
    EXPECT_EQ(seen, (std::set<int>{2, 3}));
}

TEST(FilterWord, FindsForbiddenWords)
{
    // The list holds full-width capitals, yet "aBaDge" is caught: width and case don't count, and
    // a word is found inside a longer one.
    const FilterWord filter("ＢＡＤ\n坏人\tfoo bar\r\n");
    const std::pair<const char*, bool> cases[] = {
        {"", true}, {"Rose", true}, {"aBaDge", false}, {"b a d", true}, {"坏x人", false}, {"Foo Bar", false},
    };
    // IsIllegal gives true when the text holds no forbidden word. A letter between the two Chinese
    // characters doesn't hide them, but spaces between Latin letters do.
    for (const auto& [text, isFine] : cases)
        EXPECT_EQ(filter.IsIllegal(text), isFine) << text;
    // One star for each character, not each byte: the Chinese word takes six bytes and gets two
    // stars.
    EXPECT_EQ(filter.ReplaceBadWord("a bad Bad 坏人", '*'), "a *** *** **");
}

TEST(ZipHelper, PacksAnyText)
{
    const std::string text = "Ünïcödé 坏人 " + std::string(1000, 'x');
    const std::string packed = ZipHelper::GZipCompressString(text);
    EXPECT_LT(packed.size(), 200u);
    EXPECT_EQ(ZipHelper::GZipDecompressString(packed), text);
    // Data that ends early throws instead of giving back the part that could be unpacked.
    EXPECT_THROW(ZipHelper::GZipDecompressString(packed.substr(0, 40)), GameError);
    EXPECT_EQ(MD5::GetDataMD5("abc"), "900150983CD24FB0D6963F7D28E17F72");
}

TEST(ConfigOperator, ReadsAKeyAndItsValueALine)
{
    ConfigOperator config;
    // The first value of a repeated key stays, so left is -12 and not 5. Comments, blank lines and
    // lines of three words are passed over, and a tab separates as well as a space.
    config.Read("// where folk may walk\r\nleft -12 // metres\r\n\r\nleft 5\na b c\nopen\tTRUE\n", true);
    EXPECT_EQ(config.GetIntValue("left"), -12);
    EXPECT_TRUE(config.GetBoolValue("open"));
    EXPECT_FALSE(config.Has("a"));
    // A key that is missing reads as 0, while one whose value is no number throws.
    EXPECT_EQ(config.GetFloatValue("a"), 0);
    EXPECT_THROW(config.GetIntValue("open"), GameError);
}

class PlaceholderTest : public StoreTest {
protected:
    PlaceholderTest()
    {
        m_assets.texts["English"] = R"({"LocalizationItems": [
            {"Key": "NameRichPrefix", "Value": "<b>"},
            {"Key": "Town", "Value": "Fernhill"},
            {"Key": "Welcome", "Value": "%user_name%, welcome to %Town%!"},
            {"Key": "Greeting", "Value": "Mayor: %Welcome%"},
            {"Key": "Loop", "Value": "again and %Loop%"}]})";
        // The table has to be among the assets before this call. Result is taken here so that each
        // test starts with its texts loaded.
        LocalizationManager::Load().Result();
    }

    Frame m_frame;
    TestAssets m_assets;
};

TEST_F(PlaceholderTest, AreFilledInOnePass)
{
    DB::SetString("DisplayName", "Rose");
    // Greeting pulls in Welcome, which pulls in the name and the town. The name's prefix comes
    // from the table, its closing tag from the code.
    EXPECT_EQ(Localization::Get("Greeting"), "Mayor: <b>Rose</color>, welcome to Fernhill!");
    // A text that names itself ends as the bare key instead of going round forever; a key without
    // a text does the same, and a lone percent sign stays.
    EXPECT_EQ(Localization::Get("Loop"), "again and Loop");
    EXPECT_EQ(Util::GetLocalizeReplaceKey("a %Missing% text"), "a Missing text");
    EXPECT_EQ(Util::GetLocalizeReplaceKey("50% off"), "50% off");
}

TEST_F(PlaceholderTest, TreatANameAsANameWhateverThePlayerTyped)
{
    DB::SetString("DisplayName", "%user_name%<size=900>");
    // The typed placeholder isn't filled in again, and a word joiner after the typed "<" keeps it
    // from being read as a tag. The markup around the name still works.
    EXPECT_EQ(Localization::Get("Welcome"), "<b>%user_name%<\u2060size=900></color>, welcome to Fernhill!");
}

} // namespace fernhill::tests
