#pragma once

#include "game/core/tables/GenData.h"
#include "game/core/text/Config.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

inline NameFamily::Members BuildingGroupIds()
{
    using Row = GenData::Map_BuildingGroup;
    return NameFamily::Of(ConfigLoader::Load<JsonTemplate<Row>>("Map_BuildingGroup")->values, &Row::m_ID);
}

// The text key of a building group's name, for the town and for the board's orders.
inline const NameFamily BuildingNames{NameFamily::Text, "BuildingName{0}", BuildingGroupIds};

} // namespace fernhill
