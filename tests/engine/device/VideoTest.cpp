/*
 * Checks a video described in JSON as timed pictures with a sound, by writing its events and each
 * new picture into one string. Events come on frame steps, never inside Prepare, and the silent
 * Sound records what it was asked to play.
 */
#include "engine/device/Video.h"

#include <gtest/gtest.h>

using namespace fernhill::engine;

TEST(Video, IsPreparedPlayedAndEndsOnceOrTellsItsError)
{
    Frame frame;
    const std::unique_ptr<Sound> sound = Sound::Open(true);
    Video video(frame, sound.get());
    std::string told;
    video.OnPrepared.Add([&] { told += "prepared ", video.Play(); });
    video.OnEnd.Add([&] { told += "end "; });
    video.OnError.Add([&](const std::string&) { told += "error "; });
    const auto run = [&](double seconds) {
        // The 0.001 absorbs the rounding error of adding 0.1 repeatedly, which could cause an
        // extra step.
        for (double t = 0; t < seconds - 0.001; t += 0.1) {
            frame.Step(0.1);
            // Notes a picture only when it changes, and nothing after the end.
            if (const std::string now = video.Picture() + ' '; !told.ends_with(now) && !told.ends_with("end "))
                told += now;
        }
    };

    video.Prepare(
        R"({"sound": "waves", "shots": [{"picture": "sea", "seconds": 0.5}, {"picture": "town", "seconds": 1}]})");
    EXPECT_EQ(told, "") << "inside the call";
    // The shots last 1.5 seconds; running on to 3 would reveal a second end.
    run(3);
    EXPECT_EQ(told, "prepared sea town end ");
    EXPECT_EQ(sound->TakePlayed(), std::vector<std::string>{"waves"});

    for (const char* broken : {"", "{", R"({"shots": []})", R"({"shots": [{"picture": "sea", "seconds": 0}]})"}) {
        told.clear();
        video.Prepare(broken);
        frame.Step(0.1);
        EXPECT_EQ(told, "error ") << broken;
    }
}
