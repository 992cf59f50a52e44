#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

namespace fernhill {

// A pool of list cells of one kind.
class LoopScrollCellPool {
public:
    void PreLoadGameObject(Node& cell, int cacheCount, Ref<Node> parent = {}); // none: beside the cell
    void FreeToPool(Ref<Node> cell);
    Ref<Node> CreateObject(const Node& cell); // an idle one, else a new copy

private:
    std::vector<Ref<Node>> m_pool;
    Ref<Node> m_cellParent;
};

} // namespace fernhill
