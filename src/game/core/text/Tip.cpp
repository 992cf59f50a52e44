/*
 * Resolves a key to its text first where needed, then hands the finished line to the session's
 * `tell` hub.
 */
#include "game/core/text/Tip.h"

#include "game/core/app/GameSession.h"
#include "game/core/text/Localization.h"

namespace fernhill {

void Tip::Show(std::string_view textKey)
{
    ShowText(Localization::Get(textKey));
}

void Tip::ShowText(const std::string& text)
{
    GameSession::Instance->Hubs().tell.Run(text);
}

} // namespace fernhill
