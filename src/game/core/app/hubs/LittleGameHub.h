#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

#include <memory>

namespace fernhill {

class LittleGameCtrl;
class LittleGameScreens;
class MergeView;
struct LittleGameConfig;

// Where the kinds of little games and their pictures join the rules that they share.
struct LittleGameHub : Hub, Single<LittleGameHub> {
    LittleGameHub() : Hub("LittleGameHub") {}

    // The controller of a configuration, by its class. None when the configuration is of another kind.
    Hooks<std::unique_ptr<LittleGameCtrl>, const LittleGameConfig&> createCtrl{
        this, "createCtrl", {"MergeChain", "CollectItem", "Ball"}};
    Hook<std::unique_ptr<MergeView>()> CreateView{this, "CreateView"}; // for each little board
    Hook<LittleGameScreens*()> Screens{this, "Screens"};               // asked at every use
};

} // namespace fernhill
