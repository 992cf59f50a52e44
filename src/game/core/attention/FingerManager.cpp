/*
 * Shows one animated hand per hint kind, each kept in m_fingers and reused. The public methods go
 * through Show, which restarts the node at its place and hands back its animation object for the
 * caller to play.
 */
#include "game/core/attention/FingerManager.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"

namespace fernhill {

void FingerManager::PlayFingerDrag(Vec3 from, Vec3 to, Completion onComplete)
{
    Show(Drag, from, std::move(onComplete)).MoveFromTo(from, to).Play("FtueFingerMove");
}

void FingerManager::PlayClickFinger(Vec3 startPos, Completion onComplete)
{
    Show(Click, startPos, std::move(onComplete)).Play("FtueFingerClick");
}

void FingerManager::PlayDoubleClickFinger(Vec3 startPos, Completion onComplete)
{
    Show(DoubleClick, startPos, std::move(onComplete)).Play("FtueFingerOnceClick");
}

void FingerManager::HideAllFinger()
{
    for (const Ref<Node>& finger : m_fingers)
        AppExtensions::SetActive(finger, false); // ends its animation, which runs the completion
}

UIAgileObject& FingerManager::Show(Hint hint, Vec3 place, Completion onComplete)
{
    // In the order of Hint, which indexes both this table and m_fingers.
    static constexpr const char* Prefabs[] = {"FingerDrag", "FingerClick", "FingerDoubleClick"};
    Ref<Node>& finger = m_fingers[hint];
    if (!finger)
        finger =
            GameApp::Instance->CurentState()->Pool().CreatePrefab(Prefabs[hint], GameObjectPool::CacheLevel::NoRelease);
    if (!finger)
        throw GameError(std::string("There is no template ") + Prefabs[hint]);
    UIAgileObject& agile = *finger->Get<UIAgileObject>();
    // Must come before the deactivation, which ends the old animation and would otherwise run the
    // completion of the hint being replaced. The new completion is attached last for the same
    // reason.
    agile.ClearCompleteCallback();
    finger->SetActive(false); // whatever it still does
    finger->SetActive(true);
    finger->SetWorldPosition(place);
    return agile.OnAllComplete(std::move(onComplete));
}

} // namespace fernhill
