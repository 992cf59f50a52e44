/*
 * Keeps the scene tree, its activation flags and its components in step while hooks may change the
 * tree in the middle of an operation. Moves go through TakeOut and PutInto, and PutInto ends in
 * FollowSwitch, which works out the flag for the branch and then notifies components. Destroying
 * runs the same switch first, then the end-of-life hooks, then takes the branch out and empties
 * its handles. Destroyed nodes and detached components are handed to the world's dead lists
 * instead of being deleted on the spot, so code still running inside them can return.
 */
#include "engine/scene/Node.h"

#include "engine/scene/RectTransform.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

namespace {
int s_lastId = 0;

// Takes the first part off a path: "Body/Title" gives "Body" and leaves "Title".
std::string_view TakePart(std::string_view& path)
{
    const size_t slash = path.find('/');
    const std::string_view part = path.substr(0, slash);
    // Without a slash the rest becomes empty, which ends the loop in FindPath. A trailing slash
    // changes nothing: "Body/" also gives "Body" and an empty rest.
    path = slash == path.npos ? std::string_view() : path.substr(slash + 1);
    return part;
}
} // namespace

Node::Node(World& world, std::string name) : m_world(&world), m_id(++s_lastId), m_name(std::move(name)) {}

Node::~Node()
{
    for (Component* component : m_components.Items())
        delete component;
    for (Node* child : m_children.Items())
        delete child;
}

void Node::SetTag(std::string tag)
{
    m_tag = std::move(tag);
}

void Node::SetLayer(int layer)
{
    if (layer < 0 || layer > 31)
        throw GameError("There is no layer " + std::to_string(layer) + " for \"" + m_name + "\"");
    m_layer = layer;
    m_world->Touch();
}

void Node::SetLayer(std::string_view name)
{
    SetLayer(m_world->LayerIndex(name));
}

// ---- The tree

Node& Node::AddChild(std::string name)
{
    auto* child = new Node(*m_world, std::move(name));
    child->PutInto(this, nullptr);
    return *child;
}

Ref<Node> Node::Child(size_t index) const
{
    return index < m_children.Items().size() ? m_children.Items()[index] : nullptr;
}

bool Node::IsChildOf(const Node& other) const
{
    const Node* node = this;
    while (node && node != &other)
        node = node->m_parent;
    return node != nullptr;
}

void Node::SetParent(Ref<Node> parent, Keep keep)
{
    Node* const to = parent.Get();
    // Without a new parent, a node that has a scene is a root already. A detached node has neither
    // parent nor scene and goes on to become a root.
    if (m_ending || (to ? to == m_parent : m_scene != nullptr))
        return;
    // IsChildOf counts the node itself, so this also refuses a node as its own parent. A cycle
    // would make the walks up the parents endless.
    if (to && to->IsChildOf(*this))
        throw GameError("\"" + m_name + "\" can't hang below itself");
    if (to && to->m_ending)
        throw GameError("\"" + m_name + "\" can't hang below \"" + to->m_name + "\", which is being destroyed");

    // Both this and the search for the scene walk up the old parents, so they have to come before
    // TakeOut clears the links.
    if (keep == Keep::World)
        KeepWorldPlace(to);
    Scene* const scene = to ? nullptr : &SceneOfBranch();
    TakeOut();
    PutInto(to, scene, keep);
}

Scene& Node::SceneOfBranch() const
{
    const Node* root = this;
    while (root->m_parent)
        root = root->m_parent;
    return root->m_scene ? *root->m_scene : m_world->MainScene();
}

// Needs a parent or a scene; callers check for a detached node first.
StableList<Node>& Node::Siblings() const
{
    return m_parent ? m_parent->m_children : m_scene->m_roots;
}

