#pragma once

#include "engine/base/tasks/Task.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Tween.h"
#include "ui/animation/Agile.h"

#include <deque>

namespace fernhill {

// The kinds of tween, in the order they start.
enum class UITweenType : int32_t { Pos, Scale, Alpha, Rotate, Color };

// Plays named animations on its node, step by step:
//
//     card.GetOrAdd<UIAgileObject>().OnAllComplete([lock = std::move(lock)] {}).Play("CardShow");
//
// Each completion runs exactly once: at the end, when the object is stopped, deactivated or destroyed, and when the
// animation doesn't exist. An animation that only loops completes at once.
class UIAgileObject : public Component {
public:
    enum class AnimState : int32_t { None, Played, Playing, Prepare, Looping, Stoped };
    struct TriggerItem { // an animation that this one triggers
        std::string Agile;
        Ref<Node> TriggerTarget;
        bool IsMain = false; // inherits the remaining trigger lists
    };

    UIAgileObject() = default;
    ~UIAgileObject() override;

    // --- Playing
    void Play(std::string_view agileName); // nothing happens while another one plays, unless EnableRepeat
    void Stop();                           // jumps to the end
    AnimState State() const { return m_state; }

    static int GetPlayingAgileCount() { return int(m_playingAgiles.size()); }
    static void StopAll();

    // --- Who is told
    UIAgileObject& OnAllComplete(Completion finished); // replaces the previous completion
    void ClearCompleteCallback() { m_orders.finished.Drop(); }
    UIAgileObject& OnSubItemComplete(Callback<int> step); // the first step that ends; its number from 1
    UIAgileObject& OnTweenComplete(Callback<int, int, UITweenType> tween); // step, how many have ended, which kind
    UIAgileObject& OnTriggerComplete(Callback<const std::string&> agile);  // a triggered animation has ended

    // --- How it plays
    void Ignore(bool pos, bool scale, bool alpha, bool rotation, bool color); // in the first step of the next play
    UIAgileObject& SetTimeScale(float timeScale);                             // 2 = twice as long
    UIAgileObject& PlayingDepth(int depth); // the order around which effects are sorted
    UIAgileObject& ResetOriginal();         // restores position and alpha afterwards
    UIAgileObject& EnableRepeat();          // a new play ends the one that runs

    // --- Where to, for steps that leave it open. Points are in the world.
    UIAgileObject& MoveFromTo(Vec3 from, Vec3 to); // moves it to `from` at once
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

    // --- Nobody uses these yet: for tasks that wait for a motion, and panels that watch one.
    int PlayingAnimCount() const { return m_playingTweenCount; } // the step's finite tweens
    int PlayedAnimCount() const { return m_playedTweenCount; }   // those that have ended
    Task<bool> WaitComplete();
    void Print() const;

protected:
    virtual void OnComplete() {} // an animation is over

    void OnDisable() override;

    std::string id;           // in a window's schema
    bool fixOriginal = false; // every step starts from the place where the first play found it

private:
    COMPONENT(UIAgileObject, Component, FIELD(id, "id"), FIELD(fixOriginal, "fixOriginal"))
    friend class UIWindowAnimation;

    static constexpr std::string_view DebugTag = "UIAgileObject";
    static constexpr size_t TweenTypes = 5;
    using TriggerQueue = std::deque<std::vector<TriggerItem>>;

    struct Orders { // the caller's settings for one play
        Completion finished;
        Callback<int> step;
        Callback<int, int, UITweenType> tween;
        TriggerQueue startTriggers, endTriggers;
        std::vector<Vec3> to;
    };
    template <class T>
    struct Faded { // a target of alpha or colour tweens
        Ref<T> what;
        float alpha; // the original value
    };

    // --- Steps
    bool IsBusy() const { return m_agileSubCode > 0 && m_state != AnimState::Looping; }
    void Interrupt();
    void PlayNextSteps();
    void PlayStep(const AgileData& step);
    void OnTweenOver(int step, UITweenType type);
    void OnStepOver();
    void GoOn();
    void EndAgile();
    void TellOver();
    void JumpToEnd();

    // --- What a step consists of
    void StartTweens();
    void StartPos(const TweenerData_Pos& data);
    void StartScale(const TweenerData_Scale& data);
    void StartRotate(const TweenerData_Rotation& data);
    void StartAlpha(const TweenerData_Alpha& data);
    void StartColor(const TweenerData_Color& data);
    Tween& Keep(UITweenType type, Tween tween, const TweenerData& data);
    Vec3 ToParent(Vec3 world) const;
    Vec3 GetToLocalPos(Vec3 from, Vec3 moveOffset) const;
    void TurnOnCircle(Vec3 centre, Vec3 from);
    float AngleTo(Vec3 world) const;

    void FindClip();
    void PlayClip();
    void EndClip();
    void PlayParticle(const TweenerEffectData& effect);
    void PlayTriggers(const std::vector<std::string>& objects, const std::vector<std::string>& agiles, int count);
    void PlayTriggers(TriggerQueue Orders::* when);
    UIAgileObject* PrepareTrigger(Ref<Node> target, const std::string& agile) const;

    // --- How it was before
    void SaveOriginalValue();
    void FindFaded();
    void ResetPlace();
    void ResetToOriginalValue(); // only after ResetOriginal
    void SetAlphaValue(float alpha);
    void SetColorValue(Color color);

    static inline std::vector<UIAgileObject*> m_playingAgiles; // in starting order

    AnimState m_state = AnimState::None;
    std::string m_agileName;
    std::shared_ptr<const AgileTables> m_tables; // keeps agileData alive
    const AgileData* agileData = nullptr;        // the step
    std::deque<const AgileData*> m_playSequence; // those after it
    int m_play = 0;                              // play counter: detects a play started by a callback
    int m_step = 0;                              // step counter: ignores callbacks of a finished step
    int m_agileSubCode = 0, m_playingTweenCount = 0, m_playedTweenCount = 0;
    std::array<Tween, TweenTypes> m_tweens;
    Ref<ClipPlayer> m_animation;
    bool m_addAnimation = false;

    Orders m_orders;
    bool m_isForNextPlay = false; // the settings were made during another play
    Callback<const std::string&> m_onTriggerCallback;
    std::optional<TaskSource<bool>> m_tcs;
    TriggerQueue* m_openTriggers = nullptr; // SetTrigger adds to it

    Vec3 m_from, m_scaleFrom, m_scaleTo, m_rotateFrom, m_rotateTo, m_rotateToPos, m_rotateOffset;
    std::array<bool, TweenTypes> m_ignored{};
    float m_timeScale = 1;
    int m_sortingOrder = 0;
    bool m_enableRepeatPlay = false;

    std::vector<Faded<SpriteRenderer>> m_renders;
    std::vector<Faded<Graphic>> m_graphics;
    std::optional<Faded<CanvasGroup>> m_canvasGroup;
    Vec3 originalLocalPos, originalScale, originalRotate;
    Vec2 m_originalAnchored;
    bool m_hasOriginal = false, m_colorChange = false;
    bool m_resetOriginal = false, m_resetNext = false; // next: set during a play, perhaps for the following one
    float m_alphaValue = 0;
    Color m_colorValue;
};

} // namespace fernhill
