#pragma once

#include "ui/windows/UIWindow.h"

namespace fernhill {

// A short line that goes by itself. A newer one takes its place.
class UIGameTips final : public UIWindow {
public:
    void ShowTextTips(std::string_view text, float seconds);

    // --- Nobody uses these yet: for short tips from features, also for when the map is back.
    void ShowLocalizationTips(std::string_view key, float seconds);
    void ShowBoosterTips(bool on);                       // the energy booster was switched
    void SetMapPopTips(std::string text, float seconds); // kept until the map is open
    void PopOnMap();

private:
    std::string GetUIName() const override { return "UIGameTips"; }
    void OnCreate() override;
    void OnUpdate() override;
    void ShowFor(float seconds);

    Child<Node> normalBoard{this, "ImageBG"};
    Child<Label> textTips{this, "TextTips"};
    Child<Node> boosterBoard{this, "BoosterBG"};
    Child<Node> boosterOn{this, "OnBg"}, boosterOff{this, "OffBg"};
    Child<Label> boosterTip{this, "BoosterTips"};

    bool showing = false;
    float m_duration = 0;  // seconds left
    Vec2 m_largestText;    // as the layout has it
    std::string m_content; // for the map
    float m_mapDuration = 0;
};

} // namespace fernhill
