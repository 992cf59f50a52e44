/*
 * Shows the player's profile and leads from it to renaming, the avatar window and the rewards of
 * the level. OnPreShow hides the reward panel, subscribes to touches and calls Refresh, which
 * reads everything anew from the managers and keeps no copy here. Renaming goes through TownHub
 * and comes back to RefreshNames, while a saved avatar comes back to Refresh. The reward panel is
 * filled when its button is clicked and hidden by the next touch that begins.
 */
#include "game/hud/profile/UIUserInfo.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/save/DB.h"
#include "framework/states/StateUI.h"
#include "game/board/items/ItemManualManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/storage/ContainerStoreManager.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/player/SkinManager.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/hud/counters/LevelBar.h"
#include "game/hud/profile/Avatar.h"
#include "game/hud/profile/UIChangeHead.h"

namespace fernhill {

namespace {

// The order matters, because the value itself is passed to TownHub.
enum NameType { PlayerName, ParrotName, RestaurantName }; // as TownHub::ChangeName numbers them

bool CanRename(NameType type)
{
    const LocalUser& user = *LocalUser::Current();
    // The player's own name can be changed at any time; the other two wait for their flag in
    // LocalUser.
    return type == PlayerName || (type == ParrotName ? user.GiveParrotName() : user.GiveRestaurantName());
}

void CopyUserId()
{
    ClipboardHelper::Copy(GameApp::Instance->Cloud().GetUserId());
    Tip::Show("UIUserInfo_Copied");
}

} // namespace

void UIUserInfo::OnCreate()
{
    // Builds one click handler per name. CanRename is asked at each click, not here, so a name
    // unlocked later works without wiring the button again.
    const auto rename = [this](NameType type) {
        return [this, type] {
            if (CanRename(type))
                TownHub::Instance->ChangeName(type, {this, &UIUserInfo::RefreshNames});
        };
    };
    m_inputName->OnClick(rename(PlayerName));
    m_inputParrot->OnClick(rename(ParrotName));
    m_inputRestaurant->OnClick(rename(RestaurantName));
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_buttonClose->OnClick([this] { OnBackKey(); });
    m_buttonEditHead->OnClick([this] {
        const Ref<UIChangeHead> window = Windows().Get<UIChangeHead>();
        // Set before the window opens, so that a saved choice redraws this profile.
        window->onSaved = {this, &UIUserInfo::Refresh};
        Windows().PopSub(window);
    });
    m_buttonReward->OnClick([this] { ShowRewardTip(); });
    m_buttonUserId->OnClick(&CopyUserId);
}

void UIUserInfo::OnPreShow()
{
    HideRewardTip();
    m_touches = TouchEventManager::Instance->OnTouchBegin.Subscribe({this, &UIUserInfo::OnTouchBegin});
    Refresh();
}

void UIUserInfo::OnBackKey()
{
    UIWindow::OnBackKey();
    CloseThis();
}

void UIUserInfo::Refresh()
{
    // The Avatar is a temporary wrapper around the node, needed only for this call; what it sets
    // stays on the node's images.
    Avatar(*m_avatar).Show(SkinManager::Instance->GetHeadId(), SkinManager::Instance->GetFrameId());
    RefreshNames();
    RefreshLevel();
    RefreshCounts();
    const std::string userId = GameApp::Instance->Cloud().GetUserId();
    m_userIdLine->SetActive(!userId.empty());
    m_textUserId->SetText("UID:" + userId);
}

void UIUserInfo::RefreshNames()
{
    const LocalUser& user = *LocalUser::Current();
    m_textRoleName->SetText(user.NickName());
    m_textParrotName->SetText(user.ParrotName());
    // The presence of the saved key decides, not the text, so the placeholder stands until a name
    // has been stored.
    m_textRestaurantName->SetText(DB::HasKey("Restaurant5DoorName") ? user.Restaurant5DoorName()
                                                                    : Localization::Get("UIUserInfo_Unnamed"));
    // Lock and pencil are always opposites, and both follow the same test that the click uses.
    m_parrotLock->SetActive(!CanRename(ParrotName));
    m_parrotPencil->SetActive(CanRename(ParrotName));
    m_restaurantLock->SetActive(!CanRename(RestaurantName));
    m_restaurantPencil->SetActive(CanRename(RestaurantName));
}

void UIUserInfo::RefreshLevel()
{
    const LocalUser& user = *LocalUser::Current();
    m_imageExp->SetFillAmount(LevelBar::PlayerProgress());
    m_levelRing->SetFillAmount(LevelBar::PlayerProgress());
    // Experience so far against what GetLevelExp gives for the current level, such as 30/100.
    m_textExp->SetText(Format("{0}/{1}", user.MergeExp(), MergeLevelManager::Instance->GetLevelExp(user.MergeLevel())));
    m_textLevel->SetText(ToText(user.MergeLevel()));
}

void UIUserInfo::RefreshCounts()
{
    const PlayerFacts& facts = *PlayerFacts::Instance;
    m_textRoom->SetText(ToText(facts.OwnedVariants()));
    m_textCollect->SetText(ToText(ItemManualManager::Instance->CollectCount()));
    m_textPet->SetText(ToText(facts.PetCount()));
    m_textPuzzle->SetText(ToText(facts.FinishedJigsaws()));

    const LocalUser& user = *LocalUser::Current();
    m_textGold->SetText(ToText(user.Gold()));
    m_textSilver->SetText(ToText(user.Silver()));
    m_textCopper->SetText(ToText(user.Copper()));
    m_textBingo->SetText(ToText(user.Bingo()));
}

void UIUserInfo::ShowRewardTip()
{
    constexpr size_t OnFirstLine = 4;
    if (m_panelReward->IsActive())
        return;
    m_panelReward->SetActive(true);
    const auto rewards = MergeLevelManager::Instance->GetLevelReward(LocalUser::Current()->MergeLevel(), false);
    // Slots are reused, so those beyond the rewards must be hidden: three rewards fill three slots
    // and switch off the rest. Rewards beyond the last slot are not shown.
    for (size_t i = 0; i < m_rewardItems.size(); ++i)
        i < rewards.size() ? m_rewardItems[i]->Refresh(rewards[i]) : m_rewardItems[i]->SetActive(false);
    // Four rewards leave the second line hidden, a fifth brings it up.
    m_moreRewards->SetActive(rewards.size() > OnFirstLine);

    const int group = ContainerStoreManager::Instance->GetDisusedGroup();
    const MergeDataManager& items = *MergeDataManager::Instance;
    // A negative group means there is none to show, and it must not reach the icon lookup below.
    m_containerStore->SetActive(group >= 0);
    if (group >= 0)
        SetSprite(m_containerIcon, items.GetItemIcon(group, items.GetGroupMaxLevel(group)));
}

void UIUserInfo::OnChangeName(const std::string& name)
{
    constexpr size_t Shortest = 3, Longest = 20;
    LocalUser& user = *LocalUser::Current();
    if (IsBlank(name) || name == user.NickName())
        return;
    // Counted in UTF-16 units, so a character outside the basic plane, as many emoji are, counts
    // as two. Lengths from 3 to 20 pass, both included; 21 is too long.
    if (Utf16Length(name) > Longest)
        Tip::Show("UI_Name_TooLong");
    else if (Utf16Length(name) < Shortest)
        Tip::Show("UI_Name_TooShort");
    else
        user.SetNickName(name);
    // Runs after a refused name too, which puts the stored one back on screen.
    RefreshNames();
}

} // namespace fernhill
