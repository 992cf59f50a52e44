/*
 * Starts the automatic mission test from its develop panel, lets it play until it stops by itself
 * and checks where and why it stopped.
 */
#include "play/develop/DevelopGame.h"

#include "game/core/debug/DeveloperAids.h"
#include "game/develop/MissionAutoTest.h"

namespace fernhill::tests {

namespace {

// Each turn plays about a second, five waits of 0.2. The count starts again when the progress
// changes, so the limit is on 300 seconds without progress, not on the whole run. A failed ASSERT
// leaves only this function; the caller's checks still run.
void RunToTheEnd(DevelopGame& dev)
{
    constexpr int LongestMission = 300; // seconds
    const Ref<MissionAutoTest> test = TestEnviroment::Instance->GetNode().Get<MissionAutoTest>();
    const auto progress = [] {
        return std::pair(LocalUser::Current()->MissionProgress(), LocalUser::Current()->MissionFinished());
    };
    for (int waited = 0; test->IsRunning(); ++waited) {
        const auto before = progress();
        for (int i = 0; i < 5; ++i)
            dev.player.Wait(0.2);
        if (progress() != before)
            waited = 0;
        ASSERT_LT(waited, LongestMission) << before.first << " " << MissionPlayer::OpenWindow();
    }
}

} // namespace

TEST(AutomaticMissions, PlayFromTheFirstChapterToTheTarget)
{
    const auto [chapter, step] = std::getenv("FERNHILL_LONG_TESTS") ? std::pair(3, 1) : std::pair(40, 4);
    DevelopGame dev;
    ASSERT_EQ(MissionManager::Instance->CurrentChapter(), 40);
    dev.Press("ToggleNoUseMaterial");
    dev.Press("MissionTestAutoBtn", {ToText(chapter), ToText(step)});
    RunToTheEnd(dev);
    // Progress holds chapter and step in one number: chapter 40, step 4 is 40004.
    EXPECT_EQ(LocalUser::Current()->MissionProgress(), chapter * 1000 + step);
    EXPECT_NO_THROW(dev.player.WaitUntilIdle()); // an advert may follow a story
}

TEST(AutomaticMissions, StopAtAMissionThatCannotBePaid)
{
    DevelopGame dev;
    // ToggleNoUseMaterial is left alone here, unlike above, so missions have to be paid.
    dev.Press("ButtonClearStar");
    dev.Press("MissionTestAutoBtn", {"3", "1"});
    RunToTheEnd(dev);
    EXPECT_EQ(DevelopGame::Tip(), "Automatic test: the next mission can't be paid.");
    // The shared flag must be off after an early stop too.
    EXPECT_FALSE(TestEnviroment::Instance->SkipDialog);
}

} // namespace fernhill::tests
