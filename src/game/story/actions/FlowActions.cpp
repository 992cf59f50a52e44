#include "game/story/actions/Actions.h"

#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/ChapterReward.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/windows/UIChangeName.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/story/StoryManager.h"
#include "game/story/runtime/ScriptAction.h"
#include "ui/windows/UIManager.h"

namespace fernhill {

namespace {

// ---- Start, end and skip

class FsmStoryStart final : public ScriptAction {
    Var<float> cameraZoom;
    DESCRIBED(FsmStoryStart, void, cameraZoom)

    void OnEnter() override
    {
        StoryManager::HideUI();
        if (cameraZoom.IsAssigned()) {
            MapGlobal::MapDrag->zoom = cameraZoom.Get();
            MapGlobal::MapDrag->UpdateZoom();
        }
        Windows().ClearWindowStack();
        UIManager::Instance->CloseAll();
        MapGlobal::DisableMap();
        MapGlobal::NotifyStoryStart();
        StoryManager::Instance->isSkipExcuting = false;
    }
    void OnUpdate(float) override { Finish(); }
};

class FsmStoryFinish final : public InstantAction {
public:
    static void FinishStory(bool isUpload, bool bSkip)
    {
        MapGlobal::EnableMap();
        const std::string name = StoryManager::Instance->CurrentStory();
        StoryManager::Instance->NotifyStoryFinish(isUpload, bSkip);
        MapGlobal::NotifyStoryFinish(name);
    }

private:
    void Run() override
    {
        GetOwner().Destroy();
        StoryManager::Instance->isSkipExcuting = false; // the skip question may still be open
        FinishStory(true, false);
    }
};

void StartSkip()
{
    TownHub::Instance->ParkRoles();
    FsmStoryFinish::FinishStory(false, true);
    StoryManager::HoldMap();
}

// ---- Progress and rewards

class FsmChapterEnd final : public InstantAction {
    int chapter = 0;
    DESCRIBED(FsmChapterEnd, void, chapter)

    void Run() override { ChapterReward::Pay(chapter); }
};

class FsmChapterProgressCompare final : public InstantAction {
    int chapter = 0, majorProgress = 0;
    std::string equal, lessThan, greaterThan; // events; lessThan: the player is not there yet
    DESCRIBED(FsmChapterProgressCompare, void, chapter, majorProgress, equal, lessThan, greaterThan)

    void Run() override
    {
        const MissionManager& missions = *MissionManager::Instance;
        const int order = MissionManager::CompareMissionProgress(
            missions.DisplayCurrentChapter(), missions.DisplayMajorProgress(), chapter, majorProgress);
        SendEvent(order == 0 ? equal : order < 0 ? lessThan : greaterThan);
    }
};

// Grants one of the three, and waits for the reward window.
class FsmAddCoin final : public ScriptAction {
    std::string key;
    int diamond = 0, star = 0, energy = 0;
    DESCRIBED(FsmAddCoin, void, key, diamond, star, energy)

    MergeReward Reward() const
    {
        using enum MergeReward::RewardType;
        if (diamond > 0)
            return {Diamond, diamond};
        if (star > 0)
            return {Star, star};
        return energy > 0 ? MergeReward(Heart, energy) : MergeReward();
    }

    void OnEnter() override
    {
        const std::string paidKey = "FSMAddCoin_" + key;
        const StoryManager& stories = *StoryManager::Instance;
        if ((stories.isPlayedAgain || stories.isSkipExcuting) && DB::HasKey(paidKey))
            return Finish();
        DB::SetInt(paidKey, 1);
        Reward().Accept("FromMapStroyAdd");
        GameRewardManager& rewards = *GameRewardManager::Instance;
        if (rewards.HasReward()) {
            Windows().Show<UIResPanel>();
            rewards.SetEffect("GetNewBubble").SetTitle(RewardTitle::Default);
            rewards.OnAllComplete({*this, [this] { OnShown(); }}).Show(UIWindowManager::WindowMode::Pop);
        } else {
            Finish();
        }
        rewards.Finished();
    }

    void OnShown()
    {
        Windows().ClearWindowStack();
        Finish();
        StoryManager::HideUI();
    }
};

// ---- The player's turn

class FsmChangeName final : public ScriptAction {
    UIChangeName::NameType role = UIChangeName::NameType::Player;
    DESCRIBED(FsmChangeName, void, role)

    // The parrot keeps its usual name then; the profile can change it.
    bool CanBeSkipped() const
    {
        using enum UIChangeName::NameType;
        return role == Parrot ||
               (role == Player ? !LocalUser::Current()->IsDefaultName() : DB::HasKey("Restaurant5DoorName"));
    }

    void OnEnter() override
    {
        if (role == UIChangeName::NameType::Parrot)
            LocalUser::Current()->SetGiveParrotName();
        if (StoryManager::Instance->isSkipExcuting && CanBeSkipped())
            return Finish();
        const Ref<UIChangeName> window = Windows().Get<UIChangeName>();
        window->Set(role, {*this, [this] { Finish(); }}, false);
        Windows().Pop(window);
    }
};

void GotoGame()
{
    constexpr float Delay = 0.2f;
    Timer::AddDelayFunc(Delay, {*StoryManager::Instance, [] { MergeLogic::Instance->ShowMergeArea(true); }});
}

} // namespace

void RegisterFlowActions()
{
    RegisterAction<FsmStoryStart>("FsmStoryStart");
    RegisterAction<FsmStoryFinish>("FsmStoryFinish");
    RegisterAction("FsmStorySkip", &StartSkip);
    RegisterAction("FsmStorySkipFinish", [] { StoryManager::Instance->FinishSkip(); });
    RegisterAction("InitFsm", &MapGlobal::InitFsm);
    RegisterAction<FsmChapterEnd>("FsmChapterEnd");
    RegisterAction<FsmChapterProgressCompare>("FsmChapterProgressCompare");
    RegisterAction<FsmAddCoin>("FsmAddCoin");
    RegisterAction<FsmChangeName>("FsmChangeName");
    RegisterAction("FsmGotoGame", &GotoGame);
    RegisterAction("FsmNotification", [] {});
}

} // namespace fernhill
