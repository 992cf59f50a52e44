#pragma once

#include "tutorial/FtueStep.h"

// Steps that wait for time, bundle other steps or switch views.
namespace fernhill::ftue {

class Sys_DelayTime final : public FtueStep {
public:
    float delay = 0; // seconds

    DESCRIBED(Sys_DelayTime, FtueStep, delay)

private:
    void Begin() override;
    void Update() override;

    double m_targetTime = 0;
};

// Executes several steps in one frame and waits for none of them.
class Sys_SameFrameLogic final : public InstantStep {
public:
    PolyList<IFtueBehaviour> logics;

    DESCRIBED(Sys_SameFrameLogic, InstantStep, logics)

private:
    void Act() override;
};

// Shows and hides registered views; continues when one of them says so.
class Sys_FtueView final : public FtueStep {
public:
    enum class Mode { Show, Hide };
    friend ENUM_NAMES(Mode, Show, Hide)
    struct ViewItem {
        Mode mode = Mode::Show;
        std::string viewName;
        std::unique_ptr<IFtueViewSetting> viewSetting;

        DESCRIBED(ViewItem, void, mode, viewName, viewSetting)
    };

    std::vector<ViewItem> ftueView;

    DESCRIBED(Sys_FtueView, FtueStep, ftueView)

private:
    void Begin() override;
};

} // namespace fernhill::ftue
