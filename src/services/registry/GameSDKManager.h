#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <memory>
#include <typeinfo>
#include <vector>

namespace fernhill {

// Owns the adapters of the outside services. It starts them one by one, in the order they were prepared, and ticks
// them. It belongs to the application.
class GameSDKManager : public Single<GameSDKManager> {
public:
    // Base of every adapter.
    class GameSDK : public Object {
    public:
        virtual Task<> Init() = 0;              // never awaited: IsInitialized is polled instead
        virtual bool IsInitialized() const = 0; // asked every frame
        virtual void Update() = 0;              // every frame once the settings are loaded, initialised or not

        std::string ClassName() const;
    };

    ~GameSDKManager();

    // The adapter of exactly this class; built and registered when there is none yet.
    template <class T, class... Args>
    static T& Prepare(Args&&... args)
    {
        if (T* const registered = Get<T>())
            return *registered;
        return static_cast<T&>(Instance->Add(std::make_unique<T>(std::forward<Args>(args)...)));
    }

    // The adapter of exactly this class, or null; a base class finds nothing.
    template <class T>
    static T* Get()
    {
        return Instance ? static_cast<T*>(Instance->Find(typeid(T))) : nullptr;
    }

    // Loads the services' tables, then starts the adapters, in the background. A table that is missing starts none.
    void Load(std::function<Task<>()> loadSettings);
    void Update();

private:
    GameSDK& Add(std::unique_ptr<GameSDK> sdk);
    GameSDK* Find(const std::type_info& type) const;
    Task<> LoadAndInit(std::function<Task<>()> loadSettings);
    Task<> InitSDK();

    std::vector<std::unique_ptr<GameSDK>> m_sdks;
    bool m_isLoaded = false;
    std::optional<TaskScope> m_tasks{std::in_place}; // ended before the adapters
};

} // namespace fernhill
