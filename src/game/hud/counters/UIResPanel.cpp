#include "game/hud/counters/UIResPanel.h"

#include "engine/base/time/FrameTime.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "framework/wiring/MessageCenter.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/BoardScreenHub.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/SkinManager.h"
#include "game/core/tables/ShopTables.h"
#include "game/hud/Places.h"
#include "game/hud/counters/CounterColumn.h"
#include "game/hud/energy/UIGetMoreHeart.h"
#include "game/hud/map/HudManager.h"
#include "game/hud/rewards/UILevelUp.h"
#include "game/hud/rewards/UINewItem.h"
#include "game/hud/widgets/RedDot.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/NumberEffect.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

// A change by one is shown almost at once, a larger one counts up or down.
void CountTo(Ref<Label> text, int value)
{
    constexpr double StepTime = 0.01, CountTime = 0.5;
    const int shown = ParseInt(text->Text()).value_or(0);
    NumberEffect::DONumber(text, value, std::abs(value - shown) < 2 ? StepTime : CountTime);
}

// Also stops a count that is still running.
void Write(Ref<Label> text, int value)
{
    NumberEffect::DONumber(text, value, 0);
}

void OpenShop()
{
    GlobalVars::PurchaseSource = HudManager::Instance && HudManager::Instance->IsActive() ? "InMap" : "InGame";
    HudHub::Instance->open["UIShop"]();
}

} // namespace

// ---- Life

void UIResPanel::OnCreate()
{
    HudHighlightPanel::m_bHideByClient = false;
    m_levelBar.emplace(m_buttonLevel->GetNode());
    CreateCounters();
    BindButtons();
    Listen();
}

void UIResPanel::CreateCounters()
{
    const auto add = [this](RewardType type, Button& button, Ref<Node> icon, std::string_view flyer,
                            std::string_view message) {
        m_counters.emplace_back(type, icon, flyer, message, std::make_unique<HudHighlightPanel>(button.GetNode()));
    };
    using enum RewardType;
    add(Star, *m_buttonStar, m_starIcon, "Effect_Fly_Goldcoin", MessageName::ON_STAR_ADD);
    add(Diamond, *m_buttonDiamond, m_diamondIcon, "Effect_Fly_Diamond", MessageName::ON_DIAMOND_ADD);
    add(Heart, *m_buttonHeart, m_heartIcon, "Effect_Fly_Lightning", MessageName::ON_HEART_CHANGE);
    add(Exp, *m_buttonLevel, m_levelIcon, "Effect_Fly_Experience", MessageName::ON_EXP_CHANGE);
    add(TileCoin, *m_buttonTileCoin, m_tileCoinIcon, "Effect_Fly_TileCoin", MessageName::ON_TILE_COIN_CHANGE);
    add(AccelerateCar, *m_buttonMaterialCar, m_materialCarIcon, "Effect_Fly_Goldcoin", {});
}

void UIResPanel::BindButtons()
{
    const auto open = [](std::string_view window) { return [window] { HudHub::Instance->open[window](); }; };
    m_buttonLevel->OnClick(open("UIUserInfo"));
    m_buttonHeart->OnClick([] { Windows().Pop<UIGetMoreHeart>(); });
    m_buttonDiamond->OnClick(&OpenShop);
    m_buttonStar->OnClick([] { TownHub::Instance->OpenNoStar(); });
    m_buttonMaterialCar->OnClick(&OpenShop);
    m_buttonBlock->OnClick(open("UIGetMorePuzzle"));
    m_buttonTileCoin->OnClick(open("UINoTileCoin"));
    m_buttonShop->OnClick({*this, [this] {
                               HideShopTip();
                               HudHub::Instance->open["UIShop"]();
                           }});
}

// A hidden panel needn't count: it refreshes everything when it is shown again.
void UIResPanel::Listen()
{
    ScreenAdaption::Instance->AddListener({*this, [this] { ShowColumn(std::move(m_column)); }});
    const auto whileShown = [this](std::initializer_list<std::string_view> messages, std::function<void()> refresh) {
        for (const std::string_view message : messages) {
            MessageCenter::AddListener(message, Callback<>(*this, [this, refresh] {
                                           if (Activite())
                                               refresh();
                                       }));
        }
    };
    using M = MessageName;
    whileShown({M::ON_HEART_CHANGE}, [this] { OnHeartChange(); });
    whileShown({M::ON_DIAMOND_ADD, M::ON_DIAMOND_USE},
               [this] { CountTo(m_textDiamond, Collected(RewardType::Diamond)); });
    whileShown({M::ON_STAR_ADD, M::ON_STAR_USE}, [this] { CountTo(m_textStar, Collected(RewardType::Star)); });
    whileShown({M::ON_CARACC_USE},
               [this] { CountTo(m_textMaterialCar, MaterialItemManager::Instance->GetMaterialCount()); });
    whileShown({M::ON_EXP_CHANGE}, [this] { m_levelBar->OnExpChange(); });
    whileShown({M::ON_PUZZLE_BLOCK_CHANGE, M::ON_TILE_COIN_CHANGE}, [this] { RefreshThirdCounter(); });
    whileShown({M::ON_DAILY_REWARD_CHANGE}, [this] { RefreshAll(); });
}

