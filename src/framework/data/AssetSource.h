#pragma once

#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"
#include "framework/wiring/Instance.h"

namespace fernhill {

// A text of the game's content: a table, a language. It stays readable when its bundle is unloaded.
struct TextAsset {
    std::string name;
    std::string_view text;
    std::shared_ptr<const void> keep; // owns the text's memory
};

// The framework's access to content by short name, in any loaded or built-in bundle. The bundles room implements it;
// tests may supply their own.
class AssetSource : public Single<AssetSource> {
public:
    virtual ~AssetSource() = default;
    virtual Task<std::shared_ptr<const TextAsset>> GetTextAssetAsync(std::string name) = 0; // none when missing
};

} // namespace fernhill
