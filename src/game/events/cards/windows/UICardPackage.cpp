/*
 * Opens card packages and moves their cards out and on into the album. m_state goes from Show to
 * Open to Close with the taps, and in Close OnBackKey calls GoOn. m_isPlaying holds back taps
 * until the running sequence is over. Settle puts the nodes where the current state wants them
 * without animation, which serves both a fresh package and a window that was covered. The
 * UICardItem methods animate one card each and report back through a Completion.
 */
#include "game/events/cards/windows/UICardPackage.h"

#include "engine/base/calls/Share.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/core/util/NameFamily.h"
#include "ui/animation/AgileManager.h"
#include "ui/animation/AnimationExtensions.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

constexpr float CardPause = 0.3f, NewCardsWait = 1.5f, EffectScale = 100, CardScale = 1.14f;

// The package closed, torn open, and the torn strip.
const NameFamily PackageArt{NameFamily::Picture, "anim_package{0}", [] {
                                // Five packages with three parts each give the members 1_1 to 5_3,
                                // the same form that RefreshView builds from packageId and the
                                // icon's index plus one.
                                NameFamily::Members members;
                                for (int package = 1; package <= 5; ++package) {
                                    for (int part = 1; part <= 3; ++part)
                                        members.push_back(Format("{0}_{1}", package, part));
                                }
                                return members;
                            }};

void PlayEffect(const char* effect, Ref<Node> target)
{
    EffectManager::CreateEffect<ParticleEffect>(effect)->SetTarget(target).SetScale(EffectScale).Play();
}

} // namespace

void UICardPackage::OnCreate()
{
    m_buttonMask->OnClick([this] { OnBackKey(); });
    m_effectStar->SetActive(false);
    // Adding to a deque leaves the earlier items where they are, which matters because the
    // animations of an item capture its address.
    for (const Child<Node>& node : m_cardNodes)
        m_cardItems.emplace_back(node).Tap()->SetListener({this, [this] { OnBackKey(); }});
}

// A window that was covered shows its cards again; only their collection opens the next package.
void UICardPackage::OnPreShow()
{
    UI::OnPreShow();
    m_isPlaying = false;
    // In Close the old cards are still listed though they have been collected, so the list alone
    // can't decide; that case goes on to RefreshView.
    if (!m_cards.empty() && m_state != State::Close)
        return Settle();
    if (!RefreshView())
        GoOn();
}

bool UICardPackage::RefreshView()
{
    const std::optional<CardSeasonManager::Opened> opened = CardSeasonManager::Instance->TryOpenCardPackage();
    // Emptied even when no package was found, so that a later OnPreShow doesn't settle on the old
    // cards.
    m_cards.clear();
    if (!opened) {
        LogError("未找到需要打开的卡包");
        return false;
    }
    m_cards = opened->cards;
    m_state = State::Show;
    for (size_t i = 0; i < m_packageIcons.size(); ++i)
        SetSprite(m_packageIcons[i], PackageArt(Format("{0}_{1}", opened->package->packageId, i + 1)));
    for (size_t i = 0; i < m_cardItems.size(); ++i) {
        // Places without a card are switched off: with 3 cards, CardPosition_1 to CardPosition_3
        // stay and the other six go.
        m_cardPositions[i]->SetActive(i < m_cards.size());
        if (i < m_cards.size())
            m_cardItems[i].Refresh(m_cards[i]);
    }
    // Needs m_state and m_cards to be set already, since it reads both. In Show it hides the cards
    // and closes the package before the clip starts.
    Settle();
    m_isPlaying = true;
    PlayClip("UI_CardPackage_Show", {*this, [this] { m_isPlaying = false; }});
    return true;
}

