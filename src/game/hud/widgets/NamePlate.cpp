/*
 * Writes the remaining time into a label, and changes its paint and its parent's picture on the
 * last day.
 */
#include "game/hud/widgets/NamePlate.h"

#include "framework/helpers/AppExtensions.h"

namespace fernhill {

void ShowTimeLeft(Label& line, const TimeLeft& left)
{
    line.SetText(left.text);
    line.SetPaint(left.isLastDay ? "Badge" : "");
    SetSprite(line.GetNode().Parent()->Get<Image>(), left.isLastDay ? "Name_Plate_LastDay" : "Name_Plate");
}

} // namespace fernhill
