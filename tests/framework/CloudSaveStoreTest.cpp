/*
 * Checks that a guard refuses uploads from versions below its appVer and, once serverSaveWon is
 * set, even from a higher one.
 */
#include "framework/CloudSaveStore.h"

#include <gtest/gtest.h>

using fernhill::CloudSaveGuard;

TEST(CloudSaveGuard, KeepsASaveThatIsAheadOfThisGame)
{
    EXPECT_TRUE(CloudSaveGuard().AllowsUpload(104));
    EXPECT_FALSE((CloudSaveGuard{.appVer = 105}).AllowsUpload(104));
    EXPECT_TRUE((CloudSaveGuard{.appVer = 105}).AllowsUpload(105));
    EXPECT_FALSE((CloudSaveGuard{.appVer = 105, .serverSaveWon = true}).AllowsUpload(106));
}
