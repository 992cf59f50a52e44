#include "game/core/debug/DeveloperAids.h"

#include "engine/base/errors/Log.h"
#include "framework/save/DB.h"

namespace fernhill {

static constexpr std::string_view Tag = "Game";

void Game_Debug::Log(std::string_view message)
{
    if (DB::HasKey("GameDebugLog"))
        engine::Log::Info(Tag, message);
}

void Game_Debug::LogWarning(std::string_view message)
{
    engine::Log::Warning(Tag, message);
}

void Game_Debug::LogError(std::string_view message)
{
    engine::Log::Error(Tag, message);
}

} // namespace fernhill
