/*
 * Checks that a purchase user loses that standing after some days, counted across the change of
 * the year.
 */
#include "game/core/player/GlobalVars.h"

#include "engine/base/time/Frame.h"
#include "framework/app/GameApp.h"
#include "game/core/app/GameHubs.h"
#include "support/StoreTest.h"

namespace fernhill::tests {

using GlobalVarsTest = StoreTest;

TEST_F(GlobalVarsTest, WhoBuysNothingForSomeDaysIsNoPayerAlsoAtTheTurnOfTheYear)
{
    Frame frame;
    GameHubs hubs;
    const auto check = [&](DateTime day) {
        frame.Time().UseVirtualTime(day);
        GlobalVars::PurchaseCheck();
        return GlobalVars::IsPurchaseUser();
    };
    GameApp::installState = GameApp::InstallState::Install;
    EXPECT_TRUE(check(DateTime::Of(2025, 12, 30)));
    GameApp::installState = GameApp::InstallState::Normal;
    // Two days after 30 December still count, three don't. The day of the year falls from 364 to 1
    // in between, so comparing only that number would go wrong.
    EXPECT_TRUE(check(DateTime::Of(2026, 1, 1)));
    EXPECT_FALSE(check(DateTime::Of(2026, 1, 2)));
}

} // namespace fernhill::tests
