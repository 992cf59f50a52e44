// The reward window's cards, gift box and panels.

#include "game/hud/rewards/UINewItem.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/attention/Glance.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/SkinManager.h"
#include "game/core/text/Localization.h"
#include "game/core/util/NameFamily.h"
#include "game/hud/counters/UIResPanel.h"
#include "game/hud/rewards/PrizeCard.h"
#include "game/hud/rewards/RewardGrid.h"
#include "ui/animation/AgileManager.h"
#include "ui/screen/ScreenAdaption.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

constexpr float CardGap = 20, CardGlow = 27;
constexpr float GridDrop = 322; // below a box, a photo or a building

// A photo has a panel of its own, and so has the head that a chapter pays.
bool HasCard(const MergeReward& reward, RewardTitle title)
{
    // Under another title a head is a card like the rest.
    const bool isChapterHead = reward.type == RewardType::HeadSkin && title == RewardTitle::MapChapter;
    return reward.type != RewardType::MapMaterialPhoto && !isChapterHead;
}

std::string_view TitleKeyOf(RewardTitle title)
{
    // Titles without a case of their own, such as MapBuildingItem, get the congratulations.
    switch (title) {
    case RewardTitle::MapChapter: return "Key_Font_Chapterreward";
    case RewardTitle::CardSeason: return "Key_Font_Card_reward_title";
    case RewardTitle::Reward: return "Key_Font_Reward";
    default: return "Key_Font_Congratulations";
    }
}

NameFamily::Members BoxParts()
{
    NameFamily::Members parts;
    // Five boxes with seven parts each give 35 names, from "1" to "10_opentop". RefreshBox asks
    // for its pictures by the same pattern of number, underscore and part.
    for (const int box : {1, 2, 3, 4, 10}) {
        for (const char* const part : {"", "_close", "_open1", "_open2", "_open3", "_openbox", "_opentop"})
            parts.push_back(ToText(box) + part);
    }
    return parts;
}

const NameFamily BoxPictures{NameFamily::Picture, "c_gift_{0}", BoxParts};

} // namespace

void UINewItem::Refresh()
{
    // From here on OnHideOver counts the rewards as shown and may end their flow if the window
    // goes without a tap.
    m_isFresh = false;
    GameAudioManager::PlaySound("sound_show_reward");
    SetTitleImage();
    m_psGetNewBubble->SetActive(m_show.effect == "GetNewBubble");
    // Off until the box opens; meanwhile HasNewHead is false and no head flies.
    m_tfMapChapterRoot->SetActive(false);
    // The building and photo panels come before the event text and the cards, whose places depend
    // on which of the two is switched on.
    RefreshBuilding();
    RefreshPhoto();
    RefreshEvent();
    RefreshRewardPos();
    RefreshBox();
}

void UINewItem::SetTitleImage()
{
    m_textTitle->SetText(Localization::Get(TitleKeyOf(m_show.title)));
    m_effectCardSeason->SetActive(m_show.title == ETitle::CardSeason);
}

// ---- Cards

void UINewItem::RefreshRewardPos()
{
    ClearGrid();
    // A building may come without rewards. Under any other title an empty list is logged, and the
    // window goes on with an empty grid.
    if (m_show.rewards.empty() && m_show.title != ETitle::MapBuildingItem)
        GameDebug::LogError("UINewItem", "需要先调用SetItems方法");
    GameAudioManager::PlaySound("sound_packagepop");
    for (const MergeReward& reward : m_show.rewards) {
        if (HasCard(reward, m_show.title))
            m_items.push_back({reward});
    }

    const std::vector<int> rows = RewardGrid::Rows(int(m_items.size()), ScreenAdaption::Instance->IsWide());
    // One iterator runs through all rows, so their counts have to add up to the number of items.
    auto item = m_items.begin();
    for (size_t row = 0; row < m_horGroup.size(); ++row) {
        m_horGroup[row]->SetActive(row < rows.size());
        for (int i = 0; row < rows.size() && i < rows[row]; ++i, ++item) {
            item->aim = defauleAimObject->Copy(m_horGroup[row]);
            item->aim->SetActive(true);
            item->card = item->aim->FindPath("ItemObj");
            // Cards of a closed box stay hidden until it is opened.
            item->card->SetActive(!m_isFromBox);
            PrizeCard(item->card).SetItem(item->reward);
        }
    }
    PlaceGrid(rows);
}

