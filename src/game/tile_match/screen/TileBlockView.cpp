/*
 * Turns a pooled node into one tile and gives the node back when the view dies. Flights move the
 * root node, while clicking, shrinking and vanishing play on its child m_body, so the two kinds of
 * motion don't disturb each other. The constructor resets the state that a former tile may have
 * left behind.
 */
#include "game/tile_match/screen/TileBlockView.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateObjectPool.h"
#include "game/core/util/NameFamily.h"
#include "ui/animation/UIAgileObject.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

constexpr Vec3 EffectScale{100, 100, 1}; // effects count in units of 100 design pixels

const NameFamily MarkEffects{NameFamily::Template, "Effect_FourClover_Broken0{0}",
                             NameFamily::Numbers(1, TileBlockView::LIFE_VALUE)};

void PlayEffect(std::string_view name, Ref<Node> parent, Vec3 place)
{
    EffectManager::CreateEffect<ParticleEffect>(name)
        ->SetTarget(parent)
        .SetPosition({place.x, place.y})
        .SetScale(EffectScale)
        .Play();
}

} // namespace

TileBlockView::TileBlockView(Ref<Node> parent, Vec3 home, int color)
    : UIBase(State::StateObjectPool::Current().CreatePrefab("Block", parent)), m_home(home)
{
    m_uiObject->SetActive(true);
    m_uiObject->SetAsLastSibling();
    m_uiObject->SetPosition(home);
    m_body->SetActive(true);
    m_body->SetScale(1);
    SetBPTag(false);
    SetBlockValue(0);
    SetColor(color);
    RefreshColor(true);
}

TileBlockView::~TileBlockView()
{
    if (!m_uiObject)
        return;
    // The node outlives this view in the pool, so a callback left on either animator could run for
    // a deleted tile.
    for (const Ref<Node>& moved : {m_uiObject, Ref<Node>(m_body)})
        moved->Get<UIAgileObject>()->ClearCompleteCallback();
    State::StateObjectPool::Current().BackToPool(m_uiObject);
}

void TileBlockView::SetColor(int color)
{
    m_color = color;
    SetActive(mainIcon, color != FaceDown);
    if (color != FaceDown)
        mainIcon->SetSprite(GameUitil::GetBlockIconStr(color));
}

void TileBlockView::RefreshColor(bool clickAble)
{
    const Color light = clickAble ? Color() : GameUitil::CustomGray;
    // Inactive images are tinted too, so a part that is shown later has the same light as the
    // rest.
    for (const Ref<Image>& image : m_body->GetAllInChildren<Image>(Inactive::Include))
        image->SetColor(light);
    m_touchArea->SetTakesTouches(clickAble);
}

// ---- Motions

void TileBlockView::HideForAFlight()
{
    // A flight from home to home moves nothing and serves as a timer that shows the body again.
    // Fly activates the body itself, so hiding has to come after it.
    Fly(GetHome(), GetHome(), {*this, [this] { m_body->SetActive(true); }});
    m_body->SetActive(false);
}

void TileBlockView::Fly(Vec3 from, Vec3 to, Completion landed)
{
    UIAgileObject& flight = *m_uiObject->Get<UIAgileObject>();
    // Cleared before the stop, so that the replaced flight can't report a landing.
    flight.ClearCompleteCallback();
    flight.Stop();
    m_body->SetActive(true);
    flight.MoveFromTo(from, to).OnAllComplete(std::move(landed)).Play("BlockFly");
}

void TileBlockView::PlaySmaller()
{
    m_body->Get<UIAgileObject>()->EnableRepeat().Play("BlockSmaller");
}

void TileBlockView::PlayClick(Completion onComplete)
{
    m_body->Get<ClipPlayer>()->Play("Ani_Block_click", std::move(onComplete));
}

void TileBlockView::PlayVanish(Completion onComplete)
{
    PlayEffect("Effect_MergeStar", m_uiObject->Parent(), GetPosition());
    UIAgileObject& body = *m_body->Get<UIAgileObject>();
    body.Stop();
    body.OnAllComplete(std::move(onComplete)).Play("BlockVanish");
}

// ---- Marks

void TileBlockView::SetBlockValue(int life)
{
    // Counts outside the range are clamped: 6 shows four marks, -1 none.
    m_lifeValue = std::clamp(life, 0, LIFE_VALUE);
    SetSpecialBlockMaskState();
}

void TileBlockView::SetSpecialBlockMaskState()
{
    m_collectMaskTrans->SetActive(m_lifeValue > 0);
    for (int mark = 0; mark < LIFE_VALUE; ++mark)
        m_collectMaskTrans->Child(size_t(mark))->SetActive(mark < m_lifeValue);
}

void TileBlockView::PlaySpecialBlockMaskVanish()
{
    // Expects at least one mark. With 3 marks the value drops to 2, then effect 3 plays at child
    // 2, the mark that was just hidden.
    SetBlockValue(m_lifeValue - 1);
    PlayEffect(MarkEffects(m_lifeValue + 1), m_uiObject->Parent(),
               m_collectMaskTrans->Child(size_t(m_lifeValue))->WorldPosition());
}

} // namespace fernhill
