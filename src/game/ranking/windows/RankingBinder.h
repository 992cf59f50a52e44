#pragma once

#include "game/ranking/race/LocalRankingUI.h"

namespace fernhill {

class RaceWindow;

// Base of the binders: opens the windows that the race's variant names, each with this binder, and shows them in the
// skin of the race.
class RankingBinder : public LocalRankingUI {
public:
    RankingBinder(LocalRankingManager& manager, std::string skinId);

    void Clear() override; // call it when overriding it
    void ClickHUD() override { ShowUI(); }
    void ShowUI() override;
    void DoAutoPopUI() override;
    void ShowUIHelp() override;
    void HideHelp();

    // Credits the prize of the player's place, if it has one, moves the race on and shows the prize.
    void DoGetRewatrd();

    void ChangeSkinImage(Ref<Node> root) const; // all images with a ChangeSkinMono

protected:
    static Ref<RaceWindow> Window(std::string_view name); // null when it doesn't exist
    static Ref<RaceWindow> Create(std::string_view name); // unless it exists
    void Pop(Ref<RaceWindow> window);
    void Queue(const std::string& window, int order, std::function<void()> show, std::function<bool()> isDue = {});
};

// A1 and A2: nothing is announced, the main window opens with the race and at each target. `onFinish` never runs, so
// the race needs no word.
class SoloBinder : public RankingBinder {
public:
    using RankingBinder::RankingBinder;

    void DoStartPopUp(Callback<> onFinish) override;
    void ShowUILevelUp(Callback<>) override;
    void ShowUIRobotWin(Callback<>) override {}
};

class RankingNotice;

// B1 to B3: a notice announces the start of a race, and each level that was won or lost.
class NoticeBinder : public RankingBinder {
public:
    using RankingBinder::RankingBinder;
    enum class ENoticeType { Start, LevelUp, Failed };
    friend ENUM_NAMES(ENoticeType, Start, LevelUp, Failed)

    void ShowUI() override;
    void DoStartPopUp(Callback<> onFinish) override;
    void ShowUILevelUp(Callback<> onFinish) override { ShowNotice(ENoticeType::LevelUp, onFinish); }
    void ShowUIRobotWin(Callback<> onFinish) override { ShowNotice(ENoticeType::Failed, onFinish); }

protected:
    Ref<RankingNotice> NoticeWindow() const;
    // When the notice hides, in whatever way, the race goes on.
    virtual void ShowNotice(ENoticeType type, Callback<> onFinish);
};

} // namespace fernhill
