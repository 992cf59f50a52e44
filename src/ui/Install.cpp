/*
 * Registers the interface's components by name and starts what animates them. InstallUi only fills
 * the registry, while StartAnimations needs a running app: it creates the effect manager, hangs
 * three update functions into the app's named services and then waits for the animation manager to
 * initialise.
 */
#include "ui/Install.h"

#include "framework/app/GameApp.h"
#include "ui/animation/AgileManager.h"
#include "ui/animation/AnimationExtensions.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/Typewriter.h"
#include "ui/screen/WidePlace.h"
#include "ui/screen/WideWindow.h"
#include "ui/widgets/Install.h"
#include "ui/widgets/scene/UICopyItem.h"
#include "ui/windows/TouchTrigger.h"
#include "ui/windows/UIEffect.h"
#include "ui/windows/UIWindowAnimation.h"

namespace fernhill {

void InstallUi()
{
    // Layouts know a component by this string, so it has to stay the same when the class is
    // renamed.
    RegisterComponent<UIAgileObject>("UIAgileObject");
    RegisterComponent<UIWindowAnimation>("UIWindowAnimation");
    RegisterComponent<AgileWorkingCamera>("AgileWorkingCamera");
    RegisterComponent<Typewriter>("Typewriter");
    RegisterComponent<TextMeshWriterEffect>("TextMeshWriterEffect");
    RegisterComponent<TouchTrigger>("TouchTrigger");
    RegisterComponent<UICopyItem>("UICopyItem");
    RegisterComponent<UIEffect>("UIEffect");
    // These are registered as kinds of AnimatorBehaviour, not as components, and without a string
    // of their own.
    RegisterKinds<AnimatorBehaviour, UIStateMachineShow, UIStateMachineClose, UIStateMachineFinishStep1>();

    RegisterComponent<AdaptationCamera>("AdaptationCamera");
    RegisterComponent<AdaptationGameCamera>("AdaptationGameCamera");
    RegisterComponent<AdaptationCanvas>("AdaptationCanvas");
    RegisterComponent<AdaptationFringe>("AdaptationFringe");
    RegisterComponent<AdaptationScale>("AdaptationScale");
    RegisterComponent<AdaptationScaleToFill>("AdaptationScaleToFill");
    RegisterComponent<AdaptationSpriteBG>("AdaptationSpriteBG");
    RegisterComponent<AdaptationFillImage>("AdaptationFillImage");
    RegisterComponent<WideWindow>("WideWindow");
    RegisterComponent<WidePlace>("WidePlace");
    RegisterComponent<WideColumns>("WideColumns");

    InstallWidgets();
}

Task<> StartAnimations(GameApp& app)
{
    EffectManager& effects = app.Create<EffectManager>();
    // The service keeps a reference to the manager, which therefore has to outlive the service.
    app.Services().Fill("Effects", [&effects] { effects.Update(); });
    app.Services().Fill("Animations", &AgileManager::Update);
    app.Services().Fill("ClipAnimations", &AnimationExtensions::Update);
    // The updates are in place before this wait, so they have to cope with being called while Init
    // is still under way.
    co_await AgileManager::Init();
}

} // namespace fernhill
