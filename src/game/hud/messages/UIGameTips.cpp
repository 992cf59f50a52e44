/*
 * Shows one short tip at a time, either a text or the booster's board, and closes it when its
 * seconds run out. Both kinds end in ShowFor, which sets the time left and shows the window;
 * OnUpdate counts down. A text for the map waits in m_content until PopOnMap.
 */
#include "game/hud/messages/UIGameTips.h"

#include "framework/data/LocalizationManager.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"

namespace fernhill {

void UIGameTips::OnCreate()
{
    // Must be saved before the first text tip, which resizes this same label.
    m_largestText = textTips->Size();
}

void UIGameTips::ShowLocalizationTips(std::string_view key, float seconds)
{
    ShowTextTips(LocalizationManager::GetLocalizationStr(key), seconds);
}

void UIGameTips::ShowTextTips(std::string_view text, float seconds)
{
    SetActive(normalBoard, true);
    SetActive(boosterBoard, false);
    textTips->SetText(text);
    // With a layout width of 600, a text of 312.4 gets 313 and one of 900 stays at 600.
    const float width = std::min(std::ceil(textTips->NaturalSize().x), m_largestText.x);
    textTips->Rect().SetSizeDelta({width, m_largestText.y});
    ShowFor(seconds);
}

void UIGameTips::ShowBoosterTips(bool on)
{
    SetActive(normalBoard, false);
    SetActive(boosterBoard, true);
    SetActive(boosterOn, on);
    SetActive(boosterOff, !on);
    boosterTip->SetText(LocalizationManager::GetLocalizationStr(on ? "EnergyBoostOn" : "EnergyBoostOff"));
    ShowFor(1);
}

void UIGameTips::SetMapPopTips(std::string text, float seconds)
{
    m_content = std::move(text);
    m_mapDuration = seconds;
}

void UIGameTips::PopOnMap()
{
    // Taking the text empties it, so a second call shows nothing.
    if (!m_content.empty())
        ShowTextTips(std::exchange(m_content, {}), m_mapDuration);
}

void UIGameTips::ShowFor(float seconds)
{
    GameAudioManager::PlaySound("sound_window_show");
    m_duration = seconds;
    showing = true;
    UIWindowManager::Instance->Show(Ref(this));
    transform->SetAsLastSibling(); // also above what has opened since the last tip
    ForceRebuildLayout(normalBoard);
}

void UIGameTips::OnUpdate()
{
    // Keeps CloseThis from being called again after the tip has ended.
    if (!showing)
        return;
    if (m_duration > 0) {
        m_duration -= Frame::Current().Time().Delta();
        return;
    }
    showing = false;
    CloseThis();
}

} // namespace fernhill
