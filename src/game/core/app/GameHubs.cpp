/*
 * Sets up the object through which rooms plug their work into the game, and fixes the order of
 * that work. The constructor gives each set of places its name and the ordered names that can be
 * filled, then creates the subject hubs. Rooms fill places by these names in their Install
 * functions, and the game later runs what was filled. AllEmptyPlaces gathers what is still open
 * here and in the subject hubs. A name used in Fill must match the one listed here letter for
 * letter.
 */
#include "game/core/app/GameHubs.h"

#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/BootHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/DevelopHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/LittleGameHub.h"
#include "game/core/app/hubs/OrderHub.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/app/hubs/ShopHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/states/MapScene.h"

namespace fernhill {

// Creates one hub for each type and remembers its address. The comma fold works from left to
// right, so both creation and m_subjects follow the order of the type list. m_parts owns the hubs;
// m_subjects only points at them, so a part must neither move nor be removed while this object
// lives. Each type has to derive from Hub for its pointer to fit.
template <class... Subjects>
void GameHubs::CreateSubjects()
{
    (m_subjects.push_back(&m_parts.Create<Subjects>()), ...);
}

// The position in a list is the rule to keep when a place is added: put it after whatever its work
// relies on. In mapManagers, MergeLogic is fifth but MergeLogic.InitGame tenth, so the game starts
// only after ChainManager and MergeTaskManager have had their turn. One manager can thus have
// several places, told apart by a suffix. The same name can also stand in several lists at
// different positions: HeartManager is 17th in mapManagers but first in save, newDay and tick,
// which can run before it is built, so such callbacks must cope with its absence.
GameHubs::GameHubs()
    : Hub("GameHubs"),
      startManagers(this, "startManagers",
                    {"GamePurchase",
                     "EventStateManager",
                     "PerformanceManager",
                     "MapPopManager",
                     "ShopPopManager",
                     "PerDayLogicManager",
                     "PerFixedTimeLogicManager",
                     "ABTestManager",
                     "LocalUser",
                     "ThinkingAnalyticsUtils",
                     "ProduceManager",
                     "MergeDataManager",
                     "UnknownItems",
                     "MergeLevelManager",
                     "ItemValueManager",
                     "LittleGameManager",
                     "JigsawPuzzleManager",
                     "TileMatchManager",
                     "LoopStageManager",
                     "StageDifficultyManager",
                     "GameUserItemManager",
                     "PetManager",
                     "SkinManager",
                     "ActivityManager",
                     "TaskDailyRewardManager",
                     "CardSeasonManager",
                     "ItemManualManager",
                     "ContainerStoreManager",
                     "GameRewardManager",
                     "RewardCodes",
                     "FingerManager",
                     "Glance",
                     "HotAirBalloonManager",
                     "WeeklyGiftManager",
                     "EnergyGiftManager",
                     "PiggyBankManager",
                     "DailyRewardManager",
                     "AdsAdapter",
                     "ExemptAdsManager",
                     "AllLocalRankingManager",
                     "BingoManager",
                     "RateUsManager",
                     "CastleApplication"}),
      mapManagers(this, "mapManagers",
                  {"TaskNpcIDManager", "MaterialItemManager", "EnergyBoosterManager", "ItemBagManager", "MergeLogic",
                   "ChainManager", "MergeTaskManager", "FlashSalesManager", "ChainManager.TryDisuse",
                   "MergeLogic.InitGame", "SubTaskManager", "BattlePassManager", "WeekChallengeManager",
                   "InfiniteRewardManager", "RewardCalenderManager", "StartGiftManager", "HeartManager",
                   "MapMaterialManager"}),
      save(this, "save", {"HeartManager",
                          "MergeLogic",
                          "LittleGameManager",
                          "ProduceManager",
                          "ChainManager",
                          "MergeTaskManager",
                          "ItemBagManager",
                          "MaterialItemManager",
                          "ContainerStoreManager",
                          "FlashSalesManager",
                          "CardSeasonManager",
                          "UnknownItems",
                          "TaskDailyRewardManager",
                          "JigsawPuzzleManager",
                          "TileMatchManager",
                          "PetManager",
                          "SkinManager",
                          "WeekChallengeManager",
                          "BingoManager",
                          "GameUserItemManager"}),
      newDay(this, "newDay",
             {"HeartManager", "GlobalVars", "HotAirBalloonManager", "StartGiftManager", "BattlePassManager",
              "PiggyBankManager", "EnergyBoosterManager", "LocalUser", "LittleGameManager", "JigsawPuzzleManager",
              "ExemptAdsManager", "MapMaterialManager", "BingoManager", "AdsAdapter", "ReturnGiftManager",
              "InfiniteRewardManager", "HudManager"}),
      levelFull(this, "levelFull", {"ChainManager"}),
      levelUp(this, "levelUp",
              {"StartGiftManager", "TaskDailyRewardManager", "CardSeasonManager", "FlashSalesManager",
               "MergeTaskManager", "EnergyBoosterManager", "LittleGameManager", "JigsawPuzzleManager", "BingoManager",
               "RateUsManager", "AdsAdapter", "MapState", "UILevelUp"}),
      tick(this, "tick",
           {"HeartManager", "SocialLoginManager", "EventStateManager", "AutoHideManager", "Glance", "UIMask"}),
      mapTick(this, "mapTick",
              {"MapUIDialog", "UIDevelop", "PerformanceManager", "MapMaterialManager", "WeekChallengeManager",
               "HotAirBalloonManager", "BattlePassManager", "PiggyBankManager", "WeeklyGiftManager", "TileMatchManager",
               "GameUserItemManager", "AllLocalRankingManager", "BingoManager", "EnergyGiftManager", "UICardPackageTip",
               "LittleGameManager"}),
      boardTick(this, "boardTick", {"MergeLogic", "LittleMergeLogic"}),
      townTick(this, "townTick", {"ThreadManager", "CastleApplication"}),
      lateMapTick(this, "lateMapTick", {"HudManager", "MapPopManager"}),
      mapWindows(this, "mapWindows",
                 {"UIFtue", "UIResPanel", "UICardPackageTip", "RateUsManager", "AdsAdapter.TagPurchase"}),
      mapLoaded(this, "mapLoaded",
                {"PreLoadBundleManager", "ChainManager", "MissionManager", "MapMaterialManager", "BuildingManager",
                 "ReturnGiftManager", "FtueManager"}),
      mapReady(this, "mapReady",
               {"StoryManager", "CardSeasonManager", "KeptRewards", "PetManager", "HudManager", "UIResPanel",
                "UILevelUp", "TownNews"}),
      map(std::make_unique<MapScene>()),
      popUpShowing(this, "popUpShowing", {"MapPopManager", "Glance", "FingerManager", "UIMask"}),
      popUpHiding(this, "popUpHiding", {"HotAirBalloonManager", "Glance", "UIMask"}),
      tell(this, "tell", {"UIGameTips"}),
      busy(this, "busy", {"UILoadingGame", "PerformanceManager", "FtueManager"}),
      boardPlaying(this, "boardPlaying", {"MergeLogic", "LittleMergeLogic"}),
      boardTouched(this, "boardTouched", {"MergeLogic", "LittleMergeLogic"}),
      offers(this, "offers",
             {"LittleGame", "StarterGift", "NoviceGift", "EnergyGift", "BattlePass", "WeeklyGift", "PiggyBank",
              "EndLessGift", "Shop"}),
      clickRefused(this, "clickRefused", {"EventStateManager", "FtueManager", "UICollectItemMenu", "UIResPanel"}),
      backKeyRefused(this, "backKeyRefused", {"MapPopManager", "UIMessageBox", "UIWaitting", "UIMockADS", "UIFtue"})
{
    // This has to happen in the body: m_parts and m_subjects are declared last, so they are ready
    // only after all the places above. A new subject hub must be added to this list, or its
    // Instance is missing when a room's Install uses it, as InstallCore does with ContentHub and
    // RewardHub.
    CreateSubjects<DevelopHub, BootHub, ContentHub, PlayerFacts, RewardHub, BoardHub, OrderHub, HudHub, BoardScreenHub,
                   TownHub, PeopleHub, ServicesHub, ShopHub, LittleGameHub>();
}

// Defaulted here and not in the header, because unique_ptr needs the complete MapScene to delete
// it and the header only declares that class. Members go in reverse order: first the list of
// pointers, then the subject hubs, then the places.
GameHubs::~GameHubs() = default;

// Looks afresh at each call, so ask only after every room has been installed; earlier, places that
// are about to be filled are reported too.
std::vector<std::string> GameHubs::AllEmptyPlaces() const
{
    std::vector<std::string> names = EmptyPlaces();
    // Own places come first, then those of the subjects in the order of their creation. Nothing is
    // sorted or dropped, and an empty result means that every place is filled.
    for (const Hub* subject : m_subjects)
        std::ranges::move(subject->EmptyPlaces(), std::back_inserter(names));
    return names;
}

} // namespace fernhill
