/*
 * Lets story scripts change buildings and debris. The actions change the saved state through
 * BuildingManager or JungleManager, then bring the objects on the map into line, and finally have
 * the ground redrawn. Many report through isExcuted whether they changed anything, which lets a
 * script tell a first run from a repeat. Nearly all are done at once; FsmUnlockBuilding can stay
 * active while a window or an animation runs.
 */
#include "game/story/actions/Actions.h"

#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/missions/MissionManager.h"
#include "game/city/windows/UIChangeBuilding.h"
#include "game/city/windows/UIChangeName.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/story/StoryManager.h"
#include "game/story/runtime/ScriptAction.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "Story";
// In seconds; stands in wherever an animation gives no usable length.
constexpr float UsualAnimationTime = 2;

BuildingManager& Buildings()
{
    return *BuildingManager::Instance;
}

BuildingObjectManager& Objects()
{
    return *BuildingObjectManager::Instance;
}

// Sets the variant in the data and on the map; doing only one would leave the two in disagreement.
void PutFirstVariant(int group)
{
    Buildings().ChangeBuilding(group, 0);
    Objects().ChangeBuilding(group, 0);
}

// ---- Buildings

class FsmAssertBuildingGroup final : public InstantAction {
    int buildingGroup = 0;
    DESCRIBED(FsmAssertBuildingGroup, void, buildingGroup)

    void Run() override
    {
        // Acts only while the ruin still stands, so a variant the player has chosen earlier isn't
        // reset to 0.
        if (Objects().GetBuildingObject(buildingGroup).As<BuildingLocked>())
            PutFirstVariant(buildingGroup);
    }
};

class FsmBuildingAnimation final : public InstantAction {
    int buildingGroup = 0;
    std::string animationName;
    DESCRIBED(FsmBuildingAnimation, void, buildingGroup, animationName)

    void Run() override
    {
        // A missing building is logged and the script goes on, as an InstantAction has nothing to
        // wait for.
        if (const Ref<Building> building = Objects().GetBuildingObject(buildingGroup))
            building->PlayAnim(animationName);
        else
            Log::Error(Tag, "剧情建筑动画调用错误" + ToText(buildingGroup));
        MapGlobal::RefreshGround();
    }
};

class FsmBuildingLockedDisapearAnim final : public InstantAction {
    int groupId = 0;
    Var<bool> isExcuted;
    DESCRIBED(FsmBuildingLockedDisapearAnim, void, groupId, isExcuted)

    void Run() override
    {
        isExcuted.Set(Objects().DestroyOrDisapearBuildingLocked(groupId));
        MapGlobal::RefreshGround();
    }
};

class FsmShowBuilding final : public InstantAction {
    int groupId = 0;
    DESCRIBED(FsmShowBuilding, void, groupId)

    void Run() override
    {
        // Marked as shown first, then loaded, so that the object is created from the new state.
        Buildings().Show(groupId);
        Objects().Load(groupId);
        MapGlobal::RefreshGround();
    }
};

// Waits until the player has chosen a variant, where there are several. One look may stand there already, from
// FsmMendBuilding; another one is put up in its place. A scene in which the game was closed doesn't ask again.
class FsmUnlockBuilding final : public ScriptAction {
    int groupId = 0;
    bool finishImmediatly = false; // the script goes on while the player chooses
    Var<bool> isExcuted;
    DESCRIBED(FsmUnlockBuilding, void, groupId, finishImmediatly, isExcuted)

    void OnEnter() override
    {
        const int variants = Buildings().BuildingGroups.At(groupId).buildingCount;
        const bool isUnlocked = Buildings().IsBuildingGroupUnlock(groupId);
        isExcuted.Set(!isUnlocked);
        // A group that is already unlocked ends the action here, with isExcuted false and without
        // a window or an animation.
        if (isUnlocked)
            return Finish();

        // Both values are noted now, because in a replay MendedLook follows the selection, which
        // Chosed is about to change.
        m_mendedLook = StoryManager::Instance->MendedLook(groupId);
        m_isMended = bool(Objects().GetChangingBuildingObject(groupId, m_mendedLook));
        Objects().DestroyOrDisapearBuildingLocked(groupId);
        const int chosen = Buildings().SelectionOf(groupId);
        // With three variants, a replay in which 2 was chosen goes straight to Chosed(2), while a
        // first run opens the window. A replay closed before the choice also opens it, as the
        // selection is still NoSelection.
        if (StoryManager::Instance->isPlayedAgain && chosen != BuildingManager::NoSelection)
            Chosed(chosen);
        else if (variants > 1)
            ShowChangeBuildingUI();
        else
            UnlockOnlyVariant();
        MapGlobal::RefreshGround();
    }

