#pragma once

#include "content/Atlases.h"
#include "content/Layouts.h"
#include "content/Motions.h"
#include "content/People.h"
#include "content/Texts.h"
#include "content/board/BoardTables.h"
#include "content/little_games/LittleGames.h"
#include "content/sound/Sounds.h"
#include "content/stages/Stages.h"
#include "content/stories/Stories.h"
#include "content/town/Town.h"

namespace fernhill::content {

// Writes one archive a bundle, as content/bundles.yaml names them. Bundles with unchanged sources are skipped.
class Bundles {
public:
    // The tools' own sources count as inputs, too.
    Bundles(std::filesystem::path contentFolder, std::filesystem::path outFolder);

    // Gives the number of bundles that were written.
    int Compile();

private:
    struct Bundle {
        std::string name;
        std::vector<std::pair<std::string, std::string>> entries; // names and contents
        std::vector<std::string> atlases;
        Origins origins;
    };

    Bundle Gather(const std::string& name, const Source& listed);
    void FindHomes(const Source& bundles);
    std::string HomeOf(const std::string& atlas) const;
    std::vector<std::string> AtlasesOf(const Source& listed) const;
    std::string Compiled(const std::filesystem::path& file, std::string_view folder);
    void AddTexts(const Source& listed, Bundle& bundle) const;
    void CheckLeftovers(const Source& bundles) const;
    void WriteLists(const Source& bundles) const;
    void RemoveUnlisted(const Source& bundles) const;

    std::filesystem::path m_content, m_out;
    std::string m_codeVersion;
    Names m_names;
    Atlases m_atlases;
    Town m_town;
    People m_people;
    Layouts m_layouts;
    BoardTables m_board;
    LittleGames m_littleGames;
    Motions m_motions;
    Stories m_stories;
    Texts m_texts;
    Stages m_stages;
    Sounds m_sounds;
    std::map<std::string, std::string> m_homes; // by a building's picture, the only map on which it stands; or ""
};

} // namespace fernhill::content
