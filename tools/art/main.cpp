#include "art/Canvas.h"
#include "art/ForAll.h"
#include "art/features/Cells.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <exception>
#include <stdexcept>
#include <string>
#include <string_view>

using namespace fernhill::art;

namespace {

constexpr std::string_view Help = R"(Draws pictures of the game onto one sheet, to look at them.

  art_sheet [-o SHEET.png] [-s SIZE] [-b WIDTHxHEIGHT] ART_FOLDER NAME...
  art_sheet [-o SHEET.png] -t CELL ART_FOLDER NAME...

NAME is the beginning of a picture's name ("Btn_", "Item_Bakery"), all of it ("House_Bakery_1$"), an atlas ("@Items"),
or "all".
SIZE is the largest width and height shown (200); 0 shows every picture as it is.
-b shows the pictures in a box of that size, as a layout would: the visible part fills it, the margin lies around.
-t lays items on the board's tray, as large as the game does when a cell has CELL pixels. Here a NAME is a whole one; they
   fill the cells in the given order, and "." leaves one free.
)";

struct Options {
    std::string output = "sheet.png";
    double size = 200;
    double boxWidth = 0, boxHeight = 0;
    double cell = 0;
    std::filesystem::path folder;
    std::vector<std::string_view> names;
};

Options ReadOptions(int count, char** arguments)
{
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string_view argument = arguments[i];
        if (argument == "-o" && i + 1 < count)
            options.output = arguments[++i];
        else if (argument == "-s" && i + 1 < count)
            options.size = std::atof(arguments[++i]);
        else if (argument == "-b" && i + 1 < count)
            std::sscanf(arguments[++i], "%lfx%lf", &options.boxWidth, &options.boxHeight);
        else if (argument == "-t" && i + 1 < count)
            options.cell = std::atof(arguments[++i]);
        else if (options.folder.empty())
            options.folder = argument;
        else
            options.names.push_back(argument);
    }
    return options;
}

bool IsWanted(const Recipe& recipe, const Options& options)
{
    return std::ranges::any_of(options.names, [&](std::string_view name) {
        return name == "all" || (name[0] == '@'        ? recipe.atlas == name.substr(1)
                                 : name.ends_with("$") ? recipe.name + "$" == name
                                                       : recipe.name.starts_with(name));
    });
}

std::vector<Surface> DrawAll(const std::vector<Recipe>& recipes)
{
    std::vector<Surface> pictures(recipes.size());
    ForAll(recipes.size(), [&](std::size_t i) {
        try {
            pictures[i] = recipes[i].draw();
        } catch (const std::exception& error) {
            std::fprintf(stderr, "%s: %s\n", recipes[i].name.c_str(), error.what());
        }
    });
    return pictures;
}

// What the game does with a picture in a box: corners keep their size, edges and middle are stretched. In a box that
// is too small for the corners, these shrink evenly, so that round ends stay round.
Surface Stretch(const Recipe& recipe, cairo_surface_t* picture, double boxWidth, double boxHeight)
{
    const Border &margin = recipe.margin, &border = recipe.border;
    const bool sliced = border.left + border.right + border.top + border.bottom > 0;
    const double coreWidth = recipe.width - margin.left - margin.right;
    const double coreHeight = recipe.height - margin.top - margin.bottom;
    const auto fit = [](double box, double corners) { return corners > 0 ? box / corners : 1; };
    const double scale = sliced ? std::min({1., fit(boxWidth, border.left + border.right - margin.left - margin.right),
                                            fit(boxHeight, border.top + border.bottom - margin.top - margin.bottom)})
                                : 1;
    const double growX = sliced ? scale : boxWidth / coreWidth, growY = sliced ? scale : boxHeight / coreHeight;
    const double width = boxWidth + (margin.left + margin.right) * growX;
    const double height = boxHeight + (margin.top + margin.bottom) * growY;

    const double fromX[] = {0, double(border.left), double(recipe.width - border.right), double(recipe.width)};
    const double fromY[] = {0, double(border.top), double(recipe.height - border.bottom), double(recipe.height)};
    const double toX[] = {0, border.left * scale, width - border.right * scale, width};
    const double toY[] = {0, border.top * scale, height - border.bottom * scale, height};
    Canvas canvas(static_cast<int>(std::ceil(width)), static_cast<int>(std::ceil(height)));
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const double w = fromX[column + 1] - fromX[column], h = fromY[row + 1] - fromY[row];
            const double wide = toX[column + 1] - toX[column], high = toY[row + 1] - toY[row];
            if (w <= 0 || h <= 0 || wide <= 0 || high <= 0)
                continue;
            Surface part(cairo_surface_create_for_rectangle(picture, fromX[column], fromY[row], w, h));
            Inside here(canvas, toX[column], toY[row]);
            canvas.Scale(wide / w, high / h);
            cairo_set_source_surface(canvas.Cairo(), part.get(), 0, 0);
            cairo_pattern_set_extend(cairo_get_source(canvas.Cairo()), CAIRO_EXTEND_PAD);
            canvas.Rect({0, 0, w, h});
            cairo_set_antialias(canvas.Cairo(), CAIRO_ANTIALIAS_NONE);
            cairo_fill(canvas.Cairo());
        }
    return canvas.Take();
}

