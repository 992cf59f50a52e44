/*
 * Carries one variant's race from opening to closing. Update looks for a race while none is
 * active, and otherwise checks whether the running one is over. A saved race is verified and
 * resumed, a new one is taken from the schedule; both then wait for the bundle, after which
 * AfterActive builds the windows and the score source. CurrentData is the state that goes into the
 * save, while CurrentSettingData must be filled before AfterActive, which reads the skin from it.
 * The end resets the race and looks for the next one at once.
 */
#include "game/ranking/race/LocalRankingManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/Log.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/app/MessageName.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/WeekPeriod.h"
#include "game/core/tables/Tiers.h"
#include "game/ranking/race/AllLocalRankingManager.h"
#include "game/ranking/race/RankingScreen.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

using RankingSkinConfig = LocalRankingManager::RankingSkinConfig;

constexpr char Tag[] = "LocalRankingManager";
constexpr int MostPoints = 1'000'000; // in a save: far more than anybody earns

std::string KeyOf(const RankingVariant& variant)
{
    return std::string("LocalRankingUserData") + variant.code;
}

TimeSpan Hours(int hours)
{
    return TimeSpan::Seconds(hours * 3600.0);
}

// A race whose table is incomplete never opens.
bool IsPlayable(const RankingSkinConfig& skin)
{
    const auto& [levelCount, levelConfigs] = skin.rankingType;
    // Rows beyond the count are accepted, missing ones are not: with a count of 5 and 4 rows, the
    // last level would have no target and no rewards.
    const bool isPlayable =
        levelCount > 0 && int(levelConfigs.size()) >= levelCount && RankingScore::IsKnown(skin.scoreType);
    if (!isPlayable)
        Log::Once(LogLevel::Error, Tag, "活动未配置：" + skin.id);
    return isPlayable;
}

const RankingSkinConfig* LoadSettingData(const std::string& identifier)
{
    const RankingSkinConfig* skin =
        FindEntry(LocalRankingSettingData::Instance->rankingSkins, &RankingSkinConfig::id, identifier);
    return skin && IsPlayable(*skin) ? skin : nullptr;
}

WeekPeriod WeekOf(const RankingSkinConfig& skin, DateTime now)
{
    return {skin.openDayOfWeek, Hours(skin.duration), now};
}

bool IsOpen(const RankingSkinConfig& skin, DateTime now)
{
    const TimeSpan left = WeekOf(skin, now).Left(now);
    // With 11 hours left and a threshold of 12, the race stays closed. IsPlayable comes last, so
    // an incomplete table is reported here only when the race would otherwise open.
    return left > TimeSpan() && left > Hours(skin.openThreshold) &&
           LocalUser::Current()->MergeLevel() >= skin.openLevel && IsPlayable(skin);
}

bool HasBundles()
{
    // Waits for the bundles of the other variants as well, not just for this race's own; A1 is
    // exempt.
    return std::ranges::all_of(RankingVariant::All(), [](const RankingVariant& variant) {
        return variant.type == EActivityType::A1 || GameBundleManager::HasLoaded(variant.bundle);
    });
}

} // namespace

// The new value is built completely before it is assigned, so the old members can still be read.
// Members that are not named fall back to their defaults, hasActive among them; a new field that
// has to outlast a race must be added here.
void LocalRankingManager::LocalRankingUserData::Clear()
{
    *this = {.activityType = activityType,
             .activeTimes = activeTimes,
             .finishTicks = finishTicks,
             .Identifier = Identifier,
             .hasPopHelp = hasPopHelp};
}

LocalRankingManager::LocalRankingManager(EActivityType activityType, RankingScreen& screen)
    : m_variant(RankingVariant::Of(activityType)), m_screen(screen)
{
    CurrentData = ArchiveLoader::Load<LocalRankingUserData>(KeyOf(m_variant));
    CurrentData.activityType = int(activityType);
    if (!CurrentData.hasActive) // the next race begins at its first level, whatever the save says
        CurrentData.Clear();
    // Steps due before the race's week are moved up to its start. StepRobots replays overdue steps
    // one by one, so a saved 0 would otherwise mean a very long loop.
    const int64_t end = CurrentData.finishTicks, start = end - TimeSpan::Days(WeekPeriod::Days).ticks;
    for (RankingUser& user : CurrentData.rankingUsers) {
        // The range keeps later sums, and the negated score in UpdateAllUserRank, far from the
        // limits of int.
        user.score = std::clamp(user.score, 0, MostPoints);
        // In saves of older versions, robots waited for the player with a step beyond the end.
        user.nextUpdateTicks = user.nextUpdateTicks > end ? Now().ticks : std::max(user.nextUpdateTicks, start);
    }
    CurrentData.flyingScore = std::clamp(CurrentData.flyingScore, 0, MostPoints);
}

