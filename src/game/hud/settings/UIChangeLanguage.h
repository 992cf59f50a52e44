#pragma once

#include "engine/base/calls/Lock.h"
#include "framework/data/LocalizationManager.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Lists the languages that the game offers and switches to the one that is tapped.
class UIChangeLanguage final : public UIWindow {
public:
    static std::string NameOf(GameLanguage language); // in that language

private:
    std::string GetUIName() const override { return "UIChangeLanguage"; }
    void OnCreate() override;
    void OnPreShow() override { RefreshLanguage(); }
    void OnBackKey() override;

    void AddLanguage(GameLanguage language);
    void RefreshLanguage();
    Task<> SwitchTo(GameLanguage language);

    Child<Button> m_buttonClose{this, "ButtonClose"}, underBtn{this, "UnderBtn"};
    Child<Node> m_buttonLanguage{this, "ButtonLanguage"}; // the template
    Child<Node> m_buttonGroup{this, "ButtonGroup"};

    std::vector<std::pair<GameLanguage, Ref<Node>>> m_languageSelects;
    Lockable m_switching; // no second switch and no closing meanwhile
};

} // namespace fernhill