struct Place {
    double x, y, scale;
};

// Rows from left to right; every picture keeps room for its name.
std::vector<Place> Arrange(const std::vector<Recipe>& recipes, double largest, double sheetWidth, double& height)
{
    constexpr double Gap = 16, Label = 22;
    std::vector<Place> places;
    double x = Gap, y = Gap, rowHeight = 0;
    for (const Recipe& recipe : recipes) {
        const double scale = largest > 0 ? std::min(1., largest / std::max(recipe.width, recipe.height)) : 1;
        const double width = std::max(recipe.width * scale, 90.);
        if (x > Gap && x + width > sheetWidth - Gap) {
            x = Gap;
            y += rowHeight + Gap + Label;
            rowHeight = 0;
        }
        places.push_back({x, y, scale});
        x += width + Gap;
        rowHeight = std::max(rowHeight, recipe.height * scale);
    }
    height = y + rowHeight + Gap + Label;
    return places;
}

void DrawSheet(const Options& options, const std::vector<Recipe>& recipes, const std::vector<Surface>& pictures)
{
    constexpr double Width = 1600;
    double height = 0;
    const std::vector<Place> places = Arrange(recipes, options.size, Width, height);
    Canvas sheet(static_cast<int>(Width), static_cast<int>(std::ceil(height)));
    sheet.Cover(Rgb(0xB9D3A2));
    for (std::size_t i = 0; i < recipes.size(); ++i) {
        if (!pictures[i])
            continue;
        const auto& [x, y, scale] = places[i];
        {
            Inside here(sheet, x, y, scale);
            sheet.Draw(pictures[i].get(), 0, 0);
        }
        Write(sheet, recipes[i].name, x, y + recipes[i].height * scale + 11, 12, Ink);
    }
    cairo_surface_write_to_png(sheet.Take().get(), options.output.c_str());
}

void DrawTray(const Options& options, const std::vector<Recipe>& recipes)
{
    constexpr int Columns = 7;
    constexpr double First = TrayRim + CellSize / 2; // the middle of its cell
    const auto find = [&](std::string_view name) -> const Recipe& {
        const auto found = std::ranges::find(recipes, name, &Recipe::name);
        if (found == recipes.end())
            throw std::runtime_error("there is no picture '" + std::string(name) + "'");
        return *found;
    };
    const Recipe& tray = find("Tray");
    const double scale = options.cell / CellSize;
    Canvas sheet(static_cast<int>(tray.width * scale), static_cast<int>(tray.height * scale));
    sheet.Cover(Rgb(0xB9D3A2));
    const Inside here(sheet, 0, 0, scale);
    sheet.Draw(tray.draw().get(), 0, 0);
    for (std::size_t i = 0; i < options.names.size(); ++i) {
        const double x = tray.margin.left + First + i % Columns * CellPitch;
        const double y = tray.margin.top + First + i / Columns * CellPitch;
        if (i / Columns % 2 != i % Columns % 2)
            sheet.Draw(find("Cell_Dark").draw().get(), x - CellSize / 2, y - CellSize / 2);
        if (options.names[i] == ".")
            continue;
        const Recipe& item = find(options.names[i]);
        const Inside middle(sheet, x, y - 2, item.name.starts_with("Producer_") ? .86 : .83);
        sheet.Draw(item.draw().get(), -item.pivotX, -item.pivotY);
    }
    cairo_surface_write_to_png(sheet.Take().get(), options.output.c_str());
}

} // namespace

int main(int count, char** arguments)
try {
    const Options options = ReadOptions(count, arguments);
    if (options.names.empty()) {
        std::fputs(Help.data(), stderr);
        return 2;
    }
    std::vector<Recipe> recipes = ReadRecipes(options.folder);
    if (options.cell > 0) {
        DrawTray(options, recipes);
        return 0;
    }
    std::erase_if(recipes, [&](const Recipe& recipe) { return !IsWanted(recipe, options); });

    const auto start = std::chrono::steady_clock::now();
    std::vector<Surface> pictures = DrawAll(recipes);
    const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
    double pixels = 0;
    for (const Recipe& recipe : recipes)
        pixels += recipe.width * recipe.height;
    std::printf("%zu pictures, %.1f million pixels, drawn in %.2f s\n", recipes.size(), pixels / 1e6, taken.count());

    if (options.boxWidth > 0 && options.boxHeight > 0)
        for (std::size_t i = 0; i < recipes.size(); ++i) {
            pictures[i] = Stretch(recipes[i], pictures[i].get(), options.boxWidth, options.boxHeight);
            recipes[i].width = cairo_image_surface_get_width(pictures[i].get());
            recipes[i].height = cairo_image_surface_get_height(pictures[i].get());
        }
    DrawSheet(options, recipes, pictures);
    return std::ranges::all_of(pictures, [](const Surface& picture) { return picture != nullptr; }) ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
