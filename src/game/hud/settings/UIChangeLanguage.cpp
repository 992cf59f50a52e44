/*
 * Builds a button for each active language by copying a template, and carries out the switch as a
 * coroutine that the tapped button starts. SwitchTo holds the m_switching lock from its first
 * change to its end; while it is closed, further taps and the back key do nothing. The bundle of
 * the new language is fetched before the texts are loaded, and the bundle of the former one is
 * released last.
 */
#include "game/hud/settings/UIChangeLanguage.h"

#include "bundles/GameBundleManager.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

// Also ends when the bundle can't be loaded: the switch goes on without it.
Task<> LoadLanguageBundle(GameLanguage language)
{
    // Shared with the callback, which may run after this function has returned; the captured copy
    // keeps the source alive until then.
    const auto loaded = std::make_shared<TaskSource<>>();
    Task<> task = loaded->GetTask();
    const auto tell = [loaded](const BundleRequest&) { loaded->SetResult(); };
    GameBundleManager::LoadBundle(LocalizationManager::GetLanguageBundle(language))
        .SetGroup("Language")
        .OnComplete(tell)
        .Start();
    return task;
}

// The enum name fills {0}, so English has the text key "Language_English". The lambda lists the
// members from the active languages.
const NameFamily LanguageNames{
    NameFamily::Text, "Language_{0}",
    [] { return NameFamily::Of(LocalizationSettingData::Instance->activeLanguages, &EnumName<GameLanguage>); }};

} // namespace

std::string UIChangeLanguage::NameOf(GameLanguage language)
{
    return Localization::Get(LanguageNames(EnumName(language)));
}

void UIChangeLanguage::OnCreate()
{
    m_buttonClose->OnClick({this, &UIChangeLanguage::OnBackKey});
    underBtn->OnClick({this, &UIChangeLanguage::OnBackKey});
    for (const GameLanguage language : LocalizationSettingData::Instance->activeLanguages)
        AddLanguage(language);
}

void UIChangeLanguage::AddLanguage(GameLanguage language)
{
    Node& button = m_buttonLanguage->Copy(m_buttonGroup);
    button.SetName("Button" + std::string(EnumName(language)));
    button.SetActive(true);
    FindComponent<Label>(button, "Text")->SetText(NameOf(language));
    // The language is captured by value, as the parameter is gone by the time of the tap.
    AddClickEvent(button.Get<Button>(), {*this, [this, language] { Start(SwitchTo(language)); }});
    m_languageSelects.emplace_back(language, button.FindDeep("ImageSelect"));
}

void UIChangeLanguage::RefreshLanguage()
{
    for (const auto& [language, mark] : m_languageSelects)
        mark->SetActive(language == LocalizationManager::CurLanguage());
}

void UIChangeLanguage::OnBackKey()
{
    if (!m_switching.IsClosed())
        CloseThis();
}

// English is always loaded; the others have a bundle each.
Task<> UIChangeLanguage::SwitchTo(GameLanguage language)
{
    // Has to be read before SetCurLanguage, since it decides below which bundle to release. From
    // English to another language one bundle is loaded and none released; the way back does the
    // reverse.
    const GameLanguage last = LocalizationManager::CurLanguage();
    if (language == last || m_switching.IsClosed())
        co_return;
    const Lock switching = m_switching.Close();
    LocalizationManager::SetCurLanguage(language);
    RefreshLanguage();

    if (language != GameLanguage::English)
        co_await LoadLanguageBundle(language);
    co_await LocalizationManager::Load();
    // Sent after Load, so that listeners which fetch their texts again find the new ones, and
    // before the former language's bundle goes.
    MessageCenter::SendMessage(GameMessage::ON_LANGUAGE_CHANGE);
    if (last != GameLanguage::English)
        GameBundleManager::UnLoad(LocalizationManager::GetLanguageBundle(last));

    // Calls CloseThis directly: the lock is still held here, so OnBackKey would refuse to close.
    CloseThis();
    Tip::Show("Tip_LanguageChange");
}

} // namespace fernhill
