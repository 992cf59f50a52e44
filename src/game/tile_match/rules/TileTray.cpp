/*
 * Keeps the tray's colours in order of entry and the side stacks as plain lists, and derives the
 * rest on request. SlotFor and RemoveFirstVisible both build on VisibleOrder, so their slots are
 * those of the row grouped by colour. A tile taken from a stack becomes a Hole, and holes are
 * trimmed once they reach the top.
 */
#include "game/tile_match/rules/TileTray.h"

#include "engine/base/values/Lists.h"

namespace fernhill {

// ---- TileTray

int TileTray::Count(int color) const
{
    return int(std::ranges::count(m_colors, color));
}

std::vector<int> TileTray::VisibleOrder() const
{
    std::vector<int> order;
    for (const int color : m_colors) {
        if (!engine::Contains(order, color))
            order.insert(order.end(), size_t(Count(color)), color);
    }
    return order;
}

int TileTray::SlotFor(int color) const
{
    const std::vector<int> order = VisibleOrder();
    const auto last = std::find(order.rbegin(), order.rend(), color);
    // The distance to the reversed end is the index just behind the colour's last tile: for 2 in
    // 2, 2, 5 it is 2. A new colour goes to the end.
    return last == order.rend() ? Size() : int(order.rend() - last);
}

bool TileTray::Add(int color)
{
    m_colors.push_back(color);
    if (Count(color) < Triple)
        return false;
    std::erase(m_colors, color);
    return true;
}

std::vector<int> TileTray::RemoveFirstVisible(int count)
{
    std::vector<int> removed = VisibleOrder();
    // Limited to the size, since a longer resize would add zeros that the erase below could not
    // find in the tray.
    removed.resize(size_t(std::min(count, Size())));
    // The later entry of a pair goes, so that a tile left behind keeps its place in the visible order.
    for (const int color : removed)
        m_colors.erase(std::find(m_colors.rbegin(), m_colors.rend(), color).base() - 1);
    return removed;
}

int TileTray::ColorToComplete() const
{
    const auto pair = std::find_if(m_colors.rbegin(), m_colors.rend(), [this](int color) { return Count(color) > 1; });
    return pair == m_colors.rend() ? m_colors.front() : *pair;
}

// ---- PassStacks

void PassStacks::Restore(int stack, std::vector<int> entries)
{
    m_stacks.at(size_t(stack)) = std::move(entries);
    OnRemovePassBlockEnd();
}

int PassStacks::GetPassBlockCount() const
{
    int count = 0;
    for (const std::vector<int>& stack : m_stacks)
        count += int(stack.size());
    return count;
}

int PassStacks::GetPassBlockColor(int stack) const
{
    return stack < 0 || stack >= StackCount || (*this)[stack].empty() ? -1 : (*this)[stack].back();
}

int PassStacks::FirstFilledStack() const
{
    for (int stack = 0; stack < StackCount; ++stack) {
        if (!(*this)[stack].empty())
            return stack;
    }
    return -1;
}

PassStacks::Place PassStacks::Find(int color) const
{
    for (int stack = 0; stack < StackCount; ++stack) {
        const std::vector<int>& entries = (*this)[stack];
        if (const auto found = std::ranges::find(entries, color); found != entries.end())
            return {stack, int(found - entries.begin())};
    }
    return {};
}

void PassStacks::AddPassBlockData(const std::vector<int>& colors)
{
    for (size_t stack = 0; stack < std::min(colors.size(), m_stacks.size()); ++stack)
        Push(int(stack), colors[stack]);
}

void PassStacks::Push(int stack, int color)
{
    // Skipping these keeps holes off the top and lets a list of colours leave a stack out.
    if (color > Hole)
        m_stacks.at(size_t(stack)).push_back(color);
}

void PassStacks::Take(Place place)
{
    // The entry is kept so that those above it do not change their index. From 3, 5, 8, taking
    // entry 1 leaves 3, 0, 8; taking entry 2 after that leaves just 3.
    m_stacks.at(size_t(place.stack)).at(size_t(place.entry)) = Hole;
    OnRemovePassBlockEnd();
}

void PassStacks::OnRemovePassBlockEnd()
{
    for (std::vector<int>& stack : m_stacks) {
        while (!stack.empty() && stack.back() <= Hole)
            stack.pop_back();
    }
}

} // namespace fernhill
