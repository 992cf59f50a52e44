#pragma once

#include "game/core/player/ArchiveLoader.h"
#include "game/core/schedule/WeekPeriod.h"
#include "game/core/text/TimeLeft.h"
#include "game/little_games/game/LittleGameArchive.h"
#include "game/little_games/game/LittleGameHeart.h"
#include "game/little_games/game/LittleGameTheme.h"

#include <optional>

namespace fernhill {

class LittleMergeLogic;

// The live little game: its board's record, its energy, its end, and the items that wait to be played. Each kind
// derives from LittleGameKind and overrides the steps under "What kinds answer". The rules run without pictures; what
// is shown goes through LittleGameScreens and the board's view.
class LittleGameCtrl : public Object {
public:
    using Item = UserMergeData::MergeItem;
    using Rewards = std::vector<MergeReward>;

    ~LittleGameCtrl() override;

    const LittleGameConfig& Config;
    const std::string Name; // of the game; ends all its keys in the save
    LittleAreaArchive AreaArchive;
    const std::unique_ptr<LittleGameHeart> Heart;

    const LittleGameTheme& Theme() const { return m_theme; }
    LittleMergeLogic* Board() const { return m_board.get(); } // none until the game is entered

    // --- What kinds answer
    virtual LittleGameArchive& gameArchive() = 0;
    virtual void OnSaveArchive() = 0;
    virtual void OnSettlement() = 0;                // its record starts anew
    virtual float GetProgress() const { return 0; } // 0 to 1

    // An item was created or merged on the little board. Its discovery state hasn't risen yet.
    virtual void OnAddItem(Position /*cell*/, const Item&) {}
    virtual bool CanTapBubble() const { return true; } // waiting items may come onto the board
    // A product of a producer that may be caught. True: the game keeps and shows it, and nothing is placed.
    virtual bool IsCatcher(int /*producerId*/) const { return false; }
    virtual bool TryCatch(Position /*producer*/, int /*mergeId*/) { return false; }
    virtual void OnBurst(Position /*cell*/) {}                   // a used-up producer has burst here
    virtual void AddBallExp(Position /*cell*/, int /*count*/) {} // a resource item was used here
    virtual Item* GetContainer() { return nullptr; }             // the producer that the game keeps beside the board

    // --- The end (LittleGameCtrl.cpp)
    static WeekPeriod WeekOf(const LittleGameConfig& config, DateTime now);
    void RefreshCountDown(std::optional<DateTime> endTime); // of a new game; a restored one knows its own
    std::string GetCountdownStr() const;                    // "2d 5h"
    TimeLeft GetTimeLeft() const;
    bool IsOver();                           // it waits for its settlement
    Rewards GetSettlementRewards();          // the diamonds and energy that are left, and an owed gift
    void Settlement(const Rewards& rewards); // pays and clears; LittleGameManager then drops the controller
    void PerDayLogic();

    // --- Windows that open by themselves
    void TryPopStartWindow();
    void TryPopSettlementWindow();
    void TryPopFinishWindow(const std::string& popName);
    bool NeedPopStartWindow();
    void SetPopupToday(bool popupToday) { gameArchive().popupToday = popupToday; }

    // --- The board and its record
    void EnterGame(); // once the theme's bundle is there
    void ExitGame();  // to the town
    void LoadAreaArchive();
    void SaveAreaArchive();
    void ClearAreaArchive();
    void SaveArchive();
    static bool HasBundle(const LittleGameTheme& theme); // always, in a program without bundles
    bool HasBundle() const { return HasBundle(m_theme); }
    void UnloadBundle(); // with the board and the windows
    static void ForgetSaved(const std::string& name);

    // Waiting items: at the back they become the same level of the game's own group; at the front they stay as they
    // are.
    void AddPlayItem(const MergeReward& reward, bool refresh, const std::string& source, bool bAddLast);

    // --- The game's gift: a paid part, and a free one after it (LittleGameCtrl_Gifts.cpp)
    struct Gift {
        int code = 0; // of the purchase
        const Rewards& buyRewards;
        const Rewards& freeRewards;
    };
    Gift GetGift() const { return {Config.giftCode, Config.buyRewards, Config.freeRewards}; }
    bool CanShowGift() { return !HasBuyGift() || !HasClaimFreeGift(); }
    bool HasBuyGift() { return gameArchive().m_nBuyGift > 0; }
    bool HasClaimFreeGift() { return gameArchive().m_nFreeGift > 0; }
    bool OwesFreeGift() { return HasBuyGift() && !HasClaimFreeGift(); }
    void BuyGift();
    void ClaimFreeGift(); // the caller has asked HasBuyGift

    // --- The energy gift, likewise
    bool HasBuyEnergyGift() { return gameArchive().buyEnergyGift; }
    bool HasClaimFreeEnergyGift() { return gameArchive().claimFreeEnergyGift; }
    void BuyEnergyGift();
    void ClaimFreeEnergyGift();

    // The paid part was credited. When that game is over, the free part comes along: nobody can claim it any more.
    static void OnGiftPaid(const std::string& giftName, const std::string& gameName, int64_t endTicks);

    // --- Nobody uses this yet: for a button that goes once both parts of the energy gift are taken.
    bool CanShowEnergyGift() { return !HasBuyEnergyGift() || !HasClaimFreeEnergyGift(); }

protected:
    explicit LittleGameCtrl(const LittleGameConfig& config); // throws for a name without a theme

    virtual std::string GiftName() const { return "BallGift"; } // in the sources of purchases

    const std::string KEY_AREA_ARCHIVE_PATH, KEY_GAME_ARCHIVE_PATH, KEY_COUNTDOWN;

private:
    void LoadBundle(); // and enters the game
    void LoadLayout();
    void RepairBoard();
    static void Pay(const Rewards& rewards, const std::string& source);
    std::string SourceOf(const std::string& giftName) const { return giftName + "_" + Name; } // of a purchase
    void Buy(const Gift& gift, const std::string& giftName);

    const LittleGameTheme& m_theme;
    std::unique_ptr<LittleMergeLogic> m_board;
    bool m_hasLayout = true; // false: the board's first layout is missing, so only waiting items are stored
};

// The part of a kind that only depends on its configuration and its saved record:
//
//     class LittleGameCtrl_Ball final : public LittleGameKind<LittleGameConfig_Ball, LittleGameArchive_Ball>
template <class ConfigT, class ArchiveT>
class LittleGameKind : public LittleGameCtrl {
public:
    explicit LittleGameKind(const ConfigT& config)
        : LittleGameCtrl(config), m_config(config), m_archive(ArchiveLoader::Load<ArchiveT>(KEY_GAME_ARCHIVE_PATH))
    {
    }

    const ConfigT& GetConfig() const { return m_config; }

    LittleGameArchive& gameArchive() final { return m_archive; }
    void OnSaveArchive() final { ArchiveLoader::Save(KEY_GAME_ARCHIVE_PATH, m_archive); }
    void OnSettlement() final
    {
        m_archive = {};
        OnSaveArchive();
    }

protected:
    const ConfigT& m_config;
    ArchiveT m_archive;
};

} // namespace fernhill
