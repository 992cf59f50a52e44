/*
 * Fills the notes that need data and leads on from them. UIMaxContainer only stores its group and
 * level in SetData; showing it turns them into a picture and leaving it into the next window, so
 * SetData has to come first. UITranslatorHelp sets its pictures at once.
 */
#include "game/board_ui/bar/popups/Notes.h"

#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/windows/ProductShares.h"
#include "game/board_ui/windows/UINewChain.h"

namespace fernhill {

void UIPinataInfo::ShowTip()
{
    Windows().Pop<UIPinataInfo>();
}

void UIMaxContainer::SetData(int groupId, int mergeLevel)
{
    m_groupId = groupId;
    m_mergeLevel = mergeLevel;
}

void UIMaxContainer::OnPreShow()
{
    SparklingPopUp::OnPreShow();
    const MergeDataManager& data = *MergeDataManager::Instance;
    // Without a producer's config for this group and level the icon keeps the picture it had.
    if (data.GetContainerConfig(m_groupId, m_mergeLevel))
        m_itemIcon->SetSprite(data.GetItemIcon(m_groupId, m_mergeLevel));
}

// UpBtn ends up here too, through the base class. A producer that makes something leads on to
// UINewChain, which gets the first product only; otherwise the window just closes.
void UIMaxContainer::OnBackKey()
{
    const MergeData::ContainerItem* const producer =
        MergeDataManager::Instance->GetContainerConfig(m_groupId, m_mergeLevel);
    if (!producer || producer->Makes().empty())
        return CloseThis();
    const auto [group, level] = MergeDataManager::ParseMergeId(producer->Makes().front().mergeId);
    Windows().Get<UINewChain>()->SetIcon(m_groupId, m_mergeLevel, group, level);
    Windows().Pop<UINewChain>();
}

Ref<UITranslatorHelp> UITranslatorHelp::SetData(int groupId, int level,
                                                const MergeData::TranslatorItem& translatorConfig)
{
    const std::string translator = MergeDataManager::Instance->GetItemIcon(groupId, level);
    const std::string material = MergeDataManager::Instance->GetItemIcon(translatorConfig.material.mergeId);
    m_imageIcon->SetSprite(translator);
    m_imageTranslator->SetSprite(translator);
    m_imageMaterialIcon->SetSprite(material);
    m_imageMaterial->SetSprite(material);
    // Returns the window itself, so that a caller can fill it and pass it on in one expression.
    return this;
}

} // namespace fernhill
