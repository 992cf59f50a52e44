/*
 * Moves a large card between a small one's place and the window's centre while a backdrop fades.
 * The held small card and the moving flag together make up the shown state: Grow sets both, Shrink
 * needs the first without the second, and PutBack clears both.
 */
#include "game/hud/widgets/EnlargedCard.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {
constexpr float FadeTime = 0.3f, BackdropAlpha = 0.65f;
}

EnlargedCard::EnlargedCard(NamesChildren* window, std::string backdropName)
    : backdrop(window, std::move(backdropName)), card(window, "m_panelCard"), m_center(window, "m_transCenter")
{
}

void EnlargedCard::Grow(Ref<Node> small, std::string_view sound)
{
    m_isMoving = true;
    m_small = small;
    small->SetActive(false);
    SetActive(backdrop, true);
    card->SetActive(true);
    Tween::Fade(backdrop->GetNode(), BackdropAlpha, FadeTime);
    GameAudioManager::PlaySound(sound);
    AgileManager::Mode2("UI_Card_Show", card)
        ->MoveFromTo(small->WorldPosition(), m_center->WorldPosition())
        .OnAllComplete({this, [this] { m_isMoving = false; }})
        .Play();
}

void EnlargedCard::Shrink()
{
    // Ignored while a move still runs, and when no small card is held, as after PutBack.
    if (m_isMoving || !m_small)
        return;
    m_isMoving = true;
    Tween::Fade(backdrop->GetNode(), 0, FadeTime);
    // The small card stays hidden until the move is complete; PutBack then swaps the two.
    AgileManager::Mode2("UI_Card_Hide", card)
        ->MoveFromTo(m_center->WorldPosition(), m_small->WorldPosition())
        .OnAllComplete({this, [this] { PutBack(); }})
        .Play();
}

void EnlargedCard::PutBack()
{
    SetActive(std::exchange(m_small, nullptr), true);
    SetActive(backdrop, false);
    card->SetActive(false);
    m_isMoving = false;
}

} // namespace fernhill
