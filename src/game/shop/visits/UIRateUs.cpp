/*
 * Runs the star rating window. OnPreShow resets it to the first board, OnUpdate brings in the
 * cross after a delay, and a tap on a star stores the choice that OnFirstClickRate later hands to
 * RateUsManager. The second and third boards share CloseForGood, which marks the player as having
 * rated. The back key closes the window without recording anything.
 */
#include "game/shop/visits/UIRateUs.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/time/FrameTime.h"
#include "engine/device/Device.h"
#include "framework/app/GameApp.h"
#include "framework/data/GameProject.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/shop/visits/RateUsManager.h"
#include "services/ads/AdsAdapter.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

constexpr double SecondsUntilClose = 3;
constexpr float FaintStar = 0.3f, FaintText = 0.6f; // opacities before a star is chosen

} // namespace

void UIRateUs::BeforeCreate()
{
    GameBundleManager::LoadBundleAllSpriteAtlas("ui/ui_rateus");
}

void UIRateUs::OnCreate()
{
    for (int i = 0; i < StarCount; ++i) {
        // The star and its background share one handler. Star buttons and star images are looked
        // up under the same name, so a star hidden by OnClickStar takes its button with it; the
        // background still takes the tap that raises the rating again.
        const Callback<> choose{*this, [this, i] { OnClickStar(i); }};
        starBtns[i]->OnClick(choose);
        starBgs[i]->OnClick(choose);
    }
    rateBtn1->OnClick({this, &UIRateUs::OnFirstClickRate});
    closeBtn1->OnClick({this, &UIRateUs::OnFirstClickRate});
    rateBtn2->OnClick({this, &UIRateUs::OnSecondClickRate});
    rateBtn3->OnClick({this, &UIRateUs::OnThirdClickRate});
    closeBtn2->OnClick({this, &UIRateUs::CloseForGood});
    closeBtn3->OnClick({this, &UIRateUs::CloseForGood});
}

void UIRateUs::OnPreShow()
{
    firstBoard->SetActive(true);
    secondBoard->SetActive(false);
    thirdBoard->SetActive(false);
    SetActive(closeBtn1, false);
    // Kept as a point in real time, which OnUpdate compares on each call until m_countDown is
    // cleared.
    m_time = RealTime() + SecondsUntilClose;
    m_countDown = true;
    InitStar();
}

void UIRateUs::InitStar()
{
    for (const Child<Image>& star : starImgs) {
        SetActive(star, true);
        SetAlpha(star, FaintStar);
    }
    m_rateText->SetColor({1, 1, 1, FaintText});
    m_hand->SetActive(false);
    // A window shown again must not start with the old choice, or the first tap on the button
    // would already confirm it.
    m_currentStar = 0;
    m_clickedStar = false;
}

void UIRateUs::OnShowOver()
{
    // A star can be tapped while the window is still opening; the hint would then come too late.
    if (!firstBoard->IsActive() || m_currentStar > 0)
        return;
    m_hand->SetActive(true);
    m_firstIdleAnim->Play();
}

void UIRateUs::OnUpdate()
{
    if (!m_countDown || RealTime() < m_time)
        return;
    m_countDown = false;
    SetActive(closeBtn1, true);
    AgileManager::Mode2("ShowBlock", closeBtn1->GetNode())->Play();
}

void UIRateUs::OnClickStar(int index)
{
    m_firstIdleAnim->Stop();
    m_hand->SetActive(false);
    for (int i = 0; i < StarCount; ++i) {
        SetAlpha(starImgs[i], 1);
        // Index 2 leaves stars 0 to 2 visible and hides 3 and 4; the stored rating is 3.
        SetActive(starImgs[i], i <= index);
    }
    AgileManager::Mode2("RateStarChosen", starImgs[index]->GetNode())->EnableRepeat().Play();
    GameAudioManager::PlaySound("sound_collect");
    m_rateText->SetColor({1, 1, 1, 1});
    m_clickedStar = true;
    m_currentStar = index + 1;
}

void UIRateUs::OnFirstClickRate()
{
    // The exchange arms the board and tells whether it was armed before. Two taps without a star
    // therefore confirm a rating of 0, while a chosen star needs only one. Since the cross comes
    // here too, it records the chosen stars just like the button.
    if (!std::exchange(m_clickedStar, true))
        return;
    RateUsManager& rating = *RateUsManager::Instance;
    rating.SetRateStar(m_currentStar);
    rating.SetRateIndex(1);
    // Fewer than five stars mark the player as rated at once; five stars extend the ad interval
    // instead, if there are ads.
    if (m_currentStar < StarCount)
        rating.SetRatedUser(1);
    else if (GameApp::Ads)
        GameApp::Ads->ExtendInsertAdPlayTime();
    CloseThis();
}

void UIRateUs::OnSecondClickRate()
{
    CloseForGood();
    Device::OpenUrl(GameApp::Instance->Project()->rateUs_Url);
}

void UIRateUs::OnThirdClickRate()
{
    OnSecondClickRate();
    if (const std::optional<MergeReward>& reward = MergeAppSettingData::Instance->rateReward)
        GameRewardManager::Instance->Append(*reward, "GoldRate").RefreshResources(true).Show(WindowMode::Pop);
}

void UIRateUs::CloseForGood()
{
    RateUsManager::Instance->SetRatedUser(1);
    CloseThis();
}

} // namespace fernhill
