/*
 * Joins the card season to the rest of the game. InstallCards registers the windows and fills the
 * hubs with callbacks; the manager itself is made later, when startManagers runs CreateManager.
 * Callbacks therefore look up CardSeasonManager::Instance when they run, and some test it for null
 * because they may run without a manager. The manager opens its windows through the Open hook,
 * which leads to OpenScreen and OpenAs.
 */
#include "game/events/cards/Install.h"

#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/KeptRewards.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/events/cards/CardCheck.h"
#include "game/events/cards/CardLesson.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "game/events/cards/rules/CardSettingData.h"
#include "game/events/cards/windows/SeasonEdges.h"
#include "game/events/cards/windows/UICardGroup.h"
#include "game/events/cards/windows/UICardGroupFinish.h"
#include "game/events/cards/windows/UICardHelp.h"
#include "game/events/cards/windows/UICardPackage.h"
#include "game/events/cards/windows/UICardPackageTip.h"
#include "game/events/cards/windows/UICardSeason.h"
#include "game/events/cards/windows/UICardStar.h"
#include "game/hud/map/HudManager.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

using WindowMode = CardSeasonManager::WindowMode;

// Any mode other than Pop and PopSub ends in Show, so a new mode would open as a normal window
// until it gets its own case.
template <class T>
void OpenAs(WindowMode mode)
{
    switch (mode) {
    case WindowMode::Pop: Windows().Pop<T>(); break;
    case WindowMode::PopSub: Windows().PopSub<T>(); break;
    default: Windows().Show<T>();
    }
}

// The manager asks for a Screen and this switch ties it to a window type. It has no default, so a
// Screen without a case opens nothing.
void OpenScreen(CardSeasonManager::Screen screen, WindowMode mode)
{
    switch (screen) {
    case CardSeasonManager::Screen::Package: return OpenAs<UICardPackage>(mode);
    case CardSeasonManager::Screen::GroupFinish: return OpenAs<UICardGroupFinish>(mode);
    case CardSeasonManager::Screen::Season: return OpenAs<UICardSeason>(mode);
    case CardSeasonManager::Screen::Start: return OpenAs<UICardSeasonStart>(mode);
    case CardSeasonManager::Screen::Unlock: return OpenAs<UICardSeasonUnlock>(mode);
    case CardSeasonManager::Screen::End: return OpenAs<UICardSeasonEnd>(mode);
    }
}

void RefreshHudButton()
{
    // Reminders and season changes may come while there is no HUD.
    if (HudManager::Instance)
        HudManager::Instance->RefreshButton("m_buttonCard");
}

void CreateManager(GameSession& session)
{
    CardSeasonManager& cards = session.Create<CardSeasonManager>();
    cards.Open.Fill(&OpenScreen);
    // Either signal redraws the same button; both listeners belong to cards.
    cards.AddRemindListener({cards, [](int) { RefreshHudButton(); }}, CardSeasonManager::Reminders);
    MessageCenter::AddListener(MessageName::ON_CARD_SEASON_ACTIVE, Callback<>(cards, &RefreshHudButton));
}

HudButton GetHudButton()
{
    const CardSeasonManager& cards = *CardSeasonManager::Instance;
    // Visibility and dot are fixed at this call, while countdown and tap look up their data when
    // they run.
    return {.visible = cards.IsActive(),
            .dot = cards.GetRemindCount(CardSeasonManager::Reminders),
            .countdown = [] { return CardSeasonManager::Instance->GetSeasonTimeLeft(); },
            .tap = [] { Windows().Pop<UICardSeason>(); }};
}

// Includes the null test, so hub callbacks can use it before the manager is made.
bool IsActive()
{
    return CardSeasonManager::Instance && CardSeasonManager::Instance->IsActive();
}

