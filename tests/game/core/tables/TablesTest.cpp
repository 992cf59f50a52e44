/*
 * Checks the tables with the game's settings: reading and writing them without loss, loading them
 * at the start, and the lookups that pick a tier, a switch or a bubble. Filler writes its text
 * from the description of a table, so a new field is covered without a change here. TestPlayer
 * answers the questions that tables ask about the player, and a test changes the answers by
 * setting its fields. ModuleSwitch and the core tables are shared instances, so the tests that set
 * them take them away again at the end.
 */
#include "engine/base/records/JsonWriter.h"
#include "engine/base/time/Frame.h"
#include "engine/base/values/Text.h"
#include "framework/data/CloudFlag.h"
#include "game/core/Install.h"
#include "game/core/app/GameHubs.h"
#include "game/core/app/GameSettingLoader.h"
#include "game/core/app/hubs/ContentHub.h"
#include "game/core/app/hubs/PlayerFacts.h"
#include "game/core/tables/CoreTables.h"
#include "support/Game.h"
#include "support/TestAssets.h"

#include <gtest/gtest.h>

#include <thread>

namespace fernhill::tests {

namespace {

// A minimal trigger, and below it a minimal step, so that the two interfaces have a kind that can
// be created. The one field of each gives reading and writing something to keep.
struct TestTrigger final : IFtueTrigger {
    bool Validate() override { return true; }
    int id = 0;
};
RECORD(TestTrigger, id)

struct TestStep final : IFtueBehaviour {
    void Execute(Callback<>) override {}
    void OnTap(Vec2) override {}
    void Update() override {}
    float GetTimeOut() const override { return timeOut; }
    void OnTimeOut() override {}
    float timeOut = 0;
};
RECORD(TestStep, timeOut)

// Writes a text in which every field of a record has a value of its own.
class Filler {
public:
    static std::string TextOf(const Kind& record)
    {
        Filler filler;
        filler.Fill(record);
        return filler.m_out.Take();
    }

private:
    void Fill(const Kind& kind)
    {
        using Form = Kind::Form;
        // Counted for records and lists too, so the number only grows. A table itself takes 1, and
        // its first field gets 2.
        ++m_count;
        switch (kind.form) {
        case Form::Bool: return m_out.Bool(true);
        case Form::Int: return m_out.Int(m_count);
        // Stays between 1 and 200, so that it also fits into a single byte: 199 becomes 200, and
        // 200 becomes 1.
        case Form::UInt: return m_out.UInt(uint64_t(m_count) % 200 + 1);
        // A quarter has an exact binary form, so it isn't rounded on its way through a float and
        // back.
        case Form::Float: return m_out.Float(float(m_count) + 0.25f);
        case Form::String: return m_out.Text("text " + ToText(m_count));
        // An optional is always given a value, since an empty one would show nothing about its
        // content.
        case Form::Maybe: return Fill(*kind.element);
        case Form::Record:
            m_out.BeginObject();
            FillFields(kind.record());
            return m_out.EndObject();
        case Form::List:
            m_out.BeginList();
            // A list of a base type gets one entry for each kind it may hold; other lists get two
            // elements, so that a mixed-up order would show.
            if (kind.element->form == Form::OneOf)
                FillEachKind(kind.element->oneOf->registry());
            else
                for (int i = 0; i < 2; ++i)
                    Fill(*kind.element);
            return m_out.EndList();
        case Form::Custom: // a colour
            m_out.BeginObject();
            for (const char* part : {"r", "g", "b", "a"}) {
                m_out.Name(part);
                m_out.Float(float(++m_count) + 0.25f);
            }
            return m_out.EndObject();
        // Ends the test with an exception, so that a form without a case isn't left out unnoticed.
        default: throw GameError("The test can't fill such a field");
        }
    }

    void FillEachKind(const KindRegistry& kinds)
    {
        // One list of names serves all registries. Find gives null for a name that belongs to
        // another registry, and that name is skipped. A new kind has to be added here to be
        // covered.
        for (const char* name : {"ABTestItem", "ABTest_EnergyLevel", "LittleGameConfig_Ball", "TestTrigger", "TestStep",
                                 "LittleGameConfig_CollectItem", "LittleGameConfig_MergeChain"}) {
            if (const KindRegistry::Entry* entry = kinds.Find(name)) {
                m_out.BeginObject();
                m_out.Name("$type");
                m_out.Text(name);
                FillFields(*entry->description);
                m_out.EndObject();
            }
        }
    }

