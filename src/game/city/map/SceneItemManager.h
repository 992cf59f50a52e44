#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

#include <map>

namespace fernhill {

// Extra objects that stories and features put on the map by name: the templates "SceneItem_" + name.
class SceneItemManager final : public Single<SceneItemManager> {
public:
    void Load(const std::string& name); // nothing while it stands, or before the map has loaded
    void Unload(const std::string& name);

private:
    std::map<std::string, Ref<Node>> m_items;
};

} // namespace fernhill
