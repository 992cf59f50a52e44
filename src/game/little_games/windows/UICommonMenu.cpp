/*
 * Runs the controls shared by the menus of the little games: buttons, the bubble of waiting items,
 * the energy counter and the prize box. A derived menu supplies GetPrize and extends Refresh,
 * which OnPreShow and the bubble's actions call to redraw from the game's data. What was won is
 * shown through AddShow, ShowRewards and EndShow, and the caller has to end the show that it
 * began. LevelStrip, the bar used by menus with levels, is filled at once by Fill or animated by
 * MoveTo.
 */
#include "game/little_games/windows/UICommonMenu.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/BlockTip.h"
#include "game/city/windows/UINoStar.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/core/util/NameFamily.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "game/little_games/kinds/LevelTrack.h"
#include "game/little_games/windows/LittleGameWindows.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

constexpr auto WonInLittleGame = PerformanceManager::PerformanceType::UILittleGameReward;
constexpr float BarTime = 0.5f;

// All boxes of all games.
NameFamily::Members BoxIds()
{
    NameFamily::Members ids;
    for (const auto& config : LittleGameSettingData::Instance->configs) {
        const LittleGameTheme& theme = *LittleGameTheme::Find(config->name);
        const std::vector<LittleGameLevel>* levels = nullptr;
        // The two kinds of games with levels keep them under different names. For other configs
        // the pointer stays null.
        if (const auto* ball = dynamic_cast<const LittleGameConfig_Ball*>(config.get()))
            levels = &ball->levelConfigs;
        else if (const auto* collect = dynamic_cast<const LittleGameConfig_CollectItem*>(config.get()))
            levels = &collect->collectLevels;
        // A game without levels has one box, the theme's own id. With levels, each level's boxId
        // is added to that id: a base of 100 and a boxId of 3 give 103.
        if (!levels)
            ids.push_back(ToText(theme.GetRewardBoxId()));
        for (size_t i = 0; levels && i < levels->size(); ++i)
            ids.push_back(ToText(theme.GetRewardBoxId() + (*levels)[i].boxId));
    }
    return ids;
}

const NameFamily ClosedBoxes{NameFamily::Picture, "c_gift_{0}_close", BoxIds};
const NameFamily OpenBoxes{NameFamily::Picture, "c_gift_{0}_open3", BoxIds};

} // namespace

// ---- Its parts

void UICommonMenu::OnTemplate(Ref<Node> content)
{
    // The parts have to exist before the buttons below are bound.
    m_common.emplace(content);
    Bind({m_common->back}, [] { Game().ExitGame(); });
    Bind({m_common->help}, [] { LittleGameScreens::Current().Pop(LittleGameScreens::Window::Help); });
    Bind({m_common->gift}, [] { LittleGameScreens::Current().Pop(LittleGameScreens::Window::Gift); });
    Bind({m_common->energyGift}, [] { LittleGameScreens::Current().Pop(LittleGameScreens::Window::EnergyGift); });
    Bind({m_common->energy}, [] { LittleGameScreens::Current().Pop(LittleGameScreens::Window::Energy); });
    Bind({m_common->bubble}, {*this, [this] { OnClickBubble(); }});
    Bind({m_common->reward}, {*this, [this] { ShowRewardTip(); }});
}

void UICommonMenu::OnPreShow()
{
    ThemedWindow::OnPreShow();
    m_common->boxTip->SetActive(false);
    // Kept while the menu is shown and dropped in OnPreHide. A touch on the prize button also
    // hides the tip first, and the click that follows opens it again.
    m_touches = TouchEventManager::Instance->OnTouchBegin.Subscribe(
        {this, [this](const Finger&) { m_common->boxTip->SetActive(false); }});
    // Virtual, so a derived menu draws its own parts here too. They have to be built in its
    // OnTemplate.
    Refresh();
}

// Works when the button does.
void UICommonMenu::OnBackKey()
{
    m_common->back->Click();
}

void UICommonMenu::OnPreHide()
{
    m_touches = {};
}

void UICommonMenu::OnUpdate()
{
    ThemedWindow::OnUpdate();
    // The check for an active game comes first, as Game() is read right after it. The counter is
    // redrawn on each update because its time text runs on.
    if (LittleGameManager::Instance->IsActive() && Game().Config.heartType == HeartType::Local)
        RefreshEnergy();
}

