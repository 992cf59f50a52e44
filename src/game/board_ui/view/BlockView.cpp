/*
 * Draws one tile of the board: its background, the layers of its item, its timers and its draw
 * order. The view holds a cell but no item, and looks the item up on the board each time. Enable
 * therefore sets the cell, Refresh draws what stands there, and Disable clears the cell and ends
 * what still runs. Refresh turns the item into a TileBackground and a TileFace and applies them to
 * the sprites; between refreshes, Update only turns a dial or rewrites the countdown.
 */
#include "game/board_ui/view/BlockView.h"

#include "engine/draw/Material.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeBoard.h"
#include "game/board_ui/bar/ItemTexts.h"
#include "game/core/tables/BoardTables.h"

namespace fernhill {

namespace {

constexpr int EffectOrderAbove = 2; // the tile's own
// The colour's number is the index, so the order must match the enum. The first name is empty,
// which makes ShowSprite hide the floor colour.
constexpr std::string_view BgSprites[] = {"", "grid_floor_orange", "grid_floor_green", "grid_floor_pink",
                                          "grid_floor_blue"}; // by BgColor

constexpr std::string_view Crate = "grid_lock_2"; // each has other planks
constexpr std::string_view Lids[] = {"Crate_Lid_0", "Crate_Lid_1", "Crate_Lid_2", "Crate_Lid_3"};

// An empty name hides it.
void ShowSprite(Ref<SpriteRenderer> renderer, std::string_view name)
{
    SetActive(renderer, !name.empty());
    if (renderer && !name.empty())
        renderer->SetSprite(name);
}

void Write(Ref<TileLabel> label, std::string_view text)
{
    if (label)
        label->SetText(text);
}

} // namespace

BlockView::BlockView(Ref<Node> root, const TileFacts& facts) : NamesChildren(root), transform(root), m_facts(facts)
{
    root->SetScale(MergeBoard::BLOCK_SCALE);
    root->SetActive(false);
    // The full size has to be kept before SetProgress first narrows the bar, since later widths
    // are shares of it.
    if (progress)
        m_progressSize = progress->Size();
    if (basketInsideAlpha)
        SetAlpha(basketInsideAlpha, 0.5f);
}

BlockView::~BlockView()
{
    Expire(); // destroying the nodes ends their animations, which would call back
    if (transform)
        transform->Destroy();
}

// ---- Its cell

void BlockView::Enable(Position cell)
{
    // Only the place and full dials are set here; the item's pictures come with Refresh.
    m_cell = cell;
    transform->SetPosition(MergeBoard::GetPos(cell));
    transform->SetActive(true);
    m_dial.Turn(1);
    m_autoDial.Turn(1);
}

void BlockView::Disable()
{
    // Has to come before RefreshBg, which looks the item up by this cell and must find none.
    m_cell = Position::UnAvailablePos;
    m_slide.Drop();
    m_shake.Kill(true);
    m_isCarried = m_isSliding = false;
    RestartAgile();
    RefreshBg(); // without an item this ends the idle clip and the lasting effects
    StopEffect();
    StopAnimation();
    ReturnSpecialIcon();
    transform->SetActive(false);
}

BlockView::Item* BlockView::GetItem() const
{
    return m_facts.Board().GetMergeItem(m_cell);
}

// ---- Drawing

void BlockView::Refresh(bool beforeBooster)
{
    // Only a looping effect is cut off; one that plays once may run to its end across a refresh.
    if (m_effectLoops)
        StopEffect();
    Settle();
    RefreshBg();
    RefreshItem(beforeBooster);
}

// A tile that stands on its cell is drawn like all others.
void BlockView::Settle()
{
    m_floor->SetActive(!IsMoving());
    // A moving tile keeps the layer and order it was given for the move.
    if (IsMoving())
        return;
    SetLayer(m_orders.layer);
    SetSortingOrder(m_orders.tile);
}

void BlockView::RefreshBg()
{
    Item* const item = GetItem();
    const std::string_view lastIdle = m_background.idleAnimName;
    m_background = item ? TileBackground::Of(*item, m_facts) : TileBackground();

    ShowSprite(bg, BgSprites[int(m_background.color)]);
    SetActive(finishIcon, m_background.isWanted);

    const bool isEmphasised = m_background.isEmphasised && !IsMoving();
    KeepEffect(m_idleEffect, "Effect_Emphasis_1", isEmphasised);
    KeepEffect(m_weakLockEffect, "Effect_GridLockBlue", m_background.hasWeakLockEffect);
    // All effects share one order, so emphasis decides it when the weak lock effect is on as well.
    SetEffectOrder(isEmphasised                     ? BlockOrder::Low
                   : m_background.hasWeakLockEffect ? BlockOrder::High
                                                    : m_orders.effect);

    // Stops the old idle clip only if it is the one playing, so that another animation is not cut
    // short.
    if (lastIdle != m_background.idleAnimName && !lastIdle.empty() && animation->IsPlaying(lastIdle))
        StopAnimation();
    PlayIdleAnimation();
}

void BlockView::RefreshItem(bool beforeBooster)
{
    Item* const item = GetItem();
    if (!item)
        return;
    // Once set, the flag survives plain refreshes while the tile is flying. The first refresh
    // after the flight that does not ask for it clears it.
    m_beforeBooster = beforeBooster || (m_beforeBooster && m_isFlying);
    TileFace face = TileFace::Of(*item, m_facts, m_beforeBooster);
    // The lid depends on the cell alone, so it stays the same at each refresh: cell (2, 3) gives 6
    // + 15 + 6 = 27, and 27 % 4 = 3 picks the last one.
    if (face.cover == Crate)
        face.cover = Lids[(m_cell.x * 3 + m_cell.y * 5 + m_cell.x * m_cell.y) % int(std::size(Lids))];
    Show(face);

    // The board's next timer tick may be most of a second away.
    if (const int64_t end = item->rewardCd > 0 ? item->rewardCd : item->boosterItemTime; end > 0)
        ShowCountdown(DateTime{end} - GameApp::ProtectUTCTime());
}

void BlockView::Show(const TileFace& face)
{
    // Parts are switched off as well as on, because the same view shows one item after another and
    // nothing of the last face may remain.
    ShowSprite(icon, face.icon);
    m_picture->SetScale(face.iconScale);
    SetGrey(icon, face.isGrey);
    ShowSprite(m_seat, face.seat);

    ShowSprite(fg, face.cover);
    SetAlpha(fg, face.coverAlpha);
    SetActive(textLevel, face.openLevel > 0);
    if (face.openLevel > 0)
        Write(textLevel, ToText(face.openLevel));

    ShowSprite(energy, face.energy);
    SetActive(bubble, face.bubble);
    SetActive(m_countdownBg, face.countdown);
    SetActive(m_dial.bg, face.dial);
    SetActive(m_autoDial.bg, face.autoDial);
    SetActive(lockIcon, face.padlock);
    SetActive(maxIcon, face.maxMark);
    SetActive(bingoIcon, face.bingoMark);
    ShowSprite(collectIcon, face.collectTag);
    SetActive(material, !face.material.empty());
    ShowSprite(materialIcon, face.material);

    SetActive(progressBg, face.progress.has_value());
    if (face.progress)
        SetProgress(*face.progress);

    SetActive(hatProgress, face.hatProgress.has_value());
    SetActive(hatTimeBg, face.hatProgress.has_value());
    // A progress of 2 lights the first two marks; without a progress all of them are off.
    for (size_t mark = 0; mark < hatProgressItems.size(); ++mark)
        SetActive(hatProgressItems[mark], int(mark) < face.hatProgress.value_or(0));

    ShowBasket(face);
}

void BlockView::ShowBasket(const TileFace& face)
{
    SetActive(basketFront, face.basket.has_value());
    if (!face.basket)
        return;
    ShowSprite(basketInside, face.basket->inside);
    SetGrey(basketInside, face.isGrey);
    ShowSprite(basketIcon, face.basket->tag);
    ShowSprite(basketInsideAlpha, face.basket->placeholder);
    ShowSprite(basketInsideSmall, face.basket->placeholder);
    SetActive(basketArrow, face.basket->inside.empty());
}

// Resizes the bar and keeps its left end in place.
void BlockView::SetProgress(float percent)
{
    if (!progress)
        return;
    // The share runs from 0 to 1. A bar 80 wide at 0.25 becomes 20 wide and moves to x = -30, so
    // its left end stays at -40.
    const float width = m_progressSize.x * percent;
    progress->SetSize({width, m_progressSize.y});
    LocalPositionX(progress->GetNode(), (width - m_progressSize.x) / 2);
}

// Only grey pictures get a material: all others are drawn in one batch.
void BlockView::SetGrey(Ref<SpriteRenderer> picture, bool grey)
{
    // Made at the first grey picture and then used for all grey pictures of this tile.
    if (grey && !m_grey)
        m_grey = Material::Create("Grey");
    if (picture)
        picture->SetMaterial(grey ? m_grey : nullptr);
}

// ---- Timers

BlockView::Dial::Dial(NamesChildren* tile, const std::string& stem)
    : bg(tile, stem + "Bg", Optional), sector(tile, stem + "Icon", Optional), arrow(tile, stem + "Arrow", Optional)
{
    if (sector && sector->GetMaterial())
        sector->SetMaterial(sector->GetMaterial()->Copy()); // it holds this dial's angle
}

void BlockView::Dial::Turn(double share) const
{
    // A share of 0.25 gives 90 degrees. Dividing by a duration of zero gives an infinite or
    // undefined share, which is drawn as 0.
    const float angle = std::isfinite(share) ? float(std::clamp(share, 0.0, 1.0) * 360) : 0;
    if (sector && sector->GetMaterial())
        sector->GetMaterial()->SetFloat("_Angle", angle);
    if (arrow)
        arrow->SetAngles({0, 0, angle});
}

void BlockView::Update(TimeSpan timeSpan, TimeSpan autoTimeSpan)
{
    Item* const held = GetItem();
    // The timers are read from the item that GetProducer returns for the held one, and nothing
    // moves if there is none.
    const Item* const item = held ? m_facts.Board().GetProducer(*held) : nullptr;
    if (!item)
        return;

    const MergeDataManager& data = *MergeDataManager::Instance;
    const auto* const producer = data.GetContainerConfig(item->groupId, item->mergeLevel);
    const auto* const gift = data.GetGiftConfig(item->groupId, item->mergeLevel);
    const bool isRecharging = !item->containerCdPart.empty() && item->products.empty() && item->refillProducts.empty();
    const double left = timeSpan.TotalSeconds();
    // At most one timer is drawn, and the order of the cases decides which: a pause hides
    // recharging, and recharging hides the automatic cycle. With 15 seconds left of 60, the dial
    // stands at 90 degrees.
    if (item->containerCd >= 1) {
        if (const auto* pause = ContainerCdSettingData::Instance->GetCdConfig(item->groupId))
            (m_dial.IsShown() ? m_dial : m_autoDial).Turn(left / pause->cdDuration);
    } else if (producer && isRecharging) {
        m_dial.Turn(left / producer->OnePartCD());
    } else if (producer && item->autoContainerCd >= 1 && m_autoDial.IsShown()) {
        // The time left may span several cycles, so only the rest within one counts: 130 seconds
        // with a cycle of 60 leaves 10, which is 60 degrees.
        m_autoDial.Turn(std::fmod(autoTimeSpan.TotalSeconds(), producer->autoCd) / producer->autoCd);
    } else if (gift && item->giftCd > 0) {
        m_dial.Turn(left / gift->lockTime);
    } else if (item->rewardCd >= 1 || item->boosterItemTime >= 1) {
        ShowCountdown(timeSpan);
    }
}

void BlockView::ShowCountdown(TimeSpan left)
{
    // Show switches the hat's panel on or off, so RefreshItem calls it before it writes the time.
    const bool isHat = hatTimeBg && hatTimeBg->IsActive();
    Write(isHat ? hatCountDown : countdown, ItemTexts::MinutesAndSeconds(int64_t(left.TotalSeconds())));
}

// ---- Draw order

void BlockView::SetSortingOrder(BlockOrder order, bool endFtue)
{
    // The FTUE order holds until a caller passes endFtue. Without this check the next Settle would
    // put the tile back among the others.
    if (GetSortingOrder() == BlockOrder::FTUE && !endFtue)
        return;
    imgSortingGroup->SetOrder(int(order));
    // The energy picture has an order of its own and has to follow the tile, one step above it.
    if (energy)
        energy->SetSortingOrder(int(order) + 1);
}

void BlockView::SetEffectOrder(BlockOrder order, bool endFtue)
{
    // The group stores the order with the offset added, so the check for FTUE must add it too.
    // RefreshBg comes through here at each refresh and would otherwise end that order.
    if (effectSortingGroup->Order() != int(BlockOrder::FTUE) + EffectOrderAbove || endFtue)
        effectSortingGroup->SetOrder(int(order) + EffectOrderAbove);
}

void BlockView::SetLayer(BlockLayer layer)
{
    AppExtensions::SetLayer(transform, transform->GetWorld().LayerIndex(layer == BlockLayer::Drag ? "Drag" : "Merge"));
}

} // namespace fernhill
