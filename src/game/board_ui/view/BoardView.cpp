/*
 * Keeps the tiles and floors on the screen in step with the items in MergeBoard. OnInit must come
 * first, as it takes the area from its template and fills the pool; OnInitGame then gives the
 * cells their floors and tiles, and OnClearView takes them back. RefreshItem is the central step:
 * it compares a cell with the board and frees, creates or redraws its tile. m_allBlocks owns the
 * tiles, while m_blocks and m_blockPool only point to those in use and those that are free.
 */
#include "game/board_ui/view/BoardView.h"

#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "game/board/play/MergeBoard.h"
#include "game/board_ui/view/Queued.h"
#include "game/core/player/GlobalVars.h"
#include "game/hud/map/HudManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr size_t SpareTiles = 10;
constexpr float PlaceAfterResize = 0.01f; // seconds: the cameras follow the screen first

// Cells are stored column by column. If a column had 9 cells, cell (2, 3) would be at 2 * 9 + 3 =
// 21. The range is not checked, so callers pass cells of the board.
size_t IndexOf(Position cell)
{
    return size_t(cell.x * Position::BlockCountY + cell.y);
}

Ref<Node> Take(std::string_view name, Ref<Node> parent)
{
    const Ref<Node> copy = State::StateObjectPool::Current().CreatePrefab(name, parent);
    if (!copy)
        throw GameError("The board has no template " + std::string(name));
    SetLayer(copy, World::Current().LayerIndex("Merge"));
    return copy;
}

} // namespace

BoardView::BoardView(MergeBoard& board, Templates templates) : m_board(board), m_templates(std::move(templates)) {}

BoardView::~BoardView()
{
    Expire(); // destroying the nodes ends their animations, which would call back
    // The tiles go before the area, because their nodes hang below it.
    m_allBlocks.clear();
    if (m_gameArea)
        m_gameArea->Destroy();
}

// ---- Life cycle

void BoardView::OnInit()
{
    m_gameArea = Take(m_templates.area, GlobalVars::mergeRoot);
    m_gameArea->SetActive(false);
    m_gameArea->SetPosition(GetAreaPosition());
    m_playArea = m_gameArea->Find("PlayArea");
    m_blockPanel = m_gameArea->Find("BlockPanel");
    m_gridPanel = m_gameArea->Find("GridPanel");
    m_mergeMask = m_gameArea->Find("MergeMask");
    SetActive(m_mergeMask, false);

    m_selectFrame = Take("SelectFrame", m_blockPanel);
    m_mergeTipEffect = Take("Effect_combinepermission", m_blockPanel);
    for (const Ref<Node>& mark : {m_selectFrame, m_mergeTipEffect}) {
        mark->SetScale(MergeBoard::BLOCK_SCALE);
        mark->SetActive(false);
    }

    // The pool starts with ten tiles more than there are cells, so a full board still leaves some
    // to rest before they are used again.
    while (m_blockPool.size() < m_blocks.size() + SpareTiles)
        m_blockPool.push_back(&NewBlock());
    ScreenAdaption::Instance->AddListener({this, &BoardView::OnScreenSizeChange});
    ScreenAdaption::Instance->BeforeResize.Add({this, [this] {
                                                    if (m_board.IsDragging()) // the carried item goes home
                                                        m_board.OnTouchEnd({.phase = Finger::Phase::Cancelled});
                                                }});
    const auto giveWay = [this](UIWindow& window) {
        if (window.State() == UIWindowManager::UIWindowState::Showing)
            EndCelebrations(Position::UnAvailablePos);
    };
    m_windowChanges = UIWindowManager::Instance->OnWindowStateChange.Subscribe({this, giveWay});
}

void BoardView::OnScreenSizeChange()
{
    if (m_board.IsPlaying())
        AimCameras();
    Timer::AddDelayFunc(PlaceAfterResize, {this, [this] { m_gameArea->SetPosition(GetAreaPosition()); }});
}

void BoardView::OnInitGame()
{
    m_gameArea->SetActive(false);
    for (const Position cell : BoardCells) {
        if (!m_board.HasGridDatas(cell))
            continue;
        // A floor without a sprite is made too, but hidden, so GetGridTrans finds a node for it.
        GridView& grid = m_grids[IndexOf(cell)].emplace(m_gridPanel, MergeBoard::GetPos(cell), MergeBoard::BLOCK_SCALE);
        const std::string sprite = GetFloorSprite(cell);
        grid.SetSprite(sprite);
        grid.SetActive(!sprite.empty());
        // The tile is only enabled here; RefreshArea draws it when the area is shown.
        CreateBlock(cell);
    }
}

