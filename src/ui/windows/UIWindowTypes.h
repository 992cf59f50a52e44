#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Every window class of the game by name: for the content check, which compares the children that each names with its
// layout, and for tools that open one.
class UIWindowTypes {
public:
    struct Type {
        std::string name; // of the window and its layout
        std::unique_ptr<UIWindow> (*make)();
        Ref<UIWindow> (*create)(); // creates it through the window manager
    };

    static const std::vector<Type>& All() { return s_types; } // in registration order
    static const Type* Find(std::string_view name);
    static void Add(Type type); // a duplicate name is ignored

    // The children that window classes name and their layouts lack: "UIShop: PlayBtn (Button)".
    static std::vector<std::string> Check();

private:
    static inline std::vector<Type> s_types;
};

// Called for each window in its room's Install.
template <class T>
void RegisterWindow()
{
    UIWindowTypes::Add({UIWindowManager::GetWindowName<T>(),
                        []() -> std::unique_ptr<UIWindow> { return std::make_unique<T>(); },
                        []() -> Ref<UIWindow> { return UIWindowManager::Instance->Create<T>(); }});
}

} // namespace fernhill
