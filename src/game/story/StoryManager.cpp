/*
 * Leads a story from its start to its end or skip. Begin clears away the previous story, creates
 * the script and holds the map; the script then waits until NotifyFsmStoryStart sets its variable.
 * A normal end goes through NotifyStoryFinish alone, whereas a skip swaps in a second script and
 * is completed by FinishSkip. Where a script is missing, FinishWithoutScript does the work of
 * both. m_currentStory tells whether a story plays, and isSkipExcuting covers the time in which a
 * skip has already emptied it.
 */
#include "game/story/StoryManager.h"

#include "bundles/GameBundleManager.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/city/buildings/debris/JungleObjectManager.h"
#include "game/city/buildings/touch/FeedbackManager.h"
#include "game/city/map/MapGlobal.h"
#include "game/city/map/MultiMapManager.h"
#include "game/city/map/camera/MapDrag.h"
#include "game/city/missions/ChapterReward.h"
#include "game/city/missions/MissionManager.h"
#include "game/core/app/hubs/PeopleHub.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "game/story/dialogue/MapUIDialog.h"
#include "game/story/runtime/ScriptVariables.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "StoryManager";

// Each mission has its story and a skip script; the first story belongs to no mission.
NameFamily::Members Stories()
{
    NameFamily::Members stories{"start"};
    for (const std::string& key : MissionManager::ListMissionKeys())
        stories.insert(stories.end(), {key, key + "S"});
    return stories;
}

const NameFamily TemplateOf{NameFamily::Template, "Story_{0}", Stories};

void SetCameraStoryMode(bool on)
{
    if (MapGlobal::MapDrag)
        MapGlobal::MapDrag->SetStoryMode(on);
}

void Destroy(Ref<Node>& script)
{
    // The reference is emptied before the node is destroyed, so nothing that runs during Destroy
    // finds the dying script here. An empty reference is fine.
    if (const Ref<Node> node = std::exchange(script, nullptr))
        node->Destroy();
}

void DestroyDialog()
{
    if (MapUIDialog::Instance)
        MapUIDialog::Instance->Destroy();
}

// What no script has shown appears at once.
void ReloadMapObjects()
{
    // The data comes first, because the objects are then reloaded to match it.
    MissionManager::Instance->UpdateBuildingJungleData();
    if (BuildingObjectManager::Instance)
        BuildingObjectManager::Instance->Reload(MultiMapManager::Instance->GetCurrentMapIndex());
    if (JungleObjectManager::Instance)
        JungleObjectManager::Instance->Reload();
}

} // namespace

StoryManager::StoryManager() : Single("重复的单例:StoryManager"), m_scripts(World::Current().AddRoot("Stories")) {}

StoryManager::~StoryManager()
{
    // Dropped rather than called: unlike DestroyCurrent, the end of the manager doesn't report the
    // story as over.
    m_curCallback.Drop();
    Destroy(m_scripts);
    DestroyDialog();
}

// ---- Starting

bool StoryManager::StartStory(const std::string& name, Completion finishCallback)
{
    if (Begin(name, std::move(finishCallback)))
        return true;
    FinishWithoutScript();
    return false;
}

bool StoryManager::StartStory(int chapter, int id, Completion finishCallback)
{
    // What the mission has brought, such as a new level, is shown after its scene.
    PerformanceManager::Instance->AddPerformance(PerformanceManager::PerformanceType::MapStory).SetAction([] {});
    const bool hasScript = Begin(MissionManager::MissionKey(chapter, id), std::move(finishCallback));
    // Set only after Begin, whose DestroyCurrent resets both to -1. Without a script the story
    // stays current, and NotifyFsmStoryStart finishes it.
    m_currentChapter = chapter;
    m_currentId = id;
    return hasScript;
}

bool StoryManager::StartStory(int chapter, int id, int step)
{
    // For a mission key K, step 2 plays the story "KS2". Without a script that story is already
    // finished and forgotten here, so the chapter and id must stay at -1.
    if (!StartStory(Format("{0}S{1}", MissionManager::MissionKey(chapter, id), step)))
        return false;
    m_currentChapter = chapter;
    m_currentId = id;
    return true;
}

void StoryManager::PlayOwedScene()
{
    const MissionManager::Mission* const mission = MissionManager::Instance->OwedScene();
    if (!mission)
        return;
    StartStory(mission->chapter, mission->id);
    // Has to stand between the two calls: StartStory clears the flag through ForgetStory, and
    // NotifyFsmStoryStart lets the script run, which may ask for it. No mission window closes
    // here, so the start is reported directly.
    isPlayedAgain = true;
    NotifyFsmStoryStart();
}

int StoryManager::MendedLook(int buildingGroup) const
{
    // A replay with variant 2 chosen gives 2; a negative selection, meaning none, gives 0, as does
    // a first showing.
    return isPlayedAgain ? std::max(BuildingManager::Instance->SelectionOf(buildingGroup), 0) : 0;
}

bool StoryManager::Begin(const std::string& name, Completion finishCallback)
{
    // Must come before the new completion is stored, since it runs the old one. The name is set
    // even if no script is found, because NotifyFsmStoryStart needs it to finish such a story.
    DestroyCurrent();
    m_currentStory = name;
    m_curCallback = std::move(finishCallback);
    m_curFsm = CreateScript(TemplateOf(name));
    if (!m_curFsm)
        return false;

    ScriptVariables::Global().Set("storyStart", false);
    FeedbackManager::Instance->ClearFeedback();
    MapGlobal::DestroyIdleFsm();
    PeopleHub::Instance->SetRoleIdle();
    MapGlobal::DestoryAllFsm();
    HoldMap();
    return true;
}

