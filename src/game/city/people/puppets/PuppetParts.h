#pragma once

#include "engine/draw/Painter.h"
#include "framework/Engine.h"

namespace fernhill {

// On a render space's "Role" node: the points of the puppet to which things are attached.
class RoleBonesRef final : public Component {
public:
    void RefreshBonePoint(); // lists the nodes below it whose names begin with "Point_"

    std::vector<Ref<Node>> bonesRef;
    std::vector<std::string> staticBones; // items that have a second point, "Point_NAME_static"

private:
    COMPONENT(RoleBonesRef, Component, bonesRef, staticBones)
};

// On a puppet's head: lets clips that all puppets share choose its face, by the property "mood". Who walks away from
// the viewer shows the back instead.
class RoleFace final : public Component {
public:
    void SetMood(const std::string& mood);
    void ShowBack(bool isAway);

private:
    COMPONENT(RoleFace, Component, picture, torso, prefix)

    Ref<SpriteRenderer> picture, torso;
    std::string prefix; // of its pictures' names
    std::string m_name; // reused: clips set the mood in every frame
    bool m_isAway = false;
};

// On a puppet's hip: places the shoe and stretches the leg to it. The stride runs along the direction of the walk, so
// a shoe that is down stays on its spot of the ground wherever the puppet is going.
class RoleLeg final : public Component {
public:
    void SetHeading(Vec2 velocity); // in the puppet's own pixels a second, at speed 1
    void Pose();

    // What clips move: seconds of walking ahead, pixels up, pixels outwards.
    float stride = 0, lift = 0, spread = 0;

private:
    COMPONENT(RoleLeg, Component, shoe, length)

    Ref<Node> shoe;   // a sibling
    float length = 1; // from the hip down to the shoe
    Vec2 m_heading;
};

// Makes "mood", "stride", "lift" and "spread" known to clips.
void RegisterPuppetProperties();

} // namespace fernhill
