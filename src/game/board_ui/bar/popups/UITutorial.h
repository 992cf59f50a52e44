/*
 * Declares a help window made of six panels, of which a showing turns on one at most. The type and
 * the item are read when the window is about to show, so set them before that. Both stay until
 * they are set again.
 */
#pragma once

#include "game/board/items/UserMergeData.h"
#include "game/board_ui/bar/popups/NotePopUp.h"
#include "game/core/items/MergeData.h"

namespace fernhill {

// Explains a special item, a resource item or gifts in general.
class UITutorial final : public NotePopUp {
public:
    enum Type : int { ItemInformation, TreasureInformation };

    UITutorial() : NotePopUp("UITutorial", {"UnderBtn", "CloseBtn"}) {}

    // Any value other than TreasureInformation is treated like ItemInformation. With
    // TreasureInformation the item is ignored.
    void SetType(int type) { m_type = type; }
    // Keeps a copy, so the window doesn't depend on the caller's item staying alive.
    void SetItem(const UserMergeData::MergeItem& item) { m_item = item; }

private:
    void OnPreShow() override;
    void ShowSpecial(MergeData::SpecialGameItem kind);

    Child<Node> addBoard{this, "AddBoard"}, scissorBoard{this, "ScissorBoard"}, resBoard{this, "ResBoard"};
    Child<Node> treasureBoard{this, "TreasureBoard"}, infiniteBoard{this, "InfiniteEnergy"};
    Child<Node> copyCamBoard{this, "CopyCamera"};
    Child<Image> addItemImg{addBoard, "AddItemImg"}, addCountImg{addBoard, "AddCountImg"},
        m_resImage{resBoard, "Picture"};
    Child<Label> addText{addBoard, "Text"}, m_resText{resBoard, "ResText"};
    Child<Label> m_copyCamText{copyCamBoard, "CopyCameraText"};
    Child<Label> m_infiniteText{infiniteBoard, "InfiniteText"}, m_infiniteTime{infiniteBoard, "InfiniteTimeText"};

    int m_type = ItemInformation;
    UserMergeData::MergeItem m_item;
};

} // namespace fernhill
