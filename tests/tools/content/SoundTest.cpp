#include "content/sound/Harmony.h"
#include "content/sound/Measures.h"
#include "content/sound/Sounds.h"
#include "content/sound/Vorbis.h"
#include "support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>
#include <numbers>

namespace fernhill::content {
namespace {

const std::filesystem::path Root = FERNHILL_ROOT;

const std::vector<Sound>& All()
{
    static Names names;
    static const Sounds sounds(Root / "content", names);
    return sounds.All();
}

const Sound& Named(std::string_view name)
{
    return *std::ranges::find(All(), name, &Sound::name);
}

// As it ships.
Stereo Built(const Sound& sound)
{
    const auto bundle = engine::Archive::Open(Root / "build/content" / (sound.bundle + ".bundle"));
    return FromVorbis(bundle->Read(sound.name + Sound::Ending));
}

// The magnitude of the spectrum at one frequency.
double Strength(const Samples& samples, double hertz)
{
    const double twiceCosine = 2 * std::cos(2 * std::numbers::pi * hertz / Stereo::Rate);
    double last = 0, before = 0;
    for (const float sample : samples)
        before = std::exchange(last, sample + twiceCosine * last - before);
    return std::sqrt(std::max(0.0, last * last + before * before - twiceCosine * last * before));
}

std::vector<const Sound*> Tunes()
{
    std::vector<const Sound*> tunes;
    for (const Sound& sound : All()) {
        if (sound.isTune && sound.bundle != "audio/game_sound") // where the fanfares are
            tunes.push_back(&sound);
    }
    return tunes;
}

TEST(Tunes, AreAsLoudWideAndBrightAsTheyShould)
{
    for (const Sound* const tune : Tunes()) {
        SCOPED_TRACE(tune->name);
        const Score score = Score::Read(tune->name, tune->source);
        const Stereo built = Built(*tune);
        const Measures is = Measure(built);
        EXPECT_NEAR(is.loudness, score.loudness, 0.5);
        EXPECT_LT(is.peak, score.IsForBoards() ? -4 : -3);
        EXPECT_GT(is.width, -12);
        EXPECT_LT(is.width, -6);
        EXPECT_GT(is.brightness, -31);
        EXPECT_LT(is.brightness, -15);

        double softest = 0, loudest = -100;
        for (const Score::Part& part : score.parts) {
            const double loudness = Loudness(built.Between(part.start, part.end));
            softest = std::min(softest, loudness);
            loudest = std::max(loudest, loudness);
        }
        EXPECT_LT(loudest - softest, 8) << "between two parts";

        if (!score.loops)
            continue;
        EXPECT_EQ(built.Length(), size_t(std::lround(score.seconds * Stereo::Rate))) << "not a whole number of bars";
        for (const Samples& ear : built.ears)
            EXPECT_NEAR(ear.front(), ear.back(), 0.03) << "the seam clicks";
    }
}

TEST(Tunes, HaveNoNotesThatRub)
{
    for (const Sound* const tune : Tunes()) {
        SCOPED_TRACE(tune->name);
        const Score score = Score::Read(tune->name, tune->source);
        EXPECT_EQ(Clashes(score), std::vector<std::string>());
        if (score.IsForBoards())
            EXPECT_EQ(ClashesWithMerges(score), std::vector<std::string>());
    }
}

TEST(Effects, AreAsLoudAsTheyAreOften)
{
    struct Case {
        std::vector<std::string_view> names;
        double softest, loudest, peak; // in the loudest 0.4 s
    };
    const Case cases[] = {
        {{"sound_button1", "sound_tapitem", "sound_pickup", "sound_starhit", "sound_exphit"}, -32, -28, -12},
        {{"sound_merge1", "sound_merge4", "sound_merge7"}, -22, -20, -6},
        {{"sound_mergemax", "sound_collect", "sound_getreward"}, -20, -18, -6},
        {{"sound_levelup", "sound_ChapterComplete"}, -16, -14, -3},
        {{"TownAir", "MillAir", "BoardAir"}, -43, -35, -20},
        {{"Blackbird", "Tit", "BicycleBell", "FarBell", "Frog"}, -36, -31, -20},
    };
    for (const auto& [names, softest, loudest, peak] : cases) {
        for (const std::string_view name : names) {
            SCOPED_TRACE(name);
            const Measures is = Measure(Built(Named(name)));
            EXPECT_GT(is.loudest, softest - 0.5);
            EXPECT_LT(is.loudest, loudest + 0.5);
            EXPECT_LT(is.peak, peak);
        }
    }
}

TEST(Effects, NeitherClickNorStartle)
{
    for (const Sound& sound : All()) {
        if (sound.isTune || sound.name == "empty" || sound.source.Find("loop"))
            continue;
        SCOPED_TRACE(sound.name);
        const Stereo built = Built(sound);
        EXPECT_LT(Loudest(built), -13);
        for (const Samples& ear : built.ears) {
            EXPECT_NEAR(ear.front(), 0, 0.01);
            EXPECT_NEAR(ear.back(), 0, 0.01);
            EXPECT_LT(Strength(ear, 0) / double(ear.size()), 0.002) << "an offset from zero";
        }
    }
}

// Any two may ring at the same time: in this scale no two notes grate.
TEST(Effects, KeepToOneScale)
{
    for (const Sound& sound : All()) {
        const Source* const notes = sound.source.Find("notes");
        for (const Source& note : notes ? notes->items : std::vector<Source>()) {
            if (const Source* const pitch = note.Find("pitch"))
                EXPECT_EQ(pitch->text.find_first_of("FB#b"), std::string::npos) << sound.name << ": " << pitch->text;
        }
    }
}

TEST(Effects, AHighStringIsInTune)
{
    constexpr double A5 = 880, TenCents = 1.0058;
    const Samples string = Built(Named("sound_DialogNext")).ears[0];
    EXPECT_GT(Strength(string, A5), Strength(string, A5 * TenCents));
    EXPECT_GT(Strength(string, A5), Strength(string, A5 / TenCents));
}

// For a harp, whose strings ring on, and a flute.
Score Song(const std::string& chords, const std::string& harp, const std::string& flute = "-")
{
    const tests::TemporaryFolder folder;
    std::ofstream(folder / "Song.yaml")
        << "form: a\n"
        << "players: {harp: {plays: Harp, octave: 3, length: 2}, flute: {plays: Flute}}\n"
        << "parts: {a: {chords: " << chords << ", harp: \"" << harp << "\", flute: \"" << flute << "\"}}";
    return Score::Read("Song", Source::Read(folder / "Song.yaml"));
}

TEST(Score, CountsInTheScaleOfTheChord)
{
    const auto keys = [](const std::string& chords, const std::string& line) {
        std::string heard;
        const Score score = Song(chords, line);
        for (const Score::Note& note : score.players[0].notes)
            heard += std::to_string(note.key) + " ";
        return heard;
    };
    EXPECT_EQ(keys("C", "1 5 8 10"), "48 55 60 64 ");
    EXPECT_EQ(keys("Am/F", "1 3 5 8"), "53 48 52 57 ");
    EXPECT_EQ(keys("C/E", "1 8"), "52 60 ");
    EXPECT_EQ(keys("Gsus | C", "x"), "48 50 55 48 52 55 ");
    EXPECT_EQ(keys("F G", "1 1"), "53 55 ");
}

TEST(Score, FindsNotesThatRub)
{
    EXPECT_EQ(Clashes(Song("C | F", "E5 . | C5 .", "C5 . | B4 .")),
              std::vector<std::string>{"part 'a', bar 2, beat 1.0: harp C5 and flute B4 for 3.9 beats"});
    EXPECT_EQ(Clashes(Song("C", "C5 . . . . . . .", "B4 C5 . . . . . .")), std::vector<std::string>()) << "in passing";
    EXPECT_EQ(Clashes(Song("Am/F", "1 5 - -")),
              std::vector<std::string>{"part 'a', bar 1, beat 2.0: harp F3 and harp E3 for 1.0 beats"});
    EXPECT_EQ(Clashes(Song("Em | F", "- - - 5 | -", "- | C5 .")), std::vector<std::string>()) << "the B is damped";
    EXPECT_EQ(ClashesWithMerges(Song("Am/F", "1 . G5 F5")),
              std::vector<std::string>{"part 'a', bar 1, beat 4.0: harp F5"});
}

} // namespace
} // namespace fernhill::content
