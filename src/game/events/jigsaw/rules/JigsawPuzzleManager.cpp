/*
 * Runs the jigsaws on the saved state: which puzzle is current, drawing pieces into the tray,
 * moving them, hints and their prices, and the reward at the end. CreateBlock pays one piece from
 * the stock and fills a slot; Drop and UseHelp move pieces and return the moves made. A piece that
 * reaches its own cell passes from Put through AddFinishGrid to CheckFinish, which pays, removes a
 * complete puzzle's record and picks the next one, so pointers to a record may end there. The
 * settings table must be loaded before the manager is made.
 */
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/values/Lists.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/core/util/GameRandom.h"
#include "services/analytics/AnalyticsManager.h"
#include "services/analytics/ShuShuSDK.h"

namespace fernhill {

namespace {

using PuzzleArchive = JigsawPuzzleArchive::PuzzleArchive;
using PuzzleType = JigsawPuzzleArchive::PuzzleType;

constexpr char SaveKey[] = "JigsawPuzzleArchive";

const JigsawPuzzleSettingData& Settings()
{
    return *JigsawPuzzleSettingData::Instance;
}

// A save may name puzzles that the table no longer has.
bool IsKnown(int puzzleId)
{
    return JigsawPuzzleManager::GetPuzzleConfig(puzzleId) != nullptr;
}

void LogProgress(int puzzleId, int percent)
{
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("Puzzle:Progress:{0}:{1}", puzzleId, percent));
    ShuShuSDK::Track_Puzzle_Progress(puzzleId, percent);
}

} // namespace

JigsawPuzzleManager::JigsawPuzzleManager()
    : Single("重复的单例：JigsawPuzzleManager"), m_archive(ArchiveLoader::Load<JigsawPuzzleArchive>(SaveKey))
{
    if (m_archive.blockCount == -1) {
        // From 0, not -1, or the default would come out one short: -1 + 10 = 9.
        m_archive.blockCount = 0;
        AddBlockCount(Settings().defaultBlockCount, "Default");
    }
    if (m_archive.helpCount == -1)
        m_archive.helpCount = Settings().defaultHelpCount;
    m_archive.CheckGrid();
    m_archive.ConvertBlocks();

    // Without a known ordinary puzzle in progress, as in a new save, the next one begins. |= calls
    // BeginNextPuzzle even when the flag is already set, which || would not.
    if (std::ranges::none_of(m_archive.puzzleArchives, &IsKnown, &PuzzleArchive::id))
        m_archive.needPopStart |= BeginNextPuzzle();
    if (!IsKnown(m_archive.currentPuzzleId))
        GoToPuzzleInProgress();
}

void JigsawPuzzleManager::SaveUserData()
{
    ArchiveLoader::Save(SaveKey, m_archive);
}

void JigsawPuzzleManager::PerDayLogic()
{
    // This also brings the price back to the first pack, as GetHelpCost goes by helpTimes.
    m_archive.helpTimes = m_archive.freeHelpTimes = 0;
    m_archive.needPopStart |= !m_archive.puzzleArchives.empty();
}

bool JigsawPuzzleManager::IsActive()
{
    return Instance && GameBundleManager::HasLoaded("ui/ui_jigsawpuzzle") &&
           ModuleSwitch::Instance->JigsawPuzzle.IsActive() &&
           LocalUser::Current()->MergeLevel() >= Settings().openLevel;
}

// ---- Puzzles

const JigsawPuzzleManager::PuzzleConfig* JigsawPuzzleManager::GetPuzzleConfig(int puzzleId)
{
    return Settings().GetPuzzleConfig(puzzleId);
}

int JigsawPuzzleManager::GetGridCount(int puzzleId)
{
    const PuzzleConfig* const config = GetPuzzleConfig(puzzleId);
    return config ? config->row * config->col : 0;
}

