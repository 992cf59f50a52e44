/*
 * Draws the bingo card and plays its animations from state that BingoManager already holds.
 * Refresh picks the dealt or the empty view, and the start button deals, begins the next round or
 * leaves for the board. A hand-in arrives from UIBingoCommit through TryPlaySendRewards; if it
 * fills the card, RefreshGridState leads on to PlayBingoAllGrid, PlayFinishRound and
 * PlayFinishClip, each started by the completion of the one before.
 */
#include "game/events/bingo/UIBingo.h"

#include "engine/base/calls/Share.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/items/RewardSums.h"
#include "game/core/text/Localization.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/bingo/UIBingoCommit.h"
#include "game/events/bingo/UIBingoHelp.h"
#include "game/events/bingo/UIBingoStart.h"
#include "game/events/bingo/UIBingoTaskItem.h"
#include "game/hud/Places.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/rewards/RewardFlights.h"
#include "ui/animation/AgileManager.h"
#include "ui/animation/AnimationExtensions.h"

namespace fernhill {

namespace {

// Cells are numbered from 0, so with 25 of them the integer division gives 12, which has 12 cells
// on either side.
constexpr int CentreGrid = BingoConfig::Cells / 2;

// For reading only; calls that change the state go through BingoManager::Instance.
const BingoManager& Bingo()
{
    return *BingoManager::Instance;
}

// Flies an icon to the gift button on the board, or to the board's button on the map.
void FlyItem(const std::string& icon, Vec3 from, float delay)
{
    // Kept for the callback below, so that RefreshGiftBtn(false) pairs with the call here even if
    // the player leaves or enters the board during the flight.
    const bool isOnBoard = IsMainBoardPlaying();
    if (isOnBoard)
        HudHub::Instance->RefreshGiftBtn(true);
    AgileManager::Mode1("ItemFly")
        ->Image(icon)
        .MoveFromTo(from, isOnBoard ? HudHub::Instance->GetGiftBtnPos() : HudManager::Instance->GetMergeItemPos())
        .Delay(delay)
        .OpenEndTrigger()
        .SetTriggers("ItemFly_Icon", HudManager::Instance->GetMergeButton())
        .OnAllComplete([isOnBoard] {
            if (isOnBoard)
                HudHub::Instance->RefreshGiftBtn(false);
        })
        .Play();
}

} // namespace

// Finds the parts of one template by name. Bind replaces the whole object when the template
// changes, so no part of the old skin stays in use.
struct UIBingo::Skin : UIBase {
    explicit Skin(Ref<Node> node) : UIBase(node), m_animation(node->Get<ClipPlayer>())
    {
        // The node names count from 1 and the deques from 0: Grid_1 is cell 0 and Grid_25 is cell
        // 24.
        for (int i = 1; i <= 2; ++i)
            m_containers.emplace_back(node->FindDeep("Container_" + ToText(i)));
        for (int i = 1; i <= BingoConfig::Cells; ++i)
            m_grids.emplace_back(node->FindDeep("Grid_" + ToText(i)));
    }

    // Throws for an id outside the card, a negative one included, as the cast makes it huge.
    UIGrid& Grid(int gridId) { return m_grids.at(size_t(gridId)); }

