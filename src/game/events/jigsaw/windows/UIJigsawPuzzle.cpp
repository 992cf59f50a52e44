/*
 * Opens and closes the jigsaw window and switches between its board and its two galleries.
 * OnPreShow subscribes to touches, sets the manager's isPlaying and calls ReloadPuzzle, which
 * draws the current puzzle and goes through SwitchPage to Refresh; a gallery page goes to
 * RefreshAtlas instead. OnPreHide undoes what the opening did. Progress and hint counts are not
 * kept here but read from the manager at each refresh.
 */
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"

#include "framework/states/StateUI.h"
#include "game/core/device/MergeAudioController.h"
#include "game/core/device/TouchEventManager.h"
#include "game/core/states/MapState.h"
#include "game/core/text/Localization.h"
#include "game/events/jigsaw/windows/SideWindows.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/map/HudManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

using PuzzleState = JigsawPuzzleManager::PuzzleState;

Ref<UIJigsawPuzzle> UIJigsawPuzzle::Shown()
{
    return Windows().IsActive<UIJigsawPuzzle>() ? Windows().Get<UIJigsawPuzzle>() : nullptr;
}

void UIJigsawPuzzle::OnCreate()
{
    m_buttonClose->OnClick([this] { OnBackKey(); });
    m_buttonHelp->OnClick([] { Windows().Pop<UIPuzzleHelp>(); });
    m_buttonPuzzle->OnClick([this] { SwitchPage(PageType::Puzzle); });
    m_buttonAtlas->OnClick([this] { SwitchPage(PageType::Atlas); });
    m_buttonPetAtlas->OnClick([this] { SwitchPage(PageType::PetAtlas); });
    m_buttonCreate->OnClick([this] { OnClickCreate(1); });
    m_buttonCreate_1->OnClick([this] { OnClickCreate(10); });
    m_buttonTip->OnClick([this] { OnClickTip(); });
    m_buttonReward->OnClick([this] { ShowRewardTip(); });
    m_buttonMask->OnClick([this] { HideStoryView(); });
    m_buttonStory->OnClick([this] { OnClickStory(); });
    // Made once, in slot order from 0, so an index in m_blockGrids is the tray slot of the rules.
    for (const Child<Node>& slot : m_slots)
        m_blockGrids.push_back(std::make_unique<UIBlockGrid>(slot.Get()));
}

void UIJigsawPuzzle::OnPreShow()
{
    GameAudioManager::PlaySound(MergeAudioController::DefaultOpenSound);
    m_textTitle->SetText(Format(Localization::Get("UI_JigsawPuzzle_Title"), Localization::Get("MainRole_Simple")));
    TouchEventManager& touch = *TouchEventManager::Instance;
    m_touches.push_back(touch.OnTouchBegin.Subscribe({this, &UIJigsawPuzzle::OnTouchBegin}));
    m_touches.push_back(touch.OnTouchMove.Subscribe({this, &UIJigsawPuzzle::OnTouchMove}));
    m_touches.push_back(touch.OnTouchEnd.Subscribe({this, &UIJigsawPuzzle::OnTouchEnd}));
    // A dragged piece and the enlarged story picture are placed by the old layout, so both go back
    // before the size changes.
    m_touches.push_back(ScreenAdaption::Instance->BeforeResize.Subscribe({this, [this] {
                                                                              ResetSelectBlock();
                                                                              PutStoryBack();
                                                                          }}));
    JigsawPuzzleManager::Instance->isPlaying = true;
    Windows().Get<UIResPanel>()->RefreshPuzzleBlock();
    ReloadPuzzle();
    HudManager::Instance->Hide();
}

// The town needn't be drawn behind it.
void UIJigsawPuzzle::OnShowOver()
{
    MapState::HideMapView();
}

void UIJigsawPuzzle::OnPreHide()
{
    MapState::ShowMapView();
    ResetSelectBlock();
    // The subscriptions end with their handles; left alive, they would send touches to a hidden
    // window.
    m_touches.clear();
    JigsawPuzzleManager::Instance->isPlaying = false;
    Windows().Get<UIResPanel>()->RefreshPuzzleBlock();
    HudManager::Instance->Show();
}

