#include "ui/Install.h"

#include "ui/Adaptation.h"
#include "ui/TouchTrigger.h"
#include "ui/UIWindowAnimation.h"
#include "ui/widgets/UILocalization.h"

namespace fernhill {

void InstallUi()
{
    RegisterComponent<UIAgileObject>("UIAgileObject");
    RegisterComponent<UIWindowAnimation>("UIWindowAnimation");
    RegisterComponent<TouchTrigger>("TouchTrigger");

    RegisterComponent<AdaptationCamera>("AdaptationCamera");
    RegisterComponent<AdaptationGameCamera>("AdaptationGameCamera");
    RegisterComponent<AdaptationCanvas>("AdaptationCanvas");
    RegisterComponent<AdaptationFringe>("AdaptationFringe");
    RegisterComponent<AdaptationScale>("AdaptationScale");
    RegisterComponent<AdaptationScaleToFill>("AdaptationScaleToFill");
    RegisterComponent<AdaptationSpriteBG>("AdaptationSpriteBG");
    RegisterComponent<AdaptationFillImage>("AdaptationFillImage");

    RegisterComponent<UILocalization>("UILocalization");
    RegisterComponent<first_layer::UILocalization>("first_layer.UILocalization");
    RegisterComponent<LocalizeUGUI>("LocalizeUGUI");
    RegisterComponent<ImageLocalization>("ImageLocalization");
}

} // namespace fernhill