// The fewer cards, the larger; but the rows fit the grid's rectangle, which a landscape screen widens. The light shines
// behind what stands in the middle.
void UINewItem::PlaceGrid(const std::vector<int>& rows)
{
    const bool hasCentrepiece =
        m_show.boxId > 0 || m_tfMapMaterialPhotoRoot->IsActive() || m_tfMapBuildingRoot->IsActive();
    itemBoard->Rect()->SetAnchoredPosition({0, hasCentrepiece ? -GridDrop : 0});
    m_light->SetWorldPosition(hasCentrepiece ? m_boxAnim->GetNode().WorldPosition() : itemBoard->WorldPosition());
    idleEffect->SetActive(!m_isFromBox);
    // This also protects the lookup of the scale, where a size of 0 less 1 would wrap round to a
    // huge index.
    if (rows.empty())
        return;

    const Vec2 card = defauleAimObject->Rect()->Size(), grid = itemBoard->Rect()->Size();
    const Vec2 room{ScreenAdaption::Instance->IsWide() ? transform->Rect()->Size().x : grid.x, grid.y};
    // The length of a row or column: the cards, the gaps between them and the glow at both ends.
    // Three cards of 200 take 3 * 220 - 20 + 54 = 694.
    const auto span = [](float size, size_t count) { return float(count) * (size + CardGap) - CardGap + 2 * CardGlow; };
    constexpr float ScaleOfFew[] = {1.6f, 1.3f, 1.1f};
    // One card wishes for 1.6, two for 1.3, three for 1.1, more for 1.
    const float wished = m_items.size() <= std::size(ScaleOfFew) ? ScaleOfFew[m_items.size() - 1] : 1;
    // The smallest of the three wins: a row of 694 in a room of 600 gives 0.86, even if 1.1 was
    // wished for. The first row stands for the width, so no later row may be longer.
    itemBoard->SetScale(
        std::min({wished, room.x / span(card.x, size_t(rows.front())), room.y / span(card.y, rows.size())}));
}

void UINewItem::ClearGrid()
{
    // The list is emptied first, so a second call finds nothing to destroy. Each card stands below
    // its place and goes with it.
    for (const NewItemObj& item : std::exchange(m_items, {}))
        item.aim->Destroy();
}

// ---- Panels

// The extra text is "picture;name".
void UINewItem::RefreshBuilding()
{
    const bool isShown = m_show.title == ETitle::MapBuildingItem;
    m_tfMapBuildingRoot->SetActive(isShown);
    if (!isShown)
        return;
    std::vector<std::string> parts = Split(m_show.exString, ';');
    // Makes sure of two parts: without a semicolon the name is empty, and anything after a second
    // one is dropped.
    parts.resize(2);
    SetSprite(m_imageBuildingIcon, parts[0]);
    m_textBuildingName->SetText(parts[1]);
}

void UINewItem::RefreshPhoto()
{
    // Points into m_show.rewards, so it is good only until the next SetRewards.
    const MergeReward* const photo =
        m_show.title == ETitle::MapMaterialCar ? FindReward(RewardType::MapMaterialPhoto) : nullptr;
    m_tfMapMaterialPhotoRoot->SetActive(photo != nullptr);
    if (!photo)
        return;
    SetSprite(m_imageMapMaterialPhoto, HudHub::Instance->GetPhotoImage(photo->photoId));
    m_tfMapMaterialNew->SetActive(photo->IsNewPhoto());
    AgileManager::Mode2("RewardPanel_Show", m_tfMapMaterialPhotoRoot)->Play();
}

void UINewItem::RefreshEvent()
{
    constexpr float BelowCards = -240, BelowPhotoAndCards = -600;
    // Here the extra text is shown as it stands, unlike that of a building, which is split.
    m_rtEventRoot->SetActive(m_show.title == ETitle::MapMaterialCar && !m_show.exString.empty());
    m_rtEventRoot->Rect()->SetAnchoredPosition(
        {0, m_tfMapMaterialPhotoRoot->IsActive() ? BelowPhotoAndCards : BelowCards});
    m_textEventContent->SetText(m_show.exString);
}

// The player's portrait rises from the box, with the head that the chapter pays.
void UINewItem::ShowChapterPanel()
{
    const SkinManager& skins = *SkinManager::Instance;
    const MergeReward* const head = FindReward(RewardType::HeadSkin);
    // Without a head among the rewards the portrait keeps the player's own.
    SetSprite(m_imageHead, head ? skins.GetHeadIcon(head->skinId) : skins.GetHeadIcon());
    SetSprite(m_imageFrame, skins.GetFrameIcon());
    AgileManager::Mode2("RewardPanel_Show", m_tfMapChapterRoot)->Play();
}

// ---- The gift box

