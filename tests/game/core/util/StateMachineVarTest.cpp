/*
 * Checks that behaviours read from an animator plan set the animator's parameters when a state is
 * entered or left.
 */
#include "game/core/util/StateMachineVar.h"

#include "engine/scene/Install.h"
#include "engine/scene/SceneTest.h"
#include "game/core/Install.h"

namespace fernhill::tests {

namespace {

using StateMachineVarTest = SceneTest;

TEST_F(StateMachineVarTest, StatesChangeTheirAnimatorsParameters)
{
    InstallScene();
    InstallCore();
    Animator& animator = world.AddRoot("Folk").Add<Animator>();
    // State 0 acts on entering and state 1 on leaving: the first step into Idle sets entered to 7
    // but keeps left false, and left turns true only after Walk has taken over.
    const auto plan = FromRecordJson<AnimatorPlan>(R"({"name": "Folk", "layers": [{"states": [
        {"name": "Idle", "behaviours": [
            {"$type": "StateMachineSetBool", "state": 1, "varName": "left", "var": true},
            {"$type": "StateMachineSetInt", "state": 0, "varName": "entered", "var": 7}]},
        {"name": "Walk"}]}]})");
    animator.SetPlan(std::make_shared<AnimatorPlan>(*plan));
    Step();
    EXPECT_FALSE(animator.GetBool("left"));
    EXPECT_EQ(animator.GetInt("entered"), 7);
    animator.Play("Walk");
    Step();
    EXPECT_TRUE(animator.GetBool("left"));
}

} // namespace
} // namespace fernhill::tests
