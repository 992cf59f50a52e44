/*
 * Connects the buttons, boosters and boards around the heap with the match logic. OnCreate builds
 * the boards and binds the clicks, most of them through InPlayOnly, so that they count only during
 * play. OnPreShow then resets the window, and OnUpdate keeps the tray moving and brings back a
 * window that the stage is waiting for. What is shown is read from the logic and the stock at each
 * refresh, so callers change those first and refresh afterwards. The window can also be shown
 * without any logic, which is why several methods check for it.
 */
#include "game/tile_match/screen/UIGameTop.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "framework/states/StateUI.h"
#include "game/core/app/hubs/ServicesHub.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/text/Localization.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/tile_match/rules/GameUserItemManager.h"
#include "game/tile_match/rules/TileMatchManager.h"
#include "game/tile_match/screen/CollectBoard.h"
#include "game/tile_match/screen/MireoView.h"
#include "game/tile_match/screen/PassBlockBoard.h"
#include "game/tile_match/screen/ProgressBoards.h"
#include "game/tile_match/screen/windows/TileShop.h"
#include "game/tile_match/screen/windows/UIAddStep.h"
#include "game/tile_match/screen/windows/UIGiveUp.h"
#include "game/tile_match/screen/windows/UIStageFinish.h"
#include "game/tile_match/screen/windows/UITileMatchHelp.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

namespace {

// Paired by index with the buttons in OnCreate, so a further button needs an entry here. Undo must
// stay first, because RefreshUndoBtn takes the front one.
constexpr GameItem Boosters[] = {GameItem::ItemInGame_UnDo, GameItem::ItemInGame_Match3, GameItem::ItemInGame_Resort};

bool IsInPlay()
{
    return MireoLogic::Instance && MireoLogic::Instance->IsPlaying();
}

// Play is checked at each click, not when the button is bound, since buttons are bound once and
// the logic can change or go away later.
Callback<> InPlayOnly(Callback<> action)
{
    return [action] {
        if (IsInPlay())
            action();
    };
}

template <class Window>
void PopAgain()
{
    // OnUpdate asks again and again, so a window that is already active must not be popped a
    // second time.
    if (!Windows().Get<Window>()->transform->IsActive())
        Windows().Pop<Window>();
}

} // namespace

// One booster button: it shows the stock, or the price when there is none.
class UIGameTop::BoosterObj final : public UIBase {
public:
    BoosterObj(Ref<Node> button, GameItem item) : UIBase(button), currentGameItem(item)
    {
        if (m_explain)
            m_explain->SetAlpha(0);
    }

    int Price() const { return TileMatchConfig::Instance->GetBoosterPrice(currentGameItem); }
    int Stock() const { return GameUserItemManager::Instance->GetItemCount(currentGameItem); }

    void Refresh() const
    {
        constexpr Color Greyed{0.78f, 0.78f, 0.78f, 0.5f};
        for (Graphic* const part : std::initializer_list<Graphic*>{m_uiObject->Get<Graphic>().Get(), m_Icon.Get()})
            part->SetColor(Isusable ? Color() : Greyed);
        m_name->SetAlpha(Isusable ? 1 : Greyed.a);
        // With 2 in stock the dot shows, with 0 the price does, and an unusable booster shows
        // neither.
        m_normalDot->SetActive(Isusable && Stock() > 0);
        m_buy->SetActive(Isusable && Stock() < 1);
        m_count->SetText(ToText(Stock()));
        m_cost->SetText(ToText(Price()));
    }

    void Setusable(bool usable)
    {
        Isusable = usable;
        Refresh();
    }

    // Reached only by a booster that is not usable. Setusable is called for undo alone, so that
    // button is the one that needs the optional label.
    void ExplainWhyNot()
    {
        constexpr float FadeTime = 0.2f, ReadingTime = 0.5f;
        Node& text = m_explain->GetNode();
        // A second tap within the 0.9 seconds restarts the text. Without the kill, two sequences
        // would drive the same alpha.
        m_fade.Kill();
        m_fade = Sequence(*this)
                     .Append(Tween::Fade(text, 1, FadeTime))
                     .AppendInterval(ReadingTime)
                     .Append(Tween::Fade(text, 0, FadeTime))
                     .Play();
    }

    const GameItem currentGameItem;
    bool Isusable = true;

private:
    Child<Label> m_count{this, "Count"}, m_cost{this, "Cost"}, m_name{this, "Text_name"};
    Child<Label> m_explain{this, "Text_unable", Optional};
    Child<Image> m_Icon{this, "NormalMode"};
    Child<Node> m_normalDot{this, "Dot"}, m_buy{this, "BuyMode"};
    Tween m_fade;
};

// ---- Life

UIGameTop::UIGameTop() = default;
// The header only declares the types that the members own. They are complete here, as unique_ptr
// needs for deleting them.
UIGameTop::~UIGameTop() = default;

