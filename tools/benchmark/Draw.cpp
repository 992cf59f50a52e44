/*
 * Compares the frame rates of three programs that draw one and the same scene: a background and a
 * number of turning sprites from an atlas. Movers and Pixels give all three the same motion and
 * the same pictures, and a subclass of Way turns these into draw calls. Rate builds a way, lets it
 * draw for 0.4 seconds and destroys it, so the ways don't exist side by side. Draws end with
 * glFinish, which makes the rate count finished frames and not queued ones.
 */
#include "benchmark/Benchmark.h"

#include "engine/base/errors/GameError.h"
#include "engine/base/values/Random.h"
#include "engine/draw/Renderer.h"

#include <GLES3/gl3.h>
// The extensions need the types of the header above.
#include <GLES2/gl2ext.h>
#include <SDL.h>

#include <numbers>
#include <string>

// The same moving sprites in three ways: through the engine's nodes and components, with plain SDL_Renderer, and by a
// program written for nothing else.
namespace fernhill::benchmark {

using namespace engine;

namespace {

// The atlas has 2048 / 64 = 32 cells in a row, 1024 in all.
constexpr int Width = 1080, Height = 2400, Atlas = 2048, Cell = 64;
constexpr float Alpha = 0.9f;

// A sprite's centre in pixels and its turn in radians. One speed drives both: at 0.1 a step turns
// it by 0.1 and shifts it by 2 pixels. y stays as it was drawn at random.
struct Mover {
    float x, y, turn, speed;
    int cell; // of the atlas

    void Step()
    {
        turn += speed;
        x += speed * 20;
        // Who leaves on one side comes in on the other: -1 becomes 1080, and 1081 becomes 0.
        if (x < 0 || x > Width)
            x = x < 0 ? float(Width) : 0;
    }
};

std::vector<Mover> Movers(int count)
{
    // The fixed seed gives each call the same list, so the three ways draw the same sprites.
    Random random{7};
    std::vector<Mover> movers;
    // The braces fix the order of the random draws from left to right. The last bound is worked
    // out from the left too: 2048 / 64 * 2048 / 64 = 1024, the number of cells.
    for (int i = 0; i < count; ++i)
        movers.push_back({random.Range(0.0f, float(Width)), random.Range(0.0f, float(Height)), random.Range(0.0f, 6.0f),
                          random.Range(-0.1f, 0.1f), random.Range(0, Atlas / Cell * Atlas / Cell)});
    return movers;
}

// Premultiplied; discs in every cell of the atlas, a pattern that covers all as background.
std::vector<uint32_t> Pixels(int width, int height, bool discs)
{
    std::vector<uint32_t> pixels(size_t(width) * size_t(height));
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Offsets from the middle of the cell, from -32 to 31.
            const int fromX = x % Cell - Cell / 2, fromY = y % Cell - Cell / 2;
            // 64 * 64 / 4 is 32 squared, so a disc touches the edges of its cell.
            const bool inside = !discs || fromX * fromX + fromY * fromY < Cell * Cell / 4;
            // Alpha is the highest byte, then red, green and blue. Pixels outside a disc are 0 in
            // colour as well as alpha, as premultiplied blending needs.
            pixels[size_t(y * width + x)] =
                inside ? 0xff000000u | uint32_t(x * 5 & 255) << 16 | uint32_t(y * 3 & 255) << 8 | 0x80 : 0;
        }
    }
    return pixels;
}

class Way {
public:
    virtual ~Way() = default;
    virtual void Draw() = 0;

    // Frames until the time is over; each is finished before the next one begins.
    double Rate(double seconds)
    {
        // One frame ahead of the clock, so that the cost of first use isn't measured.
        Draw();
        int frames = 0;
        const double start = Now();
        // Draws at least one frame, however slow it is. 24 frames in 0.4 seconds give a rate of
        // 60.
        do {
            Draw();
            ++frames;
        } while (Now() - start < seconds);
        return frames / (Now() - start);
    }
};

// ---- The engine

