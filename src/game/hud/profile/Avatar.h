#pragma once

#include "engine/canvas/Graphic.h"
#include "ui/windows/Child.h"

namespace fernhill {

// A head in a frame: the style `avatar`. What the player doesn't own is grey.
class Avatar final : public NamesChildren {
public:
    explicit Avatar(Node& node) : NamesChildren(node) {}
    void Show(int headId, int frameId);

private:
    Child<Image> m_frame{this, "ImageFrame"}, m_head{this, "ImageHead"}, m_frameMask{this, "ImageFrameMask"};
};

} // namespace fernhill
