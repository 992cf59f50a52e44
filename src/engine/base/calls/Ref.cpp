/*
 * Gives each Object a slot and a generation, which a Life copies and later compares to tell
 * whether the object still exists. Expire changes the slot's generation, so old handles stop
 * matching even when a new object reuses the slot.
 */
#include "engine/base/calls/Ref.h"

namespace fernhill::engine {

namespace {
constinit uint32_t s_none = 1; // a default Life has generation 0, which is never given out

std::vector<uint32_t>& FreeSlots()
{
    static auto* slots = new std::vector<uint32_t>; // outlives static objects
    return *slots;
}
} // namespace

constinit Life::Slots Life::s_slots{&s_none, 1, 1};

Object::Object()
{
    Life::Slots& slots = Life::s_slots;
    std::vector<uint32_t>& free = FreeSlots();
    if (!free.empty()) {
        m_slot = free.back();
        free.pop_back();
    } else {
        if (slots.count == slots.room) {
            // From the single static entry, room grows to 1 * 2 + 1022 = 1024, then to 3070.
            slots.room = slots.room * 2 + 1022;
            auto* grown = new uint32_t[slots.room];
            std::copy_n(slots.generations, slots.count, grown);
            if (slots.generations != &s_none)
                delete[] slots.generations;
            slots.generations = grown;
        }
        m_slot = slots.count++;
        slots.generations[m_slot] = 1;
    }
    // A reused slot keeps its raised generation: after 1 expires, the next object there gets 2,
    // and handles with 1 stay dead.
    m_generation = slots.generations[m_slot];
}

void Object::Expire() noexcept
{
    // The destructor calls this again after an early Expire; without the check the slot would be
    // freed twice.
    if (m_generation == 0)
        return;
    uint32_t& generation = Life::s_slots.generations[m_slot];
    // Wrapping skips 0, which marks an expired object and an empty handle.
    if (++generation == 0)
        generation = 1;
    FreeSlots().push_back(m_slot);
    m_generation = 0;
}

Life::Life(const Object* object) : m_slot(object ? object->m_slot : 0), m_generation(object ? object->m_generation : 0)
{
}

} // namespace fernhill::engine
