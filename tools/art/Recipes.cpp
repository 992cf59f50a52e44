#include "art/Recipes.h"

namespace fernhill::art {

std::vector<Recipe> ReadRecipes(const std::filesystem::path&)
{
    return {};
}

} // namespace fernhill::art
