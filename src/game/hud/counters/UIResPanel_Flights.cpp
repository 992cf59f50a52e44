// Rewards on their way to the counters.

#include "game/hud/counters/UIResPanel.h"

#include "engine/base/calls/Share.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/helpers/GameDebug.h"
#include "framework/platform/GameAudioManager.h"
#include "framework/states/StateObjectPool.h"
#include "framework/wiring/MessageCenter.h"
#include "game/core/app/MessageName.h"
#include "game/core/app/hubs/HudHub.h"
#include "game/core/device/DeviceServices.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/player/LocalUser.h"
#include "game/core/player/SkinManager.h"
#include "ui/animation/AgileManager.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/NumberEffect.h"

namespace fernhill {

namespace {

constexpr float SpreadTime = 0.4f; // in which icons leave one after the other

GameObjectPool& Pool()
{
    return State::StateObjectPool::Current();
}

Vec3 InInterface(Vec2 screen)
{
    return GlobalVars::cameraUI->ScreenToWorld(screen);
}

// Moves the completion out at one index, and gives an empty one at all others.
Completion OnlyAt(int index, int wanted, Completion& completion)
{
    return index == wanted ? std::move(completion) : Completion();
}

std::string_view LandingSound(MergeReward::RewardType type)
{
    using enum MergeReward::RewardType;
    switch (type) {
    case Star:
    case TileCoin: return "sound_starhit";
    case Diamond: return "sound_gemhit";
    case Heart: return "sound_energyhit";
    case Exp: return "sound_exphit";
    default: return {};
    }
}

// One picture between two screen points; the target bumps when it lands.
void FlyPicture(const std::string& icon, Vec2 from, Ref<Node> to, float delay, Completion landed)
{
    AgileManager::Mode1("ItemFly")
        ->Image(icon)
        .MoveFromToByScreen(from, UIResPanel::ScreenPointOf(*to))
        .Delay(delay)
        .OpenEndTrigger()
        .SetTriggers("ItemFly_Icon", to)
        .OnAllComplete(std::move(landed))
        .Play();
}

} // namespace

int UIResPanel::FlyerCount(int count)
{
    constexpr std::pair<int, int> Caps[] = {{121, 50}, {51, 30}, {31, 25}}; // from this count on, so many icons
    for (const auto& [from, icons] : Caps) {
        if (count >= from)
            return icons;
    }
    return count;
}

Vec2 UIResPanel::ScreenPointOf(const Node& node)
{
    Ref<Camera> seenBy;
    for (const Ref<Camera>& camera : Camera::All(node.GetWorld())) {
        if (!camera->Sees(node.Layer()) || camera->Target())
            continue;
        const Vec2 point = camera->WorldToScreen(node.WorldPosition()), size = camera->TargetSize();
        if (Box{0, 0, size.x, size.y}.Contains(point))
            return point;
        seenBy = camera;
    }
    return (seenBy ? seenBy : GlobalVars::cameraUI)->WorldToScreen(node.WorldPosition());
}

Ref<Node> UIResPanel::GetRewardObj(RewardType type)
{
    const Counter* const counter = CounterOf(type);
    return counter ? counter->icon : nullptr;
}

Vec3 UIResPanel::GetRewardPos(RewardType type)
{
    const Ref<Node> icon = GetRewardObj(type);
    return icon ? icon->WorldPosition() : Vec3();
}

// An offset in pixels; the more icons there are, the wider they scatter.
Vec2 UIResPanel::GetRandomPos(int count)
{
    const float angle = float(random.Range(0, 6));
    const float radius = 0.7f * float(random.Range(0, std::clamp(count * 10, 50, 150)));
    const Vec2 offset{std::cos(angle) * radius * 1.1f, std::sin(angle) * radius * 1.3f + 1};
    return offset * Canvas::Of(*transform)->ScaleFactor();
}

void UIResPanel::PlayCollectEffect(Ref<Node> from, RewardType type, int count, Completion onComplete, bool simpleMode,
                                   int yPos)
{
    const Vec2 start = ScreenPointOf(from ? *from : *transform);
    if (type == RewardType::TileCoin)
        return FlyTileCoins(start, count, std::move(onComplete), yPos);
    if (Counter* const counter = CounterOf(type))
        return FlyToCounter(*counter, start, FlyerCount(count), std::move(onComplete), simpleMode, yPos);

    const SkinManager& skins = *SkinManager::Instance;
    const std::string icon = MergeReward(type, count).GetRewardIcon();
    switch (type) {
    case RewardType::LittleGameHeart:
        MessageCenter::SendMessage(MessageName::ON_LITTLE_GAME_HEART_CHANGE);
        return onComplete();
    case RewardType::Puzzle:
    case RewardType::PetPuzzle: return FlyPuzzle(icon, start, count, std::move(onComplete));
    case RewardType::Skin: return FlySkin(icon, start, count, std::move(onComplete));
    case RewardType::Gold:
    case RewardType::Silver:
    case RewardType::Copper:
    case RewardType::Bingo:
        return PlayCollect("c_icon_" + ToLower(EnumName(type)), start, m_levelIcon, count, std::move(onComplete));
    case RewardType::HeadSkin:
        return PlayCollect(skins.GetHeadIcon(skins.m_newHeadID), start, m_imageHead->GetNode(), 1,
                           std::move(onComplete));
    case RewardType::HeadFrameSkin:
        return PlayCollect(skins.GetFrameIcon(skins.m_newFrameID), start, m_imageHead->GetNode(), count,
                           std::move(onComplete));
    default: GameDebug::LogError("UIResPanel", "不支持的资源类型:" + std::string(EnumName(type))); return onComplete();
    }
}

// ---- To a counter

void UIResPanel::FlyToCounter(Counter& counter, Vec2 from, int count, Completion onComplete, bool simpleMode, int yPos)
{
    if (count < 1)
        return onComplete();
    if (!Activite()) { // the icons would fly unseen
        Announce(counter, count);
        return onComplete();
    }

    counter.highlight->Highlight_Begin();
    if (!simpleMode)
        PlayBurst(from);
    const float timeScale = 0.5f + float(yPos) * 0.0625f;
    for (int i = 0; i < count; ++i) {
        const Ref<Node> flyer = MakeFlyer(counter);
        Completion landing = Landing(counter, flyer, i, count, OnlyAt(i, count - 1, onComplete));
        if (simpleMode)
            FlyToIcon(flyer, InInterface(from), counter.icon, 1, SpreadTime / float(count) * float(i),
                      std::move(landing));
        else
            FlyInTwoLegs(flyer, from, counter.icon, i, count, timeScale, std::move(landing));
    }
}

// Outside a stage, the counter is shown only during the flight and a moment after it.
void UIResPanel::FlyTileCoins(Vec2 from, int count, Completion onComplete, int yPos)
{
    constexpr float ReadingTime = 0.8f;
    if (count < 1)
        return onComplete();
    Lock shown = m_forceShowTileCoin.Close();
    RefreshThirdCounter();
    ForceRebuildLayout(transform);
    m_textTileCoin->SetText(ToText(std::max(LocalUser::Current()->TileCoin() - count, 0)));

    Completion hide{*this, [this, shown = std::move(shown)]() mutable {
                        shown.Open();
                        RefreshThirdCounter();
                    }};
    Completion landed{*this, [this, hide = std::move(hide), onComplete = std::move(onComplete)]() mutable {
                          Tween::Wait(*this, ReadingTime).OnComplete(std::move(hide));
                          onComplete();
                      }};
    FlyToCounter(*CounterOf(RewardType::TileCoin), from, FlyerCount(count), std::move(landed), false, yPos);
}

void UIResPanel::PlayBurst(Vec2 from)
{
    const Vec3 place = InInterface(from);
    GameAudioManager::PlaySound("sound_sourcespread");
    EffectManager::CreateEffect<ParticleEffect>("Effect_CollectingExplosion")
        ->SetTarget(effectParent)
        .SetPosition({place.x, place.y})
        .SetScale({100, 100, 1})
        .Play();
}

// Hidden until its flight starts.
Ref<Node> UIResPanel::MakeFlyer(const Counter& counter)
{
    constexpr int Variants = 4;
    const Ref<Node> flyer =
        Pool().CreatePrefab(std::string(counter.flyer) + ToText(random.Range(1, Variants + 1)), effectParent);
    const float size = 10 * float(random.Range(7, 10));
    flyer->SetScale({size, size, 1});
    flyer->SetActive(false);
    return flyer;
}

// First out to a scattered point, each at its own speed, then to the counter. Icon 0 lands first and the last icon
// last: the counter counts from the one to the other.
void UIResPanel::FlyInTwoLegs(Ref<Node> flyer, Vec2 from, Ref<Node> to, int index, int count, float timeScale,
                              Completion landing)
{
    constexpr float Fastest = 1, Slowest = 3;
    const float slowness = index == 0 ? Fastest : index == count - 1 ? Slowest : random.Range(Fastest, Slowest);
    const Vec3 scattered = InInterface(from + GetRandomPos(count));
    AgileManager::Mode2("UIEffect_DiamondFlyToPanel1", flyer)
        ->MoveFromTo(InInterface(from), scattered)
        .SetTimeScale(slowness)
        .BanOriginal()
        .OnAllComplete({*this,
                        [=, landing = std::move(landing)]() mutable {
                            if (!flyer || !flyer->IsActiveInTree()) // the panel was hidden meanwhile
                                return landing();
                            FlyToIcon(flyer, scattered, to, timeScale, 0, std::move(landing));
                        }})
        .Play();
}

void UIResPanel::FlyToIcon(Ref<Node> flyer, Vec3 from, Ref<Node> to, float timeScale, float delay, Completion landing)
{
    AgileManager::Mode2("UIEffect_DiamondFlyToPanel", flyer)
        ->MoveFromTo(from, to->WorldPosition())
        .SetTimeScale(timeScale)
        .Delay(delay)
        .OpenEndTrigger()
        .SetTriggers("ItemFly_Icon", to)
        .OnAllComplete(std::move(landing))
        .Play();
}

// The counter starts counting when the first icon lands. The last one ends the flight.
Completion UIResPanel::Landing(Counter& counter, Ref<Node> flyer, int index, int count, Completion onComplete)
{
    Lock awaited = index == 0 ? counter.awaitsFlight.Close() : Lock();
    return {*this, [=, &counter, awaited = std::move(awaited), onComplete = std::move(onComplete)]() mutable {
                Pool().BackToPool(flyer);
                GameVibrationManager::Haptic();
                if (const std::string_view sound = LandingSound(counter.type); !sound.empty())
                    GameAudioManager::PlaySound(sound);
                awaited.Open();
                if (index == 0)
                    Announce(counter, count);
                if (index == count - 1)
                    counter.highlight->Highlight_End();
                onComplete();
            }};
}

void UIResPanel::Announce(const Counter& counter, int count)
{
    if (counter.type == RewardType::Exp)
        MessageCenter::SendMessage(counter.message);
    else if (!counter.message.empty())
        MessageCenter::SendMessage(counter.message, count);
}

// ---- Pictures

void UIResPanel::PlayCollect(const std::string& icon, Vec2 from, Ref<Node> to, int count, Completion onComplete)
{
    constexpr int MostPictures = 10;
    constexpr float LongestDelay = 0.3f;
    count = std::min(count, MostPictures);
    if (count < 1 || !to)
        return onComplete();
    const Share allLanded(std::move(onComplete));
    for (int i = 0; i < count; ++i)
        FlyPicture(icon, from + GetRandomPos(count), to, i == 0 ? 0 : random.Range(0.f, LongestDelay), allLanded);
}

void UIResPanel::FlyPuzzle(const std::string& icon, Vec2 from, int count, Completion onComplete)
{
    Lock shown = m_forceShowPuzzleBlock.Close();
    RefreshThirdCounter();
    ForceRebuildLayout(transform);
    PlayCollect(icon, from, m_buttonBlock->GetNode().IsActive() ? m_blockIcon : m_starIcon, count,
                {*this, [this, shown = std::move(shown), onComplete = std::move(onComplete)]() mutable {
                     onComplete();
                     shown.Open();
                     RefreshThirdCounter();
                 }});
}

void UIResPanel::FlySkin(const std::string& icon, Vec2 from, int count, Completion onComplete)
{
    PlayCollect(icon, from, HudHub::Instance->RefreshSkinBtn(), count,
                {*this, [onComplete = std::move(onComplete)]() mutable {
                     onComplete();
                     HudHub::Instance->RefreshSkinBtn();
                 }});
}

void UIResPanel::PlayCollectStar(Ref<Node> from, int count, Completion onComplete)
{
    PlayCollectStarByScreen(ScreenPointOf(*from), count, std::move(onComplete));
}

void UIResPanel::PlayCollectStarByScreen(Vec2 from, int count, Completion onComplete)
{
    constexpr float Interval = 0.1f;
    Completion firstLanded{*this, [onComplete = std::move(onComplete)]() mutable {
                               LocalUser::Current()->RefreshAddStar(0);
                               onComplete();
                           }};
    for (int i = 0; i < std::max(count, 1); ++i)
        FlyPicture("c_build_1", from, m_starIcon, Interval * float(i), OnlyAt(i, 0, firstLanded));
}

// ---- Spending

void UIResPanel::PlayUseStar(Ref<Node> to, int count, Completion onLastStart, Completion onAllComplete)
{
    constexpr double CountTime = 0.2;
    const Vec3 target = InInterface(ScreenPointOf(*to));
    for (int i = 0; i < count; ++i) {
        const Ref<Node> star = Pool().CreatePrefab("Effect_StarFly", effectParent);
        star->SetActive(false);
        const auto started = std::make_shared<Completion>(OnlyAt(i, count - 1, onLastStart));
        AgileManager::Mode2("UIEffect_UseCoinFly", star)
            ->MoveFromTo(m_starIcon->WorldPosition(), target)
            .Delay(SpreadTime / float(count) * float(i))
            .Sound("sound_coin_use")
            .OpenStartTrigger()
            .SetTriggers("UI_ItemToButton", m_buttonStar->GetNode())
            .OnStart({*this,
                      [this, started, left = count - 1 - i](Ref<Node>) {
                          NumberEffect::DONumber(m_textStar, LocalUser::Current()->Star() + left, CountTime);
                          (*started)();
                      }})
            .OnAllComplete({*this,
                            [star, i, done = OnlyAt(i, 0, onAllComplete)]() mutable {
                                GameVibrationManager::Haptic();
                                Pool().BackToPool(star);
                                if (i == 0)
                                    LocalUser::Current()->RefreshUseStar(0);
                                done();
                            }})
            .Play();
    }
}

void UIResPanel::PlayUseTileCoin(int count)
{
    const Ref<Node> label = Pool().CreatePrefab("UIEffect_UseCoin", m_tileCoinIcon);
    FindComponent<Label>(label, "TextCoinCount")->SetText("-" + ToText(count));
    AgileManager::Mode2("UseCoinFly", label)
        ->AutoOriginal()
        .OnAllComplete({*this, [label] { Pool().BackToPool(label); }})
        .Play();
}

} // namespace fernhill
