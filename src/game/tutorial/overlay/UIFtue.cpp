#include "game/tutorial/overlay/UIFtue.h"

#include "engine/base/time/FrameTime.h"
#include "engine/canvas/Canvas.h"
#include "framework/data/LocalizationManager.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board_ui/view/BoardCamera.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "game/story/dialogue/DialogAudioManager.h"
#include "tutorial/FtueManager.h"
#include "ui/screen/ScreenAdaption.h"
#include "ui/screen/WideScreen.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "UIFtue";
constexpr const char* BagIcon = "ImageBagIcon";
constexpr double AreaMaskDelay = 0.01, TextDelay = 0.1; // seconds
constexpr Vec2 AreaMaskSize{1045, 1220};                // in the board's world; the height of the board's own mask

const MergeBoard& Board()
{
    const MergeBoard* const board = MergeBoard::Playing();
    if (!board)
        throw GameError("No board is being played");
    return *board;
}

FtueFingers::Point PointOf(Position cell)
{
    return [board = Ref<const MergeBoard>(Board()), cell] {
        return board ? GlobalVars::cameraGame->ToOther(board->GetGridPos(cell), *GlobalVars::cameraUI) : Vec3();
    };
}

FtueFingers::Point PointOf(Ref<Node> node, Vec2 offset = {})
{
    return [node, offset] { return node ? node->WorldPosition() + Vec3(offset) : Vec3(); };
}

std::string StressSecondLine(std::string text)
{
    const size_t lineBreak = text.find('\n');
    return lineBreak == text.npos ? text : text.insert(lineBreak + 1, "<color=#357627><b>") + "</b></color>";
}

} // namespace

void UIFtue::Animated::Set(bool wanted)
{
    if (std::exchange(isWanted, wanted) == wanted)
        return;
    Node& node = agile->GetNode();
    agile->Stop();
    node.SetActive(wanted || node.IsActiveInTree());
    if (node.IsActiveInTree())
        agile->OnAllComplete({window, [this, &node] { node.SetActive(isWanted); }}).Play(wanted ? show : hide);
}

// ---- Life

void UIFtue::OnCreate()
{
    const auto sendControlsHome = [this](UIWindow& window) {
        if (window.State() == UIWindowState::Hiding && m_controls.HasOneOf(*window.transform))
            m_controls.Reset();
    };
    m_windowChanges = UIWindowManager::Instance->OnWindowStateChange.Subscribe({*this, sendControlsHome});
    ScreenAdaption::Instance->BeforeResize.Add({*this, [this] { OnResize(); }});
}

void UIFtue::OnPreShow()
{
    m_blocker->SetActive(!ui_maskArea.isWanted);
}

void UIFtue::OnUpdate()
{
    if (m_areaMaskTime && FrameTime() >= *m_areaMaskTime && MergeBoard::Playing())
        FitAreaMask();
    if (m_textTime && FrameTime() >= *m_textTime) {
        m_textTime.reset();
        content->SetAlpha(1);
        m_typewriter->OutputText();
    }
    if (ftueDialog.isWanted && ScreenAdaption::Instance->IsWide())
        PlaceDialogWide();
    m_tiles.FollowBoard();
    m_controls.FollowHomes();
    m_fingers.Update();
}

void UIFtue::OnDestroy()
{
    ResetHighLights();
    if (FtueManager::Instance)
        FtueManager::Instance->RemoveView(*this);
}

void UIFtue::Clear()
{
    HideFtueMask();
    HideFinger();
    HideDialog();
    m_blocker->SetActive(false);
}

void UIFtue::CreateView()
{
    FtueManager::Instance->AppendView(*this);
}

void UIFtue::ShowView()
{
    Windows().Show<UIFtue>(*this);
}

void UIFtue::HideView()
{
    if (Activite())
        UIWindowManager::Instance->Hide<UIFtue>(*this);
    else if (transform)
        Clear();
}

// Lit controls are placed anew at home, and Marlo too.
void UIFtue::OnResize()
{
    constexpr float UntilPlaced = 0.01f; // seconds: the next frame
    const auto lightAgain = [this, controls = m_controls.Controls()] {
        for (const Ref<Node>& control : controls) {
            if (control && control->IsActiveInTree())
                m_controls.Light(*control, *m_lightPanel, *m_halo);
        }
        if (ftueDialog.isWanted)
            HangUpDialog();
    };
    m_controls.Reset();
    Timer::AddDelayFunc(UntilPlaced, {*this, lightAgain});
}

// ---- Masks

void UIFtue::ShowFtueMask()
{
    ui_maskAll.Set(true);
    HideAreaMask();
}

void UIFtue::ShowFtueMask(Vec2 size, Vec2 offset)
{
    m_maskedBoard = Board();
    m_maskedBoard->View().SetMergeMaskActive(true);
    ui_maskArea.Set(true);
    ui_maskAll.Set(false);
    m_blocker->SetActive(false);

    if (ScreenAdaption::Instance->IsWide())
        OpenVeil(offset.x - size.x / 2, offset.x + size.x / 2, true);
    else
        OpenVeil(offset.y - size.y / 2, offset.y + size.y / 2, false);
}

