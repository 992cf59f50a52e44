#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

namespace fernhill {

class Building;
class BuildingMark;

// Puts building templates on their mark. The template's number is the variant index + 1, so 0 is the placeholder.
// All return none when there is no such template.
struct BuildingUtil {
    static constexpr int Placeholder = -1;

    // The unlock-animation template while attachments are still to come, else the normal one.
    static Ref<Building> Load(const BuildingMark& buildingMark, int index);
    static Ref<Building> LoadStatic(const BuildingMark& buildingMark, int index);
    static Ref<Building> LoadDynamic(const BuildingMark& buildingMark,
                                     int index); // the normal one if there is no other

    // The separate object that plays a variant's unlock; it carries a BuildingAnim.
    static Ref<Node> LoadExternUnlockAnim(const BuildingMark& buildingMark, int index);
};

} // namespace fernhill
