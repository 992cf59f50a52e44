#include "game/city/windows/UINoStar.h"

#include "game/board/play/MergeLogic.h"
#include "game/core/app/hubs/TownHub.h"

namespace fernhill {

void UINoStar::OnCreate()
{
    m_underBtn->OnClick([this] { ClosePop(); });
    m_closeBtn->OnClick([this] { ClosePop(); });
    m_playBtn->OnClick([this] {
        TownHub::Instance->HideLittleBoard({*this, [this] {
                                                Windows().ClearWindowStack();
                                                ClosePop();
                                                MergeLogic::Instance->ShowMergeArea(false);
                                            }});
    });
}

} // namespace fernhill