void UIResPanel::OnPreShow()
{
    RefreshAll();
    UpdateEnergy();
    for (Counter& counter : m_counters)
        counter.highlight->Highlight_End();
}

void UIResPanel::OnUpdate()
{
    UpdateEnergy();
    m_levelBar->OnUpdate();
    UpdateShopTip();
}

void UIResPanel::ShowPanel(Ref<Node> parent, bool showHeart, bool showDiamond, bool showStar)
{
    SetActive(m_buttonHeart, showHeart);
    SetActive(m_buttonDiamond, showDiamond);
    m_showsStars = showStar;
    RefreshThirdCounter();
    if (transform->Parent() != parent)
        transform->SetParent(parent, Keep::Local);
    Windows().Show(Ref(this));
}

void UIResPanel::HidePanel()
{
    transform->SetParent(GlobalVars::uiNormalRenderNode, Keep::Local);
    Windows().Hide(Ref(this));
}

// ---- Counters

UIResPanel::Counter* UIResPanel::CounterOf(RewardType type)
{
    const auto found = std::ranges::find(m_counters, type, &Counter::type);
    return found == m_counters.end() ? nullptr : &*found;
}

bool UIResPanel::MayRewrite(RewardType type)
{
    return m_bNeedRefresh && !CounterOf(type)->awaitsFlight.IsClosed();
}

int UIResPanel::Collected(RewardType type)
{
    const LocalUser& user = *LocalUser::Current();
    int count = type == RewardType::Diamond ? user.Diamond()
                : type == RewardType::Star  ? user.Star()
                                            : HeartManager::Instance->HeartCount();
    const auto leaveOut = [&](std::span<const MergeReward> rewards) {
        for (const MergeReward& reward : rewards)
            count -= reward.type == type ? reward.count : 0;
    };
    leaveOut(GameRewardManager::Instance->JustCredited());
    if (const auto window = UIWindowManager::Instance->Get<UINewItem>("UINewItem"))
        leaveOut(window->WaitingRewards());
    if (const auto window = UIWindowManager::Instance->Get<UILevelUp>("UILevelUp"))
        leaveOut(window->WaitingRewards());
    return std::max(count, 0);
}

void UIResPanel::RefreshAll()
{
    if (MayRewrite(RewardType::Diamond))
        Write(m_textDiamond, Collected(RewardType::Diamond));
    if (MayRewrite(RewardType::Star))
        Write(m_textStar, Collected(RewardType::Star));
    if (MayRewrite(RewardType::Heart))
        Write(m_textHeart, tmp_heartCount = Collected(RewardType::Heart));
    if (MayRewrite(RewardType::Exp))
        m_levelBar->Refresh();

    ShowRedDot(m_shopDot, HudHub::Instance->ShopDotCount());
    RefreshHeartDot();
    RefreshThirdCounter();
    RefreshHead();
}

void UIResPanel::RefreshHead()
{
    SetSprite(m_imageHead, SkinManager::Instance->GetHeadIcon());
    SetSprite(m_imageFrame, SkinManager::Instance->GetFrameIcon());
}

// The star counter is replaced by that of the game or screen that is open.
void UIResPanel::RefreshThirdCounter()
{
    const auto jigsaw = BoardScreenHub::Instance->GetJigsaw();
    const bool blocks = jigsaw && (HudHub::Instance->IsJigsawPlaying() || m_forceShowPuzzleBlock.IsClosed());
    const bool tileCoins = HudHub::Instance->IsTileMatchPlaying() || m_forceShowTileCoin.IsClosed();
    SetActive(m_buttonBlock, blocks);
    SetActive(m_buttonTileCoin, tileCoins);
    SetActive(m_buttonMaterialCar, m_inMaterialCar);
    SetActive(m_buttonStar, m_showsStars && !blocks && !tileCoins && !m_inMaterialCar);
    if (blocks)
        m_textBlock->SetText(ToText(jigsaw->pieces));
    if (tileCoins && !CounterOf(RewardType::TileCoin)->awaitsFlight.IsClosed())
        m_textTileCoin->SetText(ToText(LocalUser::Current()->TileCoin()));
}

