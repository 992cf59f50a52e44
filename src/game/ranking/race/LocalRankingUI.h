#pragma once

#include "engine/base/calls/Callback.h"
#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

class LocalRankingManager;

// How a running race presents itself: one binder for each variant, made anew for each race. The race only knows this
// interface, so whole weeks run without a window. `onFinish` carries the race on. Who runs it, and when, is a rule of
// the variant; one that comes after the race's end does nothing.
class LocalRankingUI : public Object {
public:
    LocalRankingUI(LocalRankingManager& manager, std::string skinId) : Manager(manager), SkinId(std::move(skinId)) {}

    // The race ends. Its windows close, and what is queued goes.
    virtual void Clear() = 0;

    virtual void ClickHUD() = 0;
    virtual void ShowUI() = 0;
    virtual void DoStartPopUp(Callback<> onFinish) = 0;
    virtual void DoAutoPopUI() = 0; // queues the result of a level, for the player's next pause
    virtual void ShowUILevelUp(Callback<> onFinish) = 0;
    virtual void ShowUIRobotWin(Callback<> onFinish) = 0;
    virtual void ShowUIHelp() = 0;

    std::string GetSkinStr(const std::string& key) const;    // the text "A1_Post_UI_Title"
    std::string GetSkinImage(const std::string& name) const; // the picture "icon_a1_post"
    std::string CountdownText(TimeSpan left) const;          // says so when a round is over

    LocalRankingManager& Manager;
    std::string SkinId;
};

} // namespace fernhill