    // Finishes without waiting for the animation, unlike Chosed. A building that has already been
    // mended before the player's eyes gets no second unlock animation.
    void UnlockOnlyVariant()
    {
        Guarded("FsmUnlockBuildingError:" + ToText(groupId), [this] { PutFirstVariant(groupId); });
        if (!m_isMended)
            Objects().PlayUnlockBuildingAnim(groupId);
        Finish();
    }

    void ShowChangeBuildingUI()
    {
        // Makes NotifyStoryFinish save the buildings when the story ends.
        StoryManager::Instance->saveBuildingData = true;
        Callback<int> chosen;
        // With finishImmediatly the callback stays empty: the action is already over, so Chosed
        // must not run and finish it a second time.
        if (finishImmediatly)
            Finish();
        else
            chosen = {this, &FsmUnlockBuilding::Chosed};

        if (groupId == BuildingManager::RestaurantGroup) {
            const Ref<UIChangeName> window = Windows().Get<UIChangeName>();
            // This window asks for a name and has no variant to report, so 0 is passed on as the
            // choice.
            window->Set(UIChangeName::NameType::Restaurant, [chosen] { chosen(0); }, true);
            Windows().Pop(window);
        } else {
            const Ref<UIChangeBuilding> window = Windows().Get<UIChangeBuilding>();
            window->Set(groupId, chosen, true);
            Windows().Pop(window);
        }
    }

    // Puts up the chosen look and finishes the action when its animation is over. It is reached
    // from the windows and, in a replay, directly from OnEnter.
    void Chosed(int index)
    {
        Completion done = Finisher();               // also when something below fails
        Buildings().ChangeBuilding(groupId, index); // the restaurant's window only names it
        MapGlobal::RefreshGround();

        // Such a building brings its own animation, which takes over the completion and with it
        // the duty to end the action.
        if (Objects().GetBuildingMark(groupId)->externUnlockAnim)
            return Objects().PlayExternUnlockAnim(groupId, index, std::move(done));
        Objects().ChangeBuilding(groupId);
        // If look 0 was mended and the player keeps 0, nothing on the map changes and the script
        // goes on at once. If he picks 2, the new look grows, the people cheer and the script
        // waits 1.9 seconds.
        if (m_isMended && Buildings().SelectionOf(groupId) == m_mendedLook)
            return done();
        constexpr float GrowTime = 1.9f;
        Objects().PlayUnlockBuildingAnim(groupId);
        PeopleHub::Instance->CheerForNewLook(groupId);
        Tween::Wait(*this, GrowTime).OnComplete(std::move(done));
    }

    // Working state from OnEnter to Chosed, not a script parameter, hence not listed in DESCRIBED.
    bool m_isMended = false;
    int m_mendedLook = 0;
};

class FsmUnlockBuildingAttach final : public InstantAction {
    int buildingGroup = 0;
    Var<int> id; // from 1
    Var<bool> isExcuted;
    float animLenth = UsualAnimationTime;
    DESCRIBED(FsmUnlockBuildingAttach, void, buildingGroup, id, isExcuted, animLenth)

    void Run() override
    {
        const bool isUnlocked = Buildings().IsAttachUnlocked(buildingGroup, id.Get());
        isExcuted.Set(!isUnlocked);
        if (isUnlocked)
            return;
        // Unlocked in the data before RefreshAttachs, so that the refresh finds the new part. If
        // the building has no object on the map, only the data changes.
        Buildings().UnlockBuildingAttach(buildingGroup, id.Get());
        if (const Ref<Building> building = Objects().GetBuildingObject(buildingGroup)) {
            building->RefreshAttachs();
            if (!building->PlayUnlockAttachAnim(id.Get()))
                Log::Error(Tag, Complaint(building->GetNode().Name()));
        }
        MapGlobal::RefreshGround(animLenth);
    }

