#pragma once

#include "game/core/app/hubs/HudHub.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// One button of the HUD: shows what HudHub::buttons answers, with the parts that its layout has.
class HudButtonView final : public UIBase {
public:
    HudButtonView(Ref<Node> node, const std::function<HudButton()>& source) : UIBase(node), m_source(source) {}

    void Refresh();
    void OnUpdate() override;
    void Tap() const;

private:
    Child<Image> m_icon{this, "Icon", Optional};
    Child<Node> m_dot{this, "Dot", Optional};
    Child<Label> m_time{this, "Time", Optional};
    Child<Image> m_progress{this, "ProcessMask", Optional};
    Child<Label> m_progressText{this, "ProcessText", Optional};

    const std::function<HudButton()>& m_source;
    std::shared_ptr<const HudButton> m_button = std::make_shared<HudButton>(); // as of the last refresh
};

} // namespace fernhill
