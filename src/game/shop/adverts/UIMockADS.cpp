/*
 * Runs the mock advert on two numbers, the seconds shown and the seconds needed for a reward.
 * OnPreShow zeroes the first, OnUpdate advances it, and RefreshFooter derives the footer from
 * both. The three buttons and the back key all end in Close, and hiding leads to OnPreHide, which
 * brings the music back and runs the callback.
 */
#include "game/shop/adverts/UIMockADS.h"

#include "engine/device/Input.h"
#include "game/core/device/MergeAudioController.h"
#include "game/core/text/Localization.h"

namespace fernhill {

// Its buttons are not guarded: a lock or a lesson that begins behind the advert must not keep it open.
void UIMockADS::OnCreate()
{
    for (Button* const button : {m_cancel.Get(), m_collect.Get(), m_continue.Get()}) {
        button->SetGuard(nullptr);
        button->OnClick({*this, [this] { Close(); }});
    }
}

void UIMockADS::SetPoster(int index, float rewardSeconds)
{
    for (int i = 0; i < PosterCount; ++i)
        m_posters[size_t(i)]->SetActive(i == index);
    m_rewardSeconds = rewardSeconds;
}

void UIMockADS::MockADS(const std::string& ads, Callback<> callback)
{
    m_callback = std::move(callback);
    m_message->SetText(ads);
    UIWindowManager::Instance->Show(Ref(this));
}

void UIMockADS::OnPreShow()
{
    GameAudioManager::PlaySound(MergeAudioController::DefaultOpenSound);
    MergeAudioController::Instance->PauseMusic(true); // only the music, or the reward's chime would wait too
    m_shownSeconds = 0;
    RefreshFooter();
}

void UIMockADS::OnUpdate()
{
    // Without a reward this is 0 < 0, so nothing counts. With one, counting stops in the frame
    // that reaches the goal, so the ready sound plays once per showing.
    if (m_shownSeconds < m_rewardSeconds) {
        m_shownSeconds += Frame::Current().Time().UnscaledDelta();
        RefreshFooter();
        if (HasEarnedReward())
            GameAudioManager::PlaySound("sound_advert_ready");
    }
    if (TouchRouter::Of(World::Current())->GetInput().IsPressed(Key::Back))
        Close();
}

void UIMockADS::RefreshFooter()
{
    const bool isCounting = m_shownSeconds < m_rewardSeconds;
    m_countdown->SetActive(isCounting);
    m_gift->SetActive(m_rewardSeconds > 0);
    SetActive(m_collect, HasEarnedReward());
    SetActive(m_continue, m_rewardSeconds <= 0);
    // Going on only while counting also keeps the division below from dividing by 0.
    if (!isCounting)
        return;
    m_fill->SetFillAmount(m_shownSeconds / m_rewardSeconds);
    // The text is rewritten only when the whole number changes: 1.2 of 5 seconds leave 3.8, shown
    // as 4.
    if (const int left = int(std::ceil(m_rewardSeconds - m_shownSeconds)); std::exchange(m_secondsLeft, left) != left)
        m_seconds->SetText(Format(Localization::Get("UIMockADS_Seconds"), left));
}

void UIMockADS::Close()
{
    if (!Activite())
        return;
    GameAudioManager::PlaySound(MergeAudioController::DefaultClickSound);
    UIWindowManager::Instance->Hide(Ref(this));
}

void UIMockADS::OnPreHide()
{
    MergeAudioController::Instance->PauseMusic(false);
    GameAudioManager::UnPause();
    // The callback may still ask HasEarnedReward, so the seconds must keep their values until
    // here; the next OnPreShow resets them.
    SafeCall(m_callback);
}

} // namespace fernhill
