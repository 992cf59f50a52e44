#include "ui/screen/WideScreen.h"

#include "ui/screen/ScreenAdaption.h"

#include <algorithm>
#include <numeric>

namespace fernhill {

WideScreen WideScreen::Of(Vec2 window)
{
    constexpr Vec2 Tray{1008, 1278};                     // in board units
    constexpr float Above = 20, Below = 26, Gap = 30;    // around the tray
    constexpr float LeastBench = 1032, MostBench = 1800; // the counters need the least

    WideScreen screen;
    screen.pixels = window.y / Height;
    screen.width = window.x / screen.pixels;
    screen.trayScale = (Height - Above - Below) / Tray.y;

    const float both = screen.width - 2 * Margin - Gap;
    float room = both - Tray.x * screen.trayScale;
    screen.benchScale = std::min(1.0f, room / LeastBench);
    if (const float least = LeastPixels / screen.pixels; screen.benchScale < least) {
        screen.benchScale = least;
        if (room < LeastBench * least) {
            room = LeastBench * least;
            screen.trayScale = (both - room) / Tray.x;
        }
    }
    room = std::min(room, MostBench);
    screen.bench = Vec2{room, Height} / screen.benchScale;
    const float left = Margin + room + Gap, right = screen.width - Margin;
    screen.trayMiddle = {(left + right - screen.width) / 2, (Below - Above) / 2};
    return screen;
}

WideScreen WideScreen::Current()
{
    const PlatformScreen& window = ScreenAdaption::Instance->GameScreen();
    return Of({float(window.GetWidth()), float(window.GetHeight())});
}

namespace {

constexpr float LeastGap = 18, MostGap = 48;

struct Row {
    std::vector<size_t> cards;
    float width = 0; // with the least gap after each card
};

std::vector<Row> Flow(const std::vector<float>& cards, size_t orders, float width, bool widestFirst)
{
    std::vector<size_t> choosing(cards.size());
    std::iota(choosing.begin(), choosing.end(), 0);
    if (widestFirst) // of the features
        std::ranges::sort(choosing.begin() + ptrdiff_t(orders), choosing.end(), {},
                          [&](size_t i) { return std::pair(-cards[i], i); });

    std::vector<Row> rows(1);
    const auto hasRoom = [&](const Row& row, float card) { return row.cards.empty() || row.width + card <= width; };
    for (const size_t i : choosing) {
        auto row = i < orders ? rows.end() - 1 : rows.begin();
        row = std::find_if(row, rows.end(), [&](const Row& one) { return hasRoom(one, cards[i]); });
        if (row == rows.end())
            row = rows.emplace(rows.end());
        row->cards.push_back(i);
        row->width += cards[i] + LeastGap;
    }
    for (Row& row : rows)
        std::ranges::sort(row.cards);
    return rows;
}

} // namespace

CardRows CardRows::Of(const std::vector<float>& orders, const std::vector<float>& features, Vec2 box, float leastScale)
{
    std::vector<float> cards = orders;
    cards.insert(cards.end(), features.begin(), features.end());

    CardRows result;
    std::vector<Row> rows;
    const float most = std::min(1.0f, std::max(leastScale, box.y / (First + Pitch + CardHeight))); // for two rows
    for (int percent = int(most * 100);; --percent) {
        result.scale = float(percent) / 100;
        const bool isLeast = float(percent - 1) / 100 < leastScale;
        rows = Flow(cards, orders.size(), box.x / result.scale, isLeast);
        result.height = First + float(rows.size() - 1) * Pitch + CardHeight;
        if (isLeast || result.height <= box.y / result.scale)
            break;
    }
    result.count = rows.size();

    result.places.resize(cards.size());
    for (size_t i = 0; i < rows.size(); ++i) {
        const std::vector<size_t>& row = rows[i].cards;
        const float gaps = float(std::max<size_t>(row.size(), 2) - 1);
        const float free = box.x / result.scale - rows[i].width + LeastGap * float(row.size());
        const float gap = std::clamp(free / gaps, 0.0f, MostGap);
        float x = 0;
        for (const size_t card : row) {
            result.places[card] = {x, First + float(i) * Pitch};
            x += cards[card] + gap;
        }
    }
    return result;
}

} // namespace fernhill
