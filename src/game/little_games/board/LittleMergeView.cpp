/*
 * Shows a little game's board inside the scene of its theme and adds the clips of collect games to
 * the shared BoardView. OnInit has to come first, as it finds the floor, the scene and the
 * optional nodes that the other methods use. The view reads items from LittleMergeLogic at the
 * moment it draws them, so the board must be changed before the view is told. In collect games
 * PlayGenerate runs one clip at a time and returns to the idle animation afterwards.
 */
#include "game/little_games/board/LittleMergeView.h"

#include "framework/platform/GameAudioManager.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/view/Queued.h"
#include "game/core/attention/FingerManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/util/GameRandom.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/board/UIMergeItemBarLittleGame.h"
#include "game/little_games/game/LittleGameCtrl.h"
#include "game/little_games/game/LittleGameScreens.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

constexpr int CatchBow = 100; // board units that a catch may rise higher than its start, and further to a side

} // namespace

LittleMergeView::LittleMergeView(LittleMergeLogic& board)
    : BoardView(board, {.area = board.GameCtrl.Theme().GetAreaName(), .tile = "MergeBlock_LittleGame"}), m_logic(board)
{
}

UIMergeItemBarLittleGame& LittleMergeView::Bar() const
{
    UIMergeItemBarLittleGame& bar = *Windows().Get<UIMergeItemBarLittleGame>();
    // Set on each access, so no caller here can reach a bar that lacks its board.
    bar.SetBoard(m_logic);
    return bar;
}

// ---- The board's look

void LittleMergeView::OnInit()
{
    // The base class goes first, because all that follows needs Area().
    BoardView::OnInit();
    m_floor.emplace(m_logic, *Area(), GetAreaPosition());
    m_scene = Area()->FindDeep("Bg");
    PlaceScene();

    m_generateBoard = FindComponent<ClipPlayer>(Area(), "GenerateBoard");
    // A null m_generateBoard is how the other methods recognise a game without a collect scene.
    // The point and the item below are not looked up then and must not be used.
    if (!m_generateBoard)
        return;
    m_generatePoint = Area()->FindDeep("GeneratePoint");
    m_generateItem = FindComponent<SpriteRenderer>(Area(), "GenerateItem");
    SetActive(m_generateItem, false);
}

Vec3 LittleMergeView::GetAreaPosition() const
{
    return m_logic.GameCtrl.Theme().GetAreaOffset();
}

Box LittleMergeView::Cells() const
{
    // The limits start reversed, so the first cell with grid data sets all four sides. Each cell
    // reaches half a block around its middle, so a single cell gives a box of just one block. At
    // least one such cell is needed, or the infinities remain.
    float left = HUGE_VALF, bottom = HUGE_VALF, right = -HUGE_VALF, top = -HUGE_VALF;
    for (const Position cell : BoardCells) {
        if (!m_logic.HasGridDatas(cell))
            continue;
        const Vec3 middle = MergeBoard::GetPos(cell);
        left = std::min(left, middle.x - MergeBoard::BLOCKWIDTHHALF);
        right = std::max(right, middle.x + MergeBoard::BLOCKWIDTHHALF);
        bottom = std::min(bottom, middle.y - MergeBoard::BLOCKHEIGHTHALF);
        top = std::max(top, middle.y + MergeBoard::BLOCKHEIGHTHALF);
    }
    return {left, bottom, right - left, top - bottom};
}

Vec3 LittleMergeView::GetAreaMaskOffset() const
{
    // With a tray column the mask is centred on the cells' box; without one it stays at the area's
    // own position.
    return GetAreaPosition() + (TrayColumn() > 0 ? Vec3(Cells().Center()) : Vec3());
}

void LittleMergeView::AimCameras() const
{
    constexpr Vec2 Rim{63, 63};
    const Box cells = Cells();
    // Rim is added to the whole size, so it widens the box by 63 in total and not on each side.
    AimAtTray(GetAreaPosition() + Vec3(cells.Center()), cells.Size() + Rim);
    // Has to follow the aiming, since on a wide screen the scene is placed by the camera's
    // position and height.
    PlaceScene();
}

