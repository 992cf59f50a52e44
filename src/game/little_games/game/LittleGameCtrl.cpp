/*
 * Carries one little game from its start to its settlement: its end time, the windows that open by
 * themselves, the board's record and the items that wait to be played. The constructor restores
 * the board's record, and RefreshCountDown then settles the end and either starts the countdown or
 * queues the settlement window. EnterGame builds the board when it is first needed, once the
 * theme's bundle is loaded. At the end, GetSettlementRewards sums up what is left, and Settlement
 * pays it and clears the records. The end time and the gift marks live in the kind's own record,
 * reached through gameArchive.
 */
#include "game/little_games/game/LittleGameCtrl.h"

#include "bundles/GameBundleManager.h"
#include "framework/time/CountDownManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/items/SaveRepair.h"
#include "game/board/play/BoardCells.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/items/RewardSums.h"
#include "game/core/states/MapState.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "LittleGameManager";
constexpr auto Local = CountDownManager::CountDownType::Local;
constexpr char AreaKey[] = "LittleGameArea_", ArchiveKey[] = "LittleGameArchive_"; // of the save; the name follows
constexpr int SettlementOrder = 100; // before all other windows of its priority

// Throws instead of returning null because the constructor binds the result to a reference.
const LittleGameTheme& ThemeOf(const LittleGameConfig& config)
{
    const LittleGameTheme* theme = LittleGameTheme::Find(config.name);
    if (!theme)
        throw GameError("No little game looks like " + config.name);
    return *theme;
}

// Waiting items don't fit another game's items: a level that the group lacks becomes its highest.
int ToPlayItem(int mergeId, int groupId)
{
    if (MergeDataManager::GetMergeGroupId(mergeId) == groupId)
        return mergeId;
    // With a group that ends at level 5, a waiting item of level 7 becomes level 5, and one of
    // level 3 stays at level 3.
    const int top = MergeDataManager::Instance->GetGroupMaxLevel(groupId);
    return MergeDataManager::GetMergeId(groupId, std::min(MergeDataManager::GetMergeLevel(mergeId), top));
}

// Only resource items of energy or diamonds have a value at the end. Any other id leaves the sums
// as they are.
void AddLeftover(std::vector<MergeReward>& rewards, int mergeId)
{
    const auto [groupId, level] = MergeDataManager::ParseMergeId(mergeId);
    const auto* resource = MergeDataManager::Instance->GetCollectConfig(groupId, level);
    if (!resource)
        return;
    using enum MergeReward::RewardType;
    if (resource->type != MergeData::CollectType::Energy && resource->type != MergeData::CollectType::Diamond)
        return;
    AddUp(rewards, {resource->type == MergeData::CollectType::Energy ? Heart : Diamond, resource->count});
}

} // namespace

// Members are initialised in the order of their declaration, so Name has to stay declared above
// the keys that are built from it.
LittleGameCtrl::LittleGameCtrl(const LittleGameConfig& config)
    : Config(config),
      Name(config.name),
      Heart(LittleGameManager::GetGameHeart(config)),
      KEY_AREA_ARCHIVE_PATH(AreaKey + Name),
      KEY_GAME_ARCHIVE_PATH(ArchiveKey + Name),
      KEY_COUNTDOWN("LittleGameCountDown" + Name),
      m_theme(ThemeOf(config))
{
    // Only the board's record can be loaded here. The kind's record belongs to the derived class,
    // which isn't constructed yet, so gameArchive must not be called.
    LoadAreaArchive();
}

LittleGameCtrl::~LittleGameCtrl()
{
    Expire(); // completions of the board that goes now
}

// ---- The end

WeekPeriod LittleGameCtrl::WeekOf(const LittleGameConfig& config, DateTime now)
{
    // The duration is in hours: 48 becomes 172800 seconds, which is two days.
    return {WeekPeriod::Monday, TimeSpan::Seconds(3600.0 * config.duration), now};
}

