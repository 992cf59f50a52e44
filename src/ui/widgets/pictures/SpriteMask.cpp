#include "ui/widgets/pictures/SpriteMask.h"

namespace fernhill {

class SpriteMask::End final : public Drawable {
public:
    void Draw(Painter& painter) override { painter.PopClip(); }

private:
    COMPONENT(End, Component)
};

// A copy of a masked node already has an `End`.
void SpriteMask::OnEnable()
{
    End& end = GetNode().GetOrAdd<End>();
    end.SetSortingOrder(m_front);
    end.SetEnabled(true);
}

void SpriteMask::OnDisable()
{
    GetNode().GetOrAdd<End>().SetEnabled(false);
}

void SpriteMask::SetRange(int back, int front)
{
    SetSortingOrder(back);
    m_front = front;
    GetNode().GetOrAdd<End>().SetSortingOrder(front);
}

void SpriteMask::Draw(Painter& painter)
{
    const Vec3 corner = GetNode().ToWorld(Vec3(m_size / -2)), other = GetNode().ToWorld(Vec3(m_size / 2));
    painter.PushClip({corner.x, corner.y, other.x - corner.x, other.y - corner.y});
}

void SpriteRendererMaskHelper::Refresh()
{
    const Ref<SpriteMask> mask = GetNode().Get<SpriteMask>();
    const Ref<SpriteRenderer> first =
        m_spriteRenderer || m_spriteRenderers.empty() ? m_spriteRenderer : m_spriteRenderers[0];
    if (!mask || !first)
        return;
    mask->SetRange(first->SortingOrder() - 1, first->SortingOrder() + 1);
    for (const Ref<SpriteRenderer>& sprite : m_spriteRenderers)
        Refresh(*mask, sprite);
}

void SpriteRendererMaskHelper::Refresh(SpriteMask& mask, Ref<SpriteRenderer> sr)
{
    if (sr)
        mask.SetRange(std::min(mask.BackSortingOrder(), sr->SortingOrder() - 1),
                      std::max(mask.FrontSortingOrder(), sr->SortingOrder() + 1));
}

} // namespace fernhill