// Applies the resting look of m_state at once. In Open the cards stand at their places and the
// torn package shows; otherwise the cards are hidden and the closed package shows. The strip is
// off in both cases, as it belongs to the tearing alone.
void UICardPackage::Settle()
{
    const bool isOpen = m_state == State::Open;
    m_textOpen->SetActive(!isOpen);
    m_textContinue->SetActive(isOpen);
    m_panelFlyPosition->SetActive(false);
    m_title->SetActive(true);
    m_panelPackage->SetActive(true);
    SetActive(m_packageIcons[0], !isOpen);
    SetActive(m_packageIcons[1], isOpen);
    SetActive(m_packageIcons[2], false);
    for (size_t i = 0; i < m_cardItems.size(); ++i) {
        Node& node = *m_cardItems[i].GetObject();
        node.SetActive(isOpen && i < m_cards.size());
        node.SetScale(CardScale);
        // A flight that was interrupted may have left the card anywhere between the package and
        // its place, so it is put at its goal.
        node.SetWorldPosition(m_cardPositions[i]->WorldPosition());
    }
}

void UICardPackage::OnBackKey()
{
    if (m_isPlaying || !Activite())
        return;
    switch (m_state) {
    case State::Show: return PlayOpenPackage();
    case State::Open: return PlayClaimCards();
    case State::Close: return GoOn();
    }
}

void UICardPackage::PlayClip(const char* clip, Completion onComplete)
{
    AnimationExtensions::CustomPlay(m_animation, clip).OnComplete(std::move(onComplete)).Start();
}

// ---- Out of the package

void UICardPackage::PlayOpenPackage()
{
    GameAudioManager::PlaySound("sound_card_open");
    // Changed before the clip runs: a window covered during the tearing then comes back with its
    // cards laid out instead of asking for a second tap to open.
    m_state = State::Open;
    m_isPlaying = true;
    m_textOpen->SetActive(false);
    SetActive(m_packageIcons[0], false);
    SetActive(m_packageIcons[1], true);
    SetActive(m_packageIcons[2], true);
    PlayClip("UI_CardPackage_Open", {*this, [this] {
                                         // Read when the clip has ended, so that the cards start
                                         // from where the package stands by then.
                                         const Vec3 from = m_panelPackage->WorldPosition();
                                         for (size_t i = 0; i < ShownCards(); ++i) {
                                             Completion landed;
                                             // Only the last card carries a callback. With five
                                             // cards and a CardPause of 0.3 the delays are 0, 0.3,
                                             // 0.6, 0.9 and 1.2, so the fifth starts last and its
                                             // landing lets taps through again.
                                             if (i + 1 == ShownCards())
                                                 landed = {*this, [this] {
                                                               m_isPlaying = false;
                                                               m_textContinue->SetActive(true);
                                                               PlayClip("UI_CardPackage_Hide", {});
                                                           }};
                                             m_cardItems[i].PlayCard(from, m_cardPositions[i]->WorldPosition(),
                                                                     float(i) * CardPause, std::move(landed));
                                         }
                                     }});
}

void UICardPackage::UICardItem::Refresh(int groupCardId)
{
    const CardSeasonManager& cards = *CardSeasonManager::Instance;
    const CardGroup& group = *cards.GetCardGroup(TryParseGroupCardId(groupCardId).groupId);
    const CardItem& card = *group.GetCard(TryParseGroupCardId(groupCardId).cardId);
    const CardSeasonArchive::CardGroup* const held = cards.GetGroupArchive(group.groupId);
    CardView::Refresh(group, card, held);
    const CardSeasonArchive::CardItem* const mine = held ? held->GetCard(card.cardId) : nullptr;
    // The album is credited before the cards are shown, so a first copy is already held there with
    // a count of 1. A double has 2 or more and is not new. A card missing from the album counts as
    // new as well.
    SetNew(!mine || (mine->state == CardSeasonArchive::New && mine->count == 1));
    Hide();
}

// Refresh leaves the card hidden; OnStart shows it as its flight begins. The landing effect comes
// before onComplete, which is empty for all cards but the last.
void UICardPackage::UICardItem::PlayCard(Vec3 fromPos, Vec3 toPos, float delay, Completion onComplete)
{
    AgileManager::Mode2("UICardPackage_CardFly", m_uiObject)
        ->MoveFromTo(fromPos, toPos)
        .Delay(delay)
        .Sound("sound_card_fly")
        .OnStart({this, [this](Ref<Node>) { Show(); }})
        .OnAllComplete({*this,
                        [this, onComplete = std::move(onComplete)]() mutable {
                            PlayEffect("UIEffect_container_open", m_uiObject);
                            onComplete();
                        }})
        .Play();
}

