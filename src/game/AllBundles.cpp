/*
 * Starts loading each .bundle file below the content folder, then runs the game until no request
 * is open.
 */
#include "game/AllBundles.h"

#include "bundles/GameBundleManager.h"
#include "engine/device/Files.h"
#include "game/HeadlessGame.h"

namespace fernhill {

void LoadAllBundles(HeadlessGame& game)
{
    const std::filesystem::path content = Files::ContentFolder();
    for (const auto& file : std::filesystem::recursive_directory_iterator(content)) {
        if (file.path().extension() != ".bundle")
            continue;
        // The name is the path below the content folder without its extension: ui/map.bundle gives
        // ui/map.
        const std::string bundle = std::filesystem::relative(file, content).replace_extension();
        GameBundleManager::LoadBundle(bundle).Start();
    }
    game.RunUntil(&GameBundleManager::IsRequestClear);
}

} // namespace fernhill
