/*
 * Declares the help window and the entry that ties a copied card to its topic and controls.
 * m_topic carries the choice from SetTopic to OnPreShow, and ShowTopic updates it, so the window
 * reopens on the last topic unless another is set.
 */
#pragma once

#include "game/hud/support/HelpAnswers.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// Questions in three topics; a tap on one unfolds its answer.
class UIHelpCenter final : public UIWindow {
public:
    // Just stores the topic; a window that is already open doesn't change until it is shown again.
    void SetTopic(HelpAnswers::Topic topic) { m_topic = topic; } // for the next time it opens

private:
    // Its controls are bound with a pointer to the entry itself, so an entry has to stay where it
    // was built.
    struct Entry : NamesChildren {
        Entry(Node& card, HelpAnswers::Topic topic) : NamesChildren(card), card(card), topic(topic) {}

        Ref<Node> card;
        HelpAnswers::Topic topic;
        Child<Button> head{this, "Head"};
        Child<Image> icon{this, "Icon"}, arrow{this, "Arrow"};
        Child<Label> question{this, "Question"}, answer{this, "Answer"};
        Child<Node> body{this, "Body"};
    };

    std::string GetUIName() const override { return "UIHelpCenter"; }
    void OnCreate() override;
    void OnPreShow() override { ShowTopic(m_topic); }
    void OnBackKey() override { CloseThis(); }

    void AddEntry(const HelpAnswers::Row& row);
    void ShowTopic(HelpAnswers::Topic topic);
    void Unfold(const Entry* chosen); // and folds all others
    void OnQuestion(const Entry& entry);
    static void CopyDetails();

    Child<Button> m_buttonClose{this, "ButtonClose"}, m_buttonMask{this, "m_buttonMask"};
    Child<Button> m_buttonCopy{this, "ButtonCopy"};
    // Needs as many tabs as Topic has values, as the index is turned into a topic without a check.
    Children<Toggle> m_tabs{this, "Tab", 0, 3}; // by topic
    Child<ScrollView> m_list{this, "List"};
    Child<Node> m_pattern{this, "Entry"};

    // A deque, because click handlers hold references to the entries while more are added.
    std::deque<Entry> m_entries;
    HelpAnswers::Topic m_topic = HelpAnswers::Topic::Playing;
};

} // namespace fernhill
