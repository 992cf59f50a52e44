#include "game/little_games/board/LittleBoardFloor.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/time/Timer.h"
#include "game/core/player/GlobalVars.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/game/LittleGameCtrl.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

constexpr char Layer[] = "LittleBoardFloor"; // seen only by the camera that draws into the texture
constexpr float UntilDrawn = 0.01f;          // seconds: the end of this frame
constexpr float AfterResize = 0.01f;         // the cameras follow the screen first
constexpr float Pitch = MergeBoard::BLOCKWIDTH + MergeBoard::BLOCK_SPACE;
constexpr float QuarterMiddle = Pitch / 4; // from the place's middle
constexpr float RimMargin = 10;            // beyond half a place
constexpr Vec2 Reach{Pitch * (Position::BlockCountX + 1) / 2 + RimMargin,
                     Pitch * (Position::BlockCountY + 1) / 2 + RimMargin}; // from the board's middle

// Which of the templates 0 to 19 lies in a quarter of an empty place, by the cells beside it: to the left or right of
// the quarter, above or below it, and at its corner.
struct PieceChoice {
    std::array<int, 2> both; // by the place's colour on a chequered floor
    int side, row, corner;
};
constexpr PieceChoice UpperLeft{{12, 16}, 4, 8, 6}, LowerLeft{{15, 19}, 5, 1, 3}, UpperRight{{13, 17}, 10, 7, 9},
    LowerRight{{14, 18}, 11, 2, 0};

Vec2 Floor(Vec2 point)
{
    return {std::floor(point.x), std::floor(point.y)};
}

} // namespace

LittleBoardFloor::LittleBoardFloor(const LittleMergeLogic& board, const Node& area, Vec3 areaPosition)
    : m_board(board), m_areaPosition(areaPosition), m_picture(area.FindPath("PlayArea/Floor")->Get<SpriteRenderer>())
{
    for (size_t i = 0; i < m_angle4DirInstances.size(); ++i) {
        const std::string name = "subgamebg_1_" + ToText(i + 1);
        m_angle4DirInstances[i] = {area.FindDeep(name), area.FindDeep(name + "_End")};
    }
    ScreenAdaption::Instance->AddListener({this, [this] {
                                               if (m_picture->GetSprite())
                                                   Timer::AddDelayFunc(AfterResize, {this, &LittleBoardFloor::Show});
                                           }});
}

LittleBoardFloor::~LittleBoardFloor()
{
    Hide();
}

void LittleBoardFloor::Show()
{
    Hide();
    m_stage = GlobalVars::mergeRoot->AddChild(Layer);
    m_stage->SetPosition(m_areaPosition);
    LayTiles();
    ProcessAngles4Dir();
    for (Node* const piece : m_stage->Children())
        SetLayer(piece, m_stage->GetWorld().LayerIndex(Layer));
    DrawIntoTexture();
    Timer::AddDelayFunc(UntilDrawn, {m_stage, [stage = m_stage] { stage->Destroy(); }});
}

void LittleBoardFloor::Hide()
{
    if (m_stage)
        m_stage->Destroy(); // its camera would draw into the window
    if (m_picture)
        m_picture->SetSprite(Sprite());
}

// ---- The single pictures

void LittleBoardFloor::LayTiles()
{
    for (const Position cell : BoardCells) {
        if (!m_board.HasGridDatas(cell))
            continue;
        Node& tile = m_stage->AddChild("Tile");
        tile.SetPosition(MergeBoard::GetPos(cell));
        tile.SetScale(MergeBoard::BLOCK_SCALE);
        tile.Add<SpriteRenderer>().SetSprite(m_board.GameCtrl.Theme().GetGridBgIcon((cell.x + cell.y) % 2 == 0));
    }
}

void LittleBoardFloor::ProcessAngles4Dir()
{
    for (int x = -1; x <= Position::BlockCountX; ++x) {
        for (int y = -1; y <= Position::BlockCountY; ++y) {
            if (m_board.HasGridDatas({x, y}))
                continue;
            for (const int right : {-1, 1}) {
                for (const int down : {-1, 1})
                    PlaceQuarter({x, y}, right, down);
            }
        }
    }
}

void LittleBoardFloor::PlaceQuarter(Position place, int right, int down)
{
    const bool hasSide = m_board.HasGridDatas({place.x + right, place.y}),
               hasRow = m_board.HasGridDatas({place.x, place.y + down});
    const bool hasCorner = m_board.HasGridDatas({place.x + right, place.y + down});
    const PieceChoice& choice = right < 0 ? (down < 0 ? UpperLeft : LowerLeft) : (down < 0 ? UpperRight : LowerRight);
    const int piece = hasSide && hasRow ? choice.both[size_t(place.x + place.y) % 2]
                      : hasSide         ? choice.side
                      : hasRow          ? choice.row
                      : hasCorner       ? choice.corner
                                        : -1;
    if (piece < 0)
        return;

    const RimPiece& pieces = m_angle4DirInstances[size_t(piece)];
    Node& copy = (pieces.end && !hasCorner ? pieces.end : pieces.straight)->Copy(m_stage);
    copy.SetScale(MergeBoard::BLOCK_SCALE);
    copy.SetPosition(MergeBoard::GetPos(place) + Vec3(right * QuarterMiddle, -down * QuarterMiddle));
    copy.SetActive(true);
}

// ---- The texture

// It covers whole pixels of the screen, one for one, so the picture is as sharp as what is on it.
void LittleBoardFloor::DrawIntoTexture()
{
    const Camera& screen = *GlobalVars::cameraGame;
    const float pixels = screen.TargetSize().y * screen.Viewport().height / (2 * screen.HalfHeight()); // of one unit
    const Vec2 middle = screen.WorldToScreen(m_stage->WorldPosition());
    const Vec2 from = Floor(middle - Reach * pixels), size = Floor(Reach * pixels * 2) + Vec2(2, 2);
    const Vec2 centre = (from + size / 2 - middle) / pixels;

    const std::shared_ptr<RenderTexture> texture = RenderTexture::Create(int(size.x), int(size.y));
    Node& eye = m_stage->AddChild("Camera");
    eye.SetPosition(centre);
    Camera& camera = eye.Add<Camera>();
    camera.SetTarget(*texture, false);
    camera.SetLayerMask(1u << m_stage->GetWorld().LayerIndex(Layer));
    camera.SetClear(Camera::Clear::Color, {0, 0, 0, 0});
    camera.SetHalfHeight(size.y / 2 / pixels);
    camera.RenderOnce();

    m_picture->SetSprite(std::make_shared<const SpriteData>(
        SpriteData{.name = Layer, .texture = texture, .area = {0, 0, size.x, size.y}, .size = size}));
    m_picture->GetNode().SetPosition(centre);
    m_picture->GetNode().SetScale(1 / (SpriteRenderer::UnitsPerPixel * pixels));
}

} // namespace fernhill
