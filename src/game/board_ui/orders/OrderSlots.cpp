/*
 * Fills the slots of the orders panel and plays what happens to them. A wanted item keeps its id
 * from RefreshView, and clicks and triggers work from that id later, so a slot has to be filled
 * first. Rewards leave as separate flyers: LiftOff builds the rise, and its callers add what
 * follows and start it. The slot itself merely shrinks to nothing and gets its size back with the
 * next Show.
 */
#include "game/board_ui/orders/OrderSlots.h"

#include "framework/states/StateObjectPool.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/play/TutorialGate.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/attention/EventStateManager.h"
#include "game/core/attention/FingerManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/hud/counters/UIResPanel.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

constexpr float HandOverShare = 0.85f;                // of the lift-off, when the reward goes on to where it belongs
constexpr float RaceScoreGap = 0.1f;                  // seconds between two pictures
constexpr float RewardRise = 40, NextRewardRise = 36; // a lifted tag is higher than its slot, so upper ones rise more
constexpr RewardType FlyToCounters[] = {RewardType::Star, RewardType::Heart, RewardType::Diamond, RewardType::Exp};

// Being covered outweighs the order's type, so a covered item looks the same in every order.
std::string_view PlateOf(MergeTask::TaskType type, bool isCovered)
{
    if (isCovered)
        return "c_props_bg1";
    switch (type) {
    case MergeTask::TaskType::SpContainer: return "c_props_spcontainer_bg";
    case MergeTask::TaskType::MapMission: return "c_props_elite_bg";
    default: return "c_props_bg";
    }
}

// Being listed in the producer's chain tree isn't enough: the group must also count as a
// container. A group without a tree produces nothing.
bool Produces(int producerGroup, int itemGroup)
{
    const ChainSettingData::ChainTree* const tree = ChainSettingData::Instance->GetTree(producerGroup);
    return tree && MergeDataManager::Instance->IsContainerItem(producerGroup) &&
           std::ranges::count(tree->coverGroupId, itemGroup) > 0;
}

} // namespace

// The node comes from the current state's pool. The prefab needs children named "ImageIcon" and
// "TextCount".
Ref<Node> CreateRewardFlyer(std::string_view prefab, const Sprite& icon, std::string_view count)
{
    const Ref<Node> flyer = State::StateObjectPool::Current().CreatePrefab(prefab);
    SetSprite(FindComponent<Image>(flyer, "ImageIcon"), icon);
    FindComponent<Label>(flyer, "TextCount")->SetText(count);
    return flyer;
}

// ---- Wanted items

UIMergeTop::UICollectItem::UICollectItem(Ref<Node> node) : UIBase(node)
{
    UIWindowManager::GuardClicks(*button);
    button->SetListener({this, &UICollectItem::OnClick});
}

void UIMergeTop::UICollectItem::RefreshView(const MergeTask::CollectItem& entry, bool isCovered,
                                            MergeTask::TaskType orderType)
{
    m_mergeId = entry.mergeId;
    m_uiObject->SetActive(true);
    frame->SetActive(false);
    SetSprite(imageIcon, MergeDataManager::Instance->GetItemIcon(m_mergeId));
    // A single item shows no number; three show "×3".
    textCount->SetText(entry.count > 1 ? "×" + ToText(entry.count) : "");
    SetSprite(imageBg, PlateOf(orderType, isCovered));
    finishIcon->SetActive(isCovered);
    flashSaleIcon->SetActive(!isCovered && IsOnSale());
}

// A sale counts whether it is for this very item or for its group. An item that is already among
// the board's rewards gets no sale icon.
bool UIMergeTop::UICollectItem::IsOnSale() const
{
    const BoardScreenHub& hub = *BoardScreenHub::Instance;
    return (hub.FlashSalePrice(m_mergeId) || hub.FlashSaleHasGroupItem(m_mergeId)) &&
           !MergeLogic::Instance->HasRewardItem(m_mergeId);
}

void UIMergeTop::UICollectItem::OnClick()
{
    // While a tutorial runs, a tap counts only if a lesson is waiting for a click; others are
    // dropped before anything opens.
    const bool isPressedByLesson = EventStateManager::Instance->HasEvent(EventStateManager::EventType::WaitingClick);
    if (TutorialGate::Current().IsRunning() && !isPressedByLesson)
        return;
    const auto [group, level] = MergeDataManager::ParseMergeId(m_mergeId);
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    info->SetItem(group, level, true, true);
    Windows().Pop(info);
    FingerManager::Instance->HideAllFinger();
    Windows().Get<UIMergeBottom>()->SetSelectItem(m_mergeId);
    frame->SetActive(true);
    TutorialGate::Current().OnDone(Skill::AskAboutWish);
}

