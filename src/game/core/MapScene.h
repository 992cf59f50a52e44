#pragma once

#include "engine/base/Completion.h"
#include "engine/base/Math.h"
#include "engine/scene/Node.h"
#include "framework/Engine.h"

#include <optional>
#include <string>

namespace fernhill {

// The place that the map state shows. The town puts its own in this one's place (GameHubs::map); here there is only a
// meadow.
class MapScene {
public:
    virtual ~MapScene();

    // A group of buildings that the player may want to see.
    struct Place {
        int map = 0;
        int chapter = 0;
        std::string name;
        Vec2 selectPos; // where to look; none when zero
    };

    virtual int NeedLoadMapIndex() const { return 0; } // the map of the player's next mission
    virtual int DisplayCurrentChapter() const { return 0; }
    virtual int CurrentMapIndex() const { return 0; }  // the one that is loaded
    virtual std::optional<Place> FindPlace(int buildingGroup) const { return (void)buildingGroup, std::nullopt; }

    virtual void Load(int map);                        // instead of the loaded one
    virtual bool IsLoading() const { return false; }
    virtual void OnEntered() {}                        // the loading screen goes away
    virtual void Show(bool shown);                     // while a board covers it, it is off
    virtual void LookAt(Vec2 position) { (void)position; }
    virtual void PlayNewPlayerStory(Completion finished) { finished(); }

private:
    Ref<Node> m_ground;
};

} // namespace fernhill
