#pragma once

#include "content/Source.h"
#include "engine/base/values/Math.h"

#include <map>
#include <optional>

namespace fernhill::content {

// A building group or a heap of debris of content/town, as stories name it.
struct Place {
    std::string name;
    int map = 0; // its index
    int id = 0;
    engine::Value position; // [x, y] on its map
    std::string picture;    // of a mission that is about it
    int attachments = 0;

    struct Train {
        bool isSeenComing = false, isSeenLeaving = false;
        engine::Vec2 camera; // how far the camera goes with it when it leaves
    };
    std::optional<Train> train;
};

// The places of all maps, by name. An unknown name fails with its line.
class Places {
public:
    struct Map {
        int index, firstChapter, lastChapter;
        std::string states; // the scene item that sets its buildings' states,
        int statesFrom = 0; // from this chapter on
    };

    explicit Places(const std::filesystem::path& townFolder);

    const std::vector<Map>& Maps() const { return m_maps; }
    const Place& Building(const Source& name) const;
    const Place& Debris(const Source& name) const;
    const Place& Any(const Source& name) const;

private:
    std::vector<Map> m_maps;
    std::map<std::string, Place> m_buildings, m_debris;
};

// What one mission changes on the map. Its table rows and its scripts are both made from this, so the map after a
// story and after a restart are the same.
struct MapChange {
    struct Attachment {
        const Place* building;
        int number; // from 1
    };

    // Reads `clear`, `drop`, `show`, `restore` and `attach` of a mission.
    static MapChange Read(const Source& mission, const Places& places);

    void Add(const MapChange& other);
    const Place* Subject() const;           // what the mission is mostly about; none when nothing changes
    void WriteTo(engine::Value& row) const; // the cells of "MissionTest" and "MissionMinorTest"

    std::vector<const Place*> clearJungle, showJungle, showBuilding, building;
    std::vector<Attachment> buildingAttach;
};

} // namespace fernhill::content
