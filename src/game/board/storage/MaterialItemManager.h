#pragma once

#include "framework/wiring/Instance.h"
#include "game/board/items/UserMergeData.h"
#include "game/core/tables/MapTables.h"

namespace fernhill {

struct MaterialItemArchive {
    struct MaterialPool {
        std::vector<int> items; // levels still to come

        DESCRIBED(MaterialPool, void, items)
    };

    std::vector<int> allMaterials;                      // groups that have not had their turn in this cycle
    std::vector<int> usingMaterials;                    // the working set; a group may be in it twice
    SerializableDictionary<int, MaterialPool> itemPool; // by group
    int priorityMaterial = 0;                           // a group with one level left; 0 for none
    int priorityTimes = 0;                              // draws since it was set
    SerializableDictionary<int, int> bagMaterials;      // counts by merge id
};
RECORD(MaterialItemArchive, allMaterials, usingMaterials, itemPool, priorityMaterial, priorityTimes, bagMaterials)

// Building materials: the counts in the material bag, and what material boxes produce. A material is the top item of
// a material group.
class MaterialItemManager final : public Single<MaterialItemManager> {
public:
    static constexpr int MATERIAL_ITEM_ID = ItemIds::Planks;

    MaterialItemManager();
    void SaveUserData();

    // --- Boxes
    int ProductItemId(); // the next product of any box; -1 when nothing can be drawn
    static const MaterialItemConfig::MaterialBox* GetMaterialBox(int groupId, int level); // null for other items

    // --- The bag; every change sends ON_MATERIAL_CHANGE
    void AddMaterial(int groupId, int level, int count);
    void UseMaterial(int itemId, int count);                                   // never below 0
    void MoveToStore(const UserMergeData::MergeItem& item, Position position); // from a cell of the main board
    void AddMaterialByDev(int count);                                          // of each
    int GetMaterialCount(int materialId) const;                                // -1 when it was never owned
    int GetMaterialCount() const;                                              // of MATERIAL_ITEM_ID, at least 0

    // --- The table
    static int GetMaterialsCount();
    static int GetMaterialIdByIndex(int index); // -1 past the end
    static bool IsMaterialGroup(int groupId);
    static bool IsMaterialItem(const UserMergeData::MergeItem& item);
    static bool IsMaterialBagOpen();

    // --- Nobody uses this yet: for a window that says how far a material has come.
    int GetTotalMaterialValue(int itemId) const; // bag, board and gift area, in items of level 0

private:
    void FillWorkingSet();
    int DrawPriority(); // -1 when it is not the priority group's turn
    int DrawUniform();

    MaterialItemArchive m_archive;
};

} // namespace fernhill
