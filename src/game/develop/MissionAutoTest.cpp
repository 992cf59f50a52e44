/*
 * Drives the game through its missions by a loop of timers and looks at the screen. StartMission
 * checks the target and the price and shows the mission window, ExecuteMission starts the mission
 * from it, and OnUpdate then looks about once a second. While the town is busy, Answer deals with
 * the window on top; once it is idle, StartMission runs again. The flag m_inStory decides which
 * half is active: the timers lead while it is off, the looks while it is on.
 */
#include "game/develop/MissionAutoTest.h"

#include "game/city/windows/UIChangeBuilding.h"
#include "game/city/windows/UIChangeName.h"
#include "game/city/windows/UIMission.h"
#include "game/city/windows/UIRestaurantChangeName.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/debug/DeveloperAids.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/develop/DevPanels.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

// Seconds
constexpr float LookInterval = 1, Pause = 2, MissionShown = 4, BetweenBuildings = 20;

template <class T>
T* CurrentPop()
{
    return dynamic_cast<T*>(Windows().CurrentPop().Get());
}

// Nothing may be playing, no chapter may be owed, and no pop-up may be open but the mission
// window. That one is allowed because the test opens it itself and would otherwise wait for its
// own window.
bool IsTownIdle()
{
    return MapState::IsMapRunning() && !StoryManager::Instance->IsStoryMode() &&
           !PerformanceManager::Instance->HasPerformance() && MissionManager::Instance->OwedChapters().empty() &&
           (!Windows().CurrentPop() || CurrentPop<UIMission>());
}

// The player keeps a name already chosen; only a default one is replaced by "Tester". This case
// leaves the switch by break to reach the last line.
std::string NameFor(UIChangeName::NameType type)
{
    const LocalUser& user = *LocalUser::Current();
    switch (type) {
    case UIChangeName::NameType::Parrot: return user.ParrotName();
    case UIChangeName::NameType::Restaurant: return user.Restaurant5DoorName();
    case UIChangeName::NameType::Player: break;
    }
    return user.IsDefaultName() ? "Tester" : user.NickName();
}

} // namespace

Ref<MissionAutoTest> MissionAutoTest::Begin(int chapter, int majorProgress)
{
    if (!TestEnviroment::Instance)
        World::Current().AddRoot("TestEnviroment").Add<TestEnviroment>();
    // The test sits on the environment's node, so the environment has to exist first. The earlier
    // test is destroyed before the new one is added, which keeps two loops from answering the same
    // windows.
    Node& environment = TestEnviroment::Instance->GetNode();
    if (const Ref<MissionAutoTest> earlier = environment.Get<MissionAutoTest>())
        earlier->Destroy();

    MissionAutoTest& test = environment.Add<MissionAutoTest>();
    // The target must be set before AutoStart, since that calls StartMission, which compares
    // against it at once.
    test.testChapter = chapter;
    test.testMajorProgress = majorProgress;
    test.AutoStart();
    return test;
}

void MissionAutoTest::AutoStart()
{
    m_isRunning = true;
    TestEnviroment::Instance->SkipDialog = true;
    LocalUser::Current()->SetParrotName("TestParrot");
    StartMission();
}

void MissionAutoTest::Stop(std::string_view why)
{
    m_isRunning = false;
    TestEnviroment::Instance->SkipDialog = false;
    DevRowList::Tell(Format("Automatic test: {0}", why));
}

// The step belongs to the session, too: it is dropped when another save is adopted meanwhile.
void MissionAutoTest::After(float seconds, void (MissionAutoTest::*step)())
{
    // The callback holds a Ref and tests it, because the timer is bound to MissionManager and can
    // outlive this component, for example when Begin replaces the test.
    Timer::AddDelayFunc(seconds, {*MissionManager::Instance, [test = Ref(this), step] {
                                      if (test)
                                          (*test.*step)();
                                  }});
}

// ---- One mission

