/*
 * Runs the overlay from requests that may come before or while it is shown. The public calls set
 * up masks, dialogue and hands, while OnUpdate carries out what is timed or follows something: the
 * area mask, the delayed text, the place of the dialogue on a wide screen, plates, controls and
 * fingers. The wishes in Animated and the two optional times hold what is pending, so hiding has
 * to clear them too. Functions that ask Board() need a board being played and throw otherwise.
 */
#include "game/tutorial/overlay/UIFtue.h"

#include "engine/base/time/FrameTime.h"
#include "engine/canvas/Layout.h"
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
constexpr Vec2 DialogSize{1000, 310};
constexpr float DialogPortrait = 230, DialogFoot = 60; // Marlo's head above the box, and the room below it

const MergeBoard& Board()
{
    const MergeBoard* const board = MergeBoard::Playing();
    if (!board)
        throw GameError("No board is being played");
    return *board;
}

FtueFingers::Point PointOf(Position cell)
{
    // The position is worked out anew at each call, so it is right even after the board has moved.
    // Once the board is gone the point is the origin.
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
    // For "A\nB" the break is at 1, so the opening tags go in at 2 and the closing ones at the
    // end: B is stressed, and so is any line after it. A text of one line stays plain.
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
    // A hidden child has to be active before it can play. A child whose window is not in the tree
    // can't play its way out, so it is switched off at once.
    node.SetActive(wanted || node.IsActiveInTree());
    // The end reads isWanted, not the wish of this call, so a later request decides whether the
    // node stays.
    if (node.IsActiveInTree())
        agile->OnAllComplete({window, [this, &node] { node.SetActive(isWanted); }}).Play(wanted ? show : hide);
}

// ---- Life

void UIFtue::OnCreate()
{
    const auto followWindow = [this](UIWindow& window) {
        // The lit controls must be back in their window before it has hidden. All go home, also
        // those of other windows.
        if (window.State() == UIWindowState::Hiding && m_controls.HasOneOf(*window.transform))
            m_controls.Reset();
        if (window.State() == UIWindowState::Showing && !window.IsHud())
            m_spot.reset(); // the box would cover it
    };
    m_windowChanges = UIWindowManager::Instance->OnWindowStateChange.Subscribe({*this, followWindow});
    ScreenAdaption::Instance->BeforeResize.Add({*this, [this] { OnResize(); }});
}

void UIFtue::OnPreShow()
{
    // The blocker stays off with an area mask, which may have been asked for before the window was
    // shown: touches have to reach the board.
    m_blocker->SetActive(!ui_maskArea.isWanted);
}

void UIFtue::OnUpdate()
{
    // The time stays set after it has come, so the mask is fitted again every frame until
    // HideAreaMask clears it. Without a board it waits.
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
    // HideFtueMask switches the blocker on, so the blocker is switched off last.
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
    // Hiding an active window clears it through OnPreHide. Otherwise what was set up is cleared
    // here, provided the window has its nodes.
    if (Activite())
        UIWindowManager::Instance->Hide<UIFtue>(*this);
    else if (transform)
        Clear();
}

