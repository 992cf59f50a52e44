/*
 * Finds the children of a window's part, holds back its button actions and places nodes on screens
 * of other proportions. The layout code counts in units in which the screen is 2400 high, so just
 * the width varies, and the scale and margin for narrow screens follow from it. Actions given to
 * SetButttonEvent wait in a list until SetButtonsEnable puts them on their buttons.
 */
#include "ui/windows/UIBase.h"

#include "engine/scene/World.h"

namespace fernhill {

namespace {

constexpr float DesignWidth = 1080, DesignHeight = 2400;

float LogicalWidth()
{
    // A screen of 1080 x 1920 is 2400 * 1080 / 1920 = 1350 wide, one of 900 x 2500 is 864. The
    // latter gives a scale of 0.8 and a margin of 240.
    const Vec2 screen = World::Current().ScreenSize();
    return DesignHeight * screen.x / screen.y;
}

// The scale at which the design fits a narrow screen; 1 on all others.
float NarrowScale()
{
    return std::min(1.0f, LogicalWidth() / DesignWidth);
}

// The height that is left above and below the shrunk design.
float NarrowMargin()
{
    return (1 - NarrowScale()) * DesignHeight / 2;
}

void PlaceX(Node& rect, float x)
{
    rect.SetPosition({x, rect.Position().y, 0});
}

void ShiftY(Node& rect, float by)
{
    rect.SetPosition({rect.Position().x, rect.Position().y + by, 0});
}

} // namespace

Ref<Node> UIBase::Find(const Ref<Node>& parent, std::string_view path)
{
    if (!parent)
        return {};
    // A match of the whole path from here wins over one further down; otherwise the first child
    // whose subtree has it decides.
    if (const Ref<Node> found = parent->FindPath(path))
        return found;
    for (Node* child : parent->Children()) {
        if (const Ref<Node> found = Find(child, path))
            return found;
    }
    return {};
}

Ref<Button> UIBase::SetButttonEvent(std::string_view name, Callback<> action)
{
    const Ref<Button> button = Find<Button>(name);
    SetButttonEvent(button, std::move(action));
    return button;
}

void UIBase::SetButttonEvent(Ref<Button> button, Callback<> action)
{
    if (!button)
        return;
    // A button has one entry at most. The new action reaches the button with the next
    // SetButtonsEnable(true), not here.
    for (auto& [known, stored] : m_buttonActions) {
        if (known == button) {
            stored = std::move(action);
            return;
        }
    }
    m_buttonActions.emplace_back(button, std::move(action));
}

void UIBase::SetButtonsEnable(bool val)
{
    m_isButtonEnable = val;
    for (const auto& [button, action] : m_buttonActions) {
        if (button)
            button->SetListener(val ? action : nullptr);
    }
}

void UIBase::SetPositionX(float x)
{
    SetPosition(x, m_uiObject->Position().y, m_uiObject->Position().z);
}

void UIBase::SetPositionY(float y)
{
    SetPosition(m_uiObject->Position().x, y, m_uiObject->Position().z);
}

void UIBase::SetScale()
{
    if (NarrowScale() == 1)
        return;
    m_uiObject->SetScale({NarrowScale(), NarrowScale(), 1});
    m_isScale = true;
}

void UIBase::SetScaleBack(Node& child)
{
    if (NarrowScale() < 1)
        child.SetScale({1 / NarrowScale(), 1 / NarrowScale(), 1});
}

void UIBase::AlignBottom()
{
    if (m_isScale)
        SetPositionY(m_uiObject->WorldPosition().y - NarrowMargin());
}

void UIBase::AlignBottom(Node& rect)
{
    // Divided by the scale for a node inside the shrunk part: at 0.8, a margin of 240 takes 300
    // local units. The shift is relative, so a second call moves the node again.
    ShiftY(rect, -NarrowMargin() / NarrowScale());
}

void UIBase::AlignTop(Node& rect)
{
    ShiftY(rect, NarrowMargin() / NarrowScale());
}

void UIBase::AlignRight(Node& rect, float offset)
{
    PlaceX(rect, offset + std::max(0.0f, LogicalWidth() - DesignWidth) / 2);
}

void UIBase::AlignLeft2(Node& rect, float offset)
{
    PlaceX(rect, offset - std::max(LogicalWidth(), DesignWidth) / 2);
}

void UIBase::AlignRight2(Node& rect, float offset)
{
    PlaceX(rect, offset + std::max(LogicalWidth(), DesignWidth) / 2);
}

void UIBase::AlignLeftNew(std::string_view name, float offset) const
{
    // Has no lower limit, unlike AlignLeft2: at a width of 864 the node moves 108 inwards, at 1350
    // it moves 135 outwards. The name must be found, as the result is dereferenced.
    PlaceX(*Find(name), offset - (LogicalWidth() - DesignWidth) / 2);
}

void UIBase::AlignRightNew(std::string_view name, float offset) const
{
    PlaceX(*Find(name), offset + (LogicalWidth() - DesignWidth) / 2);
}

UIListItem::UIListItem(const Node& obj, Ref<Node> parent) : UIBase(obj.Copy(parent))
{
    m_uiObject->SetActive(true);
}

} // namespace fernhill
