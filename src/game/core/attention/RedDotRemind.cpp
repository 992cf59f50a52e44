/*
 * Keeps reminder counts in a tree with one node per path prefix. AddPoint and RemovePoint walk
 * down from the root and adjust each node they pass, so a node holds the sum for everything below
 * it. Nodes are created on demand and stay when their count returns to 0, which keeps their
 * listeners through Clear.
 */
#include "game/core/attention/RedDotRemind.h"

namespace fernhill {

RedDotRemind::RemindPoint* RedDotRemind::RemindPoint::Child(const std::string& name) const
{
    const auto* child = children.Find(name);
    return child ? child->get() : nullptr;
}

void RedDotRemind::RemindPoint::Change(int difference)
{
    count += difference;
    onPointChange(count);
}

void RedDotRemind::RemindPoint::Clear()
{
    // Brings this node to exactly 0 and reports that before its children do the same.
    Change(-count);
    for (size_t i = 0; i < children.Size(); ++i) // listeners may add some
        children.begin()[ptrdiff_t(i)].second->Clear();
}

void RedDotRemind::AddPoint(const Path& paths)
{
    // Creates the whole path first, so that Child can't return null in the loop. Adding Shop/Gift
    // and Shop/Card gives 2 for the root and Shop, and 1 for each entry.
    CreatePoint(paths);
    RemindPoint* point = m_rootPoint.get();
    ++point->count;
    for (const std::string& name : paths) {
        point = point->Child(name);
        point->Change(1);
    }
}

void RedDotRemind::RemovePoint(const Path& paths)
{
    RemindPoint* point = m_rootPoint.get();
    --point->count;
    for (const std::string& name : paths) {
        point = point->Child(name);
        if (!point)
            return;
        point->Change(-1);
    }
}

// Creates nothing: once a name is missing, the pointer stays null for the rest of the path. An
// empty path gives the root.
RedDotRemind::RemindPoint* RedDotRemind::GetPoint(const Path& paths) const
{
    RemindPoint* point = m_rootPoint.get();
    for (const std::string& name : paths) {
        if (point)
            point = point->Child(name);
    }
    return point;
}

RedDotRemind::RemindPoint& RedDotRemind::CreatePoint(const Path& paths)
{
    RemindPoint* point = m_rootPoint.get();
    for (const std::string& name : paths) {
        auto& child = point->children[name];
        if (!child)
            child = std::make_unique<RemindPoint>();
        point = child.get();
    }
    return *point;
}

int RedDotRemind::GetCount(const Path& paths) const
{
    const RemindPoint* point = GetPoint(paths);
    return point ? point->count : 0;
}

void RedDotRemind::AddListener(Listener listener, const Path& paths)
{
    // A listener may come before the first reminder; its node then starts with 0.
    CreatePoint(paths).onPointChange.Add(std::move(listener));
}

void RedDotRemind::RemoveListener(const Listener& listener, const Path& paths)
{
    if (RemindPoint* point = GetPoint(paths))
        point->onPointChange.Remove(listener);
}

void RedDotRemind::Clear()
{
    m_rootPoint->Clear();
}

} // namespace fernhill
