/*
 * Writes a tiny town plan into a temporary folder, builds TownWalks from it and asks for standing
 * places and routes. Each test hands With its own paths and further YAML. Near turns the grid's
 * answer back into map coordinates, so that it can be compared with the place asked for.
 */
#include "content/town/TownWalks.h"
#include "game/city/routing/IsoGrid.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace fernhill::content {
namespace {

// A round place with a rock face across its middle, and perhaps a path over that.
class Terraces : public testing::Test {
protected:
    // `more` continues the YAML mapping after the list of paths, so it has to begin with a comma.
    TownWalks With(const std::string& paths, const std::string& more = "") const
    {
        // The stream is a temporary, so the file is closed before TownPlan reads it.
        std::ofstream(m_folder / "Terraces.yaml")
            << "{index: 2, chapters: [1, 1], seed: 1, bounds: [-600, -600, 600, 600], start: [0, -200],"
               " plazas: [[0, 0, 500, 300]], cliffs: [[-560, 0, 560, 0]], paths: ["
            << paths << "]" << more << "}";
        return TownWalks(TownPlan(m_folder / "Terraces.yaml", Source::Read(m_art / "buildings.yaml"), m_atlases));
    }

    static Vec2 Near(const TownWalks& walks, Vec2 place) { return IsoGrid::ToMap(walks.PointNear(place)); }

private:
    // The order counts: m_atlases is built from m_art and m_names.
    const std::filesystem::path m_art = FERNHILL_ROOT "/content/art";
    const tests::TemporaryFolder m_folder;
    Names m_names;
    const Atlases m_atlases{m_art, FERNHILL_ROOT "/tools/art", m_names};
};

} // namespace

TEST_F(Terraces, OnlyStepsLeadOverARockFace)
{
    constexpr Vec2 Above{-250, 200}, Below{-250, -150};
    EXPECT_LT(Near(With(""), Above).y, 0) << "nobody gets there";

    const TownWalks walks = With("[0, -300, 0, 300]");
    // The path crosses the rock at x 0, so there is now a place to stand above it.
    EXPECT_LT((Near(walks, Above) - Above).Length(), 40);
    EXPECT_TRUE(walks.HasRoute(walks.PointNear(Below), walks.PointNear(Above), [](const auto&) { return false; }));
    // 50 above the rock's line; the answer must lie outside the band from 10 to 90.
    const Vec2 besideRock = Near(walks, {-250, 50});
    EXPECT_TRUE(besideRock.y < 10 || besideRock.y > 90) << besideRock.y;
}

TEST_F(Terraces, NobodyStandsOverARiverOrInALampPostOrWalksOverATurntable)
{
    const TownWalks walks =
        With("[0, -300, 0, 700]", ", rivers: [[-600, 450, 600, 450]], rails: [[-900, -150, -300, -150]],"
                                  " gardens: {Alp_Lantern: [[200, -130]]}, buildings: {"
                                  "Bridge: {id: 1, chapter: 1, at: [0, 450], flat: true},"
                                  "Turntable: {id: 2, chapter: 1, at: [-300, -150], flat: true}}");
    EXPECT_LT(Near(walks, {0, 420}).y, 450 - TownPlan::RiverWidth / 2);
    EXPECT_GT((Near(walks, {200, -150}) - Vec2{200, -130}).Length(), 30);
    const auto isOpen = [](const auto&) { return false; };
    // The goal is 50 from the turntable's middle.
    EXPECT_FALSE(walks.HasRoute(walks.PointNear({0, -150}), IsoGrid::ToGrid({-300, -200}), isOpen));
}

} // namespace fernhill::content
