#pragma once

#include "engine/draw/Painter.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Particles.h"
#include "engine/scene/Tween.h"
#include "game/board_ui/view/TileLabel.h"
#include "game/board_ui/view/TileLook.h"
#include "game/core/items/Position.h"
#include "ui/animation/UIAgileObject.h"
#include "ui/windows/Child.h"

namespace fernhill {

class EffectBase;

// How grandly a merge is shown: the first steps of a chain, the higher ones, and its last.
enum class MergeStrength { Low, Middle, Last };

// The tile of one occupied cell. It knows only its cell and reads the item whenever it redraws; TileLook.h decides what
// it shows. Every completion it is given runs from the frame's queue, also when the motion is cut short.
class BlockView final : public Object, private NamesChildren {
public:
    using Item = UserMergeData::MergeItem;
    using BgColor = TileBackground::BgColor;

    enum class BlockOrder { Low = 1, Normal = 10, Medium = 50, Stage = 80, High = 100, FTUE = 200 };
    enum class BlockLayer { Drag = 7, Game = 10 };

    BlockView(Ref<Node> root, const TileFacts& facts); // takes over a copy of a tile template, and hides it
    ~BlockView() override;

    // --- Its cell
    void Enable(Position cell); // shows it there; the caller redraws it
    void Disable();
    void SetCell(Position cell) { m_cell = cell; } // it stays where it is until it is moved
    Position Cell() const { return m_cell; }
    Item* GetItem() const; // none in the pool
    Ref<Node> GetTransform() const { return transform; }
    Vec3 GetPosition() const { return transform->Position(); }
    bool IsVisible() const { return icon->GetNode().IsActiveInTree(); }

    // --- Drawing. A redraw ends looping effects, but lets a running move, tap clip or burst finish.
    void Refresh(bool beforeBooster = false);
    void RefreshBg();
    void RefreshItem(bool beforeBooster = false);
    void Update(TimeSpan timeSpan, TimeSpan autoTimeSpan); // what is left of its timers
    BgColor CurrentColor() const { return m_background.color; }
    bool NeedPlayContainerIdle() const { return m_background.needPlayContainerIdle; }

    // --- Draw order. At FTUE it ignores all changes until the tutorial passes `endFtue`.
    void SetSortingOrder(BlockOrder order, bool endFtue = false);
    void SetEffectOrder(BlockOrder order, bool endFtue = false);
    BlockOrder GetSortingOrder() const { return BlockOrder(imgSortingGroup->Order()); }
    void SetLayer(BlockLayer layer);

    // --- Moves (BlockView_Motion.cpp). Points are in the tile panel.
    void MoveByTouch(Vec3 position);
    void SlideTo(Vec3 position, float seconds, Completion onFinish); // as if it was dragged there
    void MoveHome(Completion onFinish = {});
    // Flies in from another cell. `onFirstFinish` comes when it lands; the trail may be empty.
    void FlyFrom(Position from, Completion onFinish, Completion onFirstFinish, std::string_view trailName);
    bool IsMoving() const { return m_isCarried || m_isSliding || m_isFlying; }
    bool IsCarried() const { return m_isCarried && !m_isSliding; }

    // --- Effects. One is the current one; a looping one stays until it is stopped and never completes.
    void PlayEffect(std::string_view effectName, bool isParticle, Completion onComplete = {});
    void PlayEffect(std::string_view effectName, bool isParticle, BlockOrder meanwhile, Completion onComplete);
    void StopEffect();
    bool IsPlayingEffect() const { return m_effect != nullptr; }
    void PlayMergeSuccess(std::string_view effectName);
    void PlayMerge(MergeStrength strength, std::span<const Color> colors); // none: the effect's own
    void EndMerge();                                                       // at once, when another tile is touched
    void PlayContainerCdStart();
    void PlayContainerCdEnd();
    void PlayGiftOpenEnd();
    void PlayIdleHint(const Item* producer); // allocates nothing; an empty basket has no producer

    // --- Clips and named animations
    void PlayAnimation(std::string_view animName); // a clip that plays already goes on
    void StopAnimation();
    bool IsPlayingAnimation() const { return animation->IsPlaying(); }
    void PlayClickAnimation();
    void PlayLockAnimation(int lockLevel);
    void PlayUnlockGrid(Completion onComplete);         // the cover shakes
    void PlayHelp(Vec3 towards, Completion onComplete); // leans this far and back; not while it moves
    void StopHelp();
    void PlayNudge(Vec3 way); // gives way to a merge beside it
    void PlayHelpContainer(bool loop);
    void PlayChangeContainerBagItem();
    void StopAgile();

private:
    using Effect = std::shared_ptr<EffectBase>;

