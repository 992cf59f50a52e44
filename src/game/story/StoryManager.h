#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/scene/Node.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// Plays one story at a time: puts the map into story mode, creates the script "Story_NAME" and gives the map back when
// the script reports its end. A skipped story is replaced by "Story_NAMES"; one that ends leaves "Story_NAMEE" behind.
class StoryManager final : public Single<StoryManager>, public Object {
public:
    StoryManager();
    ~StoryManager() override;

    // The completion runs once: at the end, the skip or DestroyCurrent. A story without a script gives false and
    // counts as finished; that of a mission does so at NotifyFsmStoryStart.
    bool StartStory(const std::string& name, Completion finishCallback = {});
    bool StartStory(int chapter, int id, Completion finishCallback = {});
    bool StartStory(int chapter, int id, int step); // of a step mission

    const std::string& CurrentStory() const { return m_currentStory; } // "5-3-2"; empty when none plays
    const std::string& LastFinishStoryID() const { return m_sLastFinishStoryID; }
    bool IsStoryMode() const { return !m_currentStory.empty() || isSkipExcuting; }

    void PlayOwedScene();       // of a paid mission, if the game was closed before it had ended
    void NotifyFsmStoryStart(); // the mission window has closed: sets "storyStart", which the script waits for
    void NotifyStoryFinish(bool isUpload, bool bSkip);
    static void HoldMap(); // no map input, and the camera in story mode
    static void HideUI();  // the HUD and the resource panel

    // The look in which a ruin is mended: the first, or the one chosen before the game was closed in this scene.
    int MendedLook(int buildingGroup) const;

    void SkipCurrentStory(); // does nothing when none plays
    void DestoryCurrentSkip();
    void FinishSkip(); // the skip script's end: gives the map back
    void DestroyCurrent();

    bool isSkipExcuting = false;   // from the skip button to the skip script's end
    bool saveBuildingData = false; // the story has opened a choice of variants
    bool isPlayedAgain = false;    // the game was closed in it: what it has paid isn't paid twice

    // --- Nobody uses these yet: for a menu during a scene, which pauses and names it.
    int CurrentChapter() const { return m_currentChapter; } // -1 unless it is a mission's story
    int CurrentId() const { return m_currentId; }
    void PauseStory();

private:
    bool Begin(const std::string& name, Completion finishCallback); // false when there is no script
    void FinishWithoutScript();
    static void EndScene(); // the map's bounds and masks follow the mission
    void ReturnToPlayer();
    void ForgetStory();
    Ref<Node> CreateScript(const std::string& templateName);

    Ref<Node> m_scripts; // parent of the scripts, outside the map's scene: they survive a change of map
    Ref<Node> m_curFsm, m_skipFsm;
    Completion m_curCallback;
    std::string m_currentStory, m_sLastFinishStoryID;
    int m_currentChapter = -1, m_currentId = -1;
};

} // namespace fernhill
