/*
 * Moves one shared dimming node to just below the topmost open pop-up that needs it, and plays the
 * sounds of opening and closing. Window events and a check in every frame lead to Show or to
 * Leave, which looks for the next window to cover. These only record what is wanted in
 * m_isShowing; Settle compares it with m_isUp and starts a fade when they differ.
 */
#include "game/hud/messages/UIMask.h"

#include "bundles/GameObjectPool.h"
#include "engine/scene/World.h"
#include "framework/states/StateUI.h"
#include "game/core/device/MergeAudioController.h"
#include "ui/animation/UIAgileObject.h"
#include "ui/windows/Cross.h"
#include "ui/windows/TouchTrigger.h"

namespace fernhill {

namespace {

// These don't darken the screen, and play their own sounds.
constexpr std::string_view Messages[] = {"UIFtue", "UIGameTips", "UIWaitting"};

constexpr std::string_view WithOwnGround[] = {
    "UIChangeBuilding",      "UIMoreSkinNew2",          "UIMaterialCarOrder", "UIMaterialCarMap",
    "UIMaterialCarBuyCount", "UIMaterialCarAccelerate", "UIMaterialCarBook",  "UIMaterialCarBook2",
};

bool IsOneOf(std::span<const std::string_view> names, const UIWindow& window)
{
    return std::ranges::find(names, window.Name()) != names.end();
}

bool HasMask(const UIWindow& window)
{
    return window.GetPrefabRenderNodePath().starts_with("UI/PopUp") && !IsOneOf(Messages, window) &&
           !IsOneOf(WithOwnGround, window);
}

void PlayCloseSoundUnlessReplaced()
{
    // Runs from the queue, so a pop-up that has opened in the meantime keeps the closing sound
    // silent.
    if (!Windows().CurrentPop())
        GameAudioManager::PlaySound(MergeAudioController::DefaultCloseSound);
}

std::pair<int, int> Height(const UIWindow& window)
{
    // The parent's place decides first: {2, 0} is higher than {1, 9}.
    return {window.transform->Parent()->SiblingIndex(), window.transform->SiblingIndex()};
}

} // namespace

void UIMask::OnPopUpShowing(UIWindow& window)
{
    if (!IsOneOf(Messages, window))
        GameAudioManager::PlaySound(MergeAudioController::DefaultOpenSound);
    if (HasMask(window))
        Show(window);
}

void UIMask::OnPopUpHiding(UIWindow& window)
{
    // Masked windows get their closing sound from Settle, when the mask really fades; those with
    // their own ground need it queued here.
    if (HasMask(window))
        Leave(&window);
    else if (IsOneOf(WithOwnGround, window))
        Frame::Current().Queue(Completion(&PlayCloseSoundUnlessReplaced));
}

void UIMask::Update()
{
    if (m_isShowing && (!m_above || !m_above->Activite()))
        Leave(m_above.Get());
}

void UIMask::Leave(const UIWindow* window)
{
    const UIWindow* top = nullptr;
    for (const std::unique_ptr<UIWindow>& other : UIWindowManager::Instance->GetUIWindows()) {
        // The window that is leaving may still be active, so it is left out by its address. A null
        // one leaves out nobody.
        const bool isOpen = other.get() != window && other->Activite() && HasMask(*other);
        if (isOpen && (!top || Height(*other) > Height(*top)))
            top = other.get();
    }
    top ? Show(*top) : Hide();
}

void UIMask::Init()
{
    if (m_mask)
        return;
    m_mask = GameObjectPool::Instance->CreatePrefab("UIMask", World::Current().Find("UI/PopUp"));
    if (!m_mask)
        throw GameError("There is no layout \"UIMask\"");
    m_mask->SetActive(false);
    m_mask->GetOrAdd<TouchTrigger>().OnClicked.Add({m_mask, [](const Finger&) { OnClick(); }});
    // A new node starts hidden, whatever the previous one showed; otherwise Settle could take it
    // for visible and skip the fade.
    m_isUp = false;
}

void UIMask::OnClick()
{
    if (const Ref<Button> cross = m_above ? CrossOf(*m_above) : nullptr)
        cross->Click();
}

void UIMask::Show(const UIWindow& window)
{
    Init();
    m_mask->SetParent(window.transform->Parent(), Keep::Local);
    // Going last first takes the mask out of the count. With the mask at 1 and the window at 3,
    // the window drops to 2; the mask then takes 2 and pushes the window back to 3. Setting 3
    // directly would put the mask above it.
    m_mask->SetAsLastSibling();
    m_mask->SetSiblingIndex(window.transform->SiblingIndex());
    m_above = window;
    m_isShowing = true;
    Settle();
}

// When one pop-up makes room for another, the mask only moves.
void UIMask::Hide()
{
    m_isShowing = false;
    // The wait lets a Show in between restore the wish, and Settle then finds nothing to do.
    Frame::Current().Queue(Completion(&UIMask::Settle));
}

void UIMask::Settle()
{
    if (!m_mask || std::exchange(m_isUp, m_isShowing) == m_isShowing)
        return;
    UIAgileObject& agile = *m_mask->Get<UIAgileObject>();
    agile.EnableRepeat();
    // Touches pass through as soon as the fade-out starts, not when it ends.
    m_mask->GetOrAdd<CanvasGroup>().SetBlocksTouches(m_isShowing);
    if (m_isShowing) {
        m_mask->SetActive(true);
        agile.Play("Dialog_MaskShow");
    } else {
        GameAudioManager::PlaySound(MergeAudioController::DefaultCloseSound);
        // Reads the wish at the end of the fade, so a mask wanted again by then stays active.
        agile.OnAllComplete({m_mask, [] { m_mask->SetActive(m_isShowing); }});
        agile.Play("Dialog_MaskHide");
    }
}

} // namespace fernhill