Ref<Node> StoryManager::CreateScript(const std::string& templateName)
{
    if (const Ref<Node> script = GameBundleManager::GetPrefab(templateName))
        return script->Copy(m_scripts);
    Log::Warning(Tag, "There is no script " + templateName);
    return {};
}

void StoryManager::HoldMap()
{
    MapGlobal::DisableMap();
    SetCameraStoryMode(true);
}

void StoryManager::NotifyFsmStoryStart()
{
    // With no story there would be no end that unlocks the camera and shows the HUD again.
    if (m_currentStory.empty())
        return;
    ScriptVariables::Global().Set("storyStart", true);
    MapGlobal::LockCameraZoom();
    HideUI();
    if (!m_curFsm)
        FinishWithoutScript();
}

void StoryManager::HideUI()
{
    if (HudManager::Instance)
        HudManager::Instance->Hide();
    if (Windows().IsActive<UIResPanel>())
        Windows().Hide<UIResPanel>();
}

// ---- Ending

void StoryManager::NotifyStoryFinish(bool, bool bSkip)
{
    // In a skip m_currentStory is already empty, so the name is that of the skip script. If that
    // is missing too, the ID set by SkipCurrentStory stays.
    if (!m_currentStory.empty())
        m_sLastFinishStoryID = m_currentStory;
    else if (m_skipFsm)
        m_sLastFinishStoryID = m_skipFsm->Name();
    // Runs before the saving and before ForgetStory, so what it changes in the missions is saved
    // and it can still read the current story.
    m_curCallback();

    if (std::exchange(saveBuildingData, false)) {
        BuildingManager::Instance->SaveMapBuildingInfos();
        BuildingManager::Instance->SaveData();
    }
    MissionManager::Instance->SaveData();
    FeedbackManager::Instance->ClearFeedback();
    ForgetStory();

    SetCameraStoryMode(false);
    // After a skip these two steps are left to FinishSkip, which runs them once the skip script is
    // gone.
    if (!bSkip)
        EndScene();
    PeopleHub::Instance->LoadPatrolCars();
    MapGlobal::UnLockCameraZoom();
    if (!bSkip)
        ReturnToPlayer();
}

void StoryManager::EndScene()
{
    MissionManager::Instance->EndOwedScene();
    PeopleHub::Instance->UpdateMask();
    MapGlobal::RefreshMapBound();
}

// Does what a script would have done at its end. InitFsm comes last and sets up the map's own
// state machines again, which Begin has destroyed.
void StoryManager::FinishWithoutScript()
{
    isSkipExcuting = false;
    MapGlobal::EnableMap();
    EndScene();
    ReloadMapObjects();
    NotifyStoryFinish(false, false);
    MapGlobal::InitFsm();
}

void StoryManager::ReturnToPlayer()
{
    if (HudManager::Instance) {
        HudManager::Instance->Show();
        Windows().Show<UIResPanel>();
    }
    // Ends the entry that StartStory has queued for a mission, so that what was held back behind
    // the scene can appear.
    PerformanceManager::Instance->FinishAll(PerformanceManager::PerformanceType::MapStory);
    ChapterReward::PayAllOwed();
}

void StoryManager::ForgetStory()
{
    m_currentChapter = m_currentId = -1;
    m_currentStory.clear();
    isPlayedAgain = false;
}

// Gives neither the map nor the HUD back: Begin takes the map again right away, and other callers
// have to release it themselves. The completion comes last and finds no story playing.
void StoryManager::DestroyCurrent()
{
    Destroy(m_curFsm);
    DestroyDialog();
    ForgetStory();
    m_curCallback();
}

void StoryManager::PauseStory()
{
    if (m_curFsm)
        m_curFsm->SetActive(false);
}

// ---- Skipping

void StoryManager::SkipCurrentStory()
{
    if (m_currentStory.empty())
        return;
    if (MapUIDialog::Instance)
        MapUIDialog::Instance->Close();
    // Emptying the name makes a second tap on skip return at the top. For "5-3-2", skipped is
    // "Story_5-3-2" and the skip script is "Story_5-3-2S".
    const std::string skipped = TemplateOf(std::exchange(m_currentStory, {}));
    isSkipExcuting = true;
    Destroy(m_curFsm);
    m_curCallback();
    m_skipFsm = CreateScript(skipped + "S");
    if (m_skipFsm)
        return;
    // No "S" is added here, as FinishSkip, which would cut it off, doesn't run on this path.
    m_sLastFinishStoryID = skipped;
    FinishWithoutScript();
}

void StoryManager::DestoryCurrentSkip()
{
    SetCameraStoryMode(false);
    Destroy(m_skipFsm);
}

// Expects NotifyStoryFinish to have run before with bSkip set, so that the last ID is the skip
// script's name: "Story_5-3-2S" becomes "Story_5-3-2".
void StoryManager::FinishSkip()
{
    DestoryCurrentSkip();
    isSkipExcuting = false;
    if (!m_sLastFinishStoryID.empty())
        m_sLastFinishStoryID.pop_back(); // the "S"
    MapGlobal::EnableMap();
    EndScene();
    MapGlobal::UnLockCameraZoom(); // a map that the skip has loaded is still locked
    MapGlobal::InitFsm();
    ReturnToPlayer();
}

} // namespace fernhill
