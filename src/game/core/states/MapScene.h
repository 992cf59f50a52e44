#pragma once

#include "engine/base/calls/Completion.h"
#include "framework/Engine.h"

namespace fernhill {

// The place that the map state shows. The town puts its own in this one's place (GameHubs::map); this one is empty.
class MapScene {
public:
    static constexpr int MapCount = 4;

    virtual ~MapScene() = default;

    virtual int NeedLoadMapIndex() const { return 0; } // of the player's next mission
    virtual int CurrentMapIndex() const { return 0; }  // the one that is loaded
    virtual int DisplayCurrentChapter() const { return 0; }
    virtual int OpenMapCount() const { return 1; } // the introduction map counts first

    virtual void Load(int map) { (void)map; } // instead of the loaded one
    virtual bool IsLoading() const { return false; }
    virtual void OnEntered() {}                    // the loading screen goes away
    virtual void Show(bool shown) { (void)shown; } // it is off while a board covers it

    virtual void PlayNewPlayerStory(Completion finished) { finished(); }
    virtual int MapOfBuilding(int buildingGroup) const { return (void)buildingGroup, 0; }
    virtual void LookAtBuilding(int buildingGroup) { (void)buildingGroup; }
};

} // namespace fernhill
