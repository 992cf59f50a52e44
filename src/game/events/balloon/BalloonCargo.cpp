/*
 * Shows one item in the single picture and two in the pair, and hides the pictures not in use.
 * With no items everything is hidden, and an id is read only for a picture in use.
 */
#include "game/events/balloon/BalloonCargo.h"

#include "framework/helpers/AppExtensions.h"
#include "game/board/items/MergeDataManager.h"

namespace fernhill {

void BalloonCargo::Show(std::span<const int> mergeIds) const
{
    const auto show = [&](Ref<Image> image, size_t index, bool isUsed) {
        SetActive(image, isUsed);
        if (isUsed)
            SetSprite(image, MergeDataManager::Instance->GetItemIcon(mergeIds[index]));
    };
    show(item, 0, mergeIds.size() == 1);
    for (size_t i = 0; i < itemGroup.size(); ++i)
        show(itemGroup[i], i, mergeIds.size() > 1);
}

} // namespace fernhill
