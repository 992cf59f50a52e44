/*
 * Keeps the player's current pig in one saved record, fills it from earned stars and replaces it
 * when it is bought or its time runs out. OnUpdate drives expiry through CheckData, while
 * purchases come in through OnBuy and OnBought, or through Supplement for late orders. Both ways
 * lead to StartPig, where a new record is built, given its end and stored. WaittingResetData holds
 * an expired pig back from replacement; it lives in memory, so after a restart CheckData has to
 * find the expiry again.
 */
#include "game/shop/piggy/PiggyBankManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/time/FrameTime.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board_ui/orders/UIMergeTop.h"
#include "game/core/attention/MapPopManager.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/player/LocalUser.h"
#include "game/core/schedule/ActivityManager.h"
#include "game/core/tables/BoardTables.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/map/HudManager.h"
#include "game/shop/piggy/PiggyWindows.h"
#include "game/shop/purchase/ShopManager.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

constexpr char SaveKey[] = "UserPiggyBankData";
constexpr char PopFullKey[] = "PiggyBank_PopFull", PopTipKey[] = "PiggyBank_PopTip";
constexpr int LargestOldPig = 1500; // diamonds; saves may still hold one

int TopLevel()
{
    return int(PiggyBankSettingData::Instance->levelConfig.size()) - 1;
}

const NameFamily Pigs{NameFamily::Picture, "a_pig_pig_{0}", [] { return NameFamily::Numbers(0, TopLevel())(); }};

} // namespace

PiggyBankManager::PiggyBankManager()
{
    LoadData();
}

void PiggyBankManager::LoadData()
{
    const auto bank = ArchiveLoader::Load<PiggyBankUserData>(SaveKey);
    if (!DB::GetString(SaveKey).empty()) {
        userData = bank;
        userData->currentLevel = std::clamp(userData->currentLevel, 0, TopLevel());
        // Capped at the largest old pig instead of the level's limit, so that a save above the
        // limit keeps its diamonds. With a limit of 600 and 900 saved, CurMaxDiamond becomes 900
        // and the pig counts as full.
        userData->currentDiamond = std::clamp(userData->currentDiamond, 0, LargestOldPig);
    } else if (IsOpenAble()) {
        ResetData();
    }
}

void PiggyBankManager::SaveData() const
{
    DB::SetString(SaveKey, ToRecordJson(*userData));
}

bool PiggyBankManager::IsOpenAble()
{
    return LocalUser::Current()->MergeLevel() >= PiggyBankSettingData::Instance->OpenLevel &&
           ActivityManager::Instance->IsActive(ActivityIdentifier::PiggyBank);
}

bool PiggyBankManager::CanShow()
{
    return IsActive() && Instance->userData && GameBundleManager::HasLoaded("ui/ui_piggybank");
}

// ---- The pig

const PiggyBankSettingData::PiggyBankLevel& PiggyBankManager::CurConfig() const
{
    static const PiggyBankSettingData::PiggyBankLevel none;
    return userData ? PiggyBankSettingData::Instance->levelConfig.at(size_t(CurrentLevel())) : none;
}

float PiggyBankManager::CurProgress() const
{
    return CurMaxDiamond() > 0 ? float(CurDiamond()) / float(CurMaxDiamond()) : 0;
}

bool PiggyBankManager::IsMaxLevel() const
{
    return userData && CurrentLevel() == TopLevel();
}

std::string PiggyBankManager::GetTimeString() const
{
    if (!userData)
        return {};
    if (WaittingResetData)
        return Localization::Get("TimeUp");
    return AppExtensions::GetCountdownStr(DateTime{userData->endTick} - GameApp::ProtectLocalTime());
}

TimeLeft PiggyBankManager::GetTimeLeft() const
{
    return {GetTimeString(), DateTime{userData ? userData->endTick : 0} - GameApp::ProtectLocalTime()};
}

std::string PiggyBankManager::GetPigIcon(int level)
{
    return Pigs(level);
}

// ---- Filling

int PiggyBankManager::DiamondsFor(int stars, int level)
{
    const std::vector<float>& factors = PiggyBankSettingData::Instance->starToDiamondTime;
    // A level beyond the table gets factor 0, which the divisor test below turns into 0 diamonds
    // instead of a division by zero. With a ratio of 10 and a factor of 2, 50 stars make floor(50
    // / 20) = 2 diamonds, and the rest is dropped.
    const float factor = size_t(level) < factors.size() ? factors[size_t(level)] : 0;
    const float divisor = AutoTaskSettingData::Instance->defaultRatio * factor;
    return divisor > 0 ? int(std::floor(float(stars) / divisor)) : 0;
}

void PiggyBankManager::OnGetStar(int count)
{
    OnDev(DiamondsFor(count, CurrentLevel()));
}

void PiggyBankManager::OnDev(int count)
{
    if (!userData)
        ResetData();
    // A pig at 590 of 600 that gets 20 ends at 600. An old pig above the limit is bounded by its
    // own content, so it isn't cut down.
    userData->currentDiamond = std::clamp(CurDiamond() + count, 0, CurMaxDiamond());
    diamondChanged = true;
    SaveData();
}

// ---- The next pig

void PiggyBankManager::OnUpdate()
{
    const double now = FrameTime();
    if (m_time > now || !IsOpenAble())
        return;
    m_time = now + 1;
    CheckData();
    // The exchange returns the previous visibility, so the buttons are refreshed on a change, such
    // as the bundle having loaded.
    if (std::exchange(m_wasShown, CanShow()) != CanShow())
        RefreshButtons();
}

