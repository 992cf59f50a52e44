#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/records/Record.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <functional>
#include <memory>

namespace fernhill {

class MireoLogic;
struct MireoViews;
struct StageArchive;

struct TileMatchArchive {
    int background = 0;
    int failedTimes = 0; // stages lost since the last one that was won
};
RECORD(TileMatchArchive, background, failedTimes)

// The way into tile match and out of it: switches the screen, owns the stage in play, and settles how it ends.
class TileMatchManager final : public Single<TileMatchManager>, public Object {
public:
    using ViewFactory = std::function<MireoViews()>;

    explicit TileMatchManager(ViewFactory createViews);
    ~TileMatchManager() override;
    void SetViewFactory(ViewFactory createViews); // for stages that start from now on

    void OnUpdate();
    void SaveUserData(); // also hands the running stage to the selected pet

    // Both wait while the merge board or the HUD animates.
    void EnterGame(); // the selected pet's stage, also from the finish window; shows a tip when there is none
    void ExitGame();
    bool IsPlaying() const { return m_game != nullptr; }
    bool IsSwitching() const { return m_waitingSwitch != Switch::None; } // entering or leaving has to wait

    void OnStagePause();    // keeps the stage and leaves
    void OnStageFailed();   // drops the stage and leaves
    void OnStageFinished(); // pays the rewards and the pet's experience

    int GetContinueCost() const; // in diamonds
    int GetReturnCoins() const;  // what giving up refunds
    void ReturnCoins();
    static int GetStageId(); // the selected pet's stage number

    int GetBackground() const { return 0; } // there is only one picture
    void NextBackground();

    // --- Nobody uses this yet: for help after several lost stages.
    int GetFailedTimes() const { return m_archive.failedTimes; }

private:
    enum class Switch { None, Enter, Exit };

    void SwitchWhenCalm();
    void Enter();
    void Exit();
    void UnloadGame();

    ViewFactory m_createViews;
    TileMatchArchive m_archive;
    std::unique_ptr<MireoLogic> m_game;
    Switch m_waitingSwitch = Switch::None;
};

} // namespace fernhill
