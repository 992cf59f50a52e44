/*
 * Swaps the house picture for a set of pieces while the thing on its roof is still to come, then
 * puts the picture back. DropAfter cuts the picture around the bare roof, adds the roof, the
 * hidden thing and perhaps a rail, and waits. Drop then shows the thing and plays its fall, whose
 * end calls Finish. Finish also runs on disabling and before a new start, so the house gets its
 * own picture back whichever way the drop ends.
 */
#include "game/city/buildings/motion/RoofThing.h"

#include "bundles/GameBundleManager.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

// What a sprite covers around its pivot, in pixels.
Box Covered(const SpriteData& sprite)
{
    return {-sprite.pivot.x * sprite.size.x, -sprite.pivot.y * sprite.size.y, sprite.size.x, sprite.size.y};
}

// This part of a picture without margins, in its place.
Sprite Cut(const SpriteData& picture, const Box& part)
{
    // The part is measured upwards from the pivot, but the area in the atlas downwards from the
    // top. For a picture of 100 x 80 with pivot (0.5, 0), whole is {-50, 0, 100, 80}. The part
    // {-20, 30, 40, 20} then starts 30 right and 80 - 50 = 30 down, and its pivot becomes (0.5,
    // -1.5), which lies outside the piece and keeps it in place.
    const Box whole = Covered(picture);
    SpriteData cut = picture;
    cut.area = {picture.area.x + part.x - whole.x, picture.area.y + whole.Top() - part.Top(), part.width, part.height};
    cut.size = {part.width, part.height};
    cut.pivot = {-part.x / part.width, -part.y / part.height};
    return std::make_shared<const SpriteData>(std::move(cut));
}

std::vector<Sprite> CutAround(const SpriteData& picture, const Box& hole)
{
    const Box whole = Covered(picture);
    std::vector<Sprite> pieces;
    // The left and right strips take the full height, the ones below and above just the width of
    // the hole, so that no two overlap.
    for (const Box& part : {Box{whole.x, whole.y, hole.x - whole.x, whole.height},
                            Box{hole.Right(), whole.y, whole.Right() - hole.Right(), whole.height},
                            Box{hole.x, whole.y, hole.width, hole.y - whole.y},
                            Box{hole.x, hole.Top(), hole.width, whole.Top() - hole.Top()}}) {
        // Also drops the negative sizes of a hole that reaches past the picture, and keeps Cut
        // from dividing by zero.
        if (part.width > 0.5f && part.height > 0.5f)
            pieces.push_back(Cut(picture, part));
    }
    return pieces;
}

Node& AddPicture(Node& parent, Sprite sprite, int order)
{
    Node& node = parent.AddChild(sprite->name);
    node.SetLayer(parent.Layer());
    auto& renderer = node.Add<SpriteRenderer>();
    renderer.SetSprite(std::move(sprite));
    renderer.SetSortingOrder(order);
    return node;
}

} // namespace

void RoofThing::DropAfter(float delay)
{
    // A drop still under way has emptied the house's renderer, so its picture must be back before
    // it is read below.
    Finish();
    SpriteRenderer& house = *GetNode().Get<SpriteRenderer>();
    m_atlases = {GameBundleManager::GetAsset<SpriteAtlas>(bareRoof), GameBundleManager::GetAsset<SpriteAtlas>(thing)};
    if (!house.GetSprite() || !m_atlases[0] || !m_atlases[1])
        return;
    m_house = house.GetSprite();
    house.SetSprite(Sprite());

    const Sprite roof = m_atlases[0]->GetSprite(bareRoof), top = m_atlases[1]->GetSprite(thing);
    m_pieces = GetNode().AddChild("Pieces");
    m_pieces->SetLayer(GetNode().Layer());
    for (const Sprite& piece : CutAround(*m_house, Covered(*roof)))
        AddPicture(*m_pieces, piece, house.SortingOrder());
    AddPicture(*m_pieces, roof, house.SortingOrder());
    m_falling = AddPicture(*m_pieces, top, house.SortingOrder());
    const Box place = Covered(*roof), shape = Covered(*top);
    // Lays the lower left corner of the thing on that of the bare roof.
    m_falling->SetPosition(Vec2{place.x - shape.x, place.y - shape.y} * SpriteRenderer::UnitsPerPixel);
    m_falling->SetActive(false);
    if (!rail.empty()) {
        m_atlases.push_back(GameBundleManager::GetAsset<SpriteAtlas>(rail));
        if (const Asset<SpriteAtlas>& atlas = m_atlases.back())
            AddPicture(*m_pieces, atlas->GetSprite(rail), house.SortingOrder());
    }
    Tween::Wait(*this, delay).OnComplete({*this, [this] { Drop(); }});
}

void RoofThing::Drop()
{
    if (!m_falling)
        return;
    m_falling->SetActive(true);
    AgileManager::Mode2("DropAnim", *m_falling)->OnAllComplete({*this, [this] { Finish(); }}).Play();
}

void RoofThing::Finish()
{
    if (!m_pieces)
        return;
    GetNode().Get<SpriteRenderer>()->SetSprite(std::move(m_house));
    // With m_pieces emptied, a second Finish does nothing and can't overwrite the house with the
    // moved-out picture.
    std::exchange(m_pieces, nullptr)->Destroy();
    m_atlases.clear();
}

} // namespace fernhill
