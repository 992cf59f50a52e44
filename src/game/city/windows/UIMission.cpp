#include "game/city/windows/UIMission.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/canvas/Canvas.h"
#include "engine/device/Input.h"
#include "framework/states/StateObjectPool.h"
#include "game/board/items/MergeDataManager.h"
#include "game/city/windows/MissionItem.h"
#include "game/city/windows/UIMaterialDetail.h"
#include "game/city/windows/UINoStar.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/rewards/PrizeCard.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

struct Slot : UIBase {
    using UIBase::UIBase;
    Child<Image> icon{this, "ImageItemIcon"};
    Child<Label> count{this, "TextItemNum"};
};

struct RewardSlot : Slot {
    using Slot::Slot;
    Child<Label> name{this, "TextItemName"};
};

struct NeedSlot : Slot {
    using Slot::Slot;
    Child<Button> tip{this, "ButtonTip"};
    Child<Node> tick{this, "ImageGet"};
};

Ref<Node> AddSlot(const Node& pattern, const std::string& name, std::vector<Ref<Node>>& slots)
{
    Node& slot = pattern.Copy(pattern.Parent());
    slot.SetName(name + ToText(slots.size()));
    slot.SetActive(true);
    return slots.emplace_back(slot);
}

void RemoveSlots(std::vector<Ref<Node>>& slots)
{
    for (const Ref<Node>& slot : std::exchange(slots, {}))
        slot->Destroy();
}

void RaiseCounters(bool raised)
{
    if (HudManager::Instance)
        Windows().Get<UIResPanel>()->HightAll(raised, raised, raised, raised);
}

} // namespace

UIMission::UIMission() = default;
UIMission::~UIMission() = default;

void UIMission::PopFirst()
{
    const Ref<UIMission> window = Windows().Get<UIMission>();
    window->SetRefreshItems();
    Windows().Pop(window);
}

void UIMission::PopFor(const Mission& mission)
{
    const Ref<UIMission> window = Windows().Get<UIMission>();
    window->SetMission(mission);
    Windows().Pop(window);
}

void UIMission::OnCreate()
{
    MissionWindow::OnCreate();
    m_buildButton->OnClick([this] { ExecuteMissionTestAuto(); });
}

void UIMission::ExecuteMissionTestAuto()
{
    if (m_item)
        m_item->SelectItem();
}

// ---- Showing

void UIMission::OnPreShow()
{
    MissionWindow::OnPreShow();
    RemoveSlots(m_listRewards); // only now, so that they fade out with the window
    RemoveSlots(m_listNeed);
    m_needs.clear();

    const Mission* mission = ChosenMission();
    m_mission->SetActive(mission);
    if (mission)
        ShowMission(*mission);
    RaiseCounters(true);
}

const UIMission::Mission* UIMission::ChosenMission() const
{
    const std::vector<const Mission*>& current = MissionManager::Instance->CurrentMissions();
    if (const auto chosen = std::ranges::find(current, m_missionId, &Mission::id); chosen != current.end())
        return *chosen;
    return current.empty() ? nullptr : current.front();
}

void UIMission::ShowMission(const Mission& mission)
{
    m_item = std::make_unique<MissionItem>(*this, mission);
    m_textName->SetText(MissionManager::GetMissionName(mission));
    m_textHint->SetText(MissionManager::GetMissionHint(mission));
    m_textBuild->SetText(MissionManager::CanPay(mission) ? Localization::Get("Key_Build")
                                                         : Localization::Get("Key_Merge"));
    ShowPicture(*m_imageIcon, mission);

    for (const MergeReward& reward : mission.rewards)
        AddRewardSlot(reward);
    AddNeedSlot({RewardType::Star, mission.star});
    for (const MergeReward& need : mission.needs)
        AddNeedSlot(need);
}

void UIMission::ShowPicture(Image& image, const Mission& mission)
{
    image.SetSprite(GameBundleManagerExtensions::GetTexture(mission.icon));
}

void UIMission::AddRewardSlot(const MergeReward& reward)
{
    constexpr float ItemSize = 130, IconSize = 100;
    const RewardSlot slot(AddSlot(*m_rewardTemp, "Reward", m_listRewards));
    const float size = reward.type == RewardType::MergeItem ? ItemSize : IconSize;
    slot.icon->SetSprite(reward.GetRewardIcon());
    slot.icon->Rect().SetSize({size, size});
    slot.count->SetText(reward.GetCountStr());
    slot.name->SetText(PrizeCard::NameOf(reward));
}

