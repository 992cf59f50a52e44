#pragma once

#include "game/core/states/MapScene.h"

namespace fernhill {

// The town, as the map state sees it.
class TownScene final : public MapScene {
    int NeedLoadMapIndex() const override;
    int CurrentMapIndex() const override;
    int DisplayCurrentChapter() const override;
    int OpenMapCount() const override;

    void Load(int map) override;
    bool IsLoading() const override;
    void OnEntered() override;
    void Show(bool shown) override;
    void PlayNewPlayerStory(Completion finished) override;

    int MapOfBuilding(int buildingGroup) const override;
    void LookAtBuilding(int buildingGroup) override;
};

} // namespace fernhill
