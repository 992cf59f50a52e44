/*
 * Shows, hides and fills the side buttons of the orders row and plays the flights to and from the
 * gift button. Each refresh reads the state afresh from the managers; only buildBtnShowed and
 * rewardBtnShowed are remembered, for other parts of the panel to ask. RefreshActiveButtons runs
 * through the buttons and then requests a sort, in which the row makes room for them. The gift
 * button has its own path, because its place must be settled before an item flies there.
 */
#include "game/board_ui/orders/UIMergeTop.h"

#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/rewards/EnergyBoosterManager.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board_ui/BlockTip.h"
#include "game/board_ui/orders/OrdersPanelEntry.h"
#include "game/board_ui/windows/UIChangeSkin.h"
#include "game/core/app/hubs/TownHub.h"
#include "game/core/attention/ShopPopManager.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/SkinManager.h"
#include "game/core/tables/ShopTables.h"
#include "game/core/tables/SkinConfig.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/widgets/NamePlate.h"

namespace fernhill {

namespace {

// The jigsaw is suggested to a player who is low on energy and has enough pieces.
constexpr int JigsawMaxEnergy = 19, JigsawMinPieces = 11;

// In the cloth's colour, where the row goes on.
const NameFamily Fades{NameFamily::Picture, "{0}_Fade",
                       [] { return NameFamily::Of(SkinConfig::Instance->skins, &SkinConfig::MergeSkinConfig::topBg); }};

const BoardScreenHub& Features()
{
    return *BoardScreenHub::Instance;
}

// Hides the board. False when it can't be hidden now, such as during its show animation.
bool LeaveBoard()
{
    MergeLogic::Instance->HideMergeArea(true);
    // The board's own state gives the answer, since the request to hide may have had no effect.
    return !MergeLogic::Instance->IsPlaying();
}

} // namespace

void UIMergeTop::BindButtons()
{
    buildBtn->OnClick([] {
        if (LeaveBoard())
            TownHub::Instance->OpenFirstMission();
    });
    puzzleBtn->OnClick([] {
        // The offer is checked before the board is hidden. If the jigsaw has ended since the
        // button was last refreshed, the click does nothing and the player stays on the board.
        if (Features().GetJigsaw() && LeaveBoard())
            Features().OpenJigsaw();
    });
    littleBtn->OnClick([] {
        if (Features().GetLittleGame() && LeaveBoard())
            Features().EnterLittleGame();
    });
    giftBtn->OnClick([this] { AddRewardToArea(); });

    m_buttonEnergyBooster->OnClick([] { Features().OpenEnergyBooster(); });
    buttonSkin->OnClick([] { Windows().Pop<UIChangeSkin>(); });
    buttonAdsCard->OnClick([] { Features().OpenAdsCard(); });
    buttonGift->OnClick([] {
        GlobalVars::PurchaseSource = "PlayMerge";
        ShopPopManager::Instance->ShowNext();
    });
    // Hidden until a refresh finds a reason to show them. RefreshGiftBtn also relies on this to
    // notice that its button has just come.
    for (const Ref<Button>& button : std::initializer_list<Ref<Button>>{buildBtn, giftBtn, puzzleBtn, littleBtn})
        SetActive(button, false);
}

void UIMergeTop::RefreshItems()
{
    RefreshActiveButtons();
    RefreshGiftBtn(false);
}

void UIMergeTop::RefreshActiveButtons()
{
    for (const Entry& entry : m_entries)
        entry.widget->RefreshButton();
    // The opening level itself is enough.
    SetActive(buttonGift, LocalUser::Current()->MergeLevel() >= StartGiftSettingData::Instance->openLevel);
    SetActive(buttonAdsCard, Features().IsAdsCardOffered());
    RefreshLittleButton();
    // Must come before RefreshPuzzleButton, which reads the buildBtnShowed that is set here.
    RefreshBuildButton();
    RefreshPuzzleButton();
    // Only sets a flag, so several messages in one frame lead to a single sort.
    TrySortItem();
}

void UIMergeTop::RefreshLittleButton()
{
    const std::optional<BoardScreenHub::LittleGame> game = Features().GetLittleGame();
    SetActive(littleBtn, game.has_value());
    // The button is hidden already, and there is nothing to fill it with.
    if (!game)
        return;
    SetSprite(m_imageLittleGameIcon, game->icon);
    ShowTimeLeft(*m_textLittleGameTime, game->countdown);
    SetSprite(m_imageLittleHeart, game->energyIcon);
    littleHeart->SetText(ToText(game->energy));
    m_tfRedLittle->SetActive(game->waitingItems > 0);
    m_textLittleGameItemNum->SetText(ToText(game->waitingItems));
}

void UIMergeTop::RefreshBuildButton()
{
    const int missions = TownHub::Instance->CanDoMissionCount();
    // Compared before buildBtnShowed is overwritten, so the sound marks only the step from none to
    // some: going from 0 to 2 missions plays it, from 2 to 3 doesn't.
    if (missions > 0 && !buildBtnShowed)
        GameAudioManager::PlaySound("sound_buildtip");
    buildBtnShowed = missions > 0;
    SetActive(buildBtn, buildBtnShowed);
    buildCount->SetText(ToText(missions));
}

void UIMergeTop::RefreshPuzzleButton()
{
    const std::optional<BoardScreenHub::Jigsaw> jigsaw = Features().GetJigsaw();
    // "Build" takes precedence over the suggestion. Both limits are inclusive: a heart count of 19
    // with 11 pieces is enough, while 20 hearts or 10 pieces are not. The test of jigsaw must stay
    // ahead of the reads through it.
    const bool isSuggested = !buildBtnShowed && jigsaw && jigsaw->needShowTip && jigsaw->pieces >= JigsawMinPieces &&
                             HeartManager::Instance->HeartCount() <= JigsawMaxEnergy;
    SetActive(puzzleBtn, isSuggested);
    // Without a suggestion there may be no jigsaw to read the pieces from.
    if (isSuggested)
        puzzleCount->SetText(ToText(jigsaw->pieces));
}

void UIMergeTop::RefreshEnergyBooster()
{
    // Whether the button shows and which picture it has are separate questions: an active feature
    // can have its booster switched off.
    SetActive(m_buttonEnergyBooster, EnergyBoosterManager::IsActive());
    SetSprite(m_imageEnergyBooster,
              EnergyBoosterManager::Instance->IsBoosterOpen() ? "btn_booster_on" : "btn_booster_off");
}

void UIMergeTop::RefreshSkin()
{
    // Without a SkinManager the button is hidden and the fade stays as it is.
    SetActive(buttonSkin, SkinManager::Instance && SkinManager::IsMergeSkinActive());
    if (SkinManager::Instance)
        m_row.SetFade(Fades(SkinManager::Instance->GetMergeSkinIcon(SkinManager::Instance->GetCurSkinId())));
}

// ---- The gift area

void UIMergeTop::RefreshGiftBtn(bool hideImg)
{
    const std::vector<MergeLogic::RewardItem>& gifts = MergeLogic::Instance->GetRewardItems();
    rewardBtnShowed = !gifts.empty();
    // Asked before ShowEntry, which activates the button and so would hide the change.
    const bool comes = rewardBtnShowed && !giftBtn->GetNode().IsActive();
    // Requests a sort only if the button really comes or goes.
    ShowEntry(giftBtn->GetNode(), rewardBtnShowed);
    if (comes && Activite())
        ArrangeRow(); // at once, since the gift flies there
    if (gifts.empty()) {
        SetActive(giftImg, false);
        return;
    }
    SetSprite(giftImg, MergeDataManager::Instance->GetItemIcon(gifts.front().mergeId));
    // hideImg leaves the button without its picture while the first gift is still on its way to
    // it.
    SetActive(giftImg, !hideImg);
    // The cards behind hint at the number: one gift shows none, two show the first card and the
    // badge, three or more show both cards.
    m_backCard1->SetActive(gifts.size() > 1);
    m_backCard2->SetActive(gifts.size() > 2);
    m_giftBadge->SetActive(gifts.size() > 1);
    m_giftCount->SetText(ToText(gifts.size()));
}

void UIMergeTop::AddRewardToArea()
{
    if (MergeLogic::Instance->GetRewardItems().empty())
        return;
    // The board takes no gift when it has no room. The gift then stays in the list, and the tip
    // appears at the button.
    if (!MergeLogic::Instance->AddRewardToArea())
        return ShowBoardIsFull(giftBtn->GetNode());
    // Reached only when a gift has gone to the board, so a tap on a full board doesn't complete
    // the lesson.
    AllowNextClick();
    TutorialGate::Current().OnDone(Skill::TakeGift);
}

void UIMergeTop::OnAddRewardToMergeArea(const std::string& spriteName, Vec3 toPos, Completion flyCallBack)
{
    // The picture is hidden while its copy flies. The refresh at the end shows the next gift or,
    // after the last one, hides the button.
    SetActive(giftImg, false);
    AgileManager::Mode1("TreasureBoxFly")
        ->Image(spriteName)
        .MoveFromTo(giftImg->GetNode().WorldPosition(), toPos)
        .OpenStartTrigger()
        .SetTriggers("ItemFly_Icon", giftBtn->GetNode())
        .OnSubItemComplete(Callback<int>(this, [](int) { GameVibrationManager::Haptic(); }))
        .OnAllComplete({this,
                        [this, done = std::move(flyCallBack)]() mutable {
                            RefreshGiftBtn(false);
                            done();
                        }})
        .Play();
}

void UIMergeTop::OnAddReward(const std::string& spriteName, Vec3 fromPos, Completion callBack)
{
    // Brings the button, with its picture hidden, and arranges the row at once if the panel is
    // shown, so that GetGiftBtnPos below gives the place where the button will stand. The gift
    // must be in the board's list by now, or the button would stay hidden.
    if (!giftBtn->GetNode().IsActive())
        RefreshGiftBtn(true);
    // Must follow RefreshGiftBtn, which sets it to true. The refresh after the flight sets it
    // again from the list.
    rewardBtnShowed = false;
    AgileManager::Mode1("ItemFly")
        ->Image(spriteName)
        .MoveFromTo(fromPos, GetGiftBtnPos())
        .OpenEndTrigger()
        .SetTriggers("ItemFly_Icon", giftImg->GetNode())
        .OnAllComplete({this,
                        [this, done = std::move(callBack)]() mutable {
                            RefreshGiftBtn(false);
                            done();
                        }})
        .Play();
}

} // namespace fernhill
