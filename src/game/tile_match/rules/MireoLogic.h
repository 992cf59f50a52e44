#pragma once

#include "engine/base/calls/Ref.h"
#include "framework/wiring/Instance.h"
#include "game/core/tables/TileMatchTables.h"
#include "game/tile_match/rules/MireoRunningData.h"

namespace fernhill {

class TileBoardView;
class TileTrayView;
struct MireoViews;

// Plays one stage: turns taps and boosters into moves, goes from part to part, and decides success and failure. It
// changes its state first and then tells the views, and never waits for a tile that flies into the tray.
class MireoLogic final : public Single<MireoLogic>, public Object {
public:
    enum class TGameFlow {
        EGameState_UnStart,
        EGameState_Preplaying,
        EGameState_Playing, // the only state in which taps and boosters act
        EGameState_ResortAnim,
        EGameState_ChangePart,
        EGameState_SugarCrushAnim, // cleared; the last tiles vanish
        EGameState_End,            // won; paid out once no animation runs
        EGameState_GameFaile,      // the tray is full; the continue offer follows
        EGameState_GameRealFaile,  // given up
        EGameState_WaittingUserAction,
        EGameState_UnDoAnim,
    };
    enum class TGameFailReason { None, Full, Quit };
    // What the stage needs from outside before it goes on.
    enum class WaitsFor {
        Nothing,
        Answer,     // the continue is offered
        OfferToGo,  // the continue is paid, and begins when its window has closed
        BeingClosed // won and paid out, or given up: it must not be saved
    };
    enum class BlockSource { Layer, Blind, AddStep }; // heap, stack, pass stack
    enum class TapResult { Taken, Ignored, NoCoins };

    // A tile that was taken, and where it came from.
    struct Block {
        BlockSource source = BlockSource::Layer;
        TilePosition birthPos = TilePosition::UnAvailablePos; // not for AddStep
        int stepIndex = 0;                                    // the pass stack, for AddStep
        int color = 0;
        TileDirection blindDirection = TileDirection::Up;
        Vec3 viewPos; // in the world: under the match camera, for AddStep under the interface's
    };

    static constexpr int COLOR_COUNT = 19, PLAYADS_COUNT = 5;
    static constexpr int ContinueTiles = 3; // what a continue moves out of the tray
    static constexpr const char* AdsPoint = "LevelAddGrid";

    // The archive must hold a playable stage. Returns none and logs an error while another stage is open.
    static std::unique_ptr<MireoLogic> Create(const StageArchive& stage, MireoViews views);
    ~MireoLogic() override;

    void ProcessState(); // once a frame
    bool IsPlaying() const { return m_gameFlow == TGameFlow::EGameState_Playing; }
    void SetGameFlow(TGameFlow flow);

    // --- The stage
    const MireoRunningData& RunningData() const { return m_runningData; }
    const RunningStage& Part() const { return m_runningData.CurrentData(); }
    const TileTray& Tray() const { return m_tray; }
    bool IsClickAbleBlock(TilePosition pos) const { return Part().IsClickAbleBlock(pos); }
    TileBoardView& View() const { return *m_view; }

    // --- Taps: each checks the state and the tile, pays and takes. Sound and the no-coin window are the caller's.
    TapResult Tap(TilePosition pos); // a tile of the heap, or a stack
    TapResult TapPassBlock(int index);

    // --- Boosters. False: it was refused and nothing changed. The stock is the caller's.
    bool OnUseBoosters(GameItem booster);
    void SetBoosterRemoveTiles(int removeTiles) { m_boosterRemoveTiles = removeTiles; } // for the next Remove3

    // --- The eighth slot: offered for an advert, then open
    bool IsHasAds() const { return m_isHasAds; }
    int PlayAdsCount() const { return PLAYADS_COUNT; }
    bool EnableGiveUpAds() const { return IsHasAds() && PlayAdsCount() > 0; }
    bool EnableAdsCell() const { return m_enableAdsCell; } // it is shown
    int MaxCollectCount() const { return m_maxCollectCount; }
    void OpenAdsGrid(bool addstep); // after the advert; `addstep` also applies Remove3

