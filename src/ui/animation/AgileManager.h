#pragma once

#include "engine/scene/Camera.h"
#include "ui/animation/UIAgileObject.h"

namespace fernhill {

// Marks the cameras whose points flights may start from and lead to.
class AgileWorkingCamera final : public Component {
    COMPONENT(AgileWorkingCamera, Component)
};

enum class AgileMode1Type : int32_t { None, Image, Object };

// Plays named animations: on a node, on a copy of it, or on something that flies over the whole screen.
//
//     AgileManager::Mode1("StarFly")->Image("Icon_Star").MoveFromTo(star, counter).Delay(0.06f * i)
//         .OnAllComplete([lock = std::move(lock)] {}).Play();
//
// Setters may come in any order, but a mode's own before those of BaseMode. The builder needn't be kept. Positions are
// in world space.
class AgileManager {
public:
    enum class AgileOrder : int32_t { Low, Middle, Top, Max }; // bands of sorting orders; Max = their number
    enum class OriginalType : int32_t { None, Open, Close };
    struct TimeAction {
        double execTime = 0;
        Callback<Ref<Node>> action;
        std::function<bool()> condition; // waits until it is true; none = always
        Ref<Node> obj;
    };

    class BaseMode;
    class Mode1Agile; // a flying sprite or node
    class Mode2Agile; // on the target
    class Mode3Agile; // on a copy of the target, which is hidden meanwhile
    class Mode4Agile; // several flights as one; see AgileGroups.h
    class ModeGroup;
    class Mode1Group;
    class Mode2Group;

    static std::shared_ptr<Mode1Agile> Mode1(std::string agile);
    static std::shared_ptr<Mode2Agile> Mode2(std::string agile, Ref<Node> target);

    // Loads the tables and prepares the layer on which things fly: the scene has an "Agile" with its "AgileCamera".
    static Task<> Init();
    static void Update();

    static bool IsPlaying() { return UIAgileObject::GetPlayingAgileCount() > 0; }
    static void FinishAll(); // all that moves or waits to move arrives at once, and tells it
    static void StopAll();   // drops the callbacks of those that haven't started
    static void AddTimeAction(TimeAction action) { m_agileTimeActions.push_back(std::move(action)); }

    // A flight that starts soon after another is drawn above it.
    static int GetDefaultAgileOrder(AgileOrder band);

    static inline const Vec3 defaultPos{-999, -999, -999}; // means "not set"
    static inline const Vec3 defaultScale{100, 100, 1};    // of flying nodes: design pixels
    static inline Ref<Camera> agileCamera;

    // --- Nobody uses these yet: for motions of a copy, or of several things that belong together.
    static std::shared_ptr<Mode4Agile> Mode4(std::string_view complex);
    static std::shared_ptr<Mode1Group> Mode1s(std::string agile, int count);
    static std::shared_ptr<Mode2Group> Mode2s(std::string agile, std::vector<Ref<Node>> targets);
    static void PreloadAgileObjects(); // fills the pool of flight nodes
    static std::shared_ptr<Mode3Agile> Mode3(std::string agile, Ref<Node> target);

private:
    static bool IsDue(const TimeAction& action);

    static inline Ref<Node> m_agileGamePanel;
    static inline std::vector<std::shared_ptr<BaseMode>> m_list; // waiting for their delay
    static inline std::vector<TimeAction> m_agileTimeActions;
    static inline std::array<int, size_t(AgileOrder::Max)> m_orders{};
    static inline double m_lastOrderChangeTime = -HUGE_VAL;
};

// The settings that all modes share.
class AgileManager::BaseMode : public std::enable_shared_from_this<BaseMode> {
public:
    virtual ~BaseMode();

    // --- The way, for animations that leave it open
    BaseMode& MoveFromTo(Vec3 from, Vec3 to);
    BaseMode& ThenMoveTo(Vec3 to);
    BaseMode& MoveTo(Vec2 to);                        // from the world's origin, unless there is a start
    BaseMode& MoveFromToByScreen(Vec2 from, Vec2 to); // pixels
    BaseMode& ScaleTo(Vec3 scale);
    BaseMode& RotateTo(Vec3 angles);
    BaseMode& RotateFromTo(Vec3 from, Vec3 to);

