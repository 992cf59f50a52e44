/*
 * Makes, fills and frees the OpenGL textures behind the pictures, and the framebuffers through
 * which cameras draw into some of them. Each opened context gets a number, and a texture keeps the
 * number of the one its handle came from. HasPixels compares the two, so that writing, reading and
 * deleting skip the handles of a closed context. Without a context the factories still give a
 * texture that knows its size.
 */
#include "engine/draw/Texture.h"

#include "engine/base/errors/GameError.h"
#include "engine/draw/Gl.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Writings.h"

#include <GLES3/gl32.h>
#include <cairo.h>

#include <cstring>

namespace fernhill::engine {

namespace gl {
namespace {
// Never counts down, so the number of a closed context can't come back and match an old handle.
int s_contexts = 0;
bool s_open = false;
uint64_t s_changes = 0;
} // namespace

int Context()
{
    return s_open ? s_contexts : 0;
}

void OpenContext()
{
    ++s_contexts;
    s_open = true;
}

void CloseContext()
{
    s_open = false;
}

PixelForm BlueFirst()
{
    // Starts at 0 while the first context is 1, so the first call asks the driver, and so does the
    // first one after a new context, whose extensions may differ.
    static int asked = 0;
    static PixelForm form;
    if (std::exchange(asked, s_contexts) != s_contexts) {
        const auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
        const bool known = extensions && std::strstr(extensions, "GL_EXT_texture_format_BGRA8888");
        // Without the extension, blue-first bytes are uploaded as if red came first; the true
        // tells Allocate to have both channels swapped when the texture is sampled.
        form = known ? PixelForm{GL_BGRA_EXT, GL_BGRA_EXT, false} : PixelForm{GL_RGBA8, GL_RGBA, true};
    }
    return form;
}

bool CanCopy()
{
    GLint major = 0, minor = 0;
    glGetIntegerv(GL_MAJOR_VERSION, &major);
    glGetIntegerv(GL_MINOR_VERSION, &minor);
    return std::pair(major, minor) >= std::pair(3, 2);
}

void Copy(Corner from, Corner to, int width, int height)
{
    glCopyImageSubData(from.texture, GL_TEXTURE_2D, 0, from.x, from.y, 0, to.texture, GL_TEXTURE_2D, 0, to.x, to.y, 0,
                       width, height, 1);
}

void Touch()
{
    ++s_changes;
}

uint64_t Changes()
{
    return s_changes;
}
} // namespace gl

// ---- Textures

Texture::Texture(int width, int height, bool opaque) : m_width(width), m_height(height), m_opaque(opaque)
{
    if (width <= 0 || height <= 0)
        throw GameError("A texture of " + std::to_string(width) + " x " + std::to_string(height) + " pixels can't be");
}

Texture::~Texture()
{
    Release();
}

std::shared_ptr<Texture> Texture::FromPixels(int width, int height, std::span<const std::byte> pixels, bool opaque)
{
    const std::shared_ptr<Texture> texture(new Texture(width, height, opaque));
    const size_t count = size_t(width) * size_t(height);
    // Four bytes a pixel, so 2 x 3 pixels need 24. With fewer, glTexImage2D would read past the
    // end.
    if (pixels.size() != count * 4)
        throw GameError("A texture of " + std::to_string(width) + " x " + std::to_string(height) + " pixels got " +
                        std::to_string(pixels.size()) + " bytes");
    if (gl::Context())
        texture->Allocate(pixels.data());
    return texture;
}

std::shared_ptr<Texture> Texture::Empty(int width, int height)
{
    const std::shared_ptr<Texture> texture(new Texture(width, height, false));
    // Passes real pixels, not null: for null, Allocate leaves out the swap of red and blue, which
    // later calls of Write rely on where the card lacks BGRA.
    if (gl::Context())
        texture->Allocate(Pixels(width, height).values.data());
    return texture;
}

void Texture::Allocate(const void* pixels) const
{
    const gl::PixelForm form = gl::BlueFirst();
    m_context = gl::Context();
    glGenTextures(1, &m_handle);
    glBindTexture(GL_TEXTURE_2D, m_handle);
    glTexImage2D(GL_TEXTURE_2D, 0, form.stored, m_width, m_height, 0, form.given, GL_UNSIGNED_BYTE, pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (form.swapped && pixels) { // what cameras draw is in the card's own order
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_R, GL_BLUE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_B, GL_RED);
    }
}

bool Texture::HasPixels() const
{
    return m_handle && m_context == gl::Context();
}

void Texture::Write(int x, int y, int width, int height, const void* pixels, int stride)
{
    if (!HasPixels())
        return;
    glBindTexture(GL_TEXTURE_2D, m_handle);
    // OpenGL counts this in pixels: a stride of 4096 bytes is 1024. It goes back to 0 below
    // because the setting outlives the call, and Allocate passes rows without gaps.
    glPixelStorei(GL_UNPACK_ROW_LENGTH, stride / 4);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, gl::BlueFirst().given, GL_UNSIGNED_BYTE, pixels);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    Writings::Note(*this, {float(x), float(y), float(width), float(height)});
    gl::Touch();
}

