#pragma once

#include "engine/canvas/Canvas.h"
#include "game/events/balloon/BalloonCargo.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// The balloon over the board. Its basket opens the offer. Its small balloons pop one by one: two slow it, the third
// brings it down.
class HotAirBalloonManager::BalloonObject final : public UIBase {
public:
    BalloonObject(); // hidden, below the item bar

    void Start(std::vector<int> mergeIds);
    void Vanish();
    bool IsPlaying() const { return playing; }
    void Hide(); // pauses the flight
    void Show();

    void SetPos(Vec3 pos);
    Vec3 GetPos() const { return m_uiObject->WorldPosition(); }
    void SetCanvasOverrideSorting(bool isOnTop);

    void OpenOffer();

private:
    static constexpr int SmallBalloons = 3;

    void OnClick();
    void OnClickBalloon();

    Child<Button> button{this, "a_balloon_7"}, balloonBtn{this, "Button"};
    Child<Node> aniTrans{this, "Ani"};
    Children<Image> balloonImgs{this, "Balloon", 1, SmallBalloons};
    Children<Node> effectTraget{this, "Target", 1, SmallBalloons};
    BalloonCargo m_cargo{this};

    std::vector<int> id;
    int balloonCount = 0; // small ones that are left
    bool playing = false;
};

} // namespace fernhill
