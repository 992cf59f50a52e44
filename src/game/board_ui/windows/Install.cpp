/*
 * Makes the board's windows available to the rest of the game. It registers their types, lists the
 * bundles that some of them need and fills the hub slots through which other code opens a window
 * without knowing its class. The content, board and HUD hubs must exist before the call.
 */
#include "game/board_ui/windows/Install.h"

#include "game/board_ui/windows/UIChangeSkin.h"
#include "game/board_ui/windows/UIContainerBag.h"
#include "game/board_ui/windows/UIItemBag.h"
#include "game/board_ui/windows/UIItemBook.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/board_ui/windows/UINewChain.h"
#include "game/board_ui/windows/UINewContainer.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/player/LocalUser.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void ShowNewContainer(int groupId, int level, bool isFirst)
{
    // Both branches are converted to the shared base, so one path fills and opens either window.
    // The data is set before the window pops up.
    const Ref<ProducerWindow> window = isFirst ? Ref<ProducerWindow>(Windows().Get<UINewContainerFirst>())
                                               : Ref<ProducerWindow>(Windows().Get<UINewContainer>());
    window->SetData(groupId, level);
    Windows().Pop(window);
}

} // namespace

void InstallBoardWindows()
{
    RegisterWindow<UIMergeItemInfo>();
    RegisterWindow<UINewContainer>();
    RegisterWindow<UINewContainerFirst>();
    RegisterWindow<UINewChain>();
    RegisterWindow<UIChangeSkin>();
    RegisterWindow<UIItemBag>();
    RegisterWindow<UIItemBook>();
    RegisterWindow<UIContainerBag>();
    RegisterWindow<UIContainerBagInfo>();
    RegisterWindow<UIContainerStore>();

    ContentHub& content = *ContentHub::Instance;
    content.bundles.push_back({.names = {"ui/ui_containerstore", "ui/ui_itembag"}, .withMap = Always(true)});
    // The condition is a function, so the chapter is checked for the current user when it is
    // called, not during installation.
    content.bundles.push_back(
        {.names = {"ui/ui_spcontainer"}, .withMap = [] { return LocalUser::Current()->FinishMainChapter(); }});
    BoardHub::Instance->ShowNewContainer.Fill(&ShowNewContainer);
    HudHub::Instance->open.Fill("UIItemBook", [] { Windows().Pop<UIItemBook>(); });
}

} // namespace fernhill