// Lit controls are placed anew at home, and Marlo too.
void UIFtue::OnResize()
{
    constexpr float UntilPlaced = 0.01f; // seconds: the next frame
    // The list is captured here, before Reset below empties it. Controls that are gone or hidden
    // after the wait aren't lit again.
    const auto lightAgain = [this, controls = m_controls.Controls()] {
        for (const Ref<Node>& control : controls) {
            if (!control || !control->IsActiveInTree())
                continue;
            LayoutGroup::RebuildNow(*control->Parent()); // it rests while one of its children is lit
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
    // The board is remembered so that HideAreaMask lifts the mask from this one, even if another
    // is being played by then.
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
    // At a scale of 1.5 and a middle of 540, 100.3 falls on pixel 690.45; it is rounded to 690 and
    // comes back as 100.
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
    // The scale turns units of the board's world into those of the overlay: a height of 1920 over
    // twice a half height of 1200 gives 0.8, so the mask's 1220 become 976.
    const float height = screen.Aspect() >= screen.DefaultAspect ? screen.Height() : screen.GameWidth / screen.Aspect();
    const float scale = height / (2 * GlobalVars::cameraGame->HalfHeight());
    if (screen.IsWide()) {
        // The offset goes from the board's root to the world, then through both cameras into the
        // overlay. The height is 0 since a column needs only x.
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
    // With the time still set, OnUpdate would bring the mask back in the next frame.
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
            // A missing tile is reported only while none has been lit: with cells empty, full,
            // empty the first is logged and the last isn't.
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
    // Neither call may reset the other's kind, or the second would send the bag home. The bag is
    // lit before the hand is placed because the hand's end point is looked up inside the light
    // panel.
    RefreshHighLightUIItem({BagIcon}, false);
    const Position cell = Board().GetAvalibleBlockPos();
    // Without a free item the mask and the bag stay, but no hand is started, and the caller gets
    // the unavailable cell.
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
    HangUpDialog();
    ftueDialog.Set(true);

    m_typewriter->CompleteOutput();
    content->SetText(StressSecondLine(Localization::Get(localizationKey)));
    // The text stays transparent until OnUpdate finds that its time has come and starts the
    // typewriter.
    content->SetAlpha(0);
    m_textTime = FrameTime() + TextDelay;
    DialogAudioManager::PlayDialogAudio(localizationKey, LocalizationManager::CurLanguage());
    GameAudioManager::PlaySound("sound_ftue_dialog");
}

void UIFtue::HangUpDialog()
{
    const bool isWide = ScreenAdaption::Instance->IsWide(); // then PlaceDialogWide moves the centre
    m_spot.reset();
    if (!isWide) {
        // The anchor Center looks up the same name, so the place and scale left by the wide layout
        // are taken off here.
        m_center->SetPosition({});
        m_center->SetScale(1);
    }
    Node& box = ftueDialog.agile->GetNode();
    box.SetParent(isWide ? Ref<Node>(*m_center) : m_anchor, Keep::Local);
    box.SetPosition(isWide ? Vec2() : m_anchorOffset);
    box.SetScale(1);
}

// It stays where it is until something is lit there.
void UIFtue::PlaceDialogWide()
{
    // This runs every frame in the wide layout; the search is repeated only if there is no spot or
    // something lit has reached it.
    if (m_spot && !IsLit(PlaceAt(*m_spot)))
        return;
    const std::vector<Covered> windows = PartsOfWindows();
    m_spot = windows.empty() ? SpotBesideBoard() : SpotOverWindows(windows);
    m_center->SetPosition({m_spot->x, m_spot->y, 0});
    m_center->SetScale(m_spot->z);
}

// Beside the board, below its first orders, so that these and the tray stay free; in the town at the lower or the upper
// edge.
Vec3 UIFtue::SpotBesideBoard() const
{
    constexpr float FirstOrdersFoot = 640; // from the upper edge
    const WideScreen screen = WideScreen::Current();
    const bool isBoard = bool(MergeBoard::Playing());
    const float x = isBoard ? -screen.width / 2 + screen.Margin + screen.bench.x * screen.benchScale / 2 : 0;
    const float scale = isBoard ? screen.benchScale : 1;
    // With a height of 1080 low is -325 and high is 95, both for the middle of the box: the
    // portrait of 230 above it is why they aren't symmetric. At a bench scale of 0.5 belowOrders
    // is 540 - 512.5 = 27.5.
    const float low = -screen.Height / 2 + DialogFoot + DialogSize.y / 2;
    const float high = screen.Height / 2 - DialogFoot - DialogPortrait - DialogSize.y / 2;
    const float belowOrders =
        screen.Height / 2 - (FirstOrdersFoot + DialogPortrait + DialogSize.y / 2) * screen.benchScale;
    const Vec3 spots[] = {{x, isBoard ? belowOrders : low, scale}, {x, low, scale}, {x, high, scale}};
    const auto free = std::ranges::find_if(spots, [this](Vec3 spot) { return !IsLit(PlaceAt(spot)); });
    return free == std::end(spots) ? spots[0] : *free;
}

// Where it covers least of them; it shrinks rather than touch a text.
Vec3 UIFtue::SpotOverWindows(const std::vector<Covered>& windows) const
{
    // Each step of 0.1 in scale costs 5000, less than the 8000 for touching a text, so a smaller
    // box wins if that frees one.
    constexpr float Step = 40, Scales[] = {1, 0.9f, 0.8f, 0.7f, 0.6f}, Shrinking = 50000; // against covered area
    const Vec2 screen = transform->Rect()->Size();
    Vec3 best{0, 0, 1};
    float least = HUGE_VALF;
    for (const float scale : Scales) {
        const Box atMiddle = PlaceAt({0, 0, scale});
        // The bounds keep box and portrait within the margin. If a scale leaves no room, side is
        // negative or low exceeds high, and no place is tried.
        const float side = (screen.x - atMiddle.width) / 2 - WideScreen::Margin;
        const float low = -screen.y / 2 + WideScreen::Margin - atMiddle.y;
        const float high = screen.y / 2 - WideScreen::Margin - atMiddle.Top();
        for (float x = -side; x <= side; x += Step) {
            for (float y = low; y <= high; y += Step) {
                const Box place = PlaceAt({x, y, scale});
                float cost = (1 - scale) * Shrinking + std::abs(y); // rather at half height
                for (const Covered& part : windows)
                    cost += part.Cost(place);
                if (cost < least && !IsLit(place)) {
                    least = cost;
                    best = {x, y, scale};
                }
            }
        }
    }
    return best;
}

float UIFtue::Covered::Cost(const Box& by) const
{
    constexpr float Touched = 8000, GroundShare = 0.15f;
    const float width = std::min(box.Right(), by.Right()) - std::max(box.x, by.x);
    const float height = std::min(box.Top(), by.Top()) - std::max(box.y, by.y);
    if (width <= 0 || height <= 0)
        return 0;
    // An overlap of 100 by 50 costs 750 on a ground and 13000 on any other part.
    return isGround ? width * height * GroundShare : width * height + Touched;
}

// What the open windows show; nothing when only the board or the town is seen.
std::vector<UIFtue::Covered> UIFtue::PartsOfWindows() const
{
    std::vector<Covered> parts;
    const float most = transform->Rect()->Size().x * 0.9f; // what is wider is a veil
    const std::function<void(const Node&)> add = [&](const Node& node) {
        if (!node.IsActive() || !node.Rect())
            return;
        const Ref<Label> label = node.Get<Label>();
        const Ref<Image> image = node.Get<Image>();
        if ((label && !label->Text().empty()) || (image && image->GetSprite() && image->Alpha() > 0)) {
            const Box box = node.Rect()->WorldBox();
            const Vec2 low = transform->ToLocal(Vec3(box.x, box.y));
            const Vec2 size = Vec2(transform->ToLocal(Vec3(box.Right(), box.Top()))) - low;
            // A part that is too wide isn't counted, but its children are still looked at below.
            if (size.x < most)
                parts.emplace_back(Box{low.x, low.y, size.x, size.y}, !node.Children().empty());
        }
        for (const Node* const child : node.Children())
            add(*child);
    };
    for (const std::unique_ptr<UIWindow>& window : UIWindowManager::Instance->GetUIWindows()) {
        if (window->Activite() && !window->IsHud())
            add(*window->transform);
    }
    return parts;
}

Box UIFtue::PlaceAt(Vec3 spot)
{
    // The spot is the middle of the box without the portrait: {0, 0, 1} gives x -500, y -155,
    // width 1000 and height 540, so the top is at 385.
    return {spot.x - DialogSize.x / 2 * spot.z, spot.y - DialogSize.y / 2 * spot.z, DialogSize.x * spot.z,
            (DialogSize.y + DialogPortrait) * spot.z};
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
    // Only the ends of a gesture count, not the way between them; tiles lit on the board aren't
    // looked at.
    return std::ranges::any_of(m_lightPanel->Children(), isCovered) ||
           (gesture && (reaches(gesture->from, gesture->from) || reaches(gesture->to, gesture->to)));
}

void UIFtue::HideDialog()
{
    // Else the text would still be started after the box was sent away.
    m_textTime.reset();
    ftueDialog.Set(false);
}

} // namespace fernhill
