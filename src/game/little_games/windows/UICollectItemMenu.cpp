/*
 * Plays a catch from the little board to its card and brings cards and level bar up to date.
 * ShowCatch queues a show that presents the catch in its own window; when that hides,
 * RefreshCollect starts Fly, which leads on to ChangeCell and Finish, with PlayAddStar and
 * ShowLevelRewards between them if a star was won. The game's data already holds the new state by
 * then, so the animations lead from the old picture to it. A show has to end in EndShow, or the
 * next one would be kept waiting.
 */
#include "game/little_games/windows/UICollectItemMenu.h"

#include "framework/helpers/AppExtensions.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/little_games/board/LittleMergeLogic.h"
#include "game/little_games/kinds/LittleGameCtrl_CollectItem.h"
#include "game/little_games/windows/GameGoals.h"
#include "game/little_games/windows/UICollectItemGenerate.h"
#include "ui/animation/AgileManager.h"
#include "ui/animation/AnimationExtensions.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {

// Both the number of card nodes looked up, CollectCell_1 to CollectCell_10, and the measure for
// scrolling the list in Fly.
constexpr int Cards = 10;
constexpr float BarTime = 0.5f;

} // namespace

// The strip can be built on the bar because the bar is declared, and so constructed, before it.
UICollectItemMenu::CollectParts::CollectParts(Ref<Node> content) : UIBase(content), strip(bar)
{
    for (int i = 1; i <= Cards; ++i)
        cells.emplace_back(NamesChildren::Find(Format("CollectCell_{0}", i), content));
}

LittleGameCtrl_CollectItem& UICollectItemMenu::Catch()
{
    return dynamic_cast<LittleGameCtrl_CollectItem&>(Game());
}

void UICollectItemMenu::OnTemplate(Ref<Node> content)
{
    UICommonMenu::OnTemplate(content);
    m_parts.emplace(content);
    SetActive(m_parts->flyingIcon, false);
}

UICommonMenu::Prize UICollectItemMenu::GetPrize() const
{
    return PrizeOf(Catch().Levels());
}

void UICollectItemMenu::Refresh()
{
    UICommonMenu::Refresh();
    m_parts->strip.Fill(Catch().Levels());
    for (size_t i = 0; i < m_parts->cells.size(); ++i)
        RefreshCell(i);
}

void UICollectItemMenu::RefreshCell(size_t index)
{
    const LittleGameCtrl_CollectItem& game = Catch();
    const GameGoal goal = GoalsOf(game).at(index);
    const UICollectCell& cell = m_parts->cells[index];
    SetSprite(cell.ground, goal.ground);
    SetSprite(cell.icon, goal.GetIcon());
    // With 2 stars, the nodes at 0 and 1 are shown and the one at 2 is hidden.
    for (size_t star = 0; star < cell.stars.size(); ++star)
        cell.stars[star]->SetActive(int(star) < goal.stars);

    const auto* state = game.GetCollectState(goal.itemId);
    // The bar is for a target that was caught before and can still gain a star. Others return
    // below, so no count is asked for past the last star.
    cell.panelProgress->SetActive(state && state->star < game.GetMaxStar());
    if (!state || state->star >= game.GetMaxStar())
        return;
    const int need = game.GetStarCount(state->star);
    cell.progress->SetFillAmount(float(state->count) / float(need));
    cell.progressText->SetText(Format("{0}/{1}", state->count, need));
}

// ---- A catch

void UICollectItemMenu::ShowCatch(Position producer, const CollectData& data)
{
    // Holds its own copy of the data, because it may run long after ShowCatch has returned.
    const auto present = [data] {
        const Ref<UICollectItemGenerate> window = Windows().Get<UICollectItemGenerate>();
        window->SetData(data);
        Windows().Pop(window);
    };
    AddShow({*this, [this, producer, data, present] {
                 if (!Activite()) // the player has left the board
                     return present();
                 // The target first comes out of the producer's cell on the board, and the window
                 // opens when that is done.
                 LittleMergeLogic::Instance->View().RefreshCollectTarget(producer, data.itemId, {*this, present});
             }});
}

void UICollectItemMenu::RefreshCollect(const CollectData& data, Vec3 from)
{
    // A catch with all its stars changes no card, so its show ends here without a flight.
    if (data.isFullStar)
        EndShow();
    else
        Fly(data, from);
}

void UICollectItemMenu::Unlock()
{
    m_touch.reset();
}

void UICollectItemMenu::OnPreHide()
{
    UICommonMenu::OnPreHide();
    // A flight that is cut off by hiding the menu would otherwise leave the board locked.
    Unlock();
}

