#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/scene/ClipPlayer.h"
#include "game/core/util/PrivateTimer.h"

namespace fernhill {

// A speech bubble in three sizes, of which the length of the line picks one. Each label has its "BG" beside it.
class SpeechBubble : public Component {
public:
    Ref<Node> roleTransform;

protected:
    // The lengths, in UTF-16 units, at which the medium and the large size begin.
    struct Limits {
        size_t medium, large;
    };

    SpeechBubble() : Component(LateUpdates) {}

    void ShowLine(std::string_view dialog, Limits chinese, Limits others);
    Node& Container() const { return *labelTypes[curDialogIndex]->GetNode().Parent(); }
    Node& Background() const { return *Container().FindPath("BG"); }
    Vec2 HalfScreen() const;   // in the canvas's units
    Vec2 RoleOnScreen() const; // the same, from the screen's middle
    float MapScale() const;    // of a map unit in those

private:
    COMPONENT(SpeechBubble, Component, labelTypes)

    std::vector<Ref<Label>> labelTypes;
    size_t curDialogIndex = 0;
};

// The bubble over a role on the map. It shrinks with the map, and at the screen's edges it opens to the other side. It
// isn't seen while its role is out of view.
class RoleDialog final : public SpeechBubble {
public:
    void SetDialog(std::string_view dialog);
    void ShowDialog(float time);
    void HideDialog(Callback<> cb = {}); // does nothing, and doesn't call back, when it is hidden
    void HideDialogFast();

    bool inScreen = false;

private:
    COMPONENT(RoleDialog, SpeechBubble, tail)

    void OnLateUpdate() override;
    void Play(float speed);
    Box Area(Vec2 dir) const; // from the tip of the tail, when it opens in that direction
    void UpdateDialogDir(Vec2 dir);

    Vec2 tail; // from its tip to the background's nearest corner
    PrivateTimer _timer;
    bool isShow = false;
};

// A bubble of constant size that is pushed into the screen instead of being mirrored.
class MainRoleDialog final : public SpeechBubble {
public:
    // --- Nobody uses this yet: for somebody who speaks while the map moves.
    void SetDialog(std::string_view dialog);

private:
    COMPONENT(MainRoleDialog, SpeechBubble)

    void OnLateUpdate() override;
};

} // namespace fernhill
