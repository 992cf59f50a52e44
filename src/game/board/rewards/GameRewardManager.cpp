/*
 * Credits rewards the moment they are appended and collects them for a later showing. Append
 * routes each reward to the user, the hearts, the board, the materials or a feature, asks for a
 * save and adds it to m_show. Show then passes that list with its options and completion to the
 * reward window, or completes at once when there is nothing to open. m_flow ties the two halves
 * together: it tells whether the list still waits for a window or is already on display, and
 * Finished closes the round.
 */
#include "game/board/rewards/GameRewardManager.h"

#include "framework/states/StateObjectPool.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/play/MergeLogic.h"
#include "game/board/play/TutorialGate.h"
#include "game/board/rewards/HeartManager.h"
#include "game/board/rewards/KeptRewards.h"
#include "game/board/storage/MaterialItemManager.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/MergeLevelManager.h"
#include "game/core/tables/SkinConfig.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

constexpr char Tag[] = "GameRewardManager";

bool IsLeftToItsFeature(RewardType type)
{
    constexpr RewardType Types[] = {RewardType::RacePoint, RewardType::MissionScore, RewardType::Material,
                                    RewardType::Gold,      RewardType::Silver,       RewardType::Copper,
                                    RewardType::Bingo};
    return std::ranges::find(Types, type) != std::end(Types);
}

template <class Skin>
const MergeReward* SubstituteIn(const std::vector<Skin>& skins, int skinId)
{
    // A skin without a substitute counts as not found, so an owned one is then credited as itself.
    // The result points into the config table and is not the caller's to keep beyond it.
    const auto found =
        std::ranges::find_if(skins, [&](const Skin& skin) { return skin.id == skinId && skin.m_subReward; });
    return found != skins.end() ? &*found->m_subReward : nullptr;
}

// What the player gets instead of a head or frame that they own; null for all other rewards.
const MergeReward* Substitute(const MergeReward& reward)
{
    if ((reward.type != RewardType::HeadSkin && reward.type != RewardType::HeadFrameSkin) ||
        !RewardHub::Instance->OwnsSkin(reward))
        return nullptr;
    return reward.type == RewardType::HeadSkin ? SubstituteIn(SkinConfig::Instance->heads, reward.skinId)
                                               : SubstituteIn(SkinConfig::Instance->frames, reward.skinId);
}

void CreditItem(const MergeReward& reward, const std::string& source)
{
    // The merge id decides the destination: material groups go to their own store by group, level
    // and count, and everything else goes to the merge logic as an item.
    const auto [groupId, level] = MergeDataManager::ParseMergeId(reward.mergeId);
    if (MaterialItemManager::IsMaterialGroup(groupId))
        MaterialItemManager::Instance->AddMaterial(groupId, level, reward.count);
    else
        MergeLogic::Instance->AddRewardItem(reward, false, source);
}

void CreditInFeature(MergeReward& reward, const std::string& source)
{
    // Features register their credit function under the name of the reward type. While none is
    // registered, the reward is kept with its source, except for BP, which is dropped.
    const auto& credit = RewardHub::Instance->credit[EnumName(reward.type)];
    if (credit.IsFilled())
        credit(reward, source);
    else if (reward.type != RewardType::BP) // it is never shown, and means nothing later
        KeptRewards::Keep(reward, source);
}

void Credit(MergeReward& reward, const std::string& source)
{
    LocalUser& user = *LocalUser::Current();
    switch (reward.type) {
    case RewardType::Star: return user.AddStar(reward.count, source, false);
    case RewardType::Diamond: return user.AddDiamond(reward.count, source);
    case RewardType::Heart: return HeartManager::Instance->AddHeart(reward.count, source, false);
    case RewardType::Exp: return user.AddMergeExp(reward.count, source, false);
    case RewardType::TileCoin: return user.AddTileCoin(reward.count, source);
    case RewardType::MergeItem: return CreditItem(reward, source);
    default: return CreditInFeature(reward, source);
    }
}

void Open(Ref<UIWindow> window, UIWindowManager::WindowMode mode)
{
    switch (mode) {
    case UIWindowManager::WindowMode::Pop: Windows().Pop(window); break;
    case UIWindowManager::WindowMode::PopSub: Windows().PopSub(window); break;
    case UIWindowManager::WindowMode::Normal: Windows().Show(window); break;
    case UIWindowManager::WindowMode::None: break;
    }
}

// Closes the calling window: the reward pop-up, which doesn't open now, would have replaced it.
void CloseCallerOfEmptyShow(UIWindowManager::WindowMode mode)
{
    const auto nameOf = [](Ref<UIWindow> window) { return window ? window->Name() : std::string("Empty"); };
    const Ref<UIWindow> current = UIWindowManager::Instance ? Windows().CurrentPop() : Ref<UIWindow>();
    Log::Error(Tag, Format("Empty reward! CurrentPop {0} PopFrom {1}", nameOf(current),
                           nameOf(current ? current->PopFrom() : Ref<UIWindow>())));
    // Only Pop closes the caller; in the other modes the current window stays open.
    if (current && mode == UIWindowManager::WindowMode::Pop)
        Windows().ClosePop();
}

} // namespace

GameRewardManager::GameRewardManager()
    : m_frameEnd(Frame::Current().On(Stage::Save, {this, &GameRewardManager::OnFrameEnd}, -1)) // before the snapshot
{
}

// ---- Crediting

