/*
 * Switches map objects on and off as the camera moves. UpdateCamera turns the view into a window
 * of cells and sends it down the tree: a node that overlaps it becomes visible and passes it to
 * its children, one that doesn't is hidden with its branch. SetVisible reports each change to the
 * DynamicLoadManager. Below a grid root, nodes count their visible cells instead of being tested
 * one by one. InitTree must run first, as it finds the objects and fills the grid.
 */
#include "game/city/map/visibility/MapTree.h"

#include "game/city/map/visibility/DynamicLoadManager.h"
#include "game/core/debug/DebugSwitch.h"

namespace fernhill {

void MapTreeNode::InitBranch(const Node& mapRoot)
{
    // Cleared so that a repeated call doesn't list objects twice.
    objects.clear();
    refDynamicObject.clear();
    for (const std::string& path : objectPaths) {
        const Ref<Node> object = mapRoot.FindPath(path);
        if (!object) {
            Log::Error("MapTreeNode", "The map has no object " + path);
            continue;
        }
        objects.push_back(object);
        if (const Ref<DynamicLoadObject> dynamic = object->Get<DynamicLoadObject>())
            refDynamicObject.push_back(dynamic);
    }
    // Called directly because SetVisible does nothing when the state stays the same, and the
    // objects must match it from the start.
    SetRefObjectVisble(visible);
    OnTreeNodeInited();
    for (const Ref<MapTreeNode>& child : subNodes) {
        if (child)
            child->InitBranch(mapRoot);
    }
}

void MapTreeNode::ProcessVisibility(int gridX, int gridY, const GridWindow& window)
{
    // Both edges count, hence the -1: four cells from 0 on are 0 to 3.
    if (window.Overlaps({gridX, gridX + gridSizeX - 1, gridY, gridY + gridSizeY - 1})) {
        SetVisible(true);
        ProcessVisibilitySubNodes(gridX, gridY, window);
    } else if (visible) {
        Hide();
    }
}

void MapTreeNode::ProcessChild(size_t index, int gridX, int gridY, const GridWindow& window)
{
    if (index < subNodes.size() && subNodes[index])
        subNodes[index]->ProcessVisibility(gridX, gridY, window);
}

void MapTreeNode::Hide()
{
    SetVisible(false);
    for (const Ref<MapTreeNode>& child : subNodes) {
        if (child)
            child->Hide();
    }
}

void MapTreeNode::SetVisible(bool b)
{
    // Only real changes pass, so the manager isn't told again while a node stays on screen.
    if (std::exchange(visible, b) == b)
        return;
    SetRefObjectVisble(b);
    DynamicLoadManager::Instance->NodeVisibilityChanged(*this);
}

void MapTreeNode::SetRefObjectVisble(bool b)
{
    for (const Ref<Node>& object : objects) {
        if (object)
            object->SetActive(b || DebugSwitch::Instance->bEditMapNotUnload);
    }
}

void MapTreeRoot::InitTree()
{
    InitBranch(*GetNode().Parent());
}

void MapTreeRoot::UpdateCamera(Vec2 cameraPos, Vec2 halfView)
{
    // At (0, 0) with a half view of 960 by 540, the window runs from -2 to 1 both ways.
    const Vec2 low = cameraPos - halfView, high = cameraPos + halfView;
    ProcessVisibility(-gridSizeX / 2, -gridSizeY / 2,
                      {GetGridSet(low.x), GetGridSet(high.x), GetGridSet(low.y), GetGridSet(high.y)});
}

void MapTreeRoot::ProcessVisibilitySubNodes(int gridX, int gridY, const GridWindow& window)
{
    for (size_t i = 0; i < subNodes.size(); ++i)
        ProcessChild(i, gridX, gridY, window);
}

void MapQuadTreeNode::ProcessVisibilitySubNodes(int gridX, int gridY, const GridWindow& window)
{
    // Eight cells from -4 on have their middle at 0, so the right and upper children start there.
    const int middleX = gridX + gridSizeX / 2, middleY = gridY + gridSizeY / 2;
    ProcessChild(0, gridX, middleY, window);
    ProcessChild(1, middleX, middleY, window);
    ProcessChild(2, gridX, gridY, window);
    ProcessChild(3, middleX, gridY, window);
}

void MapVerticalBinaryTreeNode::ProcessVisibilitySubNodes(int, int, const GridWindow& window)
{
    // The given start is ignored: the node is taken to span a map centred on cell 0.
    ProcessChild(0, -gridSizeX / 2, -gridSizeY / 2, window);
    ProcessChild(1, 0, -gridSizeY / 2, window);
}

// ---- The grid

void MapGridManagedNode::ChangeVisibleGridNum(int change)
{
    visibleGridsNum += change;
    // A node over several cells stays visible until the last of them has left.
    SetVisible(visibleGridsNum > 0);
}

void MapGridManagedNode::Hide()
{
    // Must go with the grid root forgetting its window in Hide: the next window counts all its
    // cells as new, so an old count would never return to zero.
    visibleGridsNum = 0;
    MapTreeNode::Hide();
}

void MapTreeNodeGridManagedRoot::OnTreeNodeInited()
{
    gridMap.assign(size_t(gridSizeX * gridSizeY), {});
    for (const Ref<MapTreeNode>& child : subNodes) {
        MapGridManagedNode* const node = child.As<MapGridManagedNode>().Get();
        if (!node)
            continue;
        for (const auto& [x, y] : node->gridList) {
            // A node goes into the list of each cell it names; cells outside the grid are dropped.
            if (auto* const nodes = NodesAt(x, y))
                nodes->push_back(node);
        }
    }
}

std::vector<MapGridManagedNode*>* MapTreeNodeGridManagedRoot::NodesAt(int x, int y)
{
    // Shifts the centred cells to start at 0: in a grid of 8 by 8, cell (-4, -3) is column 0, row
    // 1, entry 8.
    const int column = x + gridSizeX / 2, row = y + gridSizeY / 2;
    const bool isInside = column >= 0 && column < gridSizeX && row >= 0 && row < gridSizeY && !gridMap.empty();
    return isInside ? &gridMap[size_t(row * gridSizeX + column)] : nullptr;
}

// Entering cells come first, so that a node which stays on screen is never switched off in between.
void MapTreeNodeGridManagedRoot::ProcessVisibilitySubNodes(int, int, const GridWindow& window)
{
    // Panning within the same cells ends here, without touching a node.
    if (window == m_lastWindow)
        return;
    ChangeCells(window, m_lastWindow, +1);
    ChangeCells(m_lastWindow, window, -1);
    m_lastWindow = window;
}

void MapTreeNodeGridManagedRoot::ChangeCells(const GridWindow& cells, const GridWindow& except, int change)
{
    for (int y = cells.low; y <= cells.high; ++y) {
        for (int x = cells.left; x <= cells.right; ++x) {
            // When the columns go from 0..3 to 1..4, only column 4 is counted up and column 0
            // down; the shared ones are skipped.
            const auto* const nodes = except.Contains(x, y) ? nullptr : NodesAt(x, y);
            for (size_t i = 0; nodes && i < nodes->size(); ++i)
                (*nodes)[i]->ChangeVisibleGridNum(change);
        }
    }
}

void MapTreeNodeGridManagedRoot::Hide()
{
    // The default window holds no cells, so nothing is counted down when the grid comes back on
    // screen.
    m_lastWindow = {};
    MapTreeNode::Hide();
}

} // namespace fernhill