void Texture::Release()
{
    // Must come before m_source is cleared: DropPixels takes only textures with a source off the
    // resident list, and Sweep would later follow a dangling pointer.
    DropPixels();
    Writings::Note(*this); // another one may get its address
    m_lost = true;
    m_source = m_halfSource = nullptr;
    m_unpacking.reset();
    m_half.reset();
    gl::Touch();
}

// ---- Textures that cameras draw into

std::shared_ptr<RenderTexture> RenderTexture::Create(int width, int height, bool opaque)
{
    const std::shared_ptr<RenderTexture> texture(new RenderTexture(width, height, opaque));
    if (!gl::Context())
        return texture;
    texture->Allocate(nullptr);
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &texture->m_frame);
    glBindFramebuffer(GL_FRAMEBUFFER, texture->m_frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->m_handle, 0);
    const bool complete = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
    if (complete) {
        // New storage has undefined contents, and an active scissor test would limit the clear to
        // its rectangle.
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    if (!complete)
        throw GameError("No camera can draw into a texture of " + std::to_string(width) + " x " +
                        std::to_string(height) + " pixels");
    return texture;
}

RenderTexture::~RenderTexture()
{
    if (HasPixels())
        glDeleteFramebuffers(1, &m_frame);
}

// Piece by piece, each as long as the way: the driver copies nothing onto itself.
bool RenderTexture::Shift(int right, int down)
{
    if (!HasPixels() || !gl::CanCopy())
        return false;
    // One of right and down must be 0. Width 100 moved right by 30 leaves 70 to copy: 40 to 70, 10
    // to 40, then 0 to 30, in pieces of 30, 30 and 10. Starting at the edge it moves towards reads
    // each piece before it is overwritten.
    const int way = right + down, length = right ? m_width : m_height, rest = length - std::abs(way);
    for (int done = 0; way != 0 && done < rest; done += std::abs(way)) {
        const int size = std::min(std::abs(way), rest - done);
        const int to = way > 0 ? length - done - size : done, from = to - way;
        if (right)
            gl::Copy({m_handle, from, 0}, {m_handle, to, 0}, size, m_height);
        else
            gl::Copy({m_handle, 0, from}, {m_handle, 0, to}, m_width, size);
    }
    Writings::Note(*this);
    return true;
}

std::string RenderTexture::Read() const
{
    if (!HasPixels())
        return {};
    std::string pixels(size_t(m_width) * size_t(m_height) * 4, '\0');
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, m_frame);
    glReadPixels(0, 0, m_width, m_height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before));
    return pixels;
}

bool RenderTexture::WritePng(const std::string& file) const
{
    std::string pixels = Read();
    if (pixels.empty())
        return false;
    // Read gives red first, while Cairo's 32-bit pixels have blue first in little-endian memory.
    for (size_t i = 0; i < pixels.size(); i += 4)
        std::swap(pixels[i], pixels[i + 2]);
    // The surface borrows the string's memory, so pixels has to outlive it.
    cairo_surface_t* const picture = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_ARGB32, m_width, m_height, m_width * 4);
    const cairo_status_t status = cairo_surface_write_to_png(picture, file.c_str());
    cairo_surface_destroy(picture);
    return status == CAIRO_STATUS_SUCCESS;
}

} // namespace fernhill::engine
