#include "bundles/GameBundleManager.h"
#include "engine/base/values/Text.h"
#include "engine/canvas/Install.h"
#include "engine/draw/Install.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Install.h"
#include "ui/Install.h"
#include "ui/animation/AgileDB.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/EffectManager.h"

#include <cairo.h>
#include <cstdio>

using namespace fernhill;

namespace {

constexpr const char* Help = R"(Shows effects and named animations at several moments, to look at them.

  motion_sheet [-o SHEET.png] [-t SECONDS] [-n MOMENTS] [-s SIZE] NAME...

NAME is an effect's template ("Effect_TouchdownPar") or a motion ("ItemFly").
Each has a row; SIZE is how many design pixels are seen (300). Build `content` before.
)";

struct Options {
    std::string output = "sheet.png";
    double seconds = 0.9;
    int moments = 8, size = 300;
    std::vector<std::string> names;
};

Options ReadOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "-o" && i + 1 < count)
            options.output = arguments[++i];
        else if (argument == "-t" && i + 1 < count)
            options.seconds = std::atof(arguments[++i]);
        else if (argument == "-n" && i + 1 < count)
            options.moments = std::max(1, std::atoi(arguments[++i]));
        else if (argument == "-s" && i + 1 < count)
            options.size = std::max(10, std::atoi(arguments[++i]));
        else
            options.names.emplace_back(argument);
    }
    return options;
}

// The rows stand one below the other in one world, which is filmed once for each column.
class Film {
public:
    explicit Film(const Options& options)
        : m_options(options),
          m_height(Cell * int(options.names.size())),
          m_window(Window::Open(m_frame, {.width = Cell, .height = m_height, .offscreen = true}))
    {
        InstallScene();
        InstallDraw();
        InstallCanvas();
        InstallUi();
        m_bundles.emplace(m_world);
        for (const char* bundle : {"effect/effects", "effect/game_animation"}) {
            GameBundleManager::LoadBundle(bundle).Start();
            while (!GameBundleManager::HasLoaded(bundle))
                Step(0);
        }

        Node& layer = m_world.AddRoot("Agile");
        Camera& camera = layer.AddChild("AgileCamera").Add<Camera>();
        camera.SetHalfHeight(float(options.size) * float(options.names.size()) / 2);
        camera.SetClear(Camera::Clear::Color, {0.75f, 0.85f, 0.66f, 1});
        camera.GetNode().Add<AgileWorkingCamera>();
        AgileManager::Init().Forget("Agile");
    }

    void Draw()
    {
        for (size_t i = 0; i < m_options.names.size(); ++i)
            Play(m_options.names[i], (float(m_options.names.size() - 1) / 2 - float(i)) * float(m_options.size));

        const int width = Cell * m_options.moments;
        cairo_surface_t* const sheet = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, m_height);
        cairo_t* const pen = cairo_create(sheet);
        for (int column = 0; column < m_options.moments; ++column) {
            Shoot(pen, column);
            for (int i = 0; i < StepsBetween; ++i)
                Step(m_options.seconds / std::max(m_options.moments - 1, 1) / StepsBetween);
        }
        cairo_destroy(pen);
        cairo_surface_write_to_png(sheet, m_options.output.c_str());
        cairo_surface_destroy(sheet);
    }

private:
    static constexpr int Cell = 240, StepsBetween = 6;

    void Step(double seconds)
    {
        m_frame.Step(seconds);
        GameBundleManager::Update();
        AgileManager::Update();
        m_effects.Update();
    }

    void Play(const std::string& name, float y)
    {
        if (AgileDB::Instance->Contains(name)) {
            const float side = float(m_options.size) * 0.35f;
            AgileManager::Mode1(name)->Image("Icon_Star").MoveFromTo({-side, y - side}, {side, y + side}).Play();
            return;
        }
        Node& tile = m_world.AddRoot("Tile");
        tile.SetPosition({0, y});
        tile.SetScale(100);
        tile.Add<SpriteRenderer>().SetSprite("Icon_Star");
        EffectManager::CreateEffect<ParticleEffect>(name)->SetTarget(tile).Play();
    }

    void Shoot(cairo_t* pen, int column)
    {
        std::string pixels = m_renderer.Capture()->Read(); // red and blue change places for Cairo
        for (size_t i = 0; i + 3 < pixels.size(); i += 4)
            std::swap(pixels[i], pixels[i + 2]);
        auto* const data = reinterpret_cast<unsigned char*>(pixels.data());
        cairo_surface_t* const picture =
            cairo_image_surface_create_for_data(data, CAIRO_FORMAT_ARGB32, Cell, m_height, Cell * 4);
        cairo_set_source_surface(pen, picture, column * Cell, 0);
        cairo_paint(pen);
        cairo_surface_destroy(picture);
    }

    const Options& m_options;
    const int m_height; // of the sheet, in pixels
    Frame m_frame;
    std::unique_ptr<Window> m_window;
    World m_world{m_frame};
    Renderer m_renderer{m_world, *m_window};
    std::optional<GameBundleManager> m_bundles;
    EffectManager m_effects;
};

} // namespace

int main(int count, char** arguments)
{
    const Options options = ReadOptions(count, arguments);
    if (options.names.empty()) {
        std::fputs(Help, stderr);
        return 2;
    }
    try {
        Film(options).Draw();
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