// In the screen's middle. On a landscape screen the bench shows the upper part of an upright one, as the menu does; the
// menu of a chain game is so high that its scene begins lower.
void LittleMergeView::PlaceScene() const
{
    if (!ScreenAdaption::Instance->IsWide()) {
        m_scene->SetScale(1);
        // The negative offset cancels the one that the area itself has.
        return m_scene->SetPosition(-GetAreaPosition());
    }
    constexpr float UprightWidth = 1080, UprightHeight = 2400, MostWidth = 1350; // as in the style "game menu"
    const float lower = m_logic.GameCtrl.Theme().GetKind() == LittleGameTheme::Kind::MergeChain ? 360 : 0;
    const Camera& camera = *GlobalVars::cameraGame;
    const WideScreen screen = WideScreen::Current();
    // With a half height of 10 and a screen height of 1000, one screen unit is 20 / 1000 = 0.02
    // board units.
    const float unit = 2 * camera.HalfHeight() / WideScreen::Height; // of the screen, in the board's
    // The bench width counts only up to 1350, so before benchScale and unit the scene grows to
    // 1350 / 1080 = 1.25 at most.
    const float scale = std::min(screen.bench.x, MostWidth) / UprightWidth * screen.benchScale * unit;
    // How far the bench's middle is from the screen's middle, negative to the left. A margin of
    // 20, a scaled bench of 600 and a screen of 1600 give 20 + (600 - 1600) / 2 = -480.
    const float bench = WideScreen::Margin + (screen.bench.x * screen.benchScale - screen.width) / 2;
    const Vec3 top = camera.GetNode().Position() + Vec3{bench * unit, camera.HalfHeight(), 0};
    m_scene->SetScale(scale);
    // The position is that of the scene's middle, so it goes down by half its height from the top
    // edge: 1200 at scale 1, or 1560 in a chain game.
    m_scene->SetPosition(top - Vec3{0, (UprightHeight / 2 + lower) * scale, 0} - GetAreaPosition());
}

// ---- Coming and going

void LittleMergeView::ShowView(Completion onShown)
{
    LittleGameScreens::Current().ShowLittleGameMenu();
    m_floor->Show();
    ShowArea(std::move(onShown));
    PlayGenerate({}, {});
}

void LittleMergeView::HideView(bool showHud, Completion onHidden)
{
    // The floor stays until the area has gone, and only then does the caller hear of it. The menu
    // below doesn't wait for that.
    HideArea(showHud, {this, [this, done = std::move(onHidden)]() mutable {
                           m_floor->Hide();
                           done();
                       }});
    LittleGameScreens::Current().HideLittleGameMenu();
}

void LittleMergeView::HideHelp()
{
    if (FingerManager::Instance)
        FingerManager::Instance->HideAllFinger();
}

void LittleMergeView::OnSelect(Position cell, bool hideFrame)
{
    Bar().Select(cell, hideFrame);
}

// ---- What comes and goes

void LittleMergeView::AddItemToMergeArea(int mergeId, Position toPos, Completion onLanded)
{
    // When the board isn't being played there is no flight, and the cell is simply redrawn.
    if (!m_logic.IsPlaying())
        return RefreshItem(toPos);
    LittleGameScreens::Current().OnAddRewardToMergeArea(MergeDataManager::Instance->GetItemIcon(mergeId),
                                                        GetGridPos(toPos), AwaitArrival(toPos, std::move(onLanded)));
}

void LittleMergeView::PlayUnlockGrid(Position cell)
{
    const MergeBoard::Item* const item = m_logic.GetMergeItem(cell);
    const LittleGameTheme& theme = m_logic.GameCtrl.Theme();
    // The lock that has just opened is one above the item's present level: lockLevel 2 asks the
    // theme for 3, lockLevel 0 for 1, and an empty cell for 0. The theme may answer with an empty
    // name, which plays nothing.
    const int lastLock = item ? item->lockLevel + 1 : 0; // locks open step by step
    if (const std::string effect = theme.GetUnlockGridEffect(lastLock); !effect.empty())
        PlayEffect(effect, cell, Vec3::All(1), 0);
    if (const std::string sound = theme.GetUnlockGridSound(lastLock); !sound.empty())
        GameAudioManager::PlaySound(sound);
    RefreshItem(cell);
}

