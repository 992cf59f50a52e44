#pragma once

namespace fernhill {

// Registers the components of roles, vans and routing, and fills the places at which the map asks for them.
void InstallPeople();

} // namespace fernhill
