#include "game/little_games/board/LittleMergeView.h"

#include "game/board/items/MergeDataManager.h"
#include "game/board_ui/view/Queued.h"
#include "game/core/attention/FingerManager.h"
#include "game/core/util/GameRandom.h"
#include "game/core/util/Util.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/board/UIMergeItemBarLittleGame.h"
#include "game/little_games/rotation/LittleGameCtrl.h"
#include "game/little_games/rotation/LittleGameScreens.h"

namespace fernhill {

namespace {

constexpr float QuarterMiddle = (MergeBoard::BLOCKWIDTH + MergeBoard::BLOCK_SPACE) / 4; // from the place's middle
constexpr int CatchBow = 100; // board units that a catch may rise higher than its start, and further to a side

// Which of the templates 0 to 19 lies in a quarter of an empty place, by the cells beside it: to the left or right of
// the quarter, above or below it, and at its corner.
struct PieceChoice {
    std::array<int, 2> both; // by the place's colour on a chequered floor
    int side, row, corner;
};
constexpr PieceChoice UpperLeft{{12, 16}, 4, 8, 6}, LowerLeft{{15, 19}, 5, 1, 3}, UpperRight{{13, 17}, 10, 7, 9},
    LowerRight{{14, 18}, 11, 2, 0};

} // namespace

LittleMergeView::LittleMergeView(LittleMergeLogic& board)
    : BoardView(board, {.area = board.GameCtrl.Theme().GetAreaName(), .tile = "MergeBlock_LittleGame"}), m_logic(board)
{
}

UIMergeItemBarLittleGame& LittleMergeView::Bar() const
{
    UIMergeItemBarLittleGame& bar = *Windows().Get<UIMergeItemBarLittleGame>();
    bar.SetBoard(m_logic);
    return bar;
}

// ---- The board's look

void LittleMergeView::OnInit()
{
    BoardView::OnInit();
    for (size_t i = 0; i < m_angle4DirInstances.size(); ++i) {
        const std::string name = "subgamebg_1_" + ToText(i + 1);
        m_angle4DirInstances[i] = {Area()->FindDeep(name), Area()->FindDeep(name + "_End")};
    }
    Area()->FindDeep("Bg")->SetPosition(-GetAreaPosition());

    m_generateBoard = FindComponent<ClipPlayer>(Area(), "GenerateBoard");
    if (!m_generateBoard)
        return;
    m_generatePoint = Area()->FindDeep("GeneratePoint");
    m_generateItem = FindComponent<SpriteRenderer>(Area(), "GenerateItem");
    SetActive(m_generateItem, false);
}

void LittleMergeView::OnInitGame()
{
    BoardView::OnInitGame();
    ProcessAngles4Dir();
}

void LittleMergeView::OnClearView()
{
    BoardView::OnClearView();
    for (const Ref<Node>& piece : std::exchange(m_gridAngles, {})) {
        if (piece)
            piece->Destroy();
    }
}

std::string LittleMergeView::GetFloorSprite(Position cell) const
{
    return m_logic.GameCtrl.Theme().GetGridBgIcon((cell.x + cell.y) % 2 == 0);
}

Vec3 LittleMergeView::GetAreaPosition() const
{
    return m_logic.GameCtrl.Theme().GetAreaOffset();
}

void LittleMergeView::ProcessAngles4Dir()
{
    for (int x = -1; x <= Position::BlockCountX; ++x) {
        for (int y = -1; y <= Position::BlockCountY; ++y) {
            if (m_logic.HasGridDatas({x, y}))
                continue;
            for (const int right : {-1, 1}) {
                for (const int down : {-1, 1})
                    PlaceQuarter({x, y}, right, down);
            }
        }
    }
}

void LittleMergeView::PlaceQuarter(Position place, int right, int down)
{
    const bool hasSide = m_logic.HasGridDatas({place.x + right, place.y}),
               hasRow = m_logic.HasGridDatas({place.x, place.y + down});
    const bool hasCorner = m_logic.HasGridDatas({place.x + right, place.y + down});
    const PieceChoice& choice = right < 0 ? (down < 0 ? UpperLeft : LowerLeft) : (down < 0 ? UpperRight : LowerRight);
    const int piece = hasSide && hasRow ? choice.both[size_t(place.x + place.y) % 2]
                      : hasSide         ? choice.side
                      : hasRow          ? choice.row
                      : hasCorner       ? choice.corner
                                        : -1;
    if (piece < 0)
        return;

    const RimPiece& pieces = m_angle4DirInstances[size_t(piece)];
    Node& copy = (pieces.end && !hasCorner ? pieces.end : pieces.straight)->Copy(GridPanel());
    copy.SetScale(MergeBoard::BLOCK_SCALE);
    copy.SetPosition(MergeBoard::GetPos(place) + Vec3(right * QuarterMiddle, -down * QuarterMiddle));
    copy.SetActive(true);
    m_gridAngles.push_back(copy);
}

// ---- Coming and going

void LittleMergeView::ShowView(Completion onShown)
{
    LittleGameScreens::Current().ShowLittleGameMenu();
    ShowArea(std::move(onShown));
    PlayGenerate({}, {});
}

void LittleMergeView::HideView(bool showHud, Completion onHidden)
{
    HideArea(showHud, std::move(onHidden));
    LittleGameScreens::Current().HideLittleGameMenu();
}

void LittleMergeView::HideHelp()
{
    if (FingerManager::Instance)
        FingerManager::Instance->HideAllFinger();
}

void LittleMergeView::OnSelect(Position cell, bool hideFrame)
{
    Bar().SetSelectPos(cell, hideFrame);
}

// ---- What comes and goes

void LittleMergeView::AddItemToMergeArea(int mergeId, Position toPos, Completion onLanded)
{
    if (!m_logic.IsPlaying())
        return RefreshItem(toPos);
    LittleGameScreens::Current().OnAddRewardToMergeArea(MergeDataManager::Instance->GetItemIcon(mergeId),
                                                        GetGridPos(toPos), AwaitArrival(toPos, std::move(onLanded)));
}

void LittleMergeView::PlayUnlockGrid(Position cell)
{
    const MergeBoard::Item* const item = m_logic.GetMergeItem(cell);
    const LittleGameTheme& theme = m_logic.GameCtrl.Theme();
    const int lastLock = item ? item->lockLevel + 1 : 0; // locks open step by step
    if (const std::string effect = theme.GetUnlockGridEffect(lastLock); !effect.empty())
        PlayEffect(effect, cell, Vec3::All(1), 0);
    if (const std::string sound = theme.GetUnlockGridSound(lastLock); !sound.empty())
        Util::PlaySound(sound);
    RefreshItem(cell);
}

// ---- Collect games

// An empty clip: it idles.
void LittleMergeView::PlayGenerate(std::string_view clip, Completion onOver)
{
    if (!m_generateBoard)
        return;
    const std::string idle = m_logic.GameCtrl.Theme().GetCollectIdleAnim();
    m_generateBoard->Stop();
    if (clip.empty())
        return m_generateBoard->Play(idle);
    m_generateBoard->Play(clip, {this, [this, done = std::move(onOver)]() mutable {
                                     done();
                                     PlayGenerate({}, {});
                                 }});
}

// The item comes out of the scene and falls onto its cell.
void LittleMergeView::RefreshCollectItem(Position containerPos, Position producePos, Completion onFlyComplete)
{
    constexpr float ClipLead = 0.1f;
    const MergeBoard::Item* const item = m_logic.GetMergeItem(producePos);
    if (!m_generateBoard || !item)
        return BoardView::RefreshCollectItem(containerPos, producePos, std::move(onFlyComplete));
    ClickProducer(containerPos);
    Util::PlaySound("sound_create");
    PlayGenerate(m_logic.GameCtrl.Theme().GetCollectItemAnim(), {});

    const Vec3 from = m_generatePoint->WorldPosition(), to = GetGridPos(producePos);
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
    Util::PlaySound("sound_create");
    if (!m_generateBoard)
        return;
    m_generateItem->SetSprite(MergeDataManager::Instance->GetItemIcon(mergeId));
    SetActive(m_generateItem, true);
    PlayGenerate(m_logic.GameCtrl.Theme().GetCollectTargetAnim(),
                 {this, [this, lock = m_logic.HoldTouch(), done = Queued(std::move(onShown))]() mutable {
                      lock.Open();
                      SetActive(m_generateItem, false);
                      done();
                  }});
}

} // namespace fernhill
