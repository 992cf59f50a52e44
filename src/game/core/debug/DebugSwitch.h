#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

namespace fernhill {

// What developers switch on to try things: the fields of this component in the main scene, some of them also in the
// developer panel. Players have them all off. A development build shows this component's node, which says so.
class DebugSwitch final : public Component {
public:
    // The one in the scene. A scene without it has them all off: `if (DebugSwitch::Instance->bSkipNewStory)`.
    struct Access {
        DebugSwitch* operator->() const;
    };
    static constexpr Access Instance{};

    // --- The map
    bool SkinNewUIWithEdit = false; // the player's looks can be edited, however few there are
    bool bEditMapNotUnload = false; // what was loaded for the map stays and is seen
    bool bSkipNewStory = false;     // new players start without their story
    bool bNotPopWindow = false;     // nothing pops up by itself
    bool skipDialog = false;        // develop mode: dialogues are over at once

    // --- Boards
    bool OpenBubbleTest = false;   // develop mode: every merge makes a bubble
    bool TestRepeatBubble = false; // every bubble decision is first simulated, and its rates are logged
    bool AutoMergeOpen = false;
    float AutoMergeSpeed = 3;
    bool AutoProduct = false;           // develop mode: producers produce
    bool littleGameForceTarget = false; // develop mode: producers of a collecting game give what it wants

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
