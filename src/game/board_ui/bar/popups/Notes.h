#pragma once

#include "game/board_ui/bar/popups/NotePopUp.h"
#include "game/core/items/MergeData.h"

// Windows that only explain or announce something.
namespace fernhill {

// Presents the pinata.
class UIPinataInfo final : public NotePopUp {
public:
    UIPinataInfo() : NotePopUp("UIPinataInfo", {"UIPinataInfo_Mask"}) {}

    void ShowFTUEMode() { ShowTip(); }
    void ShowTip();
};

class UIPinataHelp final : public TapToContinuePopUp {
public:
    UIPinataHelp() : TapToContinuePopUp("UIPinataHelp") {}
};

class UIPinataEventOver final : public NotePopUp {
public:
    UIPinataEventOver() : NotePopUp("UIPinataEventOver", {"CloseBtn", "GetBtn"}) {}
};

class UIMagicHatInfo final : public TapToContinuePopUp {
public:
    UIMagicHatInfo() : TapToContinuePopUp("UIMagicHatInfo") {}
};

class UIUniversalCardTip final : public NotePopUp {
public:
    UIUniversalCardTip() : NotePopUp("UIUniversalCardTip", {"m_buttonMask", "m_buttonClose"}) {}
};

// Announces the container store. The tutorial shows and hides it; it is no pop-up.
class UIUnlockContainerStore final : public SparklingPopUp {
public:
    UIUnlockContainerStore() : SparklingPopUp("UIUnlockContainerStore", {}) {}

private:
    void OnBackKey() override { UIWindow::OnBackKey(); }
};

// Presents a producer of the highest level, and leads on to UINewChain.
class UIMaxContainer final : public SparklingPopUp {
public:
    UIMaxContainer() : SparklingPopUp("UIMaxContainer", {"UpBtn"}) {}

    // --- Nobody uses this yet: for the moment in which a producer reaches its highest level.
    void SetData(int groupId, int mergeLevel);

private:
    void OnPreShow() override;
    void OnBackKey() override;

    Child<Image> m_itemIcon{this, "ItemIcon"};
    int m_groupId = -1, m_mergeLevel = 0;
};

// Shows which material a translator needs.
class UITranslatorHelp final : public NotePopUp {
public:
    UITranslatorHelp() : NotePopUp("UITranslatorHelp", {"m_buttonMask", "m_buttonClose", "m_buttonOK"}) {}

    Ref<UITranslatorHelp> SetData(int groupId, int level, const MergeData::TranslatorItem& translatorConfig);

private:
    Child<Image> m_imageIcon{this, "m_imageIcon"}, m_imageTranslator{this, "m_imageTranslator"};
    Child<Image> m_imageMaterialIcon{this, "m_imageMaterialIcon"}, m_imageMaterial{this, "m_imageMaterial"};
};

} // namespace fernhill
