/*
 * Runs one order's cell from a hidden pooled node to its return to the pool. RefreshView redraws
 * the cell from the order and the board, and on the way CheckFinished sets m_finished and the sort
 * key, which the button, portrait and strip follow. A click recounts, hands the order to the board
 * and sets m_collected, after which refreshes leave the cell alone. KeepForRewards, if used, comes
 * before the end, which has two halves in either order: Release hides the cell, PlayTaskReward
 * sends off the rewards, and the later one returns the node.
 */
#include "game/board_ui/orders/UITaskItem.h"

#include "engine/canvas/Canvas.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "game/board/items/ItemValueManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/orders/ChainManager.h"
#include "game/board/orders/MergeTaskManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/board_ui/orders/TaskNpcIDManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/text/BuildingNames.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;
using TaskType = MergeTask::TaskType;

constexpr float SlotPitch = 132, SmallSlots = 0.66f; // three of them are smaller

constexpr float RewardGap = 0.05f, LittleGameItemDelay = 0.2f, BuildingRewardDelay = 2.5f; // seconds

const BoardScreenHub& Features()
{
    return *BoardScreenHub::Instance;
}

std::string_view BackgroundOf(TaskType type)
{
    // Two types share the sub card, and a type without a case of its own gets the plain one.
    switch (type) {
    case TaskType::MapMission: return "c_task_elite_bg";
    case TaskType::SpContainer: return "c_task_spcontainer_bg";
    case TaskType::Sub:
    case TaskType::UnLockBuildingNeed: return "c_task_sub_bg";
    default: return "c_task_bg";
    }
}

// The item's value for the order generator.
int DeveloperValue(int mergeId)
{
    const int value = ItemValueManager::Instance->GetDifficultyValue(mergeId);
    if (ItemValueManager::UseNewConfig())
        return value;
    // Without the new config the value is multiplied by the score of the first source that is
    // itself a container, and rounded up: 10 at a score of 1.25 gives 13. If no source is a
    // container, the value stays as it is.
    const MergeDataManager& items = *MergeDataManager::Instance;
    const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
    for (const int source : items.GetFromList(group, level, false)) {
        const auto [sourceGroup, sourceLevel] = MergeDataManager::ParseMergeId(source);
        if (items.GetContainerConfig(sourceGroup, sourceLevel))
            return int(std::ceil(float(value) * ChainManager::Instance->GetDifficultScore(sourceGroup)));
    }
    return value;
}

const NameFamily Portraits{NameFamily::Picture, "NPC_{0}", NameFamily::Numbers(1, TaskNpcIDManager::NpcCount)};
const NameFamily GladPortraits{NameFamily::Picture, "NPC_{0}_Glad", NameFamily::Numbers(1, TaskNpcIDManager::NpcCount)};

} // namespace

// The class declares taskItem before m_npcIndex, so it is set first. The portrait index has to
// read the id from taskItem, because order has been moved from by then.
UIMergeTop::UITaskItem::UITaskItem(UIMergeTop& window, Ref<Node> node, TaskItemPtr order)
    : UIBase(node),
      collectItems{UICollectItem(Find("CollectItem1")), UICollectItem(Find("CollectItem2")),
                   UICollectItem(Find("CollectItem3"))},
      rewardItems{UIRewardItem(Find("RewardItem1")), UIRewardItem(Find("RewardItem2")),
                  UIRewardItem(Find("RewardItem3"))},
      rankingReward(Find("RankingReward")),
      taskItem(std::move(order)),
      m_npcIndex(TaskNpcIDManager::Instance->CreateNpcID(taskItem->id))
{
    node->SetActive(false);
    node->SetParent(window.Content(), Keep::Local);
    node->Rect()->SetAnchoredPosition(LayoutContainerLine::DEFAULT_POSITION);
    // OnClickCollect turns these touches off on the node, so a node that served an earlier order
    // needs them back.
    m_touches->SetBlocksTouches(true);
    ArrangeSlots();
    SetSprite(m_imageNpc, Portrait(false));

    UIWindowManager::GuardClicks(*buttonCollect);
    buttonCollect->SetListener({this, &UITaskItem::OnClickCollect});
    // An entry sits on the child node named by the part of its own name after the last dot:
    // "Orders.Parcel" looks for "Parcel". A name without a dot is used whole, since npos + 1 is 0.
    // When the factory returns null, no entry is kept.
    for (const auto& create : Features().cellEntries) {
        const std::string& place = create.Name();
        if (auto entry = create(window, *Find(place.substr(place.rfind('.') + 1))))
            m_entries.push_back(std::move(entry));
    }
    if (GameApp::DevelopMode())
        ShowDeveloperInfo();
}

