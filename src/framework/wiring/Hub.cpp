/*
 * Guards a place against a second living owner, and names a hub's places that have none, including
 * those whose owner has died.
 */
#include "framework/wiring/Hub.h"

namespace fernhill {

void Place::Take(Owner owner)
{
    if (IsFilled())
        throw GameError(m_name + " is filled twice");
    m_owner = owner;
    m_isTaken = true;
}

std::vector<std::string> Hub::EmptyPlaces() const
{
    std::vector<std::string> names;
    for (const Place* place : m_places) {
        if (!place->IsFilled())
            names.push_back(place->Name());
    }
    return names;
}

} // namespace fernhill