    // --- How it plays
    BaseMode& Delay(float seconds); // from when the builder was made, not from Play
    BaseMode& Sound(std::string sound);
    BaseMode& SetTimeScale(float timeScale); // 2 = twice as long
    BaseMode& Depth(int sortingOrder);
    BaseMode& Ignore(bool pos, bool scale, bool alpha, bool rotation, bool color);
    BaseMode& AutoOriginal(); // restores the target afterwards
    BaseMode& BanOriginal();  // never restores it
    BaseMode& EnableRepeat(); // stops the target's running animation

    // --- What it sets off; see UIAgileObject
    BaseMode& OpenStartTrigger() { return OpenTrigger(m_orders.startTriggers, "OpenStartTrigger"); }
    BaseMode& OpenEndTrigger() { return OpenTrigger(m_orders.endTriggers, "OpenEndTrigger"); }
    BaseMode& SetTriggers(std::string agile, Ref<Node> target, bool isMain = false);

    // --- Who is told
    BaseMode& OnStart(Callback<Ref<Node>> callback); // before the flying node is set up
    BaseMode& OnAllComplete(Completion callback);
    BaseMode& OnSubItemComplete(Callback<int> callback); // the first step that ends; its number from 1
    BaseMode& OnSubItemComplete(Callback<int, Ref<Node>> callback);
    BaseMode& TimeAction(float time, Callback<Ref<Node>> action, std::function<bool()> execCondition = {});

    void Play();
    float GetDuration() const; // with the delay

    // Kinds of flying node: the templates of the flight layer.
    static Ref<UIAgileObject> Get(AgileMode1Type type);

    // --- Nobody uses these yet: for flights that turn or grow, wait in the air, go on as others, or tell of each part.
    BaseMode& RotateToPosition(Vec3 target, Vec3 startOffset = {});
    double GetStartTime() const { return m_startTime; }
    float GetDelay() const { return m_delay; }
    BaseMode& HangOn();
    BaseMode& ThenMoveToByScreen(Vec2 to);
    BaseMode& ScaleFromTo(Vec3 from, Vec3 to);
    BaseMode& OnTriggerComplete(Callback<const std::string&> callback);
    BaseMode& OnTweenComplete(Callback<int, int, UITweenType> callback);
    Task<bool> WaitComplete(); // plays it
    // Another animation for the same object: held, it can go on from its completion.
    bool IsHangOn() const { return m_hangOn; }
    BaseMode& GoOn(std::string nextAgile);

protected:
    using TriggerLists = std::vector<std::vector<UIAgileObject::TriggerItem>>;

    struct Orders { // the settings that GoOn resets
        std::optional<Vec3> from;
        std::vector<Vec3> to;
        std::optional<Vec3> scaleFrom, scaleTo, rotateFrom, rotateTo, rotateToPos;
        Vec3 rotateStartOffset;
        std::string sound;
        float timeScale = 1;
        std::array<bool, 5> ignore{};
        bool enableRepeat = false;
        OriginalType resetOriginal = OriginalType::None;
        int sortingOrder = 1;
        TriggerLists startTriggers, endTriggers;
        TriggerLists* openTriggers = nullptr;
        std::vector<AgileManager::TimeAction> timeActions;
        Callback<Ref<Node>> onStart;
        Completion onAll;
        Callback<int> onSingle;
        Callback<int, Ref<Node>> onSingle1;
        Callback<const std::string&> onTrigger;
        Callback<int, int, UITweenType> onTween;
    };

    explicit BaseMode(std::string agile);

    virtual Ref<UIAgileObject> GetAgile() = 0;               // the object to play on; may be null
    virtual void Prepare(UIAgileObject&) {}                  // runs after all settings are applied
    virtual Vec3 ToLayer(Vec3 world) const { return world; } // converts to the space it plays in
    virtual void OnWait() {}                                 // runs when it has a delay
    virtual void OnOver() { Tell(); }
    void Tell();
    void PlayAgile();
    void PlayAfterDelay();

