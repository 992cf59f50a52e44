#pragma once

#include "framework/wiring/Hub.h"

namespace fernhill::tests {

// Empties a place that a feature has filled, so that a test can put its own function there.
template <class Signature>
void Vacate(const Hook<Signature>& place)
{
    const_cast<Hook<Signature>&>(place) = Hook<Signature>(place.Name());
}

} // namespace fernhill::tests