// The veils meet the board's own mask between two rows of pixels, else a row is covered twice, or not at all.
void UIFtue::OpenVeil(float from, float to, bool isColumn)
{
    const Vec2 screen = GlobalVars::cameraUI->TargetSize();
    const float scale = Canvas::Of(*transform)->ScaleFactor(), middle = (isColumn ? screen.x : screen.y) / 2;
    const auto betweenPixels = [&](float at) { return (std::round(middle + at * scale) - middle) / scale; };
    const float low = betweenPixels(from), high = betweenPixels(to), centre = (low + high) / 2;
    m_maskY->Rect()->SetSizeDelta({0, low - high});
    m_maskY->SetPosition(isColumn ? Vec3{centre, 0} : Vec3{0, centre});
    m_maskY->SetAngles({0, 0, isColumn ? 90.0f : 0.0f});
}

void UIFtue::RefreshAreaMask()
{
    m_areaMaskTime = FrameTime() + AreaMaskDelay;
}

void UIFtue::FitAreaMask()
{
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    const float height = screen.Aspect() >= screen.DefaultAspect ? screen.Height() : screen.GameWidth / screen.Aspect();
    const float scale = height / (2 * GlobalVars::cameraGame->HalfHeight());
    if (screen.IsWide()) {
        const Vec3 tray = GlobalVars::mergeRoot->ToWorld(Board().View().GetAreaMaskOffset());
        return ShowFtueMask({TrayColumn() * scale, 0},
                            transform->ToLocal(GlobalVars::cameraGame->ToOther(tray, *GlobalVars::cameraUI)));
    }
    ShowFtueMask({AreaMaskSize.x, AreaMaskSize.y * scale}, Board().View().GetAreaMaskOffset());
}

void UIFtue::HideFtueMask()
{
    ResetHighLights();
    HideAreaMask();
    ui_maskAll.Set(false);
}

void UIFtue::HideAreaMask()
{
    m_areaMaskTime.reset();
    ui_maskArea.Set(false);
    m_blocker->SetActive(true);
    if (const Ref<const MergeBoard> board = std::exchange(m_maskedBoard, nullptr))
        board->View().SetMergeMaskActive(false);
}

// ---- Lighting

void UIFtue::ResetHighLights()
{
    m_tiles.Reset(LitTiles::Kind::ByCell);
    m_controls.Reset();
    m_tiles.Reset(LitTiles::Kind::ById);
}

void UIFtue::RefreshHighLightGameItems(const std::vector<Position>& posList, bool resetOther)
{
    resetOther ? ResetHighLights() : m_tiles.Reset(LitTiles::Kind::ByCell);
    bool hasLitOne = false;
    for (const Position cell : posList) {
        if (BlockView* const tile = Board().GetMergeBlockView(cell)) {
            m_tiles.Light(Board(), *tile, LitTiles::Kind::ByCell);
            hasLitOne = true;
        } else if (!hasLitOne) {
            GameDebug::LogError(Tag, Format("Can't find Item on pos: {0}, {1}", cell.x, cell.y));
        }
    }
}

void UIFtue::RefreshHighLightGameItems(const std::vector<int>& idList, bool resetOther)
{
    resetOther ? ResetHighLights() : m_tiles.Reset(LitTiles::Kind::ById);
    for (BlockView* const tile : Board().GetMergeBlockView(idList))
        m_tiles.Light(Board(), *tile, LitTiles::Kind::ById);
}

void UIFtue::RefreshHighLightUIItem(const std::vector<std::string>& pathList, bool resetOther)
{
    resetOther ? ResetHighLights() : m_controls.Reset();
    for (const std::string& path : pathList) {
        if (const Ref<Node> control = World::Current().Find(path))
            m_controls.Light(*control, *m_lightPanel, *m_halo);
        else
            GameDebug::LogError(Tag, "Can't find UI Item Path: " + path);
    }
}

Position UIFtue::RefreshHighLightBagFtueObject()
{
    RefreshAreaMask();
    RefreshHighLightUIItem({BagIcon}, false);
    const Position cell = Board().GetAvalibleBlockPos();
    if (cell.IsAvailable()) {
        RefreshHighLightGameItems(std::vector{cell}, false);
        m_fingers.Drag(PointOf(cell), PointOf(m_lightPanel->FindPath(BagIcon)));
    }
    return cell;
}

// ---- Hands

void UIFtue::PlayDragFinger(Position from, Position to)
{
    m_fingers.Drag(PointOf(from), PointOf(to));
}

void UIFtue::PlayClickFinger(Position from, bool doubleClick)
{
    m_fingers.Tap(PointOf(from), doubleClick);
}

