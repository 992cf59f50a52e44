/*
 * Reads the program's arguments and runs the operator's commands. CommandLine sorts the arguments
 * into words, forced bundles and options. RunCommand looks up the first word in a table, checks
 * how many words follow, and only then opens the database and the app's settings. The command's
 * function gets these in a Context, does its work and returns a sentence about it; bad input is
 * reported by throwing.
 */
#include "server/Commands.h"

#include "engine/base/values/Lists.h"
#include "engine/base/values/Text.h"
#include "engine/device/Files.h"
#include "game/core/debug/BuildVersion.h"
#include "game/core/items/MergeReward.h"
#include "server/BundleStore.h"
#include "server/CodeRewards.h"
#include "server/Settings.h"

#include <cstdlib>

namespace fernhill::server {

const char* const Usage = R"(usage: tools/serve [COMMAND] [--app APP] [--data DIR]

  (none) [--listen ADDRESS:PORT]       runs the server, by default on 127.0.0.1:8417
         [--room GB]                   what all accounts together may take; 10 by default
  backup FILE                          a copy of all towns, accounts and codes
  code CODE --diamonds N [--uses N]    a reward code; --reward JSON in place of --diamonds gives anything
  flag NAME VALUE [VALUE_B]            a remote flag; an empty value gives the game's default back
  version BUILD                        the newest build
  rate CURRENCY UNITS                  units to the dollar
  developer USER_ID                    this user may read other players' saves
  publish [--force BUNDLE...]          the content as it is built now becomes an update; --content DIR: another folder
)";

namespace {

// Each of these takes exactly one value. "--force" has its own branch in the parser, as it takes
// any number of words. An option that is missing here is answered with the usage text.
constexpr std::string_view Options[] = {"--app",  "--data",   "--listen",  "--diamonds",
                                        "--uses", "--reward", "--content", "--room"};

// What a command works with. `words` are those after its name.
struct Context {
    // A reference like the database, so a Context is only good while RunCommand runs.
    const CommandLine& line;
    std::vector<std::string> words;
    std::string app;
    Database& database;
    Settings settings;
};

// Shared by `code` and `publish`, so with the same options a reward is checked against the content
// that would be published.
std::filesystem::path ContentOf(const CommandLine& line)
{
    const std::optional<std::string> given = line.Option("--content");
    return given ? std::filesystem::path(*given) : Files::ContentFolder();
}

int Positive(const std::string& text)
{
    // Text that is no number becomes 0, so "abc", "0" and "-3" all end in the same message.
    const int number = ParseInt(text).value_or(0);
    if (number <= 0)
        throw std::runtime_error("'" + text + "' is no whole number above 0");
    return number;
}

// The game reads a flag by its type, so "600" becomes a number.
Value FlagValue(const std::string& text)
{
    // Whole numbers are tried first, because "600" would also pass as a double. "0.5" becomes a
    // double, and "on" stays text.
    if (const std::optional<int64_t> whole = ParseInt64(text))
        return *whole;
    if (const std::optional<double> number = ParseDouble(text))
        return *number;
    return text;
}

Value RewardOf(const CommandLine& line)
{
    Value reward = ParseJson(line.Option("--reward").value_or(""));
    // JSON from --reward wins: --diamonds counts only while there is no reward yet. With
    // --diamonds 50 the reward gets the number of the type Diamond and a count of 50.
    if (const auto diamonds = line.Option("--diamonds"); diamonds && reward.IsNone()) {
        reward.Set("type", int(MergeReward::RewardType::Diamond));
        reward.Set("count", Positive(*diamonds));
    }
    if (!reward.IsObject())
        throw std::runtime_error("A code needs --diamonds N, or --reward with a JSON object");
    return reward;
}

std::string Code(Context& context)
{
    const std::optional<std::string> uses = context.line.Option("--uses");
    const Value reward = RewardOf(context.line);
    // Throws for a reward that the content doesn't cover, so it has to come before the code is
    // stored.
    CheckCodeReward(reward, ContentOf(context.line));
    context.settings.SetCode(context.words[0], reward, uses ? std::optional(Positive(*uses)) : std::nullopt);
    return Format("The code {0} gives {1}.", ToLower(context.words[0]), reward.ToJson());
}

std::string Flag(Context& context)
{
    const std::vector<std::string>& words = context.words;
    // Without a third word the second value is none, which is not the same as an empty text.
    context.settings.SetFlag(words[0], FlagValue(words[1]), words.size() > 2 ? FlagValue(words[2]) : Value());
    return Format(words[1].empty() ? "The flag {0} has its default again." : "The flag {0} is set.", words[0]);
}

std::string Version(Context& context)
{
    context.settings.SetNewestBuild(Positive(context.words[0]));
    return Format("The newest build is {0}.", context.words[0]);
}

std::string Rate(Context& context)
{
    const double units = ParseDouble(context.words[1]).value_or(0);
    // Written with a negation so that NaN is refused too: it is neither above 0 nor at most 0.
    if (!(units > 0))
        throw std::runtime_error("'" + context.words[1] + "' is no number above 0");
    context.settings.SetRate(context.words[0], units);
    return Format("A dollar is {0} {1}.", units, ToUpper(context.words[0]));
}

std::string Developer(Context& context)
{
    if (!Users(context.database, HashCost::Interactive).MakeDeveloper(context.app, context.words[0]))
        throw std::runtime_error("There is no user " + context.words[0] + " in " + context.app);
    return Format("{0} may read other players' saves.", context.words[0]);
}

std::string Backup(Context& context)
{
    // Opening a database creates it where there is none, so a wrong --data shows up as one without
    // accounts, not as an error. Without this check the result would be a backup of nothing.
    const int64_t accounts = context.database.First("SELECT COUNT(*) FROM users")[0].AsInt64();
    if (accounts == 0)
        throw std::runtime_error("There are no towns in " + context.line.DataFolder().string() + "; see --data");
    context.database.BackUp(context.words[0]);
    return Format("{0} holds all towns. Accounts: {1}", context.words[0], accounts);
}

std::string Publish(Context& context)
{
    // The build comes from BuildVersion, not from the arguments. An app whose name ends in
    // "_test", as with --app fernhill_test, publishes into the test areas.
    return BundleStore(context.line.DataFolder())
        .Publish({.content = ContentOf(context.line),
                  .build = BuildVersion::clientVersionNumber,
                  .forced = context.line.forced,
                  .isTest = context.app.ends_with("_test")});
}

struct Command {
    std::string_view name;
    // Counted without the command's name. RunCommand checks them before the call, so the functions
    // index `words` without looking at its size.
    size_t leastWords, mostWords;
    std::string (*run)(Context&);
};
constexpr Command Commands[] = {
    {"code", 1, 1, Code},           {"flag", 2, 3, Flag},       {"version", 1, 1, Version}, {"rate", 2, 2, Rate},
    {"developer", 1, 1, Developer}, {"publish", 0, 0, Publish}, {"backup", 1, 1, Backup},
};

} // namespace

