/*
 * Binds named layout nodes to the members that declare them. Each ChildName enters itself in its
 * owner's list while it is constructed, and is looked up either right then, if the owner has a
 * root, or later by FindChildren. The list follows construction order, so a parent is bound before
 * the children named below it.
 */
#include "ui/windows/Child.h"

#include "engine/base/errors/Log.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

std::vector<std::string> NamesChildren::FindChildren(const Ref<Node>& root)
{
    std::vector<std::string> missing;
    for (ChildName* child : m_children) {
        if (!child->FindBelow(root))
            missing.push_back(child->m_name + " (" + child->Kind() + ")");
    }
    return missing;
}

Ref<Node> NamesChildren::Find(std::string_view name, const Ref<Node>& start)
{
    if (!start || start->Name() == name)
        return start;
    return start->FindDeep(name);
}

ChildName::ChildName(NamesChildren* owner, std::string name, NamesChildren::Need need)
    : m_owner(owner), m_name(std::move(name)), m_need(need)
{
    owner->m_children.push_back(this);
}

ChildName::ChildName(const ChildName& above, std::string name, NamesChildren::Need need)
    : ChildName(above.m_owner, std::move(name), need)
{
    m_above = &above;
}

bool ChildName::FindBelow(const Ref<Node>& root)
{
    // A child whose parent was not found counts as no failure of its own: a missing "PlayBtn" is
    // reported once, without its "Text".
    const bool hasPlace = !m_above || m_above->m_node;
    m_node = NamesChildren::Find(m_name, m_above ? m_above->m_node : root);
    return Take(m_node) || !hasPlace || m_need == NamesChildren::Optional;
}

void ChildName::FindAtOnce()
{
    const Ref<Node>& root = m_owner->m_root;
    if (!root)
        return;
    if (!FindBelow(root))
        Log::Error("Child", root->Name() + " has no " + m_name + " (" + Kind() + ")");
    if (auto* const button = dynamic_cast<Button*>(Found()))
        UIWindowManager::GuardClicks(*button);
}

} // namespace fernhill
