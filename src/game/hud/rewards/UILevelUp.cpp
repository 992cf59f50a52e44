/*
 * Brings the level window up when the map is free, fills it for the level just reached and sends
 * its rewards off on a tap. ShowLevelUp queues a performance, whose turn leads to PopWhenFree and
 * then to the window's own steps from OnPreShow to OnPreHide. Two things tie these together: the
 * key in the save tells whether the rewards were collected, and m_onPerformanceOver ends the
 * performance. OnBackKey hands that completion to the flights before it closes the window, so
 * OnPreHide has it left to run only if no tap came first.
 */
#include "game/hud/rewards/UILevelUp.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateUI.h"
#include "framework/time/Timer.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/text/Localization.h"
#include "game/hud/Places.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/rewards/PrizeCard.h"
#include "game/hud/rewards/RewardFlights.h"
#include "game/hud/rewards/RewardGrid.h"
#include "ui/animation/AgileManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {
constexpr auto LevelUp = PerformanceManager::PerformanceType::UILevelUp;
constexpr char OwedKey[] = "DB_OwedLevelWindow"; // in the save until the rewards are collected
}

std::optional<MergeReward> UILevelUp::ContainerStoreReward(int group)
{
    // A negative group means that there is no new slot, so the level windows leave the place
    // empty.
    if (group < 0)
        return {};
    const int topItem = MergeDataManager::GetMergeId(group, MergeDataManager::Instance->GetGroupMaxLevel(group));
    return MergeReward(MergeReward::RewardType::MergeItem, 1, topItem);
}

// ---- Waiting for its turn

void UILevelUp::ShowLevelUp(Completion onHideOver)
{
    // Set before the check below, so that a level covered by a waiting performance is marked in
    // the save too.
    DB::SetInt(OwedKey, 1);
    if (PerformanceManager::Instance->HasPerformance(LevelUp))
        return;
    // The completion sits behind a shared pointer because the lambdas on the way to the window are
    // passed on with copies of it, and all of them must reach the same one.
    PerformanceManager::Instance->AddPerformance(LevelUp).SetAction(
        {*this, [this, held = std::make_shared<Completion>(std::move(onHideOver))] { PopWhenFree(held); }});
}

void UILevelUp::ShowOwed()
{
    // The key is enough to bring the window back, as OnPreShow works the rewards out from the
    // player's level.
    if (DB::HasKey(OwedKey))
        ShowLevelUp();
}

// Waits for the rewards that brought the level, also while their window is still about to open.
void UILevelUp::PopWhenFree(std::shared_ptr<Completion> onHideOver)
{
    constexpr double LongestWait = 3;
    // Fetched now, while this performance has its turn, and captured below, so that the end of the
    // window finishes this one and not a later one.
    const auto performance = PerformanceManager::Instance->GetPerformance(LevelUp);
    // The limit is fixed when the wait begins and applies to HasReward alone. If the wait begins
    // at second 10, pending rewards hold the window back until second 13, but a missing HUD or a
    // playing reward flow holds it for as long as it lasts.
    const auto isFree = [giveUp = Timer::GetGameTimeSinceStartUp() + LongestWait] {
        return HudManager::Instance && !RewardHub::Instance->IsPlaying() &&
               (!GameRewardManager::Instance->HasReward() || Timer::GetGameTimeSinceStartUp() > giveUp);
    };
    Timer::AddDelayFunc(isFree, {*this, [=, this] {
                                     // Has to be set before Pop, since OnBackKey and OnPreHide
                                     // both use it.
                                     m_onPerformanceOver = {*this, [=] {
                                                                if (performance)
                                                                    performance->Finish();
                                                                (*onHideOver)();
                                                            }};
                                     Windows().Pop(Ref(this));
                                 }});
}

std::vector<MergeReward> UILevelUp::WaitingRewards() const
{
    const PerformanceManager& performances = *PerformanceManager::Instance;
    // The key alone may be left from an earlier session whose window has not been queued yet, so a
    // queued or running performance is asked for as well. After a tap the key is gone and the list
    // is empty, even while the rewards still fly.
    if (!DB::HasKey(OwedKey) || (!performances.HasPerformance(LevelUp) && !performances.GetPerformance(LevelUp)))
        return {};
    return MergeLevelManager::Instance->GetLevelReward(LocalUser::Current()->MergeLevel() - 1, false);
}

// ---- Showing

void UILevelUp::OnCreate()
{
    underBtn->OnClick({this, &UILevelUp::OnBackKey});
    m_buttonClaim->OnClick({this, &UILevelUp::OnBackKey});
}

void UILevelUp::OnPreShow()
{
    MapPopManager::Instance->Surprise();
    DB::SetInt(OwedKey, 1); // also for the second of two
    const int level = LocalUser::Current()->MergeLevel();
    levelText->SetText(ToText(level));
    // Rewards are listed under the level that was left: on reaching level 5 the entry of level 4
    // is shown.
    m_rewards = MergeLevelManager::Instance->GetLevelReward(level - 1, false);
    RefreshCards();
    SetActive(m_buttonClaim, false);
    PlayFanfare();
}

