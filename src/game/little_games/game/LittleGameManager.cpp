/*
 * Keeps at most one little game live and stores its name, so that the next session can restore it.
 * TryCreateGameCtrl is the single way in: it restores the saved game, else starts the one whose
 * turn the rotation gives, else tries again at midnight. Ending a game clears the name, destroys
 * the controller, informs orders and listeners, and goes back to TryCreateGameCtrl. Orders of the
 * main board read the live game through GetOrderItems, so they are refreshed after each such
 * change.
 */
#include "game/little_games/game/LittleGameManager.h"

#include "framework/helpers/GameDebug.h"
#include "framework/time/CountDownManager.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/KeptRewards.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/LittleGameHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/states/MapState.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/little_games/game/LittleGameCheck.h"
#include "game/little_games/game/LittleGameHeart_Local.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "LittleGameManager";
constexpr char RetryKey[] = "TryCreateGameCtrl";
constexpr auto Local = CountDownManager::CountDownType::Local;

} // namespace

LittleGameManager::LittleGameManager()
    : Single("重复的单例：LittleGameManager"), m_activeGame(DB::GetString(KEY_ACTIVE_GAME))
{
    // The list holds plain pointers into the settings table, which has to outlive this manager. A
    // config with faults can neither be started nor restored.
    for (const auto& config : LittleGameSettingData::Instance->configs) {
        const std::vector<std::string> faults = FaultsOf(*config);
        if (faults.empty())
            m_configs.push_back(config.get());
        for (const std::string& fault : faults)
            Log::Error(Tag, Format("{0} is left out: {1}", config->name, fault));
    }
    // A clock that was set back makes running countdowns wrong: a live game computes its own anew,
    // and without one the search for a game is repeated.
    const auto waitAnew = [this] { GameCtrl ? GameCtrl->RefreshCountDown({}) : TryCreateGameCtrl(); };
    MessageCenter::AddListener(MessageName::ON_CLOCK_SET_BACK, Callback<>(this, waitAnew));
    // Comes last, because it needs the filled config list.
    TryCreateGameCtrl();
}

LittleGameManager::~LittleGameManager()
{
    Expire();
}

// ---- Starting a game

LittleGameCtrl& LittleGameManager::Live() const
{
    if (!GameCtrl)
        throw GameError("No little game is live");
    return *GameCtrl;
}

void LittleGameManager::TryCreateGameCtrl()
{
    // RestoreGame stands last because it acts: it clears the saved name when it fails. While the
    // module is switched off, the name stays in the save.
    if (!ModuleSwitch::Instance->LittleGame.IsActive() || GameCtrl || RestoreGame())
        return;
    // GetActiveConfig fills this whenever it returns a config, so the end time can be read without
    // another check.
    std::optional<DateTime> endTime;
    if (const LittleGameConfig* config = GetActiveConfig(endTime))
        StartGame(*config, *endTime);
    else
        RetryAtMidnight();
}

bool LittleGameManager::RestoreGame()
{
    // The rotation, the active flag and the player's level are not asked here: a game that has
    // begun goes on even if the turn would now fall to another.
    const auto saved = std::ranges::find(m_configs, m_activeGame, &LittleGameConfig::name);
    GameCtrl = saved != m_configs.end() ? GetGameCtrl(**saved) : nullptr;
    if (!GameCtrl) {
        SetActiveGame({});
        return false;
    }
    // No end time is passed, unlike in StartGame, where the turn supplies it.
    GameCtrl->RefreshCountDown({});
    RefreshOrders();
    MessageCenter::SendMessage(MessageName::ON_LITTLE_CTRL_CHANGE);
    return true;
}

void LittleGameManager::StartGame(const LittleGameConfig& config, DateTime endTime)
{
    // The old save goes before the new controller is created, and the new one is written below,
    // once the first items are in it.
    LittleGameCtrl::ForgetSaved(config.name); // of a run that was never settled
    GameCtrl = GetGameCtrl(config);
    if (!GameCtrl)
        return RetryAtMidnight();
    SetActiveGame(GameCtrl->Name);
    // Drops saved energy, purchases and adverts of an earlier game of this name. The player's own
    // energy ignores this call.
    GameCtrl->Heart->Clear();
    for (const int mergeId : config.m_listItemsBeginGive)
        GameCtrl->AddPlayItem({MergeReward::RewardType::LittleGameItem, 1, mergeId}, false, {}, true);
    GameCtrl->RefreshCountDown(endTime);
    GameCtrl->SaveArchive();
    RefreshOrders();
    // This message marks a new game only. The change message is also sent when a game is restored
    // or ends.
    MessageCenter::SendMessage(MessageName::ON_LITTLE_CTRL_OPEN);
    MessageCenter::SendMessage(MessageName::ON_LITTLE_CTRL_CHANGE);
    if (MergeLogic::Instance)   // else the session is being built, and the map delivers them when it has loaded
        KeptRewards::Deliver(); // items that were won between two games
}

