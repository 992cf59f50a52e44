#pragma once

#include "engine/canvas/Graphic.h"
#include "game/tile_match/screen/ClickHandler.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// One tile on the screen: in the heap, a stack, the tray or a pass stack. Its node comes from the state's pool and
// returns there with the view.
class TileBlockView final : public UIBase {
public:
    static constexpr int FaceDown = 0;   // in place of a colour
    static constexpr int LIFE_VALUE = 4; // marks of a special tile

    TileBlockView(Ref<Node> parent, Vec3 home, int color);
    ~TileBlockView() override;

    int GetColor() const { return m_color; }
    void SetColor(int color);
    void RefreshColor(bool clickAble); // bright and touchable, or dimmed
    void IgnoreTouches() { m_touchArea->SetTakesTouches(false); }
    ClickHandler& Clicks() const { return *clickHandler; }

    // --- Where it is. Its home is in its parent's space, all other points are in the world.
    Vec3 GetPosition() const { return m_uiObject->WorldPosition(); }
    Vec3 GetHome() const { return m_uiObject->Parent()->ToWorld(m_home); }
    void FlyHome(Vec3 from) { Fly(from, GetHome()); }
    void HideForAFlight();                                // as long as others fly
    void Fly(Vec3 from, Vec3 to, Completion landed = {}); // drops the completion of a flight that it replaces

    void PlaySmaller();
    void PlayClick(Completion onComplete = {});
    void PlayVanish(Completion onComplete);

    // --- Special tiles, which carry marks. No stage has them yet.
    void SetBPTag(bool shown) { bpIcon->SetActive(shown); }
    int GetGenIndex() const { return m_genIndex; }
    void SetGenIndex(int index) { m_genIndex = index; }
    void SetBlockValue(int life); // shows that many marks

    // --- Nobody uses these yet: for tiles with points for the pass, and such that need several taps.
    bool HasBPIcon() const { return bpIcon->IsActive(); }
    bool GetBlockIsSpecialCollect() const { return m_lifeValue > 0; }
    void PlaySpecialBlockMaskVanish();

private:
    void SetSpecialBlockMaskState();

    Ref<Graphic> m_touchArea = m_uiObject->Get<Graphic>();
    Ref<ClickHandler> clickHandler = m_uiObject->GetOrAdd<ClickHandler>();
    Child<Node> m_body{this, "Ani"};
    Child<Image> bgIcon{this, "Bg"}, mainIcon{this, "Icon"};
    Child<Node> bpIcon{this, "clover"}, m_collectMaskTrans{this, "CollectMask"};

    Vec3 m_home;
    int m_color = FaceDown;
    int m_lifeValue = 0, m_genIndex = -1;
};

} // namespace fernhill