void LittleGameCtrl::RefreshCountDown(std::optional<DateTime> endTime)
{
    const DateTime now = GameApp::ProtectLocalTime();
    if (endTime) {
        gameArchive().endTicks = endTime->ticks;
        ShuShuSDK::Track_LittleGame_Start(Name);
    }
    // Must come before IsOver and the time left, as both read endTicks from the record.
    WeekOf(Config, now).CorrectEnd(gameArchive().endTicks, now);
    // A game that has ended gets no countdown, no energy and no invitation, only its settlement
    // window.
    if (IsOver())
        return TryPopSettlementWindow();

    CountDownManager& countDowns = *CountDownManager::Instance;
    const TimeSpan left = DateTime{gameArchive().endTicks} - now;
    countDowns.StartCountDown(KEY_COUNTDOWN, left.TotalSeconds(), Local);
    countDowns.OnComplete(KEY_COUNTDOWN, Local, {this, &LittleGameCtrl::TryPopSettlementWindow});
    Heart->LoadHeart();
    TryPopStartWindow();
}

bool LittleGameCtrl::IsOver()
{
    // The end tick itself already counts as over. So does a fresh record, whose endTicks is 0.
    return GameApp::ProtectLocalTime().ticks >= gameArchive().endTicks;
}

std::string LittleGameCtrl::GetCountdownStr() const
{
    return CountDownManager::Instance->GetCountDownStandardStr(KEY_COUNTDOWN, Local);
}

TimeLeft LittleGameCtrl::GetTimeLeft() const
{
    return {GetCountdownStr(), CountDownManager::Instance->GetCountDownTimeSpan(KEY_COUNTDOWN, Local)};
}

// Includes what producers and gifts still hold, and items that were swept off the board.
LittleGameCtrl::Rewards LittleGameCtrl::GetSettlementRewards()
{
    Rewards rewards = OwesFreeGift() ? SumUp(GetGift().freeRewards) : Rewards();
    for (const Position cell : BoardCells) {
        const UserMergeData::Cell& item = AreaArchive.mergeItems(cell.x, cell.y);
        if (!item || !item->IsFree())
            continue;
        // A resource item counts for itself. Any other item counts only through the products it
        // still holds: a producer with two energy items inside adds those two and nothing for
        // itself.
        if (MergeDataManager::Instance->GetCollectConfig(item->groupId, item->mergeLevel)) {
            AddLeftover(rewards, item->MergeId());
            continue;
        }
        for (const int product : item->products)
            AddLeftover(rewards, product);
    }
    for (const int waiting : AreaArchive.m_queuePlayItems)
        AddLeftover(rewards, waiting);
    return rewards;
}

// The rewards must be summed up before this call, because the board and the queue they come from
// are emptied here. OnSettlement also resets the end time and the gift marks, so nothing after it
// may rely on them.
void LittleGameCtrl::Settlement(const Rewards& rewards)
{
    Pay(rewards, "LittleGameSettlement");
    ClearAreaArchive();
    OnSettlement();
    CountDownManager::Instance->RemoveCountDown(KEY_COUNTDOWN, Local);
    Heart->Clear();
    ShuShuSDK::Track_LittleGame_Settlement(Name);
}

// All rewards are accepted before the one window for them opens; an empty list opens none.
void LittleGameCtrl::Pay(const Rewards& rewards, const std::string& source)
{
    if (rewards.empty())
        return;
    for (const MergeReward& reward : rewards)
        reward.Accept(source);
    GameRewardManager::Instance->Show(GameRewardManager::WindowMode::Pop);
}

void LittleGameCtrl::PerDayLogic()
{
    // Has to be cleared first, or NeedPopStartWindow would go on refusing the invitation that is
    // queued next.
    SetPopupToday(false);
    TryPopStartWindow(); // the last invitation has left the queue
    Heart->PerDayLogic();
}

// ---- Windows that open by themselves. They come from the theme's bundle.

void LittleGameCtrl::TryPopStartWindow()
{
    MapPopManager::Instance->Add("LittleGameStart" + Name)
        .SetCondition([this] { return NeedPopStartWindow(); })
        .SetPop({this, [] { LittleGameScreens::Current().Pop(LittleGameScreens::Window::Start); }});
}

