/*
 * Holds the tutorial steps that wait for a time, run a group of behaviours at once or switch
 * views. The delay compares the frame time in Update, while the view step hands its continuation
 * to each view it finds. Views are also held on the run, whose cleanup hides them.
 */
#include "tutorial/steps/FlowSteps.h"

#include "engine/base/time/FrameTime.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill::ftue {

void Sys_DelayTime::Begin()
{
    m_targetTime = FrameTime() + delay;
}

void Sys_DelayTime::Update()
{
    // Strictly later, so even a delay of 0 waits until the frame time has moved on.
    if (FrameTime() > m_targetTime)
        Continue();
}

void Sys_SameFrameLogic::Act()
{
    Guarded("SameFrameLogic", [this] {
        for (const std::unique_ptr<IFtueBehaviour>& step : logics) {
            if (step)
                step->Execute({});
        }
    });
}

void Sys_FtueView::Begin()
{
    FtueManager& manager = *FtueManager::Instance;
    bool hasView = false;
    for (const ViewItem& item : ftueView) {
        IFtueView* const view = manager.GetView(item.viewName);
        if (!view) {
            GameDebug::LogError("Ftue", "找不到View" + item.viewName);
            continue;
        }
        hasView = true;
        view->SetViewData(item.viewSetting.get());
        view->Execute(Continuation());
        item.mode == Mode::Hide ? manager.HideView(*view) : manager.ShowView(*view);
        Run().Hold("View " + item.viewName, [&manager, view] { manager.HideView(*view); });
    }
    // A missing view is skipped, but with none at all nobody would be left to call the
    // continuation.
    if (!hasView)
        Run().Abort("it has no view");
}

} // namespace fernhill::ftue
