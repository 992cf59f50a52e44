#pragma once

#include "engine/base/values/OrderedMap.h"
#include "framework/wiring/MonoSingleton.h"
#include "game/city/map/MapIndex.h"
#include "game/city/map/visibility/DynamicLoadObject.h"

#include <deque>

namespace fernhill {

class Jungle;

// Loads and unloads the debris object of the mark beside it.
class JungleDynamicLoader final : public DynamicLoadObject {
public:
    void LoadJungleObjectOnly(); // without its pictures
    void LoadJungleObjectAndRes();
    void UnloadJungleObject();

    void Load() override;
    void LoadAsync() override;
    void Unload() override;
    bool IsLoaded() const override;

    Ref<Jungle> jungle;
    Ref<Node> jungleObject;

    // --- Nobody uses this yet: for scripts that wait for debris to be loaded.
    bool IsJungleObjectLoaded() const { return bool(jungleObject); }

private:
    COMPONENT(JungleDynamicLoader, DynamicLoadObject)
};

// The spot where debris lies. Its node has the name of the template.
class JungleMark final : public Component {
public:
    bool ShouldBeVisible() const;

    int id = 0;
    SpecificMap specificMap = SpecificMap::None;
    bool needShow = false; // absent until a story shows it
    Ref<JungleDynamicLoader> loader;

private:
    COMPONENT(JungleMark, Component, id, specificMap, needShow)
};

// The parent of one chapter's marks.
class JungleChapterGroup final : public Component {
public:
    int chapter = 0;

private:
    COMPONENT(JungleChapterGroup, Component, chapter)
};

// Puts debris on the marks of a map, and plays its coming and going for stories.
class JungleObjectManager final : public MonoSingleton<JungleObjectManager> {
public:
    // --- Loading the map, in this order
    void Init();
    void InitJungleLoader();
    void StartLoadByStep();
    void LoadByStep(); // one frame's share
    float LoadingProgress() const;
    bool LoadFinished() const { return _loaded; }
    void LoadAll(); // the rest at once
    void Reload();  // makes all objects match the player's state

    // --- Stories; both return the seconds of the animation, 0 without one
    float ClearInStory(int id, bool bActiveFalse);
    float ShowInStory(int id);

    bool HasJungle(int id) const;
    int GetIdByName(const std::string& name) const; // 0 when unknown
    Ref<JungleMark> GetById(int id) const;

    // --- Nobody uses these yet: for a script that clears debris without its scene.
    static void ClearJungle(const JungleMark& jungleMark);
    static Ref<JungleObjectManager> Singleton() { return Instance; }

private:
    COMPONENT(JungleObjectManager, Component, chapterLimitMin, chapterLimitMax)

    void OnCreate() override;
    Ref<JungleDynamicLoader> LoaderOf(int id) const; // logs an unknown id

    int chapterLimitMin = 0, chapterLimitMax = 0;
    OrderedMap<int, Ref<JungleMark>> jungleMapId; // the marks of the loaded map
    OrderedMap<std::string, Ref<JungleMark>> jungleMapName;
    std::deque<Ref<JungleMark>> _needLoadJungles;
    size_t _needLoadJungleTotalCount = 0;
    bool _loaded = false;
};

} // namespace fernhill
