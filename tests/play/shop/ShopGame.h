#pragma once

#include "bundles/GameBundleManager.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/states/MapState.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/market/FlashSalesManager.h"
#include "game/shop/visits/RateUsManager.h"
#include "game/shop/visits/ReturnGiftConfig.h"
#include "support/Customer.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill::tests {

// The real game on its map, for a player of some level. It starts on a Monday at ten, unless `days` later.
class ShopGame : public Game {
public:
    explicit ShopGame(int level, Pictures pictures = NoPictures, int days = 0)
        : Game(HeadlessGame::Options().start.AddDays(days), pictures)
    {
        Enter();
        DB::SetInt("MergeLevel", level);
        RateUsManager::Instance->SetRatedUser(1); // no prompt gets in the way
        FlashSalesManager::Instance->DetectActive();
        HudManager::Instance->RefreshData();
        MapState::TryLoadBundle();
        RunUntil(&GameBundleManager::IsRequestClear);
        Run(0.1);
    }

    void Enter()
    {
        RunToMap();
        RunUntil([] { return HudManager::Instance->IsShowOver() || Windows().CurrentPop(); });
        SetPocketMoney();
    }

    // A clock that is put forward by days brings the gift for coming back: now, or at the next start.
    static void NeedNoReturnGift()
    {
        ReturnGiftConfig::Instance->returnGifts.clear();
        DB::SetLong("LastLoginDate", GameApp::ProtectUTCTime().Midnight().ticks);
    }

    static LocalUser& User() { return *LocalUser::Current(); }
    static bool HasHudButton(std::string_view name) { return HudManager::Instance->GetButton(name)->IsActive(); }

    // In the current pop-up, each name below the one before: "Item2/BuyBtn".
    static Ref<Node> Part(std::string_view path)
    {
        Ref<Node> node = Windows().CurrentPop()->transform;
        for (const std::string& name : Split(path, '/'))
            node = NamesChildren::Find(name, node);
        return node;
    }
    static std::string TextOf(std::string_view path) { return Part(path)->Get<Label>()->Text(); }

    void Open(std::string_view window)
    {
        Windows().Pop(UIWindowTypes::Find(window)->create());
        WaitUntilClickable(*this, window);
    }

    void Touch(std::string_view path) { (*this)->TapAt(*Part(path)); }

    // A tap, and the time that a window needs to come or go.
    void Press(std::string_view path)
    {
        Touch(path);
        Run(WindowTime);
    }
    void PressHud(std::string_view part)
    {
        Click(part);
        Run(WindowTime);
    }

    // Taps through the reward window, if one is open, until everything has landed.
    void CollectRewards()
    {
        for (Run(WindowTime); IsWindowUp("UINewItem"); Run(WindowTime))
            Click("UINewItem/Board");
        RunUntil([] { return !GameRewardManager::Instance->HasReward(); });
    }

    static TimeSpan Hours(double hours) { return TimeSpan::Seconds(hours * 3600); }

private:
    static constexpr double WindowTime = 0.6;
};

} // namespace fernhill::tests
