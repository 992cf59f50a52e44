#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// Tells that orders bring what the player lacks, and leads to the board.
class UINoStar final : public UIWindow {
public:
    struct Wish {
        std::string title, heading;
        std::string icon, name; // of what orders bring
    };
    void SetWish(Wish wish) { m_wish = std::move(wish); } // for the next showing; else it is about stars

private:
    std::string GetUIName() const override { return "UINoStar"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override { CloseThis(); }

    Child<Button> m_underBtn{this, "UnderBtn"}, m_closeBtn{this, "CloseBtn"};
    Child<Button> m_playBtn{this, "PlayBtn"};
    Child<Label> m_title{this, "Title"}, m_heading{this, "Heading"};
    Child<Node> m_earn{this, "Earn"};
    Child<Image> m_icon{m_earn, "Item"};
    Child<Label> m_name{m_earn, "Name"};
    std::optional<Wish> m_wish;
};

} // namespace fernhill
