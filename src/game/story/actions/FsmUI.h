#pragma once

#include "engine/canvas/Graphic.h"
#include "framework/Engine.h"

namespace fernhill {

// A full screen of a story, and no window: when it first becomes active it moves on top of the interface.
class FsmUI : public Component {
public:
    void Hide(); // sets its animator's trigger "hide"

    // --- Nobody uses this yet: for a story that is cut short while its screens are up.
    static void DestoryAll();

protected:
    virtual void Init() {}

private:
    COMPONENT(FsmUI, Component)

    void OnStart() override;
    void OnDestroy() override;

    static inline std::vector<Ref<FsmUI>> s_screens;
};

// A chapter's banner.
class NewChapter final : public FsmUI {
    COMPONENT(NewChapter, FsmUI, chapter)

    int chapter = 0;
};

// A caption between two lines, on a dark screen.
class ScreenDark final : public FsmUI {
    COMPONENT(ScreenDark, FsmUI, content, darkTime, labelContent, leftLine, rightLine)

    void Init() override;

    std::string content; // a text's key
    float darkTime = 3;
    Ref<Label> labelContent;
    Ref<Node> leftLine, rightLine;
};

} // namespace fernhill
