#pragma once

#include "engine/canvas/Controls.h"
#include "framework/Engine.h"

// What the board's windows all do with items.
namespace fernhill {

// The item's picture; greyed for one that the player hasn't owned yet.
void ShowItem(Ref<Image> image, int mergeId, bool isOwned = true);

// In the player's language.
std::string ItemName(int mergeId);
std::string GroupName(int groupId);

int DiscoveryOf(int mergeId); // a UserMergeData::Discovery
int TopItemOf(int groupId);   // as a merge id

// The arrow to the next step of a chain that is shown in rows.
bool HasStepArrow(int level, int maxLevel, int stepsPerRow = 4);

// Gives a button that the window doesn't name as a child the window's click guard, and this one listener.
void BindClick(Ref<Button> button, Callback<> action);

void OpenItemInfoAbove(int mergeId, bool popFromGame); // the chain window; closing it brings the present one back

} // namespace fernhill
