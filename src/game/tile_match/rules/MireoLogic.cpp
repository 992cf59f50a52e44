/*
 * Drives a stage from its start to its end as a state machine. ProcessState runs once a frame and
 * takes the step that the current state calls for; moves and window answers change the state in
 * between, through SetGameFlow. Beside the state, m_waitsFor records what must happen outside
 * before play goes on, and it also decides whether the stage is settled and what a save contains.
 * TileMatchManager hears of success or failure only after the stage has been marked as settled.
 */
#include "game/tile_match/rules/MireoLogic.h"

#include "engine/base/errors/Log.h"
#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "framework/time/Timer.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/LocalUser.h"
#include "game/tile_match/rules/MireoViews.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "game/tile_match/stages/StageDifficultyManager.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/EffectManager.h"

// The life of a stage: start, states, end and saving.

namespace fernhill {

using enum MireoLogic::TGameFlow;

namespace {

constexpr double ContinueOfferDelay = 0.6; // seconds in which the player sees the tray fill up
constexpr std::string_view FailCountKey = "GameFailCount";

} // namespace

// ---- Start

std::unique_ptr<MireoLogic> MireoLogic::Create(const StageArchive& stage, MireoViews views)
{
    if (Instance) {
        Log::Error("MireoLogic", "重复的MireoLogic实例");
        return nullptr;
    }
    return std::unique_ptr<MireoLogic>(new MireoLogic(stage, std::move(views)));
}

MireoLogic::MireoLogic(const StageArchive& stage, MireoViews views)
    : m_view(std::move(views.board)),
      m_trayView(std::move(views.tray)),
      m_curStageId(stage.stageId),
      m_costCoins(stage.costCoins)
{
    const StageData& data = stage.stageData.value();
    // The board comes first because BuildBoard empties the tray; after Restore it would wipe the
    // saved tiles.
    BuildBoard(data, MireoRunningData::PartToResume(data));
    Restore(stage);
    m_view->Init();
    StartGame();
}

MireoLogic::~MireoLogic() = default;

void MireoLogic::BuildBoard(const StageData& stage, int part)
{
    const int lastPartColors =
        StageDifficultyManager::Instance->GetCurStageColorCount(stage.StageNum, stage.stageParts.back().ColorCount);
    m_runningData.InitRunningData(stage, part, lastPartColors);
    m_tray = {};
}

void MireoLogic::Restore(const StageArchive& stage)
{
    for (const int color : stage.collectColor)
        m_tray.Add(color);
    for (int stack = 0; stack < PassStacks::StackCount; ++stack)
        m_runningData.PassBlocks().Restore(stack, stage.passBlockList[size_t(stack)].blocks);

    // Both belong together: the limit opens the slot, and the flag marks it as shown, so that it
    // is not offered again.
    if (stage.hasExtraSlot) {
        m_maxCollectCount = TileTray::SlotsWithExtra;
        m_enableAdsCell = true;
    }
}

void MireoLogic::StartGame()
{
    // Play time counts from here, so a resumed stage starts again at zero.
    m_gameStartTimeReal = Timer::GetGameTimeSinceStartUp();
    m_isHasAds = ServicesHub::Instance->IsAdvertReady(AdsPoint);
    SetGameFlow(EGameState_Preplaying);
    m_view->OnChangePart();
    m_trayView->OnChangePart();
}

void MireoLogic::ChangeStage(int stage, int forcePart)
{
    const std::optional<StageData> data = StageData::LoadStage(stage);
    // Checked before anything is touched, so a refused request leaves the running stage as it was.
    if (!data || forcePart < 0 || forcePart >= std::ssize(data->stageParts))
        return;
    if (Windows().CurrentPop())
        Windows().ClosePop();
    ClearGame();
    m_view->ClearView();
    BuildBoard(*data, forcePart);
    // ClearGame keeps the mark of a settled stage, but the new one must start without it.
    m_waitsFor = WaitsFor::Nothing;
    StartGame();
}

// ---- States

void MireoLogic::SetGameFlow(TGameFlow flow)
{
    m_gameFlow = flow;
    m_curStateStartTime = Timer::GetGameTimeSinceStartUp();
    if (flow != EGameState_Playing)
        return;
    // Play goes on, so an earlier failure no longer counts. IsWon relies on this: a settled stage
    // without a reason is a won one.
    m_failReason = TGameFailReason::None;
    if (m_waitsFor == WaitsFor::Answer)
        m_waitsFor = WaitsFor::Nothing; // an advert has opened the eighth slot meanwhile
}

double MireoLogic::SecondsInState() const
{
    return Timer::GetGameTimeSinceStartUp() - m_curStateStartTime;
}

void MireoLogic::ProcessState()
{
    // Checked in every state; OfferAdsGrid itself drops the offer when play has stopped.
    if (m_checkAdsGridTime && Timer::GetGameTimeSinceStartUp() >= *m_checkAdsGridTime)
        OfferAdsGrid();

    // A call handles the state it finds and no more, so a state set here is acted on in a later
    // call.
    switch (m_gameFlow) {
    case EGameState_Preplaying: return BeginPlaying();
    case EGameState_ResortAnim: return SetGameFlow(EGameState_Playing);
    case EGameState_ChangePart:
        // The logic is already done with the last tile, but the tray may still be showing it; the
        // next part waits for that.
        if (!m_trayView->PlayingEffect())
            ChangePart();
        return;
    case EGameState_SugarCrushAnim:
        if (!m_trayView->PlayingEffect())
            SetGameFlow(EGameState_End);
        return;
    case EGameState_End:
        if (!AgileManager::IsPlaying())
            FinishStage();
        return;
    case EGameState_GameFaile:
        if (SecondsInState() >= ContinueOfferDelay && m_failReason == TGameFailReason::Full)
            OfferContinue();
        return;
    case EGameState_GameRealFaile: return FailStage();
    default: return;
    }
}

void MireoLogic::BeginPlaying()
{
    SetGameFlow(EGameState_Playing);
    m_trayView->ShowUI();
    CheckStageFinish(); // a resumed part may be empty, or its tray full
}

void MireoLogic::CheckStageFinish()
{
    if (!IsPlaying())
        return;
    // Asked before the full tray, so a last tile that clears the part also wins when it fills the
    // last slot.
    if (m_runningData.IsPartFinish())
        return SetGameFlow(m_runningData.IsStageFinish() ? EGameState_SugarCrushAnim : EGameState_ChangePart);
    if (m_tray.Size() >= m_maxCollectCount) {
        // The move that filled the tray can't be undone, even when play goes on after a continue.
        CurrentClickBlockNull();
        m_failReason = TGameFailReason::Full;
        SetGameFlow(EGameState_GameFaile);
    }
}

void MireoLogic::ChangePart()
{
    m_view->ClearView();
    // The data moves on between clearing and the calls to OnChangePart, so the views meet the new
    // part there.
    m_runningData.OnChangePart();
    m_view->OnChangePart();
    m_trayView->OnChangePart();
    SetGameFlow(EGameState_Playing);
}

void MireoLogic::FinishStage()
{
    SetGameFlow(EGameState_WaittingUserAction);
    // The exchange lets the payout happen once. It also settles the stage before the manager is
    // told, so IsSettled already holds during that call.
    if (std::exchange(m_waitsFor, WaitsFor::BeingClosed) == WaitsFor::BeingClosed)
        return;
    TileMatchManager::Instance->OnStageFinished();
    m_trayView->ShowResult();
}

// ---- A full tray, and giving up

void MireoLogic::OfferContinue()
{
    // Leaves the failed state first; otherwise the next frame would make the offer again.
    SetGameFlow(EGameState_WaittingUserAction);
    m_waitsFor = WaitsFor::Answer;
    m_trayView->ShowContinueOffer();
}

bool MireoLogic::PayContinue()
{
    // Diamonds are spent only while the offer is open. A second call after paying charges nothing
    // and still returns true.
    if (IsContinueOffered() &&
        LocalUser::Current()->UseDiamond(TileMatchManager::Instance->GetContinueCost(), "TileAddStep"))
        m_waitsFor = WaitsFor::OfferToGo;
    return m_waitsFor == WaitsFor::OfferToGo;
}

void MireoLogic::Continue()
{
    if (m_waitsFor != WaitsFor::OfferToGo)
        return;
    m_waitsFor = WaitsFor::Nothing;
    // Remove3 is refused without a count, so this comes first. ContinueTiles is three: up to three
    // tiles leave the tray before play goes on.
    SetBoosterRemoveTiles(ContinueTiles);
    OnUseBoosters(GameItem::ItemInGame_Remove3);
    SetGameFlow(EGameState_Playing);
}

bool MireoLogic::GiveUp()
{
    if (!CanGiveUp())
        return false;
    // Giving up at the continue offer keeps Full as the reason; during play it becomes Quit.
    // Either way the stage doesn't count as won.
    if (m_failReason == TGameFailReason::None)
        m_failReason = TGameFailReason::Quit;
    m_waitsFor = WaitsFor::BeingClosed;
    // The state is acted on in the next ProcessState, so the caller's window code finishes before
    // FailStage may destroy this object.
    SetGameFlow(EGameState_GameRealFaile);
    TileMatchManager::Instance->ReturnCoins();
    return true;
}

void MireoLogic::FailStage()
{
    m_waitsFor = WaitsFor::BeingClosed;
    SetGameFlow(EGameState_WaittingUserAction);
    StageDifficultyManager::Instance->OnStageFailed();
    TileMatchManager::Instance->OnStageFailed(); // last: it may destroy this
}

// ---- Saving and leaving

StageArchive MireoLogic::CreateStageArchive() const
{
    // Copies, so saving never changes the running stage. A continue that is paid but not yet begun
    // is carried out on them: a tray of seven tiles is saved with four, and three go to the pass
    // stacks. The paid continue thus survives a restart.
    TileTray tray = m_tray;
    PassStacks passStacks = m_runningData.PassBlocks();
    if (m_waitsFor == WaitsFor::OfferToGo)
        passStacks.AddPassBlockData(tray.RemoveFirstVisible(ContinueTiles));

    StageArchive archive{.costCoins = m_costCoins,
                         .stageData = m_runningData.Save(),
                         .collectColor = tray.Colors(),
                         .hasExtraSlot = m_maxCollectCount == TileTray::SlotsWithExtra};
    for (int stack = 0; stack < PassStacks::StackCount; ++stack)
        archive.passBlockList[size_t(stack)].blocks = passStacks[stack];
    return archive;
}

void MireoLogic::ClearGame()
{
    if (EffectManager::Instance)
        EffectManager::Instance->RecoveryEffect();
    m_failReason = TGameFailReason::None;
    m_addStepTime = 0;
    m_enableAdsCell = false;
    // A settled stage stays settled while it is unloaded, so it can't become one to be saved
    // again.
    if (!IsSettled())
        m_waitsFor = WaitsFor::Nothing;
    m_checkAdsGridTime.reset();
    m_maxCollectCount = TileTray::Slots;
    CurrentClickBlockNull();
}

void MireoLogic::UnloadGame()
{
    m_trayView->HideUI();
    m_view->OnUnloadGame();
    ClearGame();
}

// ---- Figures

int MireoLogic::GetBlockOnBoardCount() const
{
    return m_runningData.PassBlocks().GetPassBlockCount() + m_tray.Size();
}

int MireoLogic::GetPlayTime() const
{
    constexpr int Most = 300, Step = 10;
    const int seconds = int(Timer::GetGameTimeSinceStartUp() - m_gameStartTimeReal);
    // Below 290 the time moves to the next ten, even from a full ten: 0 gives 10, 47 gives 50, 50
    // gives 60. From 290 on the seconds are exact, up to 300.
    return seconds >= Most - Step ? std::min(seconds, Most) : (seconds / Step + 1) * Step;
}

int MireoLogic::FailCount()
{
    return DB::GetInt(FailCountKey);
}

void MireoLogic::SetFailCount(int count)
{
    DB::SetInt(FailCountKey, count);
}

} // namespace fernhill
