/*
 * Fills labels and images from a key, first when the component is created and again on each
 * ON_LANGUAGE_CHANGE message. For labels, the state passed to RefreshText decides whether the
 * present text may be replaced; images go through the same RefreshImage both times.
 */
#include "ui/widgets/text/UILocalization.h"

#include "framework/data/LocalizationManager.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "framework/wiring/MessageCenter.h"

namespace fernhill {

void first_layer::UILocalization::OnCreate()
{
    RefreshText(ForceSetTextState::AWAKE);
    MessageCenter::AddListener(GameMessage::ON_LANGUAGE_CHANGE,
                               MessageCenter::MessageNoParam(this, &UILocalization::OnLanguageChange));
}

// NONE and SETBYCODE write nothing: they only get as far as the check for a label. With AWAKE an
// empty label is filled, while one reading "Hello" keeps its text until CHANGE_LANGUAGE.
void first_layer::UILocalization::RefreshText(ForceSetTextState nForceSetTextState)
{
    if (m_key.empty())
        return;
    const Ref<Label> label = GetNode().Get<Label>();
    if (!label)
        return GameDebug::LogError("UILocalization", "请在 " + GetNode().Name() + " 上添加文本组件 Label!");
    // On awake, a text that code has already set is kept.
    if (nForceSetTextState == ForceSetTextState::CHANGE_LANGUAGE ||
        (nForceSetTextState == ForceSetTextState::AWAKE && label->Text().empty()))
        label->SetText(LocalizationManager::GetLocalizationStr(m_key));
}

void ImageLocalization::OnCreate()
{
    RefreshImage();
    MessageCenter::AddListener(GameMessage::ON_LANGUAGE_CHANGE,
                               MessageCenter::MessageNoParam(this, &ImageLocalization::RefreshImage));
}

void ImageLocalization::RefreshImage()
{
    SetSprite(GetNode().Get<Image>(), m_key);
}

} // namespace fernhill
