/*
 * Runs a bar of five tabs. Init finds the buttons and lays them out; CanClickBtn changes the
 * chosen index and then lets StartMove restyle the tabs and slide them to the places that PlaceOf
 * computes.
 */
#include "ui/widgets/layout/PageSelector.h"

#include "engine/base/values/Text.h"
#include "framework/helpers/AppExtensions.h"

namespace fernhill {

namespace {
// In the order of the buttons, one for each. StartMove adds "_1" for a tab that is not chosen.
constexpr const char* SpriteNames[] = {"m_btn_shop", "m_btn_book", "m_btn_home", "m_btn_team", "m_btn_setting"};
}

void PageSelector::Init()
{
    for (size_t i = 0; i < m_buttons.size(); ++i)
        m_buttons[i] = FindComponent<Button>(GetNode(), "Btn" + ToText(i + 1));
    StartMove();
}

bool PageSelector::CanClickBtn(int index)
{
    if (IsMoving() || index == m_curIndex)
        return false;
    // Has to come before StartMove, which reads it for the looks and places of all tabs.
    m_curIndex = index;
    StartMove();
    return true;
}

// The middle of a tab, from the left end of the bar.
float PageSelector::PlaceOf(int index) const
{
    // The chosen tab counts as m_bigItemTime tabs and the others as one each. With 1.57 and a
    // width of 557, a tab is 100 wide. If tab 2 is chosen, the middles are 50, 150, 278.5, 407 and
    // 507; those to its right are measured from the right end.
    const float width = GetNode().Rect()->Size().x, tab = width / (m_bigItemTime + 4);
    if (index == m_curIndex)
        return tab * (m_bigItemTime / 2 + float(index));
    return index < m_curIndex ? tab * (float(index) + 0.5f) : width - tab * (4.5f - float(index));
}

void PageSelector::StartMove()
{
    for (int i = 0; i < int(m_buttons.size()); ++i) {
        const Ref<Button>& button = m_buttons[size_t(i)];
        if (!button)
            continue;
        Node& node = button->GetNode();
        const bool isChosen = i == m_curIndex;
        SetActive(node.FindDeep("Text"), isChosen);
        if (const Ref<Image> picture = FindComponent<Image>(node, "BtnImg")) {
            SetSprite(picture, std::string(SpriteNames[i]) + (isChosen ? "" : "_1"));
            picture->SetAlpha(1);
        }
        if (const Ref<Image> own = node.Get<Image>())
            own->SetEnabled(!isChosen);

        // Only x is animated; y changes at once.
        RectTransform& rect = node.GetOrAdd<RectTransform>();
        const float y = isChosen ? m_deltaY : m_btnPosY;
        rect.SetAnchoredPosition({rect.AnchoredPosition().x, y});
        // Keeps only the last tab's tween. They all start together and last equally long, so it
        // answers for all in IsMoving.
        m_move = Tween::AnchoredPosition(node, {PlaceOf(i), y}, m_moveDuration).SetEase(Ease::Linear);
    }
}

} // namespace fernhill
