/*
 * Checks which head icons a player owns and wears, and how random heads are drawn. The fixture
 * fills SkinConfig before a SkinManager is created, and replacing the manager plays the part of
 * the next start.
 */
#include "game/core/player/SkinManager.h"
#include "game/core/tables/SkinConfig.h"
#include "support/SessionTest.h"

namespace fernhill::tests {

class Skins : public SessionTest {
protected:
    Skins()
    {
        SetTables<SkinConfig>();
        SkinConfig::Instance->heads = {
            {.id = 1, .head = "one", .m_weight = 10},
            {.id = 2, .head = "two", .m_fromType = SkinConfig::SkinFromType::NotGive, .m_weight = 0}};
    }
};

TEST_F(Skins, WhatIsOwnedAndChosenIsKeptWhenTheTableGrows)
{
    std::optional<SkinManager> skins(std::in_place);
    EXPECT_EQ(skins->GetMergeSkins(), (std::vector{0, 1}));
    EXPECT_FALSE(skins->IsHeadIconGet(2));
    skins->AddHeadSkin(2);
    skins->AddHeadSkin(3); // unknown
    skins->SetHeadId(2);
    skins->SaveUserData();

    // Head 3 was added while the table didn't know it, so it must not turn up as owned now that
    // the table does.
    SkinConfig::Instance->heads.push_back({.id = 3, .m_fromType = SkinConfig::SkinFromType::NotGive});
    skins.emplace();
    EXPECT_EQ(skins->GetHeadIcon(), "two");
    EXPECT_TRUE(skins->IsHeadIconGet(2));
    EXPECT_FALSE(skins->IsHeadIconGet(3));
    EXPECT_EQ(skins->GetHeadList().size(), 3u);
    // An id without a row falls back on the first head.
    EXPECT_EQ(skins->GetHeadIcon(9), "one");
}

TEST_F(Skins, RandomHeadsFollowTheirWeights)
{
    SkinConfig::Instance->heads.push_back({.id = 3, .m_weight = 30});
    const SkinManager skins;
    Random::Shared().Seed(5);
    std::map<int, int> drawn;
    for (int i = 0; i < 2000; ++i)
        ++drawn[skins.GetRandomHeadId()];
    // Heads 1 and 3 weigh 10 and 30, so head 1 is expected in a quarter of 2000 draws. The fixed
    // seed keeps the result the same from run to run.
    EXPECT_NEAR(drawn[1], 500, 70);
    EXPECT_EQ(drawn[2], 0);
}

} // namespace fernhill::tests
