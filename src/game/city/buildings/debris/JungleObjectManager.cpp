/*
 * Finds the debris marks of the current map, gives them loaders and creates the debris objects, a
 * few per frame or all at once. Init indexes the marks by id and name, InitJungleLoader attaches
 * the loaders, and StartLoadByStep queues the visible marks for LoadByStep, which counts on those
 * loaders. LoadByStep creates objects without their pictures; Reload brings those in too. The
 * story calls act on an object directly and leave JungleManager's sets as they are, so a later
 * Reload goes by the sets.
 */
#include "game/city/buildings/debris/JungleObjectManager.h"

#include "game/city/buildings/debris/Jungle.h"
#include "game/city/buildings/debris/JungleManager.h"
#include "game/city/map/MultiMapManager.h"
#include "game/core/util/Util.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "JungleObjectManager";

} // namespace

void JungleDynamicLoader::LoadJungleObjectOnly()
{
    if (jungleObject)
        return;
    jungleObject = Util::LoadPrefabAtParent("Map/JunglePrefab/" + GetNode().Name(), GetNode());
    jungle = jungleObject ? jungleObject->Get<Jungle>() : nullptr;
}

void JungleDynamicLoader::LoadJungleObjectAndRes()
{
    LoadJungleObjectOnly();
    Load();
}

void JungleDynamicLoader::UnloadJungleObject()
{
    if (jungleObject)
        jungleObject->Destroy();
}

void JungleDynamicLoader::Load()
{
    if (jungle)
        jungle->AssetBundleResLoad();
}

void JungleDynamicLoader::LoadAsync()
{
    if (jungle)
        jungle->AssetBundleResAsyncLoad();
}

void JungleDynamicLoader::Unload()
{
    if (jungle)
        jungle->AssetBundleResUnload();
}

bool JungleDynamicLoader::IsLoaded() const
{
    return jungle && jungle->IsLoaded();
}

bool JungleMark::ShouldBeVisible() const
{
    // With the id in neither set, an ordinary mark is visible and one with needShow is not.
    return needShow ? JungleManager::Instance->IsShow(id) : !JungleManager::Instance->IsClear(id);
}

// ---- The manager

void JungleObjectManager::OnCreate()
{
    MonoSingleton::OnCreate();
    Init();
}

void JungleObjectManager::Init()
{
    jungleMapId.Clear();
    jungleMapName.Clear();
    const int map = MultiMapManager::Instance->GetCurrentMapIndex();
    for (const Ref<JungleChapterGroup>& group : GetNode().GetAllInChildren<JungleChapterGroup>()) {
        const bool isChapterOfMap = group->chapter >= chapterLimitMin && group->chapter <= chapterLimitMax;
        for (const Ref<JungleMark>& mark : group->GetNode().GetAllInChildren<JungleMark>()) {
            const std::string& name = mark->GetNode().Name();
            if (!BelongsToMap(mark->specificMap, isChapterOfMap, map))
                continue;
            // The id is checked before the name is added, so a refused mark enters neither map and
            // the first one found keeps its place.
            if (!jungleMapId.Contains(mark->id) && jungleMapName.Add(name, mark))
                jungleMapId.Add(mark->id, mark);
            else
                Log::Error(Tag, "The id or the name of the mark " + name + " is taken");
        }
    }
}

void JungleObjectManager::InitJungleLoader()
{
    for (const auto& [id, mark] : jungleMapId)
        mark->loader = mark->GetNode().GetOrAdd<JungleDynamicLoader>();
}

void JungleObjectManager::StartLoadByStep()
{
    _needLoadJungles.clear();
    for (const auto& [id, mark] : jungleMapId) {
        if (mark->ShouldBeVisible())
            _needLoadJungles.push_back(mark);
    }
    _needLoadJungleTotalCount = _needLoadJungles.size();
}

void JungleObjectManager::LoadByStep()
{
    constexpr int StepsPerFrame = 4;
    for (int step = 0; step < StepsPerFrame; ++step) {
        // The end is noticed only when a step finds the queue empty: with four marks the first
        // call loads all four and the second sets _loaded; with six the second call loads the last
        // two and sets it.
        if (_needLoadJungles.empty()) {
            _loaded = true;
            return;
        }
        _needLoadJungles.front()->loader->LoadJungleObjectOnly();
        _needLoadJungles.pop_front();
    }
}

float JungleObjectManager::LoadingProgress() const
{
    // Eight queued and four left gives 1 - 4/8 = 0.5. An empty start gives 0 instead of dividing
    // by zero, so LoadFinished is what tells the end.
    return _needLoadJungleTotalCount == 0 ? 0 : 1 - float(_needLoadJungles.size()) / float(_needLoadJungleTotalCount);
}

void JungleObjectManager::LoadAll()
{
    // Does nothing once loading has finished. Otherwise the queue can be dropped, as Reload goes
    // through every indexed mark itself and LoadJungleObjectOnly keeps objects that exist already.
    if (std::exchange(_loaded, true))
        return;
    _needLoadJungles.clear();
    Reload();
}

void JungleObjectManager::Reload()
{
    InitJungleLoader();
    for (const auto& [id, mark] : jungleMapId)
        mark->ShouldBeVisible() ? mark->loader->LoadJungleObjectAndRes() : mark->loader->UnloadJungleObject();
}

float JungleObjectManager::ClearInStory(int id, bool bActiveFalse)
{
    const Ref<JungleDynamicLoader> loader = LoaderOf(id);
    if (!loader)
        return 0;
    if (loader->jungle && loader->jungle->HasAnim())
        return loader->jungle->PlayClearAnim(bActiveFalse);
    loader->UnloadJungleObject();
    return 0;
}

float JungleObjectManager::ShowInStory(int id)
{
    const Ref<JungleDynamicLoader> loader = LoaderOf(id);
    if (!loader)
        return 0;
    // LoadJungleObjectOnly returns early while an object exists, so without this step the old one
    // would stay.
    loader->UnloadJungleObject(); // an earlier one may be left over from its clear animation
    loader->LoadJungleObjectAndRes();
    return loader->jungle ? loader->jungle->PlayShowAnim() : 0;
}

Ref<JungleDynamicLoader> JungleObjectManager::LoaderOf(int id) const
{
    if (HasJungle(id))
        return GetById(id)->loader;
    Log::Error(Tag, Format("垃圾不存在，ID={0}", id));
    return {};
}

bool JungleObjectManager::HasJungle(int id) const
{
    // A known mark counts only after InitJungleLoader; before that, LoaderOf logs its id as well.
    const Ref<JungleMark> mark = GetById(id);
    return mark && mark->loader;
}

int JungleObjectManager::GetIdByName(const std::string& name) const
{
    const Ref<JungleMark>* const mark = jungleMapName.Find(name);
    return mark ? (*mark)->id : 0;
}

Ref<JungleMark> JungleObjectManager::GetById(int id) const
{
    const Ref<JungleMark>* const mark = jungleMapId.Find(id);
    return mark ? *mark : nullptr;
}

void JungleObjectManager::ClearJungle(const JungleMark& jungleMark)
{
    if (jungleMark.loader)
        jungleMark.loader->UnloadJungleObject();
}

} // namespace fernhill
