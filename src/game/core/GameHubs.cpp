/*
 * Names the places of every hub in one list, so that the order in which the game's parts run can
 * be read and changed here without touching those parts. The constructor creates the places empty;
 * each room later fills its own by name. The strings are therefore the only link between a hub and
 * its rooms, and a name has to be spelled the same on both sides. In the hubs made of Conditions,
 * a name that is not listed throws a GameError when it is filled or asked.
 */
#include "game/core/GameHubs.h"

#include "game/core/MapScene.h"

namespace fernhill {

// Treat the order inside each list as behaviour, not as layout. A manager can stand first in one
// hub and last in another: HeartManager ends mapManagers but begins save. A name with a dot is a
// separate place for a later step of the same manager. MergeLogic comes fifth in mapManagers,
// while MergeLogic.InitGame comes tenth, after the chains, tasks and flash sales. For Conditions
// the order matters as well, since Any stops at the first yes: once one of the offers has
// accepted, those behind it are not asked.
GameHubs::GameHubs()
    : startManagers("startManagers",
                    {"EventStateManager", "PerformanceManager", "MapPopManager", "ShopPopManager", "ABTestManager",
                     "LocalUser", "ProduceManager", "MergeDataManager",
                     "MergeLevelManager", "ItemValueManager", "LittleGameManager", "JigsawPuzzleManager",
                     "TileMatchManager", "LoopStageManager", "StageDifficultyManager", "GameUserItemManager",
                     "PetManager", "SkinManager", "ActivityManager", "TaskDailyRewardManager", "CardSeasonManager",
                     "ItemManualManager", "ContainerStoreManager", "GameRewardManager",
                     "FingerManager", "HotAirBalloonManager", "WeeklyGiftManager", "PiggyBankManager",
                     "DailyRewardManager", "ExemptAdsManager", "AllLocalRankingManager", "BingoManager",
                     "RateUsManager"}),
      mapManagers("mapManagers",
                  {"TaskNpcIDManager", "MaterialItemManager", "EnergyBoosterManager", "ItemBagManager", "MergeLogic",
                   "ChainManager", "MergeTaskManager", "FlashSalesManager", "ChainManager.TryDisuse",
                   "MergeLogic.InitGame", "SubTaskManager", "BattlePassManager", "WeekChallengeManager",
                   "InfiniteRewardManager", "RewardCalenderManager", "StartGiftManager", "HeartManager"}),
      save("save", {"HeartManager", "MergeLogic", "LittleGameManager", "ProduceManager", "ChainManager",
                    "MergeTaskManager", "ItemBagManager", "MaterialItemManager", "ContainerStoreManager",
                    "FlashSalesManager", "CardSeasonManager", "TaskDailyRewardManager", "JigsawPuzzleManager",
                    "TileMatchManager", "PetManager", "SkinManager", "WeekChallengeManager", "BingoManager"}),
      newDay("newDay", {"HeartManager", "EnergyGiftManager", "GlobalVars", "HotAirBalloonManager", "StartGiftManager",
                        "BattlePassManager", "PiggyBankManager", "WeeklyGiftManager", "EnergyBoosterManager",
                        "LocalUser", "LittleGameManager", "JigsawPuzzleManager", "ExemptAdsManager",
                        "MapMaterialManager", "BingoManager"}),
      levelFull("levelFull", {"ChainManager"}),
      levelUp("levelUp", {"StartGiftManager", "TaskDailyRewardManager", "CardSeasonManager", "FlashSalesManager",
                          "MergeTaskManager", "EnergyBoosterManager", "LittleGameManager", "JigsawPuzzleManager",
                          "BingoManager", "RateUsManager", "MapState", "UILevelUp"}),
      tick("tick", {"HeartManager", "SocialLoginManager", "EventStateManager", "AutoHideManager", "UIMask"}),
      mapTick("mapTick", {"MapUIDialog", "UIDevelop", "PerformanceManager", "MapMaterialManager",
                          "WeekChallengeManager", "HotAirBalloonManager", "BattlePassManager", "PiggyBankManager",
                          "WeeklyGiftManager", "TileMatchManager", "AllLocalRankingManager", "BingoManager",
                          "EnergyGiftManager", "UICardPackageTip", "MergeLogic", "LittleGameManager",
                          "LittleMergeLogic", "CastleApplication", "HudManager", "MapPopManager"}),
      mapWindows("mapWindows", {"UIFtue", "UIResPanel", "UICardPackageTip", "RateUsManager", "MapPopManager"}),
      mapLoaded("mapLoaded", {"PreLoadBundleManager", "ChainManager", "MissionManager", "MapMaterialManager",
                              "BuildingManager", "FtueManager"}),
      mapReady("mapReady", {"CardSeasonManager", "JigsawPuzzleManager", "HudManager", "UIResPanel"}),
      map(std::make_unique<MapScene>()),
      popUpShowing("popUpShowing", {"FingerManager", "UIMask"}),
      popUpHiding("popUpHiding", {"HotAirBalloonManager", "UIMask"}),
      tell("tell", {"UIGameTips"}),
      busy("busy", {"PerformanceManager", "FtueManager"}),
      boardPlaying("boardPlaying", {"MergeLogic", "LittleMergeLogic"}),
      boardTouched("boardTouched", {"MergeLogic"}),
      offers("offers", {"LittleGame", "StarterGift", "NoviceGift", "EnergyGift", "BattlePass", "WeeklyGift",
                        "PiggyBank", "EndLessGift", "Shop"}),
      clickRefused("clickRefused", {"EventStateManager", "FtueManager"}),
      backKeyRefused("backKeyRefused", {"UIMessageBox", "UIWaitting", "UIFtue"}),
      canOpen("canOpen", {"HotAirBalloonManager", "InfiniteRewardManager", "SpContainer", "PiggyBankManager",
                          "StartGiftManager", "RewardCalenderManager", "EnergyBoosterManager", "ExemptAdsManager"})
{
}

// The destructor is defined here because the header only declares MapScene, and deleting it
// through the unique_ptr needs the complete type. Defaulting it in the header would break files
// that destroy a GameHubs without including MapScene.h.
GameHubs::~GameHubs() = default;

} // namespace fernhill
