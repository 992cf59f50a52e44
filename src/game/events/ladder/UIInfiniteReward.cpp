/*
 * Shows the next packs of the ladder on a row of boards and lets the player take the front one.
 * The manager moves on at once when a pack is taken, while the boards still show the old state; a
 * flow then presents the rewards, brings in a new board and slides the others down. The closing
 * Refresh puts the boards back in their places with the packs that have moved up. Until then
 * m_isSliding holds off other refreshes and the closing by period. m_period is the period on show,
 * so that a change can be noticed.
 */
#include "game/events/ladder/UIInfiniteReward.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "framework/time/FlowManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/util/NameFamily.h"
#include "game/events/ladder/InfiniteRewardManager.h"
#include "game/shop/purchase/ShopManager.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

using Ladder = InfiniteRewardManager;

// Boards from index 3 on wait out of sight; ShowItem reveals the last one for the slide.
constexpr int VisibleBoards = 3;
constexpr int RewardBoxId = 10, RewardBoxType = 1;
constexpr float EffectScale = 100;

const NameFamily Grounds{NameFamily::Picture, "a_infinitebg_{0}", NameFamily::Numbers(0, Ladder::PacksPerTier - 1)};

} // namespace

// ---- A board

UIInfiniteReward::UIRewardObject::UIRewardObject(NamesChildren* window, int index)
    : m_index(index), obj(window, "Reward" + ToText(index)), m_bg(obj, "Ground")
{
}

void UIInfiniteReward::UIRewardObject::Refresh() const
{
    obj->SetActive(m_index < VisibleBoards);
    // Position and scale are set back because the slide has moved the boards and their animations
    // may have changed them. Board 0 becomes the front again and takes over the pack that slid
    // into its place.
    obj->Rect()->SetAnchoredPosition(rewardPos);
    obj->SetScale(1);

    const bool isFront = m_index == 0;
    m_halo->SetActive(isFront);
    m_taken->SetActive(false);
    m_lock->SetActive(!isFront);
    m_lockedFace->SetActive(!isFront);
    m_lockedPrice->SetActive(!isFront);
    // The ground belongs to the pack, not to the board: at a count of 4, board 1 has ground 5 % 3
    // = 2, and after the climb to 5, board 0 has the same one. The slide thus ends without a
    // visible change.
    SetSprite(m_bg, Grounds((m_index + Ladder::GotRewardCount()) % Ladder::PacksPerTier));

    const Ladder::InfiniteRewardItem& pack = Ladder::Instance->GetInfiniteRewardItem(m_index);
    // Places without a reward are hidden, as the board may have shown a fuller pack before.
    for (size_t i = 0; i < m_items.size(); ++i)
        i < pack.rewards.size() ? m_items[i]->Refresh(pack.rewards[i]) : m_items[i]->SetActive(false);
    SetActive(m_freeBtn, pack.IsFreeItem);
    SetActive(m_payBtn, !pack.IsFreeItem);
    const std::string price = pack.IsFreeItem ? "" : GamePurchase::GetStorePurchaseString(pack.purchaseId);
    payText->SetText(price);
    m_lockedPayText->SetText(price);
}

void UIInfiniteReward::UIRewardObject::ShowTaken() const
{
    m_halo->SetActive(false);
    SetActive(m_freeBtn, false);
    SetActive(m_payBtn, false);
    m_taken->SetActive(true);
}

void UIInfiniteReward::UIRewardObject::PlayEffect() const
{
    EffectManager::CreateEffect<ParticleEffect>("Effect_UIInfiniteReward_Unlock")
        ->SetTarget(obj)
        .SetLocalPosition(m_lock->Position())
        .SetScale(EffectScale)
        .SetAudio("sound_unlockendless")
        .Play();
}

void UIInfiniteReward::UIRewardObject::PlayShakeLock() const
{
    AgileManager::Mode2("LockShake", m_lock)->EnableRepeat().AutoOriginal().Sound("sound_lockshake").Play();
}

// ---- The window

void UIInfiniteReward::OnCreate()
{
    closeBtn->OnClick({this, &UIInfiniteReward::OnBackKey});
    for (UIRewardObject& board : rewardBoards) {
        // Noted before the first slide, since Refresh brings the boards back to this position.
        board.rewardPos = board.obj->Rect()->AnchoredPosition();
        const Callback<> onClick(this, [this, &board] { OnClickPack(board); });
        board.m_freeBtn->OnClick(onClick);
        board.m_payBtn->OnClick(onClick);
    }
}

void UIInfiniteReward::OnPreShow()
{
    // A refresh in the middle of a slide would set the boards back, end the slide and lift the
    // lock on input.
    if (!m_isSliding)
        Refresh(false);
    m_timeText->SetText(Ladder::GetCountDown());
    Ladder::SetPopedToday();
}

