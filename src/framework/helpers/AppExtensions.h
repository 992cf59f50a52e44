#pragma once

#include "engine/base/values/Random.h"
#include "engine/canvas/Controls.h"
#include "engine/draw/Painter.h"
#include "framework/Engine.h"

#include <numeric>

namespace fernhill {

// Helpers for nodes, sprites and texts. Call them unqualified, unless the class has a method of the same name:
// AppExtensions::SetActive(m_title, false).
inline namespace AppExtensions {

// --- Finding. None is never an error here.

// By name or path. Children come before grandchildren, then the earlier branch wins.
Ref<Node> FindTransform(Ref<Node> parent, std::string_view name);

// The component on the node of that name; without a name, the first in the subtree. Includes inactive nodes.
template <class T>
Ref<T> FindComponent(Ref<Node> parent, std::string_view name)
{
    const Ref<Node> found = FindTransform(parent, name);
    return found ? found->Get<T>() : nullptr;
}
template <class T>
Ref<T> FindComponent(Ref<Component> component, std::string_view name)
{
    return FindComponent<T>(component ? Ref<Node>(component->GetNode()) : nullptr, name);
}
template <class T>
Ref<T> FindComponent(Ref<Node> parent)
{
    return parent ? parent->GetInChildren<T>(Inactive::Include) : nullptr;
}

// Appends all components of the subtree; with a name, only those on nodes of that name.
template <class T>
void FindComponents(Ref<Node> parent, std::vector<Ref<T>>& list)
{
    if (!parent)
        return;
    const std::vector<Ref<T>> found = parent->GetAllInChildren<T>(Inactive::Include);
    list.insert(list.end(), found.begin(), found.end());
}
template <class T>
void FindComponents(Ref<Node> parent, std::string_view name, std::vector<Ref<T>>& list)
{
    std::vector<Ref<T>> found;
    FindComponents(parent, found);
    std::copy_if(found.begin(), found.end(), std::back_inserter(list),
                 [&](const Ref<T>& component) { return component->GetNode().Name() == name; });
}

// --- Showing

void SetActive(Ref<Node> node, bool active); // ignores a null node
void SetActive(Ref<Component> component, bool active);

// From the loaded bundles; an unknown or empty name shows nothing.
void SetSprite(Ref<Image> image, std::string_view spriteName);
void SetSprite(Ref<SpriteRenderer> spriteRenderer, std::string_view spriteName);
void SetSprite(Ref<Image> image, const Sprite& sprite);
void SetSprite(Ref<SpriteRenderer> spriteRenderer, const Sprite& sprite);
void SetAlpha(Ref<Image> image, float value);
void SetAlpha(Ref<SpriteRenderer> spriteRenderer, float value);

// Recursive, but skips a subtree whose root already has the layer.
void SetLayer(Ref<Node> node, int layer);
void ForceRebuildLayout(Ref<Node> node); // lays out the subtree now, not at the end of the frame

// --- Buttons

void AddListener(Ref<Button> button, Callback<> action);

// --- The tree

void DestroyChildren(Ref<Node> node);
void DestroyChildren(Ref<Node> node, const std::vector<std::string>& except);

// Reparents a node temporarily, keeping its position on screen, and restores it afterwards.
void SetMemoryParent(Ref<Node> node, Ref<Node> parent);
void ResetMemoryParent(Ref<Node> node);

// --- One coordinate

void PositionZ(Ref<Node> node, float value);
void LocalPositionX(Ref<Node> node, float value);

// --- Texts, dates and numbers

std::string GetCountdownStr(TimeSpan timeSpan); // "1d 2h", "1h 2m", "59:05"

// An empty text gives 0; one that is no number or date throws.
int ToInt(std::string_view value);
float ToSingle(std::string_view value);
DateTime ToDate(std::string_view value);

// --- Nobody uses these yet: for layouts that move by code, one axis at a time, and for values from a server.

void RemoveListener(Ref<Button> button, const Callback<>& action);
void ClearListener(Ref<Button> button);
void PositionX(Ref<Node> node, float value); // in the world
void PositionY(Ref<Node> node, float value);
void LocalPositionY(Ref<Node> node, float value);
void LocalPositionZ(Ref<Node> node, float value);
void LocalScaleX(Ref<Node> node, float value);
void LocalScaleY(Ref<Node> node, float value);
void LocalScaleZ(Ref<Node> node, float value);
int64_t ToInt64(std::string_view value);
DateTime ToMongoDate(DateTime value);       // in whole seconds
std::string ToChallengeDay(DateTime value); // "2024_03_09"
int WeekOfYear(DateTime date);              // from 1; weeks start on Monday, the first with the year
std::string ToFirstUper(std::string_view value);
bool IsNullOrWhiteSpace(std::string_view value); // only blanks; a tab or a line break is content
inline bool Has(const Value& value, std::string_view key)
{
    return value.Has(key);
}
inline int Sum(const std::vector<int>& list)
{
    return std::accumulate(list.begin(), list.end(), 0);
}
// A shuffled copy; pass the shared generator when the result must be reproducible.
template <class T>
std::vector<T> Shuffle(std::vector<T> list, bool useEngineRandom)
{
    Random own{uint64_t(std::chrono::steady_clock::now().time_since_epoch().count())};
    (useEngineRandom ? Random::Shared() : own).Shuffle(list);
    return list;
}

} // namespace AppExtensions
} // namespace fernhill
