#pragma once

#include "engine/canvas/Controls.h"
#include "ui/windows/Child.h"

namespace fernhill {

// A part of a window with a class of its own, such as the row of a list. It names its children once, like a window:
//
//     struct Row : UIBase {
//         using UIBase::UIBase;
//         Child<Label> name{this, "Name"};
//         Child<Button> buy{this, "BtnBuy"};
//     };
//     m_list->SetCount(count, [this](int i, Node& cell) {
//         const Row row(cell);
//         row.name->SetText(NameOf(i));
//         row.buy->SetListener({this, [this, i] { Buy(i); }});
//     });
class UIBase : public Object, public NamesChildren {
public:
    explicit UIBase(Ref<Node> uiObject) : NamesChildren(uiObject), m_uiObject(uiObject) {}

    Ref<Node> GetObject() const { return m_uiObject; }
    const std::string& GetName() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    bool IsVisible() const { return m_uiObject && m_uiObject->IsActive(); }

    // By path, else the same path below any of the children, depth first.
    Ref<Node> Find(std::string_view path) const { return Find(m_uiObject, path); }
    template <class T>
    Ref<T> Find(std::string_view path) const
    {
        const Ref<Node> found = Find(path);
        return found ? found->Get<T>() : nullptr;
    }

    virtual void OnUpdate() {}

    // --- Nobody uses these yet: for parts that code places, since their layout doesn't anchor them, or whose buttons
    // rest at first. Positions and scales are local; "narrow" is narrower than 1080 x 2400.
    void SetPosition(float x, float y, float z) { m_uiObject->SetPosition({x, y, z}); }
    void SetPositionY(float y);
    virtual float GetScale() const { return m_uiObject->Scale().x; }
    void SetScale(float scale) { m_uiObject->SetScale(scale); }
    void SetScale();    // shrinks it to a narrow screen
    void AlignBottom(); // moves what was shrunk down to the screen's edge
    void AlignBottom(std::string_view name) const { AlignBottom(*Find(name)); }
    static void AlignBottom(Node& rect);
    void SetPositionX(float x);
    bool GetIsScale() const { return m_isScale; }
    static void SetScaleBack(Node& child); // undoes that for one child
    static void AlignTop(Node& rect);
    static void AlignRight(Node& rect, float offset);  // from the design's right edge; stays on a narrow screen
    static void AlignLeft2(Node& rect, float offset);  // from the screen's left edge
    static void AlignRight2(Node& rect, float offset); // from the screen's right edge
    void AlignLeftNew(std::string_view name, float offset) const;  // follows the left edge on any screen
    void AlignRightNew(std::string_view name, float offset) const; // follows the right edge on any screen
    // Buttons that rest until SetButtonsEnable says that they work. No window guards them.
    Ref<Button> SetButttonEvent(std::string_view name, Callback<> action);
    void SetButttonEvent(Ref<Button> button, Callback<> action); // replaces the button's earlier one
    virtual void SetButtonsEnable(bool val);
    bool IsButtonEnable() const { return m_isButtonEnable; }

protected:
    std::string m_name;
    Ref<Node> m_uiObject;

private:
    static Ref<Node> Find(const Ref<Node>& parent, std::string_view path);

    std::vector<std::pair<Ref<Button>, Callback<>>> m_buttonActions;
    bool m_isButtonEnable = false, m_isScale = false;
};

// One entry of a window's list: a copy of a template, placed like it.
class UIListItem : public UIBase {
public:
    explicit UIListItem(Ref<Node> uiObject) : UIBase(uiObject) {}
    UIListItem(const Node& obj, Ref<Node> parent);
    void Update() { OnUpdate(); }
};

} // namespace fernhill
