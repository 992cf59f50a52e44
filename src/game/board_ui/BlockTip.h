#pragma once

#include "framework/Engine.h"
#include "ui/effects/EffectManager.h"

// The effect "Effect_BlockText": a few words over a cell. The caller places it and plays it.
namespace fernhill {

struct BlockTip {
    std::shared_ptr<AnimationEffect> effect;
    float width; // in its own units
};

// The picture and the text of this name, which rise from where something couldn't be done.
BlockTip CreateTip(std::string_view name);

// The tag on an item that the player has for the first time.
std::shared_ptr<AnimationEffect> CreateNewTag();

// Over a button of the interface that couldn't place an item.
void ShowBoardIsFull(Ref<Node> button);

} // namespace fernhill
