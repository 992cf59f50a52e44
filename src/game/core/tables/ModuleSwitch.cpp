/*
 * Resolves a switch from its remote flag once, then answers from m_active.
 */
#include "game/core/tables/ModuleSwitch.h"

#include "framework/data/CloudFlag.h"

namespace fernhill {

bool ModuleSwitch::SwitchItem::IsActive()
{
    if (cloudKey.empty())
        return false;
    // Only the value 1 means on; state goes in as the default, 0 or 1.
    if (!m_active)
        m_active = CloudFlag::GetInt("CloudSwitch" + cloudKey, state) == 1;
    return *m_active;
}

} // namespace fernhill
