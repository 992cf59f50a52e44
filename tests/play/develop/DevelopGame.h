/*
 * Presses develop controls by name. Press finds the control's row in DevelopHub, brings up the
 * panel that holds its section, fills the row's fields and taps. Part, ScrollTo and Tap all look
 * in the current pop window, so a panel has to be open before they are called. Develop mode is a
 * global switch: it goes on once the map is idle and off again in the destructor.
 */
#pragma once

#include "framework/app/AppLoader.h"
#include "game/core/app/hubs/DevelopHub.h"
#include "support/MissionPlayer.h"

namespace fernhill::tests {

// A game in develop mode on the map, and a developer's fingers on its panels.
class DevelopGame {
public:
    using Texts = std::vector<std::string>;

    explicit DevelopGame(Game::Pictures pictures = Game::NoPictures) : game(pictures)
    {
        game.RunToMap();
        player.WaitUntilIdle();
        GameApp::SetDevelopMode(true);
    }
    ~DevelopGame() { GameApp::SetDevelopMode(false); }

    void PressTab()
    {
        game.PressKey(Key::Tab);
        game.Run(0.6);
    }

    // Opens the row's panel, types into its fields and taps its control.
    void Press(const std::string& control, const Texts& texts = {})
    {
        const auto [section, row] = Find(control);
        const std::string panel = PanelOf(section);
        // Either the wanted panel or UIDevelop will do as a start, because UITest is reached from
        // UIDevelop through ButtonMapTest.
        if (MissionPlayer::OpenWindow() != panel && MissionPlayer::OpenWindow() != "UIDevelop")
            PressTab();
        if (panel == "UITest" && MissionPlayer::OpenWindow() != panel)
            Tap("ButtonMapTest");
        // Fewer texts than fields leave the rest untouched; more make at() throw.
        for (size_t i = 0; i < texts.size(); ++i)
            Part(row->fields.at(i).name)->Get<TextField>()->SetText(texts[i]);
        Tap(control);
    }

    void Tap(const std::string& part)
    {
        ScrollTo(part);
        game.Click(Windows().CurrentPop()->Name() + "/" + part);
        game.Run(0.7);
    }

    void ScrollTo(const std::string& part)
    {
        FindComponent<ScrollView>(Windows().CurrentPop()->transform)->ScrollTo(*Part(part));
        game.Run(0.05);
    }

    static Ref<Node> Part(const std::string& name) { return Windows().CurrentPop()->transform->FindDeep(name); }

    static std::string PanelOf(DevelopHub::Section section)
    {
        // Depends on the order of the enum: sections declared before Map belong to UIDevelop, Map
        // and those after it to UITest.
        return section < DevelopHub::Section::Map ? "UIDevelop" : "UITest";
    }

    static std::pair<DevelopHub::Section, const DevRow*> Find(const std::string& control)
    {
        for (const auto& [section, rows] : DevelopHub::Instance->rows) {
            if (const auto row = std::ranges::find(rows, control, &DevRow::control); row != rows.end())
                return {section, &*row};
        }
        throw GameError("There is no row " + control);
    }

    static std::string Tip()
    {
        return FindComponent<Label>(UIWindowManager::Instance->TryGetWindow("UIGameTips")->transform, "TextTips")
            ->Text();
    }

    Game game;
    // Declared after game because it is built from it.
    MissionPlayer player{game};
};

} // namespace fernhill::tests
