/*
 * Builds the fan from its lowest tile upwards and then shrinks or grows it at the front of the
 * deque, which is the top. Refresh turns only the front tile face up.
 */
#include "game/tile_match/screen/BlindBlockView.h"

namespace fernhill {

namespace {

Vec3 UnitOf(TileDirection direction)
{
    constexpr Vec3 Units[] = {{0, 1, 0}, {0, -1, 0}, {-1, 0, 0}, {1, 0, 0}};
    return Units[size_t(direction) % std::size(Units)];
}

} // namespace

BlindBlockView::BlindBlockView(Ref<Node> parent, Vec3 origin, const BlindBlockGroup& group)
    : m_pickNode(parent), m_pos(group.viewPos), m_step(UnitOf(group.dir) * -GameUitil::BlindBlockDistance)
{
    // Worked back from the origin so that the top tile of the full stack lies there: with three
    // tiles the bottom is two steps away, and the last one added lands on the origin.
    m_bottom = origin - m_step * float(group.count - 1);
    Refresh(&group);
}

void BlindBlockView::Refresh(const BlindBlockGroup* group)
{
    const int count = group ? group->count : 0;
    while (Count() > count)
        m_blockViews.pop_front();
    while (Count() < count)
        CreatBlockView();

    for (int index = 0; index < count; ++index) {
        const bool isTop = index == 0;
        GetBlockView(index).SetColor(isTop ? group->GetCurrentColor() : TileBlockView::FaceDown);
        GetBlockView(index).RefreshColor(isTop);
    }
}

void BlindBlockView::CreatBlockView()
{
    const Vec3 place = m_bottom + m_step * float(Count());
    m_blockViews.push_front(std::make_unique<TileBlockView>(m_pickNode, place, TileBlockView::FaceDown));
    m_blockViews.front()->Clicks().SetPosition(m_pos);
}

} // namespace fernhill
