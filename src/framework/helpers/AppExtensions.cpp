/*
 * Small free functions that change nodes, sprites, buttons and layouts, and convert texts, numbers
 * and dates. Most of them keep nothing between calls; the exception is the pair SetMemoryParent
 * and ResetMemoryParent, which share a list of lent nodes. Only some of them accept a null node or
 * component, while the others use it at once, so check the function before passing one. The number
 * parsers share one rule for empty and damaged text.
 */
#include "framework/helpers/AppExtensions.h"

#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "engine/canvas/Layout.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {
inline namespace AppExtensions {

namespace {

// Where a node was before it was lent to another parent.
struct ParentIndexGroup {
    Ref<Node> node, parent;
    // Relative to the old parent, so they are right again only once the node is back under it.
    Vec3 scale, pos, eulerAngles;
    int index;
};
// Holds at most one entry for a node: SetMemoryParent adds it, and ResetMemoryParent takes it out.
std::vector<ParentIndexGroup> m_parentIndex;

// Does nothing when the sprite with that name is already shown. One without a texture is set
// again, so a later call can still find its picture.
template <class Shown>
void SetSpriteByName(const Ref<Shown>& shown, std::string_view name)
{
    const Sprite& now = shown->GetSprite();
    if (!now || now->name != name || !now->texture)
        shown->SetSprite(name);
}

// The place with one of its coordinates changed.
Vec3 With(Vec3 place, float Vec3::* coordinate, float value)
{
    place.*coordinate = value;
    return place;
}

// Tells a missing number from a damaged one: an empty text without a number gives 0, while any
// other text that the parser refused throws.
template <class Number>
Number Existing(std::optional<Number> number, std::string_view text)
{
    if (!number && !text.empty())
        throw GameError("\"" + std::string(text) + "\" is no number of this kind");
    return number.value_or(0);
}

} // namespace

Ref<Node> FindTransform(Ref<Node> parent, std::string_view name)
{
    // FindComponent passes null on to here, so a missing parent is logged once and then counts as
    // not found.
    if (!parent) {
        Log::Error("AppExtensions", "Nothing to search for " + std::string(name));
        return {};
    }
    if (const Ref<Node> found = parent->FindPath(name))
        return found;
    // Goes down one branch at a time, so depth doesn't decide between branches: with A/B/X and
    // C/X, a search for X from their common parent returns the one below A if A comes first.
    for (Node* child : parent->Children()) {
        if (const Ref<Node> found = child->ChildCount() ? FindTransform(child, name) : nullptr)
            return found;
    }
    return {};
}

void SetActive(Ref<Node> node, bool active)
{
    if (node)
        node->SetActive(active);
}

void SetActive(Ref<Component> component, bool active)
{
    if (component)
        component->GetNode().SetActive(active);
}

void SetSprite(Ref<Image> image, std::string_view spriteName)
{
    SetSpriteByName(image, spriteName);
}

void SetSprite(Ref<SpriteRenderer> spriteRenderer, std::string_view spriteName)
{
    SetSpriteByName(spriteRenderer, spriteName);
}

void SetSprite(Ref<Image> image, const Sprite& sprite)
{
    image->SetSprite(sprite);
}

void SetSprite(Ref<SpriteRenderer> spriteRenderer, const Sprite& sprite)
{
    spriteRenderer->SetSprite(sprite);
}

void SetAlpha(Ref<Image> image, float value)
{
    image->SetAlpha(value);
}

void SetAlpha(Ref<SpriteRenderer> spriteRenderer, float value)
{
    spriteRenderer->SetColor(spriteRenderer->GetColor().WithAlpha(value));
}

void SetLayer(Ref<Node> node, int layer)
{
    // This also ends the recursion early: a child with another layer keeps it when its parent
    // already has the wanted one.
    if (node->Layer() == layer)
        return;
    node->SetLayer(layer);
    for (Node* child : node->Children())
        SetLayer(child, layer);
}

void ForceRebuildLayout(Ref<Node> node)
{
    if (!node)
        return;
    // Rebuilds each active direct child on its own; node itself isn't passed to RebuildNow.
    for (Node* child : node->Children()) {
        if (child->IsActive())
            LayoutGroup::RebuildNow(*child);
    }
}

void AddListener(Ref<Button> button, Callback<> action)
{
    button->OnClick(std::move(action));
}

void RemoveListener(Ref<Button> button, const Callback<>& action)
{
    button->RemoveListener(action);
}

void ClearListener(Ref<Button> button)
{
    button->ClearListeners();
}

void DestroyChildren(Ref<Node> node)
{
    if (node)
        node->DestroyChildren();
    else
        GameDebug::Log("AppExtensions", "要销毁子物体的对象为null");
}

// Looks at direct children only and compares whole names. Unlike the overload without a list, it
// needs a node.
void DestroyChildren(Ref<Node> node, const std::vector<std::string>& except)
{
    for (Node* child : node->Children()) {
        if (std::ranges::find(except, child->Name()) == except.end())
            child->Destroy();
    }
}

void SetMemoryParent(Ref<Node> node, Ref<Node> parent)
{
    // Forgets nodes that no longer exist, as nobody will give them back.
    std::erase_if(m_parentIndex, [](const ParentIndexGroup& group) { return !group.node; });
    // Only the first loan is recorded. A node lent from A to B and then to C returns to A.
    if (std::ranges::find(m_parentIndex, node, &ParentIndexGroup::node) == m_parentIndex.end())
        m_parentIndex.push_back(
            {node, node->Parent(), node->Scale(), node->Position(), node->Angles(), node->SiblingIndex()});
    node->SetParent(parent, Keep::World);
}

void ResetMemoryParent(Ref<Node> node)
{
    const auto found = std::ranges::find(m_parentIndex, node, &ParentIndexGroup::node);
    // The null check is needed besides the search, since a null node could match the entry of a
    // node that is gone.
    if (!node || found == m_parentIndex.end())
        return GameDebug::LogError("Extensions", "没有通过SetMemoryParent修改父级的Transform不可以调用这个方法!");
    // Copied first, because erasing makes found invalid. Without its entry, the node can be lent
    // and recorded anew.
    const ParentIndexGroup before = *found;
    m_parentIndex.erase(found);
    // The parent comes first: the scale, position, angles and sibling index that follow all refer
    // to it.
    node->SetParent(before.parent, Keep::Local);
    node->SetScale(before.scale);
    node->SetPosition(before.pos);
    node->SetAngles(before.eulerAngles);
    node->SetSiblingIndex(before.index);
}

// This and the next two work in world space, the Local ones relative to the parent. Each reads the
// whole vector, changes one coordinate and writes it back.
void PositionX(Ref<Node> node, float value)
{
    node->SetWorldPosition(With(node->WorldPosition(), &Vec3::x, value));
}
void PositionY(Ref<Node> node, float value)
{
    node->SetWorldPosition(With(node->WorldPosition(), &Vec3::y, value));
}
void PositionZ(Ref<Node> node, float value)
{
    node->SetWorldPosition(With(node->WorldPosition(), &Vec3::z, value));
}
void LocalPositionX(Ref<Node> node, float value)
{
    node->SetPosition(With(node->Position(), &Vec3::x, value));
}
void LocalPositionY(Ref<Node> node, float value)
{
    node->SetPosition(With(node->Position(), &Vec3::y, value));
}
void LocalPositionZ(Ref<Node> node, float value)
{
    node->SetPosition(With(node->Position(), &Vec3::z, value));
}
void LocalScaleX(Ref<Node> node, float value)
{
    node->SetScale(With(node->Scale(), &Vec3::x, value));
}
void LocalScaleY(Ref<Node> node, float value)
{
    node->SetScale(With(node->Scale(), &Vec3::y, value));
}
void LocalScaleZ(Ref<Node> node, float value)
{
    node->SetScale(With(node->Scale(), &Vec3::z, value));
}

// Shows the two largest units and drops the rest: 93900 seconds are 26 hours and 5 minutes, so "1d
// 2h". Exactly one hour gives "1h 0m", and zero gives "00:00".
std::string GetCountdownStr(TimeSpan timeSpan)
{
    if (timeSpan < TimeSpan{})
        return "00:00:00";
    const int64_t seconds = timeSpan.ticks / TimeSpan::TicksPerSecond;
    const int64_t minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
    if (days > 0)
        return Format("{0}d {1}h", days, hours % 24);
    if (hours > 0)
        return Format("{0}h {1}m", hours, minutes % 60);
    return Format("{0:00}:{1:00}", minutes, seconds % 60);
}

int ToInt(std::string_view value)
{
    return Existing(ParseInt(value), value);
}

int64_t ToInt64(std::string_view value)
{
    return Existing(ParseInt64(value), value);
}

float ToSingle(std::string_view value)
{
    return Existing(ParseFloat(value), value);
}

DateTime ToDate(std::string_view value)
{
    DateTime date;
    if (!DateTime::TryParse(value, date))
        throw GameError("\"" + std::string(value) + "\" is no date");
    return date;
}

DateTime ToMongoDate(DateTime value)
{
    // Cuts off the part of a second instead of rounding: 12.7 seconds become 12.
    return {value.ticks - value.ticks % TimeSpan::TicksPerSecond};
}

std::string ToChallengeDay(DateTime value)
{
    return Format("{0:0000}_{1:00}_{2:00}", value.Year(), value.Month(), value.Day());
}

int WeekOfYear(DateTime date)
{
    const int firstWeekday = DateTime::Of(date.Year(), 1, 1).DayOfWeek();
    // Counts from Monday as 0, with Sunday as 0 in firstWeekday. If 1 January is a Sunday, 6 days
    // lie before it: that day gives (0 + 6) / 7 + 1 = 1, and 2 January gives (1 + 6) / 7 + 1 = 2.
    const int daysBefore = (firstWeekday + 6) % 7; // of the first week, in the year before
    return (date.DayOfYear() - 1 + daysBefore) / 7 + 1;
}

std::string ToFirstUper(std::string_view value)
{
    // The minimum keeps the second substr within an empty text, where starting at 1 would throw.
    return ToUpper(value.substr(0, 1)) + std::string(value.substr(std::min<size_t>(1, value.size())));
}

bool IsNullOrWhiteSpace(std::string_view value)
{
    // An empty text counts as blank too, since the search finds nothing in it.
    return value.find_first_not_of(' ') == value.npos;
}

} // namespace AppExtensions
} // namespace fernhill