void UIGameTop::OnCreate()
{
    collectBoard = std::make_unique<CollectBoard>(m_tray, m_flyBlockBoard);
    passBlockBoard = std::make_unique<PassBlockBoard>(m_piles);
    adsBorad = std::make_unique<AdsBorad>(m_ads);
    processBorad = std::make_unique<CollectProcessBorad>(m_collect);
    rankingBoard = std::make_unique<RankingProcessBorad>(m_ranking);
    for (size_t i = 0; i < m_boosterButtons.size(); ++i) {
        m_booster.push_back(std::make_unique<BoosterObj>(m_boosterButtons[i]->GetNode(), Boosters[i]));
        // The index is captured by value, and the booster is looked up at the click.
        m_boosterButtons[i]->OnClick(InPlayOnly([this, i] { OnClickBooster(*m_booster[i]); }));
    }
    BindButtons();
    BindDeveloperButtons();
}

void UIGameTop::BindButtons()
{
    m_buttonClose->OnClick(InPlayOnly([this] { OnClickClose(); }));
    m_buttonHelp->OnClick(InPlayOnly([] { Windows().Pop<UITileMatchHelp>(); }));
    m_buttonGift->OnClick(InPlayOnly(&TileShop::OpenOffer));
    m_settingBtn->OnClick(InPlayOnly([this] { SetSettingBoard(!m_settingBoard->IsActive()); }));
    // Closing the settings works outside play as well, otherwise the mask could stay over the
    // screen once play has ended.
    m_maskBtn->OnClick([this] { SetSettingBoard(false); });
    m_giveUpBtn->OnClick(InPlayOnly([this] { AskToGiveUp(); }));
    m_buttonMoney->OnClick(InPlayOnly([this] {
        SetSettingBoard(false);
        TileShop::Open(false);
    }));
    m_buttonAdsGrid->OnClick(InPlayOnly([] {
        MireoLogic& logic = *MireoLogic::Instance;
        // The click itself opens nothing: the slot is opened by the callback that goes along with
        // the advert.
        ServicesHub::Instance->ShowAds(MireoLogic::AdsPoint, {logic, [&logic] { logic.OpenAdsGrid(false); }});
    }));
}

void UIGameTop::BindDeveloperButtons()
{
    // This button has no check for play and uses the logic directly. It relies on RefreshPart,
    // which shows it only while there is a logic.
    m_testBtn->OnClick([] { dynamic_cast<MireoView&>(MireoLogic::Instance->View()).NextBg(); });
    m_stageColor->OnClick(InPlayOnly([] { MireoLogic::Instance->SetGameFlow(MireoLogic::TGameFlow::EGameState_End); }));
}

void UIGameTop::OnPreShow()
{
    m_settingBoard->SetActive(false);
    SetActive(m_maskBtn, false);
    // Normally the end of an animation releases the lock. If hiding the window cut one short, the
    // settings could never open again without this.
    m_lockSetting = false;
    Refresh();
    RefreshUndoBtn(false);
    HighlightBlock(false);
    if (!MireoLogic::Instance) // shown alone by a tool
        return;
    RefreshAdsGrid(false);
    collectBoard->OnUpdate();
    Windows().Get<UIResPanel>()->RefreshTileCoin();
}

void UIGameTop::OnPreHide()
{
    Windows().Get<UIResPanel>()->RefreshTileCoin();
}

void UIGameTop::OnUpdate()
{
    collectBoard->OnUpdate();
    if (!MireoLogic::Instance || Windows().CurrentPop())
        return;
    // The stage goes on only from these two windows, so they open again after another pop-up has replaced them.
    if (MireoLogic::Instance->IsContinueOffered())
        PopAgain<UIAddStep>();
    else if (MireoLogic::Instance->IsWon() && !TileMatchManager::Instance->IsSwitching())
        PopAgain<UIStageFinish>();
}

bool UIGameTop::TakesBackKey() const
{
    return !Windows().CurrentPop();
}

void UIGameTop::OnBackKey()
{
    // One press does one thing: open settings are closed first, and only the next press asks about
    // giving up.
    if (m_settingBoard->IsActive())
        SetSettingBoard(false);
    else if (IsInPlay())
        AskToGiveUp();
}

void UIGameTop::AskToGiveUp()
{
    // Does nothing when the settings are closed already, as they are when the back key leads here.
    SetSettingBoard(false);
    Windows().Pop<UIGiveUp>();
}

void UIGameTop::OnClickClose()
{
    if (Windows().CurrentPop())
        Windows().ClosePop();
    TileMatchManager::Instance->OnStagePause();
}

// ---- What it shows

void UIGameTop::Refresh()
{
    m_levelText->SetText(Format(Localization::Get("UIStage_Title"), TileMatchManager::GetStageId()));
    m_musicBtn->SetSprite(GameApp::OpenMusic() ? "g_btn_music_on" : "g_btn_music_off");
    m_soundBtn->SetSprite(GameApp::OpenSFX() ? "g_btn_sound_on" : "g_btn_sound_off");
    m_vibrationBtn->SetSprite(GameVibrationManager::OpenVibration() ? "g_btn_vibration_on" : "g_btn_vibration_off");
    RefreshBooster();
    RefreshPart();
}

