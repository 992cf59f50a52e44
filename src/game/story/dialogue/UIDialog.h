#pragma once

#include "engine/scene/ClipPlayer.h"
#include "framework/time/FlowManager.h"
#include "game/core/attention/PerformanceManager.h"
#include "game/core/tables/DialogConfigData.h"
#include "game/hud/dialogue/UIDialogItem.h"
#include "ui/windows/UIWindow.h"

namespace fernhill {

// A dialogue window for lines that come from a table instead of a story script. It also shows an opening of three
// pictures, and a finishing picture with captions. It waits for its turn among the map's performances.
class UIDialog final : public UIWindow {
public:
    enum class DialogType : uint8_t { Dialog, Story };

    // --- Nobody uses these yet: for scenes that tables describe, with an opening and a last picture.
    // The group's data at `index`; with `showAll`, all data up to it.
    void ShowDialog(const DialogConfigData::DialogGroup& dialogGroup, int index, WindowMode mode, bool showAll);
    void ShowBeginStory(const DialogConfigData::DialogBeginData& beginData);
    UIDialog& SetOnComplete(Callback<> action);                                 // runs once, when it has closed
    void ShowFinishImage(const DialogConfigData::DialogFinishData& finishData); // inside the open window

private:
    std::string GetUIName() const override { return "UIDialog"; }
    void OnCreate() override;
    void OnPreShow() override;
    void OnShowOver() override;
    void OnHideOver() override;
    void OnUpdate() override { m_flowManager.Update(); }
    void OnBackKey() override { GoToNext(); }

    void Queue(DialogType type, WindowMode mode);
    void Open();
    void Close();
    void Complete();
    void ResetView();
    void GoToNext();
    void ShowBeginPictures();
    void OnClickBegin();
    void ShowFinishPicture(Completion next);
    void ShowFinishText(const std::string& key, Completion next);
    void AllowContinue(Completion onContinue);

    Child<Button> m_buttonMask{this, "ButtonMask"};
    UIDialogItem m_line{this};
    Child<ClipPlayer> m_finishImageRoot{this, "FinishImageRoot"}, m_textFinishRoot{this, "TextFinishRoot"};
    Child<Image> m_finishImage{this, "FinishImage"};
    Child<Node> m_effectRoot{this, "EffectRoot"}, m_textFinishBg{this, "TextFinishBg"};
    Child<Label> m_textFinish{this, "TextFinish"};
    Child<Button> m_buttonContinue{this, "ButtonContinue"}, m_buttonBegin{this, "ButtonBegin"};
    Child<Node> m_textButtonContinue{this, "TextButtonContinue"}, m_textButtonBegin{this, "TextButtonBegin"};
    Child<ClipPlayer> m_beginRoot{this, "BeginRoot"};
    Children<Image> m_images{this, "Image", 1, 3};

    DialogType m_type = DialogType::Dialog;
    WindowMode m_openMode = WindowMode::Pop;
    std::vector<DialogConfigData::DialogItem> m_items;
    size_t m_dialogIndex = 0; // the next line
    DialogConfigData::DialogBeginData m_beginData;
    std::vector<Callback<>> m_onComplete;
    Ref<PerformanceManager::PerformanceItem> m_performance;
    Lock m_eventLock;

    FlowManager m_flowManager{"UIDialog"};
    Completion m_onContinue; // while the finishing sequence waits for a tap
    bool m_needShowHud = false, m_needShowRes = false;
};

} // namespace fernhill
