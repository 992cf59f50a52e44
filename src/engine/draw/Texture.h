#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/values/Math.h"

#include <cstddef>
#include <functional>
#include <memory>
#include <span>
#include <string>

namespace fernhill::engine {

struct Pixels;

// Pixels that can be drawn. Works without a renderer too: then it only knows its size.
class Texture : public Object {
public:
    // Produces the pixels of a stored texture, any number of times and on any thread.
    using Source = std::function<Pixels()>;

    // Uploads the pixels now: premultiplied BGRA, rows from top to bottom.
    static std::shared_ptr<Texture> FromPixels(int width, int height, std::span<const std::byte> pixels,
                                               bool opaque = false);
    // Costs memory only while it is drawn. `halfSource` is a shortcut to the half-size version.
    static std::shared_ptr<Texture> Stored(int width, int height, bool opaque, Source source, Source halfSource = {});
    // PNG or JPEG from outside; none when it can't be decoded.
    static std::shared_ptr<Texture> Decode(std::span<const std::byte> encoded);
    // To be filled piece by piece.
    static std::shared_ptr<Texture> Empty(int width, int height);

    ~Texture() override;
    int Width() const { return m_width; }
    int Height() const { return m_height; }

    // An atlas that was unloaded leaves its sprites without pixels: they draw nothing.
    bool IsLost() const { return m_lost; }
    void Release();

    // Starts unpacking on a worker thread. Drawing waits for the result, so a picture is never late.
    void Prefetch() const;
    void Evict() const;            // frees the memory of a stored texture until it is drawn again
    static size_t ResidentBytes(); // of all stored textures

    // The same picture at a half, a quarter and so on of its size; linear filtering alone would alias there.
    // A texture that isn't stored gives itself.
    const Texture& Smaller(int halvings) const;

    // Premultiplied BGRA, as in Cairo. `stride` counts bytes.
    void Write(int x, int y, int width, int height, const void* pixels, int stride);

protected:
    friend class Batches;
    friend class Programs;
    friend class Renderer;
    friend class RenderTexture;
    Texture(int width, int height, bool opaque);
    void Allocate(const void* pixels) const;
    bool HasPixels() const; // in the current context
    unsigned Handle() const // for drawing
    {
        Prepare();
        m_drawnIn = s_picture;
        return m_handle;
    }

    int m_width, m_height;
    bool m_opaque, m_lost = false;
    mutable unsigned m_handle = 0;
    mutable int m_context = 0;

private:
    // --- Stored textures: Texture_Stored.cpp
    class Unpacking;
    bool NeedsUnpacking() const;
    void Prepare() const;
    void DropPixels() const;
    static void Sweep(); // once a second: drops what the last few seconds and the present picture don't show

    static inline uint64_t s_picture = 1;       // counts the drawn frames
    static inline bool s_prefersHalves = false; // the window has at most half the design size

    Source m_source, m_halfSource;
    int m_halvings = 0; // from the full size to this one
    mutable std::shared_ptr<Texture> m_half;
    mutable std::shared_ptr<Unpacking> m_unpacking;
    mutable uint64_t m_drawnIn = 0;
    mutable int m_idleSweeps = 0;
};

// A texture that cameras draw into.
class RenderTexture final : public Texture {
public:
    // Opaque when its camera fills all of it.
    static std::shared_ptr<RenderTexture> Create(int width, int height, bool opaque = false);
    ~RenderTexture() override;
    // Moves the whole picture, either to the side or up and down, and leaves what lies there now behind. False when the
    // driver can't.
    bool Shift(int right, int down);
    // Pixels as they are now, premultiplied RGBA from top to bottom; empty without a renderer.
    std::string Read() const;
    bool WritePng(const std::string& file) const;

private:
    using Texture::Texture;
    unsigned m_frame = 0;
    friend class Renderer;
};

} // namespace fernhill::engine
