#include "game/core/app/GameSession.h"

#include "engine/base/time/Frame.h"

namespace fernhill {

GameSession::~GameSession()
{
    Expire();
    Frame::Current().DropOrphans();
    m_parts.Clear();
    Frame::Current().DropOrphans(); // what waited for one of the parts
}

} // namespace fernhill
