#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// The chain window. Explains one item: its chain, what it yields and where it comes from.
//
//     const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
//     info->SetItem(group, level, true, true);
//     Windows().Pop(info);
class UIMergeItemInfo final : public UIWindow {
public:
    UIMergeItemInfo();
    ~UIMergeItemInfo() override;

    // forceShow: in full colour even if the player has never seen it. popFromGame: offers hints and flash sales.
    void SetItem(int groupId, int mergeLevel, bool forceShow, bool popFromGame);
    void PopItemInfo(int groupId, int mergeLevel); // shows another item; OnClickBack returns
    void OnClickBack();

private:
    std::string GetUIName() const override { return "UIMergeItemInfo"; }
};

} // namespace fernhill
