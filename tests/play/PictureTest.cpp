#include "game/HeadlessGame.h"

namespace fernhill::tests {

// The screen must not stay black, and what the player taps must be where it is drawn.
TEST(Picture, TheLoginShowsSkyMeadowAndTheButtonThatPlays)
{
    HeadlessGame game({.size = {540, 1200}, .drawing = true});
    game.RunToLogin();
    game.Run(2); // its button comes in a moment later

    const std::shared_ptr<RenderTexture> picture = game.GetProgram().GetRenderer().Capture();
    ASSERT_EQ(picture->Width(), 540);
    const std::string pixels = picture->Read();
    const auto strongest = [&pixels](int x, int y) { // of red, green and blue
        const auto* pixel = reinterpret_cast<const unsigned char*>(&pixels[size_t(y * 540 + x) * 4]);
        return std::max_element(pixel, pixel + 3) - pixel;
    };
    constexpr int Green = 1, Blue = 2;
    EXPECT_EQ(strongest(520, 10), Blue) << "the sky";
    EXPECT_EQ(strongest(20, 900), Green) << "the meadow";
    EXPECT_EQ(strongest(150, 1050), Green) << "the button";

    game.Click("UILogin/BtnLogin");
    game.RunToMap();
}

} // namespace fernhill::tests
