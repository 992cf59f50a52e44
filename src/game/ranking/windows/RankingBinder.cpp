#include "game/ranking/windows/RankingBinder.h"

#include "bundles/GameBundleManager.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/attention/MapPopManager.h"
#include "game/ranking/windows/ChangeSkinMono.h"
#include "game/ranking/windows/RankingNotice.h"
#include "game/ranking/windows/UILocalRankingReward.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

constexpr int MainOrder = 500, NoticeOrder = 100; // in the queue of pop-ups

} // namespace

RankingBinder::RankingBinder(LocalRankingManager& manager, std::string skinId)
    : LocalRankingUI(manager, std::move(skinId))
{
    GameBundleManager::LoadBundleAllSpriteAtlas(manager.Variant().bundle);
}

Ref<RaceWindow> RankingBinder::Window(std::string_view name)
{
    return UIWindowManager::Instance->TryGetWindow(name).As<RaceWindow>();
}

Ref<RaceWindow> RankingBinder::Create(std::string_view name)
{
    return UIWindowTypes::Find(name)->create().As<RaceWindow>();
}

void RankingBinder::Clear()
{
    const RankingVariant& variant = Manager.Variant();
    for (const char* name : {variant.help, variant.notice, variant.window}) {
        if (const Ref<RaceWindow> window = Window(name))
            window->CloseIfOpen();
    }
}

void RankingBinder::Pop(Ref<RaceWindow> window)
{
    window->SetUIManager(*this);
    Windows().Pop(window);
}

void RankingBinder::ShowUI()
{
    Pop(Create(Manager.Variant().window));
}

void RankingBinder::ShowUIHelp()
{
    const Ref<RaceWindow> window = Create(Manager.Variant().help);
    window->SetUIManager(*this);
    Windows().Show(window);
}

void RankingBinder::HideHelp()
{
    if (const Ref<RaceWindow> help = Window(Manager.Variant().help))
        help->CloseIfOpen();
}

// An entry of the queue is dropped with this binder or its race.
void RankingBinder::Queue(const std::string& window, int order, std::function<void()> show, std::function<bool()> isDue)
{
    MapPopManager::Instance->Add(window)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(order)
        .SetCondition(
            [race = Ref(Manager), isDue = std::move(isDue)] { return race && race->IsActive() && (!isDue || isDue()); })
        .SetPop({this, std::move(show)});
}

// The player may take the result before, with a window opened by hand.
void RankingBinder::DoAutoPopUI()
{
    const auto isDue = [&race = Manager] { return race.IsDecided(); };
    Queue(Manager.Variant().window + std::string("_Result"), MainOrder, [this] { ShowUI(); }, isDue);
}

// Crediting and moving on come first, in one step: whatever happens to the windows, the reward is paid once.
void RankingBinder::DoGetRewatrd()
{
    const RankingVariant& variant = Manager.Variant();
    const MergeRewards* const reward = Manager.IsDecided() ? Manager.GetRewards() : nullptr;
    const std::string chest = reward ? GetSkinImage(Format(variant.chest, Manager.GetSelf()->ranking)) : "";
    if (reward)
        reward->Accept(Manager.GetRewardSource());
    Manager.DoUserWin();
    const auto announceLevel = [this] {
        if (!Manager.Variant().HasRounds() && !Manager.IsUserWinAll())
            Manager.ShowUILevelUp();
    };
    if (!reward)
        return announceLevel();
    GameRewardManager::Instance->OnAllComplete({this, announceLevel});
    if (!*variant.chest)
        return GameRewardManager::Instance->Show(GameRewardManager::WindowMode::Pop);
    const Ref<UILocalRankingReward> window = Windows().Get<UILocalRankingReward>();
    window->SetIcon(chest);
    Windows().Pop(window);
}

void RankingBinder::ChangeSkinImage(Ref<Node> root) const
{
    for (const Ref<ChangeSkinMono>& mark : root->GetAllInChildren<ChangeSkinMono>(Inactive::Include)) {
        if (const Ref<Image> image = mark->GetNode().Get<Image>())
            ChangeSkinMono::SetSkinSprite(*image, GetSkinImage(mark->ImageName()));
    }
}

void SoloBinder::ShowUILevelUp(Callback<>)
{
    Queue(Manager.Variant().window, MainOrder, [this] { ShowUI(); });
}

void SoloBinder::DoStartPopUp(Callback<>)
{
    ShowUILevelUp({});
    Manager.CurrentData.hasPopUpStart = true;
    Manager.Save();
}

// Doesn't replace a reward window that has just replaced the notice: the race is queued instead.
void NoticeBinder::ShowUI()
{
    if (Windows().CurrentPop() && RewardHub::Instance->IsPlaying())
        Queue(Manager.Variant().window, MainOrder, [this] { ShowUI(); });
    else
        RankingBinder::ShowUI();
}

void NoticeBinder::DoStartPopUp(Callback<> onFinish)
{
    const auto show = [this, onFinish] {
        if (!Manager.CurrentData.hasPopUpStart) // who has won a level meanwhile knows the race
            ShowNotice(ENoticeType::Start, onFinish);
    };
    Queue(Manager.Variant().notice, NoticeOrder, show);
}

Ref<RankingNotice> NoticeBinder::NoticeWindow() const
{
    return Create(Manager.Variant().notice).As<RankingNotice>();
}

// The main window follows at once, so that nothing from the queue comes up between the two.
void NoticeBinder::ShowNotice(ENoticeType type, Callback<> onFinish)
{
    const Ref<RankingNotice> notice = NoticeWindow();
    notice->SetType(int(type));
    notice->SetStateCallBack(UIWindow::UIWindowState::Hiding, std::move(onFinish));
    Pop(notice);
}

} // namespace fernhill