JigsawPuzzleManager::PuzzleState JigsawPuzzleManager::GetPuzzleState(int puzzleId) const
{
    // Finished goes by the list of ids, since CheckFinish removes the record; a record of either
    // kind means Playing.
    if (Contains(m_archive.finishedPuzzles, puzzleId))
        return PuzzleState::Finished;
    return m_archive.GetPuzzle(puzzleId) ? PuzzleState::Playing : PuzzleState::Locked;
}

// Counts finished pieces only, not those in the tray or on wrong cells. A finished puzzle gives 0,
// as its record is gone; GetPuzzleState tells it from one just begun.
float JigsawPuzzleManager::GetProgress(int puzzleId) const
{
    const int grids = GetGridCount(puzzleId);
    return grids ? float(GetFinishGrids(puzzleId).size()) / float(grids) : 0;
}

int JigsawPuzzleManager::GetPercent(int puzzleId) const
{
    const int grids = GetGridCount(puzzleId);
    // Rounds down: 23 of 24 pieces give 2300 / 24 = 95, so 100 means complete.
    return grids ? int(GetFinishGrids(puzzleId).size()) * 100 / grids : 0;
}

std::string JigsawPuzzleManager::GetProgressStr(int puzzleId) const
{
    return Format("{0}%", GetPercent(puzzleId));
}

void JigsawPuzzleManager::AddPetPuzzle(int id)
{
    if (GetPuzzleState(id) == PuzzleState::Locked)
        m_archive.AddPuzzle({id, PuzzleType::Pet});
}

// Pet puzzles in progress and finished ones, by id. The pointers lead into the settings table, so
// they hold only as long as it does.
std::vector<const JigsawPuzzleManager::PuzzleConfig*> JigsawPuzzleManager::GetPetActiveConfigs() const
{
    std::vector<const PuzzleConfig*> configs;
    for (const PuzzleConfig& config : Settings().petPuzzleConfigs) {
        if (GetPuzzleState(config.id) != PuzzleState::Locked)
            configs.push_back(&config);
    }
    std::ranges::sort(configs, {}, &PuzzleConfig::id);
    return configs;
}

// False when all are finished: the last picture stays.
bool JigsawPuzzleManager::BeginNextPuzzle()
{
    const auto& all = Settings().puzzleConfigs;
    const auto next = std::ranges::find_if(
        all, [this](const PuzzleConfig& config) { return GetPuzzleState(config.id) != PuzzleState::Finished; });
    if (next == all.end())
        return false;
    m_archive.currentPuzzleId = next->id;
    // Already begun: it becomes the current one, but only a new record counts as a start.
    if (GetPuzzleState(next->id) == PuzzleState::Playing)
        return false;
    m_archive.AddPuzzle({next->id, PuzzleType::Normal});
    return true;
}

// Keeps the current puzzle when none is in progress.
void JigsawPuzzleManager::GoToPuzzleInProgress()
{
    for (const auto* const list : {&m_archive.puzzleArchives, &m_archive.petPuzzleArchives}) {
        const auto known = std::ranges::find_if(*list, &IsKnown, &PuzzleArchive::id);
        if (known != list->end()) {
            m_archive.currentPuzzleId = known->id;
            return;
        }
    }
}

// ---- Pieces to draw

void JigsawPuzzleManager::ReportBlocks(const std::string& what, const std::string& source, int count) const
{
    MessageCenter::SendMessage(MessageName::ON_PUZZLE_BLOCK_CHANGE);
    AnalyticsManager::LogEvent<AnalyticsGA>(Format("Resources:{0}:TotalPuzzles", what), count);
    AnalyticsManager::LogEvent<AnalyticsGA>(
        Format("Resources:{0}:Puzzles:{1}", what, IsBlank(source) ? "Empty" : source), count);
    // blockCount is the stock after the change, so the callers change it before they report.
    ShuShuSDK::Track_resource_change("Puzzle", source, what == "Get" ? "Add" : "Use", count, m_archive.blockCount);
}

