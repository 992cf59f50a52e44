#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Tween.h"

namespace fernhill::engine {

// Small pictures that are born, move, fade and die; described by a table, drawn by the draw room.
class Particles final : public Component {
public:
    struct Particle {
        Vec3 position, velocity;
        float age = 0, life = 1, size = 1, angle = 0, spin = 0;
        Color color;
        int frame = 0;
    };

    void Play(bool withChildren = true);
    void Stop(bool clear = false, bool withChildren = true); // without clear: no new ones, the old ones end
    void Clear(bool withChildren = true);
    void Simulate(float seconds);                            // runs ahead, then holds
    bool IsPlaying() const;                                  // still emits or still has particles
    bool IsAlive(bool withChildren = true) const;
    float Duration() const;
    bool Loops() const;
    void SetLoops(bool loops);
    bool PlaysOnEnable() const;
    const std::vector<Particle>& Living() const;
};

} // namespace fernhill::engine
