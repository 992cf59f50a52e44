/*
 * Builds the effects that show a few words over a cell or a button, out of one prefab with two
 * alternative children, Bubble and New. CreateTip and CreateNewTag fit a background to the
 * measured text and return the effect without playing it. ShowBoardIsFull builds on CreateTip, but
 * also scales, places and plays its tip itself.
 */
#include "game/board_ui/BlockTip.h"

#include "game/board_ui/view/TileLabel.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

enum class Part { Bubble, New };

std::shared_ptr<AnimationEffect> Create(Part part, std::string clip)
{
    const auto tip = EffectManager::CreateEffect<AnimationEffect>("Effect_BlockText");
    tip->SetClip(std::move(clip));
    tip->EffectObj()->Find("Bubble")->SetActive(part == Part::Bubble);
    tip->EffectObj()->Find("New")->SetActive(part == Part::New);
    return tip;
}

// These come by themselves while the player goes on; the others answer a tap.
bool IsPraise(std::string_view tip)
{
    constexpr std::string_view Praise[] = {"tip_magic", "tip_solucky", "tip_amazing", "tip_almostthere"};
    return std::ranges::count(Praise, tip) > 0;
}

} // namespace

BlockTip CreateTip(std::string_view name)
{
    constexpr float Padding = 0.24f, IconRoom = 0.6f;
    const auto tip = Create(Part::Bubble, IsPraise(name) ? "Fx_Praise" : "Fx_Tip");
    const Ref<Node> node = tip->EffectObj();
    const auto icon = FindComponent<SpriteRenderer>(node, "Icon"), pill = FindComponent<SpriteRenderer>(node, "Pill");
    const auto words = FindComponent<TileLabel>(node, "Words");
    icon->SetSprite(name);
    words->SetText(Localization::Get(name));

    // The text has to be set before this, because its width decides the layout. For words 2 wide:
    // width = 0.6 + 2 + 0.48 = 3.08, the icon goes to x = -1.072 and the words to x = 0.264.
    const float width = IconRoom + words->Width() + 2 * Padding;
    // The division cancels the pill's own scale, so that it ends up as wide as the tip.
    pill->SetSize({width / pill->GetNode().Scale().x, pill->Size().y});
    LocalPositionX(icon->GetNode(), (IconRoom - width) / 2 + Padding * 0.7f);
    LocalPositionX(words->GetNode(), IconRoom / 2 - Padding * 0.15f);
    return {tip, width};
}

std::shared_ptr<AnimationEffect> CreateNewTag()
{
    constexpr float Padding = 0.11f;
    const auto tip = Create(Part::New, "Fx_NewTag");
    const auto tag = FindComponent<SpriteRenderer>(tip->EffectObj(), "Tag");
    const auto word = FindComponent<TileLabel>(tip->EffectObj(), "Word");
    word->SetText(Localization::Get("tip_new_item"));
    tag->SetSize({word->Width() + 2 * Padding, tag->Size().y});
    return tip;
}

void ShowBoardIsFull(Ref<Node> button)
{
    constexpr float Scale = 100, Upright = 525, Margin = 15; // the whole tip stays in view
    const auto [tip, width] = CreateTip("tip_boardisfull");
    const ScreenAdaption& screen = *ScreenAdaption::Instance;
    const float reach = screen.IsWide() ? screen.Height() * screen.Aspect() / 2 - Margin : Upright;
    // How far the middle of the tip may be from the middle of the screen. A tip of width 3.08
    // upright gives 525 - 154 = 371. One wider than the screen gives 0, which centres it and keeps
    // the bounds of the clamp in order.
    const float room = std::max(reach - width * Scale / 2, 0.f);
    const Ref<Node> above = AgileManager::agileCamera->GetNode(); // flights are drawn over all windows
    const Vec3 place =
        above->ToLocal(GlobalVars::cameraUI->ToOther(button->WorldPosition(), *AgileManager::agileCamera));
    tip->SetTarget(above).SetScale(Scale).SetLocalPosition({std::clamp(place.x, -room, room), place.y});
    tip->SetAudio("sound_genfail").Play();
}

} // namespace fernhill
