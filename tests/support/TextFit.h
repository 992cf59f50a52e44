#pragma once

#include "engine/base/Text.h"
#include "engine/canvas/Graphic.h"

namespace fernhill::tests {

// The labels whose text is larger than their box, even after shrinking, one line each.
inline std::string OverflowingTexts(const std::vector<engine::Ref<engine::Label>>& labels)
{
    using namespace engine;
    constexpr float Rounding = 2;
    constexpr float Leading = 0.3f; // the part of a line above and below its letters, in font sizes
    std::string faults;
    for (const Ref<Label>& label : labels) {
        const Vec2 box = label->Size();
        if (label->Text().empty() || box.x <= 0 || box.y <= 0)
            continue;
        TextLayout text;
        text.Set(label->Text(), label->ShownStyle(), box);
        const Vec2 size = text.Size();
        if (size.x <= box.x + Rounding && size.y - Leading * text.FontSize() <= box.y + Rounding)
            continue;
        const Node& node = label->GetNode();
        faults += Format("{0}/{1}: \"{2}\" needs {3} x {4} and has {5} x {6}\n", node.Parent()->Name(), node.Name(),
                         label->Text(), int(size.x), int(size.y), int(box.x), int(box.y));
    }
    return faults;
}

} // namespace fernhill::tests
