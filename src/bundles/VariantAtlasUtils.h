#pragma once

#include "engine/scene/Node.h"
#include "framework/Engine.h"

namespace fernhill {

class VariantAtlasUtils {
public:
    // Pictures whose atlas came only after they were built are found now; also on nodes that are off.
    static void ReloadAtlasSprites(Ref<Node> root);
};

} // namespace fernhill