void MissionAutoTest::StartMission()
{
    // Each round allows one building choice and one restaurant name again.
    m_isAutoSelChangeBuilding = m_isAutoRestaurantChangeName = true;
    // In a busy town the method only hands over to OnUpdate, which calls it again after the town
    // has become idle. The flag is off on the way to Stop, so the looks end with the test.
    m_inStory = !IsTownIdle();
    if (m_inStory)
        return;

    const MissionManager& missions = *MissionManager::Instance;
    // The comparison covers chapter and major step together, and a result of zero already counts
    // as reached: the test halts on the target step and doesn't play it.
    if (MissionManager::CompareMissionProgress(missions.CurrentChapter(), missions.MajorProgress(), testChapter,
                                               testMajorProgress) >= 0)
        return Stop("the target is reached.");
    if (missions.CurrentMissions().empty())
        return Stop("no mission is left.");
    // With the debug switch on, missions are finished without materials, so the price doesn't
    // matter.
    if (!missions.m_bDebugFinishMissionNotUserMaterial && !MissionManager::CanPay(*missions.CurrentMissions().front()))
        return Stop("the next mission can't be paid.");

    if (!CurrentPop<UIMission>())
        UIMission::PopFirst();
    After(MissionShown, &MissionAutoTest::ExecuteMission);
}

void MissionAutoTest::ExecuteMission()
{
    if (UIMission* const window = CurrentPop<UIMission>())
        window->ExecuteMissionTestAuto();
    // The looks begin only after the pause, which gives the mission time to start. An immediate
    // look could still find the town idle and begin another round. The flag is set even when the
    // window was gone, so the loop goes on.
    Timer::AddDelayFunc(Pause, {*this, [this] { m_inStory = true; }});
}

void MissionAutoTest::OnUpdate()
{
    // Time also adds up while no look is due, so the first look after a mission's start needn't
    // wait a further second.
    m_time += GetWorld().Time().Delta();
    if (!m_inStory || m_time < LookInterval || !MapState::IsInitOver())
        return;
    m_time = 0;
    if (IsTownIdle()) {
        // Clearing the flag first keeps later looks from queuing StartMission a second time during
        // the pause.
        m_inStory = false;
        After(Pause, &MissionAutoTest::StartMission);
    } else if (const Ref<UIWindow> window = Windows().CurrentPop();
               window && window->State() == UIWindow::UIWindowState::Show) {
        Answer(*window);
    }
}

// ---- Windows on the way

void MissionAutoTest::Answer(UIWindow& window)
{
    // Looks come faster than the delayed choices, so exchange clears the permission as it reads
    // it. Further looks at the same window then do nothing instead of queuing another choice.
    if (CurrentPop<UIChangeBuilding>()) {
        if (std::exchange(m_isAutoSelChangeBuilding, false))
            After(Pause, &MissionAutoTest::SelBuilding);
    } else if (CurrentPop<UIRestaurantChangeName>()) {
        if (std::exchange(m_isAutoRestaurantChangeName, false))
            After(Pause, &MissionAutoTest::SelRestaurantName);
    } else if (UIChangeName* const naming = CurrentPop<UIChangeName>()) {
        FindComponent<TextField>(window.transform)->SetText(NameFor(naming->GetNameType()));
        naming->OnOk();
    } else if (!CurrentPop<UIMission>() && !CurrentPop<UIDevelop>() && !CurrentPop<UITest>()) {
        // The first look at a window stores it and sends the back key. If the next look finds the
        // same window on top, the stored reference matches and the window is closed directly.
        if (std::exchange(m_answered, Ref(&window)) == Ref(&window))
            Windows().ClosePop(); // it ignores the back key
        else
            window.TriggerBackKey(); // collects rewards and levels, and declines offers
    }
}

void MissionAutoTest::SelBuilding()
{
    if (UIChangeBuilding* const window = CurrentPop<UIChangeBuilding>()) {
        window->OnItemClick(0); // in a story it opens without a choice
        window->OnConfirm();
    }
    // The permission returns 20 seconds later whether or not the window was still there, so a
    // mission with several buildings gets a choice for each later window.
    Timer::AddDelayFunc(BetweenBuildings, {*this, [this] { m_isAutoSelChangeBuilding = true; }});
}

void MissionAutoTest::SelRestaurantName()
{
    if (UIRestaurantChangeName* const window = CurrentPop<UIRestaurantChangeName>())
        window->OnItemClick(0);
}

} // namespace fernhill
