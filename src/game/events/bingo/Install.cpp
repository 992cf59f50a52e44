/*
 * Connects bingo to the rest of the game by registering its windows, config table, bundles, map
 * button and board entry. InstallBingo creates no manager: that happens when the startManagers
 * hook runs CreateManager for a session. From then on the hubs drive the manager's tick, save, day
 * change and level-up, and its OnChange refreshes the map button and the board entry.
 */
#include "game/events/bingo/Install.h"

#include "framework/states/StateUI.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/app/GameSession.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/util/NameFamily.h"
#include "game/events/bingo/BingoCheck.h"
#include "game/events/bingo/BingoManager.h"
#include "game/events/bingo/UIBingo.h"
#include "game/events/bingo/UIBingoCommit.h"
#include "game/events/bingo/UIBingoHelp.h"
#include "game/events/bingo/UIBingoSelectGroup.h"
#include "game/events/bingo/UIBingoStart.h"
#include "game/events/bingo/UIBingoTaskItem.h"
#include "game/hud/map/HudManager.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

constexpr char HudName[] = "m_buttonBingo";

// One picture for each skin in the config; skin 2 gives bingo_icon_2.
const NameFamily HudIcons{NameFamily::Picture, "bingo_icon_{0}",
                          [] { return NameFamily::Of(BingoConfig::Instance->skins, &BingoConfig::BingoSkin::skinId); }};

HudButton BingoButton()
{
    // An empty button covers both a missing manager and an inactive bingo, so the code below can
    // use Instance without a check.
    if (!BingoManager::Instance || !BingoManager::Instance->IsActive())
        return {};
    return {.visible = true,
            .icon = HudIcons(BingoManager::Instance->GetSkinId()),
            .countdown = [] { return BingoManager::Instance->GetTimeLeft(); },
            .tap = &UIBingoTaskItem::OnClickBingo};
}

void OnBingoChange()
{
    // Without a HudManager the map button is skipped, but the board entry is still refreshed.
    if (HudManager::Instance)
        HudManager::Instance->RefreshButton(HudName);
    UIBingoTaskItem::RefreshBoard();
}

void CreateManager(GameSession& session)
{
    BingoManager& bingo = session.Create<BingoManager>();
    bingo.ShowStart.Fill([] { Windows().Pop<UIBingoStart>(); });
    bingo.OnChange.Add(&OnBingoChange);
}

} // namespace

void InstallBingo(GameHubs& hubs)
{
    RegisterWindow<UIBingo>();
    RegisterWindow<UIBingoCommit>();
    RegisterWindow<UIBingoHelp>();
    RegisterWindow<UIBingoSelectGroup>();
    RegisterWindow<UIBingoStart>();

    ContentHub& content = *ContentHub::Instance;
    content.AddTable<BingoConfig>([] { return CheckBingo(*BingoConfig::Instance); });
    content.bundles.push_back({.names = {"ui/ui_bingo_common", "ui/ui_bingo_skin1", "ui/ui_bingo_skin2"},
                               .soon = [] { return PlayerFacts::IsNear(BingoConfig::Instance->openLevel, 3); }});

    hubs.startManagers.Fill("BingoManager", &CreateManager);
    hubs.mapTick.Fill("BingoManager", IfThere(&BingoManager::Update));
    hubs.save.Fill("BingoManager", IfThere(&BingoManager::SaveUserData));
    hubs.newDay.Fill("BingoManager", [](int) { BingoManager::Instance->PreDayLogic(); });
    // DetectActive runs only while bingo is inactive, so a level gained during a running bingo
    // doesn't set it off again.
    hubs.levelUp.Fill("BingoManager", [](int) {
        if (!BingoManager::Instance->IsActive())
            BingoManager::Instance->DetectActive();
    });

    HudHub::Instance->buttons[HudName] = &BingoButton;
    // With no manager the answer is false, so no item counts as a bingo item.
    BoardScreenHub::Instance->IsBingoItem.Fill([](int groupId, int level) {
        return BingoManager::Instance && BingoManager::Instance->IsBingoItem(groupId, level);
    });
    BoardScreenHub::Instance->entriesBeforeOrders.Fill(
        "Bingo", [](UIMergeTop& panel) { return std::make_shared<UIBingoTaskItem>(panel); });
    AddBingoDevRows();
}

} // namespace fernhill
