#pragma once

#include <string>

namespace fernhill {

// What the play-money store is paid with: the tips that orders leave. It is counted in stars, in which orders pay.
class PocketMoney {
public:
    static constexpr int StarsPerUnit = 1400; // ƒ1
    static constexpr int Start = 5 * StarsPerUnit, Limit = 50 * StarsPerUnit;

    // For each session: a save without a purse, a new one or an old one, gets one with the tips of all its stars.
    static void Open();

    static int Balance();
    static void Earn(int stars);
    static void Pay(int stars); // stops at 0

    static int StarsFor(float price);
    static std::string TextOf(int stars); // "ƒ4.99", rounded down
};

} // namespace fernhill