DateTime LocalRankingManager::Now()
{
    return GameApp::ProtectLocalTime();
}

void LocalRankingManager::Save() const
{
    ArchiveLoader::Save(KeyOf(m_variant), CurrentData);
}

TimeSpan LocalRankingManager::TimeUntil(int64_t ticks) const
{
    // A round end of 0 lies in the past, so it yields zero like any time that is over.
    return m_isActive ? std::max(DateTime{ticks} - Now(), TimeSpan()) : TimeSpan();
}

void LocalRankingManager::SendChange()
{
    if (CurrentRankingScore)
        CurrentRankingScore->OnRaceChange();
    MessageCenter::SendMessage(MessageName::ON_LOCALRANKING_CHANGE);
}

// ---- The schedule

std::optional<LocalRankingManager::OpenRace> LocalRankingManager::GetOpenLocalRanking(EActivityType activityType,
                                                                                      DateTime checkTime)
{
    const std::vector<RankingSkinConfig>& skins = LocalRankingSettingData::Instance->rankingSkins;
    const int forced = GameApp::DevelopMode() ? AllLocalRankingManager::DevRankIndex : -1;
    // A forced race answers only for its own variant; the others get no race while the index is
    // set. It runs from today's midnight for its full duration, whatever the player's level or the
    // weekday.
    if (forced >= 0 && forced < int(skins.size())) {
        const RankingSkinConfig& skin = skins[size_t(forced)];
        const DateTime start = checkTime.Midnight();
        return skin.activityType == int(activityType)
                   ? std::optional(OpenRace{start, start + Hours(skin.duration), &skin})
                   : std::nullopt;
    }

    std::vector<const RankingSkinConfig*> candidates;
    for (const RankingSkinConfig& skin : skins) {
        if (skin.activityType == int(activityType) && IsOpen(skin, checkTime))
            candidates.push_back(&skin);
    }
    if (candidates.empty())
        return {};
    const int64_t week = checkTime.DayNumber() / WeekPeriod::Days; // begins on Monday
    // Candidates take turns by week: with 2 of them, week 105 gives index 1 and week 106 index 0.
    // Within a week the choice stays the same as long as the list of candidates does.
    const RankingSkinConfig& skin = *candidates[size_t(week) % candidates.size()];
    const WeekPeriod period = WeekOf(skin, checkTime);
    return OpenRace{period.start, period.end, &skin};
}

// ---- The race begins

void LocalRankingManager::Update()
{
    m_isActive ? CheckFinish() : DetectActive();
}

void LocalRankingManager::Clear()
{
    if (CurrentRankingScore)
        CurrentRankingScore->RemoveListener();
}

// Resumes the saved race, or opens the one that is due.
void LocalRankingManager::DetectActive()
{
    // Update comes here again while the bundle loads, and m_isActivating stops a second load.
    if (m_isActive || m_isActivating || m_settingError || !HasBundles())
        return;
    // Must be read before CheckOpen, which sets hasActive.
    const bool isNew = !CurrentData.hasActive;
    if (isNew ? !CheckOpen() : !CheckSaved())
        return;
    // Set before the load starts, because AfterActive clears it, even if the completion were to
    // come at once.
    m_isActivating = true;
    GameBundleManager::LoadBundle(m_variant.bundle, false)
        .OnComplete({this, [this, isNew](const BundleRequest&) { AfterActive(isNew); }})
        .Start();
}