CommandLine::CommandLine(const std::vector<std::string>& arguments)
{
    // Plain words go to the current list, and --force switches it for good. In `publish --force a
    // b --content D c` the bundles are a, b and c, while D belongs to its option. So the command
    // has to stand before --force.
    std::vector<std::string>* list = &words;
    for (auto argument = arguments.begin(); argument != arguments.end(); ++argument) {
        if (*argument == "--force") {
            list = &forced;
        } else if (!argument->starts_with("--")) {
            list->push_back(*argument);
        } else if (Contains(Options, *argument) && argument + 1 != arguments.end()) {
            // Here argument[0] is the option and argument[1] its value, which may itself begin
            // with dashes. The extra step keeps the value from being read again. A repeated option
            // keeps its last value.
            m_options[argument[0]] = argument[1];
            ++argument;
        } else {
            throw std::runtime_error(Usage);
        }
    }
}

std::optional<std::string> CommandLine::Option(const std::string& name) const
{
    const auto found = m_options.find(name);
    return found == m_options.end() ? std::nullopt : std::optional(found->second);
}

std::filesystem::path CommandLine::DataFolder() const
{
    if (const std::optional<std::string> folder = Option("--data"))
        return *folder;
    // Without HOME the data lies below the folder that the program was started in.
    const char* const home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/fernhill-server";
}

int64_t CommandLine::Room() const
{
    const std::optional<std::string> gigabytes = Option("--room");
    // Widened before the shift, as an int would overflow from 2 GB on. For 10 this gives
    // 10737418240 bytes.
    return gigabytes ? int64_t(Positive(*gigabytes)) << 30 : Database::UsualRoom;
}

std::string RunCommand(const CommandLine& line)
{
    // Throws when there is no word at all, so the caller has to make sure that a command was
    // given.
    const auto command = std::ranges::find(Commands, line.words.at(0), &Command::name);
    const std::vector<std::string> words(line.words.begin() + 1, line.words.end());
    // The end is tested first, since the other conditions read the entry that was found.
    if (command == std::end(Commands) || words.size() < command->leastWords || words.size() > command->mostWords)
        throw std::runtime_error(Usage);
    const std::string app = ToLower(line.Option("--app").value_or("fernhill"));
    // Opened only once the command is known to fit, because opening already creates the folder and
    // the file. It is declared before the context, whose settings are built from it.
    Database database(line.DataFolder());
    Context context{line, words, app, database, Settings(database, app)};
    return command->run(context);
}

} // namespace fernhill::server
