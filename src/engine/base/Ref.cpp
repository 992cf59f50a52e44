#include "engine/base/Ref.h"

namespace fernhill::engine {

// Generation 0 is never given out, so a default Life is dead for every slot.
std::vector<uint32_t> Life::s_generations{1};

namespace {
std::vector<uint32_t>& FreeSlots()
{
    static auto* slots = new std::vector<uint32_t>; // outlives static objects
    return *slots;
}
} // namespace

Object::Object()
{
    std::vector<uint32_t>& free = FreeSlots();
    if (free.empty()) {
        m_slot = uint32_t(Life::s_generations.size());
        Life::s_generations.push_back(1);
    } else {
        m_slot = free.back();
        free.pop_back();
    }
    m_generation = Life::s_generations[m_slot];
}

void Object::Expire() noexcept
{
    if (m_generation == 0)
        return;
    if (++Life::s_generations[m_slot] == 0)
        Life::s_generations[m_slot] = 1;
    FreeSlots().push_back(m_slot);
    m_generation = 0;
}

Life::Life(const Object* object)
    : m_slot(object ? object->m_slot : 0), m_generation(object ? object->m_generation : 0)
{
}

} // namespace fernhill::engine
