/*
 * Plays several flights as one unit, in two ways. A ModeGroup collects settings until Play, which
 * makes one builder per member and staggers their starts. A Mode4Agile is itself the first flight
 * of a composite registered with Define; its Prepare builds the others as riders and attaches
 * them.
 */
#include "ui/animation/AgileGroups.h"

namespace fernhill {

// --- The same several times

AgileManager::ModeGroup& AgileManager::ModeGroup::MoveTo(Vec3 position)
{
    m_moveTo = position;
    return *this;
}

AgileManager::ModeGroup& AgileManager::ModeGroup::ScaleTo(Vec3 scale)
{
    m_scaleTo = scale;
    return *this;
}

AgileManager::ModeGroup& AgileManager::ModeGroup::RotateTo(Vec3 angles)
{
    m_rotateTo = angles;
    return *this;
}

AgileManager::ModeGroup& AgileManager::ModeGroup::SetTimeScale(float timeScale)
{
    m_timeScale = timeScale;
    return *this;
}

AgileManager::ModeGroup& AgileManager::ModeGroup::DelySapce(float seconds)
{
    m_dely = seconds;
    return *this;
}

AgileManager::ModeGroup& AgileManager::ModeGroup::OnStart(Event callback)
{
    m_onStart = std::move(callback);
    return *this;
}

AgileManager::ModeGroup& AgileManager::ModeGroup::OnComplete(Event callback)
{
    m_onComplete = std::move(callback);
    return *this;
}

void AgileManager::ModeGroup::Play()
{
    const int count = Count();
    if (count == 0)
        return m_onComplete({{}, -1, true});

    // The members share this copy, and the first to end empties it before calling it, so the rest
    // find it empty. IsOmega is thus true there only if the last member ends first.
    const auto onComplete = std::make_shared<Event>(m_onComplete);
    for (int i = 0; i < count; ++i) {
        const GroupEventArgs args{Target(i), i, i == count - 1};
        const std::shared_ptr<BaseMode> member = Member(i);
        // With 0.1 seconds between starts, three members wait 0, 0.1 and 0.2. Making them in this
        // loop lets the delays count from Play.
        member->Delay(m_dely * float(i)).SetTimeScale(m_timeScale).ScaleTo(m_scaleTo).RotateTo(m_rotateTo);
        if (m_moveTo != defaultPos)
            member->MoveTo(m_moveTo);
        member->OnStart([onStart = m_onStart, args](Ref<Node>) { onStart(args); });
        member->OnAllComplete([onComplete, args] { std::exchange(*onComplete, nullptr)(args); });
        member->Play();
    }
}

// --- Flights that carry each other

AgileManager::Mode4Agile::Mode4Agile(AgileComplex complex)
    : Mode1Agile(complex.datas.empty() ? complex.name : complex.datas.front().agileName),
      m_mergeData(std::move(complex))
{
    // The parameter has been moved from by now, so only the member may be read.
    if (!m_mergeData.datas.empty())
        Mode1Agile::Image(m_mergeData.datas.front().img).Depth(m_mergeData.datas.front().depth);
}

void AgileManager::Mode4Agile::Define(AgileComplex complex)
{
    s_complexes.push_back(std::move(complex));
}

std::shared_ptr<AgileManager::Mode4Agile> AgileManager::Mode4(std::string_view complex)
{
    const auto& all = Mode4Agile::s_complexes;
    const auto found =
        std::find_if(all.begin(), all.end(), [complex](const AgileComplex& one) { return one.name == complex; });
    // An unknown name gives a composite without flights, whose name the constructor then uses as
    // that of a single animation.
    return std::make_shared<Mode4Agile>(found != all.end() ? *found : AgileComplex{std::string(complex), {}});
}

AgileManager::Mode4Agile& AgileManager::Mode4Agile::Image(std::string sprite, Vec2 size)
{
    m_img = std::move(sprite);
    m_size = size;
    return *this;
}

void AgileManager::Mode4Agile::Prepare(UIAgileObject& carrier)
{
    const std::vector<AgileComplexData>& datas = m_mergeData.datas;
    std::vector<std::shared_ptr<Mode1Agile>> own; // of the first one's group
    for (size_t i = 1; i < datas.size(); ++i) {
        const AgileComplexData& data = datas[i];
        const auto rider = Mode1(data.agileName);
        const bool isOther = i + 1 == datas.size() && !m_img.empty();
        if (data.atlas != AgileMode1Type::Object)
            rider->Image(isOther ? m_img : data.img, isOther ? m_size : data.size);
        rider->Depth(data.depth);
        if (!m_orders.to.empty())
            rider->MoveFromTo(m_orders.from.value_or(Vec3()), m_orders.to.front());
        if (m_orders.rotateTo && m_orders.rotateTo != m_orders.rotateFrom)
            rider->RotateFromTo(m_orders.rotateFrom.value_or(Vec3()), *m_orders.rotateTo);
        // With groups 1, 1, 2, 2, 3 the second flight goes to own, the third opens a stage, the
        // fourth joins it and the fifth opens another. Flights of a later group must stand next to
        // each other, or they end up in separate stages.
        if (data.group == datas.front().group)
            own.push_back(rider);
        else if (data.group != datas[i - 1].group)
            Merge(rider);
        else
            MergeBrother(rider);
    }
    // Done after the loop, because the first group's riders share a stage with the next group;
    // without a next group the stage is made here.
    if (m_mergeItems.empty())
        m_mergeItems.emplace_back();
    m_mergeItems.front().insert(m_mergeItems.front().end(), own.begin(), own.end());
    Mode1Agile::Prepare(carrier);
}

} // namespace fernhill