bool LittleGameCtrl::NeedPopStartWindow()
{
    const bool isLive = LittleGameManager::Instance && LittleGameManager::Instance->GameCtrl.get() == this;
    // The invitation waits for a running map without open windows, and popupToday holds it back
    // until PerDayLogic clears that mark.
    return isLive && !gameArchive().popupToday && !IsOver() && HasBundle() && MapState::IsMapRunning() &&
           UIWindowManager::Instance->IsNoUIWindows();
}

// Unlike the invitation, this asks only for the bundle: a settlement doesn't depend on popupToday
// or on a check for open windows here.
void LittleGameCtrl::TryPopSettlementWindow()
{
    MapPopManager::Instance->Add("LittleGameSettlement" + Name)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(SettlementOrder)
        .SetCondition([this] { return HasBundle(); })
        .SetPop({this, [] { LittleGameScreens::Current().Pop(LittleGameScreens::Window::Settlement); }});
    MapPopManager::Instance->CheckPopWindow();
}

void LittleGameCtrl::TryPopFinishWindow(const std::string& popName)
{
    MapPopManager::Instance->Add(popName)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(SettlementOrder)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetCondition([] { return true; })
        .SetPop({this, [] { LittleGameScreens::Current().Pop(LittleGameScreens::Window::Finish); }});
    MapPopManager::Instance->CheckPopWindow();
}

// ---- The board

void LittleGameCtrl::EnterGame()
{
    // LoadBundle comes back to EnterGame when the bundle has arrived, so the player needn't tap
    // again.
    if (!HasBundle())
        return LoadBundle();
    if (IsOver()) // the player is faster than the queue
        return LittleGameScreens::Current().Pop(LittleGameScreens::Window::Settlement);
    if (!m_board) {
        // The layout comes from the bundle, which may have been absent when the controller was
        // constructed. It is tried again here, before the board is built.
        if (!m_hasLayout)
            LoadLayout();
        m_board = std::make_unique<LittleMergeLogic>(*this);
    }
    m_board->ShowMergeArea();
}

void LittleGameCtrl::ExitGame()
{
    if (m_board)
        m_board->HideMergeArea(true);
}

bool LittleGameCtrl::HasBundle(const LittleGameTheme& theme)
{
    return !GameBundleManager::Instance || GameBundleManager::HasLoaded(theme.GetBundleName());
}

void LittleGameCtrl::LoadBundle()
{
    MapState::CheckBundle(m_theme.GetBundleName(), true, false, {this, [this] {
                                                                     // Asked again because the load may have failed.
                                                                     // Without this, EnterGame would start the next load
                                                                     // at once.
                                                                     if (HasBundle())
                                                                         EnterGame();
                                                                 }});
}

void LittleGameCtrl::UnloadBundle()
{
    m_board.reset(); // first: it hides its menu and item bar
    LittleGameScreens::Current().OnUnloadBundle();
    // Comes last, since the windows closed above are made from this bundle.
    if (GameBundleManager::Instance)
        GameBundleManager::UnLoad(m_theme.GetBundleName());
}

// ---- The board's record

void LittleGameCtrl::LoadAreaArchive()
{
    AreaArchive = ArchiveLoader::Load<LittleAreaArchive>(KEY_AREA_ARCHIVE_PATH);
    // The queue itself isn't among the saved fields, so it is rebuilt from the stored list. This
    // must happen before RepairBoard, which filters the queue.
    AreaArchive.m_queuePlayItems.assign(AreaArchive.m_savePlayItems.begin(), AreaArchive.m_savePlayItems.end());
    RepairBoard();
    // Looked at after the repair, which may empty cells: a save that has none left counts as one
    // without a layout.
    m_hasLayout = std::ranges::any_of(BoardCells, [this](Position cell) {
        return AreaArchive.mergeItems(cell.x, cell.y).has_value(); // at least its holes
    });
    if (!m_hasLayout)
        LoadLayout();
}