bool LocalRankingManager::CheckOpen()
{
    const std::optional<OpenRace> race = GetOpenLocalRanking(m_variant.type, Now());
    if (!race)
        return false;
    // Level, participants and round go back to their defaults first; activeTimes is kept and
    // counts on.
    CurrentData.Clear();
    // CreatRankingLevel below finds its level through this copy, so the copy has to come first.
    // That call also saves, together with everything set in between.
    CurrentSettingData.rankingSkinConfig = *race->skin;
    ++CurrentData.activeTimes;
    CurrentData.hasActive = true;
    CurrentData.Identifier = race->skin->id;
    CurrentData.finishTicks = race->finish.ticks;
    CreatRankingLevel(CurrentData.currentLevel);
    return true;
}

bool LocalRankingManager::CheckSaved()
{
    const RankingSkinConfig* const skin = LoadSettingData(CurrentData.Identifier);
    // The table may have changed since the save was written: the race may be gone, incomplete or
    // of another variant.
    if (!skin || skin->activityType != int(m_variant.type) || !HasValidUsers()) {
        GameDebug::LogError(Tag, "当前活动已失效，活动强制关闭：" + CurrentData.Identifier);
        // This also drops hasActive, so the next Update takes the path of a new race.
        CurrentData.Clear();
        Save();
        return false;
    }
    CurrentSettingData.rankingSkinConfig = *skin;
    return true;
}

// The player first, then as many robots as the variant has; with rounds, they stand in the order of their places.
bool LocalRankingManager::HasValidUsers() const
{
    std::vector<int> ids;
    for (const RankingUser& user : CurrentData.rankingUsers) {
        // Only entries whose flag and id agree are collected, so a robot with id 0 or a player
        // with another id makes the count too small.
        if (user.isSelf == (user.id == 0))
            ids.push_back(user.id);
    }
    std::ranges::sort(ids);
    const bool isComplete =
        int(ids.size()) == m_variant.userCount && int(CurrentData.rankingUsers.size()) == m_variant.userCount;
    // After sorting, the ids must be 0, 1, 2 and so on. With 0, 0, 1, 2 the second position holds
    // 0 instead of 1, so duplicates are found, too.
    for (size_t i = 0; isComplete && i < ids.size(); ++i) {
        if (ids[i] != int(i))
            return false;
    }
    return isComplete && CurrentData.currentLevel >= 0;
}

void LocalRankingManager::AfterActive(bool isNew)
{
    m_isActivating = false;
    CurrentUI = m_screen.CreateUI(*this, Skin().id);
    if (!CurrentUI) {
        // Without this flag, Update would open a race and fail again every second.
        m_settingError = true;
        CurrentData.Clear();
        return Save();
    }
    CurrentRankingScore = RankingScore::CreateRankingScore(Skin().scoreType, Skin().id);
    CurrentRankingScore->SetCanAddScore([this] { return CanAddScore(); })
        .SetOnAddScore([this](int score) { AddScore(score); })
        .SetOnFlight([this](int score) {
            CurrentData.flyingScore += score;
            Save();
        })
        .SetPlayGetScore([this](int points, Position from, Completion landed) {
            m_screen.FlyPoints(m_variant.type, RankingScore::GetIcon(Skin().id), points, from, std::move(landed));
        })
        .AddListener();
    // Must precede the calls below: the start window, CanAddScore and UpdateRobot do nothing while
    // the race is inactive.
    m_isActive = true;

    CheckPopUpStart();
    // The points are taken out before they are added, so the save that AddScore triggers no longer
    // holds them and a restart can't credit them twice. If the level takes no points now, they are
    // dropped.
    if (const int landed = std::exchange(CurrentData.flyingScore, 0); landed > 0 && CanAddScore())
        AddScore(landed);
    // Replays the steps that the robots missed while the game was closed.
    UpdateRobot();
    SendChange(); // buttons also show a race that takes no points yet
    if (isNew)
        ShuShuSDK::Track_hd_progress(Skin().id, 0, 0);
    CheckFinish(); // it may have ended while the game was closed
    if (IsDecided())
        CurrentUI->DoAutoPopUI(); // a level was won just before the game was closed
}

