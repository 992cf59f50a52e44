#include "game/hud/settings/WipePrompt.h"

#include "game/core/app/MergeApp.h"
#include "game/core/player/DataWipe.h"
#include "game/core/text/Tip.h"
#include "game/hud/messages/UIMessageBox.h"

namespace fernhill {

namespace {

constexpr float TipSeconds = 2, SecondsUntilExit = 0.5f;

// The game ends also after a failure, since it saves nothing any more; that tip stays long enough to be read.
void ReportAndExit(bool isDeleted)
{
    Timer::AddDelayFunc(isDeleted ? SecondsUntilExit : TipSeconds, [] { MergeApp::RealInstance().Exit(); });
    Tip::ShowText(isDeleted ? "Delete Data Success!" : "Some data could not be deleted.");
}

void Ask(Task<bool> (*wipe)())
{
    Windows()
        .Get<UIMessageBox>()
        ->SetTitle("Delete Alert")
        .SetTips("Do you want to delete all data?")
        .SetLeftButton(nullptr)
        .SetRightButton([wipe] { wipe().Then(&ReportAndExit); })
        .ShowMessage();
}

} // namespace

void WipePrompt::ClearUserData()
{
    Windows().ClosePop();
    Ask(&DataWipe::ClearUserData);
}

void WipePrompt::ClearLocalData()
{
    Ask(&DataWipe::ClearLocalData);
}

} // namespace fernhill
