#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/wiring/Instance.h"
#include "ui/animation/Agile.h"

#include <unordered_map>

namespace fernhill {

// All named animations of the game. Where a table has a name twice, the first one counts.
class AgileDB final : public Single<AgileDB> {
public:
    explicit AgileDB(AgileTables tables);

    // Loads the tables once; concurrent callers share the load. A failed load may be retried.
    static Task<> Load();
    static void Unload(); // for tests that bring their own

    bool Contains(std::string_view agileName) const { return GetAgile(agileName) != nullptr; }
    const Agile* GetAgile(std::string_view name) const; // none when unknown
    const UIWindowSchema* GetWindowSchema(std::string_view objectId) const;
    void FillTweenerData(AnimationData& anim) const;                              // resolves the step's table entries
    const std::shared_ptr<const AgileTables>& Tables() const { return m_tables; } // playing animations keep them alive

private:
    template <class T>
    using ByName = std::unordered_map<std::string_view, const T*>;

    std::shared_ptr<const AgileTables> m_tables;
    ByName<TweenerData_Pos> m_posMap;
    ByName<TweenerData_Scale> m_scaleMap;
    ByName<TweenerData_Rotation> m_rotateMap;
    ByName<TweenerData_Alpha> m_alphaMap;
    ByName<TweenerData_Color> m_colorMap;
    ByName<Agile> m_agileMap;
};

} // namespace fernhill