void LittleMergeView::ShowBlockTips(std::string_view icon, Position cell, std::string_view blockAnim,
                                    std::string_view sound)
{
    constexpr double Pause = 0.5;
    // Unscaled time keeps the pause the same at any game speed. A dropped tip doesn't move the
    // last time, so a steady stream can't hold tips back for good: after one at 10.0, 10.3 is
    // dropped and 10.6 is shown.
    const double now = Frame::Current().Time().UnscaledTime();
    if (now - m_lastTipTime < Pause)
        return;
    m_lastTipTime = now;
    BoardView::ShowBlockTips(icon, cell, blockAnim, sound);
}

// ---- Collect games

// An empty name plays the idle animation.
void LittleMergeView::PlayGenerate(std::string_view clip, Completion onOver)
{
    if (!m_generateBoard)
        return;
    const std::string idle = m_logic.GameCtrl.Theme().GetCollectIdleAnim();
    m_generateBoard->Stop();
    if (clip.empty())
        return m_generateBoard->Play(idle);
    // The caller's completion runs before the test, as it may start a clip of its own, which the
    // idle animation must not replace.
    m_generateBoard->Play(clip, {this, [this, done = std::move(onOver)]() mutable {
                                     done();
                                     if (!m_generateBoard->IsPlaying()) // else the next clip cut this one short
                                         PlayGenerate({}, {});
                                 }});
}

// The item comes out of the scene and falls onto its cell.
void LittleMergeView::RefreshCollectItem(Position containerPos, Position producePos, Completion onFlyComplete)
{
    constexpr float ClipLead = 0.1f;
    const MergeBoard::Item* const item = m_logic.GetMergeItem(producePos);
    // Without a scene, or with no item on the cell, the base class's animation takes over and gets
    // the completion with it.
    if (!m_generateBoard || !item)
        return BoardView::RefreshCollectItem(containerPos, producePos, std::move(onFlyComplete));
    ClickProducer(containerPos);
    GameAudioManager::PlaySound("sound_create");
    PlayGenerate(m_logic.GameCtrl.Theme().GetCollectItemAnim(), {});

    const Vec3 from = m_generatePoint->WorldPosition(), to = GetGridPos(producePos);
    // The first leg leads up and towards the target's side, the second down to the cell. With 40
    // aside and 70 up, a target to the left gives a turning point 40 to the left of the start and
    // 70 above it.
    const float aside = float(GameRandom::Range(0, CatchBow)), up = float(GameRandom::Range(0, CatchBow));
    AgileManager::Mode1("CollectItem_Fly")
        ->Image(MergeDataManager::Instance->GetItemIcon(item->MergeId()))
        .MoveFromTo(from, from + Vec3(to.x > from.x ? aside : -aside, up))
        .ThenMoveTo(to)
        .Delay(ClipLead)
        .OnAllComplete(AwaitArrival(producePos, std::move(onFlyComplete)))
        .Play();
}

void LittleMergeView::RefreshCollectTarget(Position containerPos, int mergeId, Completion onShown)
{
    ClickProducer(containerPos);
    GameAudioManager::PlaySound("sound_create");
    if (!m_generateBoard)
        return;
    m_generateItem->SetSprite(MergeDataManager::Instance->GetItemIcon(mergeId));
    SetActive(m_generateItem, true);
    // The callback owns the touch lock from the moment it is created, so the board can't be
    // touched while the clip plays.
    PlayGenerate(m_logic.GameCtrl.Theme().GetCollectTargetAnim(),
                 {this, [this, lock = m_logic.HoldTouch(), done = Queued(std::move(onShown))]() mutable {
                      // Opened before the completion is passed on, so what follows doesn't find
                      // the board held by this clip.
                      lock.Open();
                      SetActive(m_generateItem, false);
                      done();
                  }});
}

} // namespace fernhill
