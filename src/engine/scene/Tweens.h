#pragma once

#include "engine/base/time/Frame.h"
#include "engine/base/values/Random.h"
#include "engine/scene/Tween.h"

namespace fernhill::engine {

struct TweenBody;

// A component that animates itself each frame: a clip player, an animator, a particle emitter.
class Mover {
public:
    // One step of the Motion stage. False when it has come to rest; Tweens::Join wakes it again.
    virtual bool Move(float seconds) = 0;

protected:
    ~Mover() = default;

private:
    friend class Tweens;
    bool m_moves = false, m_woken = false;
};

// All tweens and movers, stepped in start order in the frame's Motion stage. One for the program.
//
// What is made between two frames gets the whole next frame. What is made during a frame starts in that same
// frame, before the picture, at its time 0: a movement from somewhere else never shows its target first.
class Tweens final : public Object {
public:
    explicit Tweens(Frame& frame);
    ~Tweens() override;

    static Tweens& Current();
    static Tweens* TryCurrent();

    void Join(Mover& mover, const Object& owner); // one that moves already keeps its place
    size_t Count() const;                         // running tweens and sequences, and movers
    void KillAll(bool complete = false);          // all tweens; movers belong to their components

    // A random generator for visual effects, so that the game's own draws don't depend on what is shown.
    Random& Chance() { return m_chance; }

private:
    friend class Tween;
    friend struct TweenMaker;
    struct Busy;
    struct Entry {
        int setOff; // the frame it started in
        TweenBody* body;
        uint32_t generation;
        Mover* mover;
        Life owner;

        bool Alive() const;
    };

    // --- Storage
    TweenBody& Make(Owner owner, float seconds);
    TweenBody* Find(const Tween& tween) const;
    void SetOff(TweenBody& body); // schedules it, also after a pause; its earlier entry becomes invalid
    void Recycle();

    // --- Each frame
    int Now() const { return m_frame.Time().FrameCount(); }
    void Step();
    void StartNew();
    void StepEntry(size_t index);

    // --- One tween. Times count from its creation, delay included. True: it has ended.
    bool Reach(TweenBody& body, double time);
    bool Begin(TweenBody& body);
    bool Pose(TweenBody& body, double played);
    void PlayParts(TweenBody& sequence, double to);
    void Rewind(TweenBody& body);
    void Finish(TweenBody& body);
    void End(TweenBody& body);
    void Kill(TweenBody& body, bool complete);
    template <class F>
    int KillWhere(F&& matches, bool complete);

    Frame& m_frame;
    std::vector<std::unique_ptr<TweenBody>> m_bodies; // pooled; a handle's slot is its index
    std::vector<uint32_t> m_free, m_ended;
    std::vector<Entry> m_order, m_new;
    bool m_gaps = false; // m_order has ended entries
    int m_busy = 0;      // while callbacks run, ended tweens are not recycled
    int m_jumps = 0;     // while one jumps to its end, no start callbacks run
    Random m_chance;
    Subscription m_step, m_startNew;
};

} // namespace fernhill::engine
