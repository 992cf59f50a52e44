/*
 * Turns values that clips set by name into the poses and pictures of a puppet's parts. A
 * registered property looks up its component on the animated node and returns false where there is
 * none. Changed leg values and a new heading both lead to Pose, which works out the whole leg
 * anew.
 */
#include "game/city/people/puppets/PuppetParts.h"

#include "engine/scene/AnimatedProperties.h"
#include "game/city/people/puppets/Role3DRenderSpace.h"

#include <numbers>

namespace fernhill {

namespace {

void CollectPoints(Node& node, std::vector<Ref<Node>>& points)
{
    for (Node* child : node.Children())
        CollectPoints(*child, points);
    if (node.Name().starts_with(Role3DRenderSpace::PointPrefix))
        points.emplace_back(node);
}

template <float RoleLeg::* Value>
void RegisterLegProperty(std::string_view name)
{
    AnimatedProperties::Register(
        name,
        [](Node& node, float& value) {
            const Ref<RoleLeg> leg = node.Get<RoleLeg>();
            if (leg)
                value = *leg.*Value;
            return bool(leg);
        },
        [](Node& node, float value) {
            const Ref<RoleLeg> leg = node.Get<RoleLeg>();
            // Clips may set the same value again and again; the leg is posed only when it differs.
            if (leg && std::exchange(*leg.*Value, value) != value)
                leg->Pose();
            return bool(leg);
        });
}

} // namespace

void RoleBonesRef::RefreshBonePoint()
{
    constexpr std::string_view Prefix = Role3DRenderSpace::PointPrefix, Suffix = Role3DRenderSpace::StaticSuffix;
    bonesRef.clear();
    staticBones.clear();
    CollectPoints(GetNode(), bonesRef);
    for (const Ref<Node>& point : bonesRef) {
        // "Point_cup_static" becomes "cup_static" here, and the item "cup" below.
        const std::string key = point->Name().substr(Prefix.size());
        if (key.ends_with(Suffix))
            staticBones.push_back(key.substr(0, key.size() - Suffix.size()));
    }
}

// A mood that comes while the back is shows is dropped, not remembered: after turning round the
// face is calm until the next mood is set.
void RoleFace::SetMood(const std::string& mood)
{
    if (!m_isAway)
        picture->SetSprite(m_name.assign(prefix).append("Head_").append(mood));
}

void RoleFace::ShowBack(bool isAway)
{
    if (std::exchange(m_isAway, isAway) == isAway)
        return;
    picture->SetSprite(m_name.assign(prefix).append(isAway ? "Head_Back" : "Head_Calm"));
    torso->SetSprite(m_name.assign(prefix).append(isAway ? "Torso_Back" : "Torso"));
}

void RoleLeg::SetHeading(Vec2 velocity)
{
    m_heading = velocity;
    Pose();
}

void RoleLeg::Pose()
{
    Node& hip = GetNode();
    const float outwards = hip.Position().x < 0 ? -spread : spread;
    // Seconds times pixels a second give pixels. With length 40, heading (30, 0), stride 0.5 and
    // no lift or spread, the shoe is (15, -40) from the hip: the leg turns by about 20.6 degrees
    // and stretches to 1.07.
    const Vec2 toShoe = m_heading * stride + Vec2{outwards, lift - length};
    shoe->SetPosition(hip.Position() + toShoe);
    hip.SetAngles({0, 0, std::atan2(toShoe.x, -toShoe.y) * 180 / std::numbers::pi_v<float>});
    hip.SetScale({1, toShoe.Length() / length, 1});
}

void RegisterPuppetProperties()
{
    RegisterLegProperty<&RoleLeg::stride>("stride");
    RegisterLegProperty<&RoleLeg::lift>("lift");
    RegisterLegProperty<&RoleLeg::spread>("spread");
    AnimatedProperties::Register("mood", [](Node& node, const std::string& mood) {
        const Ref<RoleFace> face = node.Get<RoleFace>();
        if (face)
            face->SetMood(mood);
        return bool(face);
    });
}

} // namespace fernhill