class EngineWay final : public Way {
public:
    EngineWay(int count, int size)
    {
        world.AddRoot("Camera").Add<Camera>();
        Show("Ground", Sheet(Width, Height, false), {0, 0, float(Width), float(Height)});
        const std::shared_ptr<Texture> atlas = Sheet(Atlas, Atlas, true);
        for (const Mover& mover : Movers(count)) {
            // Cell 33 is column 1 of row 1, so its area starts at 64, 64.
            const float x = float(mover.cell % (Atlas / Cell) * Cell), y = float(mover.cell / (Atlas / Cell) * Cell);
            SpriteRenderer& sprite = Show("Sprite", atlas, {x, y, float(size), float(size)});
            sprite.SetColor({1, 1, 1, Alpha});
            movers.push_back({mover, &sprite.GetNode()});
        }
        // The handler holds this and runs within frame.Step, so Draw has no loop of its own over
        // the movers.
        update =
            frame.On(Stage::Update, {world, [this] {
                                         for (auto& [mover, node] : movers) {
                                             mover.Step();
                                             // Movers count from a corner of the window, the nodes
                                             // from its middle: 540, 1200 becomes 0, 0.
                                             node->SetPosition({mover.x - Width / 2, mover.y - Height / 2});
                                             // From radians to degrees.
                                             node->SetAngles({0, 0, mover.turn * (180 / std::numbers::pi_v<float>)});
                                         }
                                     }});
    }

    void Draw() override
    {
        frame.Step(1 / 60.0);
        glFinish();
    }

private:
    static std::shared_ptr<Texture> Sheet(int width, int height, bool discs)
    {
        const std::vector<uint32_t> pixels = Pixels(width, height, discs);
        // The last argument is true for the ground, which has no transparent pixel, and false for
        // the atlas.
        return Texture::FromPixels(width, height, std::as_bytes(std::span(pixels)), !discs);
    }

    SpriteRenderer& Show(const char* name, std::shared_ptr<Texture> texture, Box area)
    {
        const auto sprite = std::make_shared<SpriteData>();
        sprite->texture = std::move(texture);
        sprite->area = area;
        sprite->size = area.Size();
        Node& node = world.AddRoot(name);
        node.SetScale(100);
        SpriteRenderer& shown = node.Add<SpriteRenderer>();
        shown.SetSprite(sprite);
        return shown;
    }

    // The order of these members matters: world refers to frame, and renderer to world and window.
    // They are destroyed in reverse, so update, whose handler uses movers and their nodes, goes
    // first.
    Frame frame;
    World world{frame};
    std::unique_ptr<Window> window = Window::Open(frame, {.width = Width, .height = Height, .offscreen = true});
    Renderer renderer{world, *window};
    std::vector<std::pair<Mover, Node*>> movers;
    Subscription update;
};

// ---- SDL_Renderer

class SdlWay final : public Way {
public:
    SdlWay(int count, int size) : size(size), movers(Movers(count))
    {
        // Both hints have to come before what they govern: the driver is chosen when the renderer
        // is created, the filter when a texture is.
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        if (SDL_VideoInit("offscreen") != 0)
            throw GameError(SDL_GetError());
        window = SDL_CreateWindow("", 0, 0, Width, Height, SDL_WINDOW_OPENGL);
        renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
        // Catches a failed window as well, since SDL_CreateRenderer returns null for a null
        // window.
        if (!renderer)
            throw GameError(SDL_GetError());
        ground = Sheet(Width, Height, false);
        atlas = Sheet(Atlas, Atlas, true);
        // This mode expects colours that aren't premultiplied. The pixels suit both, as their
        // alpha is either 255 or 0.
        SDL_SetTextureBlendMode(atlas, SDL_BLENDMODE_BLEND);
        // 0.9 * 255 is cut to 229, the same value that HandWay puts into its tint.
        SDL_SetTextureAlphaMod(atlas, Uint8(Alpha * 255));
    }

    ~SdlWay() override
    {
        // Frees the ground and the atlas too, as textures belong to their renderer. It has to go
        // before its window.
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
        SDL_VideoQuit();
    }

    void Draw() override
    {
        // Covers the whole window without blending, so no clearing is needed before it.
        SDL_RenderCopy(renderer, ground, nullptr, nullptr);
        for (Mover& mover : movers) {
            mover.Step();
            const SDL_Rect from{mover.cell % (Atlas / Cell) * Cell, mover.cell / (Atlas / Cell) * Cell, size, size};
            // Moves the corner by half the size, so that the mover is the centre. The null centre
            // below makes SDL turn the sprite about that same point.
            const SDL_FRect to{mover.x - float(size) / 2, mover.y - float(size) / 2, float(size), float(size)};
            SDL_RenderCopyExF(renderer, atlas, &from, &to, mover.turn * (180 / std::numbers::pi), nullptr,
                              SDL_FLIP_NONE);
        }
        SDL_RenderPresent(renderer);
        glFinish();
    }

private:
    SDL_Texture* Sheet(int width, int height, bool discs) const
    {
        SDL_Texture* const texture =
            SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
        // The pitch is in bytes, 4 for each pixel. The temporary vector lives until the call has
        // returned.
        SDL_UpdateTexture(texture, nullptr, Pixels(width, height, discs).data(), width * 4);
        // Fits the opaque ground; the constructor switches blending on for the atlas alone.
        SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_NONE);
        return texture;
    }

    int size;
    std::vector<Mover> movers;
    SDL_Window* window;
    SDL_Renderer* renderer;
    SDL_Texture *ground, *atlas;
};

