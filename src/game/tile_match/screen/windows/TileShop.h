#pragma once

namespace fernhill {

// The ways from a stage to more diamonds.
struct TileShop {
    static void Open(bool popSub); // a sub-pop-up returns to the window below it
    static void OpenOffer();       // the next offer that applies, else the shop
};

} // namespace fernhill
