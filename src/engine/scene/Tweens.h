#pragma once

#include "engine/base/Frame.h"
#include "engine/scene/Tween.h"

namespace fernhill::engine {

// A component that moves things by itself from frame to frame: a clip player, an animator, a particle emitter.
class Mover {
public:
    // One step of the Motion stage. False when it has come to rest; Tweens::Join wakes it again.
    virtual bool Move(float seconds) = 0;

protected:
    ~Mover() = default;

private:
    friend class Tweens;
    bool m_moves = false;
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

    void Join(Mover& mover, const Object& owner); // does nothing for one that moves already
    size_t Count() const;                         // of running tweens, sequences and movers
    void KillAll(bool complete = false);          // all tweens; movers belong to their components

    // Chance for pictures only, so that the game's own draws don't depend on what is shown.
    Random& Chance() { return m_random; }

private:
    friend class Tween;
    friend class Sequence;
    struct Body;
    struct Busy;
    struct Entry {
        Body* body;
        uint32_t generation;
        Mover* mover;
        Life owner;
    };

    Body& Make(Owner owner, float seconds);
    Body* Find(const Tween& tween) const;
    void Enter(Body& body);

    void Step();
    void StartNew();
    void StepEntry(size_t index);

    void Advance(Body& body, float seconds);
    void Reach(Body& body, double time);
    bool Begin(Body& body, bool announce);
    bool Pose(Body& body, double played);
    void PlayInner(Body& sequence, double to);
    void Finish(Body& body);
    void End(Body& body);
    void Kill(Body& body, bool complete);
    int KillAllOf(const Object& targetOrId, bool complete);
    void Recycle();

    Frame& m_frame;
    std::vector<std::unique_ptr<Body>> m_bodies; // pooled; a handle's slot is its index
    std::vector<uint32_t> m_free, m_ended;
    std::vector<Entry> m_order;
    size_t m_stepped = 0;                        // entries from here on haven't started yet
    int m_busy = 0;                              // bodies stay while any call works on them
    Random m_random;
    Subscription m_step, m_startNew;
};

} // namespace fernhill::engine