// ---- By hand

class HandWay final : public Way {
public:
    // One quad more than there are movers, since the ground takes the first four corners.
    HandWay(int count, int size) : size(size), movers(Movers(count)), corners(size_t(count + 1) * 4)
    {
        if (SDL_VideoInit("offscreen") != 0)
            throw GameError(SDL_GetError());
        // Attributes count for windows and contexts created after them, so they come first. Depth
        // and stencil are left out because the order of drawing alone decides what lies on top.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
        window = SDL_CreateWindow("", 0, 0, Width, Height, SDL_WINDOW_OPENGL);
        context = SDL_GL_CreateContext(window);
        if (!context)
            throw GameError(SDL_GetError());
        ground = Sheet(Width, Height, false);
        atlas = Sheet(Atlas, Atlas, true);

        const auto compile = [](GLenum kind, const char* text) {
            const GLuint shader = glCreateShader(kind);
            glShaderSource(shader, 1, &text, nullptr);
            glCompileShader(shader);
            return shader;
        };
        const GLuint program = glCreateProgram();
        // Positions arrive in clip space, worked out in Draw, and pass unchanged. The version has
        // to be the first line of the text, so nothing may stand before it.
        glAttachShader(program, compile(GL_VERTEX_SHADER, R"(#version 300 es
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 tintIn;
out vec4 tint;
out vec2 uv;
void main() { uv = uvIn; tint = tintIn; gl_Position = vec4(at, 0, 1); })"));
        // The sampler is never set and so reads unit 0, where Draw binds its textures. The tint
        // scales alpha and colour alike, which keeps the result premultiplied.
        glAttachShader(program, compile(GL_FRAGMENT_SHADER, R"(#version 300 es
precision highp float;
in vec4 tint;
in vec2 uv;
uniform highp sampler2D picture;
out vec4 color;
void main() { color = texture(picture, uv) * tint; })"));
        glLinkProgram(program);
        glUseProgram(program);

        std::vector<uint16_t> indices;
        for (int quad = 0; quad < QuadsOfOneCall; ++quad) {
            // Two triangles that share the diagonal; quad 1 gives 4, 5, 6, 6, 7, 4.
            for (const int corner : {0, 1, 2, 2, 3, 0})
                indices.push_back(uint16_t(quad * 4 + corner));
        }
        GLuint buffers[2];
        glGenBuffers(2, buffers);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[0]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
        // Stays bound from here on: glBufferData in Draw and the pointers in Point both refer to
        // it.
        glBindBuffer(GL_ARRAY_BUFFER, buffers[1]);
        for (GLuint i = 0; i < 3; ++i)
            glEnableVertexAttribArray(i);
        glViewport(0, 0, Width, Height);
        // The source counts in full because its colours are already multiplied by alpha.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        // Also tells of broken shaders: they make the link fail, and glUseProgram then raises an
        // error.
        if (glGetError() != GL_NO_ERROR)
            throw GameError("The program written by hand draws nothing");
    }

    ~HandWay() override
    {
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        SDL_VideoQuit();
    }

    void Draw() override
    {
        // 229 is 0xe5, and the multiplication repeats it in all four bytes: 0xe5e5e5e5. Colour
        // fades along with alpha, as premultiplied blending needs.
        constexpr uint32_t white = ~0u, faded = uint32_t(Alpha * 255) * 0x01010101u;
        // The ground is quad 0. Its v is 0 at the top, where the first row of pixels belongs.
        Corner* out = corners.data();
        *out++ = {-1, -1, 0, 65535, white};
        *out++ = {1, -1, 65535, 65535, white};
        *out++ = {1, 1, 65535, 0, white};
        *out++ = {-1, 1, 0, 0, white};
        for (Mover& mover : movers) {
            mover.Step();
            const float cos = std::cos(mover.turn) * float(size), sin = std::sin(mover.turn) * float(size);
            // Half of the sprite's width (a) and height (b) as turned vectors in clip space. The
            // window is 2 units wide there, so half of size becomes size / Width: 32 of 540 pixels
            // and 64 / 1080 are the same.
            const float ax = cos / Width, ay = sin / Height, bx = -sin / Width, by = cos / Height;
            const float x = mover.x * 2 / Width - 1, y = mover.y * 2 / Height - 1;
            // Turns pixels into 16-bit shares of the atlas: 2048 gives 65535 and 64 gives 2047.
            // The product stays below 2^31.
            const auto share = [](int pixel) { return uint16_t(pixel * 65535 / Atlas); };
            const int column = mover.cell % (Atlas / Cell) * Cell, row = mover.cell / (Atlas / Cell) * Cell;
            const uint16_t left = share(column), right = share(column + size), top = share(row),
                           bottom = share(row + size);
            *out++ = {x - ax - bx, y - ay - by, left, bottom, faded};
            *out++ = {x + ax - bx, y + ay - by, right, bottom, faded};
            *out++ = {x + ax + bx, y + ay + by, right, top, faded};
            *out++ = {x - ax + bx, y - ay + by, left, top, faded};
        }
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(corners.size() * sizeof(Corner)), corners.data(), GL_STREAM_DRAW);
        Point(0);
        // The ground is opaque and covers what the last frame left, so it needs neither blending
        // nor a clear.
        glDisable(GL_BLEND);
        glBindTexture(GL_TEXTURE_2D, ground);
        glDrawElements(GL_TRIANGLES, 6, GL_UNSIGNED_SHORT, nullptr);
        glEnable(GL_BLEND);
        glBindTexture(GL_TEXTURE_2D, atlas);
        // 100000 sprites take seven calls: six of 16384 and one of the remaining 1696.
        for (int first = 0; first < int(movers.size()); first += QuadsOfOneCall) {
            // The indices start at 0 in each call, so the attributes move instead. The 1 skips the
            // ground's quad.
            Point(size_t(first + 1));
            glDrawElements(GL_TRIANGLES, 6 * std::min(QuadsOfOneCall, int(movers.size()) - first), GL_UNSIGNED_SHORT,
                           nullptr);
        }
        SDL_GL_SwapWindow(window);
        glFinish();
    }

private:
    // The most that 16-bit indices can reach: 16384 * 4 corners end at index 65535.
    static constexpr int QuadsOfOneCall = 16384;

    // 16 bytes without gaps. Point repeats the offsets 0, 8 and 12 as numbers, so a change here
    // needs one there.
    struct Corner {
        float x, y;
        uint16_t u, v;
        uint32_t tint;
    };

    static GLuint Sheet(int width, int height, bool discs)
    {
        GLuint texture = 0;
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE,
                     Pixels(width, height, discs).data());
        // The default filter wants mipmaps; without them the texture would be incomplete and
        // sample as black.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        return texture;
    }

