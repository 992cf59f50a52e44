#pragma once

#include "ui/windows/UI.h"

namespace fernhill {

// The player picks one of three fixed names for the restaurant; each is a variant of its building.
class UIRestaurantChangeName final : public UI {
public:
    static constexpr int NameCount = 3;

    void OnClickBtn(int index);
    void OnItemClick(int index);
    void OnClose();

    // --- Nobody uses these yet: for scripts, the settings and a long tap, when the café can be named there.
    // The callback gets the picked index. From a story, a pick is the only way out.
    static void ShowFromStory(Callback<int> cb);
    static void ShowFromSetting(Callback<int> cb); // as a sub-pop-up
    static void ShowFromLongTap(Callback<int> cb);

private:
    std::string GetUIName() const override { return "UIRestaurantChangeName"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnBackKey() override;

    static Ref<UIRestaurantChangeName> Prepare(Callback<int> cb, bool canExit);
    void SetSelectItem();

    Child<Button> m_CloseBtn{this, "m_buttonMask"}, m_CloseBtn2{this, "CloseBtn"};
    Children<Button> m_items{this, "item", 0, NameCount};
    Children<Image> m_backgrounds{m_items, "Bg"};
    Children<Node> m_ticks{m_items, "ImageGet"};
    Children<Label> m_namesGreen{m_items, "LabelGreen"}, m_namesYellow{m_items, "LabelYellow"};

    Callback<int> m_callback;
    int m_selIndex = -1;
    bool m_canExit = true;
};

} // namespace fernhill
