/*
 * Reads the seven animation tables and serves their entries by name. Load starts ReadTables or
 * joins a running one; the constructor then indexes the tables and links each animation step to
 * its tweener rows. The maps hold views and pointers into the shared tables, so the vectors must
 * not grow, shrink or be reordered once indexed.
 */
#include "ui/animation/AgileDB.h"

#include "engine/base/values/Text.h"
#include "framework/data/AssetSource.h"
#include "framework/data/GameSerialization.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

std::unique_ptr<AgileDB> s_loaded;

const std::string& KeyOf(const TweenerData& data)
{
    return data.id;
}
const std::string& KeyOf(const Agile& agile)
{
    return agile.Name;
}

template <class T>
std::unordered_map<std::string_view, const T*> ByKey(const std::vector<T>& list)
{
    std::unordered_map<std::string_view, const T*> map;
    // By reference, because the map keeps the item's address and a view of its key; emplace skips
    // a key it already holds.
    for (const T& item : list)
        map.emplace(KeyOf(item), &item);
    return map;
}

template <class T>
const T* Find(const std::unordered_map<std::string_view, const T*>& map, std::string_view name)
{
    const auto found = map.find(name);
    return found == map.end() ? nullptr : found->second;
}

// Takes the name by value, as the coroutine still needs it after the wait, when a caller's string
// might be gone.
template <class T>
Task<std::vector<T>> ReadTable(std::string name)
{
    const std::shared_ptr<const TextAsset> asset = co_await AssetSource::Instance->GetTextAssetAsync(name);
    if (!asset)
        throw GameError("The animation table " + name + " is missing");
    std::optional<JsonTemplate<T>> table;
    try {
        table = GameSerialization::FromRecordJson<JsonTemplate<T>>(asset->text);
    } catch (const std::exception& error) {
        throw GameError("The animation table " + name + " can't be read: " + error.what());
    }
    if (!table)
        throw GameError("The animation table " + name + " is blank");
    co_return std::move(table->values);
}

Task<> ReadTables()
{
    AgileTables tables;
    tables.pos = co_await ReadTable<TweenerData_Pos>("TweenerPos");
    tables.scale = co_await ReadTable<TweenerData_Scale>("TweenerScale");
    tables.rotate = co_await ReadTable<TweenerData_Rotation>("TweenerRotate");
    tables.alpha = co_await ReadTable<TweenerData_Alpha>("TweenerAlpha");
    tables.color = co_await ReadTable<TweenerData_Color>("TweenerColor");
    tables.windows = co_await ReadTable<UIWindowSchema>("WindowSchema");
    tables.agiles = co_await ReadTable<Agile>("Agile");
    s_loaded = std::make_unique<AgileDB>(std::move(tables));
    GameDebug::Log("Agile", "装载Runtime AgileDB数据完毕");
}

} // namespace

AgileDB::AgileDB(AgileTables given)
{
    const auto tables = std::make_shared<AgileTables>(std::move(given));
    m_tables = tables;
    m_posMap = ByKey(tables->pos);
    m_scaleMap = ByKey(tables->scale);
    m_rotateMap = ByKey(tables->rotate);
    m_alphaMap = ByKey(tables->alpha);
    m_colorMap = ByKey(tables->color);
    m_agileMap = ByKey(tables->agiles);
    // Comes after the five tweener maps, which FillTweenerData searches. The steps are changed in
    // place, so the addresses in m_agileMap stay right.
    for (Agile& agile : tables->agiles) {
        for (AgileData& step : agile.datas)
            FillTweenerData(step);
    }
}

Task<> AgileDB::Load()
{
    static Task<> loading;
    if (Instance)
        co_return;
    // There is no instance at this point, so a finished task is of no more use and the reading
    // starts afresh.
    if (!loading || loading.IsDone())
        loading = ReadTables();
    co_await loading;
}

void AgileDB::Unload()
{
    s_loaded.reset();
}

const Agile* AgileDB::GetAgile(std::string_view name) const
{
    return Find(m_agileMap, name);
}

const UIWindowSchema* AgileDB::GetWindowSchema(std::string_view objectId) const
{
    for (const UIWindowSchema& schema : m_tables->windows) {
        if (schema.objectId == objectId)
            return &schema;
    }
    return nullptr;
}

// Looks up the step's one name in all five maps, so a step may get a position and an alpha row
// together. Where a map lacks the name, the pointer keeps its value.
void AgileDB::FillTweenerData(AnimationData& anim) const
{
    const auto fill = [&](auto*& data, const auto& map) {
        if (const auto* found = Find(map, anim.name))
            data = found;
    };
    fill(anim.posData, m_posMap);
    fill(anim.alphaData, m_alphaMap);
    fill(anim.scaleData, m_scaleMap);
    fill(anim.rotateData, m_rotateMap);
    fill(anim.colorData, m_colorMap);
}

} // namespace fernhill