    static void Point(size_t quad)
    {
        // With a buffer bound, the pointer is a byte offset into it: quad 1 starts at 64.
        const auto at = [start = quad * 4 * sizeof(Corner)](size_t offset) {
            return reinterpret_cast<const void*>(start + offset);
        };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), at(0));
        // GL_TRUE maps the integers to 0 to 1, so 65535 becomes 1 here and 229 about 0.9 in the
        // tint below.
        glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, GL_TRUE, sizeof(Corner), at(8));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner), at(12));
    }

    int size;
    std::vector<Mover> movers;
    std::vector<Corner> corners;
    SDL_Window* window;
    SDL_GLContext context;
    GLuint ground, atlas;
};

template <class T>
double Rate(int count, int size)
{
    // Built anew for each measurement and destroyed on return, which closes SDL's video before the
    // next way opens it.
    T way(count, size);
    return way.Rate(0.4);
}

} // namespace

void Draw()
{
    struct Scene {
        const char* name;
        int count, size;
    };
    for (const Scene& scene : {Scene{"draw.s500", 500, 64},
                               {"draw.s2000", 2000, 64},
                               {"draw.s10000", 10000, 64},
                               {"draw.t2000", 2000, 4},
                               {"draw.t20000", 20000, 4},
                               {"draw.t100000", 100000, 4}}) {
        // By turns, the best of each: so that what else the machine does hits all alike.
        double engine = 0, sdl = 0, hand = 0;
        // Six scenes, four rounds and three ways of 0.4 seconds each take at least 28.8 seconds.
        for (int round = 0; round < 4; ++round) {
            engine = std::max(engine, Rate<EngineWay>(scene.count, scene.size));
            sdl = std::max(sdl, Rate<SdlWay>(scene.count, scene.size));
            hand = std::max(hand, Rate<HandWay>(scene.count, scene.size));
        }
        Row(scene.name, engine, "fps");
        Row(std::string(scene.name) + ".sdl", sdl, "fps");
        Row(std::string(scene.name) + ".hand", hand, "fps");
    }
}

} // namespace fernhill::benchmark
