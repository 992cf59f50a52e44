#pragma once

#include "framework/states/StateUI.h"
#include "game/core/attention/ShopPopManager.h"

namespace fernhill {

// For the places of GameHubs::offers: opens the window and reports it. Always true.
template <class Window>
bool OpenOffer(bool popSub)
{
    const Ref<Window> window = Windows().Get<Window>();
    popSub ? Windows().PopSub(window) : Windows().Pop(window);
    ShopPopManager::LogPopWindow(*window);
    return true;
}

} // namespace fernhill
