#pragma once

#include "engine/base/Task.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// A text of the game's content: a table, a language. It stays readable when its bundle is unloaded.
struct TextAsset {
    std::string name;
    std::string_view text;
    std::shared_ptr<const void> keep; // what the text lies in
};

// Where the framework finds the game's content, by short name and whatever bundle it lies in; also what is built
// into the program. The bundles room stands behind it, tests may put their own texts there.
class AssetSource : public Single<AssetSource> {
public:
    virtual ~AssetSource() = default;
    virtual Task<std::shared_ptr<const TextAsset>> GetTextAssetAsync(std::string name) = 0; // none when missing
};

} // namespace fernhill
