#pragma once

#include "engine/canvas/Canvas.h"
#include "game/events/balloon/BalloonCargo.h"
#include "game/events/balloon/HotAirBalloonManager.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// The balloon over the board. A tap bursts its three small balloons: it comes down, and its offer opens.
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

    void BringDown();

    Child<Button> button{this, "Button"};
    Child<Node> aniTrans{this, "Ani"};
    Children<Image> balloonImgs{this, "Balloon", 1, SmallBalloons};
    Children<Node> effectTraget{this, "Target", 1, SmallBalloons};
    BalloonCargo m_cargo{this};

    std::vector<int> id;
    bool playing = false, m_isDown = false;
};

} // namespace fernhill
