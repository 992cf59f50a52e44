#pragma once

#include "engine/canvas/Scrolling.h"
#include "game/core/app/hubs/DevelopHub.h"
#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The scrolling list of a developer panel: builds a card for each row of DevelopHub and runs its command.
class DevRowList final : public Object {
public:
    using Section = DevelopHub::Section;
    using BindClick = std::function<void(Ref<Button>, Callback<>)>; // with the window's click guard

    // The list's parts, named by the window that holds it.
    struct Parts {
        explicit Parts(NamesChildren* window) : list(window, "List") {}
        Child<ScrollView> list;
        Child<Node> heading{list, "Heading"}, card{list, "Card"};
        Child<TextField> field{list, "Field"};
        Child<Dropdown> dropdown{list, "Dropdown"};
        Child<Toggle> toggle{list, "Toggle"};
        Child<Button> button{list, "Button"};
    };

    DevRowList(UIWindow& window, const Parts& parts, std::initializer_list<Section> sections, BindClick bindClick);

    void Refresh(); // every control from the game's state, without running a command

    static void Tell(const std::string& text); // a tip

private:
    struct Card {
        const DevRow* row;
        Ref<Node> node, controls;
        Ref<Label> readout;
        std::vector<Ref<TextField>> fields;
        Ref<Dropdown> dropdown;
        Ref<Toggle> toggle;
        bool hasEntries = false;

        int Choice() const { return hasEntries ? dropdown->Selected() : -1; }
    };

    void AddSection(Section section);
    void AddCard(const DevRow& row);
    void AddList(Card& card);
    void AddField(Card& card, const DevRow::Field& field);
    void BindCommand(Card& card);
    static void FitWords(const Card& card);

    static void FillList(Card& card);
    static void FillFields(const Card& card);
    void ShowStates();

    void Run(const Card& card);

    UIWindow& m_window;
    const Parts& m_parts;
    BindClick m_bindClick;
    std::deque<Card> m_cards; // never moved: their controls call back with them
};

} // namespace fernhill
