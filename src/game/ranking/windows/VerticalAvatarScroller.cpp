/*
 * Rolls a column of five heads past a frame and stops at a chosen one. InitializeAvatars has to
 * come first: it finds the nodes, measures a head and draws the order of the heads and their
 * frames. StartScroll then lets OnUpdate move the content until Stop, reached by time or by a
 * second StartScroll, puts the target in place. One callback runs at the stop, the other after the
 * effect's second.
 */
#include "game/ranking/windows/VerticalAvatarScroller.h"

#include "engine/scene/World.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/core/player/SkinManager.h"
#include "game/core/tables/SkinConfig.h"
#include "game/core/util/GameRandom.h"
#include "ui/effects/EffectManager.h"

namespace fernhill {

namespace {
constexpr float EffectTime = 1; // seconds
}

void VerticalAvatarScroller::InitializeAvatars(int roleId, int newFrameId)
{
    frame = FindComponent<Image>(GetNode(), "RollFrame");
    content = Part("Content");
    itemHeight = Part("Portrait_1")->Rect()->Size().y;
    frameId = newFrameId;
    isScrolling = isStop = false;
    currentSpeed = 0;
    m_onScrollFinish = m_onEffectFinish = {};
    RandomHead(roleId);
    content->Rect()->SetAnchoredPosition({});
}

// The opponent's head among four others; with few heads some come twice.
void VerticalAvatarScroller::RandomHead(int roleId)
{
    std::vector<int> others;
    for (const auto& head : SkinConfig::Instance->heads) {
        if (head.id != roleId)
            others.push_back(head.id);
    }
    Random::Shared().Shuffle(others);
    std::vector<int> heads{roleId};
    // The others are dealt out in turn until five heads are there: with others {7, 9} the list
    // becomes roleId, 7, 9, 7, 9. The test for an empty list also keeps the modulo from dividing
    // by zero.
    for (size_t i = 0; heads.size() < Heads; ++i)
        heads.push_back(others.empty() ? roleId : others[i % others.size()]);
    Random::Shared().Shuffle(heads);
    targetIndex = int(std::ranges::find(heads, roleId) - heads.begin());

    const auto& allFrames = SkinConfig::Instance->frames;
    for (int i = 0; i < Heads; ++i) {
        SetSprite(FindComponent<Image>(GetNode(), "Portrait_" + ToText(i + 1)),
                  SkinManager::Instance->GetHeadIcon(heads[size_t(i)]));
        frames[size_t(i)] = allFrames.empty() ? 0 : allFrames[size_t(GameRandom::Range(0, int(allFrames.size())))].id;
    }
}

void VerticalAvatarScroller::StartScroll(Callback<> onScrollFinish, Callback<> onEffectFinish)
{
    // isStop stays set until the next InitializeAvatars, so calls after the stop do nothing. The
    // callbacks of a call that stops the roll are dropped; those of the first call run.
    if (isScrolling)
        return isStop ? void() : Stop();
    isScrolling = true;
    startTime = GetWorld().Time().RealTime();
    m_onScrollFinish = std::move(onScrollFinish);
    m_onEffectFinish = std::move(onEffectFinish);
}

void VerticalAvatarScroller::OnUpdate()
{
    if (!isScrolling || isStop)
        return;
    const float seconds = GetWorld().Time().Delta();
    currentSpeed = std::min(currentSpeed + acceleration * seconds, scrollSpeed);
    float y = content->Rect()->AnchoredPosition().y + currentSpeed * seconds;
    if (y > content->Rect()->Size().y)
        y = 0;
    content->Rect()->SetAnchoredPosition({0, y});
    // With heads 100 high, y = 250 gives index 2. The clamp is needed because y may reach the
    // content's full height, where the division can go past the last head.
    ShowFrame(frames[size_t(std::clamp(int(y / itemHeight), 0, Heads - 1))]);
    if (GetWorld().Time().RealTime() > startTime + stopTime)
        Stop();
}

void VerticalAvatarScroller::Stop()
{
    isStop = true;
    // The strip jumps to its target from wherever it is: index 3 with heads 100 high gives 300.
    // The frame changes from the random ones to the one asked for.
    content->Rect()->SetAnchoredPosition({0, itemHeight * float(targetIndex)});
    ShowFrame(frameId);
    SafeCall(m_onScrollFinish);
    GameAudioManager::PlaySound("sound_race_reveal");
    EffectManager::CreateEffect<ParticleEffect>("UIEffect_Frog_Down")
        ->SetTarget(GetNode())
        .SetScale({100, 100, 1})
        .Play();
    Tween::Wait(this, EffectTime).OnComplete({this, [this] { SafeCall(m_onEffectFinish); }});
}

void VerticalAvatarScroller::ShowFrame(int id)
{
    SetSprite(frame, SkinManager::Instance->GetFrameIcon(id));
}

} // namespace fernhill
