#include "life/PlannedPlayer.h"
#include "ui/windows/UIWindowTypes.h"

#include <iostream>

namespace fernhill::tests {
namespace {

// Windows that a life meets too seldom to wait for.
class RareWindows : public testing::Test {
protected:
    Life life{1, 121, SaveOf(120)};
    PlannedPlayer player{life};
};

TEST_F(RareWindows, WhoComesBackAfterWeeksGetsAGift)
{
    life.game.RunToMap();
    life.Leave(TimeSpan::Days(20));
    player.Sit(12);
    life.ExpectSeen({"UIReturnGift"});
    life.CheckBalances();
}

// ---- What nobody has opened

// No code opens these; they belong to phones, or to features that the content has switched off.
constexpr std::string_view WithoutOpener[] = {
    "UIBattlePassTicket",     "UIDialog",          "UIGameNotice", "UIIOSGoToTracking",
    "UILittleGameEnergyGift", "UIMaxContainer",    "UIMergeLevel", "UINewChain",
    "UINoviceGift",           "UIPinataEventOver", "UIPinataHelp", "UIPrivacyPolicy",
    "UIRestaurantChangeName"};

// After whole lives: README.md tells how to play them.
class UnseenWindows : public testing::Environment {
public:
    void TearDown() override
    {
        constexpr size_t SeenInWholeLives = 100;
        if (Life::seenWindows.size() < SeenInWholeLives)
            return;
        std::cout << "Windows that nobody has opened:";
        for (const UIWindowTypes::Type& type : UIWindowTypes::All()) {
            if (!Life::seenWindows.contains(type.name) && std::ranges::count(WithoutOpener, type.name) == 0)
                std::cout << " " << type.name;
        }
        std::cout << "\n";
        for (const std::string_view name : WithoutOpener)
            EXPECT_FALSE(Life::seenWindows.contains(std::string(name))) << name << " has an opener now";
    }
};

const testing::Environment* const s_unseenWindows = testing::AddGlobalTestEnvironment(new UnseenWindows);

} // namespace
} // namespace fernhill::tests
