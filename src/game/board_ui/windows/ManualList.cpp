#include "game/board_ui/windows/ManualList.h"

#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/tables/ModuleSwitch.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "ui/animation/AnimationExtensions.h"

namespace fernhill {

namespace {

constexpr int MaxSteps = 16;
constexpr float RowGap = 20, CardGap = 30, Side = 28;
constexpr float StepGap = 62, StepPitch = 156 + StepGap;

int StepCount(int groupId)
{
    return std::min(MergeDataManager::Instance->GetGroupMaxLevel(groupId) + 1, MaxSteps);
}

// As many as fit.
int StepsPerRow(const Node& steps)
{
    return int((steps.Rect()->Size().x + StepGap) / StepPitch);
}

bool HasWaitingReward(int mergeId)
{
    return DiscoveryOf(mergeId) == UserMergeData::Obtained && ModuleSwitch::Instance->ManualReward.IsActive();
}

template <class Test>
int CountSteps(int groupId, Test&& test)
{
    const int first = MergeDataManager::GetMergeId(groupId, 0);
    return int(std::ranges::count_if(std::views::iota(first, first + StepCount(groupId)), test));
}

// One level of a chain: unknown, seen, a box with its reward, or found.
class Step final : public UIBase {
public:
    Step(Ref<Node> node, int level, Callback<> onClaimed) : UIBase(node), m_onClaimed(std::move(onClaimed))
    {
        m_textId->SetText(ToText(level + 1));
        BindClick(m_buttonReward, {this, &Step::ClaimReward});
    }

    void Show(int mergeId)
    {
        m_mergeId = mergeId;
        const auto [group, level] = MergeDataManager::ParseMergeId(mergeId);
        const int state = DiscoveryOf(mergeId);
        const bool hasBox = HasWaitingReward(mergeId);
        m_imageArrow->SetActive(HasStepArrow(level, MergeDataManager::Instance->GetGroupMaxLevel(group),
                                             StepsPerRow(*GetObject()->Parent())));
        m_imageLocked->SetActive(state == UserMergeData::Unknown);
        SetActive(m_imageIcon, state != UserMergeData::Unknown && !hasBox);
        ShowItem(m_imageIcon, mergeId, state >= UserMergeData::Obtained);
        SetActive(m_buttonReward, hasBox);
        if (hasBox) {
            m_box->Rewind("Ani_ItemClaimBox_Open");
            m_box->Play("Ani_ItemClaimBox");
            AnimationExtensions::SyncPlayTime(m_box);
        }
    }

private:
    void ClaimReward()
    {
        if (!HasWaitingReward(m_mergeId))
            return;
        const auto [group, level] = MergeDataManager::ParseMergeId(m_mergeId);
        MergeLogic::Instance->SetUserMergedInfo(group, level, UserMergeData::Claimed);
        const MergeReward reward = MergeItemSortSettingData::Instance->GetManualReward(group, level);
        reward.Accept("AtlasReward");
        GameRewardManager::Instance->Finished();
        if (HudManager::Instance)
            HudManager::Instance->RefreshButton("m_buttonBook");

        GameAudioManager::PlaySound("sound_getreward");
        m_box->Play("Ani_ItemClaimBox_Open",
                    {this, [this, reward] {
                         Windows().Get<UIResPanel>()->PlayCollectEffect(m_uiObject, reward.type, reward.count);
                         Show(m_mergeId);
                         m_onClaimed();
                     }});
    }

    Child<Node> m_imageArrow{this, "ImageArrow"}, m_imageLocked{this, "ImageLocked"};
    Child<Image> m_imageIcon{this, "ImageIcon"};
    Child<Label> m_textId{this, "TextId"};
    Child<Button> m_buttonReward{this, "ButtonReward"};
    Child<ClipPlayer> m_box{this, "ButtonReward"};
    Callback<> m_onClaimed;
    int m_mergeId = 0;
};

} // namespace

// The card of one chain.
class ManualList::ManualItem final : public UIBase {
public:
    explicit ManualItem(Ref<Node> node) : UIBase(node)
    {
        for (int level = 0; level < MaxSteps; ++level)
            m_steps.emplace_back(Find("Item" + ToText(level + 1)), level, Callback<>(this, &ManualItem::RefreshFrame));
    }

    void Refresh(int groupId)
    {
        m_groupId = groupId;
        m_uiObject->SetName("ManualItem_" + ToText(groupId));
        m_textTitle->SetText(GroupName(groupId));
        for (int level = 0; level < MaxSteps; ++level) {
            Step& step = m_steps[size_t(level)];
            step.GetObject()->SetActive(level < StepCount(groupId));
            if (step.IsVisible())
                step.Show(MergeDataManager::GetMergeId(groupId, level));
        }
        RefreshFrame();
    }

