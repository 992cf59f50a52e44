/*
 * Runs story script actions and skipped scenes in the game and checks what they leave behind in
 * the player's profile and the database. The tests drive StoryManager directly: they set its
 * replay and skip flags before a script starts, or skip a mission's scene while its dialogue is
 * open.
 */
#include "game/core/text/Localization.h"
#include "play/story/ScriptedGame.h"

namespace fernhill::tests {
namespace {

class FlowActions : public ScriptedGame {};

TEST_F(FlowActions, AGrantIsPaidOnceAlthoughItsScenePlaysAgainOrIsSkippedAfterwards)
{
    StoryManager& stories = *StoryManager::Instance;
    // Read once before the loop, so the three passes share one target: the first pays 5, and the
    // replay and the skip must add nothing for the same 'Gift'.
    const int diamonds = LocalUser::Current()->Diamond();
    for (const auto& [isAgain, isSkipped] : {std::pair(false, false), {true, false}, {false, true}}) {
        stories.isPlayedAgain = isAgain;
        stories.isSkipExcuting = isSkipped;
        const Ref<Script> script = Start({"{'action': 'FsmAddCoin', 'key': 'Gift', 'diamond': 5}"});
        // The limit turns a script that hangs into a failed check of its state.
        for (int moments = 0; script->StateName() != "End" && moments < 50; ++moments)
            player.PlayMoment();
        EXPECT_EQ(script->StateName(), "End");
        EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + 5);
    }
}

TEST_F(FlowActions, WhoSkipsASceneGetsItsHamper)
{
    player.JumpTo("14-4-1");
    player.Afford(player.Next());
    player.StartNext();
    game.RunUntil([] { return MapUIDialog::Instance && !MapUIDialog::Instance->IsClosed(); });
    game.Run(0.5);
    StoryManager::Instance->SkipCurrentStory();
    player.WaitUntilIdle();
    EXPECT_TRUE(DB::HasKey("FSMAddCoin_Hamper"));
}

TEST_F(FlowActions, ASkippedSceneLeavesTheParrotsNameToTheProfile)
{
    StoryManager::Instance->isSkipExcuting = true;
    const Ref<Script> script = Start({"{'action': 'FsmChangeName', 'role': 1}"});
    game.Run(0.5);
    EXPECT_EQ(script->StateName(), "End");
    EXPECT_TRUE(LocalUser::Current()->GiveParrotName());
    EXPECT_EQ(LocalUser::Current()->ParrotName(), Localization::Get("ParrotDefaultName"));
}

} // namespace
} // namespace fernhill::tests
