// Stored textures: unpacked when they are needed, dropped when they have not been drawn for a while.

#include "engine/base/tasks/WorkerPool.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Texture.h"

#include <mutex>

namespace fernhill::engine {

namespace {

constexpr int SweepsUntilDropped = 6;

// The stored textures whose pixels are on the card. Never destroyed, since static sprites outlive other statics.
std::vector<const Texture*>& Resident()
{
    static auto& textures = *new std::vector<const Texture*>;
    return textures;
}

} // namespace

// One run of a texture's source, by a worker or by the main thread, whichever gets to it first.
class Texture::Unpacking final : public WorkerPool::Job {
public:
    Unpacking(const Texture& texture) : m_texture(texture), m_source(texture.m_source) {}

    // Can be called once. A delivered job lives until the end of its frame, and must not keep its pixels till then.
    Pixels Take()
    {
        Unpack();
        return std::move(*m_pixels);
    }

private:
    void Run() override
    {
        try {
            Unpack();
        } catch (const std::exception&) { // Prepare tries again, and reports it on the main thread
        }
    }

    void Unpack()
    {
        const std::scoped_lock lock(m_mutex);
        if (!m_pixels)
            m_pixels = m_source();
    }

    void Deliver() override
    {
        if (!m_texture || m_texture->m_unpacking.get() != this)
            return;
        m_texture->Prepare();
        gl::Touch(); // the last frame may have used a larger texture in its place
    }

    Ref<const Texture> m_texture;
    const Source m_source;
    std::mutex m_mutex;
    std::optional<Pixels> m_pixels; // empty, but there, once they were taken
};

std::shared_ptr<Texture> Texture::Stored(int width, int height, bool opaque, Source source, Source halfSource)
{
    const std::shared_ptr<Texture> texture(new Texture(width, height, opaque));
    texture->m_source = std::move(source);
    texture->m_halfSource = std::move(halfSource);
    return texture;
}

const Texture& Texture::Smaller(int halvings) const
{
    if (halvings <= 0 || !m_source || (m_width == 1 && m_height == 1))
        return *this;
    if (!m_half) {
        m_half = Stored((m_width + 1) / 2, (m_height + 1) / 2, m_opaque,
                        m_halfSource ? m_halfSource : [source = m_source] { return source().Halved(); });
        m_half->m_halvings = m_halvings + 1;
    }
    return m_half->Smaller(halvings - 1);
}

void Texture::Prefetch() const
{
    Batches::Unpack(Smaller(s_prefersHalves && m_halvings == 0 ? 1 : 0));
}

void Batches::Unpack(const Texture& texture)
{
    if (!texture.NeedsUnpacking() || texture.m_unpacking)
        return;
    texture.m_unpacking = std::make_shared<Texture::Unpacking>(texture);
    WorkerPool::Current().Add(texture.m_unpacking);
}

bool Texture::NeedsUnpacking() const
{
    return m_source && gl::Context() && !HasPixels();
}

void Texture::Prepare() const
{
    m_idleSweeps = 0;
    if (!NeedsUnpacking())
        return;
    const std::shared_ptr<Unpacking> unpacking = std::exchange(m_unpacking, nullptr);
    Allocate((unpacking ? unpacking->Take() : m_source()).values.data());
    if (std::ranges::find(Resident(), this) == Resident().end())
        Resident().push_back(this);
}

void Texture::DropPixels() const
{
    if (HasPixels())
        glDeleteTextures(1, &m_handle);
    m_handle = 0;
    if (m_source)
        std::erase(Resident(), this);
}

void Texture::Evict() const
{
    if (m_source)
        DropPixels();
    if (m_half)
        m_half->Evict();
}

void Texture::Sweep()
{
    for (size_t i = Resident().size(); i-- > 0;) {
        const Texture& texture = *Resident()[i];
        if (texture.m_drawnIn == s_picture) {
            texture.m_idleSweeps = 0;
        } else if (++texture.m_idleSweeps > SweepsUntilDropped) {
            texture.DropPixels();
            gl::Touch(); // a page may have waited for its room
        }
    }
}

size_t Texture::ResidentBytes()
{
    size_t bytes = 0;
    for (const Texture* texture : Resident())
        bytes += texture->HasPixels() ? size_t(texture->m_width) * size_t(texture->m_height) * sizeof(uint32_t) : 0;
    return bytes;
}

} // namespace fernhill::engine