void UIMission::AddNeedSlot(const MergeReward& need)
{
    const NeedSlot slot(AddSlot(*m_needTemp, "Need", m_listNeed));
    const int owned = MissionManager::Owned(need);
    slot.icon->SetSprite(need.GetRewardIcon());
    slot.count->SetText(Format(owned < need.count ? "<color=red>{0}</color><color=#B47360>/{1}</color>"
                                                  : "<color=#5EBA2F>{0}/{1}</color>",
                               owned, need.count));
    slot.tick->SetActive(owned >= need.count);
    slot.tip->SetListener({this, [this, need] { ShowNeedTip(need); }});
    m_needs.push_back(need);
}

void UIMission::ShowNeedTip(const MergeReward& need) const
{
    if (!itemSelEnable)
        return;
    if (need.type == RewardType::Star) {
        Windows().PopSub<UINoStar>();
        return;
    }
    const auto [group, level] = MergeDataManager::ParseMergeId(need.mergeId);
    const Ref<UIMaterialDetail> tip = Windows().Get<UIMaterialDetail>();
    tip->OpenMaterialDetail(UIMaterialDetail::TipType::Type_Material, group, level, RewardType::MergeItem);
    Windows().PopSub(tip);
}

// ---- Hiding

void UIMission::OnPreHide()
{
    m_item.reset(); // with all it still waits for
    UnLockEvent();
    if (HideMode() != WindowMode::PopSub) // a covered window comes back with the same mission
        SetRefreshItems();
    RaiseCounters(false);
    MissionWindow::OnPreHide();
}

void UIMission::OnRelease()
{
    MissionWindow::OnRelease();
    if (std::exchange(notifyFsmStoryStartWhenClose, false))
        StoryManager::Instance->NotifyFsmStoryStart();
}

// ---- Flights

void UIMission::PlayFlyStarToDest(Completion cb)
{
    constexpr float Scale = 1.5f;
    for (size_t i = 0; i < m_listNeed.size(); ++i) {
        const Ref<Node> cost = State::StateObjectPool::Current().CreatePrefab("UIEffect_RewardFly");
        SetSprite(FindComponent<Image>(cost, "ImageIcon"), m_needs[i].GetRewardIcon());
        FindComponent<Label>(cost, "TextCount")->SetText("-" + ToText(m_needs[i].count));

        const Vec2 point = UIResPanel::ScreenPointOf(Slot(m_listNeed[i]).icon->GetNode());
        AgileManager::Mode1("UI_RewardFly")
            ->Object(cost)
            .SetStartScale(Vec3::All(Scale))
            .MoveFromToByScreen(point, point)
            .OnAllComplete(std::exchange(cb, {}))
            .Play();
    }
}

void UIMission::PlayFlyResToDest(size_t index, const MergeReward& reward, Completion cb)
{
    Windows().Get<UIResPanel>()->PlayCollectEffect(m_listRewards.at(index), reward.type, reward.count, std::move(cb));
}

void UIMission::PlayFlyMergeItemToMergeButton(size_t index, Completion cb)
{
    if (HudManager::Instance)
        HudManager::Instance->PlayMergeItemReward(Slot(m_listRewards.at(index)).icon->GetNode(), std::move(cb));
}

// In develop mode the keys R, T and Y try the flights; nothing is credited.
void UIMission::OnUpdate()
{
    if (!GameApp::DevelopMode() || m_listRewards.empty())
        return;
    const auto isPressed = [](char letter) {
        const Ref<TouchRouter> touches = TouchRouter::Of(World::Current());
        return touches && touches->GetInput().IsPressed(Key(int(Key::A) + letter - 'A'));
    };
    if (isPressed('R'))
        PlayFlyResToDest(0, {RewardType::Exp, 2}, {});
    if (isPressed('T'))
        PlayFlyResToDest(0, {RewardType::Diamond, 20}, {});
    if (isPressed('Y'))
        PlayFlyMergeItemToMergeButton(0, {});
}

} // namespace fernhill
