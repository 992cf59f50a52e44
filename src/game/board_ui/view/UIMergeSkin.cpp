/*
 * Shows the cloth behind the board in the chosen skin and fades it in or out together with a mask
 * layer. The cloth is a copy made and destroyed here; the mask belongs to the scene and is only
 * switched off.
 */
#include "game/board_ui/view/UIMergeSkin.h"

#include "bundles/GameBundleManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/tables/SkinConfig.h"

namespace fernhill {

namespace {

constexpr float FadeTime = 0.2f;

Ref<Node> UnderMask()
{
    return GlobalVars::mergeRoot->Find("MergeUnderMask");
}

} // namespace

// The copy goes beside the mask, transparent and inactive until the first Fade.
UIMergeSkin::UIMergeSkin()
    : UIBase(GameBundleManager::GetPrefab("MergeAreaBG")->Copy(UnderMask()->Parent())), m_underMask(UnderMask())
{
    m_canvasGroup->SetAlpha(0);
    m_uiObject->SetActive(false);
}

UIMergeSkin::~UIMergeSkin()
{
    SetActive(m_underMask, false);
    if (m_uiObject)
        m_uiObject->Destroy();
}

void UIMergeSkin::SetSkin(int skinId)
{
    const SkinConfig::MergeSkinConfig& skin = SkinConfig::Instance->GetSkinConfig(skinId);
    m_imageTop->SetSprite(skin.topBg);
    m_imageCenter->SetSprite(skin.centerBg);
    m_imageBottom->SetSprite(skin.bottomBg);
}

void UIMergeSkin::Fade(bool show)
{
    // The old fade goes first, so two never pull at the same alpha.
    m_bgTween.Drop();
    m_uiObject->SetActive(true);
    AgileManager::Mode2(show ? "Dialog_MaskShow" : "Dialog_MaskHide", m_underMask)->EnableRepeat().Play();
    m_bgTween = Tween::Fade(*m_uiObject, show ? 1 : 0, FadeTime);
    m_bgTween.OnComplete({this, [this, show] {
                              // When hiding, the cloth must stay active until the fade ends, or it
                              // would vanish at once.
                              m_uiObject->SetActive(show);
                              m_underMask->SetActive(false); // covered or clear: not worth a screen of pixels
                          }});
}

} // namespace fernhill