void UIResPanel::RefreshInMaterialCarMain(bool bIn)
{
    m_inMaterialCar = bIn;
    RefreshThirdCounter();
    Write(m_textMaterialCar, MaterialItemManager::Instance->GetMaterialCount());
    HightLightDiamond(bIn);
    HightLightCarAccelerate(bIn);
    HightLightEnergy(bIn);
    std::vector<Ref<Node>> raised;
    if (bIn)
        raised = {m_buttonHeart->GetNode(), m_buttonDiamond->GetNode(), m_buttonMaterialCar->GetNode()};
    ShowColumn(std::move(raised));
}

void UIResPanel::ShowColumn(std::vector<Ref<Node>> raised)
{
    m_column = std::move(raised);
    ShowCounterColumn(m_buttonLevel->GetNode(), *m_buttonHeart->GetNode().Parent(), m_column);
    if (HudManager::Instance)
        HudManager::Instance->SetLeftMenuSeen(m_column.empty() || !ScreenAdaption::Instance->IsWide());
}

void UIResPanel::HightAll(bool bHideByClinet, bool bEnergy, bool bDiamond, bool bStar)
{
    HudHighlightPanel::m_bHideByClient = bHideByClinet;
    HightLightDiamond(bDiamond);
    HightLightStar(bStar);
    HightLightEnergy(bEnergy);
    if (!bHideByClinet) // a flight may have raised it while the window held the counters up
        HightLightExp(false);
    std::vector<Ref<Node>> raised;
    for (const auto& [isRaised, button] :
         {std::pair{bEnergy, &m_buttonHeart}, {bDiamond, &m_buttonDiamond}, {bStar, &m_buttonStar}}) {
        if (isRaised)
            raised.emplace_back((*button)->GetNode());
    }
    ShowColumn(std::move(raised));
}

void UIResPanel::HightLight(RewardType type, bool bLight)
{
    HudHighlightPanel& highlight = *CounterOf(type)->highlight;
    bLight ? highlight.Highlight_Begin() : highlight.Highlight_End();
}

// ---- Energy

void UIResPanel::UpdateEnergy()
{
    const HeartManager& hearts = *HeartManager::Instance;
    const bool infinite = hearts.HasInfiniteEnergy(), refills = !infinite && !hearts.IsFullHeart();
    SetActive(m_infinite, infinite);
    SetActive(m_heartIcon, !infinite);
    SetActive(m_textHeart, !infinite);
    SetActive(m_bgCountDown, refills);
    SetActive(m_addHeart, refills);
    if (infinite)
        m_textInfiniteTime->SetText(hearts.GetInfiniteEnergyStr());
    if (refills)
        m_textHeartTime->SetText(hearts.GetHeartTimeStr());
}

void UIResPanel::OnHeartChange()
{
    const int count = Collected(RewardType::Heart);
    std::abs(count - std::exchange(tmp_heartCount, count)) < 2 ? Write(m_textHeart, count)
                                                               : CountTo(m_textHeart, count);
    RefreshHeartDot();
}

// Points to the advert for energy, unless the shop has a dot already.
void UIResPanel::RefreshHeartDot()
{
    constexpr int LowEnergy = 30;
    const HeartManager& hearts = *HeartManager::Instance;
    const bool offers = hearts.HeartCount() < LowEnergy && HudHub::Instance->ShopDotCount() < 1 &&
                        hearts.GetAdsResult() == ShowResult::Success;
    ShowRedDot(m_heartDot, offers ? 1 : 0);
}

// ---- The flash sale's tip

void UIResPanel::UpdateShopTip()
{
    constexpr double ShowTipDuration = 3;
    const double now = RealTime();
    if (now - m_showTipTime < (m_showingTips ? ShowTipDuration : FlashSalesSettingData::Instance->tipInterval))
        return;
    m_showTipTime = now;
    if (m_showingTips)
        return HideShopTip();

    const std::string icon = HudHub::Instance->ShopTipIcon();
    if (IsBlank(icon) || Windows().CurrentPop() || !IsMainBoardPlaying())
        return;
    m_showingTips = true;
    SetSprite(m_shopTipIcon, icon);
    m_shopTip->SetScale(1);
    AgileManager::Mode2("UIMergeMenu_ShowTips", m_shopTip)->EnableRepeat().Play();
}

void UIResPanel::HideShopTip()
{
    if (!std::exchange(m_showingTips, false))
        return;
    AgileManager::Mode2("UIMergeMenu_HideTips", m_shopTip)
        ->EnableRepeat()
        .OnAllComplete({*this, [this] { SetActive(m_shopTip, m_showingTips); }})
        .Play();
}

} // namespace fernhill
