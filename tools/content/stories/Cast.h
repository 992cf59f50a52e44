#pragma once

#include "content/stories/Scripts.h"
#include "content/stories/Ways.h"

namespace fernhill::content {

// The people of the tale, from stories/tale/cast.yaml. Makes their portraits, their idle and reaction scripts, and the
// scripts that set each chapter's map up.
class Cast {
public:
    struct Stop {
        const Place* place;
        Vec2 spot;
        int slot;
        std::string clip, thing; // what they do there, and what they hold meanwhile
        Source at;
    };
    struct Round {
        Progress from;
        std::vector<Stop> stops; // none when they have left the map
        int map = 0;
    };
    struct Person {
        std::string name, role;
        std::vector<Round> rounds; // in the order of the tale
        Source source;

        const Round* RoundAt(int map, Progress now) const; // none before the first one

        // --- Actions
        engine::Value Do(const Source& at, std::string_view action,
                         std::initializer_list<engine::Value::Member> fields = {}) const;
        engine::Value Walk(const Source& at, Vec2 to, float speed, std::string_view clip = "walk") const;
        engine::Value TurnInwards(const Source& at, int slot) const;
        engine::Value PutAway(const Source& at) const;
    };

    static constexpr std::array<std::string_view, 6> Moods{"Happy", "Laugh", "Surprised", "Thinking", "Sad", "Wink"};

    // Adds the name plates and remarks to `texts`.
    Cast(const Source& written, const Places& places, const Ways& ways, Names& names, Source& texts);

    const Person* Find(std::string_view name) const;
    const std::vector<engine::Value>& Templates() const { return m_templates; }
    std::string Remarks() const; // as they are printed with the tale

private:
    void ReadRounds(const Member& written, Person& person);
    void AddPortraits(const Person& person);
    void AddIdleScript(const Person& person, int map);
    void AddRound(StateList& script, const Person& person, const Round& round, const std::string& state) const;
    void AddRemarks(const Person& person, Source& texts);
    void AddSetUpScripts(const Places::Map& map, const Source& at);

    const Places& m_places;
    const Ways& m_ways;
    Names& m_names;
    std::vector<Person> m_people;
    std::map<const Place*, std::vector<std::string>> m_visitors; // each has a slot of their own
    std::vector<engine::Value> m_templates;
};

engine::Value PointValue(Vec2 point);
std::vector<std::string> Words(std::string_view text);

} // namespace fernhill::content
