#pragma once

#include "engine/device/Window.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Camera.h"
#include "engine/scene/World.h"

namespace fernhill::engine {

// Draws what the cameras see, in the frame's Draw stage. A frame in which nothing visible changed isn't drawn again.
// Without a context it does nothing, so that rules run headless.
class Renderer final : public Object {
public:
    Renderer(World& world, Window& window);
    ~Renderer() override;

    static Renderer* TryCurrent();

    // Draws now and gives the picture: tests and screenshots. 0 = as large as the window. None without a context.
    std::shared_ptr<RenderTexture> Capture(int width = 0, int height = 0);

    // Only every so many changed frames reach the window; cameras that draw into textures miss none. For tests, where
    // nobody watches and drawing without a GPU costs more than all else.
    void SetFramesPerPicture(int frames);

    // Canvases draw their own trees: each registers as a layer, sorted by order.
    class Layer {
    public:
        virtual ~Layer() = default;
        virtual void Draw(Painter& painter, const Camera& camera) = 0;
        virtual int Order() const = 0; // among the camera's sorted pictures
    };
    void AddLayer(Ref<Camera> camera, Layer& layer);
    void RemoveLayer(Layer& layer);

    // Pictures: how many cameras drew; 0 when nothing had changed.
    struct Counts {
        int sprites = 0, batches = 0, pictures = 0;
    };
    Counts LastFrame() const;

private:
    struct Hidden;
    std::unique_ptr<Hidden> m_hidden;
};

} // namespace fernhill::engine
