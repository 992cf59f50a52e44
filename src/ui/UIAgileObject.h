#pragma once

#include "engine/base/Task.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Tween.h"
#include "ui/Agile.h"

#include <deque>

namespace fernhill {

// The kinds of tween, in the order they start.
enum class UITweenType : int32_t { Pos, Scale, Alpha, Rotate, Color };

// Plays named animations on its node, step by step:
//
//     card.GetOrAdd<UIAgileObject>().OnAllComplete([lock = std::move(lock)] {}).Play("CardShow");
//
// Everybody who waits is told exactly once: at the end, when it is stopped, switched off or destroyed, and when there is
// no such animation. One that only loops counts as over at once.
class UIAgileObject : public Component {
public:
    enum class AnimState : int32_t { None, Played, Playing, Prepare, Looping, Stoped };
    struct TriggerItem { // an animation that this one sets off
        std::string Agile;
        Ref<Node> TriggerTarget;
        bool IsMain = false; // takes over the lists that are still to come
    };

    UIAgileObject() = default;
    ~UIAgileObject() override;

    // --- Playing
    void Play(std::string_view agileName); // nothing happens while another one plays, unless EnableRepeat
    void Stop();                           // jumps to the end
    Task<bool> WaitComplete();
    AnimState State() const { return m_state; }
    int PlayingAnimCount() const { return m_playingTweenCount; } // tweens of the step that will end
    int PlayedAnimCount() const { return m_playedTweenCount; }   // and those that have
    void Print() const;

    static int GetPlayingAgileCount() { return int(m_playingAgiles.size()); }
    static void StopAll();

    // --- Who is told
    UIAgileObject& OnAllComplete(Completion finished);            // instead of who was told before
    void ClearCompleteCallback() { m_finishedCallback.Drop(); }
    UIAgileObject& OnSubItemComplete(Callback<int> step);         // the first step that ends; its number from 1
    UIAgileObject& OnTweenComplete(Callback<int, int, UITweenType> tween); // step, how many have ended, which kind
    UIAgileObject& OnTriggerComplete(Callback<const std::string&> agile); // one that this one has set off

    // --- How it plays
    void Ignore(bool pos, bool scale, bool alpha, bool rotation, bool color); // in the first step of the next play
    UIAgileObject& SetTimeScale(float timeScale);  // 2 = twice as long
    UIAgileObject& PlayingDepth(int depth);        // the order around which effects are sorted
    UIAgileObject& ResetOriginal();                // place and opacity are as before when it is over
    UIAgileObject& EnableRepeat();                 // a new play ends the one that runs

    // --- Where to, for steps that leave it open. Points are in the world.
    UIAgileObject& MoveFromTo(Vec3 from, Vec3 to); // puts it there at once
    UIAgileObject& ThenMoveTo(Vec3 to);
    UIAgileObject& ScaleFromTo(Vec3 from, Vec3 to);
    UIAgileObject& ScaleTo(Vec3 targetScale);
    UIAgileObject& RotateFromTo(Vec3 from, Vec3 to);
    UIAgileObject& RotateTo(Vec3 targetRotate);
    UIAgileObject& RotateToPos(Vec3 targetPos, Vec3 startOffset);

    // --- What it sets off. Each Open begins a list: the first is for this play, the next for that of its main target.
    UIAgileObject& OpenStartTrigger();
    UIAgileObject& OpenEndTrigger();
    UIAgileObject& SetTrigger(TriggerItem triggerItem);
    UIAgileObject& SetTrigger(std::string triggerAgile, Ref<Node> triggerTarget, bool isMain);

protected:
    virtual void OnComplete() { m_agileName.clear(); } // an animation has ended

    void OnDisable() override;

    std::string id; // in a window's schema
    bool fixOriginal = false; // every step starts from where the first play found it

private:
    COMPONENT(UIAgileObject, Component, FIELD(id, "id"), FIELD(fixOriginal, "fixOriginal"))
    friend class UIWindowAnimation;

    using TriggerQueue = std::deque<std::vector<TriggerItem>>;
    static constexpr size_t TweenTypes = 5;

    template <class T>
    struct Faded { // something whose opacity or colour it changes
        Ref<T> what;
        float originalAlpha;
    };

    // --- Steps
    void Interrupt();
    void PlayStep(const AgileData& step);
    void PlayQueuedSteps();
    void OnTweenOver(UITweenType type);
    void OnStepOver();
    void EndAgile();
    void TellOver();
    void JumpToEnd();
    void ReportMissing(std::string_view what) const;

    // --- Tweens
    void ResetAnimation();
    Tween& Keep(UITweenType type, Tween tween, const TweenerData& data);
    void BuildPos(const TweenerData_Pos& data);
    void BuildScale(const TweenerData_Scale& data);
    void BuildRotate(const TweenerData_Rotation& data);
    void BuildAlpha(const TweenerData_Alpha& data);
    void BuildColor(const TweenerData_Color& data);
    Vec3 GetToLocalPos(Vec3 from, Vec3 moveOffset) const;
    float AngleTo(Vec3 world) const;
    void OnTweenStart(const TweenerData& data);

    // --- What comes with them
    void PrepareClip();
    void PlayClip();
    void EndClip();
    void PlayParticle(const TweenerEffectData& effect);
    void PlayTriggers(const std::vector<std::string>& objects, const std::vector<std::string>& agiles, int count);
    void PlayTriggers(TriggerQueue UIAgileObject::* queue);
    Ref<UIAgileObject> PlayTrigger(Ref<Node> target, const std::string& agile, TriggerQueue UIAgileObject::* rest = nullptr);

    // --- Where it was
    void Prepare();
    void SaveOriginalValue();
    void ResetToOriginalValue();
    void SetAlphaValue(float alpha);
    void SetColorValue(Color color);

    static inline std::vector<UIAgileObject*> m_playingAgiles; // as they started

    AnimState m_state = AnimState::None;
    std::string m_agileName;
    const Agile* m_currentAgile = nullptr;
    const AgileData* agileData = nullptr; // the step
    std::deque<const AgileData*> m_playSequence;
    int m_play = 0; // counts the plays, so that a callback's new one is noticed
    int m_agileSubCode = 0, m_playingTweenCount = 0, m_playedTweenCount = 0;
    std::array<Tween, TweenTypes> m_tweens;
    Ref<ClipPlayer> m_animation;
    bool m_addAnimation = false;

    Completion m_finishedCallback;
    bool m_isForNextPlay = false; // it was set after the present play had begun
    Callback<int> m_animationCallback;
    Callback<int, int, UITweenType> m_tweenCallback;
    Callback<const std::string&> m_onTriggerCallback;
    TaskSource<bool> m_tcs;

    TriggerQueue m_startTriggers, m_endTriggers;
    TriggerQueue* m_openTriggers = nullptr; // that SetTrigger adds to

    Vec3 m_from;
    std::vector<Vec3> m_to;
    Vec3 m_scaleFrom, m_scaleTo, m_rotateFrom, m_rotateTo, m_rotateToPos, m_rotateOffset;
    std::array<bool, TweenTypes> m_ignored{};
    float m_timeScale = 1;
    int m_sortingOrder = 0;
    bool m_enableRepeatPlay = false;

    std::vector<Faded<SpriteRenderer>> m_renders;
    std::vector<Faded<Graphic>> m_graphics;
    std::optional<Faded<CanvasGroup>> m_canvasGroup;
    Vec3 originalLocalPos, originalScale, originalRotate;
    bool m_hasfixOriginal = false, m_colorChange = false, m_resetOriginal = false;
    float m_alphaValue = 0;
    Color m_colorValue;
};

} // namespace fernhill