void BoardView::OnClearView()
{
    StopMergeTipEffect();
    // Arrivals still on their way no longer hold back a tile.
    m_arriving.clear();
    for (const Position cell : BoardCells) {
        MakeBlockFree(cell);
        m_grids[IndexOf(cell)].reset();
    }
}

void BoardView::ShowArea(Completion onShown)
{
    if (HudManager::Instance)
        HudManager::Instance->Hide();
    SetGameAreaActive(true, std::move(onShown));
}

void BoardView::HideArea(bool showHud, Completion onHidden)
{
    SetGameAreaActive(false, std::move(onHidden));
    HideHelp();
    if (showHud && HudManager::Instance)
        HudManager::Instance->Show();
}

void BoardView::SetGameAreaActive(bool show, Completion action)
{
    UIAgileObject& area = *m_gameArea->Get<UIAgileObject>();
    UIAgileObject& sprites = *m_playArea->Get<UIAgileObject>(); // fades every sprite below it
    // Both stop before the area is switched on below, as the callback of an interrupted hide would
    // switch it off again.
    sprites.Stop();
    area.Stop();
    StopMergeTipEffect();
    EndCelebrations(Position::UnAvailablePos);
    // Hiding the area gives up the mask; showing it leaves the mask as it was wanted.
    m_isMaskWanted = m_isMaskWanted && show;
    SetActive(m_mergeMask, m_isMaskWanted);
    m_gameArea->SetPosition(GetAreaPosition());
    // Also needed for hiding, whose animation plays on the active area. The area is switched off
    // when the sprites have faded.
    m_gameArea->SetActive(true);
    if (show) {
        AimCameras();
        RefreshArea();
        GameAudioManager::PlaySound("sound_swtichboard");
    }

    // The completion waits for this animation alone, not for the fade of the sprites, which ends
    // on its own.
    area.ResetOriginal().OnAllComplete(Queued(std::move(action))).Play(show ? "MergeArea_Show" : "MergeArea_Hide");
    sprites.ResetOriginal()
        .OnAllComplete({this, [this, show] { show ? RefreshArea() : m_gameArea->SetActive(false); }})
        .Play(show ? "MergeArea_Item_Show" : "MergeArea_Item_Hide");
}

void BoardView::SetMergeMaskActive(bool active)
{
    if (!m_mergeMask)
        return;
    constexpr float Height = 1220;
    const float column = TrayColumn(); // beside it the overlay dims the screen, or else above and below the board
    // Beside a column the mask is turned by 90 degrees, so its height becomes a width: a column of
    // 1010 gives a scale of 1010 / 1220, about 0.83. With no column it keeps its angle and size.
    m_mergeMask->SetAngles({0, 0, column > 0 ? 90.0f : 0.0f});
    m_mergeMask->SetScale({1, column > 0 ? column / Height : 1, 1});
    m_mergeMask->SetPosition(GetAreaMaskOffset() - GetAreaPosition());
    if (std::exchange(m_isMaskWanted, active) == active) // then only the screen may have changed
        return;
    m_mergeMask->SetActive(true);
    UIAgileObject& agile = *m_mergeMask->Get<UIAgileObject>();
    agile.Stop();
    // Reads the member and not the argument, so that a late callback follows the latest request.
    agile.OnAllComplete({this, [this] { m_mergeMask->SetActive(m_isMaskWanted); }})
        .Play(active ? "Dialog_MaskShow" : "Dialog_MaskHide");
}

// ---- The pool of tiles

BlockView* BoardView::GetBlock(Position cell) const
{
    // Null both for a place off the board and for a cell without a tile.
    return cell.IsAvailable() ? m_blocks[IndexOf(cell)] : nullptr;
}

BlockView& BoardView::NewBlock()
{
    // Other members keep pointers to these tiles, so m_allBlocks must be a container that doesn't
    // move its elements as it grows.
    return m_allBlocks.emplace_back(Take(m_templates.tile, m_blockPanel), *this);
}

BlockView& BoardView::GetFreeCapBlock()
{
    if (m_blockPool.empty())
        return NewBlock();
    BlockView& block = *m_blockPool.front(); // the longest free one: its last callbacks are over
    m_blockPool.erase(m_blockPool.begin());
    return block;
}

BlockView* BoardView::CreateBlock(Position cell)
{
    MakeBlockFree(cell);
    if (!m_board.GetMergeItem(cell) || !m_board.HasGridDatas(cell))
        return nullptr;
    BlockView& block = GetFreeCapBlock();
    block.Enable(cell);
    return m_blocks[IndexOf(cell)] = &block;
}

