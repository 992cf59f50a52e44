#pragma once

#include <string>
#include <vector>

namespace fernhill {

// For the content check: what is wrong with the tables of the shop, the gifts and the booster, and with the purchase
// codes and product ids of all offers, the pass's and the piggy bank's too. One line a fault.
std::vector<std::string> CheckShopTables();

} // namespace fernhill
