/*
 * Shows one spoken line: Show picks the speaker's side, sizes the box around the whole text while
 * it is invisible, and starts the typewriter after a short delay. CompleteLine cuts the typing
 * short, and Reset empties and hides the box.
 */
#include "game/hud/dialogue/UIDialogItem.h"

#include "engine/canvas/Layout.h"

namespace fernhill {

void UIDialogItem::Show(const Speaker& speaker, const std::string& text)
{
    constexpr float TypingDelay = 0.1f;
    m_root->SetActive(true);
    m_imageBgLeft->SetActive(!speaker.isRight);
    m_imageBgRight->SetActive(speaker.isRight);
    m_imageHeadLeft->GetNode().SetActive(!speaker.isRight);
    m_imageHeadRight->GetNode().SetActive(speaker.isRight);
    (speaker.isRight ? m_imageHeadRight : m_imageHeadLeft)->SetSprite(speaker.picture);
    m_textNameLeft->SetText(speaker.isRight ? "" : speaker.name);
    m_textNameRight->SetText(speaker.isRight ? speaker.name : "");

    m_textContent->SetText(text);
    m_textContent->SetAlpha(0);
    // Needs the full text already set, so the box has its height before typing begins.
    LayoutGroup::RebuildNow(*m_content);
    m_delay = Tween::Wait(*m_root, TypingDelay);
    m_delay.OnComplete({*m_root, [this] {
                            m_textContent->SetAlpha(1);
                            m_typewriter->OutputText();
                        }});
}

void UIDialogItem::Reset()
{
    // Dropped first, as its callback would reveal the text and start the typewriter on a box
    // already reset.
    m_delay.Drop();
    m_textContent->SetText("");
    m_root->SetActive(false);
}

bool UIDialogItem::CompleteLine()
{
    // Ended before the state is read, since the typewriter starts only from this delay's callback.
    m_delay.Kill(true);
    if (m_typewriter->State() != TypewriterState::Outputting)
        return false;
    m_typewriter->CompleteOutput();
    return true;
}

} // namespace fernhill