void UICollectItemMenu::Fly(const CollectData& data, Vec3 from)
{
    // Without the menu there is nothing to animate, but the rewards are still shown and Finish
    // still ends the show.
    if (!Activite()) // the player has left the board
        return ShowLevelRewards(data);
    // Held until Unlock. IsShowingCatch reads the same lock.
    m_touch = LittleMergeLogic::Instance->HoldTouch();
    const int index = Catch().GetItemIndex(data.itemId);
    // Scrolls the card into view, from 0 for index 0 to 1 for index 9. This comes before the
    // flight is set up, since the card's world position depends on the scrolling.
    m_parts->list->SetNormalizedPosition({float(index) / float(Cards - 1), 0});
    const Ref<Image> icon = m_parts->flyingIcon;
    SetSprite(icon, MergeDataManager::Instance->GetItemIcon(data.itemId));
    SetActive(icon, true);
    AgileManager::Mode2("CollectIcon_Fly", icon->GetNode())
        ->MoveFromTo(from, m_parts->cells[size_t(index)].icon->GetNode().WorldPosition())
        .OnAllComplete({*this,
                        [this, data, icon] {
                            SetActive(icon, false);
                            // The card changes when the picture has landed. A catch without a new
                            // star skips the level bar and goes straight to Finish.
                            ChangeCell(data,
                                       {*this, [this, data] { data.isAddStar ? PlayAddStar(data) : Finish(data); }});
                        }})
        .Play();
}

// Moves the bar on, or fills it up for another star. The first star appears at once.
void UICollectItemMenu::ChangeCell(const CollectData& data, Completion onComplete)
{
    const auto index = size_t(Catch().GetItemIndex(data.itemId));
    const UICollectCell& cell = m_parts->cells[index];
    const auto& state = *Catch().GetCollectState(data.itemId);
    AnimationExtensions::CustomPlay(cell.anim, "Ani_CollectIcon_Fish").Start();
    if (state.star == 1 && state.count == 0) {
        RefreshCell(index);
        return onComplete();
    }
    // A count of 0 means that a star was just won, so the bar fills up for the star before. At
    // star 2 with count 0 it runs to the full need of star 1; at star 1 with count 3 and a need of
    // 5 it runs to 0.6 and reads 3/5.
    const int need = Catch().GetStarCount(state.count ? state.star : state.star - 1);
    const int count = state.count ? state.count : need;
    cell.progressText->SetText(Format("{0}/{1}", count, need));
    Image& bar = *cell.progress;
    Tween::Value(
        bar, [&bar] { return bar.FillAmount(); }, [&bar](float share) { bar.SetFillAmount(share); },
        float(count) / float(need), BarTime)
        .OnComplete({*this, [this, index, onComplete = std::move(onComplete)]() mutable {
                         // Shows the new star and the bar for the next one before the star's
                         // flight begins from that card.
                         RefreshCell(index);
                         onComplete();
                     }});
}

void UICollectItemMenu::PlayAddStar(const CollectData& data)
{
    if (!Activite())
        return ShowLevelRewards(data);
    const auto index = size_t(Catch().GetItemIndex(data.itemId));
    const int star = Catch().GetCollectState(data.itemId)->star;
    // The state already counts the new star, so star 2 flies from the node at index 1.
    const Vec3 from = m_parts->cells[index].stars[size_t(star - 1)]->WorldPosition();
    AgileManager::Mode1("CollectStarFly")
        ->Image("Icon_Star")
        .MoveFromTo(from, m_parts->strip.star->WorldPosition())
        .OnStart([](Ref<Node> star) {
            EffectManager::CreateEffect<ParticleEffect>("Effect_Fish_StarFly")->SetTarget(star).Play();
        })
        .OnAllComplete({*this,
                        [this, data] {
                            const LevelTrack& levels = Catch().Levels();
                            const LevelStrip& strip = m_parts->strip;
                            EffectManager::CreateEffect<ParticleEffect>("UIEffect_Fish_Schedule_Star")
                                ->SetTarget(strip.star)
                                .SetScale(100)
                                .Play();
                            // After a level up the track already stands at the next level. The
                            // text therefore uses the points of the finished one, such as 20 /20,
                            // and the bar runs to its end; Finish later draws the new level.
                            const int lastExp = data.isLevelUp ? levels.GetLastLevelExp() : 0;
                            strip.progressText->SetText(data.isLevelUp ? Format("{0} /{0}", lastExp)
                                                                       : levels.GetLevelProgressStr());
                            m_parts->strip.MoveTo(data.isLevelUp ? 1 : levels.GetLevelProgress(),
                                                  {*this, [this, data] { ShowLevelRewards(data); }});
                        }})
        .Play();
}

void UICollectItemMenu::ShowLevelRewards(const CollectData& data)
{
    Unlock(); // for the window of the rewards
    const LevelTrack& levels = Catch().Levels();
    // The box belongs to the level just finished, one below the current one. Without a level up
    // the id is 0.
    ShowRewards(data.isLevelUp ? levels.GetRewardBoxId(levels.GetLevel() - 1) : 0,
                {*this, [this, data] { Finish(data); }});
}

void UICollectItemMenu::Finish(const CollectData& data)
{
    // Needed for a catch without a new star, which gets here without passing ShowLevelRewards.
    // Releasing twice does no harm, as the lock is an empty optional by then.
    Unlock();
    EndShow();
    // Draws cards, level bar and prize box from the data, whatever the animations left behind.
    Refresh();
    if (data.completesAll)
        Catch().TryPopFinishWindow("UICollectItemFinish");
}

} // namespace fernhill
