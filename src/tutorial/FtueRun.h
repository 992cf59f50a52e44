#pragma once

#include "engine/scene/Node.h"
#include "tutorial/FtueSettingData.h"

#include <any>

namespace fernhill {

// One run of a tutorial: plays its steps, and holds all that they take from the game. However the run ends, it gives
// everything back, so a tutorial can't trap the player. Delayed calls and listeners take the run as their owner.
class FtueRun final : public Object {
public:
    using GiveBack = std::function<void()>;

    explicit FtueRun(const FtueSettingData::Ftue& ftue) : m_ftue(ftue) {}
    ~FtueRun() override;

    void Update();
    void OnTap(Vec2 screenPosition);
    bool IsOver() const { return m_end != End::NotYet; }
    bool IsAborted() const { return m_end == End::Aborted; }
    IFtueBehaviour* CurrentStep() const { return IsOver() ? nullptr : m_behaviour; } // also when it has continued

    // Ends the run like a time-out: the step's action has become impossible.
    void Abort(std::string_view reason);

    // --- What steps take, by a name of their choice. For a name that is held already, the first function stays.
    void Hold(std::string name, GiveBack giveBack);        // at every end
    void UndoOnAbort(std::string name, GiveBack giveBack); // only when the run is cut short
    bool Holds(std::string_view name) const;
    void Release(std::string_view name); // gives it back now

    // An active node by name or path. It and its children are found under the same paths after a highlight has moved
    // it.
    Ref<Node> Find(const std::string& path);
    static Ref<Node> FindAlsoInactive(std::string_view path); // by its full path, or by the end of it in the interface

    // --- Values that steps pass to each other
    void SetFtueDynamicParameter(const std::string& key, std::any para) { m_ftueParas[key] = std::move(para); }
    template <class T>
    void SetFtueDynamicParameter(T& step)
    {
        SetFtueDynamicParameter(std::string(Describe<T>().Name()), &step);
    }
    template <class T>
    T* GetFtueDynamicParameter(const std::string& key = std::string(Describe<T>().Name())) const // none when absent
    {
        const auto found = m_ftueParas.find(key);
        return found == m_ftueParas.end() ? nullptr : std::any_cast<T*>(found->second);
    }

private:
    enum class End { NotYet, Finished, Aborted };
    struct Held {
        std::string name;
        GiveBack giveBack;
        bool onlyOnAbort;
    };
    static constexpr int UpdatesBetweenSteps = 2;

    void Advance();
    void ExecuteNext();
    void CheckTimeOut();
    void GoOn(size_t step);
    void Take(Held held);
    template <class Work>
    void Try(Work&& work);
    std::string Tag() const;

    const FtueSettingData::Ftue& m_ftue;
    End m_end = End::NotYet;
    size_t m_nextStep = 0;
    IFtueBehaviour* m_behaviour = nullptr;
    std::vector<IFtueBehaviour*> m_completeBehaviours;
    int m_updatesToNextStep = UpdatesBetweenSteps; // 0 while a step waits
    double m_stepStart = 0;

    std::vector<Held> m_held;
    std::map<std::string, Ref<Node>> m_found;
    std::map<std::string, std::any> m_ftueParas;
};

} // namespace fernhill
