/*
 * Switches nodes on and off, by the device's performance level at start or by another node's state
 * on updates.
 */
#include "ui/widgets/scene/Conditions.h"

namespace fernhill {

void GameObjectActivePerformance::OnStart()
{
    if (DeviceInfo::Instance->Performance > m_minPerformance)
        GetNode().SetActive(false);
}

void PerformanceShowGroup::OnStart()
{
    // A level beyond the end of the list matches no index, which leaves all groups off.
    for (size_t i = 0; i < m_groups.size(); ++i) {
        if (m_groups[i])
            m_groups[i]->SetActive(i == size_t(DeviceInfo::Instance->Performance));
    }
}

void MutualExclusionObject::OnUpdate()
{
    if (m_objectVariable && m_objectDependentVariable)
        m_objectDependentVariable->SetActive(!m_objectVariable->IsActive());
}

} // namespace fernhill
