/*
 * Draws the heap and the blind stacks of the running part, with one view for each heap position
 * and one fan for each stack. Init must come first, since it fetches the garden in which
 * OnChangePart then builds the tiles. Moves change a single view and recolour what lies beneath,
 * and they read the part from MireoLogic, so the rules have to be up to date before they call. A
 * reshuffle keeps all views and only gives them new colours and flights.
 */
#include "game/tile_match/screen/MireoView.h"

#include "engine/base/values/Lists.h"
#include "engine/canvas/Canvas.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "game/core/player/GlobalVars.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "ui/animation/AgileManager.h"
#include "ui/screen/WideWindow.h"

namespace fernhill {

namespace {

const RunningStage& Part()
{
    return MireoLogic::Instance->Part();
}

// One place of a reshuffle: a tile of the heap, or an entry of a stack.
struct ResortMoveData {
    TilePosition pos;
    int blindIndex = 0;
    int color = 0;
};

std::vector<ResortMoveData> PlacesOf(const RunningStage& part)
{
    // Heap tiles carry index 0, which GetBlockView ignores for them; stack entries are numbered in
    // the order of their blocks.
    std::vector<ResortMoveData> places;
    for (const RunningStage::Tile& tile : part.Tiles())
        places.push_back({tile.pos, 0, tile.color});
    for (const BlindBlockGroup& stack : part.BlindBlockGroups()) {
        for (int index = 0; const int color : stack.blocks)
            places.push_back({stack.viewPos, index++, color});
    }
    return places;
}

void PutAway(Ref<Node> garden)
{
    State::StateObjectPool::Current().BackToPool(garden); // with the pooled tiles below it
    // By the time the fade ends another stage may be running, and its garden hangs under the same
    // root, so the root is switched off only when nothing is played.
    GlobalVars::matchRoot->SetActive(TileMatchManager::Instance && TileMatchManager::Instance->IsPlaying());
}

} // namespace

// ---- The stage

void MireoView::Init()
{
    GlobalVars::matchRoot->SetActive(true);
    MireoAreaPrefab = State::StateObjectPool::Current().CreatePrefab("MireoArea", GlobalVars::matchRoot);
    MireoAreaPrefab->SetActive(true);
    MireoAreaPrefab->GetOrAdd<CanvasGroup>().SetAlpha(1);
    FindComponent<WideWindow>(MireoAreaPrefab, "Lawn")->Fit(); // its canvas has just got its size
    capsNode = MireoAreaPrefab->Find("CapsPool");
    SetBackground();
}

// Leaves the empty garden on the screen until the board has come, instead of nothing at all.
void MireoView::OnUnloadGame()
{
    constexpr float FadeTime = 0.25f;
    ClearView();
    // A copy, because Init may put a new garden into the member before the fade is over.
    const Ref<Node> garden = MireoAreaPrefab;
    Tween::Fade(*garden, 0, FadeTime).OnComplete({garden, [garden] { PutAway(garden); }});
}

void MireoView::SetBackground()
{
    SetSprite(FindComponent<Image>(MireoAreaPrefab, "GameBackground"),
              GameUitil::GetGameBackGroundStr(TileMatchManager::Instance->GetBackground()));
}

void MireoView::NextBg()
{
    TileMatchManager::Instance->NextBackground();
    SetBackground();
}

// ---- A part

void MireoView::OnChangePart()
{
    // Needed before building: try_emplace would keep an old fan at the same position instead of
    // making a new one.
    ClearView();
    InitTileBlockView();
    AgileManager::Mode2("ShowMireoArea", capsNode->Parent())->EnableRepeat().Play();
}

void MireoView::InitTileBlockView()
{
    // Sorted as a copy, which leaves the order in the part as it is. Tiles added later to the same
    // layer group are drawn above earlier ones.
    std::vector<RunningStage::Tile> tiles = Part().Tiles();
    // Row by row, so that no tile's shadow falls on the face below it.
    std::ranges::sort(tiles, {}, [](const RunningStage::Tile& tile) { return std::pair(tile.pos.y, tile.pos.x); });
    for (const RunningStage::Tile& tile : tiles)
        AddBlock(tile.pos);
    for (const BlindBlockGroup& stack : Part().BlindBlockGroups())
        m_blindViews.try_emplace(stack.viewPos, GetLayerGroup(0), GetBlockLocalPosition(stack.viewPos), stack);
}

void MireoView::ClearView()
{
    m_blockViews.clear();
    m_blindViews.clear();
    hasShowSpecialBlocks.clear();
    allSpecialCollectBlocks.clear();
}

// Later groups are drawn above earlier ones. They stay for the next part.
Ref<Node> MireoView::GetLayerGroup(int layer)
{
    // Fills up all groups below the wanted one too, so that a child's index is its layer: with one
    // group present, layer 2 adds LayerGroup1 and LayerGroup2.
    while (int(capsNode->ChildCount()) <= layer)
        capsNode->AddChild("LayerGroup" + ToText(int(capsNode->ChildCount()))).GetOrAdd<RectTransform>().SetSize({});
    return capsNode->Child(size_t(layer));
}

Vec3 MireoView::GetBlockLocalPosition(TilePosition pos)
{
    return {Part().Bounds().GetXPos(pos.x), Part().Bounds().GetYPos(pos.y), 0};
}

void MireoView::AddBlock(TilePosition pos)
{
    auto block =
        std::make_unique<TileBlockView>(GetLayerGroup(pos.z), GetBlockLocalPosition(pos), Part().GetBlockColor(pos));
    block->Clicks().SetPosition(pos);
    block->RefreshColor(Part().IsClickAbleBlock(pos));
    m_blockViews[pos] = std::move(block);
}

TileBlockView* MireoView::GetBlockView(TilePosition pos, int blindIndex) const
{
    // Stacks are looked up first, and only for them does the index matter. An index past the fan
    // gives null, like an unknown position.
    if (const auto stack = m_blindViews.find(pos); stack != m_blindViews.end())
        return blindIndex < stack->second.Count() ? &stack->second.GetBlockView(blindIndex) : nullptr;
    const auto block = m_blockViews.find(pos);
    return block == m_blockViews.end() ? nullptr : block->second.get();
}

int MireoView::GetBlockCount() const
{
    int count = int(m_blockViews.size());
    for (const auto& [pos, stack] : m_blindViews)
        count += stack.Count();
    return count;
}

// ---- Moves

Vec3 MireoView::GetTilePosition(TilePosition pos) const
{
    const TileBlockView* const block = GetBlockView(pos);
    // The zero vector stands for a place without a tile.
    return block ? block->GetPosition() : Vec3();
}

void MireoView::OnClickBlock(TilePosition pos)
{
    // The view goes first, then the tiles it covered are asked again whether they can be clicked.
    m_blockViews.erase(pos);
    RefreshLayerView(pos);
}

void MireoView::CreatLayerBlock(TilePosition pos)
{
    AddBlock(pos);
    m_blockViews[pos]->PlayClick();
    // The returned tile covers its neighbours below again, so they have to be recoloured as well.
    RefreshLayerView(pos);
}

void MireoView::RefreshLayerView(TilePosition pos)
{
    for (const auto& [other, block] : m_blockViews) {
        // Only lower layers within one step in both directions can change. For a tile at 4, 6 on
        // layer 2, the one at 5, 7 on layer 1 is asked again, but the one at 6, 6 is not.
        if (other.z < pos.z && std::abs(other.x - pos.x) <= 1 && std::abs(other.y - pos.y) <= 1)
            block->RefreshColor(Part().IsClickAbleBlock(other));
    }
}

void MireoView::RefreshStack(TilePosition pos)
{
    // The fan stays in the map when its stack is used up; Refresh then gets null and removes the
    // last tiles.
    m_blindViews.at(pos).Refresh(Part().GetBlindBlockGroup(pos));
}

// ---- Reshuffling

// Every tile takes its new colour at once and flies home from where that colour lay. Those that stay where they are
// come up when the others land.
void MireoView::PlayResortEffect(const RunningStage& oldData, const RunningStage& newData)
{
    GameAudioManager::PlaySound("sound_tileshuffle");
    // Colours come from the current part, so newData has to be that part already. The flights
    // below then only move tiles that show their final colour.
    RefreshAllBlock();
    std::vector<ResortMoveData> free = PlacesOf(newData);
    for (const ResortMoveData& from : PlacesOf(oldData)) {
        // If two places swap red and blue, each finds the other and both tiles fly. Entries of one
        // stack share a position, so a colour that only moved within its stack counts as staying.
        const auto to = std::ranges::find_if(
            free, [&from](const ResortMoveData& place) { return place.color == from.color && place.pos != from.pos; });
        // The colour has no free place elsewhere, so nothing flies from here.
        if (to == free.end())
            continue;
        GetBlockView(to->pos, to->blindIndex)->FlyHome(GetBlockView(from.pos, from.blindIndex)->GetHome());
        // Taken out so that a second tile of the same colour looks for another place, and what
        // remains at the end are the tiles without a flight.
        free.erase(to);
    }
    for (const ResortMoveData& staying : free)
        GetBlockView(staying.pos, staying.blindIndex)->HideForAFlight();
}

void MireoView::RefreshAllBlock()
{
    hasShowSpecialBlocks.clear();
    for (const auto& [pos, block] : m_blockViews)
        block->SetColor(Part().GetBlockColor(pos));
    for (auto& [pos, stack] : m_blindViews)
        stack.Refresh(Part().GetBlindBlockGroup(pos));
}

// ---- Special tiles

void MireoView::AddSpecialCollectBlock(TileBlockView& block)
{
    // The index is the place in the list that the value below is about to fill, so it has to be
    // read before the push.
    block.SetGenIndex(int(allSpecialCollectBlocks.size()));
    block.SetBlockValue(TileBlockView::LIFE_VALUE);
    allSpecialCollectBlocks.push_back(TileBlockView::LIFE_VALUE);
}

void MireoView::RemoveSpecialCollectBlock(TileBlockView& block)
{
    // Set to 0 instead of erased, because the other tiles hold indexes into this list and would
    // all be off by one behind a removed entry.
    allSpecialCollectBlocks.at(size_t(block.GetGenIndex())) = 0;
    block.SetGenIndex(-1);
}

void MireoView::AddCanClickCollectBlock(Ref<TileBlockView> block)
{
    // A null tile is logged and left out, and one that is already listed is not added twice.
    if (!block)
        Log::Error("MireoView", "添加的块是 null ");
    else if (!Contains(hasShowSpecialBlocks, block))
        hasShowSpecialBlocks.push_back(block);
}

} // namespace fernhill
