#pragma once

#include "content/stories/Places.h"
#include "content/stories/Scripts.h"

namespace fernhill::content {

// Turns the beats of one scene into its story script, its skip script and its end script.
// A new kind of beat is an operation here and a line in the table of Beat.
class Play {
public:
    struct Setting {
        std::string name;       // "5-3-2", "start"
        bool isMission = false; // it waits for the mission window to close
        MapChange change;
        int opensChapter = 0, endsChapter = 0;
        int nextMap = 0; // the map it leads to, from 1
    };

    // `at` stands for the scene in error messages. Without beats it looks at the place and changes it.
    Play(Setting setting, const Source& at, const Source& beats, const Places& places, Names& names);

    std::vector<engine::Value> Templates() const;

private:
    using Actions = LinearScript::Actions;

    void Begin(const Source& at);
    void End(const Source& at);
    void Beat(const Source& line);

    // --- Beats
    void Look(const Source& target);
    void Change(const Source& at);
    void Name(const Source& whom);
    void Pause(const Source& seconds);
    void Variables(const Source& firstValues);

    void Show(Actions together);  // left out by the skip script
    void Apply(Actions together); // also done by the skip script
    void LookAt(const Place& place, const Source& at);
    void ChangeDebris(const std::vector<const Place*>& debris, std::string_view action, const Source& at);
    void Wait(float seconds, const Source& at);
    void Banner(std::string_view screen, int chapter, const Source& at);

    Setting m_setting;
    const Places& m_places;
    Names& m_names;
    LinearScript m_story, m_skip, m_end;
    const Place* m_seen = nullptr; // what the camera looks at
    bool m_hasChanged = false;
};

} // namespace fernhill::content