void UIMergeTop::UITaskItem::ArrangeSlots()
{
    // No wanted item still lays out one slot, and more than three lay out three. The row is
    // centred on 0: two slots stand at -66 and 66, three at about -87, 0 and 87, because the pitch
    // shrinks with the slots.
    const size_t count = std::clamp<size_t>(taskItem->collects.size(), 1, SlotCount);
    const float scale = count == SlotCount ? SmallSlots : 1;
    for (size_t i = 0; i < count; ++i) {
        Node& slot = *collectItems[i].GetObject();
        slot.SetScale(scale);
        slot.Rect()->SetAnchoredPosition({(float(i) - float(count - 1) / 2) * SlotPitch * scale, 0});
    }
}

void UIMergeTop::UITaskItem::ShowDeveloperInfo()
{
    std::vector<std::string> values;
    for (const MergeTask::CollectItem& entry : taskItem->collects)
        values.push_back(ToText(DeveloperValue(entry.mergeId)));
    idText->SetText("ID:" + ToText(taskItem->id));
    valueText->SetText("V:" + Join(values, "+"));
    SetActive(DevBtn, true);
    // The exchange lets only the first click finish the order, and the flag also stops later
    // refreshes.
    DevBtn->SetListener({this, [this] {
                             if (!std::exchange(m_collected, true))
                                 Existing()->FinishWithoutItems(taskItem);
                         }});
}

// ---- Showing the order

void UIMergeTop::UITaskItem::RefreshView()
{
    // Otherwise a late refresh would switch the card on again after Release has hidden it.
    if (m_collected)
        return;
    const bool isLocked = MergeTaskManager::IsLocked(*taskItem);
    m_uiObject->SetActive(true);
    m_panelLocked->SetActive(isLocked);
    m_panelReward->SetActive(!isLocked);
    m_panelCollect->SetActive(!isLocked);
    m_textLevel->SetText(ToText(taskItem->level));
    RefreshBackground(isLocked);
    RefreshRewards();
    CheckFinished();
    for (const auto& entry : m_entries)
        entry->Refresh(*taskItem);
    // Comes after the steps above, because it counts the strip's active children and reads the
    // m_finished that CheckFinished has set.
    ArrangeStrip();

    // An order that stops being complete clears the flag and can celebrate again. While the board
    // is not playing, the && skips the exchange, so the flag stays false and the celebration waits
    // for a later refresh.
    if (!m_finished)
        m_playFinish = false;
    else if (MergeLogic::Instance->IsPlaying() && !std::exchange(m_playFinish, true))
        Celebrate();
}

void UIMergeTop::UITaskItem::RefreshBackground(bool isLocked)
{
    const bool isBuilding = taskItem->type == TaskType::UnLockBuildingNeed;
    SetSprite(bg, BackgroundOf(taskItem->type));
    SetActive(m_imageBuildingIcon, isBuilding);
    if (isBuilding)
        SetSprite(m_imageBuildingIcon, taskItem->m_sIcon);

    // A locked order is treated as having no race score. With a score the ranking background
    // replaces the usual one, so exactly one of the two is on.
    const auto race = isLocked ? std::nullopt : Features().GetRaceScore(*taskItem);
    SetActive(bg, !race);
    m_rankingBg->SetActive(race.has_value());
    SetActive(m_rankingIcon, race.has_value());
    if (race)
        SetSprite(m_rankingIcon, race->taskIcon);
    rankingReward.Refresh(race);
}

