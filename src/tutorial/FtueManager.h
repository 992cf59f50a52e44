#pragma once

#include "engine/base/calls/Signal.h"
#include "framework/wiring/Instance.h"
#include "tutorial/FtueRun.h"

namespace fernhill::engine {
class Input;
}

namespace fernhill {

// Chooses the next tutorial whose triggers hold and runs it. A tutorial counts as finished from its start on, so one
// that is interrupted is never offered again.
class FtueManager final : public Single<FtueManager>, public Object {
public:
    using Ftue = FtueSettingData::Ftue;
    using IFtueBehaviour = fernhill::IFtueBehaviour;
    using IFtueTrigger = fernhill::IFtueTrigger;
    using IFtueView = fernhill::IFtueView;
    using IFtueViewSetting = fernhill::IFtueViewSetting;

    void LoadData(Input& input); // the progress, the table and the taps
    void Update();               // every frame
    void TryStart();

    std::function<bool()> OnFtueCanStart; // without it nothing starts
    Signal<> OnFtueStart, OnFtueComplete; // the second also after a time-out or an error

    // --- The present tutorial
    bool CanStart() const { return OnFtueCanStart && OnFtueCanStart(); }
    bool IsRunning() const { return m_run != nullptr; }
    bool HasCharge() const { return m_currentFtue && !m_run; } // chosen, and about to start
    IFtueBehaviour& GetCurrentBehaviour() const;               // Sys_EmptyBehaviour::Empty() when no step runs
    FtueRun& Run() const;                                      // an error when none runs
    bool HasEndedWithin(double seconds) const;
    bool WasCutShortWithin(double seconds) const; // by a time-out, an error or Abort

    // --- Progress
    bool IsFinishedFTUE(int id) const { return std::ranges::count(m_finishedIdList, id) > 0; }
    void FinishAll(); // for this session only
    bool IsPassLogicPoint(std::string_view logicPoint) const
    {
        return std::ranges::count(m_logicPoins, logicPoint) > 0;
    }
    void PassLogicPoint(const std::string& logicPoint);

    // --- Views, which the step Sys_FtueView finds by name
    void AppendView(IFtueView& view);
    void RemoveView(IFtueView& view);
    IFtueView* GetView(std::string_view viewName) const;
    void ShowView(IFtueView& view); // an error when it is shown already
    void HideView(IFtueView& view);

    // --- Nobody uses these yet: for features that guide the player themselves, and tools that watch or repeat lessons.
    const Ftue* getCurrentFtue() const { return m_currentFtue; }
    int GetShowViewCount() const { return int(m_currentViews.size()); }
    void Restart(int id); // it is offered again

private:
    const Ftue* Choose();
    bool Validate(const Ftue& ftue);
    void EndIfOver();
    void SaveFinished() const;

    std::vector<int> m_finishedIdList;
    std::vector<std::string> m_logicPoins;
    std::vector<const Ftue*> m_ftues; // without those whose triggers have failed
    const Ftue* m_currentFtue = nullptr;
    std::vector<IFtueView*> m_ftueViews, m_currentViews;
    std::optional<double> m_endTime, m_abortTime; // game time
    Subscription m_tap;
    std::unique_ptr<FtueRun> m_run; // last: its end may still hide views
};

} // namespace fernhill
