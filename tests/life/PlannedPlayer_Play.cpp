/*
 * Chooses the touches in town, on the main board and in the little games. Each handler makes about
 * one move and returns, so whatever must last from act to act is kept in members such as
 * m_errands, m_boardActs and m_failedActs. Town and main board hand over to each other: UseTown
 * opens the board once its errands are done, and PlayBoard goes back when a mission can be paid or
 * no move is left. In the second case a few errands follow, and then UseTown ends the sitting.
 */
#include "life/PlannedPlayer.h"

#include "engine/canvas/Canvas.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/tile_match/rules/MireoLogic.h"
#include "game/tile_match/screen/CollectBoard.h"
#include "game/tile_match/screen/MireoView.h"
#include "game/tile_match/screen/PassBlockBoard.h"

namespace fernhill::tests {

using simulation::Action;

namespace {

constexpr double LongLook = 2.5; // seconds; many lessons wait for a rest

} // namespace

// ---- Town

// Some missions can be paid but not begun at once, so there is an end to trying.
bool PlannedPlayer::WantsToBuild() const
{
    // Counted per sitting. After the eighth try PlayBoard no longer goes back to town for a
    // mission but plays on.
    constexpr int MostTries = 8;
    return m_missionTries < MostTries && std::ranges::any_of(
                                             MissionManager::Instance->CurrentMissions(),
                                             [](const auto* one) { return MissionManager::CanPay(*one); });
}

void PlannedPlayer::UseTown(const Things& things)
{
    // AnswerKnown clears m_isGreeted at the login window. If something has popped up after the
    // wait, the next act finds it as a window and closes it, and the wait begins anew. Balances
    // are checked once the town stays quiet.
    if (!m_isGreeted) { // what greets the player comes within a moment
        m_life.Pass(1.5);
        m_isGreeted = !Windows().CurrentPop();
        if (m_isGreeted)
            m_life.CheckBalances();
        return;
    }
    const Thing* const mission = Find(things, "UIHud/m_buttonMission");
    const Thing* const board = Find(things, "UIHud/m_buttonMerge");
    const bool canBuild = WantsToBuild();
    // One time in eight the mission is left for later, so that other things get their turn even
    // while one can be paid.
    if (mission && canBuild && m_life.random.Range(0, 8) != 0) {
        ++m_missionTries;
        return m_life.Press(Thing(*mission));
    }
    // The value before the decrement counts: the 4 that PlayBoard sets allows four more errands,
    // and the fifth act goes on below. Without a board button there is nowhere else to go, so the
    // errands continue whatever the count.
    if (m_errands-- > 0 || !board) {
        if (m_life.random.Range(0, 5) == 0) { // somewhere in town
            m_life.Did("taps the town");
            const Vec2 size = World::Current().ScreenSize();
            m_life.Tap({m_life.random.Range(0.1f, 0.9f) * size.x, m_life.random.Range(0.2f, 0.8f) * size.y});
            return m_life.Pass(0.6);
        }
        Things others = things;
        // Otherwise an errand could open the board before its time.
        std::erase_if(others, [](const Thing& thing) { return thing.name == "m_buttonMerge"; });
        if (others.empty())
            return m_life.Pass(0.5);
        return PressLeastUsed(others);
    }
    // PlayBoard sets this when it has run out of moves; the flag set here stops the loop in Sit.
    if (m_hasPlayedBoard) {
        m_isSittingOver = true;
        return;
    }
    const Thing* const littleGame = Find(things, "UIHud/m_buttonLittleGame");
    // Marked as played with the press itself, so the button is tried once in a sitting even if
    // nothing opens. The exchange happens only if the button is there.
    if (littleGame && !std::exchange(m_hasPlayedLittleGame, true))
        return m_life.Press(Thing(*littleGame));
    m_life.Press(Thing(*board));
    m_life.Pass(0.5);
}

// ---- The main board

void PlannedPlayer::PlayBoard(const Things& things)
{
    // A fresh player for the first board act of a sitting, and again after the session was left,
    // when Sit or UseWindow has dropped the old one.
    if (!m_board || m_boardActs == 0)
        m_board.emplace();
    if (++m_boardActs % 10 == 0 || m_failedActs > 3) { // looks around
        m_failedActs = 0;
        m_life.Pass(LongLook);
        // Act 10 examines an item, act 20 presses a button, act 30 swipes the orders, and so on in
        // turn. Four failures bring the same forward: at act 14 the view is 14 / 10 % 3 = 1, which
        // examines.
        const int view = m_boardActs / 10 % 3;
        return view == 0 ? SwipeOrders() : view == 1 ? Examine() : PressLeastUsed(things);
    }
    if (const std::optional<Action> use = UseUpBooster())
        return Perform(*use, things);
    const bool canBuild = WantsToBuild();
    // While a mission can be paid no move is asked for, so an empty choice means either that there
    // is something to build or that nothing is left to do. canBuild tells the two apart below:
    // only the second ends the play on the board.
    const simulation::Player::Choice choice = canBuild ? std::nullopt : m_board->Choose();
    if (!choice || choice->kind == Action::Kind::PayMission) {
        m_hasPlayedBoard = !canBuild;
        // A last round in town before UseTown ends the sitting.
        if (m_hasPlayedBoard)
            m_errands = 4;
        if (const Thing* const back = Find(things, "UIMergeBottom/m_buttonBack"))
            m_life.Press(Thing(*back));
        return m_life.Pass(0.5);
    }
    Perform(*choice, things);
}

// They can't be sold. On a nearly full board they are used, whether they help or not.
std::optional<Action> PlannedPlayer::UseUpBooster() const
{
    using Booster = MergeData::SpecialGameItem;
    constexpr int RoomToWork = 4;
    MergeLogic& board = *MergeLogic::Instance;
    if (board.GetEmptyAreaCount() >= RoomToWork)
        return {};
    // Needs m_board, which PlayBoard creates before it asks. A refill goes to a producer that can
    // take one, scissors to an item above level 0 that m_board counts as of a chain. Other
    // boosters find no target and stay where they are.
    const auto takes = [&](Position cell, Booster booster) {
        MergeBoard::Item* const item = board.GetFreeItem(cell);
        if (!item)
            return false;
        return booster == Booster::Refill    ? MergeBoard::CanRefill(board.GetProducer(*item))
               : booster == Booster::Scissor ? item->mergeLevel > 0 && m_board->IsOfChain(item->groupId)
                                             : false;
    };
    for (const Position cell : BoardCells) {
        const MergeBoard::Item* const item = board.GetFreeItem(cell);
        const auto* const special =
            item ? MergeDataManager::Instance->GetSpecialConfig(item->groupId, item->mergeLevel) : nullptr;
        if (!special)
            continue;
        // The first match in the order of the cells, not the best one.
        const auto target = std::ranges::find_if(BoardCells, [&](Position at) { return takes(at, special->item); });
        if (target != BoardCells.end())
            return Action{Action::Kind::Drag, cell, *target};
    }
    return {};
}

// The tips over a selected item cover its neighbours until another cell is tapped.
void PlannedPlayer::Uncover(Position cell)
{
    const auto isCovered = [&](Position at) {
        return Canvas::IsOver(World::Current(), m_life.game->ScreenPointOf(at));
    };
    if (!cell.IsAvailable() || !isCovered(cell))
        return;
    const MergeLogic& board = *MergeLogic::Instance;
    const auto isFarOff = [&](Position at) {
        // Counted in steps along both axes: a cell 2 across and 3 down is far enough with 5, one 2
        // across and 2 down is not with 4.
        return board.HasGridDatas(at) && std::abs(at.x - cell.x) + std::abs(at.y - cell.y) > 4 && !isCovered(at);
    };
    const auto isEmpty = [&](Position at) { return isFarOff(at) && !board.GetMergeItem(at); };
    // An empty cell is preferred, and an occupied one serves if there is none. If both searches
    // fail, the cell stays covered and nothing is tapped.
    auto other = std::ranges::find_if(BoardCells, isEmpty);
    if (other == BoardCells.end())
        other = std::ranges::find_if(BoardCells, isFarOff);
    if (other == BoardCells.end())
        return;
    m_life.game.Tap(*other);
    m_life.Pass(0.4);
}

// Asks the bar below the board about the kind of item that has been looked at least.
void PlannedPlayer::Examine()
{
    const auto looks = [&](Position cell) {
        const MergeBoard::Item* const item = MergeLogic::Instance->GetFreeItem(cell);
        // A kind not yet looked at starts at 0 and so comes first. Cells without a free item get
        // the largest number and win only if there is no free item at all, which the check below
        // catches. All levels of a group share one count.
        return item ? m_uses[Format("item {0}", item->groupId)] : std::numeric_limits<int>::max();
    };
    const Position cell = std::ranges::min(BoardCells, {}, looks);
    const MergeBoard::Item* const item = MergeLogic::Instance->GetFreeItem(cell);
    if (!item)
        return m_life.Pass(0.3);
    ++m_uses[Format("item {0}", item->groupId)];
    Uncover(cell);
    m_life.Did(Format("looks at item {0}", item->MergeId()));
    // A cell already selected is left alone, because a second tap is how Perform uses an item.
    if (MergeLogic::Instance->SelectPos() != cell)
        m_life.game.Tap(cell);
    m_life.Pass(0.4);
    // Taken anew, since the list from Act is older than the selection.
    Things questions = screen::Things();
    std::erase_if(questions, [](const Thing& thing) { return thing.name.find("Info") == std::string::npos; });
    if (!questions.empty())
        PressLeastUsed(questions);
}

void PlannedPlayer::SwipeOrders()
{
    const Vec2 size = World::Current().ScreenSize();
    const float row = Canvas::OnScreen(*UIMergeTop::Existing()->Content()).Center().y;
    // On a landscape screen of 1920 by 1080 this gives 972, so the swipe runs from 719 to 272. On
    // a portrait screen of 1080 by 1920 it is the full 1080.
    const float width =
        std::min(size.x, 0.9f * size.y); // of the orders; on a landscape screen the tray lies beside them
    // One swipe in four goes the other way and brings back the orders that were moved out of
    // sight.
    m_life.Swipe({0.74f * width, row}, {width * (m_life.random.Range(0, 4) == 0 ? 1 : 0.28f), row});
}

// As a person would: through the board's own buttons.
void PlannedPlayer::Perform(const Action& action, const Things& things)
{
    using enum Action::Kind;
    const MergeLogic& board = *MergeLogic::Instance;
    // Avoids a second tap on a selected cell, which could use the item instead of selecting it.
    const auto select = [&] {
        if (board.SelectPos() != action.cell) {
            m_life.game.Tap(action.cell);
            m_life.Pass(0.1);
        }
    };
    // Looks in the list from the start of the act, so it suits only buttons that were on screen by
    // then. A missing one counts as a failure and brings PlayBoard nearer to looking around.
    const auto press = [&](std::string_view path) {
        if (const Thing* const thing = Find(things, path))
            return m_life.Press(Thing(*thing));
        ++m_failedActs;
        m_life.Pass(0.3);
    };
    const auto pressFresh = [&](std::string_view path) {
        // For buttons that appear only after the selection. The list needs a name of its own,
        // because Find returns a pointer into it.
        const Things now = screen::Things();
        if (const Thing* const thing = Find(now, path))
            m_life.Press(Thing(*thing));
    };
    // Comes before any selection, because uncovering may tap another cell.
    Uncover(action.cell);
    Uncover(action.target);
    // Rewards still waiting plus empty cells, compared again at the end. Selling an item turns 3 +
    // 10 into 3 + 11; a gift put on the board turns it into 2 + 9. An unchanged sum counts as a
    // failed act. Taps, drags and orders return earlier and are not measured this way.
    const auto before = board.userMergeData.rewardItems.size() + size_t(board.GetEmptyAreaCount());
    switch (action.kind) {
    case Tap:
        // The first time, the act is spent on looking. The count has gone up by then, so the item
        // is tapped when it is next chosen.
        if (const MergeBoard::Item* const item = board.GetMergeItem(action.cell);
            item && m_uses[Format("taps on item {0}", item->MergeId())]++ == 0)
            return m_life.Pass(LongLook); // at what is new
        m_life.Did(Format("taps {0},{1}", action.cell.x, action.cell.y));
        // The first tap selects and the next one uses the item; if it is selected already, one tap
        // is enough.
        select();
        m_life.game.Tap(action.cell);
        return m_life.Pass(0.1);
    case Drag:
        m_life.Did(Format("drags {0},{1} to {2},{3}", action.cell.x, action.cell.y, action.target.x, action.target.y));
        // Written down before the drag, while both cells are still as they were, for the report
        // that Sit makes if nothing answers. The dragged cell must hold an item; an empty target
        // is noted as 0.
        m_obstacle = Format("item {0} on {1}, locks {2} and {3}", board.GetMergeItem(action.cell)->MergeId(),
                            board.GetMergeItem(action.target) ? board.GetMergeItem(action.target)->MergeId() : 0,
                            board.GetGridLockLevel(action.cell), board.GetGridLockLevel(action.target));
        m_obstacle += Format("; touch lock {0}, state {1}, animated {2}, selected {3},{4}", board.IsTouchLocked(),
                             int(board.GetState()), board.IsPlayingAnim(), board.SelectPos().x, board.SelectPos().y);
        for (const Position cell : {action.cell, action.target}) {
            if (const Ref<Node> part = Canvas::At(World::Current(), m_life.game->ScreenPointOf(cell)))
                m_obstacle += " under " + part->Name();
        }
        m_life.game.Drag(action.cell, action.target);
        return m_life.Pass(0.2);
    case Serve: {
        const UIMergeTop::Cell cell = UIMergeTop::Existing()->GetTaskItem(action.order);
        // Compared by node, so that only the button of this very order will do.
        const auto button = std::ranges::find_if(
            things, [&](const Thing& thing) { return cell && thing.node == cell->FinishButton(); });
        if (button != things.end())
            return m_life.Press(Thing(*button));
        // Starting from no failures, the first two misses swipe, the third and fourth only wait,
        // and then PlayBoard looks around and resets the count. An order without a cell in the row
        // just waits and is not counted.
        if (cell && ++m_failedActs < 3) // it stands further along the row
            return SwipeOrders();
        return m_life.Pass(0.3);
    }
    case TakeGift:
        press("UIMergeTop/GiftItems");
        m_life.Pass(0.8); // to see what it is
        break;
    case ClaimBook: press("UIMergeBottom/m_buttonBook"); break;
    case Sell:
        select();
        m_life.Pass(0.3);
        pressFresh("UIMergeBottom/ButtonSell"); // what is worth nothing has another button
        pressFresh("UIMergeBottom/ButtonRemove");
        break;
    case ToBag:
        m_life.Did("drags an item to the bag");
        m_life.game.Drag(action.cell, "UIMergeBottom/m_buttonBag");
        m_life.Pass(0.3);
        break;
    case FromBag: press("UIMergeBottom/m_buttonBag"); break;
    default: // through the item's tip board or info window
        select();
        m_life.Pass(0.3);
        PressLeastUsed(screen::Things());
        break;
    }
    if (before == board.userMergeData.rewardItems.size() + size_t(board.GetEmptyAreaCount()))
        ++m_failedActs;
}

// ---- Little games

void PlannedPlayer::PlayLittleBoard(const Things& things)
{
    LittleMergeLogic& board = *LittleMergeLogic::Instance;
    const auto leave = [&] {
        const auto back = std::ranges::find(things, "m_buttonBack", &Thing::name);
        back == things.end() ? m_life.PressBack() : m_life.Press(Thing(*back));
        m_life.Pass(0.5);
    };
    // Set here too, since the little board can also be reached by other ways than the button in
    // UseTown.
    m_hasPlayedLittleGame = true;
    // Counted from the arrival on this board. From act 61 on, each act tries to leave until the
    // place changes.
    if (m_windowActs > 60)
        return leave();
    if (board.IsTouchLocked())
        return m_life.Pass(0.5);
    constexpr int RoomForNewItems = 4;
    const auto bubble = std::ranges::find(things, "m_buttonBubble", &Thing::name);
    // New items are let in only while at least four cells are free, so that there is room left to
    // merge.
    if (bubble != things.end() && board.GameCtrl.CanTapBubble() &&
        !board.GameCtrl.AreaArchive.m_queuePlayItems.empty() && board.GetEmptyAreaCount() >= RoomForNewItems)
        return m_life.Press(Thing(*bubble));
    if (m_windowActs % 20 == 0)
        return PressLeastUsed(things);
    const auto use = [&](Position cell) {
        m_life.Did("taps the little board");
        m_life.game.Tap(cell);
        // The second tap is made only if the first left the cell selected.
        if (board.IsSelectPos(cell.x, cell.y))
            m_life.game.Tap(cell);
        m_life.Pass(0.3);
    };
    const auto isProducer = [&](Position cell) {
        const auto* const item = board.GetFreeItem(cell);
        return item && MergeDataManager::Instance->GetContainerConfig(item->groupId, item->mergeLevel);
    };
    const auto producer = std::ranges::find_if(BoardCells, isProducer);
    // Acts 5, 15, 25 and so on, and only when there is no energy left for a single use. Otherwise
    // producers wait for their turn below.
    if (m_windowActs % 10 == 5 && producer != BoardCells.end() && !board.GameCtrl.Heart->CanUseHeart(1))
        return use(*producer); // it offers energy
    Position from, to;
    // Fills both positions when it returns true. Merging comes before producing, which would take
    // up more room.
    if (board.GetAutoItems(from, to)) {
        m_life.Did("merges on the little board");
        m_life.game.Drag(from, to);
        return m_life.Pass(0.3);
    }
    for (const Position cell : BoardCells) {
        const auto* const item = board.GetFreeItem(cell);
        const bool isPrize = item && MergeDataManager::Instance->GetCollectConfig(item->groupId, item->mergeLevel);
        if (item && (isPrize || board.CanProduce(cell)))
            return use(cell);
    }
    // Reached only when there is nothing to merge, collect or produce. After 20 acts one such act
    // in three gives up the board.
    if (m_windowActs > 20 && m_life.random.Range(0, 3) == 0)
        return leave();
    PressLeastUsed(things);
}

// ---- Tile match

// The open tile that comes nearest to a triple.
void PlannedPlayer::PlayTiles(const Things& things)
{
    const MireoLogic& logic = *MireoLogic::Instance;
    // Waits of 0.3 s, for about a minute at most, before it tries the back button.
    if (!logic.IsPlaying()) // its result is on the way
        return m_windowActs < 200 ? m_life.Pass(0.3) : m_life.PressBack();
    if (m_windowActs % 50 == 0)
        return PressLeastUsed(things);
    struct OpenTile {
        Vec2 point;
        int color;
    };
    std::vector<RunningStage::Tile> open;
    logic.Part().GetOpenTiles(open);
    std::vector<OpenTile> tiles;
    const auto& view = dynamic_cast<MireoView&>(MireoLogic::Instance->View());
    for (const auto& [pos, color] : open) {
        // Tiles without a view can't be touched and drop out, so point and colour are kept
        // together rather than matched by index.
        if (const TileBlockView* const tile = view.GetBlockView(pos))
            tiles.push_back({GlobalVars::cameraMatch->WorldToScreen(tile->GetPosition()), color});
    }
    if (tiles.empty())
        return m_life.Pass(0.5);
    // Pairs compare by their first number, then by the second. With two reds in the tray and one
    // open, red gets (3, 2). Blue with none held and four open gets (3, 0), because the sum is
    // capped at 3, so red wins. Without the cap, many open tiles would outweigh those already
    // held.
    const auto promise = [&](const OpenTile& tile) {
        const int held = MireoLogic::Instance->Tray().Count(tile.color);
        return std::pair(std::min<int>(held + int(std::ranges::count(tiles, tile.color, &OpenTile::color)), 3), held);
    };
    // Drawn at the first act, one time in four, and kept, so that a match is played in one manner
    // throughout.
    if (m_windowActs == 1)
        m_isCareless = m_life.random.Range(0, 4) == 0;
    m_life.Did("taps a tile");
    m_life.Tap(m_isCareless ? tiles[size_t(m_life.random.Range(0, int(tiles.size())))].point
                            : std::ranges::max(tiles, {}, promise).point);
    m_life.Pass(0.2);
}

// ---- Jigsaws

void PlannedPlayer::PlayJigsaw(const Things& things)
{
    const JigsawPuzzleManager& rules = *JigsawPuzzleManager::Instance;
    const int puzzle = rules.GetCurrentPuzzleId();
    const auto part = [](std::string_view name) {
        const Ref<UIWindow> window = UIWindowManager::Instance->TryGetWindow("UIJigsawPuzzle");
        return NamesChildren::Find(name, window->transform);
    };
    int slot = 0;
    // Skips slots whose piece is gone, marked by -1. A slot of 14 means that none of the slots 0
    // to 13 holds a piece.
    while (slot < 14 && rules.GetPuzzleBlockId(puzzle, slot) == -1)
        ++slot;
    const Ref<Node> area = part("m_imageArea"), piece = part("BlockGrid_" + ToText(slot));
    const auto* const config = JigsawPuzzleManager::GetPuzzleConfig(puzzle);
    const bool isOnTable = area && area->IsActiveInTree() && piece && piece->IsActiveInTree();
    // After 30 acts it tries to get out, by turns with the back button and with whatever was
    // pressed least.
    if (m_windowActs > 30)
        return m_windowActs % 2 == 0 ? m_life.PressBack() : PressLeastUsed(things);
    if (!isOnTable || slot == 14 || !config || m_windowActs % 6 == 0)
        return PressLeastUsed(things);
    const int cell = rules.GetPuzzleBlockId(puzzle, slot);
    const Box box = Canvas::OnScreen(*area);
    // The distance is in canvas units and has to be scaled: at a factor of 0.5 it is 100 pixels.
    // The swipe ends that much short of the goal, so that the piece and not the finger arrives
    // there.
    const Vec2 below{0, 200 * Canvas::Of(*area)->ScaleFactor()}; // the piece is held above the finger
    // Cells are numbered along y first. With 4 rows and 5 columns, cell 6 has column 6 / 4 = 1 and
    // row 6 % 4 = 2. Its centre lies at 1.5 / 5 = 0.3 of the width and 2.5 / 4 = 0.625 of the
    // height.
    const Vec2 goal{box.x + box.width * (float(cell / config->row) + 0.5f) / float(config->col),
                    box.y + box.height * (float(cell % config->row) + 0.5f) / float(config->row)};
    m_life.Swipe(Canvas::OnScreen(*piece).Center(), goal - below);
}

} // namespace fernhill::tests