void PiggyBankManager::CheckData()
{
    if (!userData)
        return ResetData();
    const DateTime now = GameApp::ProtectLocalTime();
    if (PeriodFrom(now).CorrectEnd(userData->endTick, now))
        SaveData();
    if (now.ticks < userData->endTick)
        m_hasRun = true;
    // A waiting pig leaves here; otherwise its last chance would be queued again on each check.
    if (WaittingResetData || now.ticks < userData->endTick)
        return;
    // Strictly more than half: with a maximum of 600, 301 diamonds earn a last chance and 300 do
    // not.
    if (2 * CurDiamond() > CurMaxDiamond())
        OfferLastChance();
    else
        LevelDown();
    RefreshView();
}

void PiggyBankManager::OfferLastChance()
{
    WaittingResetData = true;
    if (!m_hasRun && PopedTipWindow()) // a restart offers it anew, but shows it once a day
        return;
    DB::SetInt(PopTipKey, 1);
    // The condition asks for WaittingResetData again, because the pig may be bought or given up
    // between queueing and showing.
    MapPopManager::Instance->Add("PopPiggyBankLastChance")
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(100)
        .SetCondition(
            [] { return CanShow() && Instance->WaittingResetData && GamePurchase::CanPay(Instance->CurPurchaseId()); })
        .SetPop([] { Windows().Pop<UIPiggyBank>(); });
    MapPopManager::Instance->CheckPopWindow();
}

void PiggyBankManager::RefreshButtons()
{
    if (HudManager::Instance)
        HudManager::Instance->RefreshButton("PiggyBankBtn");
    if (const Ref<UIMergeTop> panel = UIMergeTop::Existing())
        panel->RefreshEntry("PiggyBank");
}

void PiggyBankManager::RefreshView()
{
    RefreshButtons();
    if (dynamic_cast<UIPiggyBank*>(Windows().CurrentPop().Get()))
        Windows().ClosePop();
}

void PiggyBankManager::OnBuy()
{
    PaidOffer offer = ShopManager::BuyPiggyBank(CurPurchaseId(), CurDiamond());
    offer.purchaseSource = ShopManager::SourceOf("PiggyBank");
    // The amount is captured with the order, so the upgrade window reports what was paid for even
    // if stars arrive before the payment ends.
    ShopManager::Buy(std::move(offer), "Payment:PiggyBank",
                     {this, [this, diamonds = CurDiamond()] { OnBought(diamonds); }});
}

void PiggyBankManager::OnBought(int diamonds)
{
    LastBuyCount = diamonds;
    // Has to come before the pop: the upgrade window works out the broken pig from the level and
    // flag that LevelUp leaves behind.
    LevelUp();
    RefreshButtons();
    GameRewardManager::Instance->Finished();
    Windows().ClearWindowStack();
    Windows().Pop<UIPiggyBankUpgrade>();
}

void PiggyBankManager::Supplement()
{
    LevelUp();
    RefreshView();
}

void PiggyBankManager::LevelUp()
{
    DB::SetInt(PopTipKey, 0);
    DB::SetInt(PopFullKey, 0);
    // Read before StartPig changes the level, and stored after it because StartPig clears the
    // flag. With levels 0 to 2, buying at 1 leads to 2 and false; buying at 2 stays at 2 and gives
    // true.
    const bool wasMaxLevel = IsMaxLevel();
    StartPig(std::min(CurrentLevel() + 1, TopLevel()));
    IsBuyingMaxLevel = wasMaxLevel;
}

void PiggyBankManager::LevelDown()
{
    // A top pig is followed by one of its own level, others drop by one: of levels 0 to 2, 2 stays
    // 2, 1 becomes 0 and 0 stays 0.
    StartPig(IsMaxLevel() ? CurrentLevel() : std::max(CurrentLevel() - 1, 0));
}

void PiggyBankManager::ResetData()
{
    StartPig(0);
}

void PiggyBankManager::StartPig(int level)
{
    WaittingResetData = IsBuyingMaxLevel = false;
    // The level goes in first, since PeriodFrom takes the lifetime from the current level's
    // settings.
    userData = PiggyBankUserData{.currentLevel = level};
    userData->endTick = PeriodFrom(GameApp::ProtectLocalTime()).end.ticks;
    SaveData();
}

Period PiggyBankManager::PeriodFrom(DateTime start) const
{
    constexpr double SecondsPerHour = 3600;
    return {start, start.AddSeconds(CurConfig().CdHour * SecondsPerHour)};
}

// ---- Once a day

bool PiggyBankManager::PopedFullWindow()
{
    return DB::GetInt(PopFullKey) == 1;
}

bool PiggyBankManager::PopedTipWindow()
{
    return DB::GetInt(PopTipKey) == 1;
}

bool PiggyBankManager::NeedPopFullWindow() const
{
    return CanShow() && IsFull() && !PopedFullWindow() && GamePurchase::CanPay(CurPurchaseId());
}

void PiggyBankManager::OnPopFullWindow()
{
    DB::SetInt(PopFullKey, 1);
}

void PiggyBankManager::OnPopTipWindow()
{
    DB::SetInt(PopTipKey, 1);
    diamondChanged = false;
}

void PiggyBankManager::ResetPopFull()
{
    DB::DeleteKey(PopFullKey);
}

void PiggyBankManager::PerDayLogic()
{
    DB::DeleteKey(PopTipKey);
    DB::DeleteKey(PopFullKey);
}

} // namespace fernhill