void UIMergeTop::UITaskItem::RefreshRewards()
{
    const std::vector<MergeReward>& rewards = taskItem->rewards;
    for (size_t i = 0; i < SlotCount; ++i) {
        // A slot keeps the index of its reward: a race point at index 1 leaves the middle slot
        // empty and the third reward stays in the third slot. PlayRaceScore counts on this match.
        if (i < rewards.size() && rewards[i].type != RewardType::RacePoint)
            rewardItems[i].Show(rewards[i]);
        else
            rewardItems[i].Hide();
    }

    const bool paysLittleGame = !taskItem->m_rewardLittleItem.empty() && Features().GetLittleGame();
    SetActive(m_littleGameItem, paysLittleGame);
    if (paysLittleGame) {
        const MergeReward& item = taskItem->m_rewardLittleItem.front();
        SetSprite(m_imageLittleGameItemIcon, MergeDataManager::Instance->GetItemIcon(item.mergeId));
        m_textLittleGameItemNum->SetText(ToText(item.count));
    }
}

void UIMergeTop::UITaskItem::CheckFinished()
{
    const bool isLocked = MergeTaskManager::IsLocked(*taskItem);
    const int entries = int(taskItem->collects.size());
    const int finishedCount = isLocked ? 0 : RefreshCollectItems();
    // An order that wants nothing has 0 of 0 covered and is finished, so the division below never
    // meets a zero. One of three entries covered gives about 0.33; a locked order gets -1, which
    // IsOpen reads as not open.
    m_finished = !isLocked && finishedCount == entries;
    finishedPercent = isLocked ? -1 : m_finished ? 1 : float(finishedCount) / float(entries);

    SetActive(m_textProgress, !isLocked && !m_finished);
    ShowProgress(finishedCount);
    if (!isLocked)
        RefreshBalloon();
}

// Entries that want the same item share what the player owns, the earlier one first.
int UIMergeTop::UITaskItem::RefreshCollectItems()
{
    const std::vector<MergeTask::CollectItem>& entries = taskItem->collects;
    int covered = 0;
    for (size_t i = 0; i < entries.size(); ++i) {
        // If two entries want 2 and 3 of the same item and the player owns 4, the first sees 4 and
        // is covered, while the second sees 4 - 2 = 2 and is not. The earlier count is taken off
        // even if that entry is not covered itself.
        int available = MergeLogic::Instance->GetAreaItemCount(entries[i]);
        for (const MergeTask::CollectItem& earlier : entries | std::views::take(i))
            available -= earlier.mergeId == entries[i].mergeId ? earlier.count : 0;
        const bool isCovered = available >= entries[i].count;
        covered += isCovered;
        // An entry past the third has no slot to show it but still counts, so the order cannot be
        // finished without it.
        if (i < SlotCount)
            collectItems[i].RefreshView(entries[i], isCovered, taskItem->type);
    }
    for (size_t i = entries.size(); i < SlotCount; ++i)
        collectItems[i].Hide();
    return covered;
}

void UIMergeTop::UITaskItem::ShowProgress(int finishedCount)
{
    SetActive(buttonCollect, m_finished);
    m_readyBg->SetActive(m_finished);
    m_readyRing->SetActive(m_finished);
    SetSprite(m_imageNpc, Portrait(m_finished));
    m_textProgress->SetText(
        finishedCount == 0 ? Localization::Get("UIMergeTop_Wanted")
                           : Format(Localization::Get("UIMergeTop_Ready"), finishedCount, taskItem->collects.size()));
}

// At the card's foot; in a complete order above the button that serves it. A locked one tells there how to open it.
void UIMergeTop::UITaskItem::ArrangeStrip()
{
    constexpr float AtFoot = 43, AboveButton = 82; // of its middle
    // From three marks on, the strip is drawn smaller and tighter. Its width is divided by the
    // scale so that it still spans the card less the margin: a card 300 wide gives (300 - 16) /
    // 0.88, about 323, which is drawn as 284.
    const auto marks = std::ranges::count_if(m_strip->Children(), &Node::IsActive);
    const auto [margin, gap, scale] = marks < 3 ? std::tuple(40.0f, 14.0f, 1.0f) : std::tuple(16.0f, 6.0f, 0.88f);
    m_strip->SetActive(marks > 0 && !MergeTaskManager::IsLocked(*taskItem));
    m_strip->Get<LineLayout>()->SetSpacing(gap);
    RectTransform& rect = *m_strip->Rect();
    rect.SetSize({(m_uiObject->Rect()->Size().x - margin) / scale, rect.Size().y});
    m_strip->SetScale(scale);
    rect.SetAnchoredPosition({0, m_finished ? AboveButton : AtFoot});
}

std::string UIMergeTop::UITaskItem::Portrait(bool isGlad) const
{
    return (isGlad ? GladPortraits : Portraits)(m_npcIndex);
}