    Ref<ClipPlayer> m_animation;
    Child<Button> m_buttonClose{this, "m_buttonClose"}, m_buttonMask{this, "m_buttonMask"};
    Child<Button> m_buttonStart{this, "m_buttonStart"}, m_buttonTip{this, "m_buttonTip"};
    Child<Label> m_textStart{this, "m_textStart"}, m_textRound{this, "m_textRound"};
    Child<Label> m_textProgress{this, "m_textProgress"}, m_textTip{this, "m_textTip"};
    Child<Image> m_imageProgress{this, "m_imageProgress"}, m_imageReward{this, "m_imageReward"};
    Child<Node> m_mask{this, "Mask"};
    Child<Node> m_flagFinishAll{this, "m_flagFinishAll"}, m_flagFinishRound{this, "m_flagFinishRound"};
    Children<Image> m_rewardIcons{this, "ImageReward_", 1, 3};
    // Both element types give their own address to their children and click handlers. A deque
    // leaves its elements in place as it grows, where a vector could move them and break those
    // pointers.
    std::deque<UIContainer> m_containers; // never moved
    std::deque<UIGrid> m_grids;
};

// The unique_ptr needs the full Skin type to destroy it, and that is known only here, so neither
// can be defaulted in the header.
UIBingo::UIBingo() = default;
UIBingo::~UIBingo() = default;

// ---- A producer

UIBingo::UIContainer::UIContainer(Ref<Node> node) : UIBase(node)
{
    // The button is on the same node as m_imageOut, so it is there to click only while Refresh
    // shows that image.
    m_buttonOut->OnClick({this, &UIContainer::OnClickOut});
}

void UIBingo::UIContainer::Refresh(int groupId)
{
    m_groupId = groupId;
    const bool isOnBoard = BingoManager::IsOnBoard(groupId);
    AppExtensions::SetActive(m_imageIn, isOnBoard);
    AppExtensions::SetActive(m_imageOut, !isOnBoard);
    SetSprite(isOnBoard ? m_imageIn : m_imageOut,
              MergeDataManager::Instance->GetItemIcon(groupId, MergeLogic::Instance->GetMaxInfoLevel(groupId)));
}

void UIBingo::UIContainer::OnClickOut()
{
    BingoManager::Instance->OutContainer(m_groupId);
    // Asks IsOnBoard again instead of assuming success: a producer that didn't reach the board
    // keeps its button.
    Refresh(m_groupId);
}

// ---- A cell

UIBingo::UIGrid::UIGrid(Ref<Node> node) : UIBase(node), m_animation(node->Get<ClipPlayer>())
{
    m_buttonGrid->OnClick({this, &UIGrid::OnClickGrid});
}

// One number decides the look of a cell: the id of the item it asks for, or COMMIT or BINGO once
// it is done. The two can-commit layers join the icon when CanCommit accepts the item.
void UIBingo::UIGrid::Refresh(int gridId, int itemId)
{
    m_gridId = gridId;
    m_itemId = itemId;
    // CanCommit is asked only for open cells, because a done cell holds a mark where the item id
    // would be.
    const bool isWanted = !BingoGridState::IsDone(itemId), isOwned = isWanted && Bingo().CanCommit(itemId);
    SetActive(m_imageIcon, isWanted);
    SetActive(m_imageCanCommit, isOwned);
    SetActive(m_imageCanCommitFlag, isOwned);
    SetActive(m_imageCommit, itemId == BingoGridState::COMMIT);
    SetActive(m_imageBingo, itemId == BingoGridState::BINGO);
    if (itemId == BingoGridState::BINGO)
        SetActive(m_imageEffect, false);
    if (isWanted)
        SetSprite(m_imageIcon, MergeDataManager::Instance->GetItemIcon(itemId));
    if (isOwned) {
        m_commitFlagAnim->Play();
        AnimationExtensions::SyncPlayTime(m_commitFlagAnim); // all flags pulse together
    }

    const bool showsValue = isWanted && GameApp::DevelopMode();
    SetActive(m_textInfo, showsValue);
    if (showsValue)
        m_textInfo->SetText(ToText(ItemValueManager::Instance->GetDifficultyValue(itemId)));
}

// Hides the layers but keeps m_gridId and m_itemId, which PlayInit needs for the flying icon and
// for showing the cell afterwards.
void UIBingo::UIGrid::ShowInitView() const
{
    for (const Ref<Image>& layer : std::initializer_list<Ref<Image>>{m_imageIcon, m_imageCanCommit,
                                                                     m_imageCanCommitFlag, m_imageCommit, m_imageBingo})
        SetActive(layer, false);
}

int UIBingo::UIGrid::GetGroupId() const
{
    return MergeDataManager::GetMergeGroupId(m_itemId);
}

void UIBingo::UIGrid::OnClickGrid()
{
    if (!Bingo().IsInitGrid() || BingoGridState::IsDone(m_itemId)) // before the deal the cells are empty
        return;
    const Ref<UIBingoCommit> window = Windows().Get<UIBingoCommit>();
    // The cell must be set before Show, since the commit window works out its rewards in
    // OnPreShow.
    window->SetGrid(m_gridId, m_itemId);
    Windows().Show(window);
}

void UIBingo::UIGrid::PlayInit(int index, Vec3 fromPoint, Completion onComplete)
{
    constexpr int FlightsPerRow = 5;
    // Flights leave in rows of five. Index 7 is row 1, place 2, and waits 1 * 0.2 + 2 * 0.05 = 0.3
    // s. PlayFlights counts from 1, so the first flight waits 0.05 s and the 25th, at row 5, place
    // 0, waits 1 s.
    constexpr float RowInterval = 0.2f, Interval = 0.05f;
    AgileManager::Mode1("BingoGridFly")
        ->Image(MergeDataManager::Instance->GetItemIcon(m_itemId))
        .MoveFromTo(fromPoint, GetIconTransform().WorldPosition())
        .Delay(float(index / FlightsPerRow) * RowInterval + float(index % FlightsPerRow) * Interval)
        .Sound("sound_bingo_deal")
        .OnAllComplete({this,
                        [this, onComplete = std::move(onComplete)]() mutable {
                            // The cell was blank during the flight; drawing it from its own stored
                            // values makes the icon stay where it landed.
                            Refresh(m_gridId, m_itemId);
                            onComplete();
                        }})
        .Play();
}

// A line changes outwards from the cell just handed in: at distance 2 the clip starts after 0.3 s.
// The new state is drawn in OnStart, so until its turn comes the cell keeps its old look.
void UIBingo::UIGrid::TryPlayStateChange(int targetGridId, int gridId, int itemId, Completion onComplete)
{
    constexpr float DelayPerCell = 0.15f;
    AnimationExtensions::CustomPlay(m_animation, "Anim_UIBingo_BingoGrid")
        .SetDelay(BingoManager::GetDistance(targetGridId, gridId) * DelayPerCell)
        .OnStart({this, [this, gridId, itemId] { Refresh(gridId, itemId); }})
        .OnComplete(std::move(onComplete))
        .Start();
}

// The effect image is lit only while the clip runs, not during the delay. It goes off before
// onComplete, so the next wave begins without it.
void UIBingo::UIGrid::PlayBingoAll(int targetGridId, Completion onComplete)
{
    constexpr float DelayPerCell = 0.15f;
    AnimationExtensions::CustomPlay(m_animation, "Anim_UIBingo_BingoAllGrid")
        .SetDelay(BingoManager::GetDistance(targetGridId, m_gridId) * DelayPerCell)
        .OnStart({this, [this] { SetActive(m_imageEffect, true); }})
        .OnComplete({this,
                     [this, onComplete = std::move(onComplete)]() mutable {
                         SetActive(m_imageEffect, false);
                         onComplete();
                     }})
        .Start();
}

// Slower than PlayBingoAll, with 0.2 s for each step of distance, so a cell at distance 2 starts
// after 0.4 s.
void UIBingo::UIGrid::PlayFinish(int targetGridId, Completion onComplete)
{
    constexpr float DelayPerCell = 0.2f;
    AnimationExtensions::CustomPlay(m_animation, "Anim_UIBingo_BingoAllGrid_1")
        .SetDelay(BingoManager::GetDistance(targetGridId, m_gridId) * DelayPerCell)
        .OnComplete(std::move(onComplete))
        .Start();
}

// ---- The window

void UIBingo::Bind(Ref<Node> skin)
{
    // Buttons and images belong to the template, so each new one needs its handlers and prize
    // icons set again.
    m_view = std::make_unique<Skin>(skin);
    m_view->m_buttonClose->OnClick({this, &UIBingo::OnBackKey});
    m_view->m_buttonMask->OnClick({this, &UIBingo::OnBackKey});
    m_view->m_buttonStart->OnClick({this, &UIBingo::OnClickStart});
    m_view->m_buttonTip->OnClick([] { Windows().PopSub<UIBingoHelp>(); });

    const BingoConfig& config = *BingoConfig::Instance;
    // The order must match the icons ImageReward_1 to ImageReward_3. Only the first reward of each
    // list is drawn, and at(0) throws if a list is empty.
    const std::vector<MergeReward>* const prizes[] = {&config.lineRewards, &config.diagonalRewards,
                                                      &config.completeRewards};
    for (size_t i = 0; i < std::size(prizes); ++i)
        SetSprite(m_view->m_rewardIcons[i], prizes[i]->at(0).GetRewardIcon());
}

void UIBingo::OnPreShow()
{
    if (!Bingo().IsBeginBingo()) // it was covered while the next week began
        return CloseThis();
    // This may swap the template and rebuild m_view, so Refresh has to come after it to fill the
    // parts now on screen.
    BingoWindow::OnPreShow();
    Refresh(false);
}

// Also handles the close button and the mask. An open commit window is hidden first and the card
// stays; once all rounds are complete, the way out leads to UIBingoStart, as it does from the
// start button.
void UIBingo::OnBackKey()
{
    if (Windows().IsActive<UIBingoCommit>()) // it is no pop-up, so the key comes here
        Windows().Hide<UIBingoCommit>();
    else if (Bingo().IsCompleteAllRound())
        Windows().Pop<UIBingoStart>();
    else
        CloseThis();
}

// The tests run from the most final state to the least: all rounds complete, no card dealt, round
// finished, and last a card with cells still open. CheckRound is therefore reached only with a
// dealt card.
void UIBingo::OnClickStart()
{
    if (Bingo().IsCompleteAllRound()) {
        Windows().Pop<UIBingoStart>();
    } else if (!Bingo().IsInitGrid()) {
        FillCard();
        PlayInitGrid();
    } else if (BingoManager::Instance->CheckRound()) {
        PlayRefreshRound();
    } else { // the player goes to collect what is missing
        CloseThis();
        // If the board is already playing, closing this window is enough to return to it.
        if (!MergeLogic::Instance->IsPlaying())
            MergeLogic::Instance->ShowMergeArea();
    }
}

// ---- What it shows

void UIBingo::Refresh(bool initGrid)
{
    RefreshProgress();
    // Both views set the mask, the tip, the button text, the flags, the producers and the cells,
    // because either may follow the other. A part changed in one needs its counterpart in the
    // other.
    Bingo().IsInitGrid() ? ShowCard(initGrid) : ShowEmptyCard();
}

void UIBingo::RefreshProgress()
{
    m_view->m_textRound->SetText(Bingo().GetRoundStr());
    m_view->m_imageProgress->SetFillAmount(Bingo().GetProgress());
    m_view->m_textProgress->SetText(Bingo().GetProgressStr());
    SetSprite(m_view->m_imageReward, Bingo().GetProgressRewardIcon());
}

void UIBingo::ShowCard(bool initGrid)
{
    const std::vector<int>& containers = Bingo().GetRoundContainers();
    for (size_t i = 0; i < m_view->m_containers.size(); ++i) {
        m_view->m_containers[i].SetActive(true);
        m_view->m_containers[i].Refresh(containers.at(i));
    }
    for (int gridId = 0; gridId < BingoConfig::Cells; ++gridId) {
        // Needed even when the cell is blanked right after: it stores the item that GetGroupId and
        // PlayInit read later.
        m_view->Grid(gridId).Refresh(gridId, Bingo().GetRoundGrids().at(size_t(gridId)));
        if (initGrid)
            m_view->Grid(gridId).ShowInitView();
    }
    const bool isOver = Bingo().IsCompleteAllRound(), isFull = Bingo().IsBingoAllGrid();
    m_view->m_mask->SetActive(false);
    SetActive(m_view->m_textTip, !isFull);
    m_view->m_flagFinishAll->SetActive(isOver);
    m_view->m_flagFinishRound->SetActive(isFull && !isOver);
    // isOver is tested first because a finished last card can be full as well. Otherwise a full
    // card offers the start of the next round, and one with open cells offers to play on.
    m_view->m_textStart->SetText(Localization::Get(isOver ? "UI_Btn_Finish" : isFull ? "UI_Btn_Start" : "UI_Btn_Play"));
}

void UIBingo::ShowEmptyCard()
{
    for (const UIContainer& container : m_view->m_containers)
        container.SetActive(false);
    for (const UIGrid& grid : m_view->m_grids)
        grid.ShowInitView();
    SetActive(m_view->m_textTip, false);
    m_view->m_textStart->SetText(Localization::Get("UI_Btn_Start"));
    m_view->m_mask->SetActive(true);
    AnimationExtensions::ResetAnimation(m_view->m_animation, "Anim_UIBingo_InitGrid");
    m_view->m_flagFinishAll->SetActive(false);
    m_view->m_flagFinishRound->SetActive(false);
}

// The manager deals before anything moves on screen, so closing the window halfway loses only the
// animation. The board entry is redrawn at once to match.
void UIBingo::FillCard()
{
    BingoManager::Instance->InitGrid();
    UIBingoTaskItem::RefreshBoard();
}

// ---- A new card

void UIBingo::PlayInitGrid()
{
    // The card must have been dealt by now, or Refresh would show the empty view instead of blank
    // cells.
    Refresh(true);
    LockEvent();
    // Refresh has just hidden the mask through ShowCard; it is shown again for the clip, until
    // PlayFlights hides it.
    m_view->m_mask->SetActive(true);
    GameAudioManager::PlaySound("sound_bingo_start");
    AnimationExtensions::CustomPlay(m_view->m_animation, "Anim_UIBingo_InitGrid")
        .OnComplete({this, [this] { PlayFlights(); }})
        .Start();
}

void UIBingo::PlayFlights()
{
    m_view->m_mask->SetActive(false);
    if (!Bingo().IsInitGrid()) // the week has changed meanwhile
        return UnLockEvent();
    const std::vector<int>& firstProducts = Bingo().GetProducts(0);
    // One completion shared by all the flights, so the window is unlocked when the last icon has
    // landed, not the first.
    const Share allLanded({this, [this] { UnLockEvent(); }});
    for (int index = 1; UIGrid& grid : m_view->m_grids) {
        // An icon flies out of the producer that makes it. A group not found among the first
        // producer's products is taken to come from the second, without a look at that one's list.
        const bool isFirst = std::ranges::count(firstProducts, grid.GetGroupId()) > 0;
        grid.PlayInit(index++, m_view->m_containers.at(isFirst ? 0 : 1).GetPosition(), allLanded);
    }
}

void UIBingo::PlayRefreshRound()
{
    constexpr float Pause = 1;
    // Goes on only if CheckRound has left the new round undealt.
    if (Bingo().IsInitGrid())
        return;
    LockEvent();
    // Drawn before FillCard on purpose: the empty card stays in view for the one-second pause,
    // while the manager already holds the new cells.
    Refresh(false);
    FillCard();
    Tween::Wait(*transform, Pause).OnComplete({this, [this] { PlayInitGrid(); }});
}

// ---- After a hand-in

void UIBingo::TryPlaySendRewards(int gridId, const std::vector<MergeReward>& rewards,
                                 const std::vector<int>& bingoGrids)
{
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing(); panel && IsMainBoardPlaying())
        panel->MoveScrollToOrders(false);
    // The hand-in is already booked, so the progress jumps to its new value at once while the
    // cells of a line follow with their delays.
    RefreshProgress();
    RefreshGridState(gridId, bingoGrids);
    FlyRewards(gridId, rewards);
}