void LocalRankingManager::CheckPopUpStart()
{
    // The flag is set in the callback, not when the window opens, so a start that was not answered
    // is offered again after a restart.
    if (m_isActive && !CurrentData.hasPopUpStart && Now().ticks <= CurrentData.finishTicks) {
        CurrentUI->DoStartPopUp(DuringRace([this] {
            DoConfirmStart();
            ShowUI();
            CurrentData.hasPopUpStart = true;
            Save();
        }));
    }
}

// The score source lives exactly as long as its race.
Callback<> LocalRankingManager::DuringRace(std::function<void()> work) const
{
    // AfterFinishPopUp destroys the owner given here, so a window left over from an ended race
    // can't start a round in the next one.
    return {CurrentRankingScore.get(), std::move(work)};
}

// ---- The race ends

// A round that was started is played to its end, and its result holds the race until it is taken.
void LocalRankingManager::CheckFinish()
{
    if (WeekOf(Skin(), Now()).CorrectEnd(CurrentData.finishTicks, Now()))
        BeginStepsAgain();
    CheckRoundTimeout();
    // The round's end stays set until DoUserWin resets it. If the race ends at 20:00 and the round
    // at 20:10, the race remains until the result is taken, even the next day. HasRounds must be
    // asked, since DoConfirmStart sets the round's end for the other variants, too.
    const bool awaitsResult = m_variant.HasRounds() && CurrentData.finishRoundTicks != 0;
    if (!awaitsResult && Now().ticks > CurrentData.finishTicks)
        AfterFinishPopUp();
}

// The race was begun by a clock far ahead, which its round and its robots follow, too.
void LocalRankingManager::BeginStepsAgain()
{
    // The old time came from the clock that was ahead and would hold back the rush until then; 0
    // makes it due at once.
    CurrentData.nextUpdate2Times = 0;
    // A running round gets its full duration again from now, and the robots plan new first steps.
    // A round that was not started has nothing to move.
    if (HasConfirmStart())
        DoConfirmStart();
    Save();
}

void LocalRankingManager::CheckRoundTimeout()
{
    // m_isRoundTimeout is not saved. After a restart it is derived again from the round's end, so
    // a result that was not taken is shown once more.
    if (!m_variant.HasRounds() || m_isRoundTimeout || CurrentData.finishRoundTicks == 0 ||
        Now().ticks <= CurrentData.finishRoundTicks)
        return;
    m_isRoundTimeout = true;
    CurrentUI->DoAutoPopUI();
}

void LocalRankingManager::AfterFinishPopUp()
{
    // Stops IsPlaying, and with it all scoring, while the windows are cleared.
    m_isFinish = true;
    CurrentRankingScore.reset();
    Guarded(Tag, [this] { CurrentUI->Clear(); });
    // DetectActive returns at once while m_isActive is set, so the flags must fall before it is
    // called.
    m_isActive = m_isFinish = m_isRoundTimeout = false;
    CurrentData.Clear();
    Save();
    DetectActive();
    // Sent last, so listeners already see whether a race follows.
    SendChange();
}

// ---- Windows

void LocalRankingManager::ShowUI()
{
    if (m_isActive)
        CurrentUI->ShowUI();
}

void LocalRankingManager::ShowHelp()
{
    if (m_isActive)
        CurrentUI->ShowUIHelp();
}

void LocalRankingManager::AutoPopUI()
{
    if (m_isActive)
        CurrentUI->DoAutoPopUI();
}

void LocalRankingManager::DoClickHUD()
{
    if (m_isActive && !IsUserWinAll())
        CurrentUI->ClickHUD();
}

void LocalRankingManager::ShowUILevelUp()
{
    // The round starts before the window opens, so ShowUI finds the new end time and the robots'
    // new steps.
    if (m_isActive && !m_isFinish)
        CurrentUI->ShowUILevelUp(DuringRace([this] { DoConfirmStart(), ShowUI(); }));
}

void LocalRankingManager::ShowUIRobotWin()
{
    if (m_isActive && !m_isFinish)
        CurrentUI->ShowUIRobotWin(DuringRace([this] { DoConfirmStart(), ShowUI(); }));
}

void LocalRankingManager::SetShowHeadAnim()
{
    // Holds for this level only; CreatRankingLevel resets it.
    CurrentData.hasShowHeadAnim = true;
    Save();
}

} // namespace fernhill
