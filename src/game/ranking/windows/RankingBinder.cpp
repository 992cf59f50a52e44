#include "game/ranking/windows/RankingBinder.h"

#include "bundles/GameBundleManager.h"
#include "framework/states/StateUI.h"
#include "game/ranking/windows/ChangeSkinMono.h"
#include "game/ranking/windows/RankingNotice.h"

namespace fernhill {

namespace {
constexpr int MainOrder = 500, NoticeOrder = 100; // in the queue of pop-ups
}

RankingBinder::RankingBinder(LocalRankingManager& manager, std::string skinId)
    : LocalRankingUI(manager, std::move(skinId))
{
    GameBundleManager::LoadBundleAllSpriteAtlas(manager.Variant().bundle);
}

Ref<RaceWindow> RankingBinder::Window(std::string_view name)
{
    return UIWindowManager::Instance->TryGetWindow(name).As<RaceWindow>();
}

void RankingBinder::Clear()
{
    const RankingVariant& variant = Manager.Variant();
    for (const char* name : {variant.help, variant.notice, variant.window}) {
        if (const Ref<RaceWindow> window = Window(name))
            window->CloseIfOpen();
    }
}

void RankingBinder::Pop(Ref<RaceWindow> window)
{
    window->SetUIManager(*this);
    Windows().Pop(window);
}

void RankingBinder::ShowUIHelp()
{
    const Ref<RaceWindow> window = HelpWindow();
    window->SetUIManager(*this);
    Windows().Show(window);
}

void RankingBinder::HideHelp()
{
    if (const Ref<RaceWindow> help = Window(Manager.Variant().help))
        help->CloseIfOpen();
}

// Whatever waits in the queue goes with this binder or with its race.
void RankingBinder::Queue(const std::string& window, int order, std::function<void()> show)
{
    MapPopManager::Instance->CheckPopWindow(); // drops the entry of an earlier race's binder
    MapPopManager::Instance->Add(window)
        .SetPlace(MapPopManager::PopPlace::AnyWhere)
        .SetPriority(MapPopManager::PopPriority::High)
        .SetOrder(order)
        .SetCondition([race = Ref(Manager)] { return race && race->IsActive(); })
        .SetPop({this, std::move(show)});
}

void RankingBinder::DoAutoPopUI()
{
    Queue(Manager.Variant().window, MainOrder, [this] { ShowUI(); });
}

void RankingBinder::ChangeSkinImage(Ref<Node> root) const
{
    for (const Ref<ChangeSkinMono>& mark : root->GetAllInChildren<ChangeSkinMono>(Inactive::Include)) {
        if (const Ref<Image> image = mark->GetNode().Get<Image>())
            ChangeSkinMono::SetSkinSprite(*image, GetSkinImage(mark->ImageName()));
    }
}

void SoloBinder::DoStartPopUp(Callback<>)
{
    DoAutoPopUI();
    Manager.CurrentData.hasPopUpStart = true;
    Manager.Save();
}

void NoticeBinder::DoStartPopUp(Callback<> onFinish)
{
    Queue(Manager.Variant().notice, NoticeOrder, [this, onFinish] { ShowNotice(ENoticeType::Start, onFinish); });
}

void NoticeBinder::ShowNotice(ENoticeType type, Callback<> onFinish)
{
    const Ref<RankingNotice> notice = NoticeWindow();
    notice->SetType(int(type));
    notice->SetStateCallBack(UIWindow::UIWindowState::Hide, std::move(onFinish));
    Pop(notice);
}

} // namespace fernhill
