#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/calls/Signal.h"
#include "engine/scene/Node.h"
#include "framework/wiring/Instance.h"
#include "game/core/items/MergeReward.h"
#include "ui/windows/UIWindowManager.h"

#include <span>

namespace fernhill {

enum class RewardFlow { None, HasSavedToLocal, PlayAnimation, Success };

// The title variant of the reward window.
enum class RewardTitle { Default, Reward, VipPrivilege, CardSeason, MapChapter, MapMaterialCar, MapBuildingItem };

// What the reward window is asked to show; it arrives through RewardHub::Show.
struct RewardShow {
    std::vector<MergeReward> rewards; // credited already, in the order they came
    Ref<Node> flyBox;                 // where the gift box flies from
    int boxId = -1;                   // a gift box is shown above 0
    int boxType = 0;
    RewardTitle title = RewardTitle::Default;
    std::string exString, effect;
    std::string rewardAgile = "Reward_Jump";
    bool refreshRes = true;    // the counters follow afterwards
    bool needFlyEffect = true; // rewards fly to their counters
};

// Grants every reward of the game. Append credits at once, so nothing is lost when the window never opens:
//
//     GameRewardManager::Instance->Append(reward, "DailyReward").SetTitle(RewardTitle::Reward).Show(WindowMode::Pop);
//
// A caller that wants no window calls Finished() after appending.
class GameRewardManager final : public Single<GameRewardManager>, public Object {
public:
    using WindowMode = UIWindowManager::WindowMode;

    GameRewardManager();

    // --- Crediting. RacePoint, MissionScore, Material, Gold, Silver, Copper and Bingo are left to their features.
    GameRewardManager& Append(const MergeReward& reward, const std::string& sources);
    GameRewardManager& Append(MergeReward::RewardType type, int count, const std::string& sources); // not for items
    bool HasReward() const { return !m_show.rewards.empty(); }                             // until they have landed
    bool HasUnshown() const { return HasReward() && m_flow != RewardFlow::PlayAnimation; } // for the next window
    RewardFlow Flow() const { return m_flow; }
    // Credited in this frame, and not handed to a window yet.
    std::span<const MergeReward> JustCredited() const;

    // Saves the whole game once at the end of this frame, unless a tutorial runs then. Append asks for it itself.
    void SaveAtFrameEnd() { m_needsSave = true; }

    // --- Options of the next window
    GameRewardManager& BoxId(int boxId); // only ids above 0 count
    GameRewardManager& BoxType(int type) { return m_show.boxType = type, *this; }
    GameRewardManager& NeedPlayFlyEffect(bool need) { return m_show.needFlyEffect = need, *this; }
    GameRewardManager& SetTitle(RewardTitle titleId) { return m_show.title = titleId, *this; }
    GameRewardManager& SetExString(std::string text) { return m_show.exString = std::move(text), *this; }
    GameRewardManager& SetEffect(std::string name) { return m_show.effect = std::move(name), *this; }
    GameRewardManager& RefreshResources(bool refreshRes) { return m_show.refreshRes = refreshRes, *this; }
    GameRewardManager& OnAllComplete(Completion action); // throws when the flow has one already

    // --- Showing. With nothing to show, the completion runs at once.
    void Show(WindowMode mode, bool bForceOpen = false);
    void Finished(); // ends the flow and resets the options; the window calls it before the completion
    Ref<UIWindow> GetRewardWindow() const;

    bool m_bMaterialCarReward = false; // the material car's rewards are being shown

    // --- Nobody uses these yet: for rewards that come with a motion of their own.
    GameRewardManager& RewardAgile(std::string name) { return m_show.rewardAgile = std::move(name), *this; }
    void ShowByIdleAnim(Ref<Node> rewardObj);
    GameRewardManager& FlyBox(Ref<Node> fromBox) { return m_show.flyBox = fromBox, *this; }

private:
    void CompleteNow();
    void OnFrameEnd();
    void SaveIfNeeded();

    RewardFlow m_flow = RewardFlow::None;
    RewardShow m_show;
    Completion m_onComplete;
    bool m_hasCompletion = false; // also after it went to the window
    bool m_needsSave = false;
    bool m_hasJustCredited = false;
    Subscription m_frameEnd;
};

} // namespace fernhill
