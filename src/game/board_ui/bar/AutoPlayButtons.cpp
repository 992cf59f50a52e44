/*
 * Binds the debug buttons: two flip a flag in DebugSwitch, the third asks the board for one merge.
 * The labels are written from the same flags, so they have to be refreshed after each change.
 */
#include "game/board_ui/bar/AutoPlayButtons.h"

#include "game/board/play/MergeBoard.h"
#include "game/core/debug/DebugSwitch.h"

namespace fernhill {

void AutoPlayButtons::Show(Ref<MergeBoard> board)
{
    // Makes a listener for either flag; the member pointer says which one it flips.
    const auto toggle = [this](bool DebugSwitch::* which) {
        return [this, which] {
            DebugSwitch::Instance.operator->()->*which ^= true;
            RefreshLabels();
        };
    };
    m_btAuto->SetListener(toggle(&DebugSwitch::AutoMergeOpen));
    m_btAutoProduct->SetListener(toggle(&DebugSwitch::AutoProduct));
    m_btAuto2->SetListener({board, [board] { board->DoMergeOne(); }});
    m_root->SetActive(GameApp::DevelopMode());
    RefreshLabels();
}

void AutoPlayButtons::Hide()
{
    // The flags live outside this panel, so hiding the buttons alone would leave auto-play
    // running.
    DebugSwitch::Instance->AutoMergeOpen = DebugSwitch::Instance->AutoProduct = false;
    m_root->SetActive(false);
}

void AutoPlayButtons::RefreshLabels()
{
    m_textAuto->SetText(DebugSwitch::Instance->AutoMergeOpen ? "Stop merging" : "Merge all");
    m_textAutoProduct->SetText(DebugSwitch::Instance->AutoProduct ? "Stop producing" : "Produce");
}

} // namespace fernhill
