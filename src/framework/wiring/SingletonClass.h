#pragma once

#include <memory>

namespace fernhill {

// Base of a class with one object, made when it is first asked for: `ThreadManager::Instance->...`. Classes that belong
// to a save or have a place in the start's order are a Single instead.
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

    static void CheckInstance() { (void)*Instance; } // makes it now, before other threads use it

    SingletonClass(const SingletonClass&) = delete;
    SingletonClass& operator=(const SingletonClass&) = delete;

protected:
    SingletonClass() = default;

private:
    static inline std::unique_ptr<T> _Singleton;
};

} // namespace fernhill
