#include "engine/draw/Renderer.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Gl.h"
#include "engine/draw/PictureList.h"
#include "engine/draw/TextPictures.h"
#include "engine/draw/ThriftyView.h"
#include "engine/draw/Writings.h"

#include <malloc.h>

namespace fernhill::engine {
namespace {
Renderer* s_current = nullptr;
constexpr float HalfDesignHeight = 1200;
constexpr double SweepInterval = 1;                             // seconds
constexpr int OwnMappingFrom = 256 << 10, KeptMemory = 4 << 20; // bytes; the latter for each thread
constexpr int SheetWidth = 2048, SheetHeight = 256;
} // namespace

struct Renderer::Hidden {
    struct Joined {
        Ref<Camera> camera;
        Layer* layer;
    };
    struct Film {
        const RenderTexture* target;
        int left; // on the sheet
    };
    struct Ordered {
        Layer* layer; // null when it was removed during the drawing
        int order;
    };

    Hidden(World& world, Window& window) : world(world), window(window), pictures(world) {}

    void DrawFrame();
    void SweepTextures();
    static void FitTextures(Vec2 screen) { Texture::s_prefersHalves = screen.y <= HalfDesignHeight; }
    void DrawCameras(RenderTexture* screen, Vec2 size, bool onlyTextures = false);
    bool FilmOnSheet(const Camera& camera, const RenderTexture& target);
    void FinishSheet();
    bool DrawChanges(Vec2 size);
    void ShowCamera(const Camera& camera, const RenderTexture* target, Vec2 size, bool first);
    void ShowPictures(const Camera& camera, const RenderTexture* target, Box region);
    void ShowFiltered(const Camera& camera, const RenderTexture* target, Box region);
    void DrawWorld(const Camera& camera, Painter& painter);

