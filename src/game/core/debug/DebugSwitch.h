#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// Developer switches: the fields of this component in the main scene, some also in the developer panel. All are off for
// players. A development build shows this component's node as a marker.
class DebugSwitch final : public Component {
public:
    // The one in the scene. A scene without it has them all off: `if (DebugSwitch::Instance->bSkipNewStory)`.
    struct Access {
        DebugSwitch* operator->() const;
    };
    static constexpr Access Instance{};

    // --- The map
    bool SkinNewUIWithEdit = false; // skins can be edited, however few there are
    bool bEditMapNotUnload = false; // the map's nodes stay loaded and visible
    bool bSkipNewStory = false;     // new players start without their story
    bool bNotPopWindow = false;     // nothing pops up by itself
    bool skipDialog = false;        // develop mode: dialogues are skipped

    // --- Boards
    bool OpenBubbleTest = false;   // develop mode: every merge makes a bubble
    bool TestRepeatBubble = false; // every bubble decision is first simulated, and its rates are logged
    bool AutoMergeOpen = false;
    float AutoMergeSpeed = 3;
    bool AutoProduct = false;           // develop mode: producers run without taps
    bool littleGameForceTarget = false; // develop mode: a collecting game's producers give its targets

    // --- Cards, in develop mode
    bool CardPackageFree = false;
    int CardPackageFinishGroup = 0; // a package completes that many groups

    bool ShowThinkAnalyticsLog = false;

private:
    void OnStart() override;

    COMPONENT(DebugSwitch, Component, SkinNewUIWithEdit, bEditMapNotUnload, bSkipNewStory, bNotPopWindow, skipDialog,
              OpenBubbleTest, TestRepeatBubble, AutoMergeOpen, AutoMergeSpeed, AutoProduct, littleGameForceTarget,
              CardPackageFree, CardPackageFinishGroup, ShowThinkAnalyticsLog)
};

} // namespace fernhill