void UIMergeTop::UITaskItem::RefreshBalloon()
{
    // Read before the mark is switched on. The opening clip thus plays only for a new mark or one
    // whose clip has stopped, and a plain refresh does not restart it.
    const bool hasMark = m_ball->GetNode().IsActive();
    if (Features().IsBalloonOrder(*taskItem)) {
        m_ballEffect->SetActive(false);
        SetActive(m_ball, true);
        if (!hasMark || !m_ball->IsPlaying())
            m_ball->Play("Ani_TaskItem_Ball", {this, [this] { m_ball->Play("Ani_TaskItem_Ball_Idle"); }});
    } else if (hasMark && !Windows().CurrentPop()) {
        // While a pop window is open this branch is skipped, so the mark stays until a later
        // refresh can show its closing effect.
        SetActive(m_ball, false);
        m_ballEffect->SetActive(true);
    }
}

void UIMergeTop::UITaskItem::Celebrate()
{
    AgileManager::Mode2("UIMergeTask_Complete", Find("Body"))->EnableRepeat().Sound("sound_collect_finished").Play();
    EffectManager::CreateEffect<ParticleEffect>("Effect_TaskComplete")
        ->SetTarget(m_uiObject)
        .SetScale(100)
        .SetLocalPosition({})
        .Play();
    // RefreshView has already set m_playFinish, so a listener that refreshes this cell does not
    // start a second celebration.
    MessageCenter::SendMessage(MessageName::ON_FINISH_TASK, Ref<UITaskItem>(this));
}

void UIMergeTop::UITaskItem::OnUpdate()
{
    for (const auto& entry : m_entries)
        entry->Update();
}

Vec3 UIMergeTop::UITaskItem::GetCollectPos(int collectIndex) const
{
    // An index past the last slot gives the last slot. So does a negative one, which becomes a
    // huge size_t.
    return collectItems[std::min(size_t(collectIndex), SlotCount - 1)].GetIconPos();
}

void UIMergeTop::UITaskItem::CopyCard(Ref<Node> parent) const
{
    Node& card = m_uiObject->Copy(parent);
    card.SetScale(1);
    card.Rect()->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    card.Rect()->SetAnchoredPosition({});
    card.GetOrAdd<CanvasGroup>().SetBlocksTouches(false);
    // Looked up by name in the copy, because this cell's own fields point to the parts of the
    // original.
    for (const char* part : {"ButtonCollect", "Ball", "Effect_Balloon_Close", "Strip", "IDTrans"})
        NamesChildren::Find(part, card)->SetActive(false);
}

// ---- Serving it

void UIMergeTop::UITaskItem::OnClickCollect()
{
    if (m_collected)
        return;
    // The player's items may have changed since the last refresh, so they are counted again before
    // anything is handed in.
    CheckFinished();
    if (!m_finished)
        return;

    m_collected = true; // before the board takes the items, so that the ticks stay
    if (!MergeLogic::Instance->FinishTask(taskItem)) {
        // The board did not take the order, so the cell follows the player's items again and can
        // be clicked once more.
        m_collected = false;
        return;
    }
    Existing()->AllowNextClick();       // on another order's "Serve"
    m_touches->SetBlocksTouches(false); // else a double click opens what now stands in the button's place
    m_finished = m_playFinish = false;
    SetActive(buttonCollect, false);
    SetActive(m_textProgress, true);
    m_textProgress->SetText(Localization::Get("UIMergeTop_Thanks"));
    // With m_finished now false, the strip moves down from above the button to the card's foot.
    ArrangeStrip();
    if (taskItem->type == TaskType::UnLockBuildingNeed)
        AnnounceBuilding();
}

void UIMergeTop::UITaskItem::AnnounceBuilding() const
{
    // Keeps the last five digits of the id and drops the final one: 1234567 gives 34567, then
    // 3456.
    const int building = taskItem->id % 100000 / 10;
    const std::string caption = taskItem->m_sIcon + ";" + Localization::Get(BuildingNames(building));
    GameRewardManager::Instance->Finished();
    // The delayed call is bound to Existing() and holds its own copy of the caption. It needs
    // nothing from this cell, which may be back in the pool by then.
    Timer::AddDelayFunc(BuildingRewardDelay, {Existing(), [caption] {
                                                  GameRewardManager::Instance->SetEffect("GetNewBubble")
                                                      .SetExString(caption)
                                                      .SetTitle(RewardTitle::MapBuildingItem)
                                                      .Show(WindowMode::Pop, true);
                                              }});
}

