#include "engine/draw/Changes.h"

#include <algorithm>

namespace fernhill::engine {
namespace {

constexpr size_t Reach = 64;             // how many quads may come or go at one place of the list
constexpr int64_t CostOfAPart = 64 * 64; // in pixels that could be drawn instead
constexpr size_t MostParts = 16;         // for each, all quads go to the driver again

bool LooksLike(const PictureMark& before, const PictureMark& now)
{
    return before.print == now.print && !now.isRewritten;
}

} // namespace

PixelBox PixelBox::With(const PixelBox& other) const
{
    return {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right),
            std::max(top, other.top)};
}

PixelBox PixelBox::Cut(const PixelBox& other) const
{
    return {std::max(left, other.left), std::max(bottom, other.bottom), std::min(right, other.right),
            std::min(top, other.top)};
}

std::optional<std::span<const PixelBox>> Changes::Find(const std::vector<PictureMark>& picture, const PixelBox& window)
{
    const bool isNew = m_before.empty();
    m_parts.clear();
    const bool isFew = !isNew && FindDifferent(picture, window.Area() / 2);
    m_before = picture;
    return isFew ? std::optional(std::span<const PixelBox>(m_parts)) : std::nullopt;
}

// Both lists are in drawing order. Where they differ, the nearest pair that looks the same is where they go on
// together: outside the boxes of all others, both pictures draw the same quads in the same order. False when too much
// differs.
bool Changes::FindDifferent(const std::vector<PictureMark>& picture, int64_t most)
{
    size_t before = 0, now = 0;
    int64_t area = 0;
    const auto goOn = [&](size_t gone, size_t come) {
        for (; gone > 0 && before < m_before.size(); --gone)
            Add(m_before[before++].box);
        for (; come > 0 && now < picture.size(); --come)
            Add(picture[now++].box);
        area = 0;
        for (const PixelBox& part : m_parts)
            area += part.Area();
        return area <= most && m_parts.size() <= MostParts;
    };
    const auto fit = [&](size_t gone, size_t come) {
        return before + gone < m_before.size() && now + come < picture.size() &&
               LooksLike(m_before[before + gone], picture[now + come]);
    };
    while (before < m_before.size() && now < picture.size()) {
        if (LooksLike(m_before[before], picture[now])) {
            ++before, ++now;
            continue;
        }
        size_t gone = 1, come = 1;
        for (size_t step = 1; step < Reach; ++step) {
            if (fit(step, step))
                gone = come = step;
            else if (fit(step, 0))
                gone = step, come = 0;
            else if (fit(0, step))
                gone = 0, come = step;
            else
                continue;
            break;
        }
        if (!goOn(gone, come))
            return false;
    }
    return goOn(m_before.size() - before, picture.size() - now);
}

// Joins boxes where drawing what lies between them is cheaper than another part.
void Changes::Add(PixelBox box)
{
    if (box.IsEmpty())
        return;
    for (size_t i = 0; i < m_parts.size();) {
        const PixelBox joined = box.With(m_parts[i]);
        if (joined.Area() > box.Area() + m_parts[i].Area() + CostOfAPart) {
            ++i;
            continue;
        }
        box = joined;
        m_parts[i] = m_parts.back();
        m_parts.pop_back();
        i = 0;
    }
    m_parts.push_back(box);
}

} // namespace fernhill::engine
