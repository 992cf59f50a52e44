#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

class UIWindow;

// Plays missions through the real windows up to a chapter and major step, without dialogues. It pays as a player does,
// and stops with a tip at the target or at a mission that it can't pay.
class MissionAutoTest final : public Component {
public:
    MissionAutoTest() : Component(Updates) {}

    // On the TestEnviroment, which is made when there is none. An earlier test ends.
    static Ref<MissionAutoTest> Begin(int chapter, int majorProgress);

    void AutoStart();
    bool IsRunning() const { return m_isRunning; }

    int testChapter = 0, testMajorProgress = 0;

private:
    COMPONENT(MissionAutoTest, Component, testChapter, testMajorProgress)
    void OnUpdate() override;

    void StartMission();
    void ExecuteMission();
    void Answer(UIWindow& window);
    void SelBuilding();
    void SelRestaurantName();
    void Stop(std::string_view why);
    void After(float seconds, void (MissionAutoTest::*step)());

    bool m_isRunning = false;
    bool m_inStory = false; // a mission was started, and its story or rewards may still be on
    bool m_isAutoSelChangeBuilding = false, m_isAutoRestaurantChangeName = false;
    float m_time = 0;         // since the last look at the windows
    Ref<UIWindow> m_answered; // the last one that was sent the back key
};

} // namespace fernhill