// ---- Animations

void UIMergeTop::UITaskItem::Appear()
{
    Clips().Play("Ani_TaskItem_replenish");
}

void UIMergeTop::UITaskItem::OnCollectFlyEnd()
{
    Clips().Play("Ani_TaskItemHit");
    GameAudioManager::PlaySound("sound_hittaskboard");
    for (UICollectItem& slot : collectItems | std::views::take(2)) // the third keeps still
        slot.OnCollectFlyEnd();
}

void UIMergeTop::UITaskItem::PlayTrigger(int groupId, int level)
{
    if (m_finished || m_collected)
        return;
    for (UICollectItem& slot : collectItems)
        slot.PlayTrigger(groupId, level);
}

void UIMergeTop::UITaskItem::PlayLittleGameItem()
{
    // RefreshRewards decides whether this node is on, so an order without such an item, or without
    // a running little game, sends nothing.
    if (!m_littleGameItem->IsActive())
        return;
    AgileManager::Mode1("UI_LittleGameItemFly")
        ->Object(CreateRewardFlyer("UIEffect_RewardFly_LittleGameItem", m_imageLittleGameItemIcon->GetSprite(),
                                   m_textLittleGameItemNum->Text()))
        .MoveFromTo(m_imageLittleGameItemIcon->GetNode().WorldPosition(), m_posLittleGameItemFly->WorldPosition())
        .Delay(LittleGameItemDelay)
        .Play();
}

// The race score starts first, then the slots from the last to the first.
void UIMergeTop::UITaskItem::PlayTaskReward(Completion onComplete)
{
    float delay = rankingReward.PlayReward(std::move(m_raceScore)) ? RewardGap : 0;
    // Counts down to 0 at the first visible slot, which starts last and carries onComplete. Three
    // visible slots after a race score start at 0.05, 0.10 and 0.15 seconds; without the score, at
    // 0, 0.05 and 0.10.
    auto below = int(std::ranges::count_if(rewardItems, &UIRewardItem::IsVisible));
    for (UIRewardItem& slot : rewardItems | std::views::reverse) {
        if (!slot.IsVisible())
            continue;
        --below;
        slot.PlayReward(below, delay, below == 0 ? std::move(onComplete) : Completion());
        delay += RewardGap;
    }
    for (const auto& entry : m_entries)
        entry->PlayReward();

    // If Release came first, it hid the card but kept the node out of the pool. With the flag
    // cleared, the second call returns it.
    m_awaitsRewards = false;
    if (m_isReleased)
        Release();
    onComplete(); // unless a flight has taken it
}

void UIMergeTop::UITaskItem::PlayRaceScore(Vec3 toPos, Completion onComplete)
{
    for (size_t i = 0; i < std::min(taskItem->rewards.size(), SlotCount); ++i) {
        if (taskItem->rewards[i].type == RewardType::Star)
            rewardItems[i].PlayRaceScore(toPos, std::move(onComplete));
    }
}

void UIMergeTop::UITaskItem::Vanish(Completion onComplete)
{
    // Stops refreshes from here on, even if the order was not served through the button, so that
    // none of them disturbs the clip.
    m_collected = true;
    Clips().Play("Ani_TaskItem_complete", std::move(onComplete));
}

void UIMergeTop::UITaskItem::KeepForRewards()
{
    // Has to be set before Release, which would otherwise return the node at once. The race score
    // is taken now and held until PlayTaskReward passes it to its flight.
    m_awaitsRewards = true;
    m_raceScore = Features().TakeRaceScore(*taskItem);
}

void UIMergeTop::UITaskItem::Release()
{
    m_isReleased = true;
    // Undoes the pose in which the vanishing clip leaves the card, so that the next order to use
    // the node does not start with it.
    Clips().Rewind("Ani_TaskItem_complete");
    m_uiObject->SetActive(false);
    if (!m_awaitsRewards)
        State::StateObjectPool::Current().BackToPool(m_uiObject, GameObjectPool::BackPoolMode::HideReset);
}

} // namespace fernhill
