#pragma once

#include "engine/base/GameError.h"

#include <string>

namespace fernhill {

// The one living object of a class, reached as `BingoManager::Instance`. Testable for none;
// using it while there is none is an error that names the class.
template <class T>
class InstancePtr {
public:
    explicit InstancePtr(const char* className) : m_className(className) {}

    explicit operator bool() const { return m_object != nullptr; }
    T* Get() const { return m_object; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!m_object)
            throw engine::GameError(std::string(m_className) + " was used while there is none");
        return *m_object;
    }

private:
    template <class> friend class Single;

    const char* m_className;
    T* m_object = nullptr;
};

// Base of the classes that exist once: `class BingoManager : public Single<BingoManager>` with the line
// INSTANCE(BingoManager) below the class. Its constructor and destructor fill and empty `Instance`;
// other destructors don't use it.
template <class T>
class Single {
public:
    static InstancePtr<T> Instance;

    Single(const Single&) = delete;
    Single& operator=(const Single&) = delete;

protected:
    Single()
    {
        if (Instance)
            throw engine::GameError(std::string(Instance.m_className) + " exists twice");
        Instance.m_object = static_cast<T*>(this);
    }
    ~Single() { Instance.m_object = nullptr; }
};

#define INSTANCE(Type) \
    template <>        \
    inline InstancePtr<Type> Single<Type>::Instance{#Type};

} // namespace fernhill