// It comes back from a purchase in the middle of its slide.
void UIInfiniteReward::OnShowOver()
{
    if (m_isSliding)
        LockEvent();
}

// The window follows the period as soon as neither a slide nor a purchase is under way.
void UIInfiniteReward::OnUpdate()
{
    m_timeText->SetText(Ladder::GetCountDown());
    if (m_isSliding || ShopManager::IsBuying())
        return;
    if (!Ladder::HasPeriod())
        CloseThis();
    else if (m_period != Ladder::LastEndDate())
        Refresh(false);
}

void UIInfiniteReward::Refresh(bool playEffect)
{
    // Cleared here, so a finished slide lets OnUpdate follow the period again.
    m_isSliding = false;
    m_period = Ladder::LastEndDate();
    for (const UIRewardObject& board : rewardBoards)
        board.Refresh();
    if (playEffect && Activite())
        rewardBoards.front().PlayEffect();
    if (!Ladder::Instance->FreeReward())
        Ladder::TrackAdsEvent();
    // Lifts the lock that OnGetReward has set for the slide.
    UnLockEvent();
}

void UIInfiniteReward::OnClickPack(const UIRewardObject& board)
{
    if (board.m_index != 0)
        return board.PlayShakeLock();
    // The boards still show the packs of an earlier period, so this tap just brings them up to
    // date; the player doesn't take a pack that wasn't on show.
    if (m_period != Ladder::LastEndDate())
        return Refresh(false);
    // False also when the front pack is for sale. BuyPack then does its own checks and calls
    // OnGetReward after the climb, so both ways end in the same slide.
    if (Ladder::Instance->TakeFreePack())
        OnGetReward();
    else
        Ladder::Instance->BuyPack({this, &UIInfiniteReward::OnGetReward});
}

// ---- The slide. It is show only: the pack is credited and the climb counted.

void UIInfiniteReward::OnGetReward()
{
    // Set before the rewards are shown: when the window comes back from them, OnPreShow must not
    // refresh the boards.
    m_isSliding = true;
    rewardBoards.front().ShowTaken();
    LockEvent();
    FlowManager& flows = GameApp::Instance->GlobalFlowManager();
    flows.Begin("InfiniteRewardFlow");
    flows.Charge("ShowNewItem")
        .If([] { return GameRewardManager::Instance->HasReward(); })
        .Then({this, &UIInfiniteReward::ShowRewards});
    // Left out when the window isn't active. MoveItem has no such condition, because its closing
    // Refresh is needed in either case to end the slide and unlock the input.
    flows.Charge("ShowItem")
        .If([self = Ref(this)] { return self && self->Activite(); })
        .Then({this, &UIInfiniteReward::ShowItem});
    flows.Charge("MoveItem").Then({this, &UIInfiniteReward::MoveItem});
    flows.End();
}

void UIInfiniteReward::ShowRewards(Completion next)
{
    GameRewardManager::Instance->BoxId(RewardBoxId)
        .BoxType(RewardBoxType)
        .OnAllComplete(std::move(next))
        .Show(WindowMode::Normal);
}

void UIInfiniteReward::ShowItem(Completion next)
{
    // The manager has already moved on, but the boards haven't: the first one still shows the
    // taken pack, and the last one, hidden so far, will follow the others down.
    const Ref<Node> taken = rewardBoards.front().obj, added = rewardBoards.back().obj;
    added->SetActive(true);
    AgileManager::Mode2("UIInfiniteReward_ItemHide", taken)->BanOriginal().Play();
    AgileManager::Mode2("UIInfiniteReward_ItemShow", added)->OnAllComplete(std::move(next)).Play();
}

void UIInfiniteReward::MoveItem(Completion next)
{
    // Ends the step and sets the boards back, whether the slide was played or skipped. It is
    // handed over once, to the board that starts last.
    Completion finish(this, [this, next = std::move(next)]() mutable {
        next();
        Refresh(true);
    });
    if (!Activite())
        return finish();

    // The front board disappears but keeps its place, which is the target of board 1.
    rewardBoards.front().obj->SetActive(false);
    // From the top down, so that each board's target is read before the board below it starts.
    for (size_t i = rewardBoards.size() - 1; i > 0; --i) {
        // With four boards, 3 moves to the place of 2, 2 to that of 1 and 1 to that of 0.
        const Ref<Node> board = rewardBoards[i].obj;
        const auto move = AgileManager::Mode2("UIInfiniteReward_ItemMove", board);
        move->MoveFromTo(board->WorldPosition(), rewardBoards[i - 1].obj->WorldPosition()).EnableRepeat();
        if (i == 1) { // the last to start, and so the last to end
            move->Sound("sound_ladderslide").OnAllComplete(std::move(finish));
        }
        move->Play();
    }
}

} // namespace fernhill