void JigsawPuzzleManager::AddBlockCount(int count, const std::string& source)
{
    m_archive.blockCount += count;
    ReportBlocks("Get", source, count);
}

void JigsawPuzzleManager::UseBlockCount(int count, const std::string& source)
{
    m_archive.blockCount -= count;
    ReportBlocks("Cost", source, count);
}

int JigsawPuzzleManager::CreateBlock(int puzzleId)
{
    // Nothing is paid unless there is a piece in stock, a puzzle in progress and an empty slot.
    PuzzleArchive* const puzzle = m_archive.GetPuzzle(puzzleId);
    if (m_archive.blockCount <= 0 || !puzzle || GetEmptyBlockIndex(puzzleId) == -1)
        return -1;
    const int grids = GetGridCount(puzzleId);
    std::vector<int> undrawn;
    for (int piece = 0; piece < grids; ++piece) {
        // What is neither finished, in the tray nor on a wrong cell hasn't been drawn; nothing
        // else records it.
        if (!Contains(puzzle->finishedGrids, piece) && !Contains(puzzle->blockIds, piece) &&
            !Contains(puzzle->wrongGrids | std::views::transform(&GridInfo::blockId), piece))
            undrawn.push_back(piece);
    }
    if (undrawn.empty())
        return -1;
    const int piece = undrawn[size_t(GameRandom::Range(0, int(undrawn.size())))];
    m_archive.AddBlock(puzzleId, piece);
    UseBlockCount(1, Format("Puzzle_{0}", puzzleId));
    // undrawn was counted before this draw, so with 24 pieces it is 24 only when none was out yet.
    if (int(undrawn.size()) == grids) {
        AnalyticsManager::LogEvent<AnalyticsGA>(Format("Puzzle:Start:{0}", puzzleId));
        LogProgress(puzzleId, 0);
    }
    return piece;
}

bool JigsawPuzzleManager::NeedShowTip() const
{
    const int id = m_archive.currentPuzzleId;
    const PuzzleArchive* const puzzle = m_archive.GetPuzzle(id);
    if (!puzzle)
        return false;
    // With 10 finished, 2 wrong and 5 in the tray, 17 of 24 are out and 7 are left to draw. Stock
    // and empty slots aren't asked here.
    const auto inTray = std::ranges::count_if(puzzle->blockIds, [](int piece) { return piece != -1; });
    return int(puzzle->finishedGrids.size() + puzzle->wrongGrids.size()) + int(inTray) < GetGridCount(id);
}

// ---- Pieces of a puzzle

int JigsawPuzzleManager::GetPuzzleBlockId(int puzzleId, int index) const
{
    const PuzzleArchive* const puzzle = m_archive.GetPuzzle(puzzleId);
    return puzzle && index >= 0 && index < PuzzleArchive::TraySize ? puzzle->blockIds[size_t(index)] : -1;
}

int JigsawPuzzleManager::GetBlockIndex(int puzzleId, int blockId) const
{
    const PuzzleArchive* const puzzle = m_archive.GetPuzzle(puzzleId);
    if (!puzzle)
        return -1;
    // Empty slots hold -1, so asking for -1 finds the first empty one.
    const auto slot = std::ranges::find(puzzle->blockIds, blockId);
    return slot == puzzle->blockIds.end() ? -1 : int(slot - puzzle->blockIds.begin());
}

std::vector<int> JigsawPuzzleManager::GetFinishGrids(int puzzleId) const
{
    const PuzzleArchive* const puzzle = m_archive.GetPuzzle(puzzleId);
    return puzzle ? puzzle->finishedGrids : std::vector<int>();
}

std::vector<JigsawPuzzleManager::GridInfo> JigsawPuzzleManager::GetWrongGrids(int puzzleId) const
{
    const PuzzleArchive* const puzzle = m_archive.GetPuzzle(puzzleId);
    return puzzle ? puzzle->wrongGrids : std::vector<GridInfo>();
}

// ---- Moving them

