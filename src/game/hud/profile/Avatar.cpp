/*
 * Draws a head, its frame and the frame's mask from two ids, each tinted by whether the player
 * owns it.
 */
#include "game/hud/profile/Avatar.h"

#include "framework/helpers/AppExtensions.h"
#include "game/core/player/SkinManager.h"
#include "ui/widgets/pictures/GreyGroups.h"

namespace fernhill {

namespace {

void ShowPart(Ref<Image> image, const std::string& sprite, bool isOwned)
{
    SetSprite(image, sprite);
    GreyImageGroup& group = image->GetNode().GetOrAdd<GreyImageGroup>();
    // Both ways are set, because the same image may be shown again with another id, and grey would
    // otherwise stay.
    isOwned ? group.ChangeToWhite() : group.ChangeToGrey();
}

} // namespace

void Avatar::Show(int headId, int frameId)
{
    const SkinManager& skins = *SkinManager::Instance;
    ShowPart(m_head, skins.GetHeadIcon(headId), skins.IsHeadIconGet(headId));
    ShowPart(m_frame, skins.GetFrameIcon(frameId), skins.IsHeadFrameGet(frameId));
    ShowPart(m_frameMask, skins.GetFrameIcon(frameId), skins.IsHeadFrameGet(frameId));
}

} // namespace fernhill
