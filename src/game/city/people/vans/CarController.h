#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/Animator.h"
#include "game/city/people/puppets/Film.h"

namespace fernhill {

// A van or a boat on the map: shows what a render space films of its model, sorts it and turns its wheels.
class CarController final : public Component {
public:
    enum Direction { Right = 1, Left, Down, Up }; // on the screen

    CarController() : Component(LateUpdates) {}

    // "MapRole_" + name on the map, switched off, with that render space; none when there is no such template.
    static Ref<Node> Load(const std::string& name, int index);
    static void DestroyRenderSpace(); // those of all cars

    void InitRenderSpace(int index); // before its first frame; cars of the same index share one
    void SetDir3D(int dir);
    void SetClipVisible(bool b);

private:
    COMPONENT(CarController, Component, model, renderTextureSize, sprite, depthOffset, paint)

    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroy() override { m_film.Release(); }

    std::string model; // the template of its render space
    Vec2 renderTextureSize;
    Ref<SpriteRenderer> sprite;
    int depthOffset = 0;
    Color paint; // of the model's parts that are named "Paint"

    static inline std::map<int, Ref<Node>> renderSpaceList;

    Film m_film;
    Ref<Node> renderSpace;
    Ref<Camera> renderSpaceCamera;
    Ref<Animator> _runAnimator, _animator3D; // the wheels; the view from the side, the front or behind
    Vec2 _lastPosition;
    int activeRenderSpace = 0; // counts the frames of the delayed start
};

} // namespace fernhill
