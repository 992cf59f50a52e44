#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct AdsPlaySetting;
struct PurchaseSetting;

// For the content check: what is wrong with these tables, one line a fault.
std::vector<std::string> CheckStoreItems(const PurchaseSetting& setting);
std::vector<std::string> CheckAdvertRules(const AdsPlaySetting& setting); // needs the game's tables

} // namespace fernhill
