#include "game/city/windows/UIChangeName.h"

#include "engine/canvas/Canvas.h"
#include "game/city/buildings/Building.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/story/StoryManager.h"

namespace fernhill {

namespace {

constexpr size_t LongestName = 16, LongestRestaurantName = 11;
constexpr float KeyboardDelay = 0.5f; // seconds

bool LooksLikeDefault(std::string_view name)
{
    return ToLower(name).find("user") != std::string::npos;
}

} // namespace

void UIChangeName::Set(NameType type, Callback<> callback, bool canClose)
{
    m_type = type;
    m_cb = std::move(callback);
    m_canExit = canClose;
}

void UIChangeName::OnCreate()
{
    m_nameTxt->OnChange.Add({this, &UIChangeName::OnInputChange});
    m_nameTxt->OnEndEdit.Add({*this, [this](const std::string&) {
                                  const Input& input = TouchRouter::Of(World::Current())->GetInput();
                                  if (m_okBt->IsInteractable() && input.IsHeld(Key::Enter))
                                      OnOk();
                                  if (Activite() && !input.IsHeld(Key::Back))
                                      m_nameTxt->Focus(); // one may type as long as the window asks
                              }});
    m_okBt->OnClick([this] { OnOk(); });
    m_closeBtn->OnClick([this] { OnBackKey(); });
    m_buttonMask->OnClick([this] { OnBackKey(); });
}

void UIChangeName::OnPreShow()
{
    UI::OnPreShow();
    LocalUser& user = *LocalUser::Current();
    std::string name;
    switch (m_type) {
    case NameType::Player:
        name = user.GetDisplayName();
        m_titleTxt->SetText(Localization::Get("ChangeNameTitle1"));
        break;
    case NameType::Parrot:
        name = user.ParrotName();
        m_titleTxt->SetText(Localization::Get("ChangeNameTitle4"));
        break;
    case NameType::Restaurant:
        user.SetGiveRestaurantName();
        name = user.Restaurant5DoorName();
        m_titleTxt->SetText(Localization::Get("Key_UIRestaurantChangeName_Title"));
        break;
    }
    m_nameTxt->SetText(LooksLikeDefault(name) ? "" : name, false);
    m_tooLongTip->SetActive(false);
    m_okBt->SetInteractable(!m_nameTxt->Text().empty());
    m_closeBtn->GetNode().SetActive(m_canExit);
    m_textTip->SetActive(m_type == NameType::Restaurant);
    for (size_t i = 0; i < m_pictures.size(); ++i)
        m_pictures[i]->SetActive(NameType(i) == m_type);
}

void UIChangeName::OnShowOver()
{
    Timer::AddDelayFunc(KeyboardDelay, {*this, [this, offered = m_nameTxt->Text()] {
                                            if (!Activite() || m_nameTxt->Text() != offered)
                                                return; // the player is typing already
                                            m_nameTxt->Focus();
                                            m_nameTxt->SelectAll();
                                        }});
}

void UIChangeName::OnPreHide()
{
    UI::OnPreHide();
    m_nameTxt->Unfocus();
    OnRelease();
}

void UIChangeName::OnRelease()
{
    std::exchange(m_cb, nullptr)();
}

void UIChangeName::OnBackKey()
{
    if (m_canExit)
        CloseThis();
}

// ---- Checking

bool UIChangeName::HasAllowedLength(const std::string& name) const
{
    return !IsBlank(name) &&
           Utf16Length(name) <= (m_type == NameType::Restaurant ? LongestRestaurantName : LongestName);
}

// For the restaurant, a wrong length leaves the button enabled, so that a tap shows the reason.
void UIChangeName::OnInputChange(const std::string& value)
{
    const bool fits = HasAllowedLength(value);
    if (fits || m_type != NameType::Restaurant)
        m_okBt->SetInteractable(fits);
    m_tooLongTip->SetActive(m_type != NameType::Restaurant && Utf16Length(value) > LongestName);
}

bool UIChangeName::IsStringAllLetters(std::string_view input)
{
    const auto isAllowed = [](unsigned char c) { return c < 128 && (std::isalpha(c) || std::isspace(c)); };
    return !input.empty() && std::ranges::all_of(input, isAllowed);
}

bool UIChangeName::checkInput()
{
    const std::string name = m_nameTxt->Text();
    if (m_type == NameType::Restaurant)
        return (HasAllowedLength(name) && IsStringAllLetters(name)) || Refuse("Key_ChangeNameRestaurant_AllLetters");
    if (!HasAllowedLength(name))
        return Refuse("ChangeNameCount");
    if (!LooksLikeDefault(name))
        return true;
    m_nameTxt->SetText("");
    return Refuse("ChangeNameNoDefault");
}

bool UIChangeName::Refuse(std::string_view key)
{
    m_okBt->SetInteractable(false);
    Tip::Show(key);
    return false;
}

// ---- Storing

void UIChangeName::OnOk()
{
    if (!checkInput())
        return;
    const std::string name(Trim(m_nameTxt->Text()));
    switch (m_type) {
    case NameType::Player:
        if (!StorePlayerName(name))
            return;
        break;
    case NameType::Parrot: LocalUser::Current()->SetParrotName(name); break;
    case NameType::Restaurant:
        LocalUser::Current()->SetRestaurant5DoorName(name);
        OpenRestaurant();
        break;
    }
    GameApp::Instance->SaveGame();
    CloseThis();
}

// A new name keeps the look that the player has chosen.
void UIChangeName::OpenRestaurant()
{
    constexpr int Group = BuildingManager::RestaurantGroup;
    BuildingObjectManager& objects = *BuildingObjectManager::Instance;
    if (!BuildingManager::Instance->IsBuildingGroupUnlock(Group)) {
        BuildingManager::Instance->ChangeBuilding(Group, 0);
        objects.ChangeBuilding(Group, 0);
    } else if (const Ref<Building> restaurant = objects.GetBuildingObject(Group)) {
        restaurant->RefreshRestaurantName();
    }
}

bool UIChangeName::StorePlayerName(const std::string& name)
{
    constexpr std::string_view FirstMission = "40-1-1"; // its scene asks for the name
    const MergeAppSettingData& codes = *MergeAppSettingData::Instance;
    if (StoryManager::Instance->CurrentStory() == FirstMission) {
        if (!DB::HasKey("NewPlayerCoin"))
            DB::SetInt("NewPlayerCoin", 1);
        if (name == codes.DevelopModeNameCode) {
            GameApp::SetDevelopMode(true);
            DB::SetInt("HasOpenDevMode", 1);
        }
    } else if (name == codes.ClearServerDataNameCode) {
        return false;
    }
    LocalUser::Current()->SetNickName(name);
    return true;
}

} // namespace fernhill
