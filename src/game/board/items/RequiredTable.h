#pragma once

#include "bundles/GameBundleManager.h"
#include "engine/base/records/Record.h"
#include "framework/data/GameSerialization.h"

namespace fernhill {

// Reads a table that the board can't do without. Throws when it is missing, so that no save is checked against an
// empty one.
template <class T>
T RequiredTable(std::string_view name, std::string_view missingText)
{
    T table;
    const auto asset = GameBundleManager::GetTextAsset(name);
    if (!asset || !ReadJson(asset->text, table))
        throw GameError(Format("{0}: {1}", name, missingText));
    return table;
}

// The rows of one of GenData's tables.
template <class Row>
std::vector<Row> RequiredRows()
{
    return RequiredTable<JsonTemplate<Row>>(RecordName<Row>(), "the table is missing").values;
}

} // namespace fernhill
