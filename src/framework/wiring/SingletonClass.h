#pragma once

#include <memory>

namespace fernhill {

// Base of a lazily created singleton: `ThreadManager::Instance->...`. Classes that belong to a save or must be built in
// a fixed order derive from Single instead.
template <class T>
class SingletonClass {
public:
    class Pointer {
    public:
        T* operator->() const { return &**this; }
        T& operator*() const
        {
            if (!_Singleton)
                _Singleton.reset(new T());
            return *_Singleton;
        }
    };
    static constexpr Pointer Instance{}, Singleton{};

    SingletonClass(const SingletonClass&) = delete;
    SingletonClass& operator=(const SingletonClass&) = delete;

    // --- Nobody uses this yet: for objects that threads share.
    static void CheckInstance() { (void)*Instance; } // creates it now, before other threads use it

protected:
    SingletonClass() = default;

private:
    static inline std::unique_ptr<T> _Singleton;
};

} // namespace fernhill