void Node::PutInto(Node* parent, Scene* scene, Keep keep)
{
    m_parent = parent;
    m_scene = scene;
    StableList<Node>& siblings = Siblings();
    m_siblingIndex = int(siblings.Items().size());
    siblings.Insert(siblings.Items().size(), this, m_world->m_leftovers);
    m_world->Reshape();
    // The cached world matrix was computed below the old parent, so it has to be dropped before
    // the rectangle or a hook reads it.
    Displace();
    if (m_rect) {
        if (keep == Keep::World)
            m_rect->FollowNode();
        m_rect->FollowParent();
    }
    FollowSwitch();
}

void Node::TakeOut()
{
    Node* const parent = m_parent;
    if (!parent && !m_scene)
        return;
    Siblings().Erase(size_t(SiblingIndex()), m_world->m_leftovers);
    m_parent = nullptr;
    m_scene = nullptr;
    m_world->Reshape();
    if (parent)
        m_world->ChildrenChanged(*parent);
}

int Node::SiblingIndex() const
{
    if (!m_parent && !m_scene)
        return 0;
    const std::vector<Node*>& siblings = Siblings().Items();
    // The stored index is only a guess, since inserting or removing a sibling doesn't update the
    // others. It is checked against the list and searched for again when it is wrong.
    if (size_t(m_siblingIndex) >= siblings.size() || siblings[size_t(m_siblingIndex)] != this)
        m_siblingIndex = int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
    return m_siblingIndex;
}

void Node::SetSiblingIndex(int index)
{
    if (!m_parent && !m_scene)
        return;
    StableList<Node>& siblings = Siblings();
    const int from = SiblingIndex();
    // Out-of-range indices go to the nearest end: among three siblings, 9 becomes 2 and -1 becomes
    // 0.
    const int to = std::clamp(index, 0, int(siblings.Items().size()) - 1);
    if (from == to)
        return;
    siblings.Erase(size_t(from), m_world->m_leftovers);
    siblings.Insert(size_t(to), this, m_world->m_leftovers);
    m_siblingIndex = to;
    m_world->Reshape();
    if (m_parent)
        m_world->ChildrenChanged(*m_parent);
}

void Node::SetAsLastSibling()
{
    if (m_parent || m_scene)
        SetSiblingIndex(int(Siblings().Items().size()) - 1);
}

// ---- On and off

void Node::SetActive(bool active)
{
    if (m_active == active || m_ending)
        return;
    m_active = active;
    FollowSwitch();
}

void Node::FollowSwitch()
{
    // A root counts as active only inside a scene, so a detached branch stays inactive, such as a
    // copy under construction.
    const bool active = m_active && !m_ending && (m_parent ? m_parent->m_activeInTree : m_scene != nullptr);
    const bool changed = active != m_activeInTree;
    if (changed)
        MarkActive(active);
    if (m_parent)
        m_world->ChildrenChanged(*m_parent);
    // A node that a hook moves during a switch may have the right flag while its components are not switched yet.
    if (!changed && m_componentsActive == active)
        return;
    m_world->Touch();
    // Creates the components of the whole branch before any of them is switched on, so an enable
    // hook finds the others already created.
    if (active)
        CreateComponents();
    SwitchComponents();
}

void Node::MarkActive(bool active)
{
    m_activeInTree = active;
    for (Node* child : m_children.Items()) {
        // A child that is switched off itself keeps its flag, and so does everything below it.
        if (child->m_active && !child->m_ending && child->m_activeInTree != active)
            child->MarkActive(active);
    }
}

// Hooks may switch, move and destroy nodes here, so both loops check the current state at every step.
void Node::CreateComponents()
{
    for (Component* component : m_components.View()) {
        if (m_activeInTree)
            component->Create();
    }
    for (Node* child : m_children.View()) {
        if (child->m_activeInTree && !child->m_componentsActive)
            child->CreateComponents();
    }
}

void Node::SwitchComponents()
{
    // Set before the hooks run, so that a switch made inside one compares with the state now being
    // reported.
    m_componentsActive = m_activeInTree;
    for (Component* component : m_components.View()) {
        component->FollowSwitch();
        if (!m_activeInTree)
            component->StopAllRoutines();
    }
    for (Node* child : m_children.View()) {
        if (child->m_componentsActive != child->m_activeInTree)
            child->SwitchComponents();
    }
}

