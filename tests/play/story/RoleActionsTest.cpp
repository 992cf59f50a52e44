/*
 * Runs single script actions on one character and checks how long they take, what they change and
 * what they clean up. The fixture clears the map of other scripts and places Marlo by an action of
 * its own; small helpers then build the action texts, which Start turns into a running script. A
 * script counts as done when its state is "End". Within a test the cases share one Marlo, so a
 * case often starts from the pose, place or item that the one before it left.
 */
#include "bundles/GameBundleManager.h"
#include "game/city/people/RoleController3D.h"
#include "game/city/people/RoleMover.h"
#include "game/city/routing/MapRoutingManager.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/story/runtime/ScriptVariables.h"
#include "play/story/ScriptedGame.h"

namespace fernhill::tests {
namespace {

// Marlo stands alone on the bus road of Mill Lane.
class RoleActions : public ScriptedGame {
protected:
    // Running scripts are destroyed first, so that none of them can move Marlo while a test does.
    RoleActions()
    {
        MapGlobal::DestoryAllFsm();
        PeopleHub::Instance->SetRoleIdle();
        Start({"{'action': 'RolePosition', 'roleObject': '$MainRole', 'pos': " + OnRoad(0) + "}"});
        game.Run(0.5);
    }

    // Gives the position as text for a script. The point is taken at x + 10 and fitted to the
    // routing grid, so OnRoad(-200) lies near -190 and not exactly there; checks of a place need
    // some tolerance.
    static std::string OnRoad(float x)
    {
        const Vec2 point = MapRoutingManager::Instance->TrimPosition(MapRoutingManager::GetGridPos({x + 10, -1070}));
        return Format("[{0}, {1}]", point.x, point.y);
    }

    // The comma is added only when there are fields: Do("RoleStopMove") gives {'action':
    // 'RoleStopMove', 'roleObject': '$MainRole'}.
    static std::string Do(const std::string& action, const std::string& fields = "")
    {
        return "{'action': '" + action + "', 'roleObject': '$MainRole'" + (fields.empty() ? "" : ", ") + fields + "}";
    }

    static std::string Walk(const std::string& action, float x)
    {
        return Do(action, "'speed': 2, 'isRouting': true, 'target': " + OnRoad(x));
    }
    static RoleController3D& Marlo() { return *MapGlobal::Roles.at("MainRole"); }

