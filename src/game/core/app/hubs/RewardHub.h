#pragma once

#include "engine/base/calls/Completion.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

class UIWindow;
struct MergeReward;
struct RewardShow;

// Crediting rewards, and their pictures.
struct RewardHub : Hub, Single<RewardHub> {
    RewardHub() : Hub("RewardHub") {}

    Hook<bool(const MergeReward&, const std::string& sources)> Append{this, "Append"}; // true when credited
    Hook<void(int iconId)> SetBoxId{this, "SetBoxId"}; // the gift box of the next reward window
    Hook<std::string(int mergeId)> ItemIcon{this, "ItemIcon"};
    Hook<std::string(int packageId)> CardPackageIcon{this, "CardPackageIcon", Always("Item_CardPack_0")};

    // --- The reward window. `Show` only fills it; GameRewardManager opens it. When the rewards have been collected,
    // the window calls GameRewardManager::Finished and then the completion.
    Hook<Ref<UIWindow>()> RewardWindow{this, "RewardWindow"};
    Hook<void(const RewardShow&, Completion)> Show{this, "Show"};
    Hook<bool()> IsPlaying{this, "IsPlaying"}; // until the rewards have landed

    // --- Features credit their own reward types. The record is the one that will be shown: a photo is marked as new.
    // While a place is empty its rewards are kept (KeptRewards), and come here when the map is ready.
    Hooks<void, MergeReward&, const std::string&> credit{
        this,
        "credit",
        {"CardPackage", "BP", "LittleGameHeart", "LittleGameItem", "Puzzle", "PetPuzzle", "Skin", "AccelerateCar",
         "MapMaterialPhoto", "HeadSkin", "HeadFrameSkin", "MaterialCarNum"}};
    Hook<bool(const MergeReward&)> OwnsSkin{this, "OwnsSkin"}; // a HeadSkin or HeadFrameSkin

    // A reward in the middle of a show may be a card package: its own window waits until this is true again.
    Hook<void(bool)> SetCanPopUICardPackage{this, "SetCanPopUICardPackage"};

    // --- Energy
    Hook<bool()> HasPaidBattlePass{this, "HasPaidBattlePass"}; // raises the maximum
    Hook<void()> OpenEnergyBoosterInfo{this, "OpenEnergyBoosterInfo"};
};

} // namespace fernhill