// Fills the cards, which appear when the window has opened.
void UILevelUp::RefreshCards()
{
    m_cards.clear();
    // Switches the place on but its card off, and notes the card in m_cards for ArrangeRows and
    // OnShowOver. An empty place is switched off and not noted.
    const auto show = [this](Ref<Node> place, const std::optional<MergeReward>& reward) {
        place->SetActive(reward.has_value());
        if (!reward)
            return;
        const Ref<Node> card = m_cards.emplace_back(place->Child(0));
        PrizeCard(card).SetItem(*reward);
        card->SetActive(false);
    };
    // Runs over the places and not the rewards, so spare places are cleared of what an earlier
    // level left there.
    for (size_t i = 0; i < giftItems.size(); ++i)
        show(giftItems[i], i < m_rewards.size() ? std::optional(m_rewards[i]) : std::nullopt);
    show(m_containerStoreItem, ContainerStoreReward(ContainerStoreManager::Instance->GetUnlockGroup()));
    m_containerStoreName->SetText(Localization::Get("UILevelUp_StorePlace")); // the producer itself is no reward
    ArrangeRows();
}

void UILevelUp::ArrangeRows()
{
    constexpr size_t MostInFullSize = 3;
    constexpr float SmallScale = 0.79f; // the glow of four ends well before the edges
    const bool isWide = ScreenAdaption::Instance->IsWide();
    const std::vector<int> rows = RewardGrid::Rows(int(m_cards.size()), isWide);
    // A wide screen keeps the full size while one row is enough, another one up to three cards. A
    // fourth card there brings the scale down to 0.79.
    const bool isFull = isWide ? rows.size() <= 1 : m_cards.size() <= MostInFullSize;
    m_items->SetScale(isFull ? 1 : SmallScale);
    m_rows[1]->SetActive(rows.size() > 1);
    for (size_t i = 0; i < m_cards.size(); ++i) {
        Node& place = *m_cards[i]->Parent();
        // Rows holds the number of cards in each row: with {3, 2}, cards 0 to 2 go to the first
        // row, 3 and 4 to the second. Without cards the loop doesn't run and rows.front() is not
        // touched.
        place.SetParent(m_rows[int(i) < rows.front() ? 0 : 1], Keep::Local);
        place.SetAsLastSibling(); // it may have stood there among others
    }
}

void UILevelUp::PlayFanfare()
{
    constexpr float FanfareTime = 3.1f;
    GameAudioManager::StopMusic(0);
    GameAudioManager::PlaySound("sound_levelup");
    // The music comes back after a fixed time, not at the end of the clip.
    Timer::AddDelayFunc(FanfareTime, {*this, &GameAudioManager::AutoPlayMusic});
    m_aniNewRoot->Play("UILevelUp_Show");
}

void UILevelUp::OnShowOver()
{
    for (const Ref<Node>& card : m_cards)
        AgileManager::Mode2("UI_Btn_Show", card)->Play();
    AgileManager::Mode2("UI_Btn_Show", m_buttonClaim->GetNode())->Play();
}

// ---- Closing

void UILevelUp::OnBackKey()
{
    // Must go before CloseThis, because OnPreHide takes a key that is still there as a sign that
    // nothing was collected.
    DB::DeleteKey(OwedKey);
    RewardFlights::ShowTargets();
    // Moved out, so that OnPreHide can't end the performance while rewards are still in the air.
    PLayRewardsEffect(std::move(m_onPerformanceOver));
    CloseThis();
    MapPopManager::Instance->CheckPopWindow();
    ServicesHub::Instance->TryShowInsert("LevelUp");
}

// Rewards without a card fly from the last one.
void UILevelUp::PLayRewardsEffect(Completion arrived)
{
    if (m_containerStoreItem->IsActive())
        HudManager::Instance->PlayMergeItemReward(PrizeCard(m_containerStoreItem).Icon());
    for (size_t i = 0; i < m_rewards.size(); ++i) {
        PrizeCard card(giftItems[std::min(i, giftItems.size() - 1)]);
        // Draws the card anew, so that a reward beyond the last place flies with its own picture
        // from the card it borrows.
        card.SetItem(m_rewards[i]);
        // Only the last flight gets the completion: of three rewards, the one with index 2.
        RewardFlights::Fly(m_rewards[i], card.Icon(), -1,
                           i + 1 == m_rewards.size() ? std::move(arrived) : Completion());
    }
    arrived(); // still here for a level without rewards
}

void UILevelUp::OnPreHide()
{
    ContainerStoreManager::Instance->TryAddNewGrid();
    if (IsMainBoardPlaying()) {
        MergeLogic::Instance->TryUnlockGrid(); // cells that waited for this level
        HudHub::Instance->RefreshGiftBtn(false);
        HudHub::Instance->RefreshPiggyBank();
    }
    RewardFlights::ShowTargets();
    // Read before the key is deleted, as it decides below who refreshes the energy.
    const bool isUncollected = DB::HasKey(OwedKey);
    DB::DeleteKey(OwedKey);
    Windows().Get<UIResPanel>()->RefreshAll();
    if (isUncollected) // otherwise the landing energy does it
        HeartManager::Instance->RefreshHeart();
    m_onPerformanceOver(); // still here when another window took its place
}

} // namespace fernhill
