#include "game/core/screens/UIMainLoading.h"

#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "framework/data/LocalizationManager.h"

namespace fernhill {

namespace {
constexpr int StatusCount = 4, TipCount = 4;
}

void UIMainLoading::CreateView()
{
    const Ref<Node> view = World::Current().FindFromRoots("UI/UIMainLoading");
    if (!view)
        throw GameError("The scene has no \"UI/UIMainLoading\"");
    SetView(view);
    view->SetActive(true);
    m_tip->SetText(
        LocalizationManager::GetLocalizationStr(Format("UIMainLoading_Tip_{0}", Random::Shared().Range(0, TipCount))));
    ShowProgress(0);
}

void UIMainLoading::SetProgress(const std::string&, float, float totalProgress, bool)
{
    ShowProgress(totalProgress);
}

void UIMainLoading::ShowProgress(float progress)
{
    const int line = std::min(int(progress * StatusCount), StatusCount - 1);
    m_status->SetText(LocalizationManager::GetLocalizationStr(Format("UIMainLoading_{0}", line)));
    m_percent->SetText(Format("{0}%", int(progress * 100)));
    m_progress->SetFillAmount(progress);
}

} // namespace fernhill
