/*
 * Looks up a pet's saved record by id with a linear search; the writable overload borrows the
 * const one's search, so both agree.
 */
#include "game/tile_match/pets/PetArchive.h"

#include <algorithm>
#include <utility>

namespace fernhill {

const PetItemArchive* PetArchive::GetPetArchive(int id) const
{
    const auto found = std::ranges::find(items, id, &PetItemArchive::id);
    return found == items.end() ? nullptr : &*found;
}

PetItemArchive* PetArchive::GetPetArchive(int id)
{
    return const_cast<PetItemArchive*>(std::as_const(*this).GetPetArchive(id));
}

} // namespace fernhill
