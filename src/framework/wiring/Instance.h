#pragma once

#include "engine/base/GameError.h"

#include <string>
#include <typeinfo>

namespace fernhill {

// The one living object of a class, reached as `BingoManager::Instance`. Testable for none;
// using it while there is none is an error that names the class.
template <class T>
class InstancePtr {
public:
    explicit operator bool() const { return m_object != nullptr; }
    T* Get() const { return m_object; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!m_object)
            throw engine::GameError(engine::ReadableTypeName(typeid(T)) + " was used while there is none");
        return *m_object;
    }

private:
    template <class>
    friend class Single;
    template <class>
    friend class Table;

    T* m_object = nullptr;
};

// Base of the classes that exist once: `class BingoManager : public Single<BingoManager>`.
// Its constructor and destructor fill and empty `Instance`; other destructors don't use it.
template <class T>
class Single {
public:
    static inline InstancePtr<T> Instance;

    Single(const Single&) = delete;
    Single& operator=(const Single&) = delete;

protected:
    Single() : Single(engine::ReadableTypeName(typeid(T)) + " exists twice") {}
    explicit Single(const std::string& existsTwice) // what a second one is told
    {
        if (Instance)
            throw engine::GameError(existsTwice);
        Instance.m_object = static_cast<T*>(this);
    }
    ~Single() { Instance.m_object = nullptr; }
};

} // namespace fernhill
