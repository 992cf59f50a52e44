/*
 * Takes card packages from the moment they are won, through the archive's waiting list, to the
 * cards drawn from them and the windows that show this. AddCardPackage puts packages on the list,
 * or leaves them to KeptRewards while no season is active. TryOpenCardPackage takes out the first
 * one that yields cards, using Draw to choose them and AddCards to enter them in the archive.
 * Packages that yield nothing stay on the list but are remembered in m_barrenPackages, so that
 * neither HasCardPackage nor a later opening tries them again. Code that reads m_config or
 * m_archive here mostly relies on m_isActive having been checked first.
 */
#include "framework/app/GameApp.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/KeptRewards.h"
#include "game/core/debug/DebugSwitch.h"
#include "game/core/text/Tip.h"
#include "game/events/cards/rules/CardSeasonManager.h"
#include "services/analytics/ShuShuSDK.h"
#include "tutorial/FtueManager.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "CardSeasonManager";

using RewardType = MergeReward::RewardType;

} // namespace

// ---- Coming in

// Packages that are won before the cards open wait until then.
void CardSeasonManager::AddCardPackage(const MergeReward& reward, const std::string& source)
{
    if (!m_isActive)
        return KeptRewards::Keep(reward, source);
    // The count is clamped before the cast, because a negative one would turn into an enormous
    // size_t. A count of 0 or less adds nothing.
    m_archive->cardPackages.insert(m_archive->cardPackages.end(), size_t(std::max(reward.count, 0)),
                                   reward.cardPackageId);
    TryPopPackageWindow(WindowMode::Pop, {}, false);
}

// A package item of level L carries package L + 1.
void CardSeasonManager::SendCardPackage(int mergeLevel, const std::vector<int>& products)
{
    MergeReward package(RewardType::CardPackage, 1);
    // The tutorial's item names its package in its first product, and that id must survive for
    // Draw to hand out the fixed cards. Any other item goes by its level: level 2 gives package 3.
    const bool isFtue = m_isActive && !products.empty() && IsFtuePackage(products.front());
    package.cardPackageId = isFtue ? products.front() : mergeLevel + 1;
    package.Accept("MergeItem");
    GameRewardManager::Instance->Finished();
    if (!m_isActive)
        return Tip::Show("CardSeason_PackageWaits");
    // The player has just used the item, so the window is opened at once instead of being queued.
    TryPopPackageWindow(WindowMode::Pop, {}, true);
}

// Sends the tutorial's package as an item on the board, at most once per archive. The flag is set
// before the table is looked at, so a season without such an item or without cards for it uses up
// the chance as well.
void CardSeasonManager::TryAddFtuePackage()
{
    if (FtueManager::Instance->IsFinishedFTUE(FTUE_ID) || m_archive->sendFtuePackage)
        return;
    m_archive->sendFtuePackage = true;
    const CardSeasonConfig::FtuePackage& ftue = m_config->ftuePackage;
    if (ftue.packageItemId == 0 || ftue.cards.empty())
        return;
    MergeReward item(RewardType::MergeItem, 1, ftue.packageItemId);
    // The package id travels as the item's first product, where SendCardPackage and IsFtuePackage
    // look for it.
    item.products.push_back({ftue.ftuePackageId, 1});
    item.Accept("CardSeasonFtue");
    GameRewardManager::Instance->Finished();
}

bool CardSeasonManager::IsFtuePackage(const MergeReward& mergeReward) const
{
    return m_isActive && mergeReward.type == RewardType::MergeItem &&
           mergeReward.mergeId == m_config->ftuePackage.packageItemId && !mergeReward.products.empty() &&
           IsFtuePackage(mergeReward.products.front().mergeId);
}

// ---- Opening

bool CardSeasonManager::HasCardPackage() const
{
    // Barren packages don't count. Otherwise CardFlowWindow::GoOn would keep choosing the package
    // screen for something that can't be opened.
    return m_isActive && std::ranges::any_of(m_archive->cardPackages,
                                             [this](int id) { return LookOf(id) && !m_barrenPackages.contains(id); });
}

// Opens one package, the oldest that yields cards, and returns its look with the cards; empty when
// there is none. With 7 and 3 waiting and no table entry for 7, package 7 is marked barren, 3 is
// opened, and the list keeps just 7.
std::optional<CardSeasonManager::Opened> CardSeasonManager::TryOpenCardPackage()
{
    if (!m_isActive)
        return {};
    std::vector<int>& waiting = m_archive->cardPackages;
    for (size_t i = 0; i < waiting.size(); ++i) {
        const int id = waiting[i];
        std::optional<Opened> opened = m_barrenPackages.contains(id) ? std::nullopt : Draw(id);
        if (!opened) {
            m_barrenPackages.insert(id);
            continue;
        }
        waiting.erase(waiting.begin() + ptrdiff_t(i));
        AddCards(opened->cards);
        // What is returned holds only cards with a table entry, so a caller can look up each one.
        // It has to follow AddCards, which would otherwise never see the unknown ids.
        std::erase_if(opened->cards, [this](int card) { return !m_config->GetCard(card); }); // AddCards has logged them
        GameRewardManager::Instance->SaveAtFrameEnd();
        ShuShuSDK::Track_CardPackage(opened->package->packageId);
        return opened;
    }
    return {};
}

