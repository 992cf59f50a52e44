/*
 * Carries out requests to show something, using the windows that match the live game's kind.
 * Entries() picks one of three tables by kind, EntryFor() finds a role in it, and the entry's
 * function pointers reach the right window class. Calls to the menu go through ShownMenu(), which
 * gives null when the menu isn't on screen or isn't of the class asked for; some calls then do
 * nothing and others fall back to the base class. No window is remembered here, so a change of
 * game needs no reset.
 */
#include "game/little_games/windows/LittleGameWindows.h"

#include "framework/states/StateUI.h"
#include "game/board/rewards/HeartManager.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/dialogue/UILittleGameDialog.h"
#include "game/little_games/board/UIMergeItemBarLittleGame.h"
#include "game/little_games/game/LittleGameManager.h"
#include "game/little_games/windows/GiftWindows.h"
#include "game/little_games/windows/InfoWindows.h"
#include "game/little_games/windows/UIBallMenu.h"
#include "game/little_games/windows/UICollectItemMenu.h"
#include "game/little_games/windows/UIGetMoreHeartLittleGame.h"
#include "game/little_games/windows/UIMergeChainMenu.h"

namespace fernhill {

namespace {

using Kind = LittleGameTheme::Kind;
using Window = LittleGameScreens::Window;

// A window of one kind of game.
struct Entry {
    std::optional<Window> role; // none for the menu
    Ref<UIWindow> (*get)();
    bool (*exists)();
    void (*destroy)(); // none: it belongs to no theme
};

// Lambdas without captures become plain function pointers, so one table can hold different window
// classes. The plus sign forces that conversion early, because a lambda and nullptr have no common
// type for the conditional operator.
template <class T>
constexpr Entry For(std::optional<Window> role, bool isThemed = true)
{
    return {role, [] { return Ref<UIWindow>(Windows().Get<T>()); },
            [] { return UIWindowManager::Instance->HasLoad<T>(); },
            isThemed ? +[] { Windows().Destory<T>(); } : nullptr};
}

// Arguments are matched by position and swapped ones still compile, so keep to this order in the
// calls. The order of the array doesn't matter, as entries are found by role.
template <class Start, class Help, class Menu, class Finish, class Settlement, class Gift>
constexpr std::array<Entry, 6> WindowsOf()
{
    return {For<Menu>({}),
            For<Start>(Window::Start),
            For<Help>(Window::Help),
            For<Finish>(Window::Finish),
            For<Settlement>(Window::Settlement),
            For<Gift>(Window::Gift, false)};
}

const std::array<Entry, 6>& Entries()
{
    static const auto ball =
        WindowsOf<UIBallStart, UIBallHelp, UIBallMenu, UIBallFinish, UIBallSettlement, UIBallGift>();
    static const auto chain = WindowsOf<UIMergeChainStart, UIMergeChainHelp, UIMergeChainMenu, UIMergeChainFinish,
                                        UIMergeChainSettlement, UIMergeChainGift>();
    static const auto collect = WindowsOf<UICollectItemStart, UICollectItemHelp, UICollectItemMenu, UICollectItemFinish,
                                          UICollectItemSettlement, UICollectItemGift>();
    // A new kind needs its own table and a case here, or the lookup ends in the exception below.
    switch (LittleGameManager::Instance->Live().Theme().GetKind()) {
    case Kind::Ball: return ball;
    case Kind::MergeChain: return chain;
    case Kind::CollectItem: return collect;
    }
    throw GameError("A kind of little game without windows");
}

// The role must be in the table, since the iterator found is used directly: none for the menu, or
// Start, Help, Finish, Settlement or Gift. The two energy roles are not in it, which is why
// WindowFor() handles them first.
const Entry& EntryFor(std::optional<Window> role)
{
    return *std::ranges::find(Entries(), role, &Entry::role);
}

Ref<UIWindow> WindowFor(Window role)
{
    switch (role) {
    case Window::Energy: return Windows().Get<UIGetMoreHeartLittleGame>();
    case Window::EnergyGift: return Windows().Get<UILittleGameEnergyGift>();
    default: return EntryFor(role).get();
    }
}

// The menu, or null while it isn't shown: the rules also report changes then.
template <class Menu = UICommonMenu>
Ref<Menu> ShownMenu()
{
    // The order matters. EntryFor() reads the live game, so the manager must exist and be active
    // first, and exists() comes before get() so that a menu that isn't loaded isn't fetched just
    // to be asked about.
    if (!LittleGameManager::Instance || !LittleGameManager::Instance->IsActive() || !EntryFor({}).exists())
        return nullptr;
    const Ref<UIWindow> window = EntryFor({}).get();
    // A menu of another kind gives null too, for instance when UIBallMenu is asked for in a merge
    // chain game.
    return window->Activite() ? dynamic_cast<Menu*>(window.Get()) : nullptr;
}

} // namespace

void LittleGameWindows::Pop(Window window)
{
    Windows().Pop(WindowFor(window));
}

void LittleGameWindows::PopSub(Window window)
{
    Windows().PopSub(WindowFor(window));
}

// Goes by the live game's kind, so it must run while the game that owns the bundle is still the
// live one. The gift window has no destroy function and is left alone.
void LittleGameWindows::OnUnloadBundle()
{
    for (const Entry& entry : Entries()) {
        if (entry.destroy)
            entry.destroy();
    }
}

// ---- The menu

void LittleGameWindows::ShowLittleGameMenu()
{
    Windows().Get<UIResPanel>()->RefreshAll();
    Windows().Show(EntryFor({}).get());
    Windows().Show<UIMergeItemBarLittleGame>();
    if (LittleGameManager::Instance->Live().Theme().GetKind() != LittleGameTheme::Kind::MergeChain)
        Windows().Get<UIMergeItemBarLittleGame>()->HideMenu();
}

void LittleGameWindows::HideLittleGameMenu()
{
    // A second call, or one without a shown menu, ends here and leaves the item bar as it is.
    if (!ShownMenu())
        return;
    if (HeartManager::Instance) // gone when the session ends on this board
        Windows().Get<UIResPanel>()->RefreshAll();
    Windows().Hide(EntryFor({}).get());
    if (Windows().IsActive<UIMergeItemBarLittleGame>())
        Windows().Hide<UIMergeItemBarLittleGame>();
}

void LittleGameWindows::RefreshMenuWindow()
{
    if (const auto menu = ShownMenu())
        menu->Refresh();
}

Vec3 LittleGameWindows::GetBubblePos() const
{
    const auto menu = ShownMenu();
    return menu ? menu->GetBubblePos() : Vec3();
}

void LittleGameWindows::ShowBubbleTip(const std::string&)
{
    if (const auto menu = ShownMenu())
        menu->ShowBubbleTip();
}

void LittleGameWindows::OnAddRewardToMergeArea(const std::string& itemIcon, Vec3 to, Completion onComplete)
{
    if (const auto menu = ShownMenu())
        menu->OnAddRewardToMergeArea(itemIcon, to, std::move(onComplete));
}

void LittleGameWindows::MoveItemToBallBubble(const std::string& itemIcon, Vec3 from, Completion onComplete)
{
    if (const auto menu = ShownMenu<UIBallMenu>())
        menu->MoveItemToBallBubble(itemIcon, from, std::move(onComplete));
}

// ---- What the kinds show

void LittleGameWindows::PlayBall()
{
    if (const auto menu = ShownMenu<UIBallMenu>())
        menu->PlayBall();
}

void LittleGameWindows::PlayGoal(Position cell)
{
    if (const auto menu = ShownMenu<UIBallMenu>())
        menu->PlayGoal(cell);
}

// Unlike PlayBall() and PlayGoal(), this passes the call to the base class when the ball menu
// isn't shown. PlaySendReward() and ShowCatch() do the same for their menus.
void LittleGameWindows::PlayAddExp(Position cell, int count)
{
    if (const auto menu = ShownMenu<UIBallMenu>())
        menu->PlayAddExp(cell, count);
    else
        LittleGameScreens::PlayAddExp(cell, count);
}

void LittleGameWindows::PlaySendReward(Position cell)
{
    if (const auto menu = ShownMenu<UIMergeChainMenu>())
        menu->PlaySendReward(cell);
    else
        LittleGameScreens::PlaySendReward(cell);
}

void LittleGameWindows::ShowCatch(Position producer, const LittleGameCatch& caught)
{
    if (const auto menu = ShownMenu<UICollectItemMenu>())
        menu->ShowCatch(producer, caught);
    else
        LittleGameScreens::ShowCatch(producer, caught);
}

// The dialog is fetched directly, whatever the game's kind and whether or not its menu is shown.
void LittleGameWindows::ShowDialog(const std::vector<DialogConfigData::DialogItem>& lines)
{
    Windows().Get<UILittleGameDialog>()->ShowDialog(lines, UIWindow::WindowMode::Pop);
}

} // namespace fernhill
