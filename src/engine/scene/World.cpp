/*
 * Keeps the scenes with their trees of nodes and drives the components through the frame. The
 * constructor subscribes five passes: new components are started and listed, the listed ones get
 * their updates and routine steps, and another pass destroys what has piled up. The lists hold
 * Refs, and components that have gone or stopped drop out when the next pass meets them, so a hook
 * can end a component in the middle of a pass. Look-ups go through the scenes in the order they
 * were opened.
 */
#include "engine/scene/World.h"

#include "engine/scene/Component.h"
#include "engine/scene/Tweens.h"

namespace fernhill::engine {

namespace {
// The application's own update comes before those of the components.
constexpr int AfterTheApplication = 100;
} // namespace

Node& Scene::AddRoot(std::string name)
{
    auto* root = new Node(m_world, std::move(name));
    root->PutInto(nullptr, this);
    return *root;
}

World* World::s_current = nullptr;

World& World::Current()
{
    if (!s_current)
        throw GameError("There is no world");
    return *s_current;
}

// The newest world is the current one, already while m_tweens is built, since m_previous comes
// first among the members. The destructor puts m_previous back unasked, so nested worlds must end
// in reverse order.
World::World(Frame& frame)
    : m_previous(std::exchange(s_current, this)), m_frame(frame), m_tweens(std::make_unique<Tweens>(frame))
{
    const auto join = [&](Stage stage, void (World::*work)()) {
        m_stages.push_back(frame.On(stage, Callback<>(this, work), AfterTheApplication));
    };
    join(Stage::Start, &World::StartNew);
    join(Stage::Update, &World::Update);
    join(Stage::Routines, &World::StepRoutines);
    join(Stage::Late, &World::LateUpdate);
    join(Stage::Free, &World::Free);
}

World::~World()
{
    m_stages.clear();
    while (!m_scenes.Items().empty())
        CloseScene(m_scenes.Items().front()->Name());
    // Runs while s_current still points here, so that destructors which ask for the current world
    // get this one.
    Free();
    s_current = m_previous;
}

// ---- Scenes

Scene& World::OpenScene(std::string name)
{
    if (Scene* scene = FindScene(name))
        return *scene;
    auto* scene = new Scene(*this, std::move(name));
    m_scenes.Insert(m_scenes.Items().size(), scene, m_leftovers);
    return *scene;
}

Scene* World::FindScene(std::string_view name)
{
    for (Scene* scene : m_scenes.Items()) {
        if (scene->m_name == name)
            return scene;
    }
    return nullptr;
}

void World::CloseScene(std::string_view name)
{
    Scene* const scene = FindScene(name);
    if (!scene)
        return;
    // From the back, so that nothing has to move up. Roots that hooks add meanwhile are destroyed, too; those that are
    // already being destroyed are skipped.
    for (size_t left = 0; left < scene->m_roots.Items().size();) {
        // Read anew each time, as Destroy can change the list; left counts the ending roots passed
        // over at the back. With roots A, B, C and C already ending, left becomes 1 and B is next.
        Node& root = *scene->m_roots.Items().rbegin()[ptrdiff_t(left)];
        root.m_ending ? void(++left) : root.Destroy();
    }
    const std::vector<Scene*>& scenes = m_scenes.Items();
    const auto place = std::find(scenes.begin(), scenes.end(), scene);
    if (place == scenes.end())
        return; // one of those hooks has closed it, too
    m_scenes.Erase(size_t(place - scenes.begin()), m_leftovers);
    m_leftovers.push_back(std::shared_ptr<Scene>(scene));
}

// ---- Look-ups

template <class F>
bool World::EachNode(F&& use) const
{
    const auto walk = [&use](const auto& self, Node& node) -> bool {
        if (use(node))
            return true;
        for (Node* child : node.m_children.Items()) {
            if (self(self, *child))
                return true;
        }
        return false;
    };
    for (const Scene* scene : m_scenes.Items()) {
        for (Node* root : scene->m_roots.Items()) {
            if (walk(walk, *root))
                return true;
        }
    }
    return false;
}

Ref<Node> World::Find(std::string_view nameOrPath) const
{
    const bool fromRoots = nameOrPath.starts_with('/');
    if (fromRoots)
        nameOrPath.remove_prefix(1);
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    const std::string_view rest = slash == nameOrPath.npos ? std::string_view() : nameOrPath.substr(slash + 1);

    Ref<Node> found;
    EachNode([&](Node& node) {
        if (!node.m_activeInTree || node.m_name != first || (fromRoots && node.m_parent))
            return false;
        // "UI/PopUp" gives first "UI" and rest "PopUp". A UI without an active PopUp doesn't end
        // the search: the next UI is tried.
        const Ref<Node> end = node.FindPath(rest);
        if (!end || !end->m_activeInTree)
            return false;
        found = end;
        return true;
    });
    return found;
}

Ref<Node> World::FindFromRoots(std::string_view path) const
{
    const size_t start = path.starts_with('/') ? 1 : 0;
    const size_t slash = std::min(path.find('/', start), path.size());
    const std::string_view first = path.substr(start, slash - start);
    for (const Scene* scene : m_scenes.Items()) {
        for (Node* root : scene->m_roots.Items()) {
            if (root->m_name != first)
                continue;
            // For "UI/PopUp" slash is 2 and the rest starts at 3. For "UI" slash is the length, 2,
            // and min keeps substr from starting at 3, where it would throw.
            if (const Ref<Node> found = root->FindPath(path.substr(std::min(slash + 1, path.size()))))
                return found;
        }
    }
    return {};
}

Ref<Node> World::FindWithTag(std::string_view tag) const
{
    Ref<Node> found;
    EachNode([&](Node& node) {
        if (!node.m_activeInTree || node.m_tag != tag)
            return false;
        found = node;
        return true;
    });
    return found;
}

std::vector<Ref<Node>> World::FindAllWithTag(std::string_view tag) const
{
    std::vector<Ref<Node>> found;
    EachNode([&](Node& node) {
        if (node.m_activeInTree && node.m_tag == tag)
            found.push_back(node);
        return false;
    });
    return found;
}

// ---- Layers and screen

int World::LayerIndex(std::string_view name)
{
    const auto known = std::find(m_layers.begin(), m_layers.end(), name);
    if (known != m_layers.end())
        return int(known - m_layers.begin());
    // Checked after the search, so that known names still resolve when all places are taken.
    if (m_layers.size() == 32)
        throw GameError("There is no room for a layer \"" + std::string(name) + "\": all 32 have names");
    m_layers.emplace_back(name);
    return int(m_layers.size()) - 1;
}

const std::string& World::LayerName(int index) const
{
    static const std::string none;
    return index >= 0 && size_t(index) < m_layers.size() ? m_layers[size_t(index)] : none;
}

void World::SetScreenSize(Vec2 pixels)
{
    if (pixels == m_screenSize)
        return;
    m_screenSize = pixels;
    Touch();
}

// ---- Every frame

void World::StartNew()
{
    // Includes components that an OnStart adds, so that each has started before its first update.
    for (size_t i = 0; i < m_new.size(); ++i) {
        Component* const component = m_new[i].Get();
        // One that was disabled again before its start is passed over without being marked as
        // started, and a second entry of the same component does nothing.
        if (!component || !component->m_running || component->m_started)
            continue;
        component->m_started = true;
        ListForUpdates(*component);
        component->Hook([component] { component->OnStart(); });
    }
    m_new.clear();
}

// m_updates tells that the component is in m_updating, which keeps it from being listed, and
// called, twice. One that wants no updates is not listed.
void World::ListForUpdates(Component& component)
{
    if (component.m_wants && !std::exchange(component.m_updates, true))
        m_updating.push_back(component);
}

void World::ListForRoutines(Component& component)
{
    if (!std::exchange(component.m_steps, true))
        m_stepping.push_back(component);
}

// Closes the gaps while it runs. Say A, B, C are listed, B has stopped and A's hook adds D: A and
// C move to the front, giving A, C, C, D, and the erase removes index 2, leaving A, C, D. Entries
// are reached by index because a hook's addition may reallocate the list.
template <class Stays, class F>
void World::Walk(std::vector<Ref<Component>>& list, Stays&& stays, F&& use)
{
    const size_t count = list.size(); // who joins meanwhile has its turn next time
    size_t kept = 0;
    for (size_t i = 0; i < count; ++i) {
        Component* const component = list[i].Get();
        if (!component || !stays(*component))
            continue;
        list[kept++] = component;
        component->Hook([&] { use(*component); });
    }
    list.erase(list.begin() + ptrdiff_t(kept), list.begin() + ptrdiff_t(count));
}

template <class F>
void World::RunUpdates(unsigned want, F&& hook)
{
    // Assigns on purpose: clearing the flag of one that leaves lets ListForUpdates take it in
    // again. Both update stages share the list, so m_running decides who stays and m_wants only
    // who is called.
    const auto stays = [](Component& component) { return component.m_updates = component.m_running; };
    Walk(m_updating, stays, [&](Component& component) {
        if (component.m_wants & want)
            hook(component);
    });
}

void World::StepRoutines()
{
    const auto stays = [](Component& component) { return component.m_steps = !component.m_routines->IsIdle(); };
    Walk(m_stepping, stays, [](Component& component) { component.m_routines->Step(); });
}

void World::Update()
{
    RunUpdates(Component::Updates, [](Component& component) { component.OnUpdate(); });
}

void World::LateUpdate()
{
    RunUpdates(Component::LateUpdates, [](Component& component) { component.OnLateUpdate(); });
}

// Repeats, because destructors may queue more.
void World::Free()
{
    while (!m_deadNodes.empty() || !m_deadComponents.empty() || !m_leftovers.empty()) {
        // Moved out first, so that what destructors queue lands in the emptied members and not in
        // a vector being destroyed. The locals go in reverse: leftovers, components, then nodes.
        const auto nodes = std::move(m_deadNodes);
        const auto components = std::move(m_deadComponents);
        const auto leftovers = std::move(m_leftovers);
    }
}

template <class F>
void World::EachCreated(F&& use)
{
    // Collected before the first call, since a hook may change the tree or destroy a later
    // component, whose Ref then gives null. Disabled ones are included: only m_created counts.
    std::vector<Ref<Component>> all;
    EachNode([&](Node& node) {
        for (Component* component : node.m_components.Items()) {
            if (component->m_created)
                all.push_back(component);
        }
        return false;
    });
    for (const Ref<Component>& component : all) {
        if (Component* c = component.Get())
            c->Hook([&] { use(*c); });
    }
}

void World::PauseAll(bool paused)
{
    EachCreated([paused](Component& component) { component.OnPause(paused); });
}

void World::QuitAll()
{
    EachCreated([](Component& component) { component.OnQuit(); });
}

} // namespace fernhill::engine