int JigsawPuzzleManager::GetBlockAt(int puzzleId, Place place) const
{
    // A slot goes before a cell. Finished pieces give -1 and so can't be picked up again.
    if (place.slot != -1)
        return GetPuzzleBlockId(puzzleId, place.slot);
    const GridInfo* const wrong = m_archive.GetWrongGrid(puzzleId, place.grid);
    return wrong ? wrong->blockId : -1;
}

// The last piece ends the puzzle and removes its record, so nothing may be written after it.
void JigsawPuzzleManager::Put(int puzzleId, int blockId, Place place)
{
    if (place.slot != -1)
        m_archive.AddBlock(puzzleId, blockId, place.slot);
    else if (place.grid == blockId)
        AddFinishGrid(puzzleId, blockId);
    else
        m_archive.AddWrongGrid(puzzleId, place.grid, blockId);
}

std::vector<JigsawPuzzleManager::Move> JigsawPuzzleManager::Drop(int puzzleId, Place from, Place to)
{
    const int piece = GetBlockAt(puzzleId, from);
    if (piece == -1)
        return {};
    // Dropped beside everything, a piece from the board goes to the tray. If that is full, to
    // still names no place and the piece returns below.
    if (to == Place() && from.grid != -1)
        to.slot = GetEmptyBlockIndex(puzzleId);
    const int other = GetBlockAt(puzzleId, to);
    // A filled slot refuses the piece, and so does a finished cell; a cell with a wrong piece
    // swaps.
    const bool isTaken = to.slot != -1 ? other != -1 : Contains(GetFinishGrids(puzzleId), to.grid);
    if (to == Place() || to == from || isTaken)
        return {{piece, from, from}};

    const auto remove = [&](int blockId, Place place) {
        place.slot != -1 ? m_archive.RemoveBlock(puzzleId, blockId) : m_archive.RemoveWrongGrid(puzzleId, place.grid);
    };
    std::vector<Move> moves;
    // Both leave before either arrives, since wrong pieces are removed by their cell, and a late
    // removal would take the newcomer. The other piece arrives first: while this one is out, the
    // puzzle can't be complete. Piece 5 on cell 2, dropped on cell 5 that holds piece 2, finishes
    // 2 first and then 5.
    remove(piece, from);
    if (other != -1) {
        remove(other, to);
        Put(puzzleId, other, from);
        moves.push_back({other, to, from});
    }
    Put(puzzleId, piece, to);
    moves.push_back({piece, from, to});
    return moves;
}

bool JigsawPuzzleManager::CanUseHelp(int puzzleId) const
{
    const PuzzleArchive* const puzzle = m_archive.GetPuzzle(puzzleId);
    return puzzle && (!puzzle->wrongGrids.empty() ||
                      std::ranges::any_of(puzzle->blockIds, [](int piece) { return piece != -1; }));
}

std::vector<JigsawPuzzleManager::Move> JigsawPuzzleManager::UseHelp(int puzzleId)
{
    if (m_archive.helpCount < 1 || !CanUseHelp(puzzleId))
        return {};
    --m_archive.helpCount;
    const PuzzleArchive& puzzle = *m_archive.GetPuzzle(puzzleId);
    // Wrong pieces come before the tray's. CanUseHelp has made sure that there is one or the
    // other, so find_if meets a piece.
    Place from;
    if (!puzzle.wrongGrids.empty())
        from.grid = puzzle.wrongGrids.front().id;
    else
        from.slot =
            int(std::ranges::find_if(puzzle.blockIds, [](int id) { return id != -1; }) - puzzle.blockIds.begin());
    // A piece's number is its own cell. A wrong piece lying there trades places with it. The last
    // piece ends the puzzle, so the record mustn't be used after this.
    return Drop(puzzleId, from, {.grid = GetBlockAt(puzzleId, from)});
}

