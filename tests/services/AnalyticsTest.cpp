#include "services/ShuShuSDK.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

namespace {

class AnalyticsTest : public testing::Test {
protected:
    AnalyticsTest()
    {
        sending =
            AnalyticsManager::OnSend.Subscribe(Callback<const AnalyticsEvent&>([this](const AnalyticsEvent& event) {
                sent += event.service + ":" + event.name;
                for (const auto& [name, value] : event.data) {
                    if (const auto* number = std::get_if<int64_t>(&value))
                        sent += "," + name + "=" + std::to_string(*number);
                    if (const auto* number = std::get_if<double>(&value))
                        sent += "," + name + "=" + std::to_string(int(*number));
                }
                sent += " ";
            }));
    }

    // What leaves with this frame.
    std::string Frame()
    {
        sent.clear();
        ShuShuSDK::Update();
        AnalyticsManager::Update();
        return sent;
    }

    std::string sent;
    Subscription sending;
};

TEST_F(AnalyticsTest, SumsLeaveWhenTheyAreLargeEnough)
{
    AnalyticsManager::LogEvent<AnalyticsFB>("Heart");
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Heart", 5, 20);
    EXPECT_EQ(Frame(), "AnalyticsFB:Heart ");
    AnalyticsManager::LogSumEvent<AnalyticsGA>("Heart", 5, 9); // the last limit counts
    AnalyticsManager::LogSumEvent<AnalyticsAF>("Heart", 1, 9);
    EXPECT_EQ(Frame(), "AnalyticsGA:Heart,Heart=10 ");
    AnalyticsManager::LogSumEvent<AnalyticsAF>("Heart", 8, 9);
    EXPECT_EQ(Frame(), "AnalyticsAF:Heart,Heart=9 ");
}

TEST_F(AnalyticsTest, TellsOnlyTheLastOfAFact)
{
    ShuShuSDK::SetUser_curr_level(3);
    ShuShuSDK::SetUser_curr_level(4);
    EXPECT_EQ(Frame(), "ShuShuSDK:user_set,curr_level=4 ");
    EXPECT_EQ(Frame(), "");
}

TEST_F(AnalyticsTest, AddsUpResourcesByReason)
{
    const auto change = [] {
        ShuShuSDK::Track_resource_change("Diamond", "Quest", "Add", 10, 110);
        ShuShuSDK::Track_resource_change("Star", "Quest", "Add", 3, 5);
        ShuShuSDK::Track_resource_change("Diamond", "Quest", "Add", 5, 115);
        ShuShuSDK::Track_Force_Commit_resource_change();
    };
    change();
    EXPECT_EQ(Frame(), ""); // nobody wants them
    struct Wish final : Object {
    } wish;
    ShuShuSDK::CountsResources.SetAnswer(wish, [] { return true; });
    change();
    EXPECT_EQ(Frame(), "ShuShuSDK:resource_change,change_num=15,change_after=115 "
                       "ShuShuSDK:resource_change,change_num=3,change_after=5 ");
}

} // namespace
} // namespace fernhill::tests
