/*
 * Declares tutorial steps that carry their table data but leave the screen as it is. Their fields,
 * where they have some, go through DESCRIBED, DumpLogic gives a readable line for each step, and
 * the rest comes from InstantStep. ShowMapMask alone overrides Act, and even that only hands the
 * step to its run. The Summary overloads turn lists, ids and cells into text for the dumps.
 */
#pragma once

#include "game/tutorial/steps/Summary.h"
#include "tutorial/FtueStep.h"

// Steps that belong to the table's format but have no effect: they only continue, like their base.
namespace fernhill::ftue {

struct FTUESeparator final : InstantStep {
    std::string desc;

    // The text is fixed: `desc` is listed in DESCRIBED but doesn't appear here.
    std::string DumpLogic() const override { return "还未设置"; }
    DESCRIBED(FTUESeparator, InstantStep, desc)
};

struct SortUIMergeTask final : InstantStep {
    std::string DumpLogic() const override { return "UIMergeTask排序"; }
    DESCRIBED(SortUIMergeTask, InstantStep)
};

struct ShowDialog final : InstantStep {
    int groupId = 0, index = 0;

    std::string DumpLogic() const override { return Format("显示剧情对话 groupId:{0} index:{1}", groupId, index); }
    DESCRIBED(ShowDialog, InstantStep, groupId, index)
};

struct ShowFirstDialog final : InstantStep {
    std::string DumpLogic() const override { return "显示初始对话"; }
    DESCRIBED(ShowFirstDialog, InstantStep)
};

struct ShowBeginStory final : InstantStep {
    std::string DumpLogic() const override { return "显示开始三联图"; }
    DESCRIBED(ShowBeginStory, InstantStep)
};

struct PopUIMaterialHelp final : InstantStep {
    std::string DumpLogic() const override { return "弹出建材帮助UI"; }
    DESCRIBED(PopUIMaterialHelp, InstantStep)
};

struct PopUIHowToPlay final : InstantStep {
    std::string DumpLogic() const override { return "弹出游戏帮助UI"; }
    DESCRIBED(PopUIHowToPlay, InstantStep)
};

struct ShowMapMask final : InstantStep {
    std::vector<std::string> highlightPaths;

    // Makes this step the run's dynamic parameter, as the mask steps of the overlay do; no path is
    // looked up or lit.
    void Act() override { Run().SetFtueDynamicParameter(*this); }
    // Summary joins the paths with a bar, so "A" and "B" give A|B; an empty list leaves just the
    // label.
    std::string DumpLogic() const override { return "显示地图遮罩 " + Summary(highlightPaths); }
    DESCRIBED(ShowMapMask, InstantStep, highlightPaths)
};

struct UpdateMapMask final : InstantStep {
    std::vector<std::string> highlightPaths;

    std::string DumpLogic() const override { return "更新地图遮罩 " + Summary(highlightPaths); }
    DESCRIBED(UpdateMapMask, InstantStep, highlightPaths)
};

struct HideMapMask final : InstantStep {
    std::string DumpLogic() const override { return "删除地图遮罩"; }
    DESCRIBED(HideMapMask, InstantStep)
};

struct MoveCamera final : InstantStep {
    Position point;
    float duration = 0.5f;

    std::string DumpLogic() const override
    {
        // Summary writes the word Position for a cell, so two moves that differ only in `point`
        // dump the same text.
        return Format("相机移动 point:{0} duration:{1}", Summary(point), duration);
    }
    DESCRIBED(MoveCamera, InstantStep, point, duration)
};

struct ZoomCamera final : InstantStep {
    float zoom = 0, duration = 0.5f;

    std::string DumpLogic() const override { return Format("相机缩放 zoom:{0} duration:{1}", zoom, duration); }
    DESCRIBED(ZoomCamera, InstantStep, zoom, duration)
};

struct MoveZoomCamera final : InstantStep {
    Position fromPoint, toPoint;
    float moveDuration = 0.5f, fromZoom = 0, toZoom = 0, zoomDuration = 0.5f;

    std::string DumpLogic() const override
    {
        // The zoom values come first although the fields start with the points. Placeholders
        // follow the argument order: 0 to 2 are the zoom, 3 to 5 the move.
        return Format("相机缩放 from:{0} to:{1} duration:{2}\n相机移动 from:{3} to:{4} duration:{5}", fromZoom, toZoom,
                      zoomDuration, Summary(fromPoint), Summary(toPoint), moveDuration);
    }
    DESCRIBED(MoveZoomCamera, InstantStep, fromPoint, toPoint, moveDuration, fromZoom, toZoom, zoomDuration)
};

struct SwitchMap final : InstantStep {
    int mapId = 0;

    // Summary makes a string of the id first; adding the int straight to the literal would move
    // the pointer instead of appending digits.
    std::string DumpLogic() const override { return "切换地图 " + Summary(mapId); }
    DESCRIBED(SwitchMap, InstantStep, mapId)
};

} // namespace fernhill::ftue
