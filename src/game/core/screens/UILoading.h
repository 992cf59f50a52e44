/*
 * Declares a loading screen that overrides the hooks of GameLoading and adds two calls of its own
 * for the download display.
 */
#pragma once

#include "engine/canvas/Graphic.h"
#include "ui/windows/GameLoading.h"

namespace fernhill {

// Covers the screen while the map loads, and shows download progress.
class UILoading final : public GameLoading {
public:
    void SetLoadingTransActive(bool b); // without the download panel
    void SetDownloadTip(float totalProgress, bool isdownLoading);
    // Reveals the help and skip buttons; the next ShowLoadingAnimation hides them again.
    void OnTimeOut() override { OfferWaysOut(true); }

private:
    Child<Node> m_tfDownloadRoot{this, "DownloadRoot"};
    Child<Label> m_loadingTip{this, "LoadingText"};
    Child<Label> m_folkTip{this, "FolkTip"};
    Child<Button> m_helpBtn{this, "HelpBtn"};
    Child<Button> m_skipDownloadBtn{this, "SkipDownloadBtn"};

    void CreateView() override;
    void ShowLoadingAnimation(Completion showOver) override;
    void HideLoadingAnimation(Completion hideOver) override;
    // Ignored on this screen: its percentage arrives through SetDownloadTip.
    void SetProgress(const std::string&, float, float, bool) override {}
    void OfferWaysOut(bool show);
};

} // namespace fernhill
