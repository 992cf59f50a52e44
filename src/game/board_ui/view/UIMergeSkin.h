#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/scene/Tween.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// The cloth behind the main board, and the layer that dims what lies under it while it fades.
class UIMergeSkin final : public UIBase {
public:
    UIMergeSkin();
    ~UIMergeSkin() override;

    void SetSkin(int skinId);
    void Fade(bool show);

private:
    Child<CanvasGroup> m_canvasGroup{this, "MergeAreaBG"};
    Child<Image> m_imageTop{this, "ImageTop"}, m_imageCenter{this, "ImageCenter"}, m_imageBottom{this, "ImageBottom"};
    Ref<Node> m_underMask;
    Tween m_bgTween;
};

} // namespace fernhill
