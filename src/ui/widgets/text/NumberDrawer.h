#pragma once

#include "bundles/Assets.h"
#include "engine/canvas/Graphic.h"

namespace fernhill {

namespace first_layer {

// A whole number that rolls towards a new one: in large steps while it is far away, one by one at the end.
// This base class only counts; its subclasses draw.
class NumberDrawer : public Component {
public:
    NumberDrawer() : Component(Updates) {}

    virtual void SetNumberRapid(int number) { m_curNumber = number; } // at once
    void SetNumber(int number, float duration);                       // ignored when that is already the target
    virtual void SetNumberX(int number);                              // "x12"; needs one more digit than the number
    virtual void SetEnable(bool enable) { (void)enable; }
    virtual void SetAlpha(float alpha) { (void)alpha; }

    Callback<> OnNumberChangeFinished; // once, when a roll ends or is aborted

    // --- Nobody uses these yet: for counters that roll from one number to another.
    int GetNumber() const { return m_curNumber; }
    void SetSpaceNumber(int numberFrom, int numberTo, float duration);

protected:
    explicit NumberDrawer(int nothingYet) : Component(Updates), m_curNumber(nothingYet) {}

    int m_curNumber = -1;

private:
    COMPONENT(NumberDrawer, Component)
    void OnUpdate() override;
    void Roll(int target, float duration);

    int m_targetNumber = -1;
    float m_duration = 0;
    double m_lastChangeTime = 0; // real time, so that a paused game doesn't stop it
    bool m_isRolling = false;
};

} // namespace first_layer

// Shows its number with one sprite a digit, or as a text.
class NumberDrawer final : public first_layer::NumberDrawer {
public:
    void SetNumberRapid(int number) override;
    void SetNumberX(int number) override;
    void SetEnable(bool enable) override;
    void SetAlpha(float alpha) override;

private:
    COMPONENT(NumberDrawer, first_layer::NumberDrawer, FIELD(m_attachLabel, "label"), FIELD(m_numbers, "numbers"),
              FIELD(m_maxIntLenth, "digits"), FIELD(m_filledWithZero, "zeros"), FIELD(m_surName, "prefix"),
              FIELD(m_numberInterval, "interval"), FIELD(m_align, "align"))

    Ref<Label> m_attachLabel;                   // instead of sprites
    std::vector<Ref<SpriteRenderer>> m_numbers; // the last one shows the highest digit
    int m_maxIntLenth = 3;
    bool m_filledWithZero = false;
    std::string m_surName;     // sprites are "prefix0" to "prefix9" and "prefixX"
    int m_numberInterval = 20; // between two digits
    int m_align = 2;           // 0 = left, 1 = right, 2 = centre; else the slots stay where they are
};

// Shows its number, also a negative one, with the pictures that lie below its node: as many as it has digits. The first
// one shows the highest digit. The sprites come from an atlas that is loaded as long as this lives.
class NumberDrawerSR : public first_layer::NumberDrawer {
public:
    NumberDrawerSR() : first_layer::NumberDrawer(-9999) {}
    void SetNumberRapid(int number) override;
    void CheckAtlas();
    void CheckImages();

private:
    COMPONENT(NumberDrawerSR, first_layer::NumberDrawer, FIELD(m_atlasName, "atlas"), FIELD(m_prefix, "prefix"),
              FIELD(m_numberInterval, "interval"), FIELD(m_align, "align"))

    std::string m_atlasName, m_prefix;
    int m_numberInterval = 20, m_align = 2;
    Asset<SpriteAtlas> m_atlas;
    std::vector<Ref<Node>> m_numbers;
};

// The same in the interface.
class NumberDrawerUGUI final : public NumberDrawerSR {
    COMPONENT(NumberDrawerUGUI, NumberDrawerSR)
};

// Shows seconds as a clock, with the images on its first ten children.
class TimeNumberUGUI final : public Component {
public:
    enum class Mode : int32_t { Hour_Min_Sec, Min_Sec };

    TimeNumberUGUI() : Component(Updates) {}

    // --- Nobody uses this yet: for clocks that are set by code.
    void SetSecond(int sec) { m_sec = std::max(sec, 0); } // shown from the next frame on

private:
    friend ENUM_NAMES(Mode, Hour_Min_Sec, Min_Sec)
    COMPONENT(TimeNumberUGUI, Component, FIELD(m_mode, "mode"), FIELD(m_numberXInterval, "interval"),
              FIELD(m_colonInterval, "colonInterval"), FIELD(m_prefix, "prefix"), FIELD(m_atlasName, "atlas"),
              FIELD(m_colonSprite, "colon"))
    void OnStart() override;
    void OnUpdate() override;

    Mode m_mode = Mode::Hour_Min_Sec;
    int m_numberXInterval = 20, m_colonInterval = 20;
    std::string m_prefix, m_atlasName, m_colonSprite;
    Asset<SpriteAtlas> m_atlas;
    std::vector<Ref<Image>> m_numbers;
    int m_sec = 0, m_lastSec = -1;
};

} // namespace fernhill