// ---- The end

void Node::Destroy()
{
    if (m_ending)
        return;
    // Set before the switch, which then works out "inactive" for this node and runs the disable
    // hooks ahead of the end-of-life ones.
    m_ending = true;
    FollowSwitch();
    EndLife();
    if (m_buried)
        return; // a hook has destroyed a parent, which frees this one too
    // Once it is out of the tree, no sibling list points to the node any more; the dead list then
    // takes over ownership.
    TakeOut();
    Bury();
    m_world->m_deadNodes.emplace_back(this);
}

void Node::DestroyChildren()
{
    const std::span<Node* const> children = m_children.View();
    for (size_t i = children.size(); i-- > 0;) { // the last one first, which leaves no gap to close up
        // A hook of a child destroyed earlier may have moved or destroyed this one, which changes
        // its parent.
        if (children[i]->m_parent == this)
            children[i]->Destroy();
    }
}

// A child that a hook moves elsewhere before its turn survives.
void Node::EndLife()
{
    m_ending = true;
    for (Component* component : m_components.View())
        component->EndLife();
    for (Node* child : m_children.View()) {
        if (child->m_parent == this && !child->m_ending)
            child->EndLife();
    }
}

void Node::Bury()
{
    m_ending = m_buried = true;
    Expire();
    for (Component* component : m_components.Items())
        component->Expire();
    for (Node* child : m_children.Items())
        child->Bury();
}

// ---- Look-ups

Ref<Node> Node::FindDeep(std::string_view name) const
{
    // A child's whole subtree comes before the next child, so a deep match under the first child
    // wins over a direct second child.
    for (Node* child : m_children.Items()) {
        if (child->m_name == name)
            return child;
        if (const Ref<Node> found = child->FindDeep(name))
            return found;
    }
    return {};
}

Ref<Node> Node::FindPath(std::string_view path) const
{
    const Node* node = this;
    while (node && !path.empty()) {
        const std::string_view part = TakePart(path);
        // Going up from a root gives null, which ends the loop with nothing found. An empty path
        // never enters the loop and gives this node itself.
        if (part == "..") {
            node = node->m_parent;
        } else if (part != ".") {
            const std::vector<Node*>& children = node->m_children.Items();
            const auto found =
                std::find_if(children.begin(), children.end(), [&](Node* n) { return n->m_name == part; });
            node = found == children.end() ? nullptr : *found;
        }
    }
    return const_cast<Node*>(node);
}

Ref<Node> Node::Find(std::string_view nameOrPath) const
{
    const Ref<Node> found = FindPath(nameOrPath);
    return found ? found : FindDeep(nameOrPath);
}

// ---- Components

Component& Node::Attach(std::unique_ptr<Component> made)
{
    // From here on the list owns the component, and the destructor deletes it.
    Component* const component = made.release();
    component->m_node = this;
    m_components.Insert(m_components.Items().size(), component, m_world->m_leftovers);
    component->OnAttach();
    // In an active node the creation and the switch happen before Attach returns. Otherwise they
    // wait until FollowSwitch turns the branch on.
    if (m_activeInTree) {
        component->Create();
        component->FollowSwitch();
    }
    return *component;
}

void Node::Detach(Component& component)
{
    const std::vector<Component*>& all = m_components.Items();
    // The component must belong to this node, as the search result is used without a check.
    m_components.Erase(size_t(std::find(all.begin(), all.end(), &component) - all.begin()), m_world->m_leftovers);
    if (m_rect == &component)
        m_rect = nullptr;
    // Handles go empty at once, while the object lives on in the dead list, so a component can be
    // detached from within its own method.
    component.Expire();
    m_world->m_deadComponents.emplace_back(&component);
    m_world->Touch();
}

} // namespace fernhill::engine
