#pragma once

#include "engine/base/Math.h"
#include "engine/base/Ref.h"

#include <cstddef>
#include <memory>
#include <span>
#include <string>

namespace fernhill::engine {

// Pixels that can be drawn. Works without a renderer too: then it only knows its size.
class Texture : public Object {
public:
    // Premultiplied, blue first, rows from top to bottom. With a keeper, the pixels stay where they are until they are
    // first drawn or prepared; a later window gets them, too.
    static std::shared_ptr<Texture> FromPixels(int width, int height, std::span<const std::byte> pixels,
                                               bool opaque = false, std::shared_ptr<const void> keeper = {});
    // PNG or JPEG from outside; none when it can't be decoded.
    static std::shared_ptr<Texture> Decode(std::span<const std::byte> encoded);
    // To be filled piece by piece.
    static std::shared_ptr<Texture> Empty(int width, int height);

    ~Texture() override;
    int Width() const { return m_width; }
    int Height() const { return m_height; }
    bool IsOpaque() const { return m_opaque; }

    // An atlas that was unloaded leaves its sprites without pixels: they draw nothing.
    bool IsLost() const { return m_lost; }
    void Release();

    bool Prepare() const; // hands kept pixels to the card before they are needed; false when there is nothing to do

    // The same picture in a half, a quarter and so on of its size, for where it is seen that small: the card looks at
    // four pixels only, and those between them would sparkle. Itself when its pixels aren't kept.
    const Texture& Smaller(int halvings) const;

    // Premultiplied, blue first, as Cairo keeps its pictures. `stride` counts bytes.
    void Write(int x, int y, int width, int height, const void* pixels, int stride);

protected:
    friend class Batches;
    friend class Programs;
    friend class Renderer;
    friend class RenderTexture;
    Texture(int width, int height, bool opaque);
    void Allocate(const void* pixels) const;
    bool HasPixels() const; // in the context of now
    unsigned Handle() const
    {
        Prepare();
        return m_handle;
    }

    int m_width, m_height;
    bool m_opaque, m_lost = false;
    mutable unsigned m_handle = 0;
    mutable int m_context = 0;
    const void* m_kept = nullptr;
    std::shared_ptr<const void> m_keeper;
    mutable std::shared_ptr<Texture> m_half;
};

// A texture that cameras draw into.
class RenderTexture final : public Texture {
public:
    static std::shared_ptr<RenderTexture> Create(int width, int height);
    ~RenderTexture() override;
    // Pixels as they are now, premultiplied RGBA from top to bottom; empty without a renderer.
    std::string Read() const;
    bool WritePng(const std::string& file) const;

private:
    using Texture::Texture;
    unsigned m_frame = 0;
    friend class Renderer;
};

} // namespace fernhill::engine
