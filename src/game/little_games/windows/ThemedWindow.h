#pragma once

#include "game/little_games/game/LittleGameTheme.h"
#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

class LittleGameCtrl;

// A window that is an empty frame: the live game's theme gives its content. It shows the game's time left and closes by
// the back key.
class ThemedWindow : public UIWindow {
protected:
    using Template = std::string (LittleGameTheme::*)() const;
    explicit ThemedWindow(Template content) : m_template(content) {}

    static LittleGameCtrl& Game();

    virtual void OnTemplate(Ref<Node> content) = 0; // it is new: name its parts and bind their clicks
    void Bind(const std::vector<Ref<Button>>& buttons, Callback<> action);

    void OnPreShow() override;
    void OnUpdate() override;
    void OnBackKey() override { CloseThis(); }

private:
    const Template m_template;
    Ref<Node> m_theme; // the content
    Ref<Label> m_countdown;
};

} // namespace fernhill
