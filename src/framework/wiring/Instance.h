#pragma once

#include "engine/base/errors/GameError.h"

#include <string>
#include <typeinfo>

namespace fernhill {

// Pointer to a singleton, reached as `BingoManager::Instance`. Converts to bool; dereferencing it while it is null
// throws an error that names the class.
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

// Base of singletons: `class BingoManager : public Single<BingoManager>`. Its constructor sets `Instance` and its
// destructor clears it; other destructors must not use it.
template <class T>
class Single {
public:
    static inline InstancePtr<T> Instance;

    Single(const Single&) = delete;
    Single& operator=(const Single&) = delete;

protected:
    Single() : Single(engine::ReadableTypeName(typeid(T)) + " exists twice") {}
    explicit Single(const std::string& existsTwice) // the error text for a second instance
    {
        if (Instance)
            throw engine::GameError(existsTwice);
        Instance.m_object = static_cast<T*>(this);
    }
    ~Single() { Instance.m_object = nullptr; }
};

} // namespace fernhill
