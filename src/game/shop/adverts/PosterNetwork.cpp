/*
 * Plays the advert network's part with a local window and reports what happens as events through
 * the callback that Initialize stores. Show raises Displayed straight away; the closing callback
 * later raises RewardReceived, if the countdown was completed, and then Hidden.
 */
#include "game/shop/adverts/PosterNetwork.h"

#include "engine/device/Files.h"
#include "game/core/text/Localization.h"
#include "game/shop/adverts/UIMockADS.h"

namespace fernhill {

namespace {

constexpr float RewardSeconds = 5;
constexpr char NextPosterKey[] = "NextAdvertPoster";

// The posters take turns, also across starts.
int TakeNextPoster()
{
    // Text that doesn't parse counts as 0 and a number outside 0 to 7 is clamped, so the index
    // fits the posters. After poster 7 the stored successor is (7 + 1) % 8 = 0.
    const int index = std::clamp(ParseInt(Preferences::Get(NextPosterKey)).value_or(0), 0, UIMockADS::PosterCount - 1);
    Preferences::SetInBackground(NextPosterKey, ToText((index + 1) % UIMockADS::PosterCount));
    return index;
}

} // namespace

void PosterNetwork::Initialize(Callback<const std::string&> onInitialized, Callback<const Event&> onEvent)
{
    m_onEvent = std::move(onEvent);
    onInitialized({});
}

bool PosterNetwork::IsReady(AdType, const std::string& adUnitId) const
{
    return !adUnitId.empty() && !UIWindowManager::Instance->IsActive<UIMockADS>();
}

void PosterNetwork::Show(AdType type, const std::string& adUnitId)
{
    const Ref<UIMockADS> window = UIWindowManager::Instance->Get<UIMockADS>();
    // Captures copies of the type and the unit id, since it runs long after Show has returned.
    const auto onClosed = [=, this] {
        if (window->HasEarnedReward())
            Raise(Event::RewardReceived, type, adUnitId);
        Raise(Event::Hidden, type, adUnitId);
    };
    // Has to come before MockADS: the opening window reads the reward seconds to lay out its
    // footer.
    window->SetPoster(TakeNextPoster(), type == AdType::Video ? RewardSeconds : 0);
    window->MockADS(Localization::Get("UIMockADS_Label"), {*this, onClosed});
    Raise(Event::Displayed, type, adUnitId);
}

void PosterNetwork::Raise(Event::Kind kind, AdType type, const std::string& adUnitId) const
{
    m_onEvent({.kind = kind, .type = type, .adUnitId = adUnitId, .networkName = "Posters"});
}

} // namespace fernhill
