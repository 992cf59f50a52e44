#pragma once

#include "engine/scene/ClipPlayer.h"
#include "framework/Engine.h"

#include <memory>
#include <vector>

namespace fernhill {

// Plays clips with a delay and callbacks, and poses things at a moment of a clip:
//
//     AnimationExtensions::CustomPlay(m_box, "Ani_ItemClaimBox_Open")
//         .OnComplete({*this, [this] { FlyReward(); }}).Start();
//
// One play per node: a newer one replaces it and drops its callbacks. A missing clip completes at once. Clips are
// looked up on the player first, then in the bundles.
class AnimationExtensions {
public:
    class AnimationItem {
    public:
        AnimationItem(Ref<ClipPlayer> anim, std::string clip, float duration);

        AnimationItem& SetDelay(float seconds); // holds still until then
        AnimationItem& OnStart(Callback<> callback);
        AnimationItem& OnComplete(Completion callback);
        void Start(); // don't reuse the item afterwards

        // --- Nobody uses this yet: for sounds and effects at a moment of a clip.
        AnimationItem& OnTimeAction(float targetTime, Callback<> callback); // at this time of the clip

    private:
        friend class AnimationExtensions;
        void PlayClip();
        bool GoOn();

        Ref<ClipPlayer> m_anim;
        int m_node;
        std::string m_clip;
        float m_duration, m_delay = 0;
        double m_startTime = 0;
        float m_targetTime = 0; // 0 = none
        Callback<> m_onStart, m_onTimeAction;
        Completion m_onComplete;
        bool m_isPlaying = false;
    };

    static AnimationItem CustomPlay(Ref<ClipPlayer> anim, std::string_view clip);
    static void ClearPlayCallback(Ref<ClipPlayer> anim); // drops its pending callbacks

    // --- Poses. Nothing happens when there is no such clip.
    static void ResetAnimation(Ref<ClipPlayer> anim, std::string_view clip); // poses its first frame
    static void SetToTime(Ref<ClipPlayer> anim, std::string_view clip, float time);

    // --- The default clip
    static void SyncPlayTime(Ref<ClipPlayer> anim); // synchronises loops that started apart

    static void Update(); // once a frame

    // --- Nobody uses these yet: for scenes that begin with a finished pose, or play at another speed.
    static void SetToFrame(Ref<ClipPlayer> anim, std::string_view clip, int frame); // 60 a second
    static void SetToEnd(Ref<ClipPlayer> anim, std::string_view clip);
    static float GetTime(Ref<ClipPlayer> anim, std::string_view clip);
    static void SetTimeScale(Ref<ClipPlayer> anim, float timeScale); // 2 = twice as long

private:
    using Items = std::vector<std::shared_ptr<AnimationItem>>;
    static void Drop(Items& items, int node);

    static inline Items m_animationItems, m_completeItems; // running; finished, with callbacks pending
};

} // namespace fernhill
