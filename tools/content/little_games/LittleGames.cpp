/*
 * Compiles the little games into the files of their bundles: a record in the common table, a board
 * and a set of windows for each game in the rotation. The constructor does all the work and
 * collects the files in m_entries by bundle; AddTo later hands out those of one bundle. For each
 * game Record comes first, because it refuses unknown members and kinds that the later steps take
 * for granted. The texts gather in m_texts on the way, while the record of a dialogue holds only
 * their keys.
 */
#include "content/little_games/LittleGames.h"

#include "engine/base/values/Text.h"

#include <algorithm>
#include <sstream>

namespace fernhill::content {

using engine::Value;

namespace {

constexpr size_t Columns = 7, Rows = 9;
// Names the table both in the list of names and as its file, so the two can't drift apart.
constexpr char Table[] = "LittleGameSettingData";

Value Ids(const Catalogue& items, const Source& names)
{
    Value ids = Value::List();
    for (const Source& name : names.Items())
        ids.Add(items.IdOf(name));
    return ids;
}

// The result ends in a space because AddWindows puts the role behind it, as in "ball menu". The
// last case takes every other kind; Record has by then refused all but CollectItem.
std::string StyleOf(std::string_view kind)
{
    return kind == "Ball" ? "ball " : kind == "MergeChain" ? "chain " : "catch ";
}

// "~T3  .  -" gives one sign for each cell.
std::vector<Source> SignsOf(const Source& row)
{
    // Any run of blanks parts two signs, so the columns can be aligned freely in the file.
    std::vector<Source> signs;
    std::istringstream words(row.text);
    for (std::string word; words >> word;)
        signs.push_back(row.WithText(word));
    return signs;
}

} // namespace

LittleGames::LittleGames(const std::filesystem::path& content, const BoardTables& board, const Layouts& layouts,
                         Names& names)
{
    m_texts.kind = Source::Kind::Map;
    // Content without little games is allowed: then there is no table, and AddTo adds nothing.
    if (!std::filesystem::exists(content / "little_games"))
        return;
    // Has to be set before the first Record, as all lookups of items go through it. It points into
    // the board's tables and doesn't own them.
    m_items = &board.Items();
    m_rotation = Source::Read(content / "little_games/rotation.yaml");
    m_rotation.Allow({"begins", "giftDays", "games", "all", "energyGift"});
    const std::vector<float> begins = m_rotation.Need("begins").ToNumbers(3);
    const Source& energyGift = m_rotation.Need("energyGift");
    Value records = Value::List();
    // Only the games named in the rotation are built, in its order; one that merely has a file is
    // left out.
    for (const Source& name : m_rotation.Need("games").Items()) {
        const auto found = board.Games().find(name.text);
        if (found == board.Games().end())
            name.Fail("there is no game '" + name.text + "' in little_games/games");
        const Game game{name.text, found->second};
        records.Add(Record(game));
        // The board goes to the game's own bundle, while its record ends up in the table for the
        // bundle of the board.
        m_entries[game["bundle"].text].emplace_back("LittleGameArea_" + game.name + ".json", Board(game).ToJson());
        AddWindows(game, layouts, names);
    }
    // The energy gift belongs to no game, so its rewards come straight from the catalogue and
    // items in it stay MergeItem. Either half may be missing and then gives an empty list.
    const Value table = Object({{"startYear", int(begins[0])},
                                {"startMonth", int(begins[1])},
                                {"startDay", int(begins[2])},
                                {"m_listOpenGiftDay", m_rotation.Need("giftDays").ToValue()},
                                {"configs", records},
                                {"energyGiftCode", energyGift.Need("code").ToInt()},
                                {"energyBuyRewards", m_items->Rewards(energyGift.Find("paid"))},
                                {"energyFreeRewards", m_items->Rewards(energyGift.Find("free"))}});
    names.Add("table", Table);
    m_entries[BoardTables::Bundle].emplace_back(std::string(Table) + ".json", table.ToJson());
}

void LittleGames::AddTo(const std::string& bundle, Entries& entries) const
{
    // Appends to what the caller has already collected, and leaves it alone if no game uses the
    // bundle.
    if (const auto found = m_entries.find(bundle); found != m_entries.end())
        entries.insert(entries.end(), found->second.begin(), found->second.end());
}

// ---- The table

Value LittleGames::Record(const Game& game)
{
    game.source.Allow({"title", "kind",     "bundle",    "tone",       "windows", "variant", "items",  "play",
                       "begin", "targets",  "dialogues", "collection", "goal",    "balls",   "levels", "makers",
                       "stars", "fullStar", "gift",      "signs",      "board",   "own",     "rule"});
    AddText("UI_Title_" + game.name, game["title"]);
    AddText("UI_Rule_" + game.name, game["rule"].Need("text"));

    const std::string& kind = game["kind"].text;
    Value record = Object({{"$type", "LittleGameConfig_" + kind}, {"name", game.name}});
    // The fields shared by all games go in first and the game's own after them, so that a game can
    // override a shared value. "own" may be missing.
    for (const Source* fields : {&m_rotation.Need("all"), game.source.Find("own")}) {
        const Value values = fields ? fields->ToValue() : Value::Object();
        for (const auto& [field, value] : values.Members())
            record.Set(field, value);
    }
    // What is set from here on comes after both sets of fields and therefore wins over them.
    record.Set("m_nItemGroupID", GroupNamed(game["play"]).id);
    // The list has one entry for each piece, so a count of 3 repeats the id three times and a
    // count of 0 adds nothing. It is filled through a reference into the record, before the record
    // gets its next field.
    Value& begin = record.Set("m_listItemsBeginGive", Value::List());
    for (const auto& [name, count] : game["begin"].members) {
        for (int i = 0; i < count.ToInt(); ++i)
            begin.Add(m_items->IdOf(name, count));
    }
    record.Set("buyRewards", Rewards(game, game["gift"].Need("paid")));
    record.Set("freeRewards", Rewards(game, game["gift"].Need("free")));

    // Each kind adds its own fields to the common ones. A new kind needs a branch here, and
    // StyleOf and AddWindows have to know it too.
    if (kind == "Ball")
        AddBall(game, record);
    else if (kind == "MergeChain")
        AddChain(game, record);
    else if (kind == "CollectItem")
        AddCatch(game, record);
    else
        game["kind"].Fail("a game is a Ball, a MergeChain or a CollectItem");
    return record;
}

void LittleGames::AddBall(const Game& game, Value& record) const
{
    const Value balls = Ids(*m_items, game["balls"]);
    // The first ball in the list is also the container, so the order in the file matters.
    record.Set("containerId", balls[0]);
    record.Set("balls", balls);
    record.Set("collectGroupId", GroupNamed(game["collection"]).id);
    record.Set("goalExp", game["goal"].ToInt());
    record.Set("levelConfigs", Levels(game));
}

void LittleGames::AddChain(const Game& game, Value& record)
{
    // This list is complete before the record gets "collectDialogs", as the reference points into
    // the record.
    Value& targets = record.Set("collectItems", Value::List());
    for (const auto& [name, rewards] : game["targets"].members)
        targets.Add(Object({{"itemId", m_items->IdOf(name, rewards)}, {"rewards", Rewards(game, rewards)}}));

    Value& dialogues = record.Set("collectDialogs", Value::List());
    for (const auto& [name, lines] : game["dialogues"].members) {
        const int itemId = m_items->IdOf(name, lines);
        Value content = Value::List();
        for (const Source& line : lines.Items()) {
            const int number = int(content.Size());
            // The key is made of game, item and line, counted from 0: the second line for item
            // 4103 in a game called Tea is UITea_Talk_4103_1.
            const std::string key = "UI" + game.name + "_Talk_" + std::to_string(itemId) + "_" + std::to_string(number);
            // The speakers take turns, with even lines on the left and odd ones on the right.
            // AddText keeps the text and returns the key, which is all that the record gets.
            content.Add(Object({{"anchor", number % 2 ? "Right" : "Left"}, {"content", AddText(key, line)}}));
        }
        dialogues.Add(Object({{"itemId", itemId}, {"content", content}}));
    }
}

void LittleGames::AddCatch(const Game& game, Value& record) const
{
    record.Set("containerIds", Ids(*m_items, game["makers"]));
    record.Set("targetStar", game["stars"].ToValue());
    record.Set("rarityEnergy", game["fullStar"].ToValue());
    record.Set("collectLevels", Levels(game));
    Value& targets = record.Set("collectConfigs", Value::List());
    for (const auto& [name, target] : game["targets"].members) {
        target.Allow({"rarity", "weight"});
        // The weight is a pair, the smallest first and then the largest; fractions are cut off.
        const std::vector<float> weight = target.Need("weight").ToNumbers(2);
        targets.Add(Object({{"itemId", m_items->IdOf(name, target)},
                            {"minWeight", int(weight[0])},
                            {"maxWeight", int(weight[1])},
                            {"rarity", target.Need("rarity").ToInt()}}));
    }
}

// Serves the Ball and the CollectItem games, which store the result under different names.
Value LittleGames::Levels(const Game& game) const
{
    Value levels = Value::List();
    for (const Source& level : game["levels"].Items()) {
        level.Allow({"exp", "box", "pays"});
        levels.Add(Object({{"exp", level.Need("exp").ToInt()},
                           {"boxId", level.Need("box").ToInt()},
                           {"rewards", Rewards(game, level.Need("pays"))}}));
    }
    return levels;
}

// The game's own play items go to its bubble, everything else to the player.
Value LittleGames::Rewards(const Game& game, const Source& counts) const
{
    Value rewards = m_items->Rewards(&counts);
    const int playGroup = GroupNamed(game["play"]).id;
    for (Value& reward : rewards.EditItems()) {
        // Only the type changes, while id and count stay. If the play items are group 41, a reward
        // of item 4102 is turned into a LittleGameItem.
        if (reward["mergeId"].AsInt() / 100 == playGroup)
            reward.Set("type", "LittleGameItem");
    }
    return rewards;
}

// ---- The board

// The record of the board goes column by column; what isn't drawn is no part of it.
Value LittleGames::Board(const Game& game) const
{
    const Source& drawn = game["board"];
    if (drawn.items.size() > Rows)
        drawn.Fail("a board has at most 9 rows");
    std::vector<std::vector<Source>> rows;
    for (const Source& row : drawn.items) {
        // Rows may be shorter than 7 signs; only longer ones are refused.
        if (rows.emplace_back(SignsOf(row)).size() > Columns)
            row.Fail("a board has at most 7 columns");
    }
    Value cells = Value::List();
    // The result has 63 cells whatever is drawn. If a row has five signs, its last two columns
    // become "-", and so do all cells of rows that are missing below.
    for (size_t x = 0; x < Columns; ++x) {
        for (size_t y = 0; y < Rows; ++y)
            cells.Add(Cell(game, y < rows.size() && x < rows[y].size() ? rows[y][x] : drawn.WithText("-")));
    }
    return Object({{"mergeItems", Object({{"row", Columns}, {"col", Rows}, {"values", cells}})}});
}

Value LittleGames::Cell(const Game& game, const Source& sign) const
{
    constexpr int Hole = -1, Net = 1, Cover = 2;
    // An empty cell gives a default value, unlike a hole, which is an object with a lock level of
    // -1.
    if (sign.text == ".")
        return {};
    if (sign.text == "-")
        return Object({{"groupId", -1}, {"lockLevel", Hole}});

    // A sign reads from left to right as lock, letter and level: "~T3" is a net over level 3 of
    // the group that "signs" gives for T. Without ~ or # the lock is 0.
    const int lock = sign.text[0] == '~' ? Net : sign.text[0] == '#' ? Cover : 0;
    const std::string name = sign.text.substr(lock ? 1 : 0);
    const Source* groupName = game["signs"].Find(name.substr(0, 1));
    // The min keeps substr from throwing when the sign is a lone ~ or # and no name is left.
    const std::optional<int> level = engine::ParseInt(std::string_view(name).substr(std::min<size_t>(name.size(), 1)));
    if (!groupName || !level)
        sign.Fail("'" + sign.text + "' is no cell: there are -, . and a letter of 'signs' with a level, after ~ or #");
    const Catalogue::Group& group = GroupNamed(*groupName);
    // A locked item has to be merged to come free, so it needs a level above its own: with a top
    // level of 5, "T5" passes and "~T5" fails.
    if (*level < 0 || *level + (lock ? 1 : 0) > group.TopLevel())
        sign.Fail("'" + sign.text + "': " + group.title + " has no such level, or nothing could free it");
    return Object({{"groupId", group.id}, {"mergeLevel", *level}, {"lockLevel", lock}});
}

// ---- The windows

// Two games may share a window: then it says nothing that differs.
void LittleGames::AddWindows(const Game& game, const Layouts& layouts, Names& names)
{
    const std::string &kind = game["kind"].text, &variant = game.source["variant"].text;
    // Games share windows by naming the same theme under "windows"; without it the game's own name
    // is the theme.
    const std::string theme = game.source.Find("windows") ? game["windows"].text : game.name;
    // The goals are the group behind the sign T, so each game has to define that letter, even if
    // its board doesn't use it.
    const Catalogue::Group &play = GroupNamed(game["play"]), &goals = GroupNamed(game["signs"].Need("T"));
    for (const std::string role : {"Menu", "Start", "Help", "Finish", "Settlement", "Generate"}) {
        if (role == "Generate" && kind != "CollectItem")
            continue;
        // Menu and Help show the game's own theme and pictures, so a variant gives them a name of
        // their own. The other roles keep the name without it and can be shared.
        const bool isOwn = role == "Menu" || role == "Help";
        const std::string name = "UI" + theme + "_" + role + (isOwn && !variant.empty() ? "_" + variant : "");
        // A name that is already there means that an earlier game has made this window, so it
        // isn't compiled again.
        if (!names.Add("template", name))
            continue;
        Source layout;
        layout.kind = Source::Kind::Map;
        layout.file = game.source.file;
        const auto add = [&](const std::string& argument, const std::string& value) {
            layout.members.push_back({argument, game["title"].WithText(value)});
        };
        add("is", StyleOf(kind) + engine::ToLower(role));
        add("theme", isOwn ? game.name : theme);
        add("tone", game["tone"].text);
        if (isOwn) {
            add("play", play.picture);
            add("goals", goals.picture);
        }
        if (role == "Help") {
            // The pictures are numbered in the order of "shows" as rule0, rule1 and so on, with no
            // gaps.
            int count = 0;
            for (const Source& item : game["rule"].Need("shows").Items())
                add("rule" + std::to_string(count++), PictureOf(item));
        }
        m_entries[game["bundle"].text].emplace_back(name + ".prefab", layouts.Compile(name, layout).ToJson());
    }
}

// ----

const Catalogue::Group& LittleGames::GroupNamed(const Source& name) const
{
    // The specials include the items of the little games but not the board's chains, so a chain
    // can't be named here. They are all read with the stem "Item", which is why it goes before the
    // name.
    const std::vector<Catalogue::Group>& groups = m_items->Specials();
    const auto found = std::ranges::find(groups, "Item" + name.text, &Catalogue::Group::key);
    if (found == groups.end())
        name.Fail("there are no items '" + name.text + "'");
    return *found;
}

std::string LittleGames::PictureOf(const Source& item) const
{
    const int mergeId = m_items->IdOf(item);
    // The sprite is the group's stem with the level behind it, so item 4103 gives the picture of
    // group 41 that ends in 3.
    return m_items->FindGroup(mergeId / 100)->picture + std::to_string(mergeId % 100);
}

std::string LittleGames::AddText(const std::string& key, const Source& text)
{
    // Adds without looking for an earlier entry of the same key, so callers have to build keys
    // that differ.
    m_texts.members.push_back({key, text});
    return key;
}

} // namespace fernhill::content
