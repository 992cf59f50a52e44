/*
 * Gathers the names of failed atlases without repeats until Log writes them as one error and
 * empties the set.
 */
#include "bundles/AssetBundleLoadErrors.h"

#include "engine/base/errors/Log.h"

namespace fernhill {

void AssetBundleLoadErrors::AddLoadFailed(std::string_view name)
{
    // Without a slash, rfind gives npos and npos + 1 wraps to 0, so the whole name is kept.
    errorAtlas.emplace(name.substr(name.rfind('/') + 1));
}

void AssetBundleLoadErrors::Log(std::string_view position)
{
    if (errorAtlas.empty())
        return;
    std::string line = "atlas error," + std::string(position) + ",count=" + std::to_string(errorAtlas.size()) + ",";
    // Twelve failures are logged as count=12 with the first ten names in sorted order.
    int left = 10;
    for (const std::string& name : errorAtlas) {
        if (left-- > 0)
            line += name + ",";
    }
    engine::Log::Error("Bundles", line);
    errorAtlas.clear();
}

} // namespace fernhill
