/*
 * Turns an encoded PNG or JPEG into a stored texture. Decode picks the decoder by the PNG
 * signature and tries everything else as JPEG; both check the size before they unpack and hand
 * back a Cairo surface. Its pixels are then compressed into the texture's source, and reach the
 * card when the texture is prepared for drawing.
 */
#include "engine/base/errors/Log.h"
#include "engine/draw/Pixels.h"
#include "engine/draw/Texture.h"

#include <cairo.h>

#include <csetjmp>
#include <cstdio>
#include <cstring>

#include <jpeglib.h>

namespace fernhill::engine {
namespace {

// Every graphics card takes this size. A larger one from the web is refused.
constexpr int LargestSide = 4096;

struct SurfaceRelease {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
};
using Surface = std::unique_ptr<cairo_surface_t, SurfaceRelease>;

bool IsSane(uint32_t width, uint32_t height)
{
    return width > 0 && height > 0 && width <= LargestSide && height <= LargestSide;
}

uint32_t BigEndian(std::span<const std::byte> bytes, size_t at)
{
    uint32_t value = 0;
    for (size_t i = 0; i < 4; ++i)
        value = value << 8 | uint32_t(bytes[at + i]);
    return value;
}

// After 8 signature bytes come the length and the name of the first chunk, 4 bytes each, so the
// width is at 16, the height at 20, and 24 bytes hold both.
Surface DecodePng(std::span<const std::byte> encoded)
{
    // Checks the size in the header first, so that a small file can't ask for gigabytes.
    if (encoded.size() < 24 || !IsSane(BigEndian(encoded, 16), BigEndian(encoded, 20)))
        return nullptr;
    // Cairo calls this repeatedly, and the span is the cursor: with 10 bytes left, a request for 4
    // leaves 6. Asking for more than is left gives an error surface, which Decode refuses.
    const auto read = [](void* rest, unsigned char* to, unsigned count) {
        auto& left = *static_cast<std::span<const std::byte>*>(rest);
        if (left.size() < count)
            return CAIRO_STATUS_READ_ERROR;
        std::memcpy(to, left.data(), count);
        left = left.subspan(count);
        return CAIRO_STATUS_SUCCESS;
    };
    return Surface(cairo_image_surface_create_from_png_stream(read, &encoded));
}

struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf back;
};

// libjpeg reports errors by longjmp, so no local variable here may have a destructor.
bool ReadJpeg(std::span<const std::byte> encoded, jpeg_decompress_struct& jpeg, JpegErrors& errors, Surface& picture)
{
    // Gives 0 at first; after an error, longjmp returns here with 1. The jump works only while
    // this function runs, and DecodeJpeg owns whatever needs cleaning up.
    if (setjmp(errors.back))
        return false;
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(encoded.data()), encoded.size());
    jpeg_read_header(&jpeg, TRUE);
    if (!IsSane(jpeg.image_width, jpeg.image_height))
        return false;
    // Must stand between reading the header, which sets a default, and the start. Matches the byte
    // order of RGB24 in little-endian memory.
    jpeg.out_color_space = JCS_EXT_BGRX;
    jpeg_start_decompress(&jpeg);
    picture.reset(cairo_image_surface_create(CAIRO_FORMAT_RGB24, int(jpeg.output_width), int(jpeg.output_height)));
    unsigned char* const pixels = cairo_image_surface_get_data(picture.get());
    const int stride = cairo_image_surface_get_stride(picture.get());
    // If the surface has no memory, no row is read, and jpeg_finish_decompress then raises an
    // error for the missing rows, which ends in false.
    while (pixels && jpeg.output_scanline < jpeg.output_height) {
        unsigned char* row = pixels + jpeg.output_scanline * unsigned(stride);
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    cairo_surface_mark_dirty(picture.get());
    return jpeg_finish_decompress(&jpeg);
}

Surface DecodeJpeg(std::span<const std::byte> encoded)
{
    jpeg_decompress_struct jpeg = {};
    JpegErrors errors = {};
    jpeg.err = jpeg_std_error(&errors);
    errors.error_exit = [](j_common_ptr about) { std::longjmp(static_cast<JpegErrors*>(about->err)->back, 1); };
    errors.output_message = [](j_common_ptr) {};
    Surface picture;
    const bool read = ReadJpeg(encoded, jpeg, errors, picture);
    jpeg_destroy_decompress(&jpeg);
    return read ? std::move(picture) : nullptr;
}

} // namespace

std::shared_ptr<Texture> Texture::Decode(std::span<const std::byte> encoded)
{
    static constexpr unsigned char png[] = {0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
    const bool isPng = encoded.size() > sizeof png && std::memcmp(encoded.data(), png, sizeof png) == 0;
    const std::shared_ptr<cairo_surface_t> picture = isPng ? DecodePng(encoded) : DecodeJpeg(encoded);
    // A missing picture counts as an invalid format, so the check below stops before it asks for a
    // status. Other formats are refused because the copy expects 32-bit pixels.
    const cairo_format_t format = picture ? cairo_image_surface_get_format(picture.get()) : CAIRO_FORMAT_INVALID;
    const bool opaque = format == CAIRO_FORMAT_RGB24;
    if ((!opaque && format != CAIRO_FORMAT_ARGB32) || cairo_surface_status(picture.get()) != CAIRO_STATUS_SUCCESS) {
        Log::Warning("Texture", "A picture of " + std::to_string(encoded.size()) + " bytes can't be decoded");
        return nullptr;
    }

    const int width = cairo_image_surface_get_width(picture.get()),
              height = cairo_image_surface_get_height(picture.get());
    Pixels pixels(width, height); // rows of 32-bit pixels have no padding
    std::memcpy(pixels.values.data(), cairo_image_surface_get_data(picture.get()),
                pixels.values.size() * sizeof(uint32_t));
    for (uint32_t& pixel : pixels.values)
        pixel |= opaque ? 0xff000000 : 0; // Cairo leaves this byte undefined
    // Compresses once, here. The source owns the result, so it can run again after the encoded
    // bytes and the surface are gone.
    return Stored(width, height, opaque, [compressed = pixels.Compress(), width, height] {
        return Pixels::Decompress(width, height, compressed);
    });
}

} // namespace fernhill::engine