    World& world;
    Window& window;
    PictureList pictures;
    std::unique_ptr<Batches> batches;
    std::shared_ptr<RenderTexture> unfiltered; // what a camera with a filter sees
    std::shared_ptr<RenderTexture> sheet;      // small films, side by side
    std::vector<Film> films;                   // that lie only there
    bool isFiltered = false;                   // one of the window's cameras has a filter
    Changes changes;
    std::shared_ptr<RenderTexture> kept; // the window's picture
    bool isKeptFresh = false;
    std::vector<Joined> layers;
    std::vector<Ordered> seen; // by the camera that draws
    uint64_t drawnWorld = ~0ull, drawnElse = ~0ull;
    double nextSweep = 0;
    int framesPerPicture = 1, framesSincePicture = 0;
    Counts counts;
    std::vector<Subscription> subscriptions;
};

Renderer::Renderer(World& world, Window& window) : m_hidden(std::make_unique<Hidden>(world, window))
{
    s_current = this;
    world.SetScreenSize(window.Size());
    if (window.HasContext()) {
        // Without the first, the allocator raises its threshold, and most freed pictures never go back to the system.
        // The second keeps some for the next picture that is unpacked: fresh ones cost more than the unpacking.
        mallopt(M_MMAP_THRESHOLD, OwnMappingFrom);
        mallopt(M_TRIM_THRESHOLD, KeptMemory);
        Hidden::FitTextures(window.Size());
        gl::OpenContext();
        m_hidden->batches = std::make_unique<Batches>();
    }
    m_hidden->subscriptions.push_back(world.GetFrame().On(Stage::Draw, {*this, [this] { m_hidden->DrawFrame(); }}));
    const auto onResize = [this, &world, &window] {
        m_hidden->changes.Forget();
        m_hidden->kept.reset();
        world.SetScreenSize(window.Size());
        world.Touch();
    };
    m_hidden->subscriptions.push_back(window.OnResize.Subscribe({*this, onResize}));
}

Renderer::~Renderer()
{
    if (s_current == this)
        s_current = nullptr;
    if (m_hidden->batches) {
        m_hidden->batches.reset();
        m_hidden->unfiltered.reset();
        m_hidden->sheet.reset();
        m_hidden->kept.reset();
        gl::CloseContext();
    }
}

Renderer* Renderer::TryCurrent()
{
    return s_current;
}

void Renderer::AddLayer(Ref<Camera> camera, Layer& layer)
{
    m_hidden->layers.push_back({camera, &layer});
    m_hidden->world.Touch();
}

void Renderer::RemoveLayer(Layer& layer)
{
    std::erase_if(m_hidden->layers, [&](const Hidden::Joined& joined) { return joined.layer == &layer; });
    for (Hidden::Ordered& one : m_hidden->seen) {
        if (one.layer == &layer)
            one.layer = nullptr;
    }
    m_hidden->world.Touch();
}

Renderer::Counts Renderer::LastFrame() const
{
    return m_hidden->counts;
}

void Renderer::SetFramesPerPicture(int frames)
{
    m_hidden->framesPerPicture = frames;
}

std::shared_ptr<RenderTexture> Renderer::Capture(int width, int height)
{
    if (!m_hidden->batches)
        return nullptr;
    const Vec2 window = m_hidden->window.Size();
    const std::shared_ptr<RenderTexture> picture =
        RenderTexture::Create(width > 0 ? width : int(window.x), height > 0 ? height : int(window.y));
    m_hidden->DrawCameras(picture.get(), {float(picture->Width()), float(picture->Height())});
    return picture;
}

void Renderer::Hidden::DrawFrame()
{
    counts = {};
    SweepTextures();
    if (!batches || (drawnWorld == world.Changes() && drawnElse == gl::Changes()))
        return;
    // Read before drawing: a change during the drawing asks for another frame.
    drawnWorld = world.Changes();
    drawnElse = gl::Changes();
    const bool isSkipped = ++framesSincePicture < framesPerPicture;
    const Vec2 size = window.Size();
    DrawCameras(nullptr, size, isSkipped);
    if (!isSkipped) {
        framesSincePicture = 0;
        if (DrawChanges(size))
            window.Present();
        Writings::Clear();
    }
    counts.sprites = batches->Sprites();
    counts.batches = batches->Count();
}

// Software rendering costs more than all else, so without a graphics card only what has changed is drawn: into a
// texture that keeps the rest, since a window may forget its picture. While most of it changes, that would be a detour.
bool Renderer::Hidden::DrawChanges(Vec2 size)
{
    const PixelBox all{0, 0, int(size.x), int(size.y)};
    const auto parts = batches->HasCard() || isFiltered ? std::nullopt : changes.Find(batches->MakeMarks(), all);
    if (!parts) {
        if (isFiltered)
            changes.Forget();
        isKeptFresh = false;
        batches->End(0);
    } else if (parts->empty()) {
        batches->Drop();
        return false;
    } else {
        if (!kept || kept->Width() != all.right || kept->Height() != all.top) {
            kept = RenderTexture::Create(all.right, all.top);
            isKeptFresh = false;
        }
        const bool isWhole = !std::exchange(isKeptFresh, true);
        batches->EndMirrored(kept->m_frame, all.top, isWhole ? std::span<const PixelBox>() : *parts);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, kept->m_frame);
        glDisable(GL_SCISSOR_TEST);
        glBlitFramebuffer(0, 0, all.right, all.top, 0, all.top, all.right, 0, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    }
    return true;
}

void Renderer::Hidden::SweepTextures()
{
    const double now = world.GetFrame().Time().RealTime();
    if (!batches || now < nextSweep)
        return;
    nextSweep = now + SweepInterval;
    Texture::Sweep();
    if (unfiltered && unfiltered->m_drawnIn != Texture::s_picture)
        unfiltered.reset();
}

// Cameras that draw into textures come first, so that the window shows their new content. What the others see is left
// in `batches`, unless it goes into a picture.
void Renderer::Hidden::DrawCameras(RenderTexture* screen, Vec2 size, bool onlyTextures)
{
    ++Texture::s_picture;
    FitTextures(size);
    TextPictures::BeginFrame();
    batches->ResetCounts();
    counts = {};
    isFiltered = false;
    const std::vector<Ref<Camera>>& cameras = Camera::All(world);
    for (const bool intoTexture : {true, false}) {
        if (onlyTextures && !intoTexture)
            break;
        bool first = !intoTexture;
        for (size_t i = 0; i < cameras.size(); ++i) {
            const Ref<Camera> camera = cameras[i];
            if (!camera || bool(camera->Target()) != intoTexture || !camera->TakeTurn())
                continue;
            const RenderTexture* const target = intoTexture ? camera->Target().Get() : screen;
            if (intoTexture && FilmOnSheet(*camera, *target)) {
                ++counts.pictures;
                continue;
            }
            ShowCamera(*camera, target, intoTexture ? camera->TargetSize() : size, std::exchange(first, false));
            ++counts.pictures;
            if (intoTexture) {
                batches->End(target->m_frame);
                Writings::Note(*target);
            }
        }
        FinishSheet();
    }
    if (screen)
        batches->End(screen->m_frame);
}

// For the software driver, changing the target costs more than a small film: so these are drawn side by side, and
// copied from there. False when this one isn't.
bool Renderer::Hidden::FilmOnSheet(const Camera& camera, const RenderTexture& target)
{
    const int width = target.Width(), height = target.Height();
    const bool fits = !batches->HasCard() && gl::CanCopy() && width <= SheetWidth && height <= SheetHeight &&
                      camera.ClearMode() == Camera::Clear::Color && camera.Viewport() == Box{0, 0, 1, 1} &&
                      !camera.Filter();
    int left = films.empty() ? 0 : films.back().left + films.back().target->Width();
    if (!fits || left + width > SheetWidth) {
        FinishSheet();
        left = 0;
    }
    if (!fits)
        return false;
    ShowPictures(camera, &target, {float(left), 0, float(width), float(height)});
    const bool showsOthers = std::ranges::any_of(films, [&](const Film& film) { return batches->Shows(*film.target); });
    films.push_back({&target, left});
    if (showsOthers) // which aren't ready yet
        FinishSheet();
    return !showsOthers;
}

void Renderer::Hidden::FinishSheet()
{
    if (films.empty())
        return;
    if (!sheet)
        sheet = RenderTexture::Create(SheetWidth, SheetHeight);
    batches->End(sheet->m_frame);
    for (const Film& film : films) {
        gl::Copy({sheet->m_handle, film.left, 0}, {film.target->m_handle, 0, 0}, film.target->Width(),
                 film.target->Height());
        Writings::Note(*film.target);
    }
    films.clear();
}

void Renderer::Hidden::ShowCamera(const Camera& camera, const RenderTexture* target, Vec2 size, bool first)
{
    // A texture's first row is its upper one, the window's is the lower one.
    const Box viewport = camera.Viewport();
    const Box region{viewport.x * size.x, (target ? 1 - viewport.Top() : viewport.y) * size.y, viewport.width * size.x,
                     viewport.height * size.y};

    // The buffer's old content is undefined, so it is cleared unless this camera clears all of it.
    if (first && (camera.ClearMode() != Camera::Clear::Color || viewport != Box{0, 0, 1, 1} || camera.Filter()))
        batches->Begin({.region = {0, 0, size.x, size.y}, .ground = Color{0, 0, 0, 1}});
    if (camera.Filter())
        ShowFiltered(camera, target, region);
    else
        ShowPictures(camera, target, region);
}

void Renderer::Hidden::ShowPictures(const Camera& camera, const RenderTexture* target, Box region)
{
    const Matrix back = Matrix::Of({}, camera.GetNode().WorldAngles(), Vec3::All(1)).Inverse();
    const Matrix& place = camera.GetNode().ToWorld();
    const float wide = 1 / (camera.HalfHeight() * camera.Aspect()), high = (target ? -1 : 1) / camera.HalfHeight();
    View view;
    view.x = place.t[0];
    view.y = place.t[1];
    for (int i = 0; i < 2; ++i) {
        view.right[i] = float(i == 0 ? back.m[0][0] : back.m[0][1]) * wide;
        view.up[i] = float(i == 0 ? back.m[1][0] : back.m[1][1]) * high;
    }
    view.region = region;
    view.isFleeting = !target;
    view.isThrifty = bool(camera.GetNode().Get<ThriftyView>());
    if (camera.ClearMode() == Camera::Clear::Color)
        view.ground = camera.ClearColor();
    batches->Begin(view);
    Painter painter(*batches);
    DrawWorld(camera, painter);
}

// Draws into a texture first, and that one through the camera's filter.
void Renderer::Hidden::ShowFiltered(const Camera& camera, const RenderTexture* target, Box region)
{
    isFiltered |= !target;
    batches->End(target ? target->m_frame : 0); // what lies below
    const Box whole{0, 0, std::max(1.0f, std::round(region.width)), std::max(1.0f, std::round(region.height))};
    const int width = int(whole.width), height = int(whole.height);
    if (!unfiltered || unfiltered->Width() != width || unfiltered->Height() != height)
        unfiltered = RenderTexture::Create(width, height);
    batches->Begin({.region = whole, .ground = Color{0, 0, 0, 0}});
    ShowPictures(camera, unfiltered.get(), whole);
    batches->End(unfiltered->m_frame);

    View view{.region = region};
    if (target)
        view.up[1] = -1;
    batches->Begin(view);
    Painter(*batches).Quad(*unfiltered, whole, Matrix(), {-1, -1, 2, 2}, {}, camera.Filter().get());
}

// Draws the sorted pictures, and each canvas after the pictures of the same order.
void Renderer::Hidden::DrawWorld(const Camera& camera, Painter& painter)
{
    seen.clear();
    for (const Joined& joined : layers) {
        if (joined.camera.Get() != &camera)
            continue;
        const int order = joined.layer->Order();
        const auto above = std::upper_bound(seen.begin(), seen.end(), order,
                                            [](int o, const Ordered& other) { return o < other.order; });
        seen.insert(above, {joined.layer, order});
    }
    const auto draw = [this](auto&& work) {
        if (!Guarded("Renderer", work))
            batches->EndClips();
    };
    size_t next = 0;
    const auto drawLayers = [&](int below) {
        for (; next < seen.size() && seen[next].order < below; ++next) {
            if (Layer* const layer = seen[next].layer)
                draw([&] { layer->Draw(painter, camera); });
        }
    };

    const std::span<const PictureList::Item> items = pictures.Sorted();
    for (const PictureList::Item& item : items) {
        if (!camera.Sees(item.drawable->GetNode().Layer()))
            continue;
        if (next < seen.size())
            drawLayers(item.order);
        draw([&] { item.drawable->Draw(painter); });
    }
    drawLayers(INT_MAX);
}

} // namespace fernhill::engine