    void RunToEnd(const Ref<Script>& script)
    {
        game.RunUntil([&] { return script->StateName() == "End"; });
    }
};

TEST_F(RoleActions, WalksSetTheirSpeedAndPutItBack)
{
    // Columns are the action, the mover's speed on the way and the speed afterwards. With 'speed'
    // 2 the first three walk at 2.4 and return to 1, while RoleMove2D takes the 2 as it is and
    // leaves it set.
    const std::tuple<const char*, float, float> cases[] = {
        {"RoleMove", 2.4f, 1}, {"BeeMove", 2.4f, 1}, {"CarMove", 2.4f, 1}, {"RoleMove2D", 2, 2}};
    const std::set<std::string> moveClip{"RoleMove", "CarMove"};
    float x = 0;
    for (const auto& [action, during, after] : cases) {
        // The target alternates between -200 and 0, so there is a way to go in each round. The
        // first Walk assigns x and the second reads it, which is sound because a braced list is
        // evaluated from left to right.
        const Ref<Script> script = Start({Walk(action, x = -200 - x), Walk(action, x)}); // the second is there already
        game.RunUntil([] { return Marlo().IsMoving(); });
        EXPECT_FLOAT_EQ(Marlo().GetMover().SPEED, during) << action;
        // BeeMove and RoleMove2D move Marlo while he stays in the idle state; the other two change
        // it.
        EXPECT_EQ(Marlo().IsAnimState("idle"), !moveClip.contains(action)) << action;
        RunToEnd(script);
        EXPECT_EQ(Marlo().GetMover().SPEED, after) << action;
        EXPECT_NEAR(Marlo().GetNode().Position().x, x + 10, 12) << action;
    }
}

TEST_F(RoleActions, AWalkThatIsCutShortEndsAndLeavesNoLock)
{
    // Four ways to end a walk from outside: another walk, a direct call, a stop action, and the
    // loss of the script itself.
    const std::function<void(Script&)> cuts[] = {
        [](Script&) { Start({Walk("RoleMove", 60)}); },
        [](Script&) { Marlo().SetIdleFast(); },
        [](Script&) { Start({Do("RoleStopMove")}); },
        [](Script& script) { script.GetNode().Destroy(); },
    };
    for (const auto& cut : cuts) {
        for (const bool isUnderWay : {false, true}) {
            // Picks a target on the other side of 0 from where the last round left Marlo, so that
            // he does not arrive at once.
            const Ref<Script> script = Start({Walk("RoleMove", Marlo().GetNode().Position().x > 0 ? -300 : 150)});
            // Cuts the walk either once Marlo is moving or a mere 0.05 seconds after the start,
            // whether or not he has set off.
            isUnderWay ? game.RunUntil([] { return Marlo().IsMoving(); }) : game.Run(0.05);
            cut(*script);
            game.Run(0.1);
            // After the last cut the script is gone and its reference tests as false, so that is
            // asked before its state. The positions locked for routing must be free again too, or
            // they would stay taken for other walkers.
            game.RunUntil([&] {
                return (!script || script->StateName() == "End") && !Marlo().IsMoving() &&
                       MapRoutingManager::Instance->LockPositions().empty();
            });
            game.Run(0.5);
            EXPECT_TRUE(Marlo().IsAnimState("idle"));
            EXPECT_EQ(Marlo().GetMover().SPEED, 1);
        }
    }
}

TEST_F(RoleActions, EachEndsAfterItsOwnTime)
{
    struct Case {
        std::string action;
        double atLeast, atMost; // seconds
    };
    // The order matters. RoleLoadItem hands over the cup that the first RoleDestroyItem takes 0.5
    // seconds to hide; the second finds none and ends at once. In the same way Baker is hidden for
    // the first RoleSetPosition and already visible for the second.
    const Case cases[] = {
        {"{'action': 'RoleAnimationMainRole', 'anim': 9}", 1.45, 1.65}, // "talk"
        {Do("RoleAnimationIdle", "'crossFade': true, 'crossFadeTime': 0.5"), 0.5, 1.2},
        {Do("RoleAnimationOnce", "'anim': 'celebrate'"), 0.8, 3},
        {Do("RoleAnimationOnce", "'anim': 'celebrate', 'manualFinishTime': 0.3"), 0.3, 0.45},
        {Do("RoleWaitIdle"), 0.3, 3},
        {Do("RoleAnimationOnce", "'anim': 'laugh', 'finishImmediately': true"), 0.1, 0.2},
        {Do("RoleLoadItem", "'item': 'cup', 'visibleTime': 1"), 1, 1.2},
        {"{'action': 'RoleDestroyItem', 'role': '$MainRole', 'hideTime': 0.5}", 0.5, 0.7},
        {"{'action': 'RoleDestroyItem', 'role': '$MainRole', 'hideTime': 0.5}", 0, 0.06},
        {"{'action': 'RoleSetPosition', 'role': 'Baker', 'pos': " + OnRoad(99) + "}", 0.1, 0.11}, // she was hidden
        {"{'action': 'RoleSetPosition', 'role': 'Baker', 'pos': " + OnRoad(99) + "}", 0, 0.06},
    };
    for (const auto& [action, atLeast, atMost] : cases) {
        const Ref<Script> script = Start({action});
        double seconds = 0;
        // Time is counted in steps of 0.05, so an end between two steps is seen at the later one;
        // after 5 seconds the case is given up.
        for (; script->StateName() != "End" && seconds < 5; seconds += 0.05)
            game.Run(0.05);
        // The 0.001 makes up for rounding: ten steps of 0.05 add up to slightly less than 0.5.
        EXPECT_TRUE(seconds >= atLeast - 0.001 && seconds <= atMost) << action << ": " << seconds;
    }
}

TEST_F(RoleActions, PosesPlacesAndLooksTakeEffect)
{
    const auto picture = [] { return Marlo().GetNode().FindDeep("RenderTarget")->Get<SpriteRenderer>(); };
    // Compares with Marlo's current depth, since that may differ from place to place.
    const auto isInFront = [&](int by) { return picture()->SortingOrder() == Marlo().depth + by; };
    // Rows build on each other: the fixed depth of 7 must outlast a walk, and the RoleStaticDepth
    // without fields after it ends that. RoleActive hides Marlo, and RolePosition2D must then move
    // him without showing him.
    const std::pair<std::string, std::function<bool()>> cases[] = {
        {Do("RoleAnimationIdle", "'anim': 'sit'"), [] { return Marlo().IsAnimState("sit"); }},
        {Do("RoleAnimationIdleToCustom"), [] { return Marlo().IsAnimState("idle"); }},
        {Do("RoleAnimationIdle", "'anim': 'sit', 'crossFade': true, 'crossFadeTime': 0.2") + "," +
             Do("RoleWaitIdle", "'idleState': 'sit'"),
         [] { return Marlo().IsAnimState("sit"); }},
        {Do("RoleDepthChange", "'change': 40"), [&] { return isInFront(40); }},
        {Do("RoleStaticDepth", "'isStatic': true, 'depth': 7") + "," + Walk("RoleMove", 60),
         [&] { return picture()->SortingOrder() == 7; }},
        {Do("RoleStaticDepth"), [&] { return Marlo().depth > 1000 && isInFront(0); }},
        {Do("RoleEnableShadow", "'visible': false"), [] { return !Marlo().GetNode().FindDeep("Shadow")->IsActive(); }},
        {Do("RoleActive", "'active': false"), [] { return !Marlo().GetVisible(); }},
        {Do("RolePosition2D", "'pos': " + OnRoad(-200)),
         [] { return !Marlo().GetVisible() && Marlo().GetNode().Position().x < -150; }},
    };
    for (const auto& [action, holds] : cases) {
        RunToEnd(Start({action}));
        EXPECT_TRUE(holds()) << action;
    }
}

TEST_F(RoleActions, ASpotIsTakenWhileSomebodyStandsOnItOrWalksToIt)
{
    // If the spot is taken, the 'finished' event ends the script; otherwise it goes on to a wait
    // of 99 seconds. After 0.1 seconds the state therefore tells the two apart.
    const auto isTaken = [&](float x) {
        const Ref<Script> script = Start({"{'action': 'RoleIfAtPosition', 'isTrue': 'finished', 'posList': [" +
                                          OnRoad(x) + "]}, {'action': 'Wait', 'time': 99}"});
        game.Run(0.1);
        return script->StateName() == "End";
    };
    EXPECT_TRUE(isTaken(0));
    EXPECT_FALSE(isTaken(-300));
    Start({Walk("RoleMove", -300)});
    // So soon after the start Marlo is still far from the spot, so it is his target that makes it
    // count as taken.
    game.Run(0.05);
    EXPECT_TRUE(isTaken(-300));
}

TEST_F(RoleActions, CarsAndEffectsAreMadeAndHandedToTheScript)
{
    // Scripts store results in these global variables under the name after the $, which is how the
    // test gets hold of the new nodes.
    ScriptVariables& variables = ScriptVariables::Global();
    RunToEnd(Start({"{'action': 'LoadCar', 'name': 'Car1', 'index': 3, 'storeResult': '$Car'}"}));
    const Ref<Node> car = variables.Get<Ref<Node>>("Car");
    ASSERT_TRUE(car);
    EXPECT_FALSE(car->IsActive());

    variables.Set("Fish", GameBundleManager::GetPrefab("lantern"));
    RunToEnd(Start({Do("RoleLoadEffect", "'prefab': '$Fish', 'storeResult': '$Robot'")}));
    const Ref<Node> effect = variables.Get<Ref<Node>>("Robot");
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->GetInParents<Role3DRenderSpace>(), Marlo().role3DRenderSpace);
    // The effect hangs in Marlo's render space but must not be counted among the items he holds.
    EXPECT_EQ(Marlo().role3DRenderSpace->ItemCount(), 0u);
}

TEST_F(RoleActions, WhatIsMissingIsLoggedAndTheScriptGoesOn)
{
    std::string errors;
    Log::SetSink([&](LogLevel level, auto, std::string_view text) { errors += level == LogLevel::Error ? text : ""; });
    // Reaching "End" shows that none of the four failing actions stopped the script.
    RunToEnd(Start(
        {"{'action': 'RoleMove', 'roleObject': '$Pilot'}", "{'action': 'RoleAnimationOnce', 'roleObject': '$Pilot'}",
         Do("RoleAnimationOnce", "'anim': 'juggle'"), Do("RoleLoadItem", "'item': 'anvil', 'visibleTime': 1")}));
    // The sink holds a reference to the local errors, so it must be removed before this function
    // returns.
    Log::SetSink(nullptr);
    for (const char* told :
         {"RoleMove roleObject is null, Pilot,Test", "角色GameObject错误Pilot,Test", "juggle", "anvil"})
        EXPECT_NE(errors.find(told), errors.npos) << told;
}

} // namespace
} // namespace fernhill::tests