void JoinRewards()
{
    RewardHub& rewards = *RewardHub::Instance;
    rewards.credit.Fill("CardPackage", [](MergeReward& reward, const std::string& source) {
        CardSeasonManager::Instance->AddCardPackage(reward, source);
    });
    rewards.SetCanPopUICardPackage.Fill([](bool canPop) {
        if (CardSeasonManager::Instance)
            CardSeasonManager::Instance->SetCanPopUICardPackage(canPop);
    });
    rewards.CardPackageIcon.Fill(&CardSeasonManager::GetCardPackageIcon);

    HudHub& hud = *HudHub::Instance;
    hud.TryPopPackageWindow.Fill([](bool asPop, Completion& onComplete) {
        // On false onComplete is untouched and still the caller's; on true it has been moved from.
        if (!IsActive() || !CardSeasonManager::Instance->HasCardPackage())
            return false;
        CardSeasonManager::Instance->TryPopPackageWindow(asPop ? WindowMode::Pop : WindowMode::Normal,
                                                         std::move(onComplete), true);
        return true;
    });
    hud.ShowRewardTip.Fill([](const MergeReward& reward, Node& slot, Vec2 offset) {
        UICardPackageTip::Instance->ShowTip(reward, slot, offset);
    });
}

void JoinBoard()
{
    BoardHub& board = *BoardHub::Instance;
    board.IsCardSeasonActive.Fill(&IsActive);
    board.IsFtuePackage.Fill(
        [](const MergeReward& reward) { return CardSeasonManager::Instance->IsFtuePackage(reward); });
    board.SendCardPackage.Fill([](int mergeId, const std::vector<int>& products) {
        // Only the second part of the merge id goes on, the level in the group.
        CardSeasonManager::Instance->SendCardPackage(MergeDataManager::ParseMergeId(mergeId).second, products);
        return true;
    });
}

} // namespace

// ContentHub, HudHub, PlayerFacts, RewardHub, BoardHub and DevelopHub must exist before this call,
// since their Instance is used at once.
void InstallCards(GameHubs& hubs)
{
    RegisterWindow<UICardGroup>();
    RegisterWindow<UICardGroupFinish>();
    RegisterWindow<UICardHelp>();
    RegisterWindow<UICardPackage>();
    RegisterWindow<UICardSeason>();
    RegisterWindow<UICardSeasonStart>();
    RegisterWindow<UICardSeasonUnlock>();
    RegisterWindow<UICardSeasonEnd>();
    RegisterWindow<UICardStar>();
    ContentHub::Instance->AddTable<CardSettingData>([] { return CheckCards(*CardSettingData::Instance); });
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_card_season", "ui/ui_card_season_b"}, .withMap = Always(true)});

    hubs.startManagers.Fill("CardSeasonManager", &CreateManager);
    hubs.save.Fill("CardSeasonManager", IfThere(&CardSeasonManager::SaveUserData));
    hubs.mapReady.Fill("CardSeasonManager", [] { CardSeasonManager::Instance->DetectActive(); });
    hubs.levelUp.Fill("CardSeasonManager", [](int) {
        // The season is tested first, so that it can already be open when the kept packages are
        // delivered.
        CardSeasonManager::Instance->DetectActive();
        KeptRewards::Deliver(); // packages that were won before this level
    });
    hubs.mapWindows.Fill("UICardPackageTip", [] {
        // Keeps to one tip, however often the map's windows are made.
        if (!UICardPackageTip::Instance)
            GameSession::Instance->Create<UICardPackageTip>();
    });
    hubs.mapTick.Fill("UICardPackageTip", IfThere(&UICardPackageTip::OnUpdate));
    HudHub::Instance->buttons["m_buttonCard"] = &GetHudButton;
    // No active season gives nullopt, which a reader can tell from 0 stars.
    PlayerFacts::Instance->CardSeasonStars.Fill(
        [] { return IsActive() ? std::optional(CardSeasonManager::Instance->GetStarCount()) : std::nullopt; });

    JoinRewards();
    JoinBoard();
    RegisterKinds<IFtueTrigger, ftue::CardSeasonTrigger>();
    AddCardDevRows();
}

} // namespace fernhill