// The completion leads back to TryCreateGameCtrl, which comes here again while no game can start,
// so the search repeats daily.
void LittleGameManager::RetryAtMidnight()
{
    CountDownManager::Instance->StartCountDown(RetryKey, TimeLeftToday().TotalSeconds(), Local);
    CountDownManager::Instance->OnComplete(RetryKey, Local, {this, &LittleGameManager::TryCreateGameCtrl});
}

void LittleGameManager::SetActiveGame(std::string name)
{
    m_activeGame = std::move(name);
    DB::SetString(KEY_ACTIVE_GAME, m_activeGame);
}

// ---- The rotation

std::optional<LittleGameManager::Turn> LittleGameManager::GetTurn(DateTime now, int mergeLevel) const
{
    // The slots of all games that take part lie end to end from the start date, and the cycle
    // repeats. With two games of 168 hours each, hour 520 is 184 hours into the second cycle:
    // taking off 168 leaves 16, taking off 168 again goes below zero, so the second game has its
    // turn.
    const LittleGameSettingData& table = *LittleGameSettingData::Instance;
    const auto slotHours = [](const LittleGameConfig& config) { return config.duration + config.interval; };
    std::vector<const LittleGameConfig*> takingPart;
    int cycleHours = 0;
    for (const LittleGameConfig* config : m_configs) {
        // A skipped game takes up no hours, so the cycle is shorter for a player of low level, and
        // reaching a new level can shift whose turn it is.
        if (!config->active || config->openLevel > mergeLevel)
            continue;
        takingPart.push_back(config);
        cycleHours += slotHours(*config);
    }
    const DateTime start = DateTime::Of(table.startYear, table.startMonth, table.startDay);
    const double hours = (now - start).TotalSeconds() / 3600;
    // Division by an empty cycle gives no number, and before the start date the remainder would be
    // negative and pick the first game.
    if (cycleHours == 0 || hours < 0)
        return {};

    double left = std::fmod(hours, cycleHours);
    GameDebug::Log(">>>> 小游戏计算开始时间 ：",
                   Format("   完成轮数 ：{0}    modHours : {1}", int(hours / cycleHours), left));
    for (const LittleGameConfig* config : takingPart) {
        if ((left -= slotHours(*config)) >= 0)
            continue;
        const WeekPeriod week = LittleGameCtrl::WeekOf(*config, now);
        // Once the game's week is over, the rest of its slot stays empty; the next game does not
        // move up.
        return week.Runs(now) ? std::optional(Turn{config, week.end}) : std::nullopt;
    }
    // The remainder is smaller than the sum of the slots, so the loop has already returned.
    return {};
}

const LittleGameConfig* LittleGameManager::GetActiveConfig(std::optional<DateTime>& endTime)
{
    endTime.reset();
    const std::optional<Turn> turn = GetTurn(GameApp::ProtectLocalTime(), LocalUser::Current()->MergeLevel());
    if (!turn)
        return nullptr;
    const LittleGameTheme& theme = *LittleGameTheme::Find(turn->config->name);
    // The turn is not used until the bundle is there. The callback checks for it again and then
    // repeats the whole search, since the turn may have changed meanwhile. It can hold the theme
    // by reference because themes live in a static table.
    if (!LittleGameCtrl::HasBundle(theme)) {
        MapState::CheckBundle(theme.GetBundleName(), true, false, {this, [this, &theme] {
                                                                       if (LittleGameCtrl::HasBundle(theme))
                                                                           TryCreateGameCtrl();
                                                                   }});
        return nullptr;
    }
    endTime = turn->endTime;
    return turn->config;
}