    void FillFields(const Description& record)
    {
        // The order counts, because the text that is written back is compared as a whole.
        for (const Field& field : record.Fields()) {
            m_out.Name(field.name);
            Fill(*field.kind);
        }
    }

    JsonWriter m_out;
    // Runs on through nested records and lists, so that fields of equal type get different values
    // and swapping two of them is noticed.
    int m_count = 0;
};

// Reads a table that belongs to the caller and isn't made the shared instance. It uses EXPECT_TRUE
// because a failing ASSERT_TRUE returns without a value, which a function with a result can't do.
template <class T>
std::unique_ptr<T> TableOf(std::string_view text)
{
    auto table = std::make_unique<T>();
    EXPECT_TRUE(ReadJson(text, *table));
    return table;
}

// What the tables know about who plays.
struct TestPlayer final : Object {
    TestPlayer()
    {
        // These functions read the fields when they are called, so a test may change them at any
        // time after the player was created.
        PlayerFacts::Instance->MergeLevel.Fill(this, [this] { return level; });
        PlayerFacts::Instance->EnergyBubbleGenTimes.Fill(this, [this] { return energyBubbles; });
        PlayerFacts::Instance->PurchaseCount.Fill(this, [this] { return purchases; });
        PlayerFacts::Instance->IsEarlyPurchaseUser.Fill(this, [this] { return isEarly; });
        PlayerFacts::Instance->IsBattlePassActive.Fill(this, [this] { return hasPass; });
    }
    // As a member it is constructed before the constructor's body, which fills the functions of
    // PlayerFacts.
    GameHubs hubs;
    int level = 1, energyBubbles = 0, purchases = 0;
    bool isEarly = false, hasPass = false;
};

} // namespace

TEST(Tables, AFilledRowOfEveryTableSurvivesReadingAndWriting)
{
    RegisterKinds<IFtueTrigger, TestTrigger>();
    RegisterKinds<IFtueBehaviour, TestStep>();
    const Game game; // its rooms register their tables

    for (const ContentHub::TableType& type : ContentHub::Instance->tables) {
        const std::string text = Filler::TextOf(type.kind);
        const std::unique_ptr<DataSetting> table = type.make();
        // Gives the address of the whole object whatever table it is; a pointer to DataSetting may
        // point to a part inside it.
        void* const record = dynamic_cast<void*>(table.get());
        EXPECT_TRUE(ReadJson(text, type.kind, record));
        // A field that was read but not written is missing from this text, and one that was
        // written but not read shows its default instead of the filler's value.
        EXPECT_EQ(WriteJson(type.kind, record, JsonForm::Record, Indent::Compact), text);
    }
}

TEST(Tables, TheStartNamesEveryTableThatIsMissingOrDamaged)
{
    Frame frame;
    TestAssets assets;
    const GameHubs hubs;
    InstallCoreTables();
    // An empty object for each core table, which has to be enough to load it.
    CoreTables::ForEach([&]<class T>() { assets.texts[std::string(RecordName<T>())] = "{}"; });

    const auto load = [&]() -> std::string {
        const Task<> loading = GameSettingLoader::LoadSettingData();
        // Steps frames until the loading is done. The pause of a real millisecond gives other
        // threads time to work, and the limit of 60,000 rounds keeps a loading that hangs from
        // blocking the test for good.
        for (int i = 0; i < 60'000 && !loading.IsDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            frame.Step(0.01);
        }
        try {
            // Throws what went wrong during loading; its text becomes the result, and an empty one
            // means success.
            loading.Result();
        } catch (const std::exception& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(load(), "") << "a feature that is off has an empty table";
    CoreTables::ForEach([]<class T>() { EXPECT_TRUE(T::Instance) << RecordName<T>(); });

    // One table is gone and another is cut off. Both must be named in the same error, so loading
    // may not stop at the first, and PetConfig, which is whole, must not be named.
    assets.texts.erase("HeartConfig");
    assets.texts["SkinConfig"] = R"({"skins": [)";
    const std::string error = load();
    EXPECT_NE(error.find("HeartConfig"), error.npos) << error;
    EXPECT_NE(error.find("SkinConfig"), error.npos) << error;
    EXPECT_EQ(error.find("PetConfig"), error.npos) << error;

    assets.texts["HeartConfig"] = assets.texts["SkinConfig"] = "{}";
    EXPECT_EQ(load(), "");
    CoreTables::ForEach([]<class T>() { T::SetInstance(nullptr); });
}

TEST(Tables, TheFirstTierThatReachesTheKeyCountsAndAboveAllTheLast)
{
    // A tier reaches up to and including its level: 6 and 8 both belong to the second and give 4.
    // Level 11 is above all and takes the last one's 8. So does level 3, because the interval of
    // its own tier is 0.
    const auto app = TableOf<MergeAppSettingData>(
        R"({"helpIntervals": [{"level": 5, "interval": 0}, {"level": 8, "interval": 4}, {"level": 10, "interval": 8}]})");
    // These tiers start with the dearest, and the first whose taskValue is reached counts: 50
    // gives 3 boxes, 49 falls to the tier of 20 and gives 2, and 19 reaches none and gives 1.
    const auto orders = TableOf<AutoTaskSettingData>(
        R"({"taskRanges": [{"materialConfigs": [{"taskValue": 50, "boxCount": 3}, {"taskValue": 20, "boxCount": 2}]}]})");
    // Level 2 is still in the first tier, 3 goes on to the tier of 4, and 9 keeps the reward of
    // the last.
    const auto book = TableOf<MergeItemSortSettingData>(
        R"({"atlasRewards": [{"level": 2, "rewards": [{"count": 10}]}, {"level": 4, "rewards": [{"count": 20}]}]})");
    const auto range = [&](int value) { return orders->taskRanges[0].GetBoxCount(value); };
    const auto reward = [&](int level) { return book->GetManualReward(1, level).count; };

    const struct {
        const char* what;
        float found, expected;
    } cases[] = {
        {"hints without a table", MergeAppSettingData().GetHelpInterval(3), 10},
        {"hints in a tier", app->GetHelpInterval(6), 4},
        {"hints on a tier's bound", app->GetHelpInterval(8), 4},
        {"hints above all tiers", app->GetHelpInterval(11), 8},
        {"hints in a tier of 0", app->GetHelpInterval(3), 8},
        {"boxes for the dearest orders", float(range(50)), 3},
        {"boxes between two tiers", float(range(49)), 2},
        {"boxes below all tiers", float(range(19)), 1},
        {"discovery on a tier's bound", float(reward(2)), 10},
        {"discovery above it", float(reward(3)), 20},
        {"discovery above all tiers", float(reward(9)), 20},
    };
    for (const auto& [what, found, expected] : cases)
        EXPECT_EQ(found, expected) << what;
}

TEST(Tables, ASwitchKeepsItsFirstAnswerAndOnlyOneMeansOn)
{
    struct Flags final : CloudFlagInterface {
        int GetIntFlag(std::string_view key, int byDefault) override
        {
            // The switch puts CloudSwitch in front of its own key when it asks. For other keys the
            // default comes back, which is why Bingo below simply follows its state.
            return key == "CloudSwitchPet" ? pet : byDefault;
        }
        std::string GetStringFlag(std::string_view) override { return ""; }
        int pet = 0;
    } flags;
    CloudFlag::Load(flags);

    const auto isOn = [](std::string_view key, bool state) {
        // A new item for each question, because an item holds on to its first answer.
        ModuleSwitch::SwitchItem item;
        item.cloudKey = key;
        item.state = state;
        return item.IsActive();
    };
    EXPECT_FALSE(isOn("", true)) << "without a key it is off";
    EXPECT_TRUE(isOn("Bingo", true));
    EXPECT_FALSE(isOn("Bingo", false));
    EXPECT_FALSE(isOn("Pet", true));
    // 2 still means off, although the state is true. Below, 1 means on although the state is
    // false.
    flags.pet = 2;
    EXPECT_FALSE(isOn("Pet", true));
    flags.pet = 1;
    EXPECT_TRUE(isOn("Pet", false));

    const auto table = TableOf<ModuleSwitch>(R"({"Pet": {"cloudKey": "Pet"}})");
    EXPECT_FALSE(table->Mail.IsActive()) << "not in the text";
    EXPECT_TRUE(table->Pet.IsActive());
    flags.pet = 0;
    EXPECT_TRUE(table->Pet.IsActive()) << "the first answer holds for the run";
}

TEST(Tables, BubblesFollowThePlayerAndTheItem)
{
    // Probabilities of 0 and 100 leave nothing to chance; the segments differ in the value that brings a bubble.
    ModuleSwitch::SetInstance(TableOf<ModuleSwitch>(R"({"NewBubbleGenerate": {"cloudKey": "Bubble", "state": true}})"));
    // levelRange and maxValue are upper bounds that still belong to their tier: level 9 takes the
    // first tier of levels and 10 the second, value 20 the first tier of values and 21 the second.
    // Above the last bound the last tier goes on, so value 99 has a probability of 100 at level 9
    // and of 0 at level 30.
    const auto table = TableOf<BubbleSettingData>(R"({"config": {"openLevel": 5, "generateValueLine": 10,
        "normalUser": {"configs": [
            {"levelRange": 9, "genProbability":
                [{"maxValue": 20, "probability": 0}, {"maxValue": 30, "probability": 100}]},
            {"levelRange": 19, "genProbability":
                [{"maxValue": 20, "probability": 100}, {"maxValue": 30, "probability": 0}]}]},
        "latePurchaseUser": {"configs": [{"levelRange": 9, "genProbability": [{"maxValue": 1, "probability": 100}]}]}}})");
    // Purchases and isEarly choose the group of tiers. A late buyer has 100 for every value, so a
    // false there comes from openLevel or generateValueLine alone.
    const struct {
        const char* what;
        int level, purchases;
        bool isEarly;
        int value;
        bool expected;
    } cases[] = {
        {"too early in the game", 4, 1, false, 15, false},
        {"on both lowest bounds", 5, 1, false, 10, true},
        {"not valuable enough", 5, 1, false, 9, false},
        {"the first tier of values", 9, 0, false, 20, false},
        {"the second one", 9, 0, false, 21, true},
        {"above all values", 9, 0, false, 99, true},
        {"the next tier of levels", 10, 0, false, 20, true},
        {"above all levels", 30, 0, false, 99, false},
        {"early buyers, who have no tiers", 9, 1, true, 99, false},
    };
    TestPlayer player;
    for (const auto& c : cases) {
        player.level = c.level;
        player.purchases = c.purchases;
        player.isEarly = c.isEarly;
        EXPECT_EQ(table->config.NeedGenBubble(c.value, 1), c.expected) << c.what;
    }
    ModuleSwitch::SetInstance(nullptr);

    BubbleSettingData::ConfigGroup::TypeProbability::ProbabilityItem item;
    EXPECT_EQ(item.GetBubbleType(), BubbleSettingData::ConfigGroup::BubbleType::MergeObject) << "no weights at all";
    ASSERT_TRUE(ReadJson(R"({"heartProbability": 7, "battlePassProbability": 5, "energyProbability":
        [{"times": 0, "probability": 1}, {"times": 5, "probability": 2}, {"times": 10, "probability": 0}]})",
                         item));
    // An entry counts once the player has had more bubbles than its times, and the last such entry
    // gives the weight: 5 still belongs to the entry of 0, while 6 moves on to that of 5. With no
    // bubbles yet none applies, and the 7 of heartProbability comes out.
    for (const auto& [had, weight] : {std::pair(0, 7), {1, 1}, {5, 1}, {6, 2}, {11, 0}}) {
        player.energyBubbles = had;
        EXPECT_EQ(item.GetEnergyProbability(), weight) << had << " energy bubbles so far";
    }
    // The loop leaves the player at 11 energy bubbles, where their weight is 0. Only the battle
    // pass could be drawn now, and its weight counts only while the pass is active.
    EXPECT_EQ(item.GetBubbleType(), BubbleSettingData::ConfigGroup::BubbleType::MergeObject) << "there is no pass";
    player.hasPass = true;
    EXPECT_EQ(item.GetBubbleType(), BubbleSettingData::ConfigGroup::BubbleType::BattlePass);
}

} // namespace fernhill::tests
