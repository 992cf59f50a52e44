/*
 * Reveals label texts letter by letter, with two components that don't depend on each other.
 * Typewriter moves its newest letter forward in steps and can fade in a band of letters behind it;
 * each way an output can end goes through End, which shows the whole text and reports the state.
 * TextMeshWriterEffect has no fading: it turns elapsed time into a letter count until Finish shows
 * the rest.
 */
#include "ui/effects/Typewriter.h"

#include "engine/scene/World.h"

namespace fernhill {

// --- Typewriter

void Typewriter::OutputText(Callback<TypewriterState> onOutputEnd)
{
    const Ref<Label> label = GetNode().Get<Label>();
    OutputText(label ? std::string(label->Text()) : std::string(), std::move(onOutputEnd));
}

void Typewriter::OutputText(std::string_view text, Callback<TypewriterState> onOutputEnd)
{
    const std::string line(text); // the interrupted callback may free the caller's text
    if (m_state == TypewriterState::Outputting)
        End(TypewriterState::Interrupted);
    if (m_state == TypewriterState::Outputting) // the interrupted callback has started a line, which is the newer one
        return onOutputEnd(TypewriterState::Interrupted);

    _textComponent = GetNode().Get<Label>();
    if (_textComponent)
        _textComponent->SetText(line);
    _outputEndCallback = std::move(onOutputEnd);
    m_state = TypewriterState::Outputting;
    m_timer = 0;
    m_head = 0;
    // A disabled component can't rely on updates to finish the line, so the text appears whole and
    // the callback runs before this call returns. Otherwise an unfaded output starts with one
    // letter, a faded one with all letters transparent.
    if (!_textComponent || !IsActiveAndEnabled())
        End(TypewriterState::Completed);
    else if (_fadeRange == 0)
        _textComponent->ShowLetters(1);
    else
        for (int i = 0, count = _textComponent->LetterCount(); i < count; ++i)
            _textComponent->SetLetterAlpha(i, 0);
}

void Typewriter::CompleteOutput()
{
    if (m_state == TypewriterState::Outputting)
        End(TypewriterState::Completed);
}

void Typewriter::Set(uint8_t& field, uint8_t value)
{
    field = value;
    // Ending the output after the change means no band is continued with a different range.
    CompleteOutput();
}

void Typewriter::OnDisable()
{
    if (m_state == TypewriterState::Outputting)
        End(TypewriterState::Interrupted);
}

void Typewriter::OnUpdate()
{
    if (m_state != TypewriterState::Outputting)
        return;
    // Index of the last letter, or -1 when there is no label or no text; the output then completes
    // at the next update.
    const int last = _textComponent ? _textComponent->LetterCount() - 1 : -1;
    const float interval = 1.0f / float(std::max<uint8_t>(_outputSpeed, 1));
    m_timer += GetWorld().Time().Delta();

    // The tests before ShowBand also guard it: it divides by the fade range and uses the label.
    const bool isShown = _fadeRange == 0 || last < 0 || ShowBand(m_timer / interval);
    if (m_head >= last && isShown)
        return End(TypewriterState::Completed);
    // Once the last letter is reached the timer is no longer reset, so the steps keep growing
    // until the band has faded in.
    if (m_timer < interval || m_head >= last)
        return;
    // There is one step per update at most, and time beyond the interval isn't carried over.
    m_timer = 0;
    m_head = std::min(m_head + (_fadeRange ? std::max<int>(_outputCount, 1) : 1), last);
    if (_fadeRange == 0)
        _textComponent->ShowLetters(m_head + 1);
}

bool Typewriter::ShowBand(float steps)
{
    float least = 1;
    const int last = m_head - _fadeRange - _outputCount; // those that the last step left behind get their rest, too
    for (int i = m_head; i >= 0 && i > last; --i) {
        // Each letter is one step further than its right neighbour. With a range of 10, half a
        // step after the last move, the newest letter has 0.05 and the one four places back 0.45.
        const float alpha = std::clamp((steps + float(m_head - i)) / float(_fadeRange), 0.0f, 1.0f);
        _textComponent->SetLetterAlpha(i, alpha);
        least = std::min(least, alpha);
    }
    return least >= 1;
}

void Typewriter::End(TypewriterState state)
{
    m_state = state;
    if (_textComponent) {
        for (int i = 0, count = _textComponent->LetterCount(); i < count; ++i)
            _textComponent->SetLetterAlpha(i, 1);
        _textComponent->ShowLetters(-1);
    }
    // The callback comes last and is taken out first, because it may start a new output, which
    // stores a callback and state of its own.
    std::exchange(_outputEndCallback, nullptr)(state);
}

// --- TextMeshWriterEffect

void TextMeshWriterEffect::StartEffect()
{
    isActive = true;
    timer = 0;
    currentPos = 0;
    if (const Ref<Label> text = GetNode().Get<Label>())
        text->ShowLetters(0);
}

void TextMeshWriterEffect::OnUpdate()
{
    const Ref<Label> text = GetNode().Get<Label>();
    if (!isActive || !text || text->Alpha() != 1)
        return;
    const int count = text->LetterCount();
    // A long frame reveals several letters. At 0.2 per letter without delay, a timer of 0.5 shows
    // two, then three letters, and 0.1 is kept. Finish clears isActive, which ends the loop.
    for (timer += GetWorld().Time().Delta(); isActive && timer - delay >= charsPerSecond; timer -= charsPerSecond) {
        text->ShowLetters(++currentPos + 1); // it starts with two
        if (currentPos + 1 >= count)
            Finish();
    }
}

void TextMeshWriterEffect::Finish()
{
    isActive = false;
    if (const Ref<Label> text = GetNode().Get<Label>())
        text->ShowLetters(-1);
    // Runs once; it has to be set again before another start.
    std::exchange(onFinished, nullptr)();
}

void TextMeshWriterEffect::Reset()
{
    isActive = false;
    if (const Ref<Label> text = GetNode().Get<Label>())
        text->SetText("");
}

} // namespace fernhill
