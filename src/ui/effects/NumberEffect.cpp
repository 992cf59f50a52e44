/*
 * Counts the numbers in labels towards their targets. DONumber puts an item into a list shared by
 * all labels, and OnUpdate advances each item by the frame's time and runs the completions of
 * those that are over. A label has at most one item, as a new count removes the old one first.
 */
#include "ui/effects/NumberEffect.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/time/Frame.h"
#include "engine/base/values/TakeIf.h"
#include "engine/base/values/Text.h"

namespace fernhill {

void NumberEffect::DONumber(Ref<Label> text, double target, double duration, Completion onComplete, double oldValue)
{
    if (!text)
        return; // onComplete runs from the frame's queue
    for (NumberItem& replaced : TakeIf(showingItems, [&](const NumberItem& item) { return item.text == text; }))
        replaced.onComplete.Drop();
    if (duration <= 0) {
        text->SetText(ToText(target));
        onComplete.Drop();
        return;
    }
    // An old value of 0 counts as not given; a label without a readable number starts from 0.
    const double start = oldValue != 0 ? oldValue : ParseDouble(text->Text()).value_or(0);
    showingItems.push_back({text, start, target, start, duration, std::move(onComplete)});
}

void NumberEffect::OnUpdate()
{
    const double seconds = Frame::Current().Time().Delta();
    // Finished items leave the list before their completions run, so a completion may start the
    // next count. An item whose label has gone ends here too.
    for (NumberItem& over : TakeIf(showingItems, [seconds](NumberItem& item) { return !item.OnUpdate(seconds); }))
        Guarded("Number", over.onComplete);
}

// The last whole number stays for a frame before the exact one takes its place.
bool NumberEffect::NumberItem::OnUpdate(double seconds)
{
    if (!text)
        return false;
    if (std::abs(currentValue - targetValue) <= 0.01) {
        text->SetText(ToText(targetValue));
        return false;
    }
    t += seconds;
    // From 0 to 50 in 2 seconds, 0.5 seconds give 12.5, and the label shows 12. The cap at 1 keeps
    // a long frame from overshooting.
    currentValue = oldValue + (targetValue - oldValue) * std::min(t / duration, 1.0);
    text->SetText(ToText(int64_t(currentValue)));
    return true;
}

} // namespace fernhill
