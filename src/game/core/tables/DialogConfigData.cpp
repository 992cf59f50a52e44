/*
 * Finds dialogue lines by position or trigger, and portrait frames by name. Searches return the
 * first match in table order, so among entries with equal triggers the later ones are not reached.
 */
#include "game/core/tables/DialogConfigData.h"

namespace fernhill {

bool DialogConfigData::TriggerItem::Equals(const TriggerItem* other) const
{
    if (!other || other->type != type)
        return false;
    switch (type) {
    case TriggerType::UpgradeBuilding: return buildingId == other->buildingId && buildingLevel == other->buildingLevel;
    case TriggerType::UnlockBuilding: return buildingId == other->buildingId;
    case TriggerType::UnlockZone: return zoneId == other->zoneId;
    default: return true;
    }
}

const DialogConfigData::DialogData* DialogConfigData::DialogGroup::FindDataByIndex(int index) const
{
    // The cast turns a negative index into a huge one, so a single comparison rejects both ends.
    if (size_t(index) < datas.size())
        return &datas[size_t(index)];
    Log::Error("DialogSettingData", Format("未找到指定索引的对话数据，groupId:{0} index：{1}", groupId, index));
    return nullptr;
}

int DialogConfigData::DialogGroup::FindIndexByTrigger(TriggerType type, const TriggerItem* triggerItem) const
{
    const auto found = std::ranges::find_if(datas, [&](const DialogData& data) {
        // A given item decides alone and `type` is ignored; with null, the first entry of that
        // type matches whatever its ids.
        return triggerItem ? data.trigger.Equals(triggerItem) : data.trigger.type == type;
    });
    return found == datas.end() ? -1 : int(found - datas.begin());
}

int DialogConfigData::GetRoleFrameId(std::string_view head) const
{
    const auto found = std::ranges::find(roleItems, head, &RoleItem::name);
    return found == roleItems.end() ? 1 : found->frameId;
}

} // namespace fernhill