void UIBingo::FlyRewards(int gridId, const std::vector<MergeReward>& rewards)
{
    constexpr float Interval = 0.15f, Step = 2;
    Node& icon = m_view->Grid(gridId).GetIconTransform();
    int items = 0;
    for (const MergeReward& reward : SumUp(rewards)) {
        // Other kinds of reward fly as one call for the whole sum and don't advance items, so they
        // leave no gap in the row of item flights.
        if (reward.type != MergeReward::RewardType::MergeItem) {
            RewardFlights::Fly(reward, icon, -1, {});
            continue;
        }
        // items runs on across rewards, so no two flights coincide. Two of one item and one of
        // another leave at 0, 0.15 and 0.3 s, each starting 2 units below the one before.
        for (int i = 0; i < reward.count; ++i, ++items)
            FlyItem(reward.GetRewardIcon(), icon.WorldPosition() - Vec3{0, float(items) * Step},
                    float(items) * Interval);
    }
}

void UIBingo::RefreshGridState(int targetGridId, const std::vector<int>& bingoGrids)
{
    // Read once and captured below, so the lock taken here and the start of the full-card wave
    // depend on the same answer.
    const bool isFull = Bingo().IsBingoAllGrid();
    if (isFull)
        LockEvent();
    GameAudioManager::PlaySound(bingoGrids.empty() ? "sound_bingo_commit" : "sound_bingo_line");
    const Share allChanged({this, [this, isFull, targetGridId] {
                                if (isFull)
                                    PlayBingoAllGrid(targetGridId);
                            }});
    // Cells of a new line change through their clips. The others are redrawn at once, and not just
    // the one handed in, because spending an item can change what CanCommit says about them.
    for (int gridId = 0; gridId < BingoConfig::Cells; ++gridId) {
        const int itemId = Bingo().GetRoundGrids().at(size_t(gridId));
        if (std::ranges::count(bingoGrids, gridId) == 0)
            m_view->Grid(gridId).Refresh(gridId, itemId);
        else
            m_view->Grid(gridId).TryPlayStateChange(targetGridId, gridId, itemId, allChanged);
    }
}

