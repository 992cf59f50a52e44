#pragma once

#include "framework/wiring/Instance.h"

#include <set>
#include <string>

namespace fernhill {

// Which debris is shown and which is cleared. Not saved: the missions hand it over, and stories change it.
class JungleManager final : public Single<JungleManager> {
public:
    void UpdateData(std::set<int> showJungle, std::set<int> clearJungle);

    // True when it wasn't so before. A name is that of a mark on the loaded map.
    bool Show(int id);
    bool Clear(int id);
    bool Show(const std::string& name);
    bool Clear(const std::string& name);

    bool IsShow(int id) const { return m_show.contains(id) && !IsClear(id); }
    bool IsClear(int id) const { return m_clear.contains(id); }

    // --- Nobody uses this yet: for a map without any debris, as for a picture of it.
    void Reset() { UpdateData({}, {}); }

private:
    std::set<int> m_show, m_clear;
};

} // namespace fernhill
