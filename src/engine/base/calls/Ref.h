#pragma once

#include "engine/base/errors/GameError.h"

#include <cstdint>
#include <type_traits>
#include <vector>

namespace fernhill::engine {

// Base of everything that a Ref can point to:
// nodes, components, windows, managers. Main thread only.
class Object {
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { Expire(); }

protected:
    Object();

    // Empties all handles now, while the memory stays until the end of the frame.
    void Expire() noexcept;

private:
    friend class Life;
    uint32_t m_slot;
    uint32_t m_generation;
};

// The untyped part of a Ref: tells whether its Object still exists.
class Life {
public:
    Life() = default;
    Life(const Object* object);

    bool Alive() const { return s_slots.generations[m_slot] == m_generation; }
    bool operator==(const Life&) const = default;

private:
    friend class Object;

    // The current generation of each slot. Slot 0 means none and never matches.
    // Never destroyed, since static objects may hold handles, too.
    struct Slots {
        uint32_t* generations;
        uint32_t count, room;
    };
    static Slots s_slots;

    uint32_t m_slot = 0;
    uint32_t m_generation = 0;
};

// A handle to an Object it does not own. Reads as none once the object is destroyed;
// using it then throws instead of touching freed memory. Copied like a number.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : m_object(object), m_life(object) {}
    Ref(T& object) : Ref(&object) {}

    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(const Ref<U>& other) : m_object(other.m_object), m_life(other.m_life)
    {
    }

    explicit operator bool() const { return m_life.Alive(); }
    T* Get() const { return m_life.Alive() ? m_object : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const
    {
        if (!m_life.Alive())
            ThrowDead();
        return *m_object;
    }

    template <class U>
    Ref<U> As() const
    {
        return Ref<U>(dynamic_cast<U*>(Get()));
    }

    Life GetLife() const { return m_life; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

private:
    template <class>
    friend class Ref;

    [[noreturn]] void ThrowDead() const
    {
        throw GameError(m_object ? "A thing was used after its end" : "Nothing was found, but it was used");
    }

    T* m_object = nullptr;
    Life m_life;
};

// The owner of a delayed call, tween, effect or subscription, which is dropped when the owner is destroyed.
// Callbacks that capture nothing destructible are owned by the program.
class Owner {
public:
    Owner(const Object* object) : m_life(object), m_program(false) {}
    Owner(const Object& object) : Owner(&object) {}
    template <class T>
    Owner(const Ref<T>& ref) : m_life(ref.GetLife()), m_program(false)
    {
    }

    static Owner Program() { return Owner(); }

    bool Alive() const { return m_program || m_life.Alive(); }
    bool operator==(const Owner&) const = default;

private:
    Owner() = default;

    Life m_life;
    bool m_program = true;
};

} // namespace fernhill::engine