// For a new board, and for one whose save was damaged.
void LittleGameCtrl::LoadLayout()
{
    // Without bundles there is no layout to read. The board then counts as complete, so that
    // SaveAreaArchive stores it whole.
    if (!GameBundleManager::Instance) {
        m_hasLayout = true;
        return;
    }
    // Read into a separate record, of which only the cells are taken over. The items that already
    // wait in AreaArchive are kept.
    LittleAreaArchive layout;
    const Asset<TextAsset> text = GameBundleManager::GetTextAsset(KEY_AREA_ARCHIVE_PATH);
    m_hasLayout = text && ReadJson(text->text, KindOf<LittleAreaArchive>, &layout);
    if (!m_hasLayout)
        return Log::Error(Tag, "加载游戏区数据失败，请检查游戏区数据配置文件:" + Name);
    AreaArchive.mergeItems = std::move(layout.mergeItems);
    RepairBoard();
}

void LittleGameCtrl::RepairBoard()
{
    FitToBoard(AreaArchive.mergeItems);
    for (const Position position : BoardCells) {
        UserMergeData::Cell& cell = AreaArchive.mergeItems(position.x, position.y);
        // A cell with a value but without ground is a hole of the board and stays as it is. An
        // empty cell does go on to RepairCell, hence the second test below.
        if (cell && !cell->HasGround())
            continue;
        RepairCell(cell);
        if (!cell)
            continue;
        RefillIdleProducer(*cell);
        // A lock or a cooldown needs a gift configuration. An item without one loses both, along
        // with its products.
        if ((cell->giftLock || cell->giftCd > 0) &&
            !MergeDataManager::Instance->GetGiftConfig(cell->groupId, cell->mergeLevel)) {
            cell->giftLock = false;
            cell->giftCd = 0;
            cell->products.clear();
            Log::Error(Tag, Format("修正错误的宝箱:{0},{1}", cell->groupId, cell->mergeLevel));
        }
    }
    std::erase_if(AreaArchive.m_queuePlayItems,
                  [](int mergeId) { return !MergeDataManager::Instance->IsAvailableItem(mergeId); });
}

void LittleGameCtrl::SaveAreaArchive()
{
    // The stored list doesn't follow changes of the queue, so it is renewed here before either way
    // of saving.
    AreaArchive.m_savePlayItems.assign(AreaArchive.m_queuePlayItems.begin(), AreaArchive.m_queuePlayItems.end());
    if (m_hasLayout)
        return ArchiveLoader::Save(KEY_AREA_ARCHIVE_PATH, AreaArchive);
    // Leaving the cells out makes the next load find no layout and try LoadLayout again. Saving
    // the board as it is could pass a broken one off as the player's.
    LittleAreaArchive waiting; // without the board
    waiting.m_nBallAddCount = AreaArchive.m_nBallAddCount;
    waiting.m_savePlayItems = AreaArchive.m_savePlayItems;
    ArchiveLoader::Save(KEY_AREA_ARCHIVE_PATH, waiting);
}

void LittleGameCtrl::ClearAreaArchive()
{
    ArchiveLoader::Clean(KEY_AREA_ARCHIVE_PATH);
    AreaArchive = {};
}

// Works by name alone, so no controller is needed. A live controller of that name still has its
// records in memory and would write them back with its next save.
void LittleGameCtrl::ForgetSaved(const std::string& name)
{
    ArchiveLoader::Clean(AreaKey + name);
    ArchiveLoader::Clean(ArchiveKey + name);
}

void LittleGameCtrl::SaveArchive()
{
    SaveAreaArchive();
    OnSaveArchive();
}

void LittleGameCtrl::AddPlayItem(const MergeReward& reward, bool refresh, const std::string& /*source*/, bool bAddLast)
{
    const int playItem = ToPlayItem(reward.mergeId, Config.m_nItemGroupID);
    // One entry for each piece: a count of 3 puts the id into the queue three times, and 0 adds
    // nothing.
    for (int i = 0; i < reward.count; ++i) {
        if (bAddLast) {
            AreaArchive.m_queuePlayItems.push_back(playItem);
        } else {
            // The count rises with each item put in front: two items added while it stands at 1
            // leave it at 3.
            AreaArchive.m_queuePlayItems.push_front(reward.mergeId);
            ++AreaArchive.m_nBallAddCount;
        }
    }
    // A caller that adds several rewards can pass false until the last one, so the menu is redrawn
    // once.
    if (refresh)
        LittleGameScreens::Current().RefreshMenuWindow();
}

} // namespace fernhill
