#pragma once

#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "ui/windows/UIBase.h"

#include <optional>

namespace fernhill {

class UIMergeTop;

// The piggy bank above the board: how full it is, and the time that is left.
class UIPiggyBankItem final : public OrdersPanelEntry {
public:
    explicit UIPiggyBankItem(UIMergeTop& window) : m_window(window) {}

    Ref<Node> GetTransform() const override { return m_view ? m_view->GetObject() : nullptr; }
    void Refresh() override;
    void Update() override;

    // After an order's stars were counted in. A pig that has become full shows itself in the player's next pause.
    void OnCollectPiggyStart(Completion onComplete);

    // --- Nobody uses these yet: for a pig in a list that scrolls.
    bool IsVisiable() const; // its middle is on the screen
    void ResetPosition();

private:
    struct View : UIBase {
        using UIBase::UIBase;
        Child<Node> bg{this, "PigBg"};
        Child<Button> btn{this, "ButtonCollect"}, pigBtn{this, "PigImg"};
        Child<Image> progress{this, "Progress"}, pigImg{this, "PigImg"};
        Child<Label> progressText{this, "ProgressText"}, textTime{this, "PiggyTime"};
    };

    void Build();
    void ShowProgress(float progress);
    void RefreshWithAnim();
    void PlayEffect(Completion onComplete);
    void PopFullWindow();

    UIMergeTop& m_window;
    std::optional<View> m_view; // built when the piggy bank is first open
    Tween m_fill;
};

} // namespace fernhill
