#pragma once

#include "game/city/map/visibility/DynamicLoadObject.h"

namespace fernhill {

// A rectangle of coarse map cells; all four edges belong to it.
struct GridWindow {
    int left = 0, right = -1, low = 0, high = -1;

    bool operator==(const GridWindow&) const = default;
    bool Contains(int x, int y) const { return x >= left && x <= right && y >= low && y <= high; }
    bool Overlaps(const GridWindow& o) const
    {
        return left <= o.right && o.left <= right && low <= o.high && o.low <= high;
    }
};

// A node of the visibility tree: its objects are switched on only while its cells are on screen.
class MapTreeNode : public Component {
public:
    static constexpr int minGridSize = 512; // map units a cell

    // Its rectangle starts at this cell.
    void ProcessVisibility(int gridX, int gridY, const GridWindow& window);

    std::vector<Ref<MapTreeNode>> subNodes; // entries may be empty
    std::vector<Ref<DynamicLoadObject>> refDynamicObject;
    bool visible = false;
    int inVisibleTime = 0; // by the clock of the DynamicLoadManager

protected:
    virtual void ProcessVisibilitySubNodes(int gridX, int gridY, const GridWindow& window) = 0;
    virtual void OnTreeNodeInited() {}
    virtual void Hide(); // with all below it

    void InitBranch(const Node& mapRoot);
    void ProcessChild(size_t index, int gridX, int gridY, const GridWindow& window);
    void SetVisible(bool b);
    void SetRefObjectVisble(bool b);

    int gridSizeX = 1, gridSizeY = 1;

private:
    COMPONENT(MapTreeNode, Component, subNodes, objectPaths, gridSizeX, gridSizeY)

    std::vector<std::string> objectPaths; // below the map root
    std::vector<Ref<Node>> objects;
};

class MapTreeRoot final : public MapTreeNode {
public:
    static int GetGridSet(float v) { return int(v / minGridSize) - (v < 0 ? 1 : 0); } // the cell of a coordinate

    void InitTree(); // finds the objects and switches them off until the camera sees them
    void UpdateCamera(Vec2 cameraPos, Vec2 halfView);

private:
    COMPONENT(MapTreeRoot, MapTreeNode)

    void ProcessVisibilitySubNodes(int gridX, int gridY, const GridWindow& window) override;
};

// Four children: the upper left, upper right, lower left and lower right quarter.
class MapQuadTreeNode final : public MapTreeNode {
    COMPONENT(MapQuadTreeNode, MapTreeNode)

    void ProcessVisibilitySubNodes(int gridX, int gridY, const GridWindow& window) override;
};

// Two children: the left and the right half of the map.
class MapVerticalBinaryTreeNode final : public MapTreeNode {
    COMPONENT(MapVerticalBinaryTreeNode, MapTreeNode)

    void ProcessVisibilitySubNodes(int gridX, int gridY, const GridWindow& window) override;
};

// Lists the cells it occupies, and is visible while any of them is on screen.
class MapGridManagedNode final : public MapTreeNode {
public:
    struct GridInfo {
        int x = 0, y = 0;
        DESCRIBED(GridInfo, void, x, y)
    };

    void ChangeVisibleGridNum(int change);

    std::vector<GridInfo> gridList;

private:
    COMPONENT(MapGridManagedNode, MapTreeNode, gridList)

    void ProcessVisibilitySubNodes(int, int, const GridWindow&) override {}
    void Hide() override;

    int visibleGridsNum = 0;
};

// The parent of grid-managed nodes: only the cells that enter or leave the screen cost anything.
class MapTreeNodeGridManagedRoot final : public MapTreeNode {
    COMPONENT(MapTreeNodeGridManagedRoot, MapTreeNode)

    void OnTreeNodeInited() override;
    void ProcessVisibilitySubNodes(int gridX, int gridY, const GridWindow& window) override;
    void Hide() override;
    void ChangeCells(const GridWindow& cells, const GridWindow& except, int change);
    std::vector<MapGridManagedNode*>* NodesAt(int x, int y); // none outside the grid

    std::vector<std::vector<MapGridManagedNode*>> gridMap; // row by row
    GridWindow m_lastWindow;
};

} // namespace fernhill