// Works before the cards are active too: if a season is running by date and no table is loaded
// yet, it is loaded here and kept in m_config. The result is null when there is no table or the
// table lacks the package.
const CardSeasonManager::CardPackage* CardSeasonManager::GetCardPackage(int packageId)
{
    if (const std::optional<SeasonDate> season = GetActiveSeasonDate(); season && !m_config)
        m_config = LoadConfig(season->seasonId);
    return m_config ? m_config->GetCardPackage(packageId) : nullptr;
}

// Finds the table entry that stands for a package. The tutorial's package borrows the entry of its
// item's level, by the same plus one as in SendCardPackage: level 2 looks like package 3. m_config
// must be loaded.
const CardSeasonManager::CardPackage* CardSeasonManager::LookOf(int packageId) const
{
    const int itemId = m_config->ftuePackage.packageItemId;
    return m_config->GetCardPackage(IsFtuePackage(packageId) ? MergeDataManager::ParseMergeId(itemId).second + 1
                                                             : packageId);
}

// Chooses the cards of one package but leaves the waiting list and AddCards to TryOpenCardPackage.
// The tutorial's package has fixed cards, and development mode may supply its own; if either comes
// out empty, the ordinary draw follows. An unknown package or an empty draw is logged and gives an
// empty result, which makes the package barren.
std::optional<CardSeasonManager::Opened> CardSeasonManager::Draw(int packageId)
{
    Opened opened{LookOf(packageId), {}};
    if (!opened.package) {
        Log::Error(Tag, "未找到卡包配置，ID：" + ToText(packageId));
        return {};
    }
    if (IsFtuePackage(packageId))
        opened.cards = m_config->ftuePackage.cards;
    else if (GameApp::DevelopMode())
        opened.cards = m_config->OpenPackageByDev(DebugSwitch::Instance->CardPackageFinishGroup, *m_archive);
    if (opened.cards.empty())
        opened.cards = m_config->OpenPackage(*opened.package, *m_archive);
    if (opened.cards.empty()) {
        Log::Error(Tag, "卡包未产出卡牌，请检查配置，卡包ID：" + ToText(packageId));
        return {};
    }
    return opened;
}

void CardSeasonManager::AddCards(const std::vector<int>& cards)
{
    // An id without a group or card entry is logged and skipped, so one bad id doesn't cost the
    // player the rest of the package.
    for (const int id : cards) {
        const auto [groupId, cardId] = TryParseGroupCardId(id);
        if (!m_config->GetGroup(groupId)) {
            Log::Error(Tag, "未找到卡组配置，GroupId:" + ToText(groupId));
            continue;
        }
        const CardSeasonConfig::CardItem* const entry = m_config->GetCard(id);
        if (!entry) {
            Log::Error(Tag, Format("未找到卡片配置，GroupId:{0} CardId:{1}", groupId, cardId));
            continue;
        }
        CardSeasonArchive::CardItem& card = m_archive->AddCard(groupId, cardId, entry->star);
        // Only a card still Unmarked becomes New and raises a reminder. A duplicate of a card in
        // another state keeps that state.
        if (card.state == CardSeasonArchive::Unmarked) {
            card.state = CardSeasonArchive::New;
            AddReminder(groupId, cardId);
        }
        // Checked after each card, since any of them may be the one that completes its group.
        CheckGroupRewards(groupId);
    }
}

void CardSeasonManager::TestCardPackage(int packageId, int packageCount)
{
    if (!m_isActive)
        return;
    m_archive->cardPackages.insert(m_archive->cardPackages.end(), size_t(std::max(packageCount, 0)), packageId);
    // Ends because each round either removes a package from the list or finds none that opens. No
    // window is shown.
    while (TryOpenCardPackage()) {
    }
}

// ---- Their windows

void CardSeasonManager::SetCanPopUICardPackage(bool canPop)
{
    if (m_isActive)
        m_bCanPopUICardPackage = canPop;
}

// Leads the player to what is waiting. If nothing can be opened now, onComplete runs at once. With
// immediate it is stored until TryCallPackageComplete, after the package window and whatever
// follows it. Otherwise the windows are merely queued, and onComplete is dropped without being
// run.
void CardSeasonManager::TryPopPackageWindow(WindowMode mode, Completion onComplete, bool immediate)
{
    if (!m_isActive || (immediate && !HasCardPackage()))
        return onComplete();
    if (immediate) {
        m_onPackageComplete = std::move(onComplete);
        return Open(Screen::Package, mode);
    }
    onComplete.Drop();
    // Each request carries its condition as a function instead of testing it here, since opening
    // packages can complete groups, and groups the album, after this call has returned.
    AskFor(
        "UICardPackage", JustWon, [this] { return m_bCanPopUICardPackage && HasCardPackage(); },
        [this] { Open(Screen::Package, WindowMode::Pop); });
    AskFor(
        "UICardGroupFinish", JustWon, [this] { return HasGroupRewards(); },
        [this] { Open(Screen::GroupFinish, WindowMode::Pop); });
    AskFor(
        "UICardSeasonReward", JustWon, [this] { return HasSeasonRewards(); },
        [this] { ShowSeasonRewards(WindowMode::Pop, {}); });
}

} // namespace fernhill
