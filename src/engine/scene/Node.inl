#pragma once

#include "engine/scene/Component.h"

namespace fernhill::engine {

template <class T, class... Args>
T& Node::Add(Args&&... args)
{
    return static_cast<T&>(Attach(std::make_unique<T>(std::forward<Args>(args)...)));
}

template <class T>
Ref<T> Node::Get() const
{
    for (Component* component : m_components.Items()) {
        if (T* found = dynamic_cast<T*>(component))
            return found;
    }
    return {};
}

template <class T>
T& Node::GetOrAdd()
{
    const Ref<T> found = Get<T>();
    return found ? *found : Add<T>();
}

// Gives every T of the branch to `use` until that gives true; then gives true itself.
template <class T, class F>
bool Node::EachComponent(Inactive inactive, bool childrenFirst, F&& use) const
{
    if (inactive == Inactive::Skip && !m_activeInTree)
        return false;
    const auto own = [&] {
        for (Component* component : m_components.Items()) {
            if (T* found = dynamic_cast<T*>(component); found && use(*found))
                return true;
        }
        return false;
    };
    if (!childrenFirst && own())
        return true;
    for (const Node* child : m_children.Items()) {
        if (child->EachComponent<T>(inactive, childrenFirst, use))
            return true;
    }
    return childrenFirst && own();
}

template <class T>
Ref<T> Node::GetInChildren(Inactive inactive) const
{
    Ref<T> first;
    EachComponent<T>(inactive, false, [&](T& component) {
        first = component;
        return true;
    });
    return first;
}

template <class T>
std::vector<Ref<T>> Node::GetAllInChildren(Inactive inactive) const
{
    std::vector<Ref<T>> all;
    EachComponent<T>(inactive, false, [&](T& component) {
        all.push_back(component);
        return false;
    });
    return all;
}

template <class T>
std::vector<Ref<T>> Node::GetAllChildrenFirst(Inactive inactive) const
{
    std::vector<Ref<T>> all;
    EachComponent<T>(inactive, true, [&](T& component) {
        all.push_back(component);
        return false;
    });
    return all;
}

template <class T>
Ref<T> Node::GetInParents() const
{
    for (const Node* node = this; node; node = node->m_parent) {
        if (const Ref<T> found = node->Get<T>())
            return found;
    }
    return {};
}

} // namespace fernhill::engine
