#pragma once

#include <memory>
#include <vector>

namespace fernhill {

// Owns things of any kind in the order they were built and tears them down in reverse.
class Parts {
public:
    Parts() = default;
    Parts(const Parts&) = delete;
    Parts& operator=(const Parts&) = delete;
    ~Parts() { Clear(); }

    template <class T, class... Args>
    T& Create(Args&&... args)
    {
        auto part = std::make_shared<T>(std::forward<Args>(args)...);
        m_parts.push_back(part);
        return *part;
    }

    void Clear()
    {
        while (!m_parts.empty())
            m_parts.pop_back();
    }

private:
    std::vector<std::shared_ptr<void>> m_parts;
};

} // namespace fernhill
