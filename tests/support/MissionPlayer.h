#pragma once

#include "engine/base/tasks/WorkerPool.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/map/HudManager.h"
#include "game/story/StoryManager.h"
#include "game/story/dialogue/MapUIDialog.h"
#include "support/Customer.h"

#include <thread>

namespace fernhill::tests {

// Plays the town's missions by touch.
class MissionPlayer {
public:
    using Mission = MissionManager::Mission;
    static constexpr int ChosenVariant = 2;

    explicit MissionPlayer(Game& game) : m_game(game) {}

    // Restarts the game at this step.
    void JumpTo(int chapter, int step)
    {
        m_game.RunToMap();
        MissionManager::Instance->SetDataTest(chapter, step);
        m_game.Restart();
        m_game.RunToMap();
    }
    // The same for the mission of a scene, "5-3-2".
    void JumpTo(const std::string& scene)
    {
        const std::vector<std::string> numbers = Split(scene, '-');
        JumpTo(std::stoi(numbers.at(0)), std::stoi(numbers.at(1)));
        while (MissionManager::MissionKey(Next().chapter, Next().id) != scene)
            MissionManager::Instance->FinishMission(Next());
    }

    static const Mission& Next() { return *MissionManager::Instance->CurrentMissions().at(0); }

    static void Afford(const Mission& mission)
    {
        LocalUser::Current()->AddStar(mission.star, "Test", true);
        for (const MergeReward& need : mission.needs)
            MaterialItemManager::Instance->AddMaterial(need.mergeId / 100, need.mergeId % 100, need.count);
    }

    // From the HUD to the window of a current mission.
    void Open(int index = 0)
    {
        int tries = 0;
        do { // a queued offer or announcement may take the tap
            WaitUntilIdle();
            Tap("UIHud/m_buttonMission");
        } while (!OpenWindow().starts_with("UIMission") && ++tries < 5);
        if (OpenWindow() != "UIMissionList")
            return;
        FindComponent<Button>(FindComponent<RecyclingList>(Windows().CurrentPop()->transform)->VisibleCell(index))
            ->Click();
        m_game.Run(0.5);
    }

    void StartNext()
    {
        Open();
        m_game.Click("UIMissionDetail/BuildButton");
    }

    // Answers every window until the player has the map back.
    void WaitUntilIdle()
    {
        for (int moments = 0; !IsIdle(); ++moments) {
            if (moments == 500)
                throw GameError("The town stays busy; window: " + OpenWindow());
            PlayMoment();
        }
    }

    void PlayMoment()
    {
        const std::string window = OpenWindow();
        if (MapPopManager::Instance->IsSurprising()) {
            // a press would go through it
        } else if (IsWindowUp("UIMockADS")) {
            SkipAdvert(m_game);
        } else if (window == "UIChangeBuilding") {
            Wait(0.4); // until it stands
            Tap("UIChangeBuilding/Item" + ToText(ChosenVariant));
            m_game.Click("UIChangeBuilding/ConfirmBtn");
        } else if (window == "UIChangeName") {
            Type("Fern");
            m_game.Click("UIChangeName/OKBtn");
        } else if (window == "UINewItem" || window == "UILevelUp") {
            m_game.Click(window + "/Board");
        } else if (window == "UIBingoStart") { // only its button leads on
            PressBack();                       // an advert may cover it
            m_game.Click("UIBingoStart/m_buttonStart");
        } else if (!window.empty() && window != "UIMissionDetail") {
            PressBack();
        } else if (MapUIDialog::Instance) {
            m_game.Click("MapUIDialog/NextBtn");
        }
        Wait(0.2);
    }

    // Also for the routes that are being searched: a test's frames would outrun them.
    void Wait(double seconds)
    {
        m_game.Run(seconds);
        while (WorkerPool::Current().IsBusy())
            std::this_thread::yield();
    }

    void PressBack() { m_game.PressKey(Key::Back); }

    void Tap(const std::string& part)
    {
        m_game.Click(part);
        m_game.Run(0.5);
    }

    static void Type(const std::string& name)
    {
        FindComponent<TextField>(Windows().CurrentPop()->transform)->SetText(name);
    }

    // The name of the pop-up that stands still; empty when there is none.
    static std::string OpenWindow()
    {
        const Ref<UIWindow> pop = Windows().CurrentPop();
        return pop && pop->State() == UIWindow::UIWindowState::Show ? pop->Name() : "";
    }

    static bool IsIdle()
    {
        return !StoryManager::Instance->IsStoryMode() && !PerformanceManager::Instance->HasPerformance() &&
               !Windows().CurrentPop() && !IsWindowUp("UIMockADS") && HudManager::Instance->IsShowOver() &&
               MissionManager::Instance->OwedChapters().empty();
    }

private:
    Game& m_game;
};

} // namespace fernhill::tests
