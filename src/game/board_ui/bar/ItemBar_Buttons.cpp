/*
 * Decides which buttons the bar offers and what they do. SetButton turns one BtnType into a set of
 * visible buttons and keeps it in m_curType, which the tip board and the advert click read later.
 * While a wait runs, RefreshTime updates the countdown and calls OfferTimed only when the price
 * changed or an advert became ready. Clicks bound here pass through Bind, which acts only if the
 * cell still matches m_shown and then rebuilds the bar; those for OpenItemInfo go around it.
 */
#include "game/board_ui/bar/ItemBar.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/bar/ItemTexts.h"
#include "game/board_ui/bar/popups/Notes.h"
#include "game/board_ui/bar/popups/UITutorial.h"
#include "game/board_ui/windows/UIContainerBag.h"
#include "game/board_ui/windows/UIMergeItemInfo.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/tables/MergeAppSettingData.h"
#include "game/core/text/Localization.h"

namespace fernhill {

namespace {

using Layout = ItemBar::NormalBoardType;

constexpr float GapToButtons = 12;
constexpr float AroundLevelText = 46; // the tag's padding and its gap to the name

std::string PriceText(int price)
{
    return price > 0 ? ToText(price) : Localization::Get("UI_Btn_Free");
}

} // namespace

// ---- Which buttons show

void ItemBar::SetButton(BtnType type, std::string_view btnContent, std::string_view subBtnContent)
{
    using enum BtnType;
    m_curType = type;
    const auto show = [type](Ref<Button> button, std::initializer_list<BtnType> types, Ref<Label> label = {},
                             std::string_view text = {}) {
        const bool isShown = std::ranges::count(types, type) > 0;
        SetActive(button, isShown);
        if (isShown && label)
            label->SetText(text);
    };
    show(m_buttonRemove, {Remove});
    show(m_buttonSell, {Sell, SellAndSkipCd, SellAndTutorial}, m_textSellPrice, btnContent);
    show(m_buttonCell, {Cell, CellAndWatchAD}, m_textCellPrice, btnContent);
    show(m_buttonBreak, {Cell, CellAndWatchAD});
    show(m_buttonUnlock, {Unlock}, m_textUnlockTime, btnContent);
    show(m_buttonOpenNow, {OpenNow, OpenNowAndWatchAd}, m_textOpenPrice, btnContent);
    show(m_buttonWatchAd, {WatchAd, SkipCdAndWatchAd, OpenNowAndWatchAd}, m_textWatchAd, subBtnContent);
    // The sell price already takes btnContent for SellAndSkipCd, so the skip price arrives as
    // subBtnContent: with "5" and "12" the item sells for 5 and ending the wait costs 12.
    show(m_buttonSkipCd, {SkipCd, SellAndSkipCd, SkipCdAndWatchAd}, m_textSkipPrice,
         type == SellAndSkipCd ? subBtnContent : btnContent);
    show(m_buttonUndo, {Undo});
    show(m_buttonInfoBig, {Tutorial, SellAndTutorial});
    // Last, because the room left for the words depends on which buttons are active.
    FitWords();
}

// The words take the room that the buttons leave. The level tag gives way to a long name.
void ItemBar::FitWords()
{
    const Node& buttons = m_buttonGroup->GetNode();
    // The group's right edge minus the width of its content is where the visible buttons begin.
    // With the edge at 200, content of 150 and words starting at -300, left is 50 and the words
    // get 50 - 12 + 300 = 338.
    const float left = buttons.Position().x + buttons.Rect()->LocalBox().Right() - m_buttonGroup->ContentSize().x;
    RectTransform& words = *m_words->Rect();
    words.SetSize({left - GapToButtons - m_words->Position().x, words.Size().y});

    // A name of 180 and a level of 40 need 266, so the tag shows when the words have 266 but not
    // when they have 260.
    const float head = m_textName->NaturalSize().x + m_textLevel->NaturalSize().x + AroundLevelText;
    m_levelTag->SetActive(!m_textLevel->Text().empty() && head <= words.Size().x);
}

// ---- Waits and their prices

void ItemBar::RefreshTime()
{
    const TimeSpan left = TimeLeft();
    // With 12.3 seconds left the label shows 12 and the next refresh is due in 0.3 seconds. A wait
    // that is over is clamped to 0, which makes every frame a refresh until the cell changes.
    const double seconds = std::max(left.TotalSeconds(), 0.0), untilNext = seconds - std::floor(seconds);
    m_nextTimeRefresh = Frame::Current().Time().UnscaledTime() + untilNext;
    m_textTime->SetText(ItemTexts::Countdown(int64_t(seconds)));
    if (m_shown.layout == Layout::Bubble)
        m_board->View().UpdateBlockCd(m_selectPos, left, {}); // both clocks show the same second

    const int price = std::max(CurrentPrice(), 0);
    const bool hasNewAdvert = !m_hadAdvert && IsAdvertReady(); // none is ready while one shows
    // m_price and m_hadAdvert are both set before OfferTimed, which reads them. An advert that is
    // no longer ready changes nothing by itself; m_hadAdvert catches up with the next price
    // change.
    if (std::exchange(m_price, price) == price && !hasNewAdvert)
        return;
    m_hadAdvert = IsAdvertReady();
    OfferTimed(*SelectedItem());
    ShowBlockTipBoard();
}

TimeSpan ItemBar::TimeLeft() const
{
    return DateTime{m_shown.timeTick} - (m_shown.layout == Layout::Bubble ? GameApp::ProtectUTCTime() : Now());
}

int ItemBar::CurrentPrice() const
{
    if (m_shown.layout == Layout::Bubble)
        return GetBubblePrice(m_shown.mergeId);
    // A level gift costs nothing, and at a price of 0 OfferTimed also leaves out the advert.
    if (m_shown.layout == Layout::UnlockGift)
        return SelectedItem()->groupId == ItemGroups::LevelGift ? 0 : GetGiftPrice(m_shown.timeTick);
    return GetContainerPrice(m_shown.timeTick);
}

ItemBar::Advert ItemBar::CurrentAdvert() const
{
    return m_shown.layout == Layout::Bubble       ? Advert::Bubble
           : m_shown.layout == Layout::UnlockGift ? Advert::Gift
                                                  : Advert::Skip;
}

bool ItemBar::IsAdvertReady() const
{
    return ServicesHub::Instance->IsAdvertReady(GetAdsPoint(CurrentAdvert()));
}

void ItemBar::OfferTimed(const Item& item)
{
    // Adverts are offered only where there is a price to save. AutoContainerCD has no advert
    // branch, so it ends with the skip button, plus selling if CanRemove allows it. For
    // ContainerCD a ready advert takes the place of selling.
    const std::string price = PriceText(m_price);
    if (m_shown.layout == Layout::Bubble)
        OfferBubble();
    else if (m_shown.layout == Layout::UnlockGift && m_price > 0 && m_hadAdvert)
        OfferWithAdvert(BtnType::OpenNowAndWatchAd, AdvertText());
    else if (m_shown.layout == Layout::UnlockGift)
        SetButton(BtnType::OpenNow, price);
    else if (m_shown.layout == Layout::ContainerCD && m_price > 0 && m_hadAdvert)
        OfferWithAdvert(BtnType::SkipCdAndWatchAd, AdvertText());
    else if (CanRemove(item))
        SetButton(BtnType::SellAndSkipCd,
                  ToText(MergeDataManager::Instance->GetSellPrice(item.groupId, item.mergeLevel)), price);
    else
        SetButton(BtnType::SkipCd, price);
}

void ItemBar::OfferBubble()
{
    if (m_price > 0 && m_hadAdvert && CanWatchForBubble(m_shown.mergeId, m_price))
        OfferWithAdvert(BtnType::CellAndWatchAD, Localization::Get("UIMergeItemBar_OpenNow"));
    else
        SetButton(BtnType::Cell, PriceText(m_price));
}

void ItemBar::OfferWithAdvert(BtnType type, std::string_view advertText)
{
    // Must look at m_curType before SetButton overwrites it. RefreshTime comes here again when the
    // price changes, and that isn't tracked as a new offer.
    if (m_curType != type)
        ServicesHub::Instance->TrackLogicPoint(GetAdsPoint(CurrentAdvert()));
    SetButton(type, PriceText(m_price), advertText);
}

// An advert ends a short wait and shortens a long one.
std::string ItemBar::AdvertText() const
{
    // With AdsReduceCD at 30, a wait of 1800 seconds or less reads as opening now, and one of 1801
    // as skipping 30 minutes.
    const int minutes = MergeAppSettingData::Instance->AdsReduceCD;
    if (TimeLeft().TotalSeconds() <= minutes * 60)
        return Localization::Get("UIMergeItemBar_OpenNow");
    return Format(Localization::Get("UIMergeItemBar_Skip30"), minutes);
}

// ---- What they do

// The item may have changed since the last frame; the price on the button isn't its price then.
void ItemBar::Bind(Ref<Button> button, std::function<void()> action)
{
    if (!button)
        return;
    button->OnClick([this, action = std::move(action)] {
        // Rebuild follows in both cases, so a click that came too late refreshes the bar instead
        // of acting. The actions may rely on a selected item and on m_price being the price that
        // was offered.
        if (SelectedItem() && Read(m_selectPos) == m_shown)
            action();
        Rebuild();
    });
}

void ItemBar::BindButtons()
{
    // The bar's button and its twins on the tip board share an action. It reads m_price when
    // clicked, not when bound.
    for (const auto* button : {&m_buttonSkipCd, &m_tipBoard.containerFreeBtn, &m_tipBoard.containerDiamondBtn})
        Bind(*button, [this] { m_board->SkipCd(m_price); });
    for (const auto* button : {&m_buttonOpenNow, &m_tipBoard.treasureFreeBtn, &m_tipBoard.treasureDiamondBtn})
        Bind(*button, [this] { m_board->OpenGiftNow(m_price); });
    for (const auto* button :
         {&m_buttonCell, &m_tipBoard.bubbleDiamondBtn, &m_tipBoard.bubbleDiamondBtnSmall, &m_tipBoard.bubbleFreeBtn})
        Bind(*button, [this] { OnClickCell(); });
    for (const auto* button : {&m_buttonUnlock, &m_tipBoard.treasureUnlockBtn})
        Bind(*button, [this] { UnlockGift(); });
    for (const auto* button :
         {&m_buttonWatchAd, &m_tipBoard.bubbleAdsBtn, &m_tipBoard.containerAdsBtn, &m_tipBoard.treasureAdsBtn})
        Bind(*button, [this] { OnClickWatchAd(); });
    Bind(m_buttonBreak, [this] { m_board->BreakBubble(m_selectPos); });
    Bind(m_tipBoard.resourceAdsBtn, [this] { m_board->CollectItem(m_selectPos); });
    Bind(m_buttonInfoBig, [this] { OnClickInfoBig(); });

    // Not through Bind: the info must open without a selected item, as after a sale, and must not
    // rebuild, which would end an undo offer.
    for (const auto* button : {&m_frontButton, &m_buttonInfo}) {
        if (*button)
            (*button)->OnClick([this] { OpenItemInfo(); });
    }
}

void ItemBar::UnlockGift()
{
    if (!m_board->StartUnlockGift())
        OnUnlockRefused();
}

void ItemBar::OnClickCell()
{
    m_board->KeepBubbleData(m_shown.mergeId);
    m_board->BuyBubble(m_price);
}

void ItemBar::OnClickWatchAd()
{
    // The reward may come long after Bind's own Rebuild has run, so the bar is rebuilt once more.
    const auto watch = [this](Advert advert, auto reward) {
        ServicesHub::Instance->ShowAds(GetAdsPoint(advert), {this, [this, reward] {
                                                                 reward(*m_board);
                                                                 Rebuild();
                                                             }});
    };
    const int minutes = MergeAppSettingData::Instance->AdsReduceCD;
    // The item is marked at the click and the mark captured by value, since another cell may be
    // selected by the time the reward arrives.
    const MergeBoard::ItemMark item = m_board->Mark(m_selectPos);
    if (m_curType == BtnType::OpenNowAndWatchAd) {
        watch(Advert::Gift, [=](MergeBoard& board) { board.ReduceGiftTime(minutes, item); });
    } else if (m_curType == BtnType::SkipCdAndWatchAd) {
        watch(Advert::Skip, [=](MergeBoard& board) { board.ReduceCd(minutes, item); });
    } else if (m_curType == BtnType::CellAndWatchAD) {
        m_board->KeepBubbleData(m_shown.mergeId);
        watch(Advert::Bubble, [](MergeBoard& board) { board.BuyBubble(0); });
    }
}

void ItemBar::OpenItemInfo()
{
    if (const Item* const item = SelectedItem(); item && item->groupId == ItemGroups::Basket)
        return Windows().Get<UIContainerBag>()->PopWindow(item->containerBagGroupId);

    // m_pictureId also covers a sold item and one shown by id. With -1, SetMidText hides the
    // buttons that lead here.
    const auto [group, level] = MergeDataManager::ParseMergeId(m_pictureId);
    const Ref<UIMergeItemInfo> info = Windows().Get<UIMergeItemInfo>();
    info->SetItem(group, level, true, true);
    Windows().Pop(info);
}

void ItemBar::OnClickInfoBig()
{
    const Item& item = *SelectedItem();
    if (item.groupId == ItemGroups::MagicHat) {
        Windows().Pop<UIMagicHatInfo>();
    } else if (item.groupId == ItemGroups::UniversalCard) {
        Windows().Pop<UIUniversalCardTip>();
    } else {
        const Ref<UITutorial> help = Windows().Get<UITutorial>();
        help->SetType(UITutorial::ItemInformation);
        help->SetItem(item);
        Windows().Pop(help);
    }
}

} // namespace fernhill