void UINewItem::RefreshBox()
{
    const bool hasBox = m_show.boxId > 0;
    // At most one of the two boxes is on; boxType decides which.
    m_box->SetActive(hasBox && !HasFlyBox());
    m_flyBox->SetActive(hasBox && HasFlyBox());
    m_boxIdleEffect->SetActive(hasBox && !m_isFromBox);
    ShowPrompt();
    if (!hasBox)
        return;

    // For box 3 the part "close" becomes "3_close", which fills the pattern to "c_gift_3_close".
    const auto picture = [&](std::string_view part) { return BoxPictures(Format("{0}_{1}", m_show.boxId, part)); };
    SetSprite(m_boxClose, picture("close"));
    for (size_t i = 0; i < m_boxOpen.size(); ++i)
        SetSprite(m_boxOpen[i], picture("open" + ToText(i + 1)));
    SetSprite(m_flyBoxIcon, picture("close"));
    SetSprite(m_flyBoxOpen, picture("openbox"));
    SetSprite(m_flyBoxTop, picture("opentop"));

    if (!m_isFromBox) // back from below a sub-pop-up
        return m_boxAnim->Play("AniUINewItem_BoxOpenIdle");
    m_boxAnim->Stop();
    // Puts the opening clip back to its start, since an earlier showing may have left the box
    // open.
    m_boxAnim->Rewind("AniUINewItem_BoxOpen");
    // FlyBoxIn reads flyBox without a check, so it may be called only when there is one.
    if (m_show.flyBox)
        return FlyBoxIn();
    PlayBoxIdle();
}

void UINewItem::ShowPrompt()
{
    // PlayRewardsAnimation clears m_isFromBox before it calls OpenBox, so the call from there
    // changes the words from opening to going on.
    m_prompt->SetText(Localization::Get(m_isFromBox ? "UINewItem_Open" : "UINewItem_Continue"));
    SetActive(m_prompt, true);
}

void UINewItem::FlyBoxIn()
{
    const Ref<Node> box = HasFlyBox() ? m_flyBox : m_box;
    // The flight starts at the counter named by flyBox, whose point on the screen is turned into a
    // position of the UI camera's world.
    const Vec3 from = GlobalVars::cameraUI->ScreenToWorld(UIResPanel::ScreenPointOf(*m_show.flyBox));
    SetActive(m_prompt, false);
    transform->SetActive(true); // motions don't play on what is switched off
    // The callback holds what Close gave it, and PlayRewardsAnimation ignores taps while
    // m_boxMoves is closed. The prompt is hidden for the same time.
    AgileManager::Mode2("UI_BoxFly", box)
        ->MoveFromTo(from, m_boxAnim->GetNode().WorldPosition())
        .EnableRepeat()
        .OnAllComplete({*this,
                        [this, moving = m_boxMoves.Close()] {
                            ShowPrompt();
                            PlayBoxIdle();
                        }})
        .Play();
}

void UINewItem::PlayBoxIdle()
{
    m_boxAnim->Play("AniUINewItem_BoxCloseIdle");
    // PlayRewardsAnimation stops this sound at the next tap that it accepts.
    GameAudioManager::PlaySound("sound_rewardjump");
}

// Taps wait until the clip is over and the last card has landed.
void UINewItem::OpenBox()
{
    if (m_show.title == ETitle::MapChapter)
        ShowChapterPanel();
    ShowPrompt();
    GameAudioManager::PlaySound("sound_rewardopen");
    // Holds m_boxMoves closed until the clip has ended; the cards below each add a hold of their
    // own.
    m_boxAnim->Play("AniUINewItem_BoxOpen", {*this, [this, moving = m_boxMoves.Close()] {
                                                 Glance::Instance->Begin();
                                                 if (m_isFromBox) // other rewards came meanwhile
                                                     return;
                                                 m_boxIdleEffect->SetActive(true);
                                                 m_boxAnim->Play("AniUINewItem_BoxOpenIdle");
                                             }});

    constexpr float JumpDelay = 0.2f;
    for (const NewItemObj& item : m_items) {
        // The item is copied into the callback because ClearGrid may empty m_items during the
        // delay. The start is the box's position at the tap.
        Tween::Wait(*item.card, JumpDelay)
            .OnComplete(
                {item.card, [item, from = m_boxAnim->GetNode().WorldPosition(), moving = m_boxMoves.Close()]() mutable {
                     // The hold is moved on from the delay to the jump, so there is no moment
                     // between them in which a tap could collect the rewards.
                     AgileManager::Mode2("Reward_Jump_Parent", item.card)
                         ->MoveFromTo(from, item.aim->WorldPosition())
                         .OnAllComplete([moving = std::move(moving)] { Glance::Instance->Begin(); })
                         .Play();
                 }});
    }
}

} // namespace fernhill