    size_t row = 0; // its place in the list while it is visible

private:
    void RefreshFrame()
    {
        const int steps = StepCount(m_groupId);
        const int found = CountSteps(m_groupId, [](int id) { return DiscoveryOf(id) >= UserMergeData::Obtained; });
        m_textFound->SetText(Format("{0} / {1}", found, steps));
        m_fill->SetFillAmount(float(found) / float(steps));
        SetSprite(m_fill, found == steps ? "Bar_Honey" : "Bar_Fern");
        SetSprite(m_uiObject->Get<Image>(), CountSteps(m_groupId, HasWaitingReward) > 0 ? "Card_Ready" : "Card");
    }

    Child<Label> m_textTitle{this, "TextTitle"};
    Child<Node> m_found{this, "Found"};
    Child<Image> m_fill{m_found, "Fill"};
    Child<Label> m_textFound{m_found, "Text"};
    std::deque<Step> m_steps; // never moved
    int m_groupId = 0;
};

ManualList::ManualList(Ref<ScrollView> scroll) : m_scroll(scroll), m_pattern(scroll->Content()->Child(0))
{
    m_scroll->OnMoved.Add({this, [this](Vec2) { ShowCardsInView(); }});
}

ManualList::~ManualList() = default;

float ManualList::HeightOf(int groupId) const
{
    const Node& steps = *m_pattern->FindPath("Steps");
    const int perRow = StepsPerRow(steps), rows = (StepCount(groupId) + perRow - 1) / perRow;
    return m_pattern->Rect()->Size().y + float(rows) * (steps.Rect()->Size().y + RowGap) - RowGap;
}

void ManualList::Show(std::vector<int> groups)
{
    m_currentGroups = std::move(groups);
    m_pattern->Rect()->SetSize({m_scroll->GetNode().Rect()->Size().x - 2 * Side, m_pattern->Rect()->Size().y});
    m_tops = {CardGap};
    for (const int group : m_currentGroups)
        m_tops.push_back(m_tops.back() + HeightOf(group) + CardGap);
    for (const auto& card : m_cards)
        card->GetObject()->SetActive(false);

    RectTransform& content = *m_scroll->Content()->Rect();
    content.SetSize({content.Size().x, m_tops.back()});
    const auto waiting =
        std::ranges::find_if(m_currentGroups, [](int group) { return CountSteps(group, HasWaitingReward) > 0; });
    const float start =
        waiting == m_currentGroups.end() ? 0 : m_tops[size_t(waiting - m_currentGroups.begin())] - CardGap;
    const float room = std::max(0.0f, m_tops.back() - m_scroll->GetNode().Rect()->Size().y);
    m_scroll->StopMoving();
    content.SetAnchoredPosition({0, std::min(start, room)});
    ShowCardsInView();
}

void ManualList::ShowCardsInView()
{
    const float top = m_scroll->Content()->Rect()->AnchoredPosition().y - CardGap; // halos reach over the cards
    const float bottom = top + m_scroll->GetNode().Rect()->Size().y + 2 * CardGap;
    const auto isInView = [&](size_t row) { return m_tops[row] < bottom && m_tops[row + 1] > top; };
    for (const auto& card : m_cards) {
        if (card->IsVisible() && !isInView(card->row))
            card->GetObject()->SetActive(false);
    }
    for (size_t row = 0; row < m_currentGroups.size(); ++row) {
        const auto showsRow = [row](const auto& card) { return card->IsVisible() && card->row == row; };
        if (!isInView(row) || std::ranges::any_of(m_cards, showsRow))
            continue;
        ManualItem& card = FreeCard();
        card.row = row;
        RectTransform& rect = *card.GetObject()->Rect();
        rect.SetSize({m_pattern->Rect()->Size().x, HeightOf(m_currentGroups[row])});
        rect.SetAnchoredPosition({0, -m_tops[row]});
        card.GetObject()->SetActive(true);
        card.Refresh(m_currentGroups[row]);
    }
}

ManualList::ManualItem& ManualList::FreeCard()
{
    const auto free = std::ranges::find(m_cards, false, &ManualItem::IsVisible);
    if (free != m_cards.end())
        return **free;
    return *m_cards.emplace_back(std::make_unique<ManualItem>(m_pattern->Copy(m_scroll->Content())));
}

} // namespace fernhill
