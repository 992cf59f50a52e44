/*
 * Switches a badge by its count and writes the number into its label, if any.
 */
#include "game/hud/widgets/RedDot.h"

#include "framework/helpers/AppExtensions.h"

namespace fernhill {

void ShowRedDot(Ref<Node> dot, int count)
{
    SetActive(dot, count > 0);
    if (const Ref<Label> number = FindComponent<Label>(dot))
        number->SetText(ToText(count));
}

} // namespace fernhill