    // Builds the log text for a part whose animation couldn't be played. Two buildings have
    // messages of their own; the general one names the script, the building, the part and the
    // selected variant.
    std::string Complaint(const std::string& building) const
    {
        const std::string& script = GetOwner().Name();
        if (building == "BakingAreaWorkbench0")
            return Format("{0}解锁错误，{1},{2}", building, script, GlobalVars::GetDeviceId());
        if (building == "Wedding6Chair0")
            return Format("{0}解锁错误，{1}", building, MissionManager::Instance->DisplayCurrentChapter());
        return Format("建筑附件解锁错误{0},{1},{2},{3}", script, building, id.Get(),
                      Buildings().SelectionOf(buildingGroup));
    }
};

// ---- Debris

// How long the ground has to be redrawn for an animation of this length. 1 means that the clip has no length.
float RefreshTime(float animationLength)
{
    // A length of 3.5 is kept, while 0, 1 and negative lengths become 2.
    return animationLength <= 0 || animationLength == 1 ? UsualAnimationTime : animationLength;
}

class FsmClearJungle final : public InstantAction {
    std::string name; // of its mark, instead of the id
    Var<int> id;
    Var<bool> isExcuted, bActiveFalse;
    DESCRIBED(FsmClearJungle, void, name, id, isExcuted, bActiveFalse)

    void Run() override
    {
        JungleObjectManager& objects = *JungleObjectManager::Instance;
        const int debris = name.empty() ? id.Get() : objects.GetIdByName(name);
        // Cleared in the data even if no object stands for it on this map; then there is nothing
        // to animate or redraw.
        const bool isNew = JungleManager::Instance->Clear(debris);
        if (!objects.HasJungle(debris))
            return;
        // ClearInStory starts the animation and returns its length, which decides how long the
        // ground is redrawn.
        MapGlobal::RefreshGround(RefreshTime(objects.ClearInStory(debris, bActiveFalse.Get())));
        isExcuted.Set(isNew);
    }
};

class FsmShowJungle final : public InstantAction {
    std::string name; // of its mark: then it is only marked as shown
    Var<int> id;
    Var<bool> isExcuted;
    float animLenth = UsualAnimationTime;
    DESCRIBED(FsmShowJungle, void, name, id, isExcuted, animLenth)

    void Run() override
    {
        JungleManager& debris = *JungleManager::Instance;
        isExcuted.Set(name.empty() ? debris.Show(id.Get()) : debris.Show(name));
        // By id, the object's animation decides the length and replaces the script's animLenth. By
        // name no animation is started here, so the script's own value counts.
        if (name.empty())
            animLenth = RefreshTime(JungleObjectManager::Instance->ShowInStory(id.Get()));
        MapGlobal::RefreshGround(animLenth);
    }
};

// One class serves both yes-or-no questions about debris. The method to ask is fixed at
// registration, while the id and the result variable come from the script.
class AskJungle final : public InstantAction {
public:
    using Question = bool (JungleManager::*)(int) const;
    explicit AskJungle(Question question) : m_question(question) {}

private:
    int id = 0;
    Var<bool> result;
    DESCRIBED(AskJungle, void, id, result)

    void Run() override { result.Set((*JungleManager::Instance.*m_question)(id)); }

    Question m_question;
};

} // namespace

void RegisterBuildingActions()
{
    RegisterAction<FsmAssertBuildingGroup>("FsmAssertBuildingGroup");
    RegisterAction<FsmBuildingAnimation>("FsmBuildingAnimation");
    RegisterAction<FsmBuildingLockedDisapearAnim>("FsmBuildingLockedDisapearAnim");
    RegisterAction<FsmShowBuilding>("FsmShowBuilding");
    RegisterAction<FsmUnlockBuilding>("FsmUnlockBuilding");
    RegisterAction<FsmUnlockBuildingAttach>("FsmUnlockBuildingAttach");
    RegisterAction<FsmClearJungle>("FsmClearJungle");
    RegisterAction<FsmShowJungle>("FsmShowJungle");
    // The further argument goes to the constructor, so the same class answers under two names.
    RegisterAction<AskJungle>("FsmIsJungleClear", &JungleManager::IsClear);
    RegisterAction<AskJungle>("FsmIsJungleShow", &JungleManager::IsShow);
}

} // namespace fernhill
