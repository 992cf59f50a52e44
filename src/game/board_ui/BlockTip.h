#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

// The effect "Effect_BlockText": a picture and a few words that rise from where something couldn't be done.
namespace fernhill {

// Writes the picture and the text of this name into it and fits its pill to them. Gives the width in its own units.
float FillTip(Ref<Node> tip, std::string_view name);

// Over a button of the interface that couldn't place an item.
void ShowBoardIsFull(Ref<Node> button);

} // namespace fernhill
