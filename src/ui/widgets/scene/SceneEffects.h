#pragma once

#include "engine/base/calls/Completion.h"
#include "engine/canvas/Graphic.h"
#include "engine/scene/Tween.h"
#include "framework/Engine.h"

namespace fernhill {

// Parts the clouds below its node, and they fade away.
class CloudAnimController final : public Component {
public:
    void Play(Completion onComplete); // when the first one has arrived; at once when there are none

private:
    COMPONENT(CloudAnimController, Component)
};

// Animates a seconds display from one value to another. Its owner calls Update every frame.
class CountdownEffect final {
public:
    void Play(float startSeconds, float endSeconds, float duration,
              Completion onComplete = {}); // replaces a running count
    void Update();
    bool IsPlaying() const { return m_isPlaying; }
    std::string GetCountdownStr() const;

private:
    float m_duration = 0, m_startSeconds = 0, m_endSeconds = 0, m_currentSeconds = 0, m_timer = 0;
    bool m_isPlaying = false;
    Completion m_onComplete;
};

// Gives all sprites of its branch one sorting order; among themselves, later ones lie in front.
class AutoSortZOrder final : public Component {
public:
    void Sort();
    void SetOrder(int order); // ignored by a fixed one
    int GetOrder() const { return m_sortingOrder; }

private:
    COMPONENT(AutoSortZOrder, Component, FIELD(m_sortingOrder, "order"), FIELD(m_fixedOrder, "fixed"))
    int m_sortingOrder = 10;
    bool m_fixedOrder = false;
};

// Decorates the map with an effect, except on devices with little memory.
class MapEffectLoadModule final : public Component {
public:
    void SetPosition(); // brings the effect to where this node is now, in the size of the map's things

private:
    COMPONENT(MapEffectLoadModule, Component, FIELD(m_effect, "effect"))
    void OnEnable() override;
    void OnDestroy() override;

    std::string m_effect; // a template
    Ref<Node> m_obj;
};

// Shows the normal price or the reduced one. Nothing is reduced yet, so it is the normal one.
class DiscountGroup final : public Component {
public:
    void SetData(std::string_view normal, std::string_view discount);
    void Refresh();

private:
    COMPONENT(DiscountGroup, Component, FIELD(m_normalObj, "normal"), FIELD(m_discountObj, "discount"),
              FIELD(m_textNormal, "normalText"), FIELD(m_textDiscount, "discountText"))
    void OnEnable() override;
    void OnDisable() override;

    Ref<Node> m_normalObj, m_discountObj;
    Ref<Label> m_textNormal, m_textDiscount;
};

} // namespace fernhill