// ---- Into the album

void UICardPackage::PlayClaimCards()
{
    // Set ahead of the animation, so that the OnBackKey in allCollected leads to GoOn, and a
    // window covered meanwhile turns to the next package when it returns.
    m_state = State::Close;
    m_isPlaying = true;
    m_textContinue->SetActive(false);
    bool hasOldCard = false;
    for (size_t i = 0; i < ShownCards(); ++i)
        hasOldCard |= !m_cardItems[i].IsNewItem();
    // One double is enough to bring up the panel the stars fly to and to take away the title. With
    // new cards only, both stay as they are.
    if (hasOldCard) {
        m_panelFlyPosition->SetActive(true);
        m_title->SetActive(false);
        PlayClip("UI_CardPackage_Claim", {});
    }
    // All cards get this same Share as their completion. Its body goes on without another tap, but
    // only if the window is still active; otherwise OnPreShow takes over.
    const Share allCollected({*this, [this] {
                                  m_isPlaying = false;
                                  if (Activite())
                                      OnBackKey();
                              }});
    for (size_t i = 0; i < ShownCards(); ++i)
        m_cardItems[i].PlayClaim(m_panelFlyPosition, *m_effectStar, hasOldCard, allCollected);
}

// Moves a card into the album. Cards that the player already had go first and turn into stars for the chest.
void UICardPackage::UICardItem::PlayClaim(Ref<Node> toTrans, const Node& effectStar, bool hasOldCard,
                                          Completion onComplete)
{
    const auto hide = AgileManager::Mode2("ItemHide", m_uiObject);
    if (IsNewItem()) {
        // With doubles present the delay is NewCardsWait, 1.5, which leaves their stars time to
        // set off; with new cards only it is 0.
        hide->Delay(hasOldCard ? NewCardsWait : 0);
        hide->OnAllComplete({*this, [this, onComplete = std::move(onComplete)]() mutable {
                                 PlayEffect("UIEffect_CardPackage", m_uiObject);
                                 onComplete();
                             }});
        return hide->Play();
    }
    // onComplete is passed on to the star's flight, so a double counts as collected when its star
    // has arrived, not when the card has gone. effectStar is captured by reference and has to
    // outlive the animation; PlayClaimCards passes the window's own template node.
    hide->OnAllComplete({*this, [=, this, &effectStar, onComplete = std::move(onComplete)]() mutable {
                             PlayEffect("UIEffect_CardPackage", m_uiObject);
                             PlayStarCount(effectStar);
                             AgileManager::Mode1("Card_StarFly")
                                 ->Image("star_big")
                                 .MoveFromTo(m_uiObject->WorldPosition(), toTrans->WorldPosition())
                                 .OpenEndTrigger()
                                 .SetTriggers("ItemFly_Icon", toTrans)
                                 .OnAllComplete(std::move(onComplete))
                                 .Play();
                         }});
    hide->Play();
}

// Works on a copy, as several doubles can show their stars at the same time. The copy gets the
// card's parent, so the card's local position is valid for it too, and it is destroyed after its
// animation.
void UICardPackage::UICardItem::PlayStarCount(const Node& effectStar) const
{
    const Ref<Node> label = effectStar.Copy(m_uiObject->Parent());
    label->SetPosition(m_uiObject->Position());
    label->SetActive(true);
    FindComponent<Label>(label, "m_textStar")->SetText("+" + ToText(Star()));
    AgileManager::Mode2("Card_StarCount", label)
        ->OnAllComplete([label] {
            // The label can be gone before its animation ends, for instance together with its
            // parent.
            if (label)
                label->Destroy();
        })
        .Play();
}

} // namespace fernhill
