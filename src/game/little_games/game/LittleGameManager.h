#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeTask.h"
#include "game/little_games/game/LittleGameCtrl.h"

namespace fernhill {

// Decides which little game is live: one at a time, a new one each Monday. The rest of the game reaches it as
// `LittleGameManager::Instance->GameCtrl`, after asking IsActive.
class LittleGameManager final : public Single<LittleGameManager>, public Object {
public:
    static constexpr char KEY_ACTIVE_GAME[] = "ActiveLittleGame"; // the live game's name in the save

    LittleGameManager(); // restores the live game, or starts the next one
    ~LittleGameManager() override;

    std::unique_ptr<LittleGameCtrl> GameCtrl; // none between two games

    bool IsActive() const { return GameCtrl != nullptr; }
    LittleGameCtrl& Live() const;                                                     // an error between two games
    std::optional<MergeReward> GetOrderItems(const MergeTask::TaskItem& order) const; // what the order also pays

    void TryCreateGameCtrl(); // does nothing while a game is live
    void ClearCtrl();         // ends the live game without paying
    // Pays, ends the live game and starts the next. The window that calls this is gone afterwards, and so is GameCtrl.
    void Settlement(std::vector<MergeReward> rewards);

    void SaveUserData();
    void Update();

    bool CanShowPayGift() const; // gifts are for sale today
    bool CanShowEnergyGift() const { return false; }

    // --- The rotation
    struct Turn {
        const LittleGameConfig* config = nullptr;
        DateTime endTime;
    };
    std::optional<Turn> GetTurn(DateTime now, int mergeLevel) const;                    // none when its end has passed
    const LittleGameConfig* GetActiveConfig(std::optional<DateTime>& endTime);          // loads a missing bundle first
    static std::unique_ptr<LittleGameCtrl> GetGameCtrl(const LittleGameConfig& config); // none for an unknown kind
    static std::unique_ptr<LittleGameHeart> GetGameHeart(const LittleGameConfig& config);

    // --- Nobody uses these yet: for features that follow which little game is on.
    const std::string& ActiveGame() const { return m_activeGame; } // empty when none
    int GetPlayItemGroup() const;                                  // 0 when none

private:
    void SetActiveGame(std::string name);
    bool RestoreGame();
    void StartGame(const LittleGameConfig& config, DateTime endTime);
    void RetryAtMidnight();
    static void RefreshOrders();

    std::vector<const LittleGameConfig*> m_configs; // those without faults
    std::string m_activeGame;
};

} // namespace fernhill
