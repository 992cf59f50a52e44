#include "ui/widgets/Install.h"

#include "framework/first_layer/CustomScrollRect.h"
#include "ui/widgets/AnimationSpeed.h"
#include "ui/widgets/CGVideoLoader.h"
#include "ui/widgets/Conditions.h"
#include "ui/widgets/DragHelpers.h"
#include "ui/widgets/FontStyle.h"
#include "ui/widgets/FramedImage.h"
#include "ui/widgets/GreyGroups.h"
#include "ui/widgets/NumberDrawer.h"
#include "ui/widgets/PageSelector.h"
#include "ui/widgets/PageView.h"
#include "ui/widgets/PrefabRef.h"
#include "ui/widgets/RenderEffects.h"
#include "ui/widgets/SceneEffects.h"
#include "ui/widgets/SplitSlider.h"
#include "ui/widgets/SpriteMask.h"
#include "ui/widgets/TaskRoleAnim.h"
#include "ui/widgets/UIHelpers.h"
#include "ui/widgets/UILocalization.h"
#include "ui/widgets/WebImage.h"

namespace fernhill {

void InstallWidgets()
{
    // Texts
    RegisterComponent<UILocalization>("UILocalization");
    RegisterComponent<first_layer::UILocalization>("first_layer.UILocalization");
    RegisterComponent<LocalizeUGUI>("LocalizeUGUI");
    RegisterComponent<FontStyleMono>("FontStyleMono");
    RegisterComponent<FontCurve>("FontCurve");
    RegisterComponent<first_layer::NumberDrawer>("first_layer.NumberDrawer");
    RegisterComponent<NumberDrawer>("NumberDrawer");
    RegisterComponent<NumberDrawerSR>("NumberDrawerSR");
    RegisterComponent<NumberDrawerUGUI>("NumberDrawerUGUI");
    RegisterComponent<TimeNumberUGUI>("TimeNumberUGUI");

    // Pictures and their colours
    RegisterComponent<ImageLocalization>("ImageLocalization");
    RegisterComponent<WebImage>("WebImage");
    RegisterComponent<FramedImage>("FramedImage");
    RegisterComponent<FramedSprite>("FramedSprite");
    RegisterComponent<GreyImageGroup>("GreyImageGroup");
    RegisterComponent<GreyAndShadowImageGroup>("GreyAndShadowImageGroup");
    RegisterComponent<GreySpriteGroup>("GreySpriteGroup");
    RegisterComponent<SpriteColorGroup>("SpriteColorGroup");
    RegisterComponent<SpriteMaterialSwitch>("SpriteMaterialSwitch");
    RegisterComponent<RawImageColor>("RawImageColor");
    RegisterComponent<SpriteMask>("SpriteMask");
    RegisterComponent<SpriteRendererMaskHelper>("SpriteRendererMaskHelper");
    RegisterComponent<SpriteRendererCircleEffect>("SpriteRendererCircleEffect");
    SpriteRendererCircleEffect::Install();

    // Cameras
    RegisterComponent<PostEffectSaturation>("PostEffectSaturation");
    RegisterComponent<RenderTex>("RenderTex");
    RegisterComponent<CameraFocusCurve>("CameraFocusCurve");

    // Sizes, touches and lists
    RegisterComponent<UGUIUseChildHeight>("UGUIUseChildHeight");
    RegisterComponent<UIButtonTool>("UIButtonTool");
    RegisterComponent<UIColliderTag>("UIColliderTag");
    RegisterComponent<ImageForCollider>("ImageForCollider");
    RegisterComponent<CustomScrollRect>("CustomScrollRect");
    RegisterComponent<RecycleListDragLocker>("RecycleListDragLocker");
    RegisterComponent<PageView>("PageView");
    RegisterComponent<PageSelector>("PageSelector");
    RegisterComponent<SplitSlider>("SplitSlider");
    RegisterComponent<SplitSliderSpriteRender>("SplitSliderSpriteRender");

    // Motion and effects
    RegisterComponent<AnimationSpeed>("AnimationSpeed");
    RegisterComponent<AnimSyncPlayTime>("AnimSyncPlayTime");
    RegisterComponent<CloudAnimController>("CloudAnimController");
    RegisterComponent<AutoSortZOrder>("AutoSortZOrder");
    RegisterComponent<MapEffectLoadModule>("MapEffectLoadModule");
    RegisterComponent<PrefabRef>("PrefabRef");
    RegisterComponent<ParticleRef>("ParticleRef");
    RegisterComponent<ParticleLoader>("ParticleLoader");
    RegisterComponent<TaskRoleAnim_Animation>("TaskRoleAnim_Animation");
    RegisterComponent<TaskRoleAnim_Skeletal>("TaskRoleAnim_Skeletal");
    RegisterComponent<CGVideoLoader>("CGVideoLoader");

    // Conditions and marks
    RegisterComponent<DiscountGroup>("DiscountGroup");
    RegisterComponent<GameObjectActivePerformance>("GameObjectActivePerformance");
    RegisterComponent<PerformanceShowGroup>("PerformanceShowGroup");
    RegisterComponent<MutualExclusionObject>("MutualExclusionObject");
    RegisterComponent<WechatFont>("WechatFont");
    RegisterComponent<GameObjectActiveCN>("GameObjectActiveCN");
    RegisterComponent<GameObjectActiveGlobal>("GameObjectActiveGlobal");
    RegisterComponent<StoryCondition>("StoryCondition");
    RegisterComponent<TweenRotation>("TweenRotation");
    RegisterComponent<PrefabApplyListener>("PrefabApplyListener");
}

} // namespace fernhill