void UICommonMenu::Refresh()
{
    const Prize prize = GetPrize();
    // An empty list means that nothing is left to win, and the box is then drawn open.
    SetSprite(m_common->reward->GetNode().Get<Image>(),
              prize.rewards.empty() ? OpenBoxes(prize.boxId) : ClosedBoxes(prize.boxId));
    const LittleGameManager& games = *LittleGameManager::Instance;
    m_common->gift->GetNode().SetActive(games.CanShowPayGift() && Game().CanShowGift());
    m_common->energyGift->GetNode().SetActive(games.CanShowEnergyGift());
    m_common->energy->GetNode().SetActive(Game().Config.heartType == HeartType::Local);
    RefreshBubble();
}

void UICommonMenu::RefreshEnergy()
{
    const LittleGameHeart& energy = *Game().Heart;
    m_common->energyCount->SetText(ToText(energy.HeartCount()));
    m_common->energyTime->SetActive(!energy.IsFullHeart());
    m_common->energyTimeText->SetText(energy.GetHeartTimeStr());
}

// ---- The bubble

void UICommonMenu::RefreshBubble()
{
    const auto& waiting = Game().AreaArchive.m_queuePlayItems;
    SetActive(m_common->bubbleIcon, !waiting.empty());
    // The icon shows the item at the front of the queue, and the number below counts all that
    // wait. With an empty queue the icon is hidden, as there is no front to read.
    if (!waiting.empty())
        SetSprite(m_common->bubbleIcon, MergeDataManager::Instance->GetItemIcon(waiting.front()));
    SetSprite(m_common->bubblePicture, Game().CanTapBubble() ? "icon_qipao" : "icon_qipao_grey");
    m_common->itemNum->SetText(Format("x{0}", waiting.size()));
}

void UICommonMenu::OnClickBubble()
{
    if (!Game().CanTapBubble())
        return Tip::Show("UI_BallBubbleCantGen");
    // Read before the attempt, which may change the queue. It decides which advice is given if no
    // item reaches the board.
    const bool isEmpty = Game().AreaArchive.m_queuePlayItems.empty();
    const bool success = LittleMergeLogic::Instance->AddBallBubbleToArea();
    Refresh();
    if (success)
        AllowNextClick();
    else
        ShowWhatHelps(isEmpty ? "UILittleGame_OrdersFillIt" : "UILittleGame_MergeFirst");
}

void UICommonMenu::ShowWhatHelps(std::string_view heading)
{
    const Ref<UINoStar> window = Windows().Get<UINoStar>();
    // The group's item at level 0 lends its picture to the window.
    const int firstItem = MergeDataManager::GetMergeId(Game().Config.m_nItemGroupID, 0);
    window->SetWish({TitleOf(Game().Theme()), Localization::Get(heading),
                     MergeDataManager::Instance->GetItemIcon(firstItem), Localization::Get("UILittleGame_PlayOn")});
    Windows().Pop(window);
}

Vec3 UICommonMenu::GetBubblePos() const
{
    // Before the template is built there is no bubble, and the origin is returned.
    return m_common ? m_common->bubbleIcon->GetNode().WorldPosition() : Vec3();
}

void UICommonMenu::ShowBubbleTip() const
{
    ShowBoardIsFull(m_common->bubble->GetNode());
}

void UICommonMenu::OnAddRewardToMergeArea(const std::string& itemIcon, Vec3 to, Completion onComplete)
{
    // The item seems to leave the bubble. Refresh brings the icon back on landing if more items
    // wait.
    SetActive(m_common->bubbleIcon, false);
    Fly(itemIcon, GetBubblePos(), to, std::move(onComplete));
}

void UICommonMenu::MoveItemToBallBubble(const std::string& itemIcon, Vec3 from, Completion onComplete)
{
    Fly(itemIcon, from, GetBubblePos(), std::move(onComplete));
}

