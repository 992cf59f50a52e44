/*
 * Sets up little games for tests without screens, next to the main board that BoardTest provides.
 * The constructor installs the rules, has FairGame built for each "MergeChain" config and hooks
 * the ticks into the frame update. A test then adds games with AddGame, calls Start so that the
 * manager chooses one, and calls Enter before it uses the little board. Helpers look up the
 * current game and board at each call, because a relaunch or a settlement replaces them.
 */
#pragma once

#include "framework/time/CountDownManager.h"
#include "game/core/app/hubs/LittleGameHub.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/Install.h"
#include "game/little_games/game/LittleGameHeart_Local.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "support/BoardTest.h"

namespace fernhill::tests {

// Lives in the game's archive, so the count is still there after a relaunch.
struct FairArchive : LittleGameArchive {
    int made = 0;
};
RECORD_OF(FairArchive, LittleGameArchive, made)

// A little game without a kind of its own: counts what is made, and catches a fourth fruit.
class FairGame final : public LittleGameKind<LittleGameConfig_MergeChain, FairArchive> {
public:
    using LittleGameKind::LittleGameKind;

    void OnAddItem(Position, const Item& item) override
    {
        ++m_archive.made;
        wasKnown = Board()->GetUserMergedInfo(item.MergeId()) >= UserMergeData::Obtained;
    }
    bool IsCatcher(int producerId) const override { return producerId == catcher; }
    // Returning true tells the board that the item has been taken, so it isn't placed on a cell.
    bool TryCatch(Position, int mergeId) override { return caught.push_back(mergeId), true; }
    void OnBurst(Position) override { ++bursts; }
    int Made() const { return m_archive.made; }

    int catcher = 0, bursts = 0;
    bool wasKnown = false; // the last item, before it was made
    std::vector<int> caught;
};

// Little games without screens, beside the main board of a BoardTest. It is Wednesday, 3 January 2024, 12:00.
class LittleGameTest : public BoardTest {
protected:
    static constexpr int Ticket = 3100; // an item to play with; up to level 5

    LittleGameTest()
    {
        items.groupConfig[Ticket / 100].maxLevel = 5;
        LittleGameSettingData& table = *LittleGameSettingData::Instance;
        // 1 January 2024 is a Monday, and the turns of the games are counted from it.
        std::tie(table.startYear, table.startMonth, table.startDay) = std::tuple(2024, 1, 1);
        ModuleSwitch::Instance->LittleGame.cloudKey = "LittleGame";
        ModuleSwitch::Instance->LittleGame.state = true;
        MergeAppSettingData::Instance->SkipConfig = 50;
        InstallLittleGameRules(hubs);
        LittleGameHub::Instance->createCtrl.Fill(
            "MergeChain", [](const LittleGameConfig& config) -> std::unique_ptr<LittleGameCtrl> {
                // The cast throws if a config of another type is registered under this name.
                return std::make_unique<FairGame>(dynamic_cast<const LittleGameConfig_MergeChain&>(config));
            });
        // Each frame runs the ticks of the map and the board first, then timers and countdowns.
        game.onUpdate = [this] {
            hubs.mapTick.Run(), hubs.boardTick.Run(), Timer::Update(), CountDownManager::Instance->Update();
        };
        CountDownManager::Instance->StartWork();
        SetTime(DateTime::Of(2024, 1, 3, 12));
        Reset();
    }

    // Duration and interval are in hours, so 168 is a week without a pause. The values make a
    // config that the manager accepts; tests spoil single ones through the returned reference.
    static LittleGameConfig_MergeChain& AddGame(const char* name, int duration = 168, int interval = 0)
    {
        auto config = std::make_unique<LittleGameConfig_MergeChain>();
        config->name = name;
        config->active = true;
        config->openLevel = 8;
        config->duration = duration;
        config->interval = interval;
        config->heartType = HeartType::Global;
        config->heartConfig.priceGroup = {{10, 100}, {20, 100}, {30, 50}};
        config->m_nItemGroupID = Ticket / 100;
        config->m_nTaskGiveItemLevelX = 1000;
        config->m_nTaskGiveItemNumN1 = config->m_nTaskGiveItemNumN2 = 1;
        config->collectItems = {{Fruit + 4}, {Fruit + 5}};
        config->buyRewards = config->freeRewards = std::vector<MergeReward>(3);
        // The object stays in place when its pointer moves into the list, so this reference is
        // valid until the list is cleared.
        LittleGameConfig_MergeChain& added = *config;
        LittleGameSettingData::Instance->configs.push_back(std::move(config));
        return added;
    }

    // --- Time and sessions
    static void SetTime(DateTime utc) { Frame::Current().Time().SetVirtualUtc(utc); }
    void Pass(double seconds)
    {
        // The clock jumps, and the time between isn't played frame by frame.
        SetTime(GameApp::ProtectUTCTime().AddSeconds(seconds));
        Step(), Step(); // a countdown ends, and its callback has run
    }
    // Call it after AddGame, since the manager chooses among the games in the table.
    void Start() { session->Create<LittleGameManager>(); }
    void Relaunch()
    {
        Restart();
        Start();
    }

    // --- The little board
    static LittleGameManager& Games() { return *LittleGameManager::Instance; }
    // Throws if the current game is of another kind, and needs a manager that has one.
    static FairGame& Fair() { return dynamic_cast<FairGame&>(*Games().GameCtrl); }
    static LittleMergeLogic& Little() { return *LittleMergeLogic::Instance; }
    void Enter()
    {
        // The main board is hidden first, so that the little one can take over the play.
        Hide();
        Fair().EnterGame();
        Settle();
    }
    void Settle()
    {
        // These are the steps the board has put off, not the queue of items that this class's
        // Waiting() copies.
        Little().Waiting().RunAll();
        Step();
    }
    static Item& Lay(Position cell, int mergeId, int lockLevel = 0)
    {
        if (lockLevel == 0) {
            Little().SetMergeItem(cell, mergeId);
        } else {
            // An id is the group times 100 plus the level: 3102 is group 31, level 2.
            Item locked(mergeId / 100, mergeId % 100);
            locked.lockLevel = lockLevel;
            Little().SetMergeItem(cell, locked);
        }
        return *Little().GetMergeItem(cell);
    }
    static int On(Position cell) // a bubble is the negative id of its item
    {
        const Item* item = Little().GetMergeItem(cell);
        return !item ? Empty : item->IsBubble() ? -item->rewardFromId : item->MergeId();
    }
    void Use(Position cell, int times = 1)
    {
        // The first tap on a cell that isn't selected only selects it, so one more is added:
        // Use(cell, 2) then taps three times. Settling after each tap completes its effect before
        // the next.
        for (times += Little().SelectPos() != cell; times > 0; --times)
            Little().Tap(cell), Settle();
    }
    static Ids Waiting()
    {
        const std::deque<int>& queue = Fair().AreaArchive.m_queuePlayItems;
        return {queue.begin(), queue.end()};
    }
};

} // namespace fernhill::tests