void UIGameTop::RefreshPart()
{
    processBorad->Refresh();
    rankingBoard->Refresh();
    const bool isDeveloper = GameApp::DevelopMode() && MireoLogic::Instance;
    SetActive(m_testBtn, isDeveloper);
    SetActive(m_stageColor, isDeveloper);
    if (!isDeveloper)
        return;

    std::string shown, logged;
    for (int number = 1; const RunningStage& part : MireoLogic::Instance->RunningData().GetStageData()) {
        const char* const gap = number > 1 ? " " : "";
        shown += Format("{0}part{1}:{2}", gap, number, part.GetColorCount());
        // The number advances only here, after both texts have used it. Two parts with 5 and 7
        // colours are shown as part1:5 part2:7.
        logged += Format("{0}part{1}颜色数:{2}", gap, number++, part.GetColorCount());
    }
    m_stageColor->GetNode().Get<Label>()->SetText(shown);
    GameDebug::Log("UIGameTop", logged);
}

void UIGameTop::HighlightBlock(bool highlight)
{
    m_piles->Get<Canvas>()->SetEnabled(highlight);
    m_flyBlockBoard->Get<Canvas>()->SetEnabled(highlight);
}

void UIGameTop::SetSettingBoard(bool active)
{
    // A call during the animation is dropped, not queued, and so is one that asks for the present
    // state.
    if (m_lockSetting || m_settingBoard->IsActive() == active)
        return;
    m_lockSetting = true;
    SetActive(m_maskBtn, active);
    (active ? AgileManager::Mode2("ShowSetting", m_settingBoard) : AgileManager::Mode2("HideSetting", m_settingBoard))
        ->OnAllComplete({*this,
                         [this, active] {
                             // The board stays active until the hiding animation has ended, so
                             // IsActive still says open during it. The lock covers that time.
                             m_lockSetting = false;
                             if (!active)
                                 m_settingBoard->SetActive(false);
                         }})
        .Play();
}

// ---- Boosters

void UIGameTop::RefreshBooster()
{
    for (const auto& booster : m_booster)
        booster->Refresh();
}

void UIGameTop::RefreshUndoBtn(bool usable)
{
    m_booster.front()->Setusable(usable);
}

// A booster that was bought and can't be used now stays in stock.
void UIGameTop::OnClickBooster(BoosterObj& booster)
{
    // Checked before the stock, so that nobody pays for a booster that is greyed out.
    if (!booster.Isusable)
        return booster.ExplainWhyNot();

    GameUserItemManager& stock = *GameUserItemManager::Instance;
    const GameItem item = booster.currentGameItem;
    // An empty stock first buys one, which then takes the same way as a stocked one: 0 becomes 1,
    // and 0 again if the logic accepts the use. When the diamonds don't suffice, the shop opens
    // and nothing is added.
    if (booster.Stock() < 1) {
        if (!LocalUser::Current()->UseDiamond(booster.Price(), std::string(EnumName(item))))
            return TileShop::Open(false);
        stock.AddItem(item, 1, 0, "InGame");
    }
    if (MireoLogic::Instance->OnUseBoosters(item))
        stock.UseItem(item, 1, "UseInGame");
    RefreshBooster();
}

// ---- The eighth slot

void UIGameTop::RefreshAdsGrid(bool animated)
{
    const MireoLogic& logic = *MireoLogic::Instance;
    const bool isOpen = logic.MaxCollectCount() == TileTray::SlotsWithExtra;
    // The button needs a closed slot, the feature enabled and an advert left. With the feature
    // enabled but no advert left, the slot still shows, without its button.
    const bool isOffered = !isOpen && logic.EnableAdsCell() && logic.PlayAdsCount() > 0;
    collectBoard->ShowExtraSlot(isOpen || logic.EnableAdsCell(), animated);
    m_adsGridFrame->SetActive(isOpen);
    SetActive(m_buttonAdsGrid, isOffered);
    m_effectAdsGrid->SetActive(false);
    if (isOffered)
        ServicesHub::Instance->TrackLogicPoint(MireoLogic::AdsPoint);
}

void UIGameTop::UnlockAdsGrid(Completion onComplete)
{
    RefreshAdsGrid(true);
    AgileManager::Mode2("AdsGrid_Show", m_adsGridRoot)->EnableRepeat().OnAllComplete(std::move(onComplete)).Play();
}

// The logic must have raised its MaxCollectCount before this, because RefreshAdsGrid decides by it
// whether the slot is drawn as open.
void UIGameTop::OpenAdsGrid(bool wasOffered)
{
    const auto celebrate = [this] {
        m_effectAdsGrid->SetActive(true);
        m_tray->Get<ClipPlayer>()->Play("Ani_CollectBoard_Add");
    };
    // A slot that was not offered has yet to appear, so the celebration waits for that animation.
    // An offered one is on the screen already and celebrates at once.
    if (!wasOffered)
        return UnlockAdsGrid({*this, celebrate});
    // Must come before celebrate, since the refresh switches the effect off.
    RefreshAdsGrid(true);
    celebrate();
}

} // namespace fernhill