std::unique_ptr<LittleGameCtrl> LittleGameManager::GetGameCtrl(const LittleGameConfig& config)
{
    // Each creator returns null for a config that is not of its kind; the first one that accepts
    // it wins.
    for (const auto& create : LittleGameHub::Instance->createCtrl) {
        if (std::unique_ptr<LittleGameCtrl> ctrl = create(config))
            return ctrl;
    }
    return nullptr;
}

std::unique_ptr<LittleGameHeart> LittleGameManager::GetGameHeart(const LittleGameConfig& config)
{
    if (config.heartType == HeartType::Global)
        return std::make_unique<LittleGameHeart_Global>();
    // This heart keeps a reference into the config, so the config has to outlive it.
    return std::make_unique<LittleGameHeart_Local>(config);
}

// ---- Orders of the main board

void LittleGameManager::RefreshOrders()
{
    // GetOrderItems reads GameCtrl, so callers set or reset that before they come here.
    if (MergeTaskManager::Instance)
        MergeTaskManager::Instance->RefreshLittleGameTask();
}

std::optional<MergeReward> LittleGameManager::GetOrderItems(const MergeTask::TaskItem& order) const
{
    if (!GameCtrl)
        return {};
    const LittleGameConfig& config = GameCtrl->Config;
    // What the order has promised to the same game holds, also when the player's level now gives less or nothing.
    const std::vector<MergeReward>& promised = order.m_rewardLittleItem;
    // The id without its last two digits is the item group: 12303 belongs to group 123. A promise
    // from another game fails this test and is worked out anew.
    if (!promised.empty() && promised.front().mergeId / 100 == config.m_nItemGroupID)
        return promised.front();
    const ItemValueManager& values = *ItemValueManager::Instance;
    int difficulty = 0;
    for (const MergeTask::CollectItem& entry : order.collects)
        difficulty += values.GetDifficultyValue(entry.mergeId);

    // The order's total difficulty picks the divisor and the item, but the count is rounded down
    // for each entry. With a limit of 60, a hard divisor of 10 and start ratios of 1, difficulties
    // 35 and 35 make a hard order that gives 3 + 3 = 6, not 7.
    const bool isHard = difficulty >= config.m_nTaskGiveItemLevelX;
    const float divisor = float(isHard ? config.m_nTaskGiveItemNumN2 : config.m_nTaskGiveItemNumN1);
    int count = 0;
    for (const MergeTask::CollectItem& entry : order.collects)
        count += int(float(values.GetDifficultyValue(entry.mergeId)) / values.GetStartRatio(entry.mergeId) / divisor);
    if (count <= 0)
        return {};
    const int mergeId = MergeDataManager::GetMergeId(config.m_nItemGroupID, isHard ? 1 : 0);
    return MergeReward(MergeReward::RewardType::LittleGameItem, count, mergeId);
}

int LittleGameManager::GetPlayItemGroup() const
{
    return GameCtrl ? GameCtrl->Config.m_nItemGroupID : 0;
}

bool LittleGameManager::CanShowPayGift() const
{
    // The weekday follows the device's local time, while the rotation uses ProtectLocalTime.
    return Contains(LittleGameSettingData::Instance->m_listOpenGiftDay,
                    Frame::Current().Time().DeviceLocal().DayOfWeek());
}

// ---- Ending a game

void LittleGameManager::Settlement(std::vector<MergeReward> rewards)
{
    if (!GameCtrl)
        return;
    // Pays while the controller still exists, as ClearCtrl destroys it. The rewards were taken by
    // value, so they do not depend on the window that passed them.
    GameCtrl->Settlement(rewards);
    ClearCtrl();
}

void LittleGameManager::ClearCtrl()
{
    // The name goes first, or TryCreateGameCtrl at the end would restore the game that is just
    // ending. The bundle is unloaded through the controller, hence before the reset, and the
    // messages follow it, so listeners find no live game.
    SetActiveGame({});
    if (GameCtrl)
        GameCtrl->UnloadBundle();
    GameCtrl.reset();
    RefreshOrders();
    MessageCenter::SendMessage(MessageName::ON_LITTLE_CTRL_OVER);
    MessageCenter::SendMessage(MessageName::ON_LITTLE_CTRL_CHANGE);
    TryCreateGameCtrl();
}

// ---- The live game

void LittleGameManager::SaveUserData()
{
    if (GameCtrl)
        GameCtrl->SaveArchive();
}

void LittleGameManager::Update()
{
    if (GameCtrl)
        GameCtrl->Heart->Update();
}

} // namespace fernhill
