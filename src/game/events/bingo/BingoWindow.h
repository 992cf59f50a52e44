#pragma once

#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Base of the windows that change with the week's skin: what they show is a template, "UIBingo_Skin1". They close when
// their week is over.
class BingoWindow : public UIWindow {
protected:
    void OnCreate() override { CreateSkin(); }
    void OnPreShow() override;
    void OnUpdate() override;

    virtual void Bind(Ref<Node> skin) = 0; // a new template: names its parts and binds their clicks

private:
    void CreateSkin(); // keeps the one that stands while the skin is the same

    Ref<Node> m_skin;
    int m_skinId = -1;
    int64_t m_week = -1;
};

} // namespace fernhill
