/*
 * Shows numbers and times by giving each sign its own picture in a row of slots. The first layer
 * decides when a number changes, at once or rolling towards a target in OnUpdate, and passes each
 * value to SetNumberRapid, where the drawers pick and place the pictures. SetNumberRapid skips a
 * number that is already shown. The clock works apart from this: its update redraws when the
 * seconds differ from those drawn last.
 */
#include "ui/widgets/text/NumberDrawer.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/base/values/Text.h"
#include "engine/scene/World.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/UI_Extensions.h"
#include "ui/widgets/pictures/ShowFrame.h"

namespace fernhill {

namespace first_layer {

void NumberDrawer::SetNumber(int number, float duration)
{
    // Compared with the target, not with the number on show, so repeating a call during a roll
    // does not restart it.
    if (number == m_targetNumber)
        return;
    if (duration > 0)
        return Roll(number, duration);

    // Cuts off a roll that is under way. Its finish callback still runs, after the final number is
    // shown.
    const bool wasRolling = std::exchange(m_isRolling, false);
    SetNumberRapid(number);
    if (wasRolling) {
        m_targetNumber = number; // it may be sent to where it never came
        SafeCall(OnNumberChangeFinished);
    }
}

void NumberDrawer::SetSpaceNumber(int numberFrom, int numberTo, float duration)
{
    if (numberFrom == numberTo)
        return;
    SetNumberRapid(numberFrom);
    Roll(numberTo, duration);
}

// A leading 1 holds the place of the sign.
void NumberDrawer::SetNumberX(int number)
{
    // Finds the first power of ten above the number: 45 leads to 100 and is drawn as 145, 7 as 17.
    // It needs 64 bits because the power can exceed an int; a sum beyond INT_MAX is not drawn.
    int64_t sign = 10;
    while (sign <= number)
        sign *= 10;
    if (sign + number <= INT_MAX)
        SetNumberRapid(int(sign + number));
}

void NumberDrawer::Roll(int target, float duration)
{
    m_targetNumber = target;
    m_duration = duration;
    m_lastChangeTime = GetWorld().Time().RealTime();
    m_isRolling = true;
}

// The time starts anew with every change, so the steps become smaller and slower.
void NumberDrawer::OnUpdate()
{
    if (!m_isRolling)
        return;
    const double now = GetWorld().Time().RealTime();
    const double share = m_duration > 0 ? std::min(1.0, (now - m_lastChangeTime) / m_duration) : 1;
    // From 0 to 100 in 2 seconds, 0.5 seconds give a share of 0.25 and the number 25; another 0.5
    // seconds give 25 + 0.25 * 75, cut to 43. The step from 99 to 100 needs a share of 1, so it
    // takes the full duration. Subtracting as double keeps distant numbers from overflowing.
    const int number = int(m_curNumber + share * (double(m_targetNumber) - m_curNumber));
    if (number != m_curNumber) {
        m_lastChangeTime = now;
        SetNumberRapid(number);
    }
    if (number == m_targetNumber) {
        // Cleared before the callback, which may start the next roll.
        m_isRolling = false;
        SafeCall(OnNumberChangeFinished);
    }
}

} // namespace first_layer

// ---- Sprites by name

void NumberDrawer::SetNumberRapid(int number)
{
    if (number == m_curNumber)
        return;
    m_curNumber = number;
    // An attached label replaces the sprites altogether.
    if (m_attachLabel)
        return m_attachLabel->SetText(ToText(number));

    const size_t slots = std::min(m_numbers.size(), size_t(std::max(m_maxIntLenth, 0)));
    // Widened first, because the absolute value of INT_MIN does not fit into an int.
    std::string digits = ToText(std::abs(int64_t(number)));
    if (digits.size() > slots)
        digits.erase(0, digits.size() - slots);
    // Cutting to the last digits can leave zeros in front: 10045 in 3 slots becomes 045, which is
    // kept when filling and otherwise stripped to 45. Zeros alone are not stripped, so 0 stays
    // visible.
    if (m_filledWithZero)
        digits.insert(0, slots - digits.size(), '0');
    else if (const size_t first = digits.find_first_not_of('0'); first != std::string::npos)
        digits.erase(0, first);

    // The units stand in the first slot that is used.
    const size_t count = digits.size(), hidden = digits == "0" ? 0 : slots - count;
    // With 5 slots and the number 45, hidden is 3: slot 3 shows the 5 and slot 4 the 4. A single 0
    // goes to slot 0 instead.
    for (size_t i = 0; i < m_numbers.size(); ++i) {
        const Ref<SpriteRenderer>& slot = m_numbers[i];
        const bool isShown = i >= hidden && i - hidden < count;
        SetActive(slot, isShown);
        if (!isShown)
            continue;
        const size_t digit = i - hidden;
        SetSprite(slot, m_surName + digits[count - 1 - digit]);
        // Other alignments leave the slots where the layout has them. A single 0 is still moved,
        // to x = 0, as it does not use its usual slot.
        if ((m_align < 0 || m_align > 2) && digits != "0")
            continue;
        // Here the units get their place, and higher digits follow to the left. Three digits at an
        // interval of 20 start from 40, 0 or 20, so the row begins at 0, ends at 0 or is centred
        // on it.
        const int right = m_align == 0   ? m_numberInterval * int(count - 1)
                          : m_align == 1 ? 0
                                         : m_numberInterval * int(count - 1) / 2;
        UI_Extensions::LocalPositionX(slot, float(right - m_numberInterval * int(digit)));
    }
}

void NumberDrawer::SetNumberX(int number)
{
    first_layer::NumberDrawer::SetNumberX(number);
    // Comes after the digits, since drawing them can put a digit into this slot.
    if (!m_numbers.empty())
        SetSprite(m_numbers.back(), m_surName + "X");
}

void NumberDrawer::SetEnable(bool enable)
{
    if (!enable && m_attachLabel)
        m_attachLabel->SetText("");
    for (const Ref<SpriteRenderer>& slot : m_numbers)
        SetActive(slot, enable);
}

void NumberDrawer::SetAlpha(float alpha)
{
    for (const Ref<SpriteRenderer>& slot : m_numbers)
        AppExtensions::SetAlpha(slot, alpha);
}

// ---- Sprites of an atlas

void NumberDrawerSR::CheckAtlas()
{
    if (!m_atlas && !m_atlasName.empty())
        m_atlas = GameBundleManagerExtensions::LoadAtlas(m_atlasName);
}

void NumberDrawerSR::CheckImages()
{
    // Slots that are already listed are kept; the search below the node, which includes inactive
    // pictures, only fills an empty list.
    if (!m_numbers.empty())
        return;
    for (const Ref<Drawable>& picture : GetNode().GetAllChildrenFirst<Drawable>(Inactive::Include)) {
        if (picture.As<SpriteRenderer>() || picture.As<Image>())
            m_numbers.push_back(picture->GetNode());
    }
}

void NumberDrawerSR::SetNumberRapid(int number)
{
    CheckAtlas();
    CheckImages();
    if (number == m_curNumber)
        return;
    m_curNumber = number;

    const std::string signs = ToText(number);
    const int count = int(std::min(signs.size(), m_numbers.size())), width = m_numberInterval * (count - 1);
    // Unlike above, signs run from left to right and a minus takes a slot too. Three signs at an
    // interval of 20 have a width of 40 and start at -20, -50 or 10 for alignments 2, 1 and 0; the
    // last two keep half an interval between the origin and the nearest sign.
    const int left = number == 0    ? 0
                     : m_align == 2 ? -width / 2
                     : m_align == 1 ? -width - m_numberInterval / 2
                     : m_align == 0 ? m_numberInterval / 2
                                    : 0;
    for (int i = 0; i < int(m_numbers.size()); ++i) {
        const Ref<Node>& slot = m_numbers[size_t(i)];
        SetActive(slot, i < count);
        if (i >= count)
            continue;
        ShowFrame(*slot, m_prefix + signs[size_t(i)]);
        UI_Extensions::LocalPositionX(slot, float(left + i * m_numberInterval));
    }
}

// ---- Clocks

void TimeNumberUGUI::OnStart()
{
    if (!m_atlasName.empty())
        m_atlas = GameBundleManagerExtensions::LoadAtlas(m_atlasName);
    // At most ten children serve as slots, hidden until a time is drawn.
    for (size_t i = 0; i < std::min<size_t>(GetNode().ChildCount(), 10); ++i) {
        m_numbers.push_back(GetNode().Child(i)->Get<Image>());
        SetActive(m_numbers.back(), false);
    }
}

// Signs go to the images one after the other; a blank keeps its space without one.
void TimeNumberUGUI::OnUpdate()
{
    if (m_sec == m_lastSec)
        return;
    m_lastSec = m_sec;

    const int hours = m_sec / 3600;
    std::string signs = Format("{0:00}:{1:00}", m_sec / 60 % 60, m_sec % 60);
    // The hours fill three signs in each case, so minutes and seconds keep their slots and places:
    // 185 seconds give "  _03:05" and 18305 give " 5:05:05".
    if (m_mode == Mode::Hour_Min_Sec)
        signs = (hours == 0 ? "  _" : hours < 10 ? " " + ToText(hours) + ":" : ToText(hours) + ":") + signs;

    size_t used = 0;
    int x = 0;
    for (const char sign : signs) {
        const bool isColon = sign == ':' || sign == '_';
        // Pulls the colon closer to the digit before it. With intervals of 20 and 10, "12:34" is
        // placed at 0, 20, 30, 40 and 60.
        if (isColon)
            x -= m_numberXInterval - m_colonInterval;
        const Ref<Image> slot = used < m_numbers.size() ? m_numbers[used] : nullptr;
        // Counts blanks as well, so a blank uses up a slot and leaves it switched off.
        ++used;
        const bool isShown = sign != ' ' && sign != '_';
        SetActive(slot, isShown);
        if (slot && isShown) {
            SetSprite(slot, isColon ? m_colonSprite : m_prefix + sign);
            UI_Extensions::LocalPositionX(slot, float(x));
        }
        x += isColon ? m_colonInterval : m_numberXInterval;
    }
    for (; used < m_numbers.size(); ++used)
        SetActive(m_numbers[used], false);
}

} // namespace fernhill
