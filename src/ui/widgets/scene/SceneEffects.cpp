/*
 * Small effects for scenes, which work independently of each other. The clouds are handed to
 * tweens once and then run by themselves, while the countdown moves only when its owner calls
 * Update. The map effect and the prices react to their component being enabled, and sorting
 * happens on request.
 */
#include "ui/widgets/scene/SceneEffects.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/platform/DeviceInfo.h"
#include "framework/states/StateObjectPool.h"
#include "framework/wiring/MessageCenter.h"

namespace fernhill {

// ---- Clouds

void CloudAnimController::Play(Completion onComplete)
{
    const std::span<Node* const> clouds = GetNode().Children();
    if (clouds.empty())
        return onComplete();

    Vec3 middle;
    for (const Node* cloud : clouds)
        middle += cloud->Position() / float(clouds.size());
    for (Node* cloud : clouds) {
        const Vec3 way = cloud->Position() - middle;
        const float length = way.Length();
        // Pushes the cloud 2 units away from the average position: an offset of (3, 4, 0) has
        // length 5 and becomes (1.2, 1.6, 0). A cloud right in the middle has no direction and
        // stays, which also avoids a division by zero.
        const Vec3 to = cloud->Position() + (length > 0.00001f ? way * (2 / length) : Vec3());
        // The first cloud takes the completion with it and leaves an empty one for the others, so
        // it is not called once per cloud.
        Tween::MoveLocal(*cloud, to, 1).SetEase(Ease::Linear).OnComplete(std::exchange(onComplete, {}));
        Tween::Fade(*cloud, 0, 0.5f).SetDelay(0.5f);
        Tween::Scale(*cloud, cloud->Scale() * 1.2f, 1).SetEase(Ease::InOutQuad);
    }
}

// ---- Counting seconds

void CountdownEffect::Play(float startSeconds, float endSeconds, float duration, Completion onComplete)
{
    m_startSeconds = m_currentSeconds = startSeconds;
    m_endSeconds = endSeconds;
    m_duration = duration;
    m_timer = 0;
    m_isPlaying = true;
    m_onComplete.Drop();
    m_onComplete = std::move(onComplete);
}

// Completes one frame after the last value was shown.
void CountdownEffect::Update()
{
    if (!m_isPlaying)
        return;
    // Tested before the value moves on, so the end value can be shown for a frame before the
    // completion runs. Equal start and end values complete at the first update.
    const bool isOver = std::abs(m_currentSeconds - m_endSeconds) <= 0.01f;
    m_timer += World::Current().Time().Delta();
    // From 10 to 0 in 2 seconds, the share after 0.5 seconds is 0.25 and the value 7.5, which
    // GetCountdownStr cuts to 7. A duration of 0 gives 1 without dividing.
    const float share = isOver || m_timer >= m_duration ? 1 : m_timer / m_duration;
    m_currentSeconds = Lerp(m_startSeconds, m_endSeconds, share);
    if (isOver) {
        m_isPlaying = false;
        // Emptied first, since the callback may call Play and store a new completion.
        std::exchange(m_onComplete, {})();
    }
}

std::string CountdownEffect::GetCountdownStr() const
{
    return AppExtensions::GetCountdownStr(TimeSpan::Seconds(std::trunc(m_currentSeconds)));
}

// ---- Sorting

void AutoSortZOrder::Sort()
{
    std::vector<Ref<Node>> branch;
    // Lists parents before their children, so that moving a parent in depth cannot shift a child
    // that was already placed.
    const auto collect = [&](auto& self, Node& node) -> void {
        branch.push_back(node);
        for (Node* child : node.Children())
            self(self, *child);
    };
    collect(collect, GetNode());

    const float depth = GetNode().WorldPosition().z;
    for (size_t i = 1; i < branch.size(); ++i) {
        const Ref<SpriteRenderer> sprite = branch[i]->Get<SpriteRenderer>();
        if (sprite)
            sprite->SetSortingOrder(m_sortingOrder);
        // In a branch of 5 nodes, a sprite at index 1 lies 0.04 behind the root's depth value and
        // one at index 4 only 0.01. Nodes without a sprite get the root's depth.
        PositionZ(branch[i], sprite ? depth + float(branch.size() - i) / 100 : depth);
    }
}

void AutoSortZOrder::SetOrder(int order)
{
    if (m_fixedOrder)
        return;
    m_sortingOrder = order;
    Sort();
}

// ---- Effects on the map

void MapEffectLoadModule::OnEnable()
{
    // The effect is kept while this component is disabled, so enabling it again makes no second
    // one.
    if (m_obj || !DeviceInfo::Instance->AffordsMapEffects())
        return;
    m_obj = State::StateObjectPool::Current().CreatePrefab(m_effect, GetNode(), GameObjectPool::CacheLevel::NoRelease);
    if (m_obj)
        m_obj->SetPosition({});
}

void MapEffectLoadModule::OnDestroy()
{
    if (m_obj)
        m_obj->Destroy();
}

void MapEffectLoadModule::SetPosition()
{
    if (!m_obj)
        return;
    const Vec3 here = GetNode().WorldPosition();
    m_obj->SetWorldPosition({here.x, here.y, 0});
    m_obj->SetScale({100, 100, 1});
}

// ---- Prices

namespace {
constexpr std::string_view OnDiscountChange = "ON_DISCOUNT_CHANGE";
}

void DiscountGroup::OnEnable()
{
    MessageCenter::AddListener(OnDiscountChange, MessageCenter::MessageNoParam(this, &DiscountGroup::Refresh));
    // Changes announced while this was disabled were not heard, so catch up now.
    Refresh();
}

void DiscountGroup::OnDisable()
{
    // Has to name the same object and method as in OnEnable to match that listener.
    MessageCenter::RemoveListener(OnDiscountChange, MessageCenter::MessageNoParam(this, &DiscountGroup::Refresh));
}

void DiscountGroup::Refresh()
{
    SetActive(m_normalObj, true);
    SetActive(m_discountObj, false);
}

void DiscountGroup::SetData(std::string_view normal, std::string_view discount)
{
    if (m_textNormal)
        m_textNormal->SetText(normal);
    if (m_textDiscount)
        m_textDiscount->SetText(discount);
}

} // namespace fernhill
