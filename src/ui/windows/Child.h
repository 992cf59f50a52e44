#pragma once

#include "engine/scene/Component.h"
#include "framework/Engine.h"

#include <deque>

namespace fernhill {

class ChildName;

// Base of classes that bind their children as Child members: windows, loading screens and their parts.
class NamesChildren {
public:
    enum Need { Required, Optional };

    NamesChildren() = default;                               // FindChildren finds them later
    explicit NamesChildren(Ref<Node> root) : m_root(root) {} // binds each child as it is constructed
    NamesChildren(const NamesChildren&) = delete;
    NamesChildren& operator=(const NamesChildren&) = delete;

    // Binds all children below a root. Returns the missing required ones: "PlayBtn (Button)".
    std::vector<std::string> FindChildren(const Ref<Node>& root);
    template <class T>
    std::vector<Ref<T>> NamedChildren() const; // those of one kind that were found

    // The lookup rule of all windows: exact name, depth first, including the start node.
    static Ref<Node> Find(std::string_view name, const Ref<Node>& start);
    template <class T>
    static Ref<T> GetChildComponent(std::string_view name, const Ref<Node>& trans)
    {
        const Ref<Node> found = Find(name, trans);
        return found ? found->Get<T>() : nullptr;
    }

private:
    friend class ChildName;
    Ref<Node> m_root;
    std::vector<ChildName*> m_children; // members of the class that derives from this one, in their order
};

// Base of Child and Children.
class ChildName {
public:
    ChildName(const ChildName&) = delete;
    ChildName& operator=(const ChildName&) = delete;

protected:
    ChildName(NamesChildren* owner, std::string name, NamesChildren::Need need);
    ChildName(const ChildName& above, std::string name, NamesChildren::Need need);
    ~ChildName() = default;

    void FindAtOnce(); // when the root is already known

private:
    friend class NamesChildren;
    bool FindBelow(const Ref<Node>& root); // false when it is missing
    virtual Component* Found() const = 0;
    virtual bool Take(const Ref<Node>& node) = 0; // false when the node lacks the component
    virtual std::string Kind() const = 0;

    NamesChildren* m_owner;
    const ChildName* m_above = nullptr; // it is looked for below this one
    std::string m_name;
    NamesChildren::Need m_need;
    Ref<Node> m_node;
};

template <class T>
std::vector<Ref<T>> NamesChildren::NamedChildren() const
{
    std::vector<Ref<T>> found;
    for (const ChildName* child : m_children) {
        if (auto* component = dynamic_cast<T*>(child->Found()))
            found.push_back(component);
    }
    return found;
}

// A part of the layout, named once as a member of its window and used like a Ref; the same list is what the content
// check compares with the layout. T is a component or Node.
//
//     Child<Button> m_btnPlay{this, "PlayBtn"};
//     Child<Label>  m_play{m_btnPlay, "Text"};               // below another child
//     Child<Button> m_btnClose{this, "ButtonClose", Optional};
template <class T>
class Child final : public ChildName {
public:
    Child(NamesChildren* owner, std::string name, NamesChildren::Need need = NamesChildren::Required)
        : ChildName(owner, std::move(name), need)
    {
        FindAtOnce();
    }
    Child(const ChildName& above, std::string name, NamesChildren::Need need = NamesChildren::Required)
        : ChildName(above, std::move(name), need)
    {
        FindAtOnce();
    }

    template <class U>
        requires std::is_convertible_v<T*, U*>
    operator Ref<U>() const
    {
        return m_found;
    }
    T* Get() const { return m_found.Get(); }
    T* operator->() const { return m_found.operator->(); }
    T& operator*() const { return *m_found; }
    explicit operator bool() const { return bool(m_found); }

private:
    bool Take(const Ref<Node>& node) override
    {
        if constexpr (std::is_same_v<T, Node>)
            m_found = node;
        else
            m_found = node ? node->Get<T>() : nullptr;
        return bool(m_found);
    }
    Component* Found() const override
    {
        if constexpr (std::is_same_v<T, Node>)
            return nullptr;
        else
            return m_found.Get();
    }
    std::string Kind() const override { return ReadableTypeName(typeid(T)); }

    Ref<T> m_found;
};

// Numbered children, and the same part of each:
//
//     Children<Node>  m_items{this, "Item", 0, 6};            // Item0 to Item5
//     Children<Image> m_icons{m_items, "Icon"};
template <class T>
class Children {
public:
    Children(NamesChildren* owner, std::string name, int first, int count,
             NamesChildren::Need need = NamesChildren::Required)
    {
        for (int i = first; i < first + count; ++i)
            m_children.emplace_back(owner, name + std::to_string(i), need);
    }
    Children(const ChildName& above, std::string name, int first, int count,
             NamesChildren::Need need = NamesChildren::Required)
    {
        for (int i = first; i < first + count; ++i)
            m_children.emplace_back(above, name + std::to_string(i), need);
    }
    template <class Above>
    Children(const Children<Above>& above, std::string name, NamesChildren::Need need = NamesChildren::Required)
    {
        for (const Child<Above>& one : above)
            m_children.emplace_back(one, name, need);
    }

    size_t size() const { return m_children.size(); }
    const Child<T>& operator[](size_t index) const { return m_children.at(index); }
    auto begin() const { return m_children.begin(); }
    auto end() const { return m_children.end(); }

private:
    std::deque<Child<T>> m_children; // never moved
};

} // namespace fernhill
