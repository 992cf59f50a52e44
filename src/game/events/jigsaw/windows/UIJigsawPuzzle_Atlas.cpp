/*
 * Fills the scrolling list of puzzle pictures and shows a finished one enlarged, with its talk.
 * RefreshAtlas collects the pictures of the current page in m_currentAtlas, and the list calls
 * back to fill its rows from there. A tap goes by the puzzle's state: a story view, a tip, or a
 * switch to that puzzle. The story view rests on two shared fields: m_selectPuzzle is the enlarged
 * cell, and m_isPlayingStory is true while the view flies in or out, which keeps further taps from
 * starting a second flight.
 */
#include "framework/states/StateUI.h"
#include "game/core/text/Localization.h"
#include "game/core/text/Tip.h"
#include "game/core/util/NameFamily.h"
#include "game/events/jigsaw/windows/UIJigsawPuzzle.h"
#include "game/hud/dialogue/UILittleGameDialog.h"
#include "ui/animation/AgileManager.h"

namespace fernhill {

using PuzzleState = JigsawPuzzleManager::PuzzleState;

namespace {

constexpr int PicturesPerRow = 2;
constexpr float FadeTime = 0.3f, BackdropAlpha = 0.65f;

NameFamily::Members AllPictures()
{
    NameFamily::Members pictures;
    const JigsawPuzzleSettingData& table = *JigsawPuzzleSettingData::Instance;
    for (const auto* const configs : {&table.puzzleConfigs, &table.petPuzzleConfigs})
        std::ranges::transform(*configs, std::back_inserter(pictures), &JigsawPuzzleManager::PuzzleConfig::source);
    return pictures;
}

// A source named "cat" leads to the picture "cat_Shape".
const NameFamily Shapes{NameFamily::Picture, "{0}_Shape", &AllPictures};

} // namespace

// ---- The pictures

void UIJigsawPuzzle::UIPuzzleCell::Refresh(const JigsawPuzzleManager::PuzzleConfig& config)
{
    picture.Show(config.id);
    // A cell is used again for other pictures as the list scrolls, so lock and shape are set for
    // both states; otherwise they would stay from the previous picture.
    const bool isLocked = JigsawPuzzleManager::Instance->GetPuzzleState(config.id) == PuzzleState::Locked;
    m_imageLocked->SetActive(isLocked);
    SetSprite(m_imageShape, isLocked ? Shapes(config.source) : "");
    m_textName->SetText(Localization::Get(config.name));
}

void UIJigsawPuzzle::RefreshAtlas()
{
    m_currentAtlas.clear();
    if (m_pageType == PageType::PetAtlas) {
        m_currentAtlas = JigsawPuzzleManager::Instance->GetPetActiveConfigs();
    } else {
        // The reference matters: m_currentAtlas stores addresses, and a copy made by the loop
        // would be gone after its turn.
        for (const auto& config : JigsawPuzzleSettingData::Instance->puzzleConfigs)
            m_currentAtlas.push_back(&config);
    }
    m_textEmpty->SetActive(m_currentAtlas.empty());
    // Rounds up, so 5 pictures give (5 + 1) / 2 = 3 rows. The last row then asks for index 5 as
    // well, which OnScrollPuzzleCell hides.
    const int rows = (int(m_currentAtlas.size()) + PicturesPerRow - 1) / PicturesPerRow;
    m_puzzleListView->SetCount(rows, [this](int row, Node& cells) {
        for (int column = 0; column < PicturesPerRow; ++column)
            OnScrollPuzzleCell(*cells.Child(size_t(column)), row * PicturesPerRow + column);
    });
    m_puzzleListView->ScrollToIndex(0);
}

void UIJigsawPuzzle::OnScrollPuzzleCell(Node& node, int index)
{
    node.SetActive(index < int(m_currentAtlas.size()));
    if (!node.IsActive())
        return;
    // One wrapper is kept per list node and its click handler is attached once, when the wrapper
    // is made. The handler may hold a plain pointer, because the unique_ptr keeps the cell at the
    // same address when the map grows.
    std::unique_ptr<UIPuzzleCell>& cell = m_puzzleCells[&node];
    if (!cell) {
        cell = std::make_unique<UIPuzzleCell>(&node, m_blockInfoMap);
        cell->m_button->OnClick([this, cell = cell.get()] { OnClickAtlasPuzzle(*cell); });
    }
    cell->Refresh(*m_currentAtlas[size_t(index)]);
}

void UIJigsawPuzzle::OnClickAtlasPuzzle(UIPuzzleCell& cell)
{
    // Read at the time of the tap, since the cell may show another picture than when its handler
    // was attached.
    const int puzzleId = cell.picture.PuzzleId();
    switch (JigsawPuzzleManager::Instance->GetPuzzleState(puzzleId)) {
    case PuzzleState::Finished: return ShowStoryView(cell);
    case PuzzleState::Locked: return Tip::Show("JigsawPuzzle_LockedTips");
    case PuzzleState::Playing: JigsawPuzzleManager::Instance->SetCurrentPuzzleId(puzzleId); return ReloadPuzzle();
    }
}

// ---- A finished picture, enlarged, with its talk

void UIJigsawPuzzle::ShowStoryView(UIPuzzleCell& cell)
{
    if (m_isPlayingStory || m_selectPuzzle)
        return;
    m_isPlayingStory = true;
    m_selectPuzzle = &cell;
    // The small picture hides while its enlarged copy is on show; PutStoryBack brings it back.
    cell.picture.m_root->SetActive(false);
    m_storyImage->SetSprite(cell.picture.m_imageSource->GetSprite());
    m_storyName->SetText(cell.m_textName->Text());

    SetActive(m_buttonMask, true);
    Tween::Fade(m_buttonMask->GetNode(), BackdropAlpha, FadeTime);
    AgileManager::Mode2("UI_PuzzleView_Show", m_panelCell)
        ->MoveFromTo(cell.picture.m_root->WorldPosition(), m_transCenter->WorldPosition())
        .OnAllComplete({this, [this] { m_isPlayingStory = false; }})
        .Play();
    const bool hasTalk = !JigsawPuzzleManager::GetPuzzleConfig(cell.picture.PuzzleId())->dialogs.empty();
    SetActive(m_buttonStory, hasTalk);
    Tween::Fade(m_buttonStory->GetNode(), 1, FadeTime);
}

void UIJigsawPuzzle::HideStoryView()
{
    if (m_isPlayingStory || !m_selectPuzzle)
        return;
    // m_selectPuzzle stays set during the flight back: it gives the target position, and
    // PutStoryBack needs it to show the cell again.
    m_isPlayingStory = true;
    Tween::Fade(m_buttonMask->GetNode(), 0, FadeTime);
    Tween::Fade(m_buttonStory->GetNode(), 0, FadeTime);
    AgileManager::Mode2("UI_PuzzleView_Hide", m_panelCell)
        ->MoveFromTo(m_transCenter->WorldPosition(), m_selectPuzzle->picture.m_root->WorldPosition())
        .OnAllComplete({this, [this] { PutStoryBack(); }})
        .Play();
}

void UIJigsawPuzzle::PutStoryBack()
{
    if (UIPuzzleCell* const cell = std::exchange(m_selectPuzzle, nullptr))
        cell->picture.m_root->SetActive(true);
    SetActive(m_buttonMask, false);
    m_isPlayingStory = false;
}

void UIJigsawPuzzle::OnClickStory()
{
    if (!m_selectPuzzle)
        return;
    const auto* const config = JigsawPuzzleManager::GetPuzzleConfig(m_selectPuzzle->picture.PuzzleId());
    Windows()
        .Get<UILittleGameDialog>()
        ->SetOnComplete({this, [this] { HideStoryView(); }})
        .ShowDialog(config->dialogs, WindowMode::Pop);
}

} // namespace fernhill
