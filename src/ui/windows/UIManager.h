#pragma once

#include "engine/scene/Camera.h"
#include "framework/wiring/Instance.h"
#include "ui/windows/UI.h"

namespace fernhill {

// How the map and its stories reach the interface: its layers, its camera, and a stack of the map's own windows beside
// the pop-ups. Pop and what builds on it close the current pop-up.
//
// Canvases and cameras fit the screen by themselves; see Adaptation.h.
class UIManager final : public Single<UIManager> {
public:
    UIManager();

    Ref<Node> GetUGUIParent() const { return m_uguiParent; } // where full screens of the stories lie
    Ref<Node> GetUGUIPopUp() const { return m_uiPopUp0; }    // where the map's windows lie

    void SetUICSInGame(); // the canvases and cameras of the boards fit the screen

    // --- The stack; its top is the last one
    Signal<> OnPush; // the map stops taking input
    void Pop();
    void CloseAll();
    void ReleaseAll() { m_uiStatck.clear(); }
    void ReleaseNotTop();

    // --- Nobody uses these yet: for windows on the map's own stack.
    bool HasUI() const { return !m_uiStatck.empty(); }
    bool HasUI(std::string_view name) const { return bool(Named(m_uiStatck, name)); }
    Ref<UI> GetUI(std::string_view name) const; // also of those beside the stack
    void ShowUI(Ref<UI> ui);
    void Quit() { m_isNeedQuit = true; } // from now on Push and PopIfName do nothing
    Ref<Node> GetUGUITipsRoot() const { return m_uguiTips; }
    Ref<Node> GetUGUIWaitingRoot() const { return m_uguiWaiting; }
    Ref<Camera> GetUICamera() const { return m_uguiCameraUI; }
    void SetUICSInMap(); // the map's windows fit the width
    void PopIfName(std::string_view name);
    void ForceDestory(std::string_view name);
    void RemoveIfShowUI(Ref<UI> ui) { std::erase(m_showUI, ui); }
    bool HasShowUI() const { return m_showUI.size() > 1; }
    bool IsNeedQuit() const { return m_isNeedQuit; }
    void Push(Ref<UI> ui); // hides the one below
    Ref<UI> GetTop() const { return m_uiStatck.empty() ? Ref<UI>() : m_uiStatck.back(); }

private:
    using Windows = std::vector<Ref<UI>>;
    static Ref<UI> Named(const Windows& windows, std::string_view name);

    Ref<Node> m_uguiParent, m_uiPopUp0, m_uguiTips, m_uguiWaiting;
    Ref<Camera> m_uguiCameraUI;
    Windows m_uiStatck, m_showUI;
    bool m_isNeedQuit = false;
};

} // namespace fernhill
