/*
 * Plays tutorial lessons written as JSON through an FtueManager and compares what happened, and at
 * which update, with the expected text. Load builds a fresh manager over the given lessons, Update
 * moves the game and the manager on in steps of 0.125 s, and the Probe steps write into s_heard
 * what they begin, release and undo. The manager's completion event adds the end to the same text,
 * so one string shows the order of it all.
 */
#include "support/StoreTest.h"
#include "support/TestGame.h"
#include "tutorial/Install.h"
#include "tutorial/steps/FlowSteps.h"
#include "ui/windows/UIWindowManager.h"

namespace fernhill::tests {
namespace {

// The probes are made from JSON and cannot be handed the fixture, so they share this text and the
// update count through the file; Load resets both.
std::string s_heard;
int s_update = 0;

// Notes when it runs, takes something, and then does as it is told.
struct Probe final : ftue::FtueStep {
    std::string then;

    void Begin() override
    {
        s_heard += Format("step@{0} ", s_update);
        // Held under the same name by each probe, so a lesson of three probes still shows a single
        // release, at its end.
        Run().Hold("thing", [] { s_heard += "released "; });
        Run().UndoOnAbort("change", [] { s_heard += "undone "; });
        if (then == "throw")
            throw GameError("broken");
        if (then == "abort")
            Run().Abort("impossible");
        if (then == "continue")
            Continue();
    }
    DESCRIBED(Probe, FtueStep, then)
};

struct Broken final : IFtueTrigger {
    bool Validate() override { throw GameError("broken"); }
    DESCRIBED(Broken, void)
};

class FtueManagerTest : public StoreTest {
protected:
    static constexpr const char* Always = R"({"$type": "Sys_IsState", "StateName": "TestStart"})";

    FtueManagerTest()
    {
        run.RunUntilComplete();
        InstallTutorialEngine();
        RegisterKinds<IFtueBehaviour, Probe>();
        RegisterKinds<IFtueTrigger, Broken>();
        Log::SetSink(
            [this](LogLevel level, std::string_view, std::string_view) { errors += level == LogLevel::Error; });
    }
    // The sink points at this fixture, so it has to go before the members do.
    ~FtueManagerTest() override { Log::SetSink(nullptr); }

    static std::string Lesson(int id, const std::string& triggers, const std::string& steps)
    {
        return R"({"id": )" + ToText(id) + R"(, "Triggers": [)" + triggers + R"(], "Behaviours": [)" + steps + "]}";
    }
    static std::string Step(const std::string& then)
    {
        return R"({"$type": "Probe", "timeOut": 1, "then": ")" + then + "\"}";
    }

    void Load(const std::string& lessons)
    {
        // The old manager ends first. Its end may still write to s_heard, which is therefore
        // cleared only further down, after the new manager is ready.
        manager.reset();
        auto table = std::make_unique<FtueSettingData>();
        ReadJson(R"({"ftueSettings": [{"Ftues": [)" + lessons + "]}]}", *table);
        FtueSettingData::SetInstance(std::move(table));
        manager.emplace().LoadData(run->GetInput());
        manager->OnFtueCanStart = [] { return true; };
        manager->OnFtueComplete.Add([] { s_heard += Format("end@{0} ", s_update); });
        s_heard.clear();
        s_update = errors = 0;
    }
    void Update(int count)
    {
        for (; count > 0; --count, ++s_update) {
            run->Step(0.125);
            manager->Update();
        }
    }

