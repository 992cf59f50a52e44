#pragma once

#include "engine/base/Signal.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace fernhill {

class UIWindow;

// Windows that open by themselves wait here for their turn, so that they never pile up or interrupt the player:
//
//     MapPopManager::Instance->Add("UIPuzzleStart")
//         .SetPriority(MapPopManager::PopPriority::High)
//         .SetCondition([] { return MapState::IsMapRunning(); })
//         .SetPop({this, &JigsawPuzzleManager::ShowStart});
class MapPopManager final : public Single<MapPopManager> {
public:
    enum class PopPriority : uint8_t { Normal, High };
    enum class PopPlace : uint8_t { OnlyMap, OnlyMerge, AnyWhere };

    class PopItem {
    public:
        explicit PopItem(std::string name) : m_name(std::move(name)) {}

        PopItem& SetPriority(PopPriority priority) { return m_priority = priority, *this; }
        PopItem& SetOrder(int order) { return m_order = order, *this; } // among equal priorities; higher first
        PopItem& SetCondition(std::function<bool()> condition) { return m_condition = std::move(condition), *this; }
        PopItem& SetTimeUp(float minutes) { return m_timeUp = minutes, *this; } // since the start of the program
        PopItem& SetAdsPoint(std::string adsPoint) { return m_adsPoint = std::move(adsPoint), *this; } // has an advert
        PopItem& SetPop(Callback<> action) { return m_pop = std::move(action), *this; } // goes with its owner
        PopItem& SetPlace(PopPlace place) { return m_place = place, *this; }

        const std::string& GetName() const { return m_name; }
        PopPriority GetPriority() const { return m_priority; }
        int GetOrder() const { return m_order; }
        PopPlace GetPlace() const { return m_place; }

    private:
        friend MapPopManager;

        bool Condition();
        bool HasAdvert();
        bool IsOrphan() const { return m_pop && !m_pop.Alive(); }

        std::string m_name;
        PopPriority m_priority = PopPriority::Normal;
        int m_order = 0;
        std::function<bool()> m_condition;
        float m_timeUp = 0;
        std::string m_adsPoint;
        Callback<> m_pop;
        PopPlace m_place = PopPlace::OnlyMap;
        double m_checkAdsTime = 0; // until then the last answer counts
        bool m_hasAdvert = false;
    };

    // When the name already waits, the chain describes an item that never pops.
    PopItem& Add(const std::string& name);

    bool NeedPopWindow(); // something is ready, and nothing else is on the screen
    void PopWindow();     // opens the first that is ready; one that no longer is when its turn comes is dropped
    void CheckPopWindow();

    static bool LogEventToday(const UIWindow& window); // false the first time on each day, then true

private:
    using Item = std::shared_ptr<PopItem>;

    std::vector<Item> m_allPopItems;  // as they came
    std::vector<Item> m_needPopItems; // the ready ones of the last check, the first to pop first
    PopItem m_emptyItem{"Null"};
};

} // namespace fernhill
