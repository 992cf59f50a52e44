#pragma once

#include <memory>

namespace fernhill::engine {

class Lock;

// Counts its Locks, and is closed while there is one.
class Lockable {
public:
    Lockable() = default;
    Lockable(const Lockable&) = delete;
    Lockable& operator=(const Lockable&) = delete;

    [[nodiscard]] Lock Close();
    bool IsClosed() const { return *m_count > 0; }
    int LockCount() const { return *m_count; }

private:
    friend class Lock;
    std::shared_ptr<int> m_count = std::make_shared<int>(0);
};

// A counted RAII lock, most often captured by a Completion.
class Lock {
public:
    Lock() = default;
    Lock(Lock&&) noexcept = default;
    Lock& operator=(Lock&& other) noexcept
    {
        Lock taken(std::move(other));
        std::swap(m_count, taken.m_count);
        return *this;
    }
    ~Lock() { Open(); }

    void Open()
    {
        if (m_count)
            --*m_count;
        m_count.reset();
    }

private:
    friend class Lockable;
    explicit Lock(std::shared_ptr<int> count) : m_count(std::move(count)) { ++*m_count; }

    std::shared_ptr<int> m_count;
};

inline Lock Lockable::Close()
{
    return Lock(m_count);
}

} // namespace fernhill::engine
