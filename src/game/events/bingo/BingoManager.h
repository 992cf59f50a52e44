#pragma once

#include "engine/base/calls/Signal.h"
#include "engine/base/tasks/Task.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/core/text/TimeLeft.h"
#include "game/events/bingo/BingoArchive.h"
#include "game/events/bingo/BingoConfig.h"

namespace fernhill {

// The weekly bingo event. The player chooses a group of producers and fills one card of 25 cells a round with items
// from the board. Each hand-in pays stars; lines and full cards pay what the table says.
class BingoManager final : public Single<BingoManager>, public Object {
public:
    static constexpr int Side = 5; // cells in a row
    static constexpr char CommonBundle[] = "ui/ui_bingo_common";

    BingoManager();
    void SaveUserData();
    void Update();      // once a frame: looks for the next event when this one's time is over
    void PreDayLogic(); // a new login day

    // --- The event
    void DetectActive();             // takes a few frames; a newer check replaces a running one
    bool IsActive() const;           // it is running, and the player hasn't finished it
    int64_t RunningWeek() const;     // tells events apart, also a finished one; 0 while none runs
    bool IsCompleteAllRound() const; // the last card is full
    void SetPopStart(bool value) { m_archive.popStart = value; }
    std::string GetCountdownStr() const;
    TimeLeft GetTimeLeft() const { return {GetCountdownStr(), LeftTime()}; }

    int GetSkinId() const { return m_archive.skinId; }
    const BingoConfig::BingoSkin* GetSkinConfig() const;            // null before the first event
    bool IsBeginBingo() const { return m_archive.groupIndex >= 0; } // a group has been chosen
    void SetGroupIndex(int groupIndex);

    // --- The round and its card
    const std::vector<int>& GetRoundContainers() const; // groups of its producers
    const std::vector<int>& GetRoundGridLevels() const;
    const std::vector<int>& GetRoundGrids() const { return m_archive.grids; }
    const std::vector<int>& GetProducts(int index) const; // item groups of that producer

    void InitGrid(); // deals a new card
    bool IsInitGrid() const { return m_archive.initGrid; }
    bool IsBingoAllGrid() const;        // the card is full
    bool CheckRound();                  // goes on to the next round; false while the card isn't full
    void OutContainer(int groupId);     // brings a producer back to the board from the bag or the store
    static bool IsOnBoard(int groupId); // in its highest level, or in a basket

    float GetProgress() const;
    std::string GetProgressStr() const;
    std::string GetProgressRewardIcon() const;
    std::string GetRoundStr() const;
    static float GetDistance(int targetGridId, int gridId); // in cells; a diagonal step counts as one

    // --- Handing in
    struct HandIn {
        std::vector<MergeReward> rewards;
        std::vector<int> bingoGrids; // the other cells of the lines that it completes
    };
    bool CanCommit(int itemId) const;                     // the player has it
    bool IsBingoItem(int groupId, int level) const;       // the card asks for it
    HandIn GetBingoRewards(int gridId, int itemId) const; // what handing it in would bring
    bool CommitGrid(int gridId, int itemId, const std::vector<MergeReward>& rewards);

    static int CreateGridItem(int groupId, int minValue, int maxValue);
    static MergeReward GetGridReward(int itemId);

    // --- For developers
    void ResetBingo();
    bool IsAlwaysBingo() const; // cells take items that the player doesn't have
    void SetAlwaysBingo(bool value) { m_alwaysBingo = value; }

    Signal<> OnChange; // an event has begun or ended, or its group has been chosen
    Hook<void()> ShowStart{"BingoManager.ShowStart"};

private:
    struct Lines {
        int bingoLine = 0, bingoDiagonal = 0, bingoAll = 0;
    };

    Task<> CheckActive();
    bool TryLoadSkin(DateTime date);
    DateTime EndDate() const;
    TimeSpan LeftTime() const;
    bool IsOver(DateTime date); // also before the first event
    void TryPopStart();
    void FitToTable();

    const BingoConfig::BingoGroup* Group() const; // the chosen one, else the first; null without a skin
    const BingoConfig::BingoRound& Round() const;
    int BingoCount() const; // cells that are done
    Lines CheckLines(int gridId);

    BingoArchive m_archive;
    bool m_isActive = false;
    bool m_alwaysBingo = false;
    TaskScope m_check;
};

} // namespace fernhill
