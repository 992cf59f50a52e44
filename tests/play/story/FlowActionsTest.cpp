#include "play/story/ScriptedGame.h"

namespace fernhill::tests {
namespace {

class FlowActions : public ScriptedGame {};

TEST_F(FlowActions, AGrantIsPaidOnceAlthoughItsScenePlaysAgain)
{
    const int diamonds = LocalUser::Current()->Diamond();
    for (const bool isAgain : {false, true}) {
        StoryManager::Instance->isPlayedAgain = isAgain;
        const Ref<Script> script = Start({"{'action': 'FsmAddCoin', 'key': 'Gift', 'diamond': 5}"});
        for (int moments = 0; script->StateName() != "End" && moments < 50; ++moments)
            player.PlayMoment();
        EXPECT_EQ(script->StateName(), "End");
        EXPECT_EQ(LocalUser::Current()->Diamond(), diamonds + 5);
    }
}

} // namespace
} // namespace fernhill::tests
