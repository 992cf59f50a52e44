#include "ui/Install.h"

#include "framework/GameApp.h"
#include "ui/Adaptation.h"
#include "ui/AgileManager.h"
#include "ui/AnimationExtensions.h"
#include "ui/EffectManager.h"
#include "ui/TouchTrigger.h"
#include "ui/Typewriter.h"
#include "ui/UIWindowAnimation.h"
#include "ui/widgets/Install.h"

namespace fernhill {

void InstallUi()
{
    RegisterComponent<UIAgileObject>("UIAgileObject");
    RegisterComponent<UIWindowAnimation>("UIWindowAnimation");
    RegisterComponent<AgileWorkingCamera>("AgileWorkingCamera");
    RegisterComponent<Typewriter>("Typewriter");
    RegisterComponent<TextMeshWriterEffect>("TextMeshWriterEffect");
    RegisterComponent<TouchTrigger>("TouchTrigger");

    RegisterComponent<AdaptationCamera>("AdaptationCamera");
    RegisterComponent<AdaptationGameCamera>("AdaptationGameCamera");
    RegisterComponent<AdaptationCanvas>("AdaptationCanvas");
    RegisterComponent<AdaptationFringe>("AdaptationFringe");
    RegisterComponent<AdaptationScale>("AdaptationScale");
    RegisterComponent<AdaptationScaleToFill>("AdaptationScaleToFill");
    RegisterComponent<AdaptationSpriteBG>("AdaptationSpriteBG");
    RegisterComponent<AdaptationFillImage>("AdaptationFillImage");

    InstallWidgets();
}

Task<> StartAnimations(GameApp& app)
{
    EffectManager& effects = app.Create<EffectManager>();
    app.Services().Fill("Effects", [&effects] { effects.Update(); });
    app.Services().Fill("Animations", &AgileManager::Update);
    app.Services().Fill("ClipAnimations", &AnimationExtensions::Update);
    co_await AgileManager::Init();
}

} // namespace fernhill