    struct Dial {
        Dial(NamesChildren* tile, const std::string& stem);
        bool IsShown() const { return bg && bg->IsActive(); }
        void Turn(double share) const;

        Child<Node> bg;
        Child<SpriteRenderer> sector;
        Child<Node> arrow;
    };

    // BlockView.cpp
    void Show(const TileFace& face);
    void ShowBasket(const TileFace& face);
    void SetProgress(float percent);
    void SetGrey(Ref<SpriteRenderer> picture, bool grey);
    void ShowCountdown(TimeSpan left);
    void Settle();

    // BlockView_Motion.cpp
    void Lift();
    void Slide(Vec3 position, float seconds, Ease ease, Completion atEnd);
    void Land(std::string_view touchdownName);
    UIAgileObject& RestartAgile();
    void Lean(std::string_view motion, Vec3 towards, Completion onComplete);
    void PlayIdleAnimation();
    void RingDialOut(Callback<> ready); // for an item that is still there
    Effect StartEffect(std::string_view effectName, bool isParticle, Ref<Node> parent);
    void KeepEffect(Effect& effect, std::string_view effectName, bool wanted);
    void ReturnSpecialIcon();

    Ref<Node> transform;
    const TileFacts& m_facts;
    Position m_cell = Position::UnAvailablePos;

    Child<SortingGroup> imgSortingGroup{this, "G-PIC"}, effectSortingGroup{this, "G-VFX"};
    Child<ClipPlayer> animation{this, "Ani"};
    Child<UIAgileObject> agileObj{this, "Ani"};
    Child<Node> m_floor{this, "Floor"}, m_body{this, "Body"}, m_picture{this, "Picture"};
    Child<SpriteRenderer> bg{this, "Bg"}, icon{this, "Icon"}, fg{this, "Fg"};
    Child<UIAgileObject> m_growth{this, "Icon"}; // what only the picture does

    // A board's template may do without these.
    Child<SpriteRenderer> m_seat{this, "Seat", Optional}, energy{this, "Energy", Optional};
    Child<TileLabel> textLevel{this, "TextLevel", Optional}, countdown{this, "Countdown", Optional};
    Child<Node> m_countdownBg{this, "CountdownBg", Optional}, bubble{this, "Bubble", Optional};
    Child<Node> lockIcon{this, "LockIcon", Optional}, finishIcon{this, "FinishIcon", Optional};
    Child<Node> maxIcon{this, "MaxIcon", Optional}, bingoIcon{this, "BingoIcon", Optional};
    Child<SpriteRenderer> collectIcon{this, "CollectIcon", Optional};
    Dial m_dial{this, "Cd"}, m_autoDial{this, "AutoCd"};
    Child<Node> progressBg{this, "ProgressBar", Optional};
    Child<SpriteRenderer> progress{this, "Progress", Optional};
    Child<Node> hatProgress{this, "HatProgress", Optional}, hatTimeBg{this, "HatTimeBg", Optional};
    Children<Node> hatProgressItems{this, "HatProgress_", 0, 6, Optional};
    Child<TileLabel> hatCountDown{this, "Countdown_1", Optional};
    Child<Node> basketFront{this, "BasketFront", Optional}, basketArrow{this, "BasketArrow", Optional};
    Child<SpriteRenderer> basketInside{this, "BasketInside", Optional}, basketIcon{this, "BasketIcon", Optional};
    Child<SpriteRenderer> basketInsideAlpha{this, "BasketInsideAlpha", Optional};
    Child<SpriteRenderer> basketInsideSmall{this, "BasketInsideSmall", Optional};
    Child<Node> material{this, "Material", Optional};
    Child<SpriteRenderer> materialIcon{this, "MaterialIcon", Optional};
    Child<Particles> m_glints{this, "Effect_LightningTip", Optional};
    Child<Particles> m_refillGlints{this, "Effect_LightningTipGreen", Optional};

    TileBackground m_background;
    Vec2 m_progressSize; // when it is full
    std::shared_ptr<Material> m_grey;
    Ref<Node> SpecialIcon; // while it plays its tap animation

    bool m_isCarried = false, m_isSliding = false, m_isFlying = false, m_isLeaning = false;
    bool m_beforeBooster = false; // it shows one level less until it lands
    struct Orders {
        BlockOrder tile = BlockOrder::Normal, effect = BlockOrder::Normal;
        BlockLayer layer = BlockLayer::Game;
    };
    Orders m_orders; // at rest; a strong merge stands above the other tiles, a chain's last one above the windows
    Tween m_slide, m_shake;
    Completion m_onLanded;

    Effect m_effect, m_idleEffect, m_weakLockEffect, m_trail;
    bool m_effectLoops = false;
};

} // namespace fernhill
