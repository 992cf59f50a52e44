/*
 * Decides whether a drag on a list cell belongs to the cell or to the list, and works out how far
 * a list must be scrolled to show an entry. The two parts share no state.
 */
#include "ui/widgets/layout/DragHelpers.h"

#include "engine/base/errors/Log.h"
#include "engine/canvas/Layout.h"

namespace fernhill {

bool RecycleListDragLocker::OnPress(const Finger&)
{
    // Forgets the previous drag. While locked, m_check keeps its old value.
    if (!m_lock)
        m_check = false;
    return false;
}

// False passes the drag on to the list. By now the finger has moved far enough to tell its direction; a diagonal counts
// as vertical.
bool RecycleListDragLocker::OnBeginDrag(const Finger& finger)
{
    // True keeps the drag from the list, and a locked cell does nothing with it.
    if (m_lock)
        return true;
    if (!m_recycleList)
        m_recycleList = GetNode().GetInParents<ScrollView>();
    const Vec2 way = finger.position - finger.start;
    m_check = true;
    // Without any list the drag counts as across it, so the cell keeps it.
    m_isAlong = m_recycleList && (std::abs(way.x) > std::abs(way.y)) == m_recycleList->IsHorizontal();
    return !m_isAlong;
}

float UGUIUtils::GetScrollViewNormalizedPosition(const ScrollView& scrollRect, int currentIndex, bool inverse,
                                                 float pixelOffset)
{
    // A failure gives the list's beginning: 0, or 1 when counted from the other end.
    const auto fail = [&](std::string_view reason) {
        if (!reason.empty())
            Log::Error("UGUIUtils", reason);
        return inverse ? 1.0f : 0.0f;
    };
    const Ref<Node> content = scrollRect.Content();
    const Ref<Node> view = content ? content->Parent() : nullptr;
    if (!view || !view->Rect() || !content->Rect())
        return fail("ScrollView的viewport或content为空");
    const Ref<Node> first = content->Child(0);
    if (!first || !first->Rect())
        return fail("content下没有物体或物体没有RectTransform");
    const bool vertical = scrollRect.IsVertical();
    if (vertical && scrollRect.IsHorizontal())
        return fail("暂不支持vertical和horizontal同时勾选的情况");
    if (!vertical && !scrollRect.IsHorizontal())
        return fail({});
    const Ref<LineLayout> line = content->Get<LineLayout>();
    if (!line || line->IsVertical() != vertical)
        return fail("获取LayoutGroup失败");

    const auto along = [vertical](Vec2 size) { return vertical ? size.y : size.x; };
    // Takes the first entry's size for all of them. With entries 100 high, a spacing of 10 and
    // index 3, 330 lie before the entry. If the content is 1000 high and the view 400, the way is
    // 600 and the share 0.55, or 0.45 inverted.
    const float before = (along(first->Rect()->Size()) + line->Spacing()) * float(currentIndex);
    const float way = along(content->Rect()->Size()) - along(view->Rect()->Size());
    // Content that fits into the view has no way to scroll, so the division is skipped.
    const float share = way > 0 ? std::clamp((before + (vertical ? -pixelOffset : pixelOffset)) / way, 0.0f, 1.0f) : 0;
    return inverse ? 1 - share : share;
}

} // namespace fernhill
