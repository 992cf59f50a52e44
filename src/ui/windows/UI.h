#pragma once

#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

class SpriteAtlas;
class UIEffect;

// Base of the map's own windows: they fit the screen's width, keep the balloon away and share one tip that shows what
// is in a reward box. Opened and closed like every window.
class UI : public UIWindow {
public:
    struct TipReward {
        std::string icon, count; // "x5"
        bool isEnergy = false;   // shown a little larger
    };

    ~UI() override;

    void SetBlurScene(bool blur) { m_isBlurScene = blur; }

    void Update() override;

    // --- The tip: up to six rewards, shown on a node that each window has for it, until the next touch
    static void OpenRewardTip(const std::vector<TipReward>& rewards, Ref<Node> root);
    static void OnClickCloseRewardTip();

    // Raised when a map window opens (false) or closes (true): whether the balloon may fly above the interface.
    static inline Signal<bool> OnBalloonCanvas;

    std::string GetPrefabRenderNodePath() const override { return "UI/PopUpMatchWidth"; }
    virtual void OnShow() {}
    virtual void OnShowEffectEnd() { m_isShowing = false; }
    virtual void OnHide() {} // another window was pushed over it on the UIManager's stack
    virtual void Close() {}
    virtual void OnRelease() {}

    // --- Nobody uses these yet: for map windows with lists, pictures and motions of their own, or a blurred map.
    virtual bool IsBlurScene() const { return m_isBlurScene; }
    void AddListItem(std::shared_ptr<UIListItem> item);                    // its buttons work from now on
    void DelListItem(const std::shared_ptr<UIListItem>& item);             // with its node
    std::shared_ptr<const SpriteAtlas> LoadUIAtlas(std::string_view name); // stays loaded as long as this window
    void SetMoveInTrigger(std::string trigger);
    void SetCloseTrigger(std::string trigger);
    void SetFinishStep1Callback(Callback<> action);
    const std::string& GetName() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    bool IsShowing() const { return m_isShowing; } // until its show animation has ended
    // These do nothing unless the window's node has a UIEffect
    void PlayAnimByTrigger(std::string_view trigger);

protected:
    void OnPreShow() override; // call these when overriding them
    void OnPreHide() override;

private:
    Ref<UIEffect> Effect() const;

    std::string m_name;
    std::vector<std::string> m_loadedUIAtlas;
    std::vector<std::shared_ptr<UIListItem>> m_listItem;
    bool m_isBlurScene = true, m_isShowing = true;

    static inline Ref<Node> m_buttonRewardTip;      // the one that was opened last
    static inline engine::Subscription m_elsewhere; // closes it; what is touched answers, too
};

} // namespace fernhill
