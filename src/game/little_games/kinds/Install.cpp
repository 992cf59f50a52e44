/*
 * Fills the hub's table of factories with one entry for each of three kinds of little game. All
 * entries share one signature that takes the base configuration, so each factory has to find its
 * own class in it first.
 */
#include "game/little_games/kinds/Install.h"

#include "game/core/app/hubs/LittleGameHub.h"
#include "game/little_games/kinds/LittleGameCtrl_Ball.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "game/little_games/kinds/LittleGameCtrl_MergeChain.h"

namespace fernhill {

namespace {

// None for a configuration of another class.
template <class Ctrl, class Config>
std::unique_ptr<LittleGameCtrl> Create(const LittleGameConfig& config)
{
    const auto* own = dynamic_cast<const Config*>(&config);
    return own ? std::make_unique<Ctrl>(*own) : nullptr;
}

} // namespace

void InstallLittleGameKinds()
{
    // The hub is dereferenced here, so it must exist before this is called.
    auto& create = LittleGameHub::Instance->createCtrl;
    create.Fill("MergeChain", &Create<LittleGameCtrl_MergeChain, LittleGameConfig_MergeChain>);
    create.Fill("CollectItem", &Create<LittleGameCtrl_CollectItem, LittleGameConfig_CollectItem>);
    create.Fill("Ball", &Create<LittleGameCtrl_Ball, LittleGameConfig_Ball>);
}

} // namespace fernhill
