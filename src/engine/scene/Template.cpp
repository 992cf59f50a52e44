/*
 * Turns a parsed tree of values into live nodes. Make walks the tree recursively, sets each node's
 * own members and attaches its components, whose values it only notes for later. Build then runs
 * Fill over those notes, tells the root that its fields are read and puts it in its place. A
 * mistake found by Make or Fill throws before that last step, so a half-built tree never gets into
 * the scene.
 */
#include "engine/scene/Template.h"

#include "engine/scene/RectTransform.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

// Builds one tree without a parent. References may point anywhere in it, so all nodes and components are created before
// any field is read.
class NodeTemplate::Builder {
public:
    static Node& Build(const Value& tree, World& world, Node* parent)
    {
        Builder builder;
        // Owned here until PutInto has returned, so that an exception on the way deletes the root.
        // Only then does release give up the ownership.
        std::unique_ptr<Node> root(new Node(world, tree["name"].AsText()));
        builder.Make(tree, *root);
        for (const Unfilled& unfilled : builder.m_unfilled)
            builder.Fill(*unfilled.component, *unfilled.fields);
        root->TellFieldsRead();
        root->PutInto(parent, parent ? nullptr : &world.MainScene());
        return *root.release();
    }

private:
    // A component that waits for its fields. The pointer leads into the tree given to Build, which
    // outlives the builder.
    struct Unfilled {
        Component* component;
        const Value* fields;
    };

    void Make(const Value& json, Node& node);
    void MakeRect(const Value& json, Node& node);
    void MakeComponent(const Value& json, Node& node);
    void Fill(Component& component, const Value& fields);

    template <class T>
    void Read(const Value& json, T& value, const Node& node, const std::string& member)
    {
        if (!ReadValue(json, value))
            Fail(node, "\"" + member + "\" can't be " + json.ToJson());
    }

    [[noreturn]] static void Fail(const Node& node, const std::string& what)
    {
        // The tree isn't below its parent yet, so the path begins at the template's own root: a
        // mistake in \"Label\" below \"Sign\" is reported for Sign/Label.
        std::string path = node.Name();
        for (const Node* above = node.m_parent; above; above = above->m_parent)
            path = above->Name() + "/" + path;
        throw GameError("Template " + path + ": " + what);
    }

    std::vector<Unfilled> m_unfilled;
};

void NodeTemplate::Builder::Make(const Value& json, Node& node)
{
    // The name was given to the node when the caller created it, which is why the loop below skips
    // that member.
    if (!json.IsObject() || node.m_name.empty())
        Fail(node, "a node needs a name");
    for (const auto& [member, value] : json.Members()) {
        if (member == "name")
            continue;
        if (member == "active")
            Read(value, node.m_active, node, member);
        else if (member == "layer")
            value.IsNumber() ? node.SetLayer(value.AsInt()) : node.SetLayer(value.AsText());
        else if (member == "tag")
            Read(value, node.m_tag, node, member);
        else if (member == "position")
            Read(value, node.m_position, node, member);
        else if (member == "angles")
            Read(value, node.m_angles, node, member);
        else if (member == "scale")
            Read(value, node.m_scale, node, member);
        else if (member == "rect")
            MakeRect(value, node);
        else if (member != "components" && member != "children")
            Fail(node, "a node has no \"" + member + "\"");
    }
    // Comes after the loop, so that the node's own members and rectangle are set before a
    // component is attached, whatever their order in the data.
    for (const Value& component : json["components"].Items())
        MakeComponent(component, node);
    node.m_children.Reserve(json["children"].Size());
    // The child is added before its members are read, so that Fail can name the path down to it.
    for (const Value& child : json["children"].Items())
        Make(child, node.AddChild(child["name"].AsText()));
}

void NodeTemplate::Builder::MakeRect(const Value& json, Node& node)
{
    // The values go straight into the fields, not through the setters, which would measure against
    // parents that have no final size yet.
    auto& rect = node.Add<RectTransform>();
    for (const auto& [member, value] : json.Members()) {
        if (member == "anchors") {
            // Here width and height hold the far corner, not an extent: [0.5, 0, 1, 1] gives the
            // anchors (0.5, 0) and (1, 1).
            Box anchors; // least x, least y, greatest x, greatest y
            Read(value, anchors, node, member);
            rect.m_anchorMin = {anchors.x, anchors.y};
            rect.m_anchorMax = {anchors.width, anchors.height};
        } else if (member == "pivot") {
            Read(value, rect.m_pivot, node, member);
        } else if (member == "at") {
            Read(value, rect.m_anchoredPosition, node, member);
        } else if (member == "size") {
            Read(value, rect.m_sizeDelta, node, member);
        } else {
            Fail(node, "a rectangle has no \"" + member + "\"");
        }
    }
}

void NodeTemplate::Builder::MakeComponent(const Value& json, Node& node)
{
    const std::string type = json["type"].AsText();
    std::unique_ptr<Component> component = ComponentTypes::Create(type);
    if (!component)
        Fail(node, "there is no component \"" + type + "\"");
    m_unfilled.push_back({&node.Attach(std::move(component)), &json});
}

void NodeTemplate::Builder::Fill(Component& component, const Value& fields)
{
    const Node& node = component.GetNode();
    const Description& known = component.Fields();
    // Gives the address of the complete object, from which the field is located. With several base
    // classes, the Component part may lie at another address.
    void* const whole = dynamic_cast<void*>(&component);
    TreeContext context;
    context.node = &node;
    for (const auto& [member, value] : fields.Members()) {
        // MakeComponent has used this one already; it names the class and is no field of it.
        if (member == "type")
            continue;
        const Field* const field = known.Find(member);
        if (!field)
            Fail(node, std::string(known.Name()) + " has no \"" + member + "\"");
        if (!ReadValue(value, *field->kind, field->In(whole), &context))
            Fail(node, std::string(known.Name()) + "'s \"" + member + "\" can't be " + value.ToJson());
    }
}

Node& NodeTemplate::Build(const Value& tree, Node& parent)
{
    return Builder::Build(tree, parent.GetWorld(), &parent);
}

Node& NodeTemplate::Build(const Value& tree, World& world)
{
    return Builder::Build(tree, world, nullptr);
}

} // namespace fernhill::engine
