/*
 * Keeps one program-wide table from property names to getters and setters, so that a single float
 * of a node can be animated without knowing where it is stored. The table fills itself with the
 * node's own properties on first use, whether that is a Register or a Find. Reads and writes try
 * the ways of a name in the order of their registration until one reports that the node fits.
 */
#include "engine/scene/AnimatedProperties.h"

#include "engine/scene/RectTransform.h"

namespace fernhill::engine {

namespace {

// One number of a Vec3 that a node offers with getter and setter. Unchanged values aren't written, so a clip that holds
// still invalidates no transforms.
template <auto Getter, auto Setter, float Vec3::* Axis>
void RegisterAxis(std::string_view name)
{
    // Getter, setter and axis are template arguments, so the lambdas capture nothing and convert
    // to the plain function pointers that Get and Set are.
    AnimatedProperties::Register(
        name, [](Node& node, float& value) { return value = (node.*Getter)().*Axis, true; },
        [](Node& node, float value) {
            Vec3 all = (node.*Getter)();
            if (all.*Axis != value) {
                all.*Axis = value;
                (node.*Setter)(all);
            }
            return true;
        });
}

// Without a RectTransform both functions return false, which lets Read and Write go on to the next
// way under the same name.
template <auto Getter, auto Setter, float Vec2::* Axis>
void RegisterRect(std::string_view name)
{
    AnimatedProperties::Register(
        name,
        [](Node& node, float& value) {
            RectTransform* rect = node.Rect();
            if (rect)
                value = (rect->*Getter)().*Axis;
            return rect != nullptr;
        },
        [](Node& node, float value) {
            RectTransform* rect = node.Rect();
            if (!rect)
                return false;
            Vec2 both = (rect->*Getter)();
            if (both.*Axis != value) {
                both.*Axis = value;
                (rect->*Setter)(both);
            }
            return true;
        });
}

void RegisterNodeProperties()
{
    RegisterAxis<&Node::Position, &Node::SetPosition, &Vec3::x>("x");
    RegisterAxis<&Node::Position, &Node::SetPosition, &Vec3::y>("y");
    RegisterAxis<&Node::Position, &Node::SetPosition, &Vec3::z>("z");
    RegisterAxis<&Node::Angles, &Node::SetAngles, &Vec3::x>("angle.x");
    RegisterAxis<&Node::Angles, &Node::SetAngles, &Vec3::y>("angle.y");
    RegisterAxis<&Node::Angles, &Node::SetAngles, &Vec3::z>("angle");
    // A template argument needs one definite function, so the cast picks the SetScale that takes a
    // Vec3.
    constexpr auto setScale = static_cast<void (Node::*)(Vec3)>(&Node::SetScale);
    RegisterAxis<&Node::Scale, setScale, &Vec3::x>("scale.x");
    RegisterAxis<&Node::Scale, setScale, &Vec3::y>("scale.y");
    // Reads x alone but compares all axes, so writing 2 to a scale of (2, 3, 1) still evens it
    // out.
    AnimatedProperties::Register(
        "scale", [](Node& node, float& value) { return value = node.Scale().x, true; },
        [](Node& node, float value) {
            if (node.Scale() != Vec3::All(value))
                node.SetScale(value);
            return true;
        });
    // Tracks hold floats, so the switch is at one half: 0.5 activates the node, 0.49 deactivates
    // it.
    AnimatedProperties::Register(
        "active", [](Node& node, float& value) { return value = node.IsActive(), true; },
        [](Node& node, float value) { return node.SetActive(value >= 0.5f), true; });

    RegisterRect<&RectTransform::SizeDelta, &RectTransform::SetSizeDelta, &Vec2::x>("size.x");
    RegisterRect<&RectTransform::SizeDelta, &RectTransform::SetSizeDelta, &Vec2::y>("size.y");
    RegisterRect<&RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition, &Vec2::x>("anchored.x");
    RegisterRect<&RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition, &Vec2::y>("anchored.y");
}

using Properties = std::map<std::string, AnimatedProperty, std::less<>>;

Properties& All()
{
    // Local to the function, so the map exists for whoever asks first, even while other files'
    // static variables are being initialised.
    static Properties properties;
    static bool filled = false;
    if (!filled) {
        filled = true; // first, since registering comes back here
        RegisterNodeProperties();
    }
    return properties;
}

// Creates the entry if it is missing. A std::map doesn't move its elements, so pointers handed out
// by Find outlast later registrations. All() has added the built-in ways by then, so they come
// before others of the same name.
AnimatedProperty& Named(std::string_view name)
{
    return All().try_emplace(std::string(name)).first->second;
}

} // namespace

bool AnimatedProperty::Read(Node& node, float& value) const
{
    // Stops at the first way that returns true. False also when the name has only ways that take a
    // string.
    return std::any_of(m_ways.begin(), m_ways.end(), [&](const Way& way) { return way.get(node, value); });
}

bool AnimatedProperty::Write(Node& node, float value) const
{
    return std::any_of(m_ways.begin(), m_ways.end(), [&](const Way& way) { return way.set(node, value); });
}

bool AnimatedProperty::Write(Node& node, const std::string& name) const
{
    return std::any_of(m_nameWays.begin(), m_nameWays.end(), [&](SetName set) { return set(node, name); });
}

void AnimatedProperties::Register(std::string_view name, AnimatedProperty::Get get, AnimatedProperty::Set set)
{
    Named(name).m_ways.push_back({get, set});
}

void AnimatedProperties::Register(std::string_view name, AnimatedProperty::SetName set)
{
    Named(name).m_nameWays.push_back(set);
}

const AnimatedProperty* AnimatedProperties::Find(std::string_view name)
{
    // Looks up without creating, unlike Named, so asking for an unknown name leaves no empty entry
    // behind.
    const auto found = All().find(name);
    return found == All().end() ? nullptr : &found->second;
}

} // namespace fernhill::engine
