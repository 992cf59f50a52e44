#pragma once

#include <string>
#include <vector>

namespace fernhill {

struct PetConfig;

// What the pets' rules and windows could not work with, one line each. Needs a game with its tables loaded.
std::vector<std::string> CheckPets(const PetConfig& table);

} // namespace fernhill
