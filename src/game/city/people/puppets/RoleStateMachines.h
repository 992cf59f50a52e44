#pragma once

namespace fernhill {

// Makes the behaviours known that a puppet's animator plan puts on its states: they end the once-signal, and attach,
// move and detach the things that an animation holds.
void RegisterRoleStateMachines();

} // namespace fernhill
