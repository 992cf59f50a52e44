/*
 * Turns colours, items and time spans of tile match into picture names and display text. Numbered
 * pictures come from two name families, each made of a pattern and a number range, and item
 * pictures from fixed cases. No function keeps state between calls.
 */
#include "game/tile_match/stages/GameUitil.h"

#include "game/core/tables/TileMatchTables.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

const NameFamily Faces{NameFamily::Picture, "item_icon{0}", NameFamily::Numbers(0, GameUitil::MaxColorCount - 1)};
const NameFamily Backgrounds{NameFamily::Picture, "g_background_{0}", NameFamily::Numbers(0, 0)};

} // namespace

std::string GameUitil::GetBlockIconStr(int color)
{
    // Colours count from 1 but pictures from 0, so colour 18 gives item_icon17, the last of the
    // family. Colour 0, an empty cell, lies outside it.
    return Faces(color - 1);
}

std::string GameUitil::GetGameBackGroundStr(int id)
{
    return Backgrounds(id);
}

bool GameUitil::IsInfiniteItem(GameItem item)
{
    return item == GameItem::Item_InfiniteHeart || item == GameItem::Item_CollectDouble;
}

std::string GameUitil::GetInfiniteItemImgStr(GameItem item)
{
    switch (item) {
    case GameItem::Item_InfiniteHeart: return "c_flag_heart_1";
    case GameItem::Item_CollectDouble: return "c_flag_tiny_double";
    default: return {};
    }
}

std::string GameUitil::GetInfiniteItemImgStrShop(GameItem item)
{
    return item == GameItem::Item_InfiniteHeart ? "c_inf_heart" : "";
}

std::string GameUitil::GetPurchasedItemImg(GameItem item)
{
    switch (item) {
    case GameItem::ItemInGame_Remove3: return "c_item_addstep";
    case GameItem::ItemInGame_Match3: return "c_item_match";
    case GameItem::ItemInGame_Resort: return "c_item_resort";
    case GameItem::Item_AddOneHeart: return "c_item_heart_1";
    case GameItem::ItemInGame_UnDo: return "g_item_undo_1";
    default: return {};
    }
}

std::string GameUitil::GetTimeSpanStr(TimeSpan span)
{
    if (span.ticks < 0)
        return "00:00:00";
    // Read as a moment counted from tick zero, the span yields the hours, minutes and seconds left
    // over after whole days: 26 hours give "1d 2h". Negative spans have returned above.
    const DateTime clock{span.ticks};
    if (span.Days() > 0)
        return Format("{0}d {1}h", span.Days(), clock.Hour());
    if (clock.Hour() > 0)
        return Format("{0}h {1}m", clock.Hour(), clock.Minute());
    return Format("{0:00}:{1:00}", clock.Minute(), clock.Second());
}

} // namespace fernhill
