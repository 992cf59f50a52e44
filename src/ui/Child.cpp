/*
 * Binds named slots to the nodes of a layout. Each ChildName enters itself in its owner's list
 * when it is constructed, and FindChildren walks that list in the same order. A slot under another
 * is constructed after it, so the upper node is already known when the lower one is searched.
 */
#include "ui/Child.h"

namespace fernhill {

std::vector<std::string> NamesChildren::FindChildren(const Ref<Node>& root)
{
    std::vector<std::string> missing;
    for (ChildName* child : m_children) {
        // A slot whose upper node is missing isn't reported, so one lost parent doesn't drag its
        // whole subtree into the list.
        const bool hasPlace = !child->m_above || child->m_above->m_node;
        child->m_node = Find(child->m_name, child->m_above ? child->m_above->m_node : root);
        if (!child->Take(child->m_node) && hasPlace && child->m_need == Required)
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

} // namespace fernhill
