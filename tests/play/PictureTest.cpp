#include "game/HeadlessGame.h"
#include "support/WindowPicture.h"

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

// Without a graphics card only what has changed is drawn. Played wide, where board and orders stand side by side.
TEST(Picture, ChangedPartsMakeTheSamePictureAsAWholeOne)
{
    constexpr int Tolerance = 8; // pictures that lie on each other add up the driver's differences
    HeadlessGame game({.size = {683, 384}, .drawing = true});
    Program& program = game.GetProgram();
    const auto watch = [&](const char* what, double seconds) {
        for (double time = 0; time < seconds; time += 0.35) {
            game.Run(0.35);
            EXPECT_LE(PictureError(program.GetRenderer(), program.GetWindow()), Tolerance)
                << what << " after " << time << " s";
        }
    };
    game.RunToLogin();
    watch("the login", 3);
    game.RunToMap();
    watch("the town", 7);
    game.OpenBoard();
    watch("the board", 3);
    for (int x = 0; x < 7; ++x)
        game.Tap({x, 4});
    watch("a board that was tapped", 3);
    game.Carry({3, 3}, game.ScreenPointOf(Position{5, 5}));
    watch("a carried item", 1);
}

} // namespace fernhill::tests
