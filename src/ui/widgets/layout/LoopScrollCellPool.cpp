/*
 * Keeps idle list cells inactive below a common parent and hands them out again, the one returned
 * last first.
 */
#include "ui/widgets/layout/LoopScrollCellPool.h"

namespace fernhill {

void LoopScrollCellPool::PreLoadGameObject(Node& cell, int cacheCount, Ref<Node> parent)
{
    // Must be set before the loop, because FreeToPool moves each copy below this parent.
    m_cellParent = parent ? parent : cell.Parent();
    for (int i = 0; i < cacheCount; ++i)
        FreeToPool(cell.Copy());
}

void LoopScrollCellPool::FreeToPool(Ref<Node> cell)
{
    cell->SetParent(m_cellParent, Keep::Local);
    cell->SetActive(false);
    m_pool.push_back(cell);
}

Ref<Node> LoopScrollCellPool::CreateObject(const Node& cell)
{
    while (!m_pool.empty()) {
        const Ref<Node> idle = m_pool.back();
        m_pool.pop_back();
        if (!idle)
            continue; // destroyed with its parent
        // Only the active state is reset, so the caller has to fill the cell anew.
        idle->SetActive(true);
        return idle;
    }
    Node& copy = cell.Copy(m_cellParent);
    copy.SetActive(true);
    return copy;
}

} // namespace fernhill
