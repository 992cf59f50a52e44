/*
 * Checks that a town key survives careless typing, that a mistyped one is refused, and that the
 * social id derived from a key stays fixed.
 */
#include "cloud/social/TownKey.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

TEST(TownKey, ForgivesCaseDashesAndLookAlikes)
{
    const TownKey key = TownKey::Make();
    // Turns the dashes into spaces, each 0 into O and each 1 into L, then lowers the case and adds
    // a leading space.
    const std::string sloppy = " " + ToLower(Replace(Replace(Replace(key.ToText(), "-", " "), "0", "O"), "1", "L"));
    ASSERT_TRUE(TownKey::Parse(sloppy)) << sloppy;
    EXPECT_EQ(TownKey::Parse(sloppy)->SocialId(), key.SocialId());
    EXPECT_NE(TownKey::Make().SocialId(), key.SocialId());
}

TEST(TownKey, RefusesEveryWrongMissingOrSwappedLetter)
{
    const std::string key = Replace(TownKey::Make().ToText(), "-", "");
    ASSERT_EQ(key.size(), 20u);
    for (size_t i = 0; i < key.size(); ++i) {
        std::vector<std::string> typos = {std::string(key).erase(i, 1), std::string(key).insert(i, "7")};
        // One of these letters is the right one, so the unchanged key is among the candidates and
        // must still parse. Swapping two equal neighbours gives it too, hence the comparison with
        // the key below.
        for (const char letter : std::string_view("0123456789ABCDEFGHJKMNPQRSTUVWXYZ!"))
            typos.emplace_back(key)[i] = letter;
        if (std::string swapped = key; i + 3 < key.size()) {
            std::swap(swapped[i], swapped[i + 1]);
            typos.push_back(swapped);
        }
        for (const std::string& typo : typos)
            EXPECT_EQ(TownKey::Parse(typo).has_value(), typo == key) << typo;
    }
    EXPECT_FALSE(TownKey::Parse(""));
}

// Accounts on a server hang on this.
TEST(TownKey, TheSocialIdOfAKeyNeverChanges)
{
    EXPECT_EQ(TownKey::Parse("10000-00000-00000-00002").value().SocialId(),
              "6fd150254a83c8b3558ec0c0005f141866ffdca5bf235add0480041a3aa32c1c");
}

} // namespace fernhill::tests
