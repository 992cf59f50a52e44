#pragma once

#include "engine/draw/Gl.h"
#include "engine/draw/Renderer.h"

namespace fernhill::tests {

// How far the window's picture, of which only changed parts were drawn, is from one that is drawn as a whole now: the
// largest difference of a colour's part, 0 to 255. A picture goes one of two ways through the software driver, which
// differ by 2.
inline int PictureError(engine::Renderer& renderer, const engine::Window& window)
{
    const int width = int(window.Size().x), height = int(window.Size().y);
    std::string shown(size_t(width) * size_t(height) * 4, '\0');
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, shown.data());
    const std::string whole = renderer.Capture()->Read();
    int worst = 0;
    for (int y = 0; y < height; ++y) {
        const auto row = [&](const std::string& pixels, int at) {
            return reinterpret_cast<const unsigned char*>(pixels.data()) + size_t(at) * size_t(width) * 4;
        };
        const auto *below = row(shown, height - 1 - y),
                   *above = row(whole, y); // a texture's first row is its upper one
        for (int i = 0; i < width * 4; ++i) {
            if (i % 4 != 3)
                worst = std::max(worst, std::abs(below[i] - above[i]));
        }
    }
    return worst;
}

} // namespace fernhill::tests