void JigsawPuzzleManager::AddFinishGrid(int puzzleId, int gridId)
{
    m_archive.AddFinishGrid(puzzleId, gridId);
    // With 24 pieces, the 6th gives 25 and is logged, the 7th gives 29 and is not. This comes
    // before CheckFinish, which may remove the record that GetPercent reads.
    if (const int percent = GetPercent(puzzleId); percent % 5 == 0)
        LogProgress(puzzleId, percent);
    CheckFinish(puzzleId);
}

void JigsawPuzzleManager::CheckFinish(int puzzleId)
{
    const PuzzleArchive* const puzzle = m_archive.GetPuzzle(puzzleId);
    const PuzzleConfig* const config = GetPuzzleConfig(puzzleId);
    if (!config || int(puzzle->finishedGrids.size()) < GetGridCount(puzzleId))
        return;
    // Copied, as RemovePuzzle ends what puzzle points to.
    const PuzzleType type = puzzle->type;
    for (const MergeReward& reward : config->rewards)
        reward.Accept(Format("JigsawPuzzle_{0}", puzzleId));
    // The id must be in the list and the record gone before the next puzzle is chosen, or this one
    // could be chosen again.
    m_archive.finishedPuzzles.push_back(puzzleId);
    m_archive.RemovePuzzle(puzzleId);
    if (type == PuzzleType::Normal)
        BeginNextPuzzle();
    else
        GoToPuzzleInProgress();
    GameRewardManager::Instance->SaveAtFrameEnd(); // also for a puzzle without rewards

    AnalyticsManager::LogEvent<AnalyticsGA>(Format("Puzzle:Finish:{0}", puzzleId));
    LogProgress(puzzleId, 100);
    ShowFinished(*config);
}

// ---- Hints

const JigsawPuzzleSettingData::HelpCost& JigsawPuzzleManager::GetHelpCost() const
{
    const auto& costs = Settings().helpCost;
    // With 3 packs, the 4th and later purchases of a day pay the third price.
    return costs.at(std::min(size_t(m_archive.helpTimes), costs.size() - 1));
}

bool JigsawPuzzleManager::IsHelpCostEnough() const
{
    return LocalUser::Current()->Diamond() >= GetHelpCost().price;
}

bool JigsawPuzzleManager::HelpCost()
{
    const JigsawPuzzleSettingData::HelpCost pack = GetHelpCost();
    // If the payment fails, neither the hints nor the day's count change.
    if (!LocalUser::Current()->UseDiamond(pack.price, "Puzzle_Help"))
        return false;
    m_archive.helpCount += pack.count;
    ++m_archive.helpTimes;
    GameRewardManager::Instance->SaveAtFrameEnd();
    return true;
}

bool JigsawPuzzleManager::CanGetAdsHelp() const
{
    return m_archive.freeHelpTimes < Settings().freeHelpTimes && ServicesHub::Instance->IsAdvertReady(AdsPoint);
}

int JigsawPuzzleManager::GetAdsHelpCount()
{
    return Settings().freeHelpCount;
}

void JigsawPuzzleManager::HelpCostByAds()
{
    // Checks neither the limit nor the advert; that is CanGetAdsHelp's part.
    m_archive.helpCount += Settings().freeHelpCount;
    ++m_archive.freeHelpTimes;
    GameRewardManager::Instance->SaveAtFrameEnd();
}

// ---- For developers

void JigsawPuzzleManager::FinishPuzzleByDev()
{
    PuzzleArchive* const puzzle = m_archive.GetPuzzle(m_archive.currentPuzzleId);
    if (!puzzle)
        return;
    // A fresh record has an empty tray and no wrong pieces. Of 24 pieces, 0 to 22 are finished and
    // 23 is left, so the reward still comes from placing a piece.
    PuzzleArchive almost(puzzle->id, puzzle->type);
    for (int grid = 0; grid < GetGridCount(puzzle->id) - 1; ++grid)
        almost.finishedGrids.push_back(grid);
    *puzzle = std::move(almost);
}

} // namespace fernhill