// ---- A full card: a wave from the last cell, one from the middle, and the banner

void UIBingo::PlayBingoAllGrid(int targetGridId)
{
    GameAudioManager::PlaySound("sound_bingo_full");
    const Share allPlayed({this, [this] { PlayFinishRound(); }});
    for (UIGrid& grid : m_view->m_grids)
        grid.PlayBingoAll(targetGridId, allPlayed);
}

void UIBingo::PlayFinishRound()
{
    // Starts only after each cell has ended its first clip, as both waves play on the same
    // m_animation of a cell.
    const Share allPlayed({this, [this] { PlayFinishClip(); }});
    for (UIGrid& grid : m_view->m_grids)
        grid.PlayFinish(CentreGrid, allPlayed);
}

// Both banners lie in the clips; the round's one hides the other again.
void UIBingo::PlayFinishClip()
{
    // Comes first because ShowCard sets both flags for a card at rest; the two calls below
    // overrule that for the clip.
    Refresh(false);
    const bool isOver = Bingo().IsCompleteAllRound();
    m_view->m_flagFinishRound->SetActive(!isOver);
    m_view->m_flagFinishAll->SetActive(true);
    AnimationExtensions::CustomPlay(m_view->m_animation, isOver ? "Anim_UIBingo_FinishAll" : "Anim_UIBingo_FinishRound")
        .OnComplete({this, [this] { UnLockEvent(); }})
        .Start();
}

} // namespace fernhill
