#pragma once

#include "engine/canvas/Controls.h"
#include "engine/scene/Tween.h"
#include "ui/effects/Typewriter.h"
#include "ui/windows/Child.h"

namespace fernhill {

// The box of a dialogue window, the style `dialogue box`: the speaker's portrait and name on their side, and the line,
// which is typed letter by letter. The box is as high as the whole line.
class UIDialogItem {
public:
    explicit UIDialogItem(NamesChildren* window) : m_root(window, "DialogItem") {}

    struct Speaker {
        bool isRight;
        std::string name, picture;
    };
    void Show(const Speaker& speaker, const std::string& text);
    void Reset();
    bool CompleteLine(); // false when it was complete already

    Child<Node> m_root;
    Child<Button> m_buttonSkip{m_root, "m_buttonSkip"};

private:
    Child<Node> m_content{m_root, "m_content"};
    Child<Image> m_imageHeadLeft{m_root, "m_imageHeadLeft"}, m_imageHeadRight{m_root, "m_imageHeadRight"};
    Child<Node> m_imageBgLeft{m_root, "m_imageBgLeft"}, m_imageBgRight{m_root, "m_imageBgRight"};
    Child<Label> m_textNameLeft{m_root, "m_textNameLeft"}, m_textNameRight{m_root, "m_textNameRight"};
    Child<Label> m_textContent{m_root, "m_textContent"};
    Child<Typewriter> m_typewriter{m_root, "m_textContent"};
    Tween m_delay; // before the typewriter starts
};

} // namespace fernhill
