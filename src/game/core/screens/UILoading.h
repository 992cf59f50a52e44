#pragma once

#include "engine/canvas/Graphic.h"
#include "ui/windows/GameLoading.h"

namespace fernhill {

// Covers the screen while the map loads, and shows download progress.
class UILoading final : public GameLoading {
public:
    void SetLoadingTransActive(bool b); // without the download panel
    void SetDownloadTip(float totalProgress, bool isdownLoading);

private:
    Child<Node> m_tfDownloadRoot{this, "DownloadRoot"};
    Child<Label> m_loadingTip{this, "LoadingText"};
    Child<Label> m_folkTip{this, "FolkTip"};

    void CreateView() override;
    void ShowLoadingAnimation(Completion showOver) override;
    void HideLoadingAnimation(Completion hideOver) override;
    void SetProgress(const std::string&, float, float, bool) override {}
    void OnTimeOut() override {}
};

} // namespace fernhill
