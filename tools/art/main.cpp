#include "art/Recipes.h"

int main(int, char** argv)
{
    return fernhill::art::ReadRecipes(argv[0]).empty() ? 0 : 1;
}