void UIFtue::PlayClickFinger(int id, bool doubleClick)
{
    if (const std::vector<BlockView*> tiles = Board().GetMergeBlockView(std::array{id}); !tiles.empty())
        PlayClickFinger(tiles.front()->Cell(), doubleClick);
}

void UIFtue::PlayClickFinger(Ref<Node> fromTrans, Vec2 offset, bool doubleClick)
{
    m_fingers.Tap(PointOf(fromTrans, offset), doubleClick);
}

// ---- Marlo

void UIFtue::ShowDialog(const std::string& localizationKey, DialogAnchor anchorType, Vec2 offset)
{
    ftueDialog.agile->Stop();
    m_anchor = transform->FindPath(EnumName(anchorType));
    m_anchorOffset = offset;
    m_spot = 0;
    HangUpDialog();
    ftueDialog.Set(true);

    m_typewriter->CompleteOutput();
    content->SetText(StressSecondLine(Localization::Get(localizationKey)));
    content->SetAlpha(0);
    m_textTime = FrameTime() + TextDelay;
    DialogAudioManager::PlayDialogAudio(localizationKey, LocalizationManager::CurLanguage());
    GameAudioManager::PlaySound("sound_ftue_dialog");
}

void UIFtue::HangUpDialog()
{
    const bool isWide = ScreenAdaption::Instance->IsWide(); // then PlaceDialogWide moves the centre
    if (!isWide) {
        m_center->SetPosition({});
        m_center->SetScale(1);
    }
    Node& box = ftueDialog.agile->GetNode();
    box.SetParent(isWide ? Ref<Node>(*m_center) : m_anchor, Keep::Local);
    box.SetPosition(isWide ? Vec2() : m_anchorOffset);
    box.SetScale(1);
}

// Beside the board, over the orders or below them, so that the tray stays free; in the town at the lower or the upper
// edge; beside a window. It takes the first place where it covers nothing that is lit, and stays there while it can.
void UIFtue::PlaceDialogWide()
{
    constexpr Vec2 Size{1000, 310};
    constexpr float Portrait = 230, Foot = 60, OverOrders = 150, Panel = 1080, LeastBeside = 0.7f;
    const WideScreen screen = WideScreen::Current();
    const float low = -screen.Height / 2 + Foot + Size.y / 2, high = screen.Height / 2 - Foot - Portrait - Size.y / 2;
    const float beside = (screen.width - Panel) / 2 - screen.Margin;
    const float besideX = (screen.width + Panel) / 4, besideScale = std::min(beside / Size.x, 1.0f);

    using Spots = std::array<Vec3, 4>; // with the scale as z
    const Vec3 below{0, low, 1}, above{0, high, 1};
    const Vec3 left{-besideX, 0, besideScale}, right{besideX, 0, besideScale};
    Spots spots{below, above, below, above};
    if (Windows().CurrentPop()) {
        spots = besideScale < LeastBeside ? Spots{below, above, left, right} : Spots{left, right, below, above};
    } else if (MergeBoard::Playing()) {
        const float x = -screen.width / 2 + screen.Margin + screen.bench.x * screen.benchScale / 2;
        const Vec3 overOrders{x, OverOrders, screen.benchScale};
        spots = {overOrders, {x, low, screen.benchScale}, {x, high, screen.benchScale}, overOrders};
    }

    const auto isFree = [&](Vec3 spot) {
        return !IsLit({spot.x - Size.x / 2 * spot.z, spot.y - Size.y / 2 * spot.z, Size.x * spot.z,
                       (Size.y + Portrait) * spot.z});
    };
    if (!isFree(spots[m_spot])) {
        const auto free = std::ranges::find_if(spots, isFree);
        m_spot = free == spots.end() ? 0 : size_t(free - spots.begin());
    }
    m_center->SetPosition({spots[m_spot].x, spots[m_spot].y, 0});
    m_center->SetScale(spots[m_spot].z);
}

bool UIFtue::IsLit(const Box& place) const
{
    constexpr float Hand = 60;
    const auto reaches = [&](Vec3 from, Vec3 to) {
        const Vec2 low = transform->ToLocal(from), high = transform->ToLocal(to);
        return low.x - Hand < place.Right() && place.x < high.x + Hand && low.y - Hand < place.Top() &&
               place.y < high.y + Hand;
    };
    const auto isCovered = [&](const Node* control) {
        const Box box = control->Rect()->WorldBox();
        return reaches({box.x, box.y, 0}, {box.Right(), box.Top(), 0});
    };
    const auto gesture = m_fingers.Shown();
    return std::ranges::any_of(m_lightPanel->Children(), isCovered) ||
           (gesture && (reaches(gesture->from, gesture->from) || reaches(gesture->to, gesture->to)));
}

void UIFtue::HideDialog()
{
    m_textTime.reset();
    ftueDialog.Set(false);
}

} // namespace fernhill
