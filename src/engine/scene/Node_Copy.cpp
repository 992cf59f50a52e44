/*
 * Copies a branch in passes, because a field may refer to a node or component that comes later in
 * the tree. CopyBranch first builds all nodes and components and notes each counterpart in m_copy;
 * CopyFields then copies the values and redirects handles through TreeContext. The copy stays
 * detached until its fields are read, and only then joins the tree, where it may become active.
 */
#include "engine/base/records/Json.h"
#include "engine/scene/RectTransform.h"

namespace fernhill::engine {

Node& Node::Copy(Ref<Node> parent) const
{
    std::unique_ptr<Node> copy = CopyBranch();
    TreeContext context(this);
    CopyFields(context);
    copy->TellFieldsRead();
    copy->PutInto(parent.Get(), parent ? nullptr : &SceneOfBranch());
    return *copy.release();
}

std::unique_ptr<Node> Node::CopyBranch() const
{
    std::unique_ptr<Node> copy(new Node(*m_world, m_name));
    copy->m_tag = m_tag;
    copy->m_layer = m_layer;
    copy->m_active = m_active;
    copy->m_position = m_position;
    copy->m_angles = m_angles;
    copy->m_scale = m_scale;

    copy->m_components.Reserve(m_components.Items().size());
    for (const Component* component : m_components.Items()) {
        std::unique_ptr<Component> another = component->MakeAnother();
        if (!another)
            throw GameError("\"" + m_name + "\" can't be copied: its " + std::string(component->Fields().Name()) +
                            " can't be made without arguments");
        // The copy has no parent or scene yet, so this attaches the component without creating or
        // enabling it.
        copy->Attach(std::move(another));
    }
    copy->m_children.Reserve(m_children.Items().size());
    for (const Node* child : m_children.Items())
        child->CopyBranch().release()->PutInto(copy.get(), nullptr);
    m_copy = copy.get();
    return copy;
}

void Node::CopyFields(TreeContext& context) const
{
    for (size_t i = 0; i < m_components.Items().size(); ++i) {
        const Component* const from = m_components.Items()[i];
        // A cast to void gives the start of the complete object, whatever base class the pointer
        // has. Fields are located from there in both objects.
        const void* const whole = dynamic_cast<const void*>(from);
        // Pairs components by index, so the copy must hold the same components in the same order.
        void* const wholeCopy = dynamic_cast<void*>(m_copy->m_components.Items()[i]);
        for (const Field& field : from->Fields().Fields())
            CopyValue(*field.kind, field.In(wholeCopy), field.In(whole), &context);
    }
    for (const Node* child : m_children.Items())
        child->CopyFields(context);
}

void Node::TellFieldsRead()
{
    if (m_rect)
        m_rect->FollowParent(); // first, since others may ask for its size
    // Runs for a node before its children, so hooks can rely on the parents having been told.
    for (Component* component : m_components.View())
        component->Hook([component] { component->OnFieldsRead(); });
    for (Node* child : m_children.View())
        child->TellFieldsRead();
}

Node* TreeContext::Find(const Value& path) const
{
    return node && path.IsText() ? node->FindPath(path.AsText()).Get() : nullptr;
}

// During a copy, `m_copy` of each original node points to its copy, and components keep their order.
Node* TreeContext::InCopy(Node* original) const
{
    return copied && original->IsChildOf(*copied) ? original->m_copy : original;
}

Component* TreeContext::InCopy(Component* original) const
{
    const Node& owner = original->GetNode();
    Node* const other = InCopy(const_cast<Node*>(&owner));
    // The owner lies outside the copied tree, so the copy shares this component with the original.
    if (other == &owner)
        return original;
    const std::vector<Component*>& components = owner.m_components.Items();
    const auto index = std::find(components.begin(), components.end(), original) - components.begin();
    return other->m_components.Items()[size_t(index)];
}

} // namespace fernhill::engine
