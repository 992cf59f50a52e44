/*
 * Blends a portrait between the look of a listener and that of a speaker, and swaps it behind a
 * short fade. Scale, rim and image tint all follow from m_light. The tween therefore moves a
 * single number, and a new portrait gets its look when the same number is applied again.
 */
#include "game/story/dialogue/DialogHead.h"

#include "bundles/GameBundleManager.h"

namespace fernhill {

namespace {

constexpr float LightTime = 0.18f, FadeOutTime = 0.08f, FadeInTime = 0.14f;

Color Mix(Color from, Color to, float share)
{
    return {Lerp(from.r, to.r, share), Lerp(from.g, to.g, share), Lerp(from.b, to.b, share)};
}

} // namespace

bool DialogHead::Show(const std::string& portrait)
{
    holder->DestroyChildren();
    const Ref<Node> original = GameBundleManager::GetPrefab(portrait);
    if (original)
        original->Copy(holder);
    rim->GetNode().SetActive(bool(original));
    SetLight(m_light);
    return bool(original);
}

void DialogHead::SetSpeaking(bool speaks)
{
    m_lighting.Drop();
    m_lighting = Tween::Value(
        *this, [this] { return m_light; }, [this](float light) { SetLight(light); }, speaks ? 1.f : 0.f, LightTime);
}

void DialogHead::Exchange(Callback<> whileHidden)
{
    // m_exchange holds whichever half of the fade is running, so a new call drops either.
    m_exchange.Drop();
    m_exchange = Tween::Fade(GetNode(), 0, FadeOutTime);
    m_exchange.OnComplete({*this, [this, whileHidden] {
                               whileHidden();
                               m_exchange = Tween::Fade(GetNode(), 1, FadeInTime);
                           }});
}

void DialogHead::SetLight(float light)
{
    m_light = light;
    // With a listenerScale of 0.8, a light of 0.5 gives a scale of 0.9.
    GetNode().SetScale(Lerp(listenerScale, 1, light));
    rim->SetColor(Mix(Color(), speakerRim, light));
    for (const Ref<Image>& image : holder->GetAllInChildren<Image>())
        image->SetColor(Mix(listenerTint, Color(), light));
}

} // namespace fernhill
