#pragma once

#include "game/tutorial/overlay/FtueFingers.h"
#include "game/tutorial/overlay/LitControls.h"
#include "game/tutorial/overlay/LitTiles.h"
#include "tutorial/FtueSettingData.h"
#include "ui/effects/Typewriter.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// The tutorial's overlay: dims the screen, leaves some tiles or controls lit, shows a hand and Marlo's line. The steps
// tell it what to do. Hiding it undoes all of that.
class UIFtue final : public UIWindow, public IFtueView {
public:
    enum class DialogAnchor { Center, Top, TopLeft, TopRight, Bottom, BottomLeft, BottomRight, Left, Right };
    friend ENUM_NAMES(DialogAnchor, Center, Top, TopLeft, TopRight, Bottom, BottomLeft, BottomRight, Left, Right)

    // --- Masks. Tiles can be seen and touched only with the board-area mask, which leaves the board to its own mask.
    void ShowFtueMask();
    void ShowFtueMask(Vec2 size, Vec2 offset); // only their y counts
    void RefreshAreaMask();                    // a moment later; from then on it follows the board and the screen
    void HideFtueMask();                       // also resets all that is lit

    // --- Lighting. Each call resets its own kind first.
    void RefreshHighLightGameItems(const std::vector<Position>& posList, bool resetOther);
    void RefreshHighLightGameItems(const std::vector<int>& idList, bool resetOther);
    void RefreshHighLightUIItem(const std::vector<std::string>& pathList, bool resetOther);
    Position RefreshHighLightBagFtueObject(); // an item, the bag and a hand between them; returns the item's cell

    // --- Hands
    void PlayDragFinger(Position from, Position to);
    void PlayClickFinger(Position from, bool doubleClick);
    void PlayClickFinger(int id, bool doubleClick); // on the first tile of this item, if there is one
    void PlayClickFinger(Ref<Node> fromTrans, Vec2 offset, bool doubleClick);
    void HideFinger() { m_fingers.Hide(); }
    const FtueFingers& Fingers() const { return m_fingers; }

    // --- Marlo. What follows a line break in the text is stressed.
    void ShowDialog(const std::string& localizationKey, DialogAnchor anchorType, Vec2 offset);
    void HideDialog();

    // --- As a view of the tutorial engine
    std::string ViewName() const override { return GetUIName(); }
    void CreateView() override;
    void ShowView() override;
    void HideView() override; // also undoes what was set up while it was hidden
    const IFtueViewSetting* GetViewData() const override { return nullptr; }
    void SetViewData(const IFtueViewSetting*) override {}
    void Execute(Callback<> goOn) override { goOn(); }

private:
    // A child that comes and goes with an animation. The last request wins.
    struct Animated {
        UIFtue& window;
        Child<UIAgileObject> agile;
        const char *show, *hide;
        bool isWanted = false;

        void Set(bool wanted);
    };

    // A part of a window that Marlo's line could hide.
    struct Covered {
        float Cost(const Box& by) const;

        Box box;
        bool isGround; // other parts lie on it
    };

    std::string GetUIName() const override { return "UIFtue"; }
    bool IsHud() const override { return true; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnPreHide() override { Clear(); }
    void OnUpdate() override;
    void OnDestroy() override;

    void Clear();
    void ResetHighLights();
    void FitAreaMask();
    void OpenVeil(float from, float to, bool isColumn);
    void OnResize();
    void HangUpDialog();
    void PlaceDialogWide();
    Vec3 SpotBesideBoard() const;
    Vec3 SpotOverWindows(const std::vector<Covered>& windows) const;
    std::vector<Covered> PartsOfWindows() const;
    static Box PlaceAt(Vec3 spot);
    bool IsLit(const Box& place) const; // in part
    void HideAreaMask();

    Animated ui_maskArea{*this, {this, "Mask1"}, "Dialog_MaskShow", "Dialog_MaskHide"};
    Animated ui_maskAll{*this, {this, "Mask2"}, "Dialog_MaskShow", "Dialog_MaskHide"};
    Animated ftueDialog{*this, {this, "FtueDialog"}, "ShowFTUE", "HideFTUE"};
    Child<Node> m_maskY{this, "Mask_Y"}, m_blocker{this, "Blocker"}, m_center{this, "Center"};
    Child<Node> m_lightPanel{this, "LightPanel"}, m_halo{this, "Halo"};
    Child<Label> content{this, "Content"};
    Child<Typewriter> m_typewriter{this, "Content"};

    FtueFingers m_fingers{this};
    LitTiles m_tiles;
    LitControls m_controls;
    Ref<const MergeBoard> m_maskedBoard;
    Ref<Node> m_anchor; // of Marlo's line on an upright screen
    Vec2 m_anchorOffset;
    std::optional<Vec3> m_spot;                       // on a landscape one: the box's middle and scale
    std::optional<double> m_areaMaskTime, m_textTime; // game time from which they are shown
    Subscription m_windowChanges;
};

} // namespace fernhill
