/*
 * Connects the widget classes with the names that layouts use for them. One function runs straight
 * through, without conditions, and hands each class to RegisterComponent as a template argument
 * together with a string. The groups follow the purpose of the widgets. A class can only be
 * registered here if its header is included above, so a new widget needs both an include and a
 * line in the function.
 */
#include "ui/widgets/Install.h"

#include "ui/widgets/layout/CustomScrollRect.h"
#include "ui/widgets/layout/DragHelpers.h"
#include "ui/widgets/layout/PageSelector.h"
#include "ui/widgets/layout/PageView.h"
#include "ui/widgets/layout/SplitSlider.h"
#include "ui/widgets/layout/UIHelpers.h"
#include "ui/widgets/pictures/CGVideoLoader.h"
#include "ui/widgets/pictures/FramedImage.h"
#include "ui/widgets/pictures/GreyGroups.h"
#include "ui/widgets/pictures/RenderEffects.h"
#include "ui/widgets/pictures/SpriteMask.h"
#include "ui/widgets/pictures/WebImage.h"
#include "ui/widgets/scene/AnimationSpeed.h"
#include "ui/widgets/scene/Conditions.h"
#include "ui/widgets/scene/PrefabRef.h"
#include "ui/widgets/scene/SceneEffects.h"
#include "ui/widgets/scene/TaskRoleAnim.h"
#include "ui/widgets/text/FontStyle.h"
#include "ui/widgets/text/NumberDrawer.h"
#include "ui/widgets/text/UILocalization.h"

namespace fernhill {

// Nothing here depends on the platform, a region or a setting, so the set of names is the same on
// every run. Each string repeats the class name exactly, with the namespace in front where there
// is one. Renaming a class therefore leaves its string as it was, and layouts that use the name
// depend on that string.
void InstallWidgets()
{
    // Texts
    RegisterComponent<UILocalization>("UILocalization");
    // A second class of the same name in a namespace of its own. The prefix keeps the two strings
    // apart.
    RegisterComponent<first_layer::UILocalization>("first_layer.UILocalization");
    RegisterComponent<FontStyleMono>("FontStyleMono");
    RegisterComponent<FontCurve>("FontCurve");
    // Here too the prefix distinguishes this class from the NumberDrawer registered next.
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
    // The one widget here with a further step: its static Install runs once, right after its
    // registration.
    SpriteRendererCircleEffect::Install();

    // Cameras
    RegisterComponent<PostEffectSaturation>("PostEffectSaturation");
    RegisterComponent<RenderTex>("RenderTex");
    RegisterComponent<CameraFocusCurve>("CameraFocusCurve");

    // Sizes, touches and lists
    RegisterComponent<UGUIUseChildHeight>("UGUIUseChildHeight");
    RegisterComponent<UIButtonTool>("UIButtonTool");
    RegisterComponent<ButtonKeys>("ButtonKeys");
    RegisterComponent<UIColliderTag>("UIColliderTag");
    RegisterComponent<ImageForCollider>("ImageForCollider");
    // CustomScrollRect is an alias of ScrollView, so this registers ScrollView itself under one
    // more name.
    RegisterComponent<CustomScrollRect>("CustomScrollRect");
    RegisterComponent<RecycleListDragLocker>("RecycleListDragLocker");
    // This is the PageView of layout/PageView.h, the header included above.
    RegisterComponent<PageView>("PageView");
    // The fields that a layout can set are not listed here. They stand in the COMPONENT macro of
    // each class, such as "page" and "seconds" for PageSelector.
    RegisterComponent<PageSelector>("PageSelector");
    RegisterComponent<SplitSlider>("SplitSlider");
    // Derives from SplitSlider but has its own name, so a layout chooses between the two by the
    // string.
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
