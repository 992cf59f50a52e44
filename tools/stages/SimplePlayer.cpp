#include "stages/SimplePlayer.h"

#include "content/stages/StageBook.h"

namespace fernhill::content {

namespace {

constexpr float HeightBlur = 3; // in layers: how roughly the player judges which tile lies higher

// How much the player wants a tile of a colour. Any triple in reach beats every other move.
int Appeal(int inTray, int open, int freeSlots)
{
    constexpr int InReach = 100;
    const int missing = TileTray::Triple - inTray;
    if (open >= missing && freeSlots >= missing)
        return InReach - missing;
    return inTray + std::min(open, missing);
}

} // namespace

int SimplePlayer::CountWins(int plays)
{
    TileRandom random(1);
    int wins = 0;
    for (int play = 0; play < plays; ++play) {
        if (Play(random) && ++wins == 1)
            m_solution = m_moves;
    }
    return wins;
}

bool SimplePlayer::Play(TileRandom& random)
{
    m_part = m_dealt;
    m_moves.clear();
    for (TileTray tray; tray.Size() < TileTray::Slots;) {
        m_part.GetOpenTiles(m_open);
        if (m_open.empty())
            return true;
        const size_t choice = Choose(tray, random);
        m_moves += Deal::Letters.at(choice);
        tray.Add(m_part.Take(m_open[choice].pos));
    }
    return false;
}

// One of the most appealing tiles; rather one that lies high.
size_t SimplePlayer::Choose(const TileTray& tray, TileRandom& random) const
{
    std::array<int, GameUitil::MaxColorCount + 1> open{}, inTray{};
    for (const RunningStage::Tile& tile : m_open)
        ++open[size_t(tile.color)];
    for (const int color : tray.Colors())
        ++inTray[size_t(color)];

    size_t choice = 0;
    std::pair<int, float> best{-1, 0};
    for (size_t i = 0; i < m_open.size(); ++i) {
        const auto& [pos, color] = m_open[i];
        const int appeal = Appeal(inTray[size_t(color)], open[size_t(color)], TileTray::Slots - tray.Size());
        if (appeal < best.first)
            continue;
        if (const std::pair score{appeal, float(pos.z) + random.Next(0, HeightBlur)}; score > best) {
            best = score;
            choice = i;
        }
    }
    return choice;
}

} // namespace fernhill::content
