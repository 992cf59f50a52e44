#pragma once

#include "engine/canvas/Controls.h"
#include "framework/Engine.h"
#include "game/city/missions/MissionManager.h"

namespace fernhill {

// The pin over the place of one current mission: grey while the player can't pay for it, with the material that is
// missing. A tap opens the mission.
class MissionMarker final : public Component {
public:
    static constexpr float BelowTip = 110; // lies what it marks

    // Above the roof of what the mission mends, else above the debris that it clears. None on another map, and
    // none when it can't be done now.
    static std::optional<Vec2> PlaceOf(const MissionManager::Mission& mission);

    void Show(const MissionManager::Mission& mission, Vec2 tip);

    Vec2 place; // of its tip on the map

private:
    COMPONENT(MissionMarker, Component, button, picture, price, missing, material, amount)

    void OnStart() override;

    const MissionManager::Mission* m_mission = nullptr;
    Ref<Button> button;
    Ref<Image> picture;
    Ref<Label> price, amount;
    Ref<Node> missing;
    Ref<Image> material;
};

// Keeps a marker over each place that can be mended now. Away during scenes and while the player chooses looks.
class MissionMarkers final : public Component {
public:
    MissionMarkers() : Component(LateUpdates) {}

private:
    COMPONENT(MissionMarkers, Component)

    void OnLateUpdate() override;
    void Refresh();
    void Follow() const;
    void LookAtNext() const;

    std::vector<Ref<MissionMarker>> m_markers; // shown or spare
    bool m_isHidden = false, m_isInStory = false;
    float m_wait = 0;
};

} // namespace fernhill
