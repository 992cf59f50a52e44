#include "ui/widgets/pictures/RenderEffects.h"

#include "engine/device/Files.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/AnimatedProperties.h"

namespace fernhill {

// ---- Colours of a camera

void PostEffectSaturation::OnEnable()
{
    if (const Ref<Camera> camera = GetNode().Get<Camera>())
        camera->SetFilter(m_material);
}

void PostEffectSaturation::OnDisable()
{
    if (const Ref<Camera> camera = GetNode().Get<Camera>(); camera && camera->Filter() == m_material)
        camera->SetFilter(nullptr);
}

void PostEffectSaturation::Refresh()
{
    m_material->SetFloat("saturation", saturation);
}

// ---- The round hole

namespace {

template <float SpriteRendererCircleEffect::* Part>
void RegisterPart(std::string_view name)
{
    AnimatedProperties::Register(
        name,
        [](Node& node, float& value) {
            const Ref<SpriteRendererCircleEffect> circle = node.Get<SpriteRendererCircleEffect>();
            if (circle)
                value = (*circle).*Part;
            return bool(circle);
        },
        [](Node& node, float value) {
            const Ref<SpriteRendererCircleEffect> circle = node.Get<SpriteRendererCircleEffect>();
            if (circle)
                (*circle).*Part = value;
            return bool(circle);
        });
}

} // namespace

void SpriteRendererCircleEffect::Install()
{
    RegisterPart<&SpriteRendererCircleEffect::size>("circle.size");
    RegisterPart<&SpriteRendererCircleEffect::aspect>("circle.aspect");
    RegisterPart<&SpriteRendererCircleEffect::blur_size>("circle.blur");
}

void SpriteRendererCircleEffect::OnStart()
{
    const Ref<SpriteRenderer> sprite = GetNode().Get<SpriteRenderer>();
    if (!sprite)
        return;
    if (!sprite->GetMaterial())
        sprite->SetMaterial(Material::Create("Circle"));
    m_material = sprite->GetMaterial();
}

void SpriteRendererCircleEffect::OnLateUpdate()
{
    if (!m_material)
        return;
    Write("size", size, m_size);
    Write("aspect", aspect, m_aspect);
    Write("blur_size", blur_size, m_blurSize);
}

void SpriteRendererCircleEffect::Write(const char* name, float value, float& written)
{
    if (value != written)
        m_material->SetFloat(name, written = value);
}

// ---- Pictures of a camera

bool RenderTex::IsSuppoort()
{
    return Renderer::TryCurrent() != nullptr;
}

void RenderTex::Clip(int width, int height, Completion callback)
{
    m_callback.Drop();
    m_callback = std::move(callback);
    m_screen = RenderTexture::Create(width, height);
    GetNode().SetActive(true);
    GetNode().Get<Camera>()->SetTarget(m_screen.get(), false);
    StopAllRoutines();
    if (!StartRoutine(Capture()).IsRunning())
        Finish(); // the node is off: nobody would take the picture
}

// Waits one frame for the layout of what was just switched on.
Routine RenderTex::Capture()
{
    co_await NextStep();
    GetNode().Get<Camera>()->RenderOnce();
    co_await NextStep();
    if (m_screenShot && !m_screen->WritePng((Files::UserFolder() / "Screenshot.png").string()))
        Log::Error("RenderTex", "The screenshot can't be saved");
    Finish();
}

void RenderTex::Finish()
{
    GetNode().Get<Camera>()->SetTarget(nullptr);
    const std::shared_ptr<RenderTexture> taken = m_screen;
    std::exchange(m_callback, {})();
    if (m_screen != taken)
        return; // the callback wants another one
    m_screen.reset();
    GetNode().SetActive(false);
}

// Completes a capture that is cut short.
void RenderTex::OnDisable()
{
    if (m_screen)
        Finish();
}

} // namespace fernhill
