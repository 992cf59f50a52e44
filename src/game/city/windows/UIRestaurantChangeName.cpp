/*
 * Lets the player choose a restaurant name by switching the restaurant building to the variant
 * with the same index. The three Show functions go through Prepare, which stores the callback and
 * whether the window may be left without a pick, and only then pop the window, since OnPreShow
 * reads that flag. A tap runs from OnClickBtn to OnItemClick, which changes the building and
 * redraws the marks. OnClose ends the visit and reports the selected index.
 */
#include "game/city/windows/UIRestaurantChangeName.h"

#include "framework/platform/GameAudioManager.h"
#include "game/city/buildings/BuildingManager.h"
#include "game/city/buildings/BuildingObjectManager.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"

namespace fernhill {

namespace {

const NameFamily Suggestions{NameFamily::Text, "RestaurantName{0}",
                             NameFamily::Numbers(1, UIRestaurantChangeName::NameCount)};

} // namespace

Ref<UIRestaurantChangeName> UIRestaurantChangeName::Prepare(Callback<int> cb, bool canExit)
{
    const Ref<UIRestaurantChangeName> window = Windows().Get<UIRestaurantChangeName>();
    window->m_callback = std::move(cb);
    window->m_canExit = canExit;
    return window;
}

void UIRestaurantChangeName::ShowFromStory(Callback<int> cb)
{
    Windows().Pop(Prepare(std::move(cb), false));
    // This is called as soon as Pop returns, without waiting for the player's pick.
    LocalUser::Current()->SetGiveRestaurantName();
}

void UIRestaurantChangeName::ShowFromSetting(Callback<int> cb)
{
    Windows().PopSub(Prepare(std::move(cb), true));
}

void UIRestaurantChangeName::ShowFromLongTap(Callback<int> cb)
{
    Windows().Pop(Prepare(std::move(cb), true));
}

void UIRestaurantChangeName::OnCreate()
{
    m_CloseBtn->OnClick([this] { OnClose(); });
    m_CloseBtn2->OnClick([this] { OnClose(); });
    for (int i = 0; i < NameCount; ++i)
        m_items[size_t(i)]->OnClick([this, i] { OnClickBtn(i); });
}

void UIRestaurantChangeName::OnPreShow()
{
    UI::OnPreShow();
    m_CloseBtn->GetNode().SetActive(m_canExit);
    m_CloseBtn2->GetNode().SetActive(m_canExit);
    // A negative selection becomes 0, so the first name is highlighted even if no variant has been
    // chosen.
    m_selIndex = std::max(0, BuildingManager::Instance->SelectionOf(BuildingManager::RestaurantGroup));
    SetSelectItem();
}

void UIRestaurantChangeName::SetSelectItem()
{
    for (size_t i = 0; i < m_items.size(); ++i) {
        const bool isSelected = int(i) == m_selIndex;
        // The names are numbered from 1 but the items from 0, so item 2 shows the text of
        // RestaurantName3.
        const std::string name = Localization::Get(Suggestions(i + 1));
        m_backgrounds[i]->SetSprite(isSelected ? "rm_btn_yellow" : "rm_btn_green");
        m_ticks[i]->SetActive(isSelected);
        m_namesYellow[i]->SetText(name);
        m_namesYellow[i]->GetNode().SetActive(isSelected);
        m_namesGreen[i]->SetText(name);
        m_namesGreen[i]->GetNode().SetActive(!isSelected);
    }
}

// In a story the highlighted name can be tapped as well, because none is chosen yet.
void UIRestaurantChangeName::OnClickBtn(int index)
{
    GameAudioManager::PlaySound("Button");
    if (index != m_selIndex || !m_canExit)
        OnItemClick(index);
}

void UIRestaurantChangeName::OnItemClick(int index)
{
    constexpr int Restaurant = BuildingManager::RestaurantGroup;
    // A priced variant leaves the selection, the building and the open window as they were, and
    // the callback does not run.
    if (BuildingManager::Instance->LooksOf(Restaurant).IsPriced(index))
        return; // looks are bought in the catalogue, where their price stands
    m_selIndex = index;
    // The choice goes to both managers under the same group and index; leaving one out would let
    // the two disagree about the restaurant's look.
    BuildingManager::Instance->ChangeBuilding(Restaurant, index);
    BuildingObjectManager::Instance->ChangeBuilding(Restaurant, index);
    SetSelectItem();
    // If leaving is allowed and the building object exists, the window stays open and the player
    // can try further names. Otherwise the first accepted pick closes it.
    if (!m_canExit || !BuildingObjectManager::Instance->GetBuildingObject(Restaurant))
        OnClose();
}

void UIRestaurantChangeName::OnClose()
{
    CloseThis();
    // The member is emptied before the call, so a callback that opens this window again can store
    // a new one without losing it afterwards. Closing without a pick reports the index that was
    // selected already.
    std::exchange(m_callback, nullptr)(m_selIndex);
}

void UIRestaurantChangeName::OnBackKey()
{
    if (m_canExit)
        OnClose();
}

} // namespace fernhill