    // --- A full tray, and giving up
    bool IsContinueOffered() const { return m_waitsFor == WaitsFor::Answer; }
    bool PayContinue(); // false when the diamonds don't suffice; from here on a save holds the continue
    void Continue();    // once paid: three tiles go to the pass stacks and play goes on
    bool CanGiveUp() const { return IsPlaying() || IsContinueOffered(); }
    bool GiveUp(); // refunds coins; the stage is left in the next frame. False when it can't be given up now

    // --- Saving and leaving
    bool IsSettled() const { return m_waitsFor == WaitsFor::BeingClosed; }
    bool IsWon() const { return IsSettled() && m_failReason == TGameFailReason::None; }
    StageArchive CreateStageArchive() const;
    void UnloadGame(); // hides the views; call it before destroying

    // --- Figures
    struct BoosterCounts {
        int all = 0, undo = 0, match = 0, resort = 0, addGrid = 0;
    };
    const BoosterCounts& UsedBoosters() const { return m_used; }
    int GetCostCoins() const { return m_costCoins; }

    // --- Nobody uses these yet: for panels and statistics that look into a running stage.
    TGameFlow GetGameFlow() const { return m_gameFlow; }
    const StageData& CurStageData() const { return m_runningData.Stage(); }
    int CurStageId() const { return m_curStageId; } // the pet's stage number
    const std::vector<int>& CollectColor() const { return m_tray.Colors(); }
    const std::optional<Block>& CurrentClickBlock() const { return m_currentClickBlock; } // what an undo puts back
    TGameFailReason GetFailReason() const { return m_failReason; }
    void SetFailReason(TGameFailReason reason) { m_failReason = reason; }
    void ChangeStage(int stage, int forcePart); // for developers; does nothing when there is no such stage or part
    int GetAddStepTime() const { return m_addStepTime; } // how often tiles were moved out of the tray
    int GetLeftBlockCount() const { return Part().GetBlockCount() + GetBlockOnBoardCount(); }
    int GetPlayTime() const; // seconds, rounded up to tens; at most 300
    static int FailCount();
    int GetBlockOnBoardCount() const; // in the tray and on the pass stacks
    static void SetFailCount(int count);

private:
    MireoLogic(const StageArchive& stage, MireoViews views);

    void BuildBoard(const StageData& stage, int part);
    void Restore(const StageArchive& stage);
    void StartGame();
    void ClearGame();
    void BeginPlaying();
    void ChangePart();
    void FinishStage();
    void OfferContinue();
    void FailStage();
    double SecondsInState() const;

    bool TileCostCoin();
    Block BlockAt(TilePosition pos) const;
    void EatBlock(TilePosition pos, bool isSetBlock);
    void EatBlindBlock(TilePosition pos, int color);
    void EatPassBlock(PassStacks::Place place, bool isSetBlock);
    void AddCollectColor(const Block& block, bool isSetBlock);
    void SetCurrentClickBlock(std::optional<Block> block);
    void CurrentClickBlockNull() { SetCurrentClickBlock(std::nullopt); }
    void CheckStageFinish();
    void CheckAdsGridState();
    void OfferAdsGrid();

    bool OnUseAddStepItem();
    bool OnUseMatch3Item();
    bool UseResortItem();
    bool UseUndoItem();
    bool TakeAnyTile();
    void FetchFromBottom(int color);
    void UnBlock(const Block& block);
    void UnBlockView(const Block& block);

    std::unique_ptr<TileBoardView> m_view;
    std::unique_ptr<TileTrayView> m_trayView;

    MireoRunningData m_runningData;
    TileTray m_tray;
    std::optional<Block> m_currentClickBlock;
    int m_curStageId = -1;
    int m_costCoins = 0;

    TGameFlow m_gameFlow = TGameFlow::EGameState_UnStart;
    TGameFailReason m_failReason = TGameFailReason::None;
    WaitsFor m_waitsFor = WaitsFor::Nothing;
    double m_curStateStartTime = 0, m_gameStartTimeReal = 0;

    int m_maxCollectCount = TileTray::Slots;
    bool m_isHasAds = false, m_enableAdsCell = false;
    std::optional<double> m_checkAdsGridTime; // when the eighth slot is offered

    int m_boosterRemoveTiles = 0, m_addStepTime = 0;
    bool m_processingMatch3Item = false;
    BoosterCounts m_used;
};

} // namespace fernhill