    std::string m_agileName;
    Ref<UIAgileObject> m_agileObj;
    Orders m_orders;
    bool m_hangOn = false;
    bool m_isStarting = false; // OnStart is running

private:
    friend class AgileManager;
    friend class Mode1Agile; // starts attached flights
    BaseMode& OpenTrigger(TriggerLists& lists, std::string_view operation);
    void SetWay(std::optional<Vec3> from, Vec3 to, std::string_view operation);
    void Configure(UIAgileObject& object);
    void CheckTimeActions() const;

    double m_startTime;
    float m_delay = 0;
    bool m_hasWaited = false;
    bool m_goesOn = false;
    bool m_isPlaying = false; // false once a newer play replaces it; its callbacks are dropped
};

class AgileManager::Mode1Agile : public BaseMode {
public:
    explicit Mode1Agile(std::string agile) : BaseMode(std::move(agile)) {}

    // --- What flies: one of these
    Mode1Agile& Image(std::string sprite, Vec2 scale = {}); // 0 = its design size
    Mode1Agile& Object(Ref<Node> object = {});              // destroyed or pooled on arrival

    // --- Where it starts
    Mode1Agile& SetStartPos(Vec3 world);
    Mode1Agile& SetStartScale(Vec3 scale);

    Ref<Node> GetTrans() const;
    static Ref<Camera> GetWorkingCamera(Vec3 world); // the first marked camera that sees the point

    // --- Nobody uses these yet: for flights that change on their way, carry others, or lie below a window.
    Mode1Agile& ChangeAgile(std::string agile);
    Mode1Agile& SetStartLocalPos(Vec3 offset);
    Mode1Agile& SetStartRotate(Vec3 angles);
    Mode1Agile& Order(AgileOrder band);
    using BaseMode::Depth;
    Mode1Agile& Depth(Ref<Node> parent, int sortingOrder); // flies below that node
    // Others that ride along: on this one, or on the first of the stage before theirs
    Mode1Agile& Merge(std::shared_ptr<Mode1Agile> rider); // attaches a flight as a new stage
    Mode1Agile& Merge(std::string agile, std::string sprite = {}, Vec2 size = {});
    Mode1Agile& MergeBrother(std::shared_ptr<Mode1Agile> rider); // attaches a flight to the current stage
    Mode1Agile& MergeBrother(std::string agile, std::string sprite = {}, Vec2 size = {});

protected:
    Ref<UIAgileObject> GetAgile() override;
    void Prepare(UIAgileObject& carrier) override;
    Vec3 ToLayer(Vec3 world) const override;
    void OnWait() override; // hides the carried node during the delay
    void OnOver() override;

    std::vector<std::vector<std::shared_ptr<Mode1Agile>>> m_mergeItems;

private:
    void Show(Node& carrier);
    void Carry(Node& carrier);
    void PlayRiders(Node& carrier);
    void Release();

    AgileMode1Type m_mode1Type = AgileMode1Type::None;
    std::string m_image;
    Vec2 m_scale;
    Ref<Node> m_obj, m_parent, m_anchor;
    int m_objLayer = 0; // the carried node's original layer
    AgileOrder m_order = AgileOrder::Low;
    std::optional<Vec3> m_startWorldPos, m_startLocalPos, m_startRotate, m_startScale;
};

class AgileManager::Mode2Agile : public BaseMode {
public:
    Mode2Agile(std::string agile, Ref<Node> target) : BaseMode(std::move(agile)), m_target(target) {}

    // --- Nobody uses this yet: for flights whose target moves away.
    Mode2Agile& ChangeTarget(Ref<Node> target); // only in the callback of OnStart

protected:
    Ref<UIAgileObject> GetAgile() override;
    void Prepare(UIAgileObject& object) override;

    Ref<Node> m_target;
};

class AgileManager::Mode3Agile final : public BaseMode {
public:
    Mode3Agile(std::string agile, Ref<Node> target) : BaseMode(std::move(agile)), m_target(target) {}

private:
    Ref<UIAgileObject> GetAgile() override;
    void OnOver() override;

    Ref<Node> m_target, m_cloneTarget;
};

} // namespace fernhill