bool UIJigsawPuzzle::TakesBackKey() const
{
    // While a pop lies over this window, the back key is left to it.
    return !Windows().CurrentPop();
}

void UIJigsawPuzzle::OnBackKey()
{
    // An enlarged picture is put away first; only without one does the window close.
    if (m_selectPuzzle)
        HideStoryView();
    else
        Windows().Hide(Ref(this));
}

// ---- Pages

void UIJigsawPuzzle::ReloadPuzzle()
{
    PutStoryBack();
    ResetSelectBlock();
    const int puzzleId = JigsawPuzzleManager::Instance->GetCurrentPuzzleId();
    const auto* const config = JigsawPuzzleManager::GetPuzzleConfig(puzzleId);
    m_textPuzzleName->SetText(config ? Localization::Get(config->name) : "");
    m_board.Show(puzzleId);
    // Read after Show, because the cell size depends on the puzzle that the board now holds.
    m_imageGridTip->Rect()->SetSize(m_board.CellSize());
    RefreshGridTip(-1);
    RefreshBlockListView();
    // SwitchPage returns at once for the page that is already open; None makes it go through, so
    // Refresh runs even when the Puzzle page was open before.
    m_pageType = PageType::None;
    SwitchPage(PageType::Puzzle);
}

void UIJigsawPuzzle::SwitchPage(PageType type)
{
    if (m_pageType == type)
        return;
    m_pageType = type;
    const bool isPuzzle = type == PageType::Puzzle;
    // The open page shows its tab instead of its button: on Atlas, m_buttonAtlas is hidden and the
    // other two can be tapped.
    SetActive(m_buttonPuzzle, !isPuzzle);
    SetActive(m_buttonAtlas, type != PageType::Atlas);
    SetActive(m_buttonPetAtlas, type != PageType::PetAtlas);
    m_tabPuzzle->SetActive(isPuzzle);
    m_tabAtlas->SetActive(type == PageType::Atlas);
    m_tabPetAtlas->SetActive(type == PageType::PetAtlas);
    m_board.m_root->SetActive(isPuzzle);
    m_panelAtlas->SetActive(!isPuzzle);
    isPuzzle ? Refresh() : RefreshAtlas();
}

void UIJigsawPuzzle::Refresh()
{
    const JigsawPuzzleManager& rules = *JigsawPuzzleManager::Instance;
    // The board's puzzle, not the manager's current one: once the last piece is placed, the rules
    // have begun the next puzzle while the board can still show the finished one.
    const int puzzleId = m_board.PuzzleId();
    const bool isFinished = rules.GetPuzzleState(puzzleId) == PuzzleState::Finished;
    for (const Ref<Button>& button :
         std::initializer_list<Ref<Button>>{m_buttonTip, m_buttonReward, m_buttonCreate, m_buttonCreate_1})
        SetActive(button, !isFinished);
    m_panelBlocks->SetActive(!isFinished);
    m_imageRewardOpen->SetActive(isFinished);
    m_imageProgress->SetFillAmount(isFinished ? 1 : rules.GetProgress(puzzleId));
    m_textProgress->SetText(isFinished ? "100%" : rules.GetProgressStr(puzzleId));
    RefreshHelp();
}

void UIJigsawPuzzle::RefreshHelp()
{
    const int hints = JigsawPuzzleManager::Instance->GetHelpCount();
    m_panelHelp->SetActive(hints > 0);
    m_textHelp->SetText(ToText(hints));
}

void UIJigsawPuzzle::ShowRewardTip()
{
    const auto* const config = JigsawPuzzleManager::GetPuzzleConfig(m_board.PuzzleId());
    if (!config || config->rewards.empty())
        return;
    m_panelBoxTip->SetActive(true);
    // Goes over the items, not the rewards, so that spare items are hidden: with two rewards,
    // items 0 and 1 are filled and 2 to 4 are hidden.
    for (size_t i = 0; i < m_rewardItems.size(); ++i) {
        if (i < config->rewards.size())
            m_rewardItems[i]->Refresh(config->rewards[i]);
        else
            m_rewardItems[i]->SetActive(false);
    }
}

} // namespace fernhill