GameRewardManager& GameRewardManager::Append(const MergeReward& reward, const std::string& sources)
{
    if (IsLeftToItsFeature(reward.type))
        return *this;
    // The substitute takes the whole path again, so it may itself be skipped or replaced. Its
    // source stays the same.
    if (const MergeReward* substitute = Substitute(reward))
        return Append(*substitute, sources);

    // Crediting takes a changeable reward, while the argument may lie in a config table, so it
    // works on a copy.
    MergeReward credited = reward;
    const bool isShown = reward.type != RewardType::BP && sources != MergeLevelManager::RewardSource;
    if (isShown) {
        // A reward that arrives while a window plays begins a new round. Without this reset it
        // would join the list already on display.
        if (m_flow == RewardFlow::PlayAnimation) // the window has its own copy of what it shows
            Finished();
        m_flow = RewardFlow::HasSavedToLocal; // before crediting: listeners must see that a flow is open
    }
    Credit(credited, IsBlank(sources) ? "NoSet" : sources);
    SaveAtFrameEnd();
    if (isShown) {
        // Added after crediting, so that the list holds the reward as the credit function left it.
        m_show.rewards.push_back(std::move(credited));
        m_hasJustCredited = true;
    }
    return *this;
}

GameRewardManager& GameRewardManager::Append(RewardType type, int count, const std::string& sources)
{
    if (type != RewardType::MergeItem)
        return Append(MergeReward(type, count), sources);
    // A type and a count don't tell which item is meant, so items need the overload that takes a
    // whole reward.
    Log::Error(Tag, "该方法仅支持值类型的奖励,请检查调用.");
    return *this;
}

std::span<const MergeReward> GameRewardManager::JustCredited() const
{
    // The span looks into m_show, so use it before the next Append or Finished.
    if (m_hasJustCredited && m_flow == RewardFlow::HasSavedToLocal)
        return m_show.rewards;
    return {};
}

void GameRewardManager::OnFrameEnd()
{
    m_hasJustCredited = false;
    SaveIfNeeded();
}

// The board refuses to save during a tutorial, so the request waits for its end.
void GameRewardManager::SaveIfNeeded()
{
    if (!m_needsSave || TutorialGate::Current().IsRunning())
        return;
    // Cleared before saving, so that a request made during the save survives for the next frame.
    m_needsSave = false;
    GameApp::Instance->SaveGame();
}

// ---- Showing

GameRewardManager& GameRewardManager::BoxId(int boxId)
{
    if (boxId > 0)
        m_show.boxId = boxId;
    return *this;
}

GameRewardManager& GameRewardManager::OnAllComplete(Completion action)
{
    // The flag, not m_onComplete, is tested: after Show has moved the completion to the window,
    // the flow still has one.
    if (m_hasCompletion) {
        action.Drop();
        throw GameError("不要在OnAllComplete中继续调用OnAllComplete!");
    }
    Log::Info(Tag, Format(">>>>  GameRewardManager OnAllComplete action : {0}", bool(action)));
    // Read before the move empties the action. An empty action leaves the flag false, so a real
    // one may still follow.
    m_hasCompletion = bool(action);
    m_onComplete = std::move(action);
    return *this;
}

Ref<UIWindow> GameRewardManager::GetRewardWindow() const
{
    return RewardHub::Instance->RewardWindow();
}

void GameRewardManager::Show(WindowMode mode, bool bForceOpen)
{
    if (!HasReward() && !bForceOpen) {
        CloseCallerOfEmptyShow(mode);
        return CompleteNow();
    }
    const Ref<UIWindow> window = GetRewardWindow();
    // The rewards are credited already, so without a window only the showing is skipped.
    if (!window)
        return CompleteNow();
    m_flow = RewardFlow::PlayAnimation;
    // Only the completion is moved away. The list stays here, so HasReward remains true until
    // Finished.
    RewardHub::Instance->Show(m_show, std::move(m_onComplete));
    Open(window, mode);
}

void GameRewardManager::ShowByIdleAnim(Ref<Node> rewardObj)
{
    if (!HasReward()) {
        Log::Error(Tag, "Empty reward!");
        return CompleteNow();
    }
    // The animation plays on a pooled copy, so the caller's node stays untouched.
    const Ref<Node> copy =
        State::StateObjectPool::Current().CreateObject(rewardObj, GameObjectPool::CacheLevel::NoRelease);
    m_flow = RewardFlow::PlayAnimation;
    AgileManager::Mode2("RewardIdleAnim", copy)
        ->OnAllComplete({*this,
                         [this, copy] {
                             CompleteNow();
                             // The completion has run by now and may have destroyed the copy,
                             // hence the check before it goes back.
                             if (copy)
                                 State::StateObjectPool::Current().BackToPool(copy);
                         }})
        .Play();
}

// The flow ends first, so that the completion may begin the next one.
void GameRewardManager::CompleteNow()
{
    // Taken out first, because Finished drops whatever completion it still finds.
    Completion onComplete = std::move(m_onComplete);
    Finished();
    onComplete();
}

void GameRewardManager::Finished()
{
    m_flow = RewardFlow::Success;
    // Resets the list and the options to their defaults, for example boxId to -1, but carries
    // exString and effect over to the next window.
    m_show = {.exString = std::move(m_show.exString), .effect = std::move(m_show.effect)};
    // After a plain Finished without a window, a completion that was set is discarded without
    // being run.
    m_onComplete.Drop();
    m_hasCompletion = false;
}

} // namespace fernhill
