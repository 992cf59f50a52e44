/*
 * Runs the cover that hides a loading map. CreateView binds the layout and its buttons, each
 * showing resets the texts and hides the ways out, and hiding lets the caller go on while the
 * cover fades. During a download the panel appears and the tip turns into a percentage.
 */
#include "game/core/screens/UILoading.h"

#include "bundles/GameObjectPool.h"
#include "engine/base/values/Text.h"
#include "engine/canvas/Canvas.h"
#include "framework/helpers/AppExtensions.h"
#include "game/core/app/MergeApp.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/screens/LoadingTextManager.h"
#include "game/core/tables/MapTables.h"
#include "game/core/text/Localization.h"
#include "services/support/AIHelperSDK.h"
#include "ui/animation/UIAgileObject.h"
#include "ui/screen/WideWindow.h"
#include "ui/widgets/pictures/StartPicture.h"

namespace fernhill {

namespace {

// The first map comes with the game, so the next start needs no download.
void QuitToFirstMap()
{
    constexpr float SecondsUntilExit = 0.5f;
    // Stored before the exit, because the next start reads it; at(0) throws if no map is active.
    LocalUser::Current()->SetLastViewMapId(GameMapSettingData::Instance->activeMaps.at(0));
    Timer::AddDelayFunc(SecondsUntilExit, [] { MergeApp::RealInstance().Exit(); });
}

void OpenHelpCenter()
{
    GameSDKManager::Get<AIHelperSDK>()->ShowGeneralCenter().Forget("UILoading");
}

} // namespace

void UILoading::CreateView()
{
    const Ref<Node> view = GameObjectPool::Instance->CreatePrefab("UILoading", GlobalVars::uiNormalRenderNode);
    if (!view)
        throw GameError("There is no layout \"UILoading\"");
    view->Get<WideWindow>()->Fit(); // the pool has placed it anew
    SetView(view);
    SetActive(m_tfDownloadRoot, false);
    AddClickEvent(m_helpBtn, &OpenHelpCenter);
    AddClickEvent(m_skipDownloadBtn, [] { HudHub::Instance->AskToSkipDownload(&QuitToFirstMap); });
}

void UILoading::OfferWaysOut(bool show)
{
    SetActive(m_helpBtn, show);
    SetActive(m_skipDownloadBtn, show);
}

// Stays hidden when the curtain of a journey already covers the screen.
void UILoading::ShowLoadingAnimation(Completion showOver)
{
    // UILoadingGame raises this flag when its curtain is created and lowers it when the curtain is
    // destroyed.
    loadingTrans->SetActive(!GlobalVars::IsLoading);
    KeepSailsTurning(loadingTrans);
    m_loadingTip->SetText(Localization::Get("UILoading_Loading"));
    m_folkTip->SetText(LoadingTextManager::Instance->GetLoadingText());
    // An earlier loading may have timed out and left both buttons visible.
    OfferWaysOut(false);
    showOver();
}

void UILoading::HideLoadingAnimation(Completion hideOver)
{
    // Called before the fade starts, so the caller doesn't wait for the animation.
    hideOver();
    UIAgileObject& view = *loadingTrans->Get<UIAgileObject>();
    // The node is switched off only when the fade has ended; ShowLoadingAnimation or
    // SetLoadingTransActive can switch it on again.
    view.ResetOriginal().OnAllComplete({loadingTrans, [view = loadingTrans] { view->SetActive(false); }});
    view.Play("SceneFade");
}

void UILoading::SetLoadingTransActive(bool b)
{
    constexpr int AboveCurtain = 330; // that of a journey would hide the download
    loadingTrans->Get<Canvas>()->SetOrder(AboveCurtain);
    loadingTrans->SetActive(b);
    // Stays hidden until SetDownloadTip reports a running download.
    SetActive(m_tfDownloadRoot, false);
}

void UILoading::SetDownloadTip(float totalProgress, bool isdownLoading)
{
    if (!isdownLoading)
        return m_loadingTip->SetText(Localization::Get("UILoading_Loading"));
    SetActive(m_tfDownloadRoot, true);
    // The progress is a fraction: 0.42 is shown as 42.
    m_loadingTip->SetText(Format(Localization::Get("UILoading_DownLoading"), totalProgress * 100));
}

} // namespace fernhill
