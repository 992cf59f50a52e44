#include "content/stories/Places.h"

#include "engine/base/values/Text.h"

namespace fernhill::content {

namespace {

const Place& Named(const std::map<std::string, Place>& places, const Source& name, const std::string& kind)
{
    const auto found = places.find(name.text);
    if (found == places.end())
        name.Fail("there is no " + kind + " '" + name.text + "'");
    return found->second;
}

std::string Cell(const std::vector<std::string>& items)
{
    return items.empty() ? "-1" : engine::Join(items, ",");
}

std::string Cell(const std::vector<const Place*>& places)
{
    std::vector<std::string> ids;
    for (const Place* place : places)
        ids.push_back(std::to_string(place->id));
    return Cell(ids);
}

Place::Train ReadTrain(const Source& row)
{
    Place::Train train{.isSeenComing = row.Find("show") != nullptr, .isSeenLeaving = row.Find("clear") != nullptr};
    if (train.isSeenLeaving) {
        const std::vector<float> way = row.Need("camera").ToNumbers(2);
        train.camera = {way[0], way[1]};
    }
    return train;
}

template <class T>
void Append(std::vector<T>& list, const std::vector<T>& more)
{
    list.insert(list.end(), more.begin(), more.end());
}

} // namespace

Places::Places(const std::filesystem::path& townFolder)
{
    for (const std::filesystem::path& file : FilesIn(townFolder)) {
        const Source map = Source::Read(file);
        const int index = map.Need("index").ToInt();
        const std::vector<float> chapters = map.Need("chapters").ToNumbers(2);
        Map& place = m_maps.emplace_back(Map{index, int(chapters[0]), int(chapters[1]), {}, 0});
        if (const Source* const states = map.Find("states")) {
            place.states = states->Need("item").text;
            place.statesFrom = states->Need("from").ToInt();
        }
        for (const auto& [name, row] : map["buildings"].members) {
            const std::string picture = "House_" + (row.Find("picture") ? row["picture"].text : name);
            m_buildings[name] = {name,
                                 index,
                                 row.Need("id").ToInt(),
                                 row.Need("at").ToValue(),
                                 picture,
                                 int(row["attachments"].items.size())};
        }
        for (const auto& [name, row] : map["debris"].members) {
            const std::span<const Source> pieces = row.Need("pieces").Items();
            Place& place = m_debris[name] = {name, index, row.Need("id").ToInt(), row.Need("at").ToValue(),
                                             pieces.empty() ? "" : "Mission_" + pieces.front().text};
            if (const Source* train = row.Find("train"))
                place.train = ReadTrain(*train);
        }
    }
}

const Place& Places::Building(const Source& name) const
{
    return Named(m_buildings, name, "building");
}

const Place& Places::Debris(const Source& name) const
{
    return Named(m_debris, name, "debris");
}

const Place& Places::Any(const Source& name) const
{
    return Named(m_debris.contains(name.text) ? m_debris : m_buildings, name, "building or debris");
}

MapChange MapChange::Read(const Source& mission, const Places& places)
{
    MapChange change;
    for (const Source& name : mission["clear"].Items())
        change.clearJungle.push_back(&places.Debris(name));
    for (const Source& name : mission["drop"].Items())
        change.showJungle.push_back(&places.Debris(name));
    for (const Source& name : mission["show"].Items())
        change.showBuilding.push_back(&places.Building(name));
    for (const Source& name : mission["restore"].Items())
        change.building.push_back(&places.Building(name));
    for (const auto& [building, number] : mission["attach"].members) {
        const Attachment attachment{&places.Building(number.WithText(building)), number.ToInt()};
        if (attachment.number < 1 || attachment.number > attachment.building->attachments)
            number.Fail("'" + building + "' has no attachment " + number.text);
        change.buildingAttach.push_back(attachment);
    }
    return change;
}

void MapChange::Add(const MapChange& other)
{
    Append(clearJungle, other.clearJungle);
    Append(showJungle, other.showJungle);
    Append(showBuilding, other.showBuilding);
    Append(building, other.building);
    Append(buildingAttach, other.buildingAttach);
}

const Place* MapChange::Subject() const
{
    for (const auto* places : {&building, &showBuilding, &showJungle, &clearJungle}) {
        if (!places->empty())
            return places->front();
    }
    return buildingAttach.empty() ? nullptr : buildingAttach.front().building;
}

void MapChange::WriteTo(engine::Value& row) const
{
    std::vector<std::string> attachments;
    for (const auto& [place, number] : buildingAttach)
        attachments.push_back(engine::Format("{0}-{1}", place->id, number));
    row.Set("building", Cell(building));
    row.Set("buildingAttach", Cell(attachments));
    row.Set("clearJungle", Cell(clearJungle));
    row.Set("showJungle", Cell(showJungle));
    row.Set("showBuilding", Cell(showBuilding));
}

} // namespace fernhill::content
