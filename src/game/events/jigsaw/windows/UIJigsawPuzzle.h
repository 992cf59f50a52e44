#pragma once

#include "engine/canvas/Scrolling.h"
#include "engine/device/Input.h"
#include "game/events/jigsaw/board/JigsawPicture.h"
#include "game/events/jigsaw/rules/JigsawPuzzleManager.h"
#include "game/hud/rewards/UIRewardItemModule.h"
#include "ui/windows/UIBase.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The jigsaws: the current picture with its tray, and the gallery of all pictures. The manager has the rules; this
// window turns touches into moves and shows what they did.
class UIJigsawPuzzle final : public UIWindow {
public:
    static Ref<UIJigsawPuzzle> Shown(); // none while it is closed

    void Refresh(); // progress, buttons and hints
    void RefreshHelp();
    void ReloadPuzzle(); // goes to the current puzzle
    void Celebrate();    // the last piece is placed

private:
    using Place = JigsawPuzzleManager::Place;
    using Moves = std::vector<JigsawPuzzleManager::Move>;
    enum class PageType : uint8_t { None, Puzzle, Atlas, PetAtlas };

    // A slot of the tray.
    struct UIBlockGrid : UIBase {
        using UIBase::UIBase;
        Child<Node> ground{this, "Grid"};
        Child<JigsawPiece> piece{this, "m_imageIcon"};
    };

    // A picture of the gallery.
    struct UIPuzzleCell : UIBase {
        UIPuzzleCell(Ref<Node> root, JigsawCuts& cuts) : UIBase(root), picture(this, "m_panelCell", cuts) {}
        void Refresh(const JigsawPuzzleManager::PuzzleConfig& config);

        JigsawPicture picture;
        Child<Label> m_textName{this, "m_textName"};
        Child<Node> m_imageLocked{this, "m_imageLocked"};
        Child<Image> m_imageShape{this, "m_imageShape"};
        Child<Button> m_button{this, "m_imageFrame"};
    };

    // The piece under the finger. It stays at its place in the rules until it is dropped.
    struct SelectBlock {
        Place from;
        int blockId = -1;
        Ref<JigsawPiece> view; // once it moves
    };

    std::string GetUIName() const override { return "UIJigsawPuzzle"; }
    std::string GetPrefabRenderNodePath() const override { return "UI/Normal"; }
    bool TakesBackKey() const override;
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnPreHide() override;
    void OnBackKey() override;

    // --- Pages
    void SwitchPage(PageType type);
    void ShowRewardTip();
    void HideRewardTip() { m_panelBoxTip->SetActive(false); }

    // --- Drawing, dragging and hints: UIJigsawPuzzle_Play.cpp
    void OnClickCreate(int count);
    void PlayGetPuzzle(int blockId);
    void OnClickTip();
    void OnTouchBegin(const Finger& finger);
    void OnTouchMove(const Finger& finger);
    void OnTouchEnd(const Finger& finger);
    float PixelsPerUnit() const;
    Place PlaceOf(const Ref<Node>& touched) const;
    Place TargetAt(Vec2 screen) const;
    void PickUp();
    void ResetSelectBlock();
    void RefreshGridTip(int gridId);
    void ShowMoves(const Moves& moves, bool isByHand);
    void PlayBlockMove(int gridId, Vec3 from);
    void PlayGridMoveEnd(int gridId);
    void PlayBlockReturn(int slot, int blockId, Vec3 from);
    void RefreshBlockListView();
    void RefreshSlot(int index);

    // --- The gallery: UIJigsawPuzzle_Atlas.cpp
    void RefreshAtlas();
    void OnScrollPuzzleCell(Node& row, int index);
    void OnClickAtlasPuzzle(UIPuzzleCell& cell);
    void ShowStoryView(UIPuzzleCell& cell);
    void HideStoryView();
    void OnClickStory();
    void PutStoryBack();

    JigsawCuts m_blockInfoMap;
    Child<Label> m_textTitle{this, "m_textTitle"}, m_textPuzzleName{this, "m_textPuzzleName"};
    Child<Button> m_buttonClose{this, "m_buttonClose"}, m_buttonHelp{this, "m_buttonHelp"};

    Child<Button> m_buttonPuzzle{this, "m_buttonPuzzle"}, m_buttonAtlas{this, "m_buttonAtlas"};
    Child<Button> m_buttonPetAtlas{this, "m_buttonPetAtlas"};
    Child<Node> m_tabPuzzle{this, "m_tabPuzzle"}, m_tabAtlas{this, "m_tabAtlas"}, m_tabPetAtlas{this, "m_tabPetAtlas"};

    JigsawPicture m_board{this, "m_panelPuzzle", m_blockInfoMap};
    Child<Node> m_imageGridTip{this, "m_imageGridTip"}, m_panelBlocks{this, "m_panelBlocks"};
    Children<Node> m_slots{this, "BlockGrid_", 0, JigsawPuzzleArchive::PuzzleArchive::TraySize};
    Child<Button> m_buttonTip{this, "m_buttonTip"};
    Child<Node> m_panelHelp{this, "m_panelHelp"};
    Child<Label> m_textHelp{this, "m_textHelp"};
    Child<Button> m_buttonCreate{this, "m_buttonCreate"}, m_buttonCreate_1{this, "m_buttonCreate_1"};
    Child<Image> m_imageProgress{this, "m_imageProgress"};
    Child<Label> m_textProgress{this, "m_textProgress"};
    Child<Button> m_buttonReward{this, "m_buttonReward"};
    Child<Node> m_imageRewardOpen{this, "m_imageRewardOpen"}, m_panelBoxTip{this, "m_panelBoxTip"};
    Children<UIRewardItemModule> m_rewardItems{this, "Item_", 1, 5};

    Child<Node> m_panelAtlas{this, "m_panelAtlas"}, m_textEmpty{m_panelAtlas, "TextEmpty"};
    Child<RecyclingList> m_puzzleListView{this, "m_puzzleListView"};
    Child<Button> m_buttonMask{this, "m_buttonMask"}, m_buttonStory{this, "m_buttonStory"};
    Child<Node> m_transCenter{this, "m_transCenter"}, m_panelCell{m_buttonMask, "m_panelCell"};
    Child<Image> m_storyImage{m_panelCell, "m_imageSource"};
    Child<Label> m_storyName{m_panelCell, "m_textName"};

    PageType m_pageType = PageType::None;
    std::vector<std::unique_ptr<UIBlockGrid>> m_blockGrids;
    std::vector<Subscription> m_touches; // while it is shown

    std::optional<SelectBlock> m_selectBlock;
    Vec2 m_touchMovePos;
    bool m_checkMove = false; // the finger has left its dead zone

    std::vector<const JigsawPuzzleManager::PuzzleConfig*> m_currentAtlas;
    std::map<const Node*, std::unique_ptr<UIPuzzleCell>> m_puzzleCells;
    UIPuzzleCell* m_selectPuzzle = nullptr; // its picture shows large
    bool m_isPlayingStory = false;          // the picture grows or shrinks
};

} // namespace fernhill
