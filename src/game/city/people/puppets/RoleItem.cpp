/*
 * Fades a held thing in or out by setting the alpha of all sprites below it, and destroys it after
 * fading out.
 */
#include "game/city/people/puppets/RoleItem.h"

#include "engine/draw/Painter.h"

namespace fernhill {

namespace {

Tween Fade(Node& item, float from, float to, float time)
{
    const auto set = [sprites = item.GetAllInChildren<SpriteRenderer>(Inactive::Include)](float alpha) {
        for (const Ref<SpriteRenderer>& sprite : sprites)
            sprite->SetColor(sprite->GetColor().WithAlpha(alpha));
    };
    // An earlier fade would go on setting the same alphas. The start value is then set at once,
    // before the tween's first step.
    Tween::KillAll(item);
    set(from);
    return Tween::Value(item, [from] { return from; }, set, to, time).SetEase(Ease::Linear);
}

} // namespace

void RoleItemAlpha::Show(Node& item, float time, Completion finishCb)
{
    Fade(item, 0, 1, time).OnComplete(std::move(finishCb));
}

void RoleItemAlpha::Hide(Node& item, float time, Completion finishCb)
{
    Fade(item, 1, 0, time).OnComplete([held = Ref<Node>(item), finishCb = std::move(finishCb)]() mutable {
        // The thing may be gone before the fade ends; the callback runs all the same.
        if (held)
            held->Destroy();
        finishCb();
    });
}

} // namespace fernhill
