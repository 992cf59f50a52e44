#include "game/story/actions/FsmUI.h"

#include "bundles/GameBundleManager.h"
#include "engine/scene/Animator.h"
#include "framework/platform/GameAudioManager.h"
#include "game/core/text/Localization.h"
#include "game/story/actions/Actions.h"
#include "game/story/runtime/ScriptAction.h"
#include "ui/windows/UIManager.h"

namespace fernhill {

void FsmUI::OnStart()
{
    Node& node = GetNode();
    node.SetParent(UIManager::Instance->GetUGUIParent(), Keep::Local);
    node.SetScale(1);
    node.SetPosition({});
    node.SetAsLastSibling();
    s_screens.emplace_back(this);
    Init();
}

void FsmUI::OnDestroy()
{
    std::erase_if(s_screens, [this](const Ref<FsmUI>& screen) { return !screen || screen.Get() == this; });
}

void FsmUI::DestoryAll()
{
    for (const Ref<FsmUI>& screen : std::exchange(s_screens, {})) {
        if (screen)
            screen->GetNode().Destroy();
    }
}

void FsmUI::Hide()
{
    GetNode().Get<Animator>()->SetTrigger("hide");
}

void ScreenDark::Init()
{
    constexpr float LineX = -180, LineGap = 140;
    SetActive(GetNode().FindDeep("Body"), false);
    labelContent->SetText(Localization::Get(content));
    const float reach = labelContent->HeightFor(labelContent->Size().x) / 2 + LineGap;
    leftLine->Rect()->SetAnchoredPosition({LineX, reach});
    rightLine->Rect()->SetAnchoredPosition({LineX, -reach});
}

namespace {

// Shows a story screen for some time, lets it fade and finishes; a tap may end it at once. The screen never outlives
// the action.
class ShowScreen final : public ScriptAction {
    std::string screen;                         // a template with an FsmUI
    OrderedMap<std::string, std::string> texts; // keys, by the name of their label
    std::string sound;
    float time = 2;
    bool tapEnds = false;
    DESCRIBED(ShowScreen, void, screen, texts, sound, time, tapEnds)

    void OnEnter() override
    {
        constexpr float FadeTime = 0.4f;
        m_screen = GameBundleManager::GetPrefab(screen)->Copy(UIManager::Instance->GetUGUIParent());
        for (const auto& [label, key] : texts)
            FindComponent<Label>(m_screen, label)->SetText(Localization::Get(key));
        if (!sound.empty())
            GameAudioManager::PlaySound(sound);
        Tween::Wait(*this, time).OnComplete({*this, [this] { m_screen->Get<FsmUI>()->Hide(); }});
        Tween::Wait(*this, time + FadeTime).OnComplete(Finisher());
        if (tapEnds)
            m_tap = TouchRouter::Of(World::Current())->GetInput().OnFingerDown.Subscribe({*this, [this](const Finger&) {
                                                                                              Finish();
                                                                                          }});
    }

    void OnExit() override
    {
        if (m_screen)
            m_screen->Destroy();
    }

    Ref<Node> m_screen;
    Subscription m_tap;
};

} // namespace

void RegisterStoryScreens()
{
    RegisterComponent<NewChapter>("NewChapter");
    RegisterComponent<ScreenDark>("ScreenDark");
    RegisterAction<ShowScreen>("ShowScreen");
}

} // namespace fernhill
