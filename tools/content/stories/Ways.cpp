#include "content/stories/Ways.h"

#include "engine/base/values/Text.h"

#include <algorithm>

namespace fernhill::content {

namespace {

std::vector<std::string> OpenedBy(const MapChange& change)
{
    std::vector<std::string> names;
    for (const auto* places : {&change.clearJungle, &change.building}) {
        for (const Place* place : *places)
            names.push_back(place->name);
    }
    return names;
}

} // namespace

Progress Progress::Read(const std::string& written, const Source& at)
{
    const std::vector<std::string> numbers = engine::Split(written, '-');
    if (numbers.size() != 2 || !engine::ParseInt(numbers[0]) || !engine::ParseInt(numbers[1]))
        at.Fail("'" + written + "' is no chapter and step such as 3-2");
    return {*engine::ParseInt(numbers[0]), *engine::ParseInt(numbers[1])};
}

bool Progress::operator<(const Progress& other) const
{
    constexpr int FirstOfIntroduction = 40;
    const auto order = [](Progress one) {
        return std::tuple(one.chapter < FirstOfIntroduction, one.chapter, one.step);
    };
    return order(*this) < order(other);
}

void Ways::Note(const MapChange& change, Progress step)
{
    for (const std::string& name : OpenedBy(change))
        m_openedIn[name] = step;
}

Vec2 Ways::StandAt(const Place& place, int slot) const
{
    return m_walks(place.map).StandAt(place.name, slot).value();
}

Vec2 Ways::StandBeside(const Place& place, int slot) const
{
    return m_walks(place.map).StandBeside(place.name, slot).value();
}

Vec2 Ways::Approach(const Place& place, int slot) const
{
    constexpr int Steps = 36, StepsPerSlot = 3; // of sub-cells
    return m_walks(place.map).PointAlong(StandAt(place, slot), {slot % 2 ? 1.f : -1.f, 0.1f},
                                         Steps + slot * StepsPerSlot);
}

void Ways::ExpectRoute(Vec2 from, const Place& place, Vec2 to, Progress now, const MapChange& done,
                       const Source& at) const
{
    const std::vector<std::string> justOpened = OpenedBy(done);
    const auto isInTheWay = [&](const std::string& name) {
        const auto opened = m_openedIn.find(name);
        return !(opened != m_openedIn.end() && opened->second < now) && !std::ranges::count(justOpened, name);
    };
    if (!m_walks(place.map).HasRoute(from, to, isInTheWay))
        at.Fail(engine::Format("there is no route to '{0}' in step {1}-{2}", place.name, now.chapter, now.step));
}

} // namespace fernhill::content
