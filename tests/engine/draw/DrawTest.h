#pragma once

#include "engine/draw/Renderer.h"
#include "engine/scene/Particles.h"

#include <cairo.h>
#include <gtest/gtest.h>

namespace fernhill::engine {

// A small window without a display, with a camera that shows one unit as one pixel, the origin in the middle.
class DrawTest : public testing::Test {
protected:
    explicit DrawTest(int width = 100, int height = 100)
        : window(Window::Open(frame, {.width = width, .height = height, .offscreen = true}))
    {
        camera.SetHalfHeight(float(height) / 2);
    }

    // Where the world's x and y stand in the picture, as 0xRRGGBBAA.
    struct Picture {
        int width, height;
        std::string pixels;

        uint32_t At(float x, float y) const
        {
            const int column = int(std::floor(x + float(width) / 2)), row = int(std::floor(float(height) / 2 - y));
            uint32_t pixel = 0;
            for (int i = 0; i < 4; ++i)
                pixel = pixel << 8 | uint8_t(pixels.at(size_t((row * width + column) * 4 + i)));
            return pixel;
        }
    };
    Picture Draw()
    {
        const auto texture = renderer.Capture();
        return {texture->Width(), texture->Height(), texture->Read()};
    }

    static std::shared_ptr<SpriteData> Plain(uint32_t color, int width = 10, int height = 10)
    {
        std::string pixels;
        for (int i = 0; i < width * height; ++i) {
            for (const int shift : {8, 16, 24, 0})
                pixels += char(color >> shift);
        }
        return FromPixels(width, height, pixels);
    }

    static std::shared_ptr<SpriteData> FromPixels(int width, int height, const std::string& pixels)
    {
        const auto sprite = std::make_shared<SpriteData>();
        sprite->texture = Texture::FromPixels(width, height, std::as_bytes(std::span(pixels)));
        sprite->area = {0, 0, float(width), float(height)};
        sprite->size = sprite->area.Size();
        return sprite;
    }

    // A plan for one particle that stands still, 30 pixels wide; its picture lies in the atlas "effects".
    static std::shared_ptr<const ParticlePlan> OneSpark(uint32_t color)
    {
        const auto picture = Plain(color);
        picture->name = "Spark";
        SpriteLibrary::Add("effects", {picture});
        const auto plan = std::make_shared<ParticlePlan>();
        plan->rate = 0;
        plan->bursts = {{.count = {1, 1}}};
        plan->speed = {};
        plan->scale = {30, 30};
        plan->frames = {"Spark"};
        return plan;
    }

    // A node of scale 100 shows one pixel of its sprite as one pixel.
    SpriteRenderer& Show(const Sprite& sprite, Vec3 place = {}, Ref<Node> parent = {})
    {
        Node& node = parent ? parent->AddChild("Sprite") : world.AddRoot("Sprite");
        node.SetPosition(place);
        node.SetScale(parent ? 1 : 100);
        SpriteRenderer& shown = node.Add<SpriteRenderer>();
        shown.SetSprite(sprite);
        return shown;
    }

    Frame frame;
    World world{frame};
    std::unique_ptr<Window> window;
    Renderer renderer{world, *window};
    Camera& camera = world.AddRoot("Camera").Add<Camera>();
};

} // namespace fernhill::engine
