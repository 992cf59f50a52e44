#pragma once

#include "engine/base/time/DateTime.h"
#include "engine/base/values/Math.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

enum class GameItem;

// Measures and picture names of tile match. A grid cell is half a tile wide and half a tile high.
struct GameUitil {
    static constexpr int BlockCountX = 15, BlockCountY = 17;
    static constexpr int MaxColorCount = 18;
    static constexpr int ZDepthsInterval = 10; // drawing order from layer to layer
    static constexpr float BLOCKSIZE = 100;
    static constexpr float BLOCKWIDTH = 134, BLOCKHEIGHT = 150;
    static constexpr float BLOCKWIDTHHALF = BLOCKWIDTH / 2, BLOCKHEIGHTHALF = BLOCKHEIGHT / 2;
    static constexpr float BlindBlockDistance = 12;            // between the tiles of a stack
    static constexpr Color CustomGray{0.65f, 0.65f, 0.65f, 1}; // of covered tiles

    static std::string GetBlockIconStr(int color); // colour 1 is "item_icon0"
    static std::string GetGameBackGroundStr(int id);

    // --- Nobody uses these yet: for boosters that last for a time.
    static std::string GetTimeSpanStr(TimeSpan span); // "59:05", "2h 7m", "1d 3h"
    // The picture names are empty for an item that has none.
    static bool IsInfiniteItem(GameItem item);
    static std::string GetInfiniteItemImgStr(GameItem item);
    static std::string GetInfiniteItemImgStrShop(GameItem item);
    static std::string GetPurchasedItemImg(GameItem item);
};

} // namespace fernhill
