#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/events/jigsaw/rules/JigsawPuzzleArchive.h"
#include "game/events/jigsaw/rules/JigsawPuzzleSettingData.h"

namespace fernhill {

// The rules of the jigsaws: pieces to draw, where they lie, hints, and what a finished picture pays. Screens show the
// moves that it returns.
class JigsawPuzzleManager final : public Single<JigsawPuzzleManager>, public Object {
public:
    using PuzzleConfig = JigsawPuzzleSettingData::PuzzleConfig;
    using GridInfo = JigsawPuzzleArchive::GridInfo;
    enum class PuzzleState : uint8_t { Locked, Playing, Finished };

    static constexpr char AdsPoint[] = "PuzzleHelp";

    JigsawPuzzleManager();
    void SaveUserData();
    void PerDayLogic();
    static bool IsActive(); // its pictures are there, and the player's level is high enough
    bool NeedPopStart() const { return m_archive.needPopStart; } // once for the first puzzle, and once a day
    void OnPopStart() { m_archive.needPopStart = false; }

    bool isPlaying = false; // its window is open

    // --- Puzzles
    int GetCurrentPuzzleId() const { return m_archive.currentPuzzleId; }
    void SetCurrentPuzzleId(int id) { m_archive.currentPuzzleId = id; }
    static const PuzzleConfig* GetPuzzleConfig(int puzzleId);
    static int GetGridCount(int puzzleId); // 0 for an unknown one
    PuzzleState GetPuzzleState(int puzzleId) const;
    float GetProgress(int puzzleId) const;
    std::string GetProgressStr(int puzzleId) const;
    int GetFinishedCount() const { return int(m_archive.finishedPuzzles.size()); }
    void AddPetPuzzle(int id);                                    // does nothing for one that the player has or had
    std::vector<const PuzzleConfig*> GetPetActiveConfigs() const; // those that the player has or had

    // --- Pieces to draw
    int GetBlockCount() const { return m_archive.blockCount; }
    void AddBlockCount(int count, const std::string& source);
    int CreateBlock(int puzzleId); // draws one into the tray; -1 when there is none, or no room
    bool NeedShowTip() const;      // the current puzzle has pieces left to draw

    // --- Pieces of a puzzle
    int GetPuzzleBlockId(int puzzleId, int index) const; // in a tray slot; -1 for an empty one
    int GetBlockIndex(int puzzleId, int blockId) const;  // its tray slot, or -1
    int GetEmptyBlockIndex(int puzzleId) const { return GetBlockIndex(puzzleId, -1); }
    std::vector<int> GetFinishGrids(int puzzleId) const;
    std::vector<GridInfo> GetWrongGrids(int puzzleId) const;
    bool IsEmptyGrid(int puzzleId, int gridId) const { return m_archive.IsEmptyGrid(puzzleId, gridId); }

    // --- Moving them
    struct Place { // a tray slot, a cell, or neither: beside the board
        int slot = -1, grid = -1;
        bool operator==(const Place&) const = default;
    };
    struct Move {
        int blockId = -1;
        Place from, to;
    };
    int GetBlockAt(int puzzleId, Place place) const; // one that can be moved, or -1
    // A piece on the target goes to where the other came from. Empty when there is nothing to move any more; a piece
    // that is refused moves to its own place. The last move may finish the puzzle.
    std::vector<Move> Drop(int puzzleId, Place from, Place to);
    std::vector<Move> UseHelp(int puzzleId); // the oldest misplaced piece goes first, then the tray's
    bool CanUseHelp(int puzzleId) const;     // there is a piece to place

    // --- Hints
    int GetHelpCount() const { return m_archive.helpCount; }
    void AddHelpCount(int count) { m_archive.helpCount += count; }
    const JigsawPuzzleSettingData::HelpCost& GetHelpCost() const; // of the next pack today
    bool HelpCost();                                              // buys it; false without the diamonds
    bool CanGetAdsHelp() const;
    static int GetAdsHelpCount();
    void HelpCostByAds(); // the advert has been watched

    void FinishPuzzleByDev(); // all but the last piece

    // The finished puzzle is paid and the next one has begun; its reward window waits to be shown.
    Hook<void(const PuzzleConfig&)> ShowFinished{"JigsawPuzzleManager.ShowFinished"};

    // --- Nobody uses this yet: for a help button that goes pale when it can't be paid.
    bool IsHelpCostEnough() const;

private:
    bool BeginNextPuzzle();
    void GoToPuzzleInProgress();
    int GetPercent(int puzzleId) const; // in whole numbers: 7 of 20 are 35
    void UseBlockCount(int count, const std::string& source);
    void ReportBlocks(const std::string& what, const std::string& source, int count) const;
    void Put(int puzzleId, int blockId, Place place);
    void AddFinishGrid(int puzzleId, int gridId);
    void CheckFinish(int puzzleId);

    JigsawPuzzleArchive m_archive;
};

} // namespace fernhill
