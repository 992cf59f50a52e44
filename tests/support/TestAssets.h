/*
 * Serves text assets from a map in memory, so a test can supply content without files.
 */
#pragma once

#include "framework/data/AssetSource.h"

#include <map>

namespace fernhill::tests {

// Texts of content that a test writes itself.
class TestAssets final : public AssetSource {
public:
    TestAssets(std::map<std::string, std::string> texts = {}) : texts(std::move(texts)) {}

    std::map<std::string, std::string> texts;

private:
    Task<std::shared_ptr<const TextAsset>> GetTextAssetAsync(std::string name) override
    {
        const auto found = texts.find(name);
        // An unknown name gives null, not an error.
        if (found == texts.end())
            co_return nullptr;
        // A copy, so later changes to the map don't alter an asset already handed out.
        const auto text = std::make_shared<std::string>(found->second);
        co_return std::make_shared<TextAsset>(TextAsset{name, *text, text});
    }
};

} // namespace fernhill::tests