void UIMergeTop::UICollectItem::OnCollectFlyEnd()
{
    // The slot may have been hidden while the item was still flying to it.
    if (!IsVisible())
        return;
    effect->SetActive(true);
    Bounce();
}

void UIMergeTop::UICollectItem::PlayTrigger(int groupId, int level)
{
    const auto [ownGroup, ownLevel] = MergeDataManager::ParseMergeId(m_mergeId);
    // An item helps if it can still be merged up to the wanted one or if its group produces the
    // wanted group. For a wanted level 5, level 3 of the same chain counts and level 6 doesn't.
    // Slots that are already covered stay still.
    const bool leadsHere = (ownGroup == groupId && ownLevel >= level) || Produces(groupId, ownGroup);
    if (IsVisible() && !finishIcon->IsActive() && leadsHere)
        Bounce();
}

// ---- Rewards

void UIMergeTop::UIRewardItem::Show(const MergeReward& shown)
{
    reward = shown;
    Show(reward.GetRewardIcon(), reward.count);
}

void UIMergeTop::UIRewardItem::Show(const std::string& icon, int count)
{
    m_uiObject->SetActive(true);
    // LiftOff leaves the slot at scale 0, so without this a reused slot would stay invisible.
    m_uiObject->SetScale(1);
    SetSprite(imageIcon, icon);
    textCount->SetText("+" + ToText(count));
}

std::shared_ptr<AgileManager::Mode1Agile> UIMergeTop::UIRewardItem::LiftOff(int rewardsBelow) const
{
    const Vec3 place = m_uiObject->WorldPosition();
    // The rise is measured in the slot's own space and then converted: 40 with no reward below, 76
    // with one, 112 with two.
    const Vec3 top = m_uiObject->ToWorld(Vec3{0, RewardRise + NextRewardRise * float(rewardsBelow), 0});
    const auto flight = AgileManager::Mode1("UI_RewardGives");
    // The flight is returned without being started. The slot vanishes when the flight starts, not
    // here, so a delayed reward stays visible until its turn.
    flight->Object(CreateRewardFlyer("UIEffect_RewardFly", imageIcon->GetSprite(), textCount->Text()))
        .MoveFromTo(place, top)
        .OnStart({this, [this](Ref<Node>) { m_uiObject->SetScale(0); }});
    return flight;
}

void UIMergeTop::UIRewardItem::PlayReward(int rewardsBelow, float delay, Completion onComplete)
{
    // Type and count are copied, so the hand-over doesn't read a slot that may have been filled
    // anew by then. Stars, hearts, diamonds and experience fly on to their counters, a merge item
    // refreshes the gift button, and other types end with the lift-off.
    const auto handOver = [type = reward.type, count = reward.count](Ref<Node> flyer) {
        if (Contains(FlyToCounters, type))
            Windows().Get<UIResPanel>()->PlayCollectEffect(flyer, type, count);
        else if (type == RewardType::MergeItem)
            Existing()->RefreshGiftBtn(false);
    };
    const auto flight = LiftOff(rewardsBelow);
    // With a flight of 1 second and a delay of 0.5, the hand-over comes 0.85 seconds into the
    // flight, which is 1.35 after Play.
    flight
        ->TimeAction(HandOverShare * flight->GetDuration(), {Existing(), handOver}) // counts from the lift-off
        .Delay(delay)
        .OnAllComplete(std::move(onComplete))
        .Play();
}

void UIMergeTop::UIRewardItem::PlayRaceScore(Vec3 toPos, Completion onComplete)
{
    // One picture flies for each point, so a score of 3 starts them after 0.1, 0.2 and 0.3
    // seconds. Only the last carries onComplete, which is moved from in that round alone. A score
    // of 0 sends nothing.
    for (int i = 1; i <= reward.count; ++i) {
        AgileManager::Mode1("ItemFly")
            ->Image(reward.GetRewardIcon())
            .MoveFromTo(imageIcon->GetNode().WorldPosition(), toPos)
            .Delay(RaceScoreGap * float(i))
            .OnAllComplete(i == reward.count ? std::move(onComplete) : Completion())
            .Play();
    }
}

void UIMergeTop::UIRankingReward::Refresh(const std::optional<BoardScreenHub::RaceScore>& race)
{
    // Without a race the slot is hidden, and PlayReward relies on that.
    race ? Show(race->icon, race->score) : Hide();
}

// Tells whether a flight was started. A hidden slot calls landed at once, so a caller waiting for
// it goes on in both cases.
bool UIMergeTop::UIRankingReward::PlayReward(Completion landed)
{
    if (!IsVisible())
        return landed(), false;
    LiftOff(0)->OnAllComplete(std::move(landed)).Play();
    return true;
}

} // namespace fernhill
