#pragma once

#include "framework/wiring/Instance.h"
#include "game/core/items/MergeReward.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// A small bubble beside a reward's picture that says what is inside: the number of a package's cards, or a hint. It
// goes after three seconds, or with the next touch.
class UICardPackageTip final : public Single<UICardPackageTip>, public Object {
public:
    UICardPackageTip();
    ~UICardPackageTip() override;

    void ShowTip(const MergeReward& reward, const Node& slot, Vec2 offset);
    void OnUpdate(); // every frame on the map
    void HideTip();

private:
    struct View : UIBase {
        using UIBase::UIBase;
        Child<Node> m_panelTip{this, "m_panelTip"}, package{this, "Package"};
        Child<Label> m_textCount{this, "m_textCount"}, m_textTip{this, "m_textTip"};
    };

    void PutBeside(const Node& slot, Vec2 offset);

    std::optional<View> m_view; // made at its first use
    Subscription m_touchBegin;
    bool m_isShow = false;
    float m_elapsed = 0;
};

} // namespace fernhill
