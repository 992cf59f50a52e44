#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Shows on the map that the player has to watch, one at a time and the most important kind first. Who wants one
// says how it starts, and finishes it when it is over:
//
//     PerformanceManager::Instance->AddPerformance(PerformanceType::UIDialog).SetAction({this, &UIDialog::Open});
//     ...
//     PerformanceManager::Instance->GetPerformance(PerformanceType::UIDialog)->Finish();
class PerformanceManager final : public Single<PerformanceManager> {
public:
    enum class PerformanceType { // later ones play first
        BuildingUpgradeEnd,
        MoveToZone,
        UILevelUp,
        UIDialog,
        BuildingUpgrade,
        BuildingProgress,
        SendMissionReward,
        UnlockZone,
        UILittleGameReward,
        UILittleGameDialog,
        MapStory,
        MapStoryChapterEnd,
    };
    friend ENUM_NAMES(PerformanceType, BuildingUpgradeEnd, MoveToZone, UILevelUp, UIDialog, BuildingUpgrade,
                      BuildingProgress, SendMissionReward, UnlockZone, UILittleGameReward, UILittleGameDialog, MapStory,
                      MapStoryChapterEnd)

    class PerformanceItem : public Object {
    public:
        explicit PerformanceItem(PerformanceType type) : m_priority(type) {}

        PerformanceItem& SetAction(Callback<> action) { return m_action = std::move(action), *this; }
        void Finish() { m_finish = true; }
        bool IsFinished() const { return m_finish || !m_action.Alive(); } // it also ends with whoever shows it

        // --- Nobody uses this yet: for a panel that lists what waits to be shown.
        PerformanceType GetPriority() const { return m_priority; }

    private:
        friend PerformanceManager;

        PerformanceType m_priority;
        Callback<> m_action;
        bool m_finish = false;
    };

    PerformanceItem& AddPerformance(PerformanceType type);

    bool HasPerformance() const { return m_current || !m_allPerformanceItems.empty(); } // the player has to wait
    bool HasPerformance(PerformanceType type) const;                                    // one that still waits
    Ref<PerformanceItem> GetPerformance(PerformanceType type) const; // the one that plays, if it is of this kind
    void FinishAll(PerformanceType type);                            // also those that still wait

    void Update(); // every frame on the map

    // --- Nobody uses this yet: for a developer's button that ends a show that hangs.
    void Clear(); // forgets them all

private:
    void StartCurrent();

    std::vector<std::unique_ptr<PerformanceItem>> m_allPerformanceItems; // as they came
    std::unique_ptr<PerformanceItem> m_current;
};

} // namespace fernhill