// Shared by both directions. Refresh runs as a picture lands, so the bubble's icon and number
// change then and not at the start.
void UICommonMenu::Fly(const std::string& itemIcon, Vec3 from, Vec3 to, Completion onComplete)
{
    AgileManager::Mode1("TreasureBoxFly")
        ->Image(itemIcon)
        .MoveFromTo(from, to)
        .OpenStartTrigger()
        .SetTriggers("ItemFly_Icon", m_common->bubble->GetNode())
        .OnSubItemComplete(Callback<int>(*this,
                                         [this](int) {
                                             GameVibrationManager::Haptic();
                                             Refresh();
                                         }))
        .OnAllComplete(std::move(onComplete))
        .Play();
}

// ---- Prizes

void UICommonMenu::ShowRewardTip()
{
    const std::vector<MergeReward> rewards = GetPrize().rewards;
    // With no rewards the tip stays closed, and slots beyond the rewards are hidden, so 2 rewards
    // leave three of the five slots empty.
    m_common->boxTip->SetActive(!rewards.empty());
    for (size_t i = 0; i < m_common->rewardItems.size(); ++i) {
        if (i < rewards.size())
            m_common->rewardItems[i]->Refresh(rewards[i]);
        else
            m_common->rewardItems[i]->SetActive(false);
    }
}

UICommonMenu::Prize UICommonMenu::PrizeOf(const LevelTrack& levels)
{
    // The track gives null when it has no rewards for the level. That becomes an empty list, which
    // Refresh draws as an open box.
    const std::vector<MergeReward>* rewards = levels.GetLevelRewards();
    return {levels.GetRewardBoxId(), rewards ? *rewards : std::vector<MergeReward>()};
}

// The action may start later, when its turn comes, so it must own what it captures. It has to lead
// to EndShow.
void UICommonMenu::AddShow(Callback<> begin)
{
    PerformanceManager::Instance->AddPerformance(WonInLittleGame).SetAction(std::move(begin));
}

bool UICommonMenu::IsShowing()
{
    // Can be asked while there is no manager, and the answer is then no.
    return PerformanceManager::Instance && PerformanceManager::Instance->GetPerformance(WonInLittleGame);
}

void UICommonMenu::EndShow()
{
    // Does nothing if no such show is there.
    if (const auto show = PerformanceManager::Instance->GetPerformance(WonInLittleGame))
        show->Finish();
}

void UICommonMenu::ShowRewards(int boxId, Completion onShown)
{
    // Shared by both ways out, so card packages may open again whether or not a window was shown.
    // It is mutable because the completion is called from inside it.
    auto end = [onShown = std::move(onShown)]() mutable {
        RewardHub::Instance->SetCanPopUICardPackage(true); // one among the rewards opens now
        onShown();
    };
    GameRewardManager& rewards = *GameRewardManager::Instance;
    if (!rewards.HasUnshown())
        return end();
    // The completion runs after the last reward window, so the caller's next step does not overlap
    // with it.
    rewards.BoxId(boxId).OnAllComplete(std::move(end)).Show(GameRewardManager::WindowMode::Pop);
}

// ---- The bar

void LevelStrip::Fill(const LevelTrack& levels) const
{
    progress->SetFillAmount(levels.GetLevelProgress());
    progressText->SetText(levels.GetLevelProgressStr());
    levelText->SetText(levels.GetLevelStr());
}

void LevelStrip::MoveTo(float amount, Completion onComplete)
{
    // One run of the bar from where it stands now. It is captured by copy below, because the
    // second run starts after MoveTo has returned.
    const auto move = [this](float to, Completion moved) {
        Image& bar = *progress;
        Tween::Value(
            bar, [&bar] { return bar.FillAmount(); }, [&bar](float share) { bar.SetFillAmount(share); }, to, BarTime)
            .OnComplete(std::move(moved));
    };
    // A bar at 0.2 runs straight to 0.6. One at 0.8 that is sent to 0.3 fills to 1, is set to 0
    // and then runs to 0.3, which takes two runs of BarTime, 1 second together.
    if (amount > progress->FillAmount())
        return move(amount, std::move(onComplete));
    move(1, {*this, [this, move, amount, onComplete = std::move(onComplete)]() mutable {
                 progress->SetFillAmount(0);
                 move(amount, std::move(onComplete));
             }});
}

} // namespace fernhill
