/*
 * Connects the board's interface to the rest of the program. It registers the tile label and the
 * window types, and fills two functions of BoardHub, through which other code can get a view of
 * the board or ask about a universal card without knowing the classes behind them. The orders
 * panel and the board's windows have installers of their own, called from here.
 */
#include "game/board_ui/Install.h"

#include "game/board/play/MergeLogic.h"
#include "game/board_ui/bar/UIMergeBottom.h"
#include "game/board_ui/bar/popups/Confirmations.h"
#include "game/board_ui/bar/popups/Notes.h"
#include "game/board_ui/bar/popups/UITutorial.h"
#include "game/board_ui/orders/Install.h"
#include "game/board_ui/view/MergeViewNormal.h"
#include "game/board_ui/windows/Install.h"
#include "game/core/app/hubs/BoardHub.h"
#include "game/core/app/hubs/ContentHub.h"
#include "ui/windows/UIWindowTypes.h"

namespace fernhill {

namespace {

void InstallItemBar()
{
    RegisterWindow<UIMergeBottom>();
    RegisterWindow<UISecondConfirmation>();
    RegisterWindow<UIUniversalCard>();
    RegisterWindow<UIUniversalCardTip>();
    RegisterWindow<UITutorial>();
    RegisterWindow<UIMagicHatInfo>();
    RegisterWindow<UITranslatorHelp>();
    RegisterWindow<UIUnlockContainerStore>();
    RegisterWindow<UIMaxContainer>();
    RegisterWindow<UIPinataInfo>();
    RegisterWindow<UIPinataHelp>();
    RegisterWindow<UIPinataEventOver>();
    ContentHub::Instance->bundles.push_back(
        {.names = {"ui/ui_tutorial"}, .withMap = Always(true), .autoLoadAtlas = false});

    // The question gets its cards and its callback before it is popped, so it doesn't open with
    // the data of an earlier question.
    BoardHub::Instance->AskUniversalCard.Fill([](int cardId, int targetId, Callback<> confirm) {
        const Ref<UIUniversalCard> question = Windows().Get<UIUniversalCard>();
        question->SetData(cardId, targetId, std::move(confirm));
        Windows().Pop(question);
    });
}

} // namespace

void InstallBoardUI(GameHubs& hubs)
{
    RegisterComponent<TileLabel>("TileLabel");
    // MergeLogic::Instance is read when a view is created, not during the installation.
    BoardHub::Instance->CreateView.Fill([] { return std::make_unique<MergeViewNormal>(*MergeLogic::Instance); });
    InstallItemBar();
    InstallOrdersPanel(hubs);
    InstallBoardWindows();
}

} // namespace fernhill
