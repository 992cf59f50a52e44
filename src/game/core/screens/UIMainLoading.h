#pragma once

#include "engine/canvas/Graphic.h"
#include "ui/windows/GameLoading.h"

namespace fernhill {

// The loading screen from the first frame until the login window. It is part of the main scene and needs no bundle.
class UIMainLoading final : public GameLoading {
    Child<Image> m_progress{this, "Progress"};
    Child<Label> m_percent{this, "Percent"};
    Child<Label> m_status{this, "Status"};
    Child<Label> m_tip{this, "Tip"};

    void CreateView() override;
    void ShowLoadingAnimation(Completion showOver) override { showOver(); }
    void HideLoadingAnimation(Completion hideOver) override { hideOver(); }
    void SetProgress(const std::string& bundle, float bundleProgress, float totalProgress, bool isdownLoading) override;
    void OnTimeOut() override {}
    void ShowProgress(float progress);
};

} // namespace fernhill
