#pragma once

#include "content/stories/Play.h"

namespace fernhill::content {

// Turns content/stories into the mission tables, their texts and all scripts. See the README there.
class Stories {
public:
    Stories(const std::filesystem::path& contentFolder, Ways::WalksOf walks, Names& names);

    // Entry names and contents of what goes into this bundle.
    std::vector<std::pair<std::string, std::string>> EntriesOf(std::string_view bundle) const;
    const Source& Texts() const { return m_texts; }    // English, as a file of texts would give them
    const std::string& Tale() const { return m_tale; } // all scenes as one text, in the order of play

private:
    struct Mission {
        int chapter, major, minor;
        const Source& source;
        MapChange change;

        Progress Step() const { return {chapter, major}; }
        std::string Key() const; // "5-3-2"
    };

    static Vec2 MiddleOf(const std::vector<Mission>& chapter); // of all that it mends on its last map
    void AddChapter(const Source& chapter, const std::vector<Mission>& missions);
    void AddScenes(const Source& scenes);
    void ReadTale(const std::filesystem::path& folder);
    std::vector<Mission> ReadMissions(int chapter, const Source& written) const;
    void AddMissionRows(const Mission& mission, const std::vector<Mission>& all);
    void AddStepRows(const std::vector<Mission>& missions);
    void AddPlay(Play::Setting setting, const Source& at, const Source& beats);
    void AddTemplate(engine::Value tree, const Source& at);
    void AddText(const std::string& key, const Source& text);
    engine::Value& AddRow(const std::string& table);

    std::string Icon(const Mission& mission);
    std::string Things(const Source& counts) const; // "type,id,count;..."

    Names& m_names;
    Places m_places;
    Ways m_ways;
    std::optional<Cast> m_cast;
    std::map<std::string, Source> m_scenes; // of the missions that have yet to be added, by key
    std::string m_tale;
    Source m_things, m_texts;
    std::map<std::string, engine::Value> m_rows; // by table
    std::vector<engine::Value> m_templates;
};

} // namespace fernhill::content
