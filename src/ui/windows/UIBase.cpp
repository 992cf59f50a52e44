#include "ui/windows/UIBase.h"

namespace fernhill {

Ref<Node> UIBase::Find(const Ref<Node>& parent, std::string_view path)
{
    if (!parent)
        return {};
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

UIListItem::UIListItem(const Node& obj, Ref<Node> parent) : UIBase(obj.Copy(parent))
{
    m_uiObject->SetActive(true);
}

} // namespace fernhill
