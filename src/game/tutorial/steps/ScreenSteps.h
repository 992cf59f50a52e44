#pragma once

#include "game/tutorial/steps/Summary.h"
#include "tutorial/steps/ClickStep.h"

// Steps that press buttons, drive the orders panel and the HUD, open windows and pace a lesson.
namespace fernhill::ftue {

// ---- Buttons

// Opens the locks of StartFtue for its one press.
class WaitingClick : public ClickStep {
    void Press(Ref<Button> button) override;
    std::string DumpLogic() const override;
    DESCRIBED(WaitingClick, ClickStep)
};

struct WaitingClickTask final : WaitingClick {
    std::vector<Position> pos; // cells of the order's items

    // --- Nobody uses these yet: for a lesson whose hand must stop later.
    void KeepData() { Run().SetFtueDynamicParameter(*this); } // for StopTaskLoopAgile
    DESCRIBED(WaitingClickTask, WaitingClick, pos)
};

struct StopTaskLoopAgile final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "停止任务引导Loop动画"; }
    DESCRIBED(StopTaskLoopAgile, InstantStep)
};

// ---- The orders panel

// Keeps the panel from sorting and scrolling, as it must while one of its parts is lit.
struct UIMergeTopNotUpdate final : InstantStep {
    bool m_bNotUpdate = false;

    void Act() override;
    std::string DumpLogic() const override { return "UIMergeTopNotUpdate"; }
    DESCRIBED(UIMergeTopNotUpdate, InstantStep, m_bNotUpdate)
};

struct UIMergeTopScrollTo final : FtueStep {
    int m_nIndex = 0;

    void Begin() override;
    std::string DumpLogic() const override { return "UIMergeTopScrollTo"; }
    DESCRIBED(UIMergeTopScrollTo, FtueStep, m_nIndex)
};

// ---- The HUD and other objects. A lesson that is cut short puts them back.

struct HideHud final : FtueStep {
    void Begin() override;
    std::string DumpLogic() const override { return "隐藏Hud"; }
    DESCRIBED(HideHud, FtueStep)
};

struct ShowHud final : FtueStep {
    void Begin() override;
    std::string DumpLogic() const override { return "显示Hud"; }
    DESCRIBED(ShowHud, FtueStep)
};

struct HideObject final : InstantStep {
    std::string path;

    void Act() override;
    std::string DumpLogic() const override { return "隐藏物体 " + path; }
    DESCRIBED(HideObject, InstantStep, path)
};

struct ShowObject final : InstantStep {
    std::string path;

    void Act() override;
    std::string DumpLogic() const override { return "显示物体 " + path; }
    DESCRIBED(ShowObject, InstantStep, path)
};

struct ShowUnlockContainerStore final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "显示容器仓库解锁提示"; }
    DESCRIBED(ShowUnlockContainerStore, InstantStep)
};

struct HideUnlockContainerStore final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "隐藏容器仓库解锁提示"; }
    DESCRIBED(HideUnlockContainerStore, InstantStep)
};

// ---- Pop-ups, which the player closes

struct PopTutorial final : InstantStep {
    enum class TutorialType { Item, OpenTreasure, Bag, Merge };
    friend ENUM_NAMES(TutorialType, Item, OpenTreasure, Bag, Merge)

    TutorialType type = TutorialType::Item;
    int itemId = 0;

    void Act() override;
    std::string DumpLogic() const override { return "展示教程UI"; }
    DESCRIBED(PopTutorial, InstantStep, type, itemId)
};

// Makes the refill of the open energy window free.
struct FirstNoHeart final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "刷新免费体力模式"; }
    DESCRIBED(FirstNoHeart, InstantStep)
};

// Also gives some energy.
struct PopContainerBasketInfo final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "展示容器背包UI"; }
    DESCRIBED(PopContainerBasketInfo, InstantStep)
};

struct PopSpContainerInfo final : InstantStep {
    void Act() override;
    std::string DumpLogic() const override { return "展示特殊容器UI"; }
    DESCRIBED(PopSpContainerInfo, InstantStep)
};

// ---- Pacing

// Frames of a sixtieth of a second, and at most 0.2 s.
class DelayFrame final : public FtueStep {
public:
    int frameCount = 0;

    std::string DumpLogic() const override { return "延迟" + Summary(frameCount) + "帧"; }
    DESCRIBED(DelayFrame, FtueStep, frameCount)

private:
    void Begin() override;
    void Update() override;

    float m_delay = 0;
};

struct WaitIfGlobalFlowRunning final : FtueStep {
    void Update() override;
    std::string DumpLogic() const override { return "等GlobalFlow结束继续"; }
    DESCRIBED(WaitIfGlobalFlowRunning, FtueStep)
};

} // namespace fernhill::ftue
