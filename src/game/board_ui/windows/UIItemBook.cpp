#include "game/board_ui/windows/UIItemBook.h"

#include "game/board/items/ItemManualManager.h"
#include "game/board_ui/windows/ItemWidgets.h"
#include "game/core/app/GameSession.h"
#include "game/core/states/MapScene.h"
#include "game/core/tables/MapTables.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/rewards/UINewItem.h"
#include "ui/animation/AnimationExtensions.h"
#include "ui/screen/WideWindow.h"

namespace fernhill {

namespace {

constexpr const char* TabNames[] = {"Item", "Container", "Gift", "Booster", "LittleGame", "Room"};
static_assert(std::size(TabNames) == size_t(UIItemBook::MenuBoardViewType::Max));
static_assert(ItemManualManager::TabCount == size_t(UIItemBook::MenuBoardViewType::Room)); // in the same order

struct RoomItem : UIBase {
    using UIBase::UIBase;

    Child<Image> image{this, "RoomImg"};
    Child<Label> name{this, "RoomName"}, number{this, "RoomId"};
    Child<Button> selected{this, "Selected"};
};

const std::vector<int>& Maps()
{
    return GameMapSettingData::Instance->activeMaps;
}

int LoadedMap()
{
    return GameSession::Instance->Hubs().map->CurrentMapIndex();
}

const NameFamily MapPictures{NameFamily::Picture, "bookicon_map{0}", [] { return NameFamily::Of(Maps()); }};
const NameFamily MapNames{NameFamily::Text, "MapName_{0}", [] { return NameFamily::Of(Maps()); }};

} // namespace

UIItemBook::Tab::Tab(NamesChildren* window, const std::string& name)
    : button(window, "Button" + name),
      selectedImg(window, name),
      dot(window, name + "Dot"),
      dotText(window, "Text" + name + "Dot")
{
}

UIItemBook::UIItemBook()
{
    for (const char* name : TabNames)
        m_tabs.emplace_back(this, name);
}

void UIItemBook::OnCreate()
{
    m_buttonMask->OnClick([this] { CloseThis(); });
    m_buttonClose->OnClick([this] { CloseThis(); });
    m_buttonClaimAll->OnClick([this] { OnClickClaimAll(); });
    for (size_t i = 0; i < m_tabs.size(); ++i)
        m_tabs[i].button->OnClick([this, i] { ChangeMenuBoardView(MenuBoardViewType(i)); });
    m_chains.emplace(m_manualScroll);
    WideWindow::OnChange(*this, {*this, [this] { ChangeMenuBoardView(m_type); }});
    m_claimDataChange = ItemManualManager::Instance->OnClaimDataChange.Subscribe({this, &UIItemBook::RefreshBookDot});
}

void UIItemBook::OnPreShow()
{
    ChangeMenuBoardView(m_type);
    Windows().Get<UIResPanel>()->HightAll(true, true, true, true);
}

void UIItemBook::OnPreHide()
{
    Windows().Get<UIResPanel>()->HightAll(false, false, false, false);
}

// The rewards of "collect all" lie over the book without being a pop-up, so the back key still comes here.
void UIItemBook::OnBackKey()
{
    if (!Windows().Get<UINewItem>()->Activite())
        CloseThis();
}

void UIItemBook::ChangeMenuBoardView(MenuBoardViewType type)
{
    m_type = type;
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        SetActive(m_tabs[i].button, i != size_t(type));
        m_tabs[i].selectedImg->SetActive(i == size_t(type));
    }
    const bool showsRooms = type == MenuBoardViewType::Room;
    m_roomView->SetActive(showsRooms);
    m_manualView->SetActive(!showsRooms);
    RefreshBookDot();
    if (showsRooms)
        return ShowRoomView();

    const std::vector<int>& groups = ItemManualManager::Instance->Groups(ItemManualManager::Tab(type));
    m_textEmpty->SetActive(groups.empty());
    m_chains->Show(groups);
}

void UIItemBook::RefreshBookDot()
{
    const ItemManualManager& book = *ItemManualManager::Instance;
    for (size_t i = 0; i < ItemManualManager::TabCount; ++i) {
        const int count = book.Count(ItemManualManager::Tab(i));
        m_tabs[i].dot->SetActive(count > 0);
        m_tabs[i].dotText->SetText(ToText(count));
    }
    const bool hasRewards = book.TotalCount() > 0;
    m_hint->SetActive(!hasRewards);
    SetActive(m_buttonClaimAll, hasRewards);
    if (hasRewards) {
        m_claimAllClips->Play("Ani_UIButtonClaimAll");
        AnimationExtensions::SyncPlayTime(m_claimAllClips);
    }
}

void UIItemBook::OnClickClaimAll()
{
    ItemManualManager::Instance->ClaimAllRewards();
    ChangeMenuBoardView(m_type);
}

void UIItemBook::ShowRoomView()
{
    m_roomScroll->SetCount(int(Maps().size()), [this](int index, Node& node) { ShowRoom(node, index); });
    const auto loaded = std::ranges::find(Maps(), LoadedMap());
    m_roomScroll->ScrollToIndex(loaded == Maps().end() ? 0 : int(loaded - Maps().begin()));
}

void UIItemBook::ShowRoom(Node& node, int index)
{
    const int mapId = Maps()[size_t(index)];
    const RoomItem room(node);
    SetSprite(room.image, MapPictures(mapId));
    room.name->SetText(Localization::Get(MapNames(mapId)));
    room.number->SetText(Localization::Get("UIItemBook_Number") + ToText(index + 1));
    SetActive(room.selected, mapId == LoadedMap());
    room.selected->SetListener({this, [this] { CloseThis(); }});
}

std::string UIItemBook::IntToRomanNum(int num)
{
    static constexpr std::pair<int, const char*> Numerals[] = {
        {1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
        {40, "XL"},  {10, "X"},   {9, "IX"},  {5, "V"},    {4, "IV"},  {1, "I"}};
    std::string roman;
    for (const auto& [value, symbol] : Numerals) {
        for (; num >= value; num -= value)
            roman += symbol;
    }
    return roman;
}

} // namespace fernhill