    TestGame game;
    TestRun run{game};
    std::optional<FtueManager> manager;
    int errors = 0;
};

TEST_F(FtueManagerTest, EveryEndGivesBackWhatTheStepsTook)
{
    const std::string goesOn = Step("continue");
    // A probe that neither continues nor fails is ended by its time-out: 1 s is eight updates, so
    // a step begun at 2 is over by 11. The undo is heard only when a lesson is cut short, and
    // before the release; the steps after it are not begun. Only the exception counts as an error,
    // an abort does not.
    const struct {
        std::string steps, heard;
        int errors = 0;
    } cases[] = {
        {goesOn + "," + goesOn + "," + goesOn, "step@2 step@4 step@6 released end@7 "},
        {"null," + goesOn + ",null", "step@2 released end@3 "},
        {Step("wait") + "," + goesOn, "step@2 undone released end@11 "},
        {Step("abort") + "," + goesOn, "step@2 undone released end@2 "},
        {goesOn + "," + Step("throw") + "," + goesOn, "step@2 step@4 undone released end@4 ", 1},
    };
    // Each case needs its own id, because a finished lesson is remembered across managers and
    // would not start again.
    for (int id = 0; const auto& one : cases) {
        Load(Lesson(++id, Always, one.steps));
        Update(20);
        EXPECT_EQ(s_heard, one.heard);
        EXPECT_EQ(errors, one.errors) << one.heard;
    }

    Load(Lesson(9, Always, Step("wait")));
    Update(3);
    // Destroying the manager gives everything back too, but the completion event stays silent.
    manager.reset(); // another save is adopted
    EXPECT_EQ(s_heard, "step@2 undone released ");
}

TEST_F(FtueManagerTest, TheFirstLessonThatCanStartRunsOnceAndIsSavedAsFinishedFromItsStart)
{
    const std::string steps = Step("wait");
    const std::string lessons = Lesson(1, "", steps) + "," + Lesson(2, std::string(Always) + ",null", steps) + "," +
                                Lesson(3, R"({"$type": "Broken"})", steps) + "," + Lesson(4, Always, "") + "," +
                                Lesson(5, R"({"$type": "Sys_AfterLogicPoint", "LogicPointName": "Later"})", steps) +
                                "," + Lesson(6, Always, steps);
    // Starts as true so that the test fails if no save happens at all.
    bool savedWhileRunning = true;
    Load(lessons);
    game.onSave = [&] { savedWhileRunning = manager->IsRunning(); };
    Update(1);
    EXPECT_FALSE(savedWhileRunning);
    // Lessons 1 to 4 are passed over for having no trigger, a null trigger, a throwing trigger and
    // no steps, and 5 waits for its logic point.
    EXPECT_EQ(manager->getCurrentFtue()->id, 6);
    Update(30);
    // The broken trigger is reported once, not at each of the 31 updates.
    EXPECT_EQ(errors, 1);

    Load(lessons);
    Update(1);
    EXPECT_FALSE(manager->IsRunning());
    manager->Restart(6);
    // Lesson 6 was the only finished one, so taking it back removes the whole list.
    EXPECT_FALSE(DB::HasKey("FtueFinishedList"));
    manager->PassLogicPoint("Later");
    Update(1);
    // Both 5 and 6 could start now, and the earlier in the table wins.
    EXPECT_EQ(manager->getCurrentFtue()->id, 5);
}

TEST_F(FtueManagerTest, ARestedLessonLeavesTimeToPlayAfterTheLastOne)
{
    const std::string rested = R"({"$type": "Sys_Rested", "seconds": 5})";
    Load(Lesson(1, rested, Step("continue")) + "," + Lesson(2, rested, Step("continue")));
    Update(38); // 4.75 s, and the first lesson took some of it
    EXPECT_TRUE(manager->IsFinishedFTUE(1));
    EXPECT_FALSE(manager->IsFinishedFTUE(2));
    // One more second makes 5.75 s, enough for the five seconds of rest. The first lesson had
    // nothing to rest from and began without them.
    Update(8);
    EXPECT_TRUE(manager->IsFinishedFTUE(2));
}

TEST_F(FtueManagerTest, TheWindowLockOpensAfterATimeOut)
{
    Load(Lesson(1, Always, R"({"$type": "Sys_SetWindowUserActionState", "lockAction": true},)" + Step("wait")));
    Update(5);
    EXPECT_TRUE(UIWindowManager::EventLock());
    // No step opens the lock again; the end of the lesson does it when the second step runs out of
    // time.
    Update(20);
    EXPECT_FALSE(UIWindowManager::EventLock());
}

} // namespace
} // namespace fernhill::tests
