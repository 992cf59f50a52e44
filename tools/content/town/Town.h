#pragma once

#include "content/Names.h"
#include "content/town/TownWalks.h"

namespace fernhill::content {

// Compiles content/town: each map's scene, the templates of its buildings, debris and woods, and the building tables.
class Town {
public:
    using Entries = std::vector<std::pair<std::string, std::string>>; // names and contents

    Town(const std::filesystem::path& contentFolder, const Atlases& atlases, Names& names);

    void AddTo(const std::string& bundle, Entries& entries) const;
    const TownWalks& Walks(int mapIndex) const { return m_walks.at(mapIndex); }

private:
    void Check(const TownPlan& plan, Names& names) const;
    void AddTables(Entries& entries) const;

    std::vector<TownPlan> m_maps; // in the order of the tale, as the catalogue lists them
    std::map<int, TownWalks> m_walks;
};

} // namespace fernhill::content
