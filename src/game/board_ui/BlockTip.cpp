#include "game/board_ui/BlockTip.h"

#include "game/board_ui/view/TileLabel.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"

namespace fernhill {

float FillTip(Ref<Node> tip, std::string_view name)
{
    constexpr float Padding = 0.24f, IconRoom = 0.6f;
    const auto icon = FindComponent<SpriteRenderer>(tip, "Icon"), pill = FindComponent<SpriteRenderer>(tip, "Pill");
    const auto words = FindComponent<TileLabel>(tip, "Words");
    icon->SetSprite(name);
    words->SetText(Localization::Get(name));

    const float width = IconRoom + words->Width() + 2 * Padding;
    pill->SetSize({width / pill->GetNode().Scale().x, pill->Size().y});
    LocalPositionX(icon->GetNode(), (IconRoom - width) / 2 + Padding * 0.7f);
    LocalPositionX(words->GetNode(), IconRoom / 2 - Padding * 0.15f);
    return width;
}

void ShowBoardIsFull(Ref<Node> button)
{
    constexpr float Scale = 100, Reach = 525; // from the screen's middle: the whole tip stays in view
    const auto tip = EffectManager::CreateEffect<AnimationEffect>("Effect_BlockText");
    const float room = std::max(Reach - FillTip(tip->EffectObj(), "tip_boardisfull") * Scale / 2, 0.f);
    const Ref<Node> above = AgileManager::agileCamera->GetNode(); // flights are drawn over all windows
    const Vec3 place =
        above->ToLocal(GlobalVars::cameraUI->ToOther(button->WorldPosition(), *AgileManager::agileCamera));
    tip->SetTarget(above).SetScale(Scale).SetLocalPosition({std::clamp(place.x, -room, room), place.y});
    tip->SetAudio("sound_genfail").Play();
}

} // namespace fernhill