void BoardView::MakeBlockFree(Position cell)
{
    BlockView* const block = GetBlock(cell);
    if (!block)
        return;
    // The tag goes first, while the cell still has its tile.
    if (cell == m_taggedCell)
        RemoveNewTag();
    m_blocks[IndexOf(cell)] = nullptr;
    block->Disable();
    // Joins at the back, while GetFreeCapBlock takes from the front, so a tile just freed is
    // reused last.
    m_blockPool.push_back(block);
}

void BoardView::ExchangeBlock(Position position1, Position position2)
{
    // The board's items must have changed places already, because RefreshItem draws each cell from
    // m_board. One of the cells may be empty; its null pointer is swapped like a tile.
    std::swap(m_blocks[IndexOf(position1)], m_blocks[IndexOf(position2)]);
    for (const Position cell : {position1, position2}) {
        if (BlockView* const block = GetBlock(cell)) {
            block->SetCell(cell);
            block->MoveHome();
        }
        RefreshItem(cell);
    }
    GameAudioManager::PlaySound("sound_itemmove");
}

// ---- Redrawing

void BoardView::RefreshItem(Position cell)
{
    const MergeBoard::Item* const item = m_board.GetMergeItem(cell);
    // An item that is still on its way here counts as absent, so no redraw can show it early.
    if (!item || !m_board.HasGridDatas(cell) || std::ranges::count(m_arriving, item->serial))
        return MakeBlockFree(cell);

    // CreateBlock gives a tile here, since its two conditions were just tested.
    BlockView& block = GetBlock(cell) ? *GetBlock(cell) : *CreateBlock(cell);
    // A tile left in the air after a drag is sent home by the next redraw.
    if (block.IsCarried() && !m_board.IsDragging())
        block.MoveHome();
    block.Refresh();
}

void BoardView::RefreshArea()
{
    for (const Position cell : BoardCells)
        RefreshItem(cell);
}

void BoardView::RefreshBg()
{
    for (BlockView* const block : m_blocks) {
        if (block)
            block->RefreshBg();
    }
}

void BoardView::RefreshSelectFrame(Position cell, bool hideFrame)
{
    EndCelebrations(cell);
    // Selection is handled also when the frame stays hidden.
    OnSelect(cell, hideFrame);
    const bool isShown = cell.IsAvailable() && !hideFrame;
    m_selectFrame->SetActive(isShown);
    if (!isShown)
        return;
    m_selectFrame->SetPosition(MergeBoard::GetPos(cell));
    m_selectFrame->Get<ClipPlayer>()->Play("Ani_ClickIcon2");
}

void BoardView::UpdateBlockCd(Position cell, TimeSpan left, TimeSpan autoLeft)
{
    if (BlockView* const block = GetBlock(cell))
        block->Update(left, autoLeft);
}

// ---- Items from outside

Completion BoardView::AwaitArrival(Position cell, Completion onSettled)
{
    // The item must already lie in the cell. It is followed by its serial, as it may be moved
    // before it lands. Until the returned completion runs, RefreshItem keeps it without a tile.
    const uint64_t serial = m_board.Mark(cell).serial;
    m_arriving.push_back(serial);
    MakeBlockFree(cell);
    return {this, [this, serial, done = std::move(onSettled)]() mutable { LandArrival(serial, std::move(done)); }};
}

void BoardView::LandArrival(uint64_t serial, Completion onSettled)
{
    // Must come before RefreshItem, which would otherwise free the tile again.
    std::erase(m_arriving, serial);
    const auto cell = std::ranges::find_if(BoardCells, [&](Position at) { return m_board.GetMarked({at, serial}); });
    // The item is no longer on the board, so there is nothing to show.
    if (cell == BoardCells.end())
        return;
    RefreshItem(*cell);
    GetBlock(*cell)->PlayAnimation("Ani_ContainerClick");
    GetBlock(*cell)->PlayEffect("Effect_TouchdownPar", true, std::move(onSettled));
    GameAudioManager::PlaySound("sound_bufferdrop");
}

// ---- Where things are

Vec3 BoardView::GetGridPos(Position cell) const
{
    // Needs neither a floor nor a tile there, as the place is worked out from the cell alone.
    return m_gridPanel->ToWorld(MergeBoard::GetPos(cell));
}

Ref<Node> BoardView::GetGridTrans(Position cell) const
{
    return cell.IsAvailable() && m_grids[IndexOf(cell)] ? m_grids[IndexOf(cell)]->GetTrans() : nullptr;
}

} // namespace fernhill
