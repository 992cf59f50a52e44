#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/base/records/MathFields.h"
#include "engine/base/records/Record.h"
#include "engine/scene/Component.h"
#include "engine/scene/Tweens.h"

#include <memory>

namespace fernhill::engine {

struct ParticleBurst {
    float time = 0; // after each start
    Vec2 count{10, 10};
    int times = 1;
    float every = 0.1f; // seconds between the times
};
RECORD(ParticleBurst, time, count, times, every)

struct ParticleTint {
    float time = 0; // share of the life
    Color color;
};
RECORD(ParticleTint, time, color)

enum class ParticleShape { Point, Circle, Box, Line };
ENUM_NAMES(ParticleShape, Point, Circle, Box, Line)

// How particles are born and live. Two numbers are a range to draw from: [0.5, 1], or one number for both.
// Lengths are the node's units, where a sprite measures its pixels / 100.
struct ParticlePlan {
    std::string name;

    // --- When
    float duration = 1; // of emitting, once or again and again
    bool loops = false;
    float rate = 10;       // a second
    float ratePerUnit = 0; // per unit of distance that the emitter moves
    std::vector<ParticleBurst> bursts;
    int most = 500; // alive at one time

    // --- Emission shape and start values
    ParticleShape shape = ParticleShape::Point;
    Vec2 size;                                              // of the shape: radius, width and height, or length
    bool onEdge = false;                                    // of a circle or box
    float direction = 90;                                   // degrees, 0 = right; from a circle they fly outwards
    float spread = 0;                                       // degrees around it
    Vec2 speed{1, 1}, life{1, 1}, scale{1, 1}, angle, spin; // scale: width; spin: degrees a second
    std::vector<Color> colors;                              // each particle picks one
    bool world = false;                                     // once born, they don't follow the node

    // --- Over their lifetime
    Vec2 gravity;
    float drag = 0;                                     // share of the speed that is lost in a second
    std::vector<CurveKey> scaleOverLife, alphaOverLife; // factors over the share of the life
    std::vector<ParticleTint> colorOverLife;
    bool pointsAhead = false; // rotated along its velocity

    // --- Rendering
    std::vector<std::string> frames; // sprites
    float framesPerSecond = 0;       // 0: each shows one of them
    std::string material;            // empty = plain
    float trail = 0;                 // seconds that the ribbon behind each one lasts
    float trailWidth = 0.5f;         // share of the particle's width
};
RECORD(ParticlePlan, name, duration, loops, rate, ratePerUnit, bursts, most, shape, size, onEdge, direction, spread,
       speed, life, scale, angle, spin, colors, world, gravity, drag, scaleOverLife, alphaOverLife, colorOverLife,
       pointsAhead, frames, framesPerSecond, material, trail, trailWidth)

// A particle emitter, described by a ParticlePlan and drawn by the draw room. Emitters on child
// nodes are part of the effect and follow Play, Stop and the like. Switching the node off ends and clears it.
class Particles final : public Component, private Mover {
public:
    static constexpr int TrailPoints = 12;
    Particles() { m_visible = Visible::Particles; }

    struct Particle {
        Vec3 position, velocity;                                // in Space()
        float age = 0, life = 1, size = 1, angle = 0, spin = 0; // size: width now
        Color color;                                            // now
        int frame = 0;                                          // in the plan's frames
        float firstSize = 1;
        Color firstColor;
        int firstFrame = 0;
    };

    void SetPlan(std::shared_ptr<const ParticlePlan> plan);
    const std::shared_ptr<const ParticlePlan>& Plan() const { return m_plan; }

    void Play(bool withChildren = true);
    void Stop(bool clear = false, bool withChildren = true); // without clear: no new ones, the old ones end
    void Clear(bool withChildren = true);
    void Simulate(float seconds); // runs ahead, then holds until Play
    bool IsPlaying() const;       // still emits or still has particles
    bool IsAlive(bool withChildren = true) const;
    void WhenOver(Completion done); // completes when IsAlive becomes false, for any reason
    float Duration() const { return m_duration; }
    void SetDuration(float seconds) { m_duration = seconds; }
    void SetLife(float seconds) { m_life = {seconds, seconds}; } // of each particle from now on
    bool Loops() const { return m_loops; }
    bool PlaysOnEnable() const { return m_playsOnEnable; }

    // --- For drawing: oldest first
    const std::vector<Particle>& Living() const { return m_living; }
    Matrix Space() const;                               // from the particles' places to the world
    std::span<const Vec3> Trail(size_t particle) const; // newest first, in TrailSpace(); empty without trails
    const Matrix& TrailSpace() const { return m_space; }

private:
    COMPONENT(Particles, Component, FIELD(m_planName, "plan"), FIELD(m_color, "color"),
              FIELD(m_playsOnEnable, "playsOnEnable"))

    bool Move(float seconds) override;
    void OnFieldsRead() override;
    void OnEnable() override;
    void OnDisable() override;

    template <class F>
    bool Any(bool withChildren, F&& use);
    void Start();
    void Settle();
    void Advance(float seconds);
    void Emit(float seconds);
    void Bear(const Matrix& toSpace, Vec3 way, float seconds);
    void Age(float seconds);
    void Look(Particle& particle) const;
    void DrawTrails(float seconds);

    std::string m_planName;
    Color m_color; // tints those of the plan
    bool m_playsOnEnable = true;
    std::shared_ptr<const ParticlePlan> m_plan;
    float m_duration = 0;
    Vec2 m_life;
    bool m_loops = false;

    bool m_emits = false, m_holds = false;
    float m_time = 0, m_told = -1; // since the start of this loop; bursts up to m_told have fired
    float m_due = 0;               // particles, by rate
    float m_turn = 0;              // degrees; the last particle's angle on the circle
    Matrix m_space;                // of particles that don't follow the node, and of trails
    Vec3 m_last;                   // the emitter's place in it
    std::vector<Particle> m_living;
    std::vector<Vec3> m_trails; // TrailPoints for each
    float m_trailDue = 0;
    std::vector<Completion> m_waiting;
};

} // namespace fernhill::engine
