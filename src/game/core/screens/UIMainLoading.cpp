/*
 * Shows the progress of the start on a screen taken from the scene, or on a copy from the "Main"
 * prefab when the scene has none. CreateView chooses a random tip and draws zero progress; each
 * SetProgress then redraws status, percentage and bar from the total alone.
 */
#include "game/core/screens/UIMainLoading.h"

#include "engine/base/values/Text.h"
#include "engine/scene/World.h"
#include "framework/app/GameApp.h"
#include "framework/data/LocalizationManager.h"
#include "game/core/util/NameFamily.h"
#include "ui/widgets/pictures/StartPicture.h"

namespace fernhill {

namespace {

constexpr int StatusCount = 4, TipCount = 4;

// Both families are numbered from 0, so four lines end at "UIMainLoading_3".
const NameFamily StatusLines{NameFamily::Text, "UIMainLoading_{0}", NameFamily::Numbers(0, StatusCount - 1)};
const NameFamily Tips{NameFamily::Text, "UIMainLoading_Tip_{0}", NameFamily::Numbers(0, TipCount - 1)};

// The scene's own screen is destroyed after the first start.
Ref<Node> CopyFromMainScene()
{
    const Ref<Node> original = GameBundleManager::GetPrefab("Main")->FindPath("UI/UIMainLoading");
    if (!original)
        return nullptr;
    Node& copy = original->Copy();
    copy.SetParent(World::Current().FindFromRoots("UI"), Keep::Local);
    return copy;
}

} // namespace

void UIMainLoading::CreateView()
{
    Ref<Node> view = World::Current().FindFromRoots("UI/UIMainLoading");
    if (!view)
        view = CopyFromMainScene();
    if (!view)
        throw GameError("The scene has no \"UI/UIMainLoading\"");
    SetView(view);
    view->SetActive(true);
    KeepSailsTurning(view);
    m_tip->SetText(LocalizationManager::GetLocalizationStr(Tips(Random::Shared().Range(0, TipCount))));
    ShowProgress(0);
}

void UIMainLoading::SetProgress(const std::string&, float, float totalProgress, bool)
{
    ShowProgress(totalProgress);
}

void UIMainLoading::ShowProgress(float progress)
{
    const int line = std::min(int(progress * StatusCount), StatusCount - 1);
    // The upgrade is looked for only while the flow is None; it replaces the status line and
    // leaves percentage and bar as they are.
    const bool isWaitingForUpgrade =
        GameApp::Instance->Flow() == GameApp::AppFlow::None && GameBundleManager::DetectForceUpgrade();
    m_status->SetText(
        LocalizationManager::GetLocalizationStr(isWaitingForUpgrade ? "UIMainLoading_Upgrade" : StatusLines(line)));
    m_percent->SetText(Format("{0}%", int(progress * 100)));
    m_progress->SetFillAmount(progress);
}

} // namespace fernhill
