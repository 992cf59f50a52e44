#pragma once

#include "game/tutorial/overlay/UIFtue.h"
#include "game/tutorial/steps/Summary.h"
#include "tutorial/FtueStep.h"

// Steps that drive the overlay: its start and end, masks, hands and Marlo's lines. All continue at once.
namespace fernhill::ftue {

UIFtue& TakeOverlay(FtueRun& run);       // it is cleared and hidden at the end of the run
void LockHud(FtueRun& run, bool locked); // until the end of the run at most

// Shows the overlay and locks the map, the HUD and all windows.
struct StartFtue final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "开始FTUE"; }
    DESCRIBED(StartFtue, InstantStep)
};

struct EndFtue final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "结束FTUE"; }
    DESCRIBED(EndFtue, InstantStep)
};

// ---- Masks

// Lights tiles and controls. Each list that isn't empty resets the ones before it: cells, then paths, then ids.
struct LightingStep : InstantStep {
    std::vector<Position> itemPosList;
    std::vector<int> itemMergeIdList;
    std::vector<std::string> uiItemPahtList;

    void Light() const;
    std::string DumpLists() const;
    DESCRIBED(LightingStep, InstantStep, itemPosList, itemMergeIdList, uiItemPahtList)
};

struct ShowMask final : LightingStep {
    enum class MaskType { FullScreen, GameArea };
    friend ENUM_NAMES(MaskType, FullScreen, GameArea)

    MaskType mask = MaskType::FullScreen;

    void Act() override;
    std::string DumpLogic() const override { return Format("显示遮罩 mask = {0}\n{1}", EnumName(mask), DumpLists()); }
    DESCRIBED(ShowMask, LightingStep, mask)
};

struct UpdateMask final : LightingStep {
    void Act() override;
    std::string DumpLogic() const override { return "更新遮罩\n" + DumpLists(); }
    DESCRIBED(UpdateMask, LightingStep)
};

struct HideMask final : InstantStep {
    void Act() override { TakeOverlay(Run()).HideFtueMask(); }
    std::string DumpLogic() const override { return "删除遮罩"; }
    DESCRIBED(HideMask, InstantStep)
};

// Lights the first order.
struct ShowMaskForTask final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "显示任务遮罩"; }
    DESCRIBED(ShowMaskForTask, InstantStep)
};

// Lights the tiles from which the first order's first item can come.
class ShowMaskForTaskItem final : public InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "更新任务物件遮罩 pos:" + Summary(pos); }
    DESCRIBED(ShowMaskForTaskItem, InstantStep)

    std::vector<Position> pos;
};

// Lights the free refill in the energy window.
struct FirstNoHeartShowMask final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "免费体力高亮按钮"; }
    DESCRIBED(FirstNoHeartShowMask, InstantStep)
};

// ---- Hands

struct ShowDragFinger final : InstantStep {
    Position from, to;

    void Act() override;
    std::string DumpLogic() const override { return "显示拖拽手指 from:" + Summary(from) + " to:" + Summary(to); }
    DESCRIBED(ShowDragFinger, InstantStep, from, to)
};

// On the board: on the item `id`, or without one on the cell `pos`. Otherwise on an object.
struct ShowClickFinger final : InstantStep {
    bool forMergeArea = false;
    Position pos{-1, -1};
    int id = -1;
    std::string aimObjPath;
    Position offSet; // interface units
    bool doubleClick = false;

    void Act() override;
    std::string DumpLogic() const override { return "显示点击手指 pos:" + Summary(pos); }
    DESCRIBED(ShowClickFinger, InstantStep, forMergeArea, pos, id, aimObjPath, offSet, doubleClick)
};

struct HideFinger final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "隐藏手指"; }
    DESCRIBED(HideFinger, InstantStep)
};

// ---- Marlo

struct ShowFtueDialog : InstantStep {
    std::string content; // a text key
    UIFtue::DialogAnchor anchor = UIFtue::DialogAnchor::Center;
    Position offset; // interface units

    void Act() override;
    std::string DumpLogic() const override { return "开始对话 " + content; }
    DESCRIBED(ShowFtueDialog, InstantStep, content, anchor, offset)
};

struct ShowFtueDialogAB final : ShowFtueDialog {
    DESCRIBED(ShowFtueDialogAB, ShowFtueDialog)
};

struct HideFtueDialog final : InstantStep {
    void Act() override { TakeOverlay(Run()).HideDialog(); }
    std::string DumpLogic() const override { return "隐藏对话"; }
    DESCRIBED(HideFtueDialog, InstantStep)
};

} // namespace fernhill::ftue
