#pragma once

#include "engine/base/Frame.h"
#include "engine/base/Random.h"
#include "engine/scene/Tween.h"

namespace fernhill::engine {

struct TweenBody;

// A component that moves things by itself from frame to frame: a clip player, an animator, a particle emitter.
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

// Everything that moves, in the order it started, stepped in the frame's Motion stage. One for the program.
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

    // Chance for pictures only, so that the game's own draws don't depend on what is shown.
    Random& Chance() { return m_chance; }

private:
    friend class Tween;
    friend struct TweenMaker;
    struct Busy;
    struct Entry {
        int setOff; // in which frame
        TweenBody* body;
        uint32_t generation;
        Mover* mover;
        Life owner;

        bool Alive() const;
    };

    // --- Storage
    TweenBody& Make(Owner owner, float seconds);
    TweenBody* Find(const Tween& tween) const;
    void SetOff(TweenBody& body); // joins the others, also when it was paused: what stood for it until then is over
    void Recycle();

    // --- Each frame
    int Now() const { return m_frame.Time().FrameCount(); }
    void Step();
    void StartNew();
    void StepEntry(size_t index);

    // --- One tween. Times are its own: from its making, with its delay. True: it is over.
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
    bool m_gaps = false; // something in m_order is over
    int m_busy = 0;      // while calls are at work, what has ended keeps its memory
    int m_jumps = 0;     // while one jumps to its end, nothing really starts
    Random m_chance;
    Subscription m_step, m_startNew;
};

} // namespace fernhill::engine
