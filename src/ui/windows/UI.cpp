/*
 * Connects the map's windows to the balloon, to their list items and atlases, and to the one
 * reward tip they share. Showing a window raises OnBalloonCanvas with false; hiding it raises true
 * and closes the tip. The tip's node and touch subscription are static, so a tip opened by one
 * window is closed by whichever window hides next. List items and atlas names belong to the single
 * window, whose destructor gives the atlases back.
 */
#include "ui/windows/UI.h"

#include "bundles/UIAtlasRef.h"
#include "engine/scene/ClipPlayer.h"
#include "framework/helpers/AppExtensions.h"
#include "ui/windows/UIEffect.h"

namespace fernhill {

UI::~UI()
{
    // One Unload for each Load: LoadUIAtlas adds the name at every call, so an atlas loaded twice
    // is listed and released twice.
    for (const std::string& name : m_loadedUIAtlas) {
        if (UIAtlasRefCountManager::Instance)
            UIAtlasRefCountManager::Instance->Unload(name);
    }
}

void UI::OnPreShow()
{
    UIWindow::OnPreShow();
    OnBalloonCanvas(false);
}

void UI::OnPreHide()
{
    OnBalloonCanvas(true);
    OnClickCloseRewardTip();
}

void UI::Update()
{
    UIWindow::Update();
    if (!Activite())
        return;
    // Walks a copy, so an item may add or delete items during its update without invalidating the
    // loop.
    for (const std::shared_ptr<UIListItem>& item : std::vector(m_listItem))
        item->Update();
}

void UI::AddListItem(std::shared_ptr<UIListItem> item)
{
    item->SetButtonsEnable(true);
    m_listItem.push_back(std::move(item));
}

void UI::DelListItem(const std::shared_ptr<UIListItem>& item)
{
    if (const Ref<Node> node = item->GetObject())
        node->Destroy();
    // The copy matters when item refers to an element of m_listItem itself: erasing shifts the
    // elements, and the value compared with would change midway.
    std::erase(m_listItem, std::shared_ptr<UIListItem>(item));
}

Asset<SpriteAtlas> UI::LoadUIAtlas(std::string_view name)
{
    return UIAtlasRefCountManager::Instance->Load(m_loadedUIAtlas.emplace_back(name));
}

// ---- The animator effect

Ref<UIEffect> UI::Effect() const
{
    return transform->Get<UIEffect>();
}

void UI::SetMoveInTrigger(std::string trigger)
{
    if (const Ref<UIEffect> effect = Effect())
        effect->moveInTrigger = std::move(trigger);
}

void UI::SetCloseTrigger(std::string trigger)
{
    if (const Ref<UIEffect> effect = Effect())
        effect->moveOutTrigger = std::move(trigger);
}

void UI::PlayAnimByTrigger(std::string_view trigger)
{
    if (const Ref<UIEffect> effect = Effect())
        effect->PlayAnimByTrigger(trigger);
}

void UI::SetFinishStep1Callback(Callback<> action)
{
    if (const Ref<UIEffect> effect = Effect())
        effect->SetFinishStep1(std::move(action));
}

// ---- The reward tip

void UI::OpenRewardTip(const std::vector<TipReward>& rewards, Ref<Node> root)
{
    constexpr int Slots = 6;
    constexpr float Pitch = 120, Gap = 20; // of the slots

    m_buttonRewardTip = root;
    if (const Ref<Button> close = FindComponent<Button>(root, "TipsTextButton")) {
        UIWindowManager::GuardClicks(*close);
        close->SetListener(&UI::OnClickCloseRewardTip);
    }
    if (const Ref<TouchRouter> touches = TouchRouter::Of(root->GetWorld()))
        m_elsewhere = touches->OnTouched.Subscribe([](Ref<Node>) { OnClickCloseRewardTip(); });

    for (int i = 0; i < Slots; ++i) {
        const Ref<Node> slot = root->FindDeep("Item" + ToText(i));
        if (!slot)
            continue;
        slot->SetActive(size_t(i) < rewards.size());
        if (!slot->IsActive())
            continue;
        const TipReward& reward = rewards[size_t(i)];
        const Ref<Image> icon = FindComponent<Image>(slot, "Icon");
        SetSprite(icon, reward.icon);
        icon->SetNativeSize();
        const Vec2 size = icon->Size();
        // An ordinary 200 x 100 icon is scaled by 85 / 200 to 85 x 42.5; as energy it becomes 120
        // x 60. Icons within the limit keep their native size.
        const float longer = std::max(size.x, size.y), most = reward.isEnergy ? 120.0f : 85.0f;
        if (longer > most)
            icon->Rect().SetSize(size * (most / longer));
        FindComponent<Label>(slot, "TextNum")->SetText(reward.count);
    }

    root->SetActive(true);
    if (const Ref<ClipPlayer> clip = root->Get<ClipPlayer>())
        clip->Play();
    // Three rewards give 360: the background becomes 400 wide and the group 340, as the last slot
    // needs no gap. One reward asks for just 160, so the background takes its minimum of 250.
    const float width = float(rewards.size()) * Pitch;
    root->FindPath("TipsBg")->Rect()->SetSize({std::max(250.0f, width + 40), Pitch});
    root->FindPath("ItemGroup")->Rect()->SetSize({width - Gap, Pitch});
}

void UI::OnClickCloseRewardTip()
{
    SetActive(m_buttonRewardTip, false);
    m_elsewhere.End();
}

} // namespace fernhill
