#pragma once

#include "engine/canvas/Scrolling.h"
#include "ui/windows/UIBase.h"

namespace fernhill {

// The chains of the book's tab, one card each. Cards are as high as their chains are long, and only those in view
// exist.
class ManualList final : public Object {
public:
    explicit ManualList(Ref<ScrollView> scroll); // the first child of its content is the pattern of the cards
    ~ManualList() override;

    void Show(std::vector<int> groups); // starts at the first chain with a waiting reward

private:
    class ManualItem;

    float HeightOf(int groupId) const;
    void ShowCardsInView();
    ManualItem& FreeCard();

    Ref<ScrollView> m_scroll;
    Ref<Node> m_pattern;
    std::vector<int> m_currentGroups;
    std::vector<float> m_tops; // of each card, and the end of the last
    std::vector<std::unique_ptr<ManualItem>> m_cards;
};

} // namespace fernhill
