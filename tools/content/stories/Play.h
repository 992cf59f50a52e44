#pragma once

#include "content/stories/Cast.h"

namespace fernhill::content {

// Turns the beats of one scene into its story script, its skip script and its end script.
// A new kind of beat is an operation here and a line in the table of Beat.
class Play {
public:
    struct Setting {
        std::string name;       // "5-3-2", "start"
        bool isMission = false; // it waits for the mission window to close
        Progress progress;
        MapChange change;
        int opensChapter = 0, endsChapter = 0;
        Vec2 chapterMiddle; // of all that it mends
        int nextMap = 0;    // the map it leads to, from 1
    };

    // What all scenes are made with.
    struct Theatre {
        const Places& places;
        const Ways& ways;
        const Cast& cast;
        Names& names;
    };

    // `at` stands for the scene in error messages. Without beats it looks at the place and changes it.
    Play(Setting setting, const Source& at, const Source& beats, const Theatre& theatre);

    std::vector<engine::Value> Templates() const;
    const Source& Texts() const { return m_texts; }          // its lines, by key
    const std::string& Printed() const { return m_printed; } // for somebody who reads the tale

private:
    using Actions = LinearScript::Actions;

    struct Actor {
        const Cast::Person* person = nullptr;
        const Place* place = nullptr;
        int slot = 0;
        Vec2 spot;
    };

    void Begin(const Source& at);
    void End(const Source& at);
    void Beat(const Source& line);

    // --- Beats
    void Look(const Source& target);
    void Change(const Source& at);
    void Name(const Source& whom);
    void Pause(const Source& seconds);
    void Variables(const Source& firstValues);

    // --- Beats with people: Play_People.cpp
    void At(const Source& place);
    void Here(const Source& who);
    void Walk(const Source& who);
    void Run(const Source& who);
    void Leave(const Source& who);
    void Board(const Source& who);
    void Hold(const Source& what);
    void Act(const std::string& clip, const Source& who);
    void Say(const std::vector<std::string>& how, const Source& line);

    void Go(const Source& who, float speed, std::string_view clip);
    void Vanish(const Source& who);
    Vec2 SpotOf(const Actor& actor) const;
    Actor& Enter(const std::string& name, const Source& at);
    Actor& OnStage(const std::string& name, const Source& at);
    engine::Value WalkTo(Actor& actor, Vec2 spot, float speed, std::string_view clip, const Source& at);
    Actions MakeRoom(const Place& place, const Source& at);
    void FollowWrittenWalk(const engine::Value& action, const Source& at);
    void ExpectWaysHome(const Source& at) const;
    engine::Value OpenBox(const Actor& speaker, std::string_view mood, const Source& at);
    size_t SideOf(const Actor& speaker);
    engine::Value BeginGesture(const Actor& actor, std::string_view clip, const Source& at);
    Actions EndGesture(const Source& at);
    void CloseBox();

    // --- What beats are made of
    void Show(Actions together);                       // closes the dialogue box first; left out by the skip script
    void Apply(Actions together);                      // also done by the skip script
    void LookAt(const Place& place, const Source& at); // unless it is in view
    void ShowView(const Source& at);                   // brings the camera back to `m_shown`
    engine::Value CameraTo(const Place& place, const Source& at);
    void Tell(const std::string& direction);
    MapChange Done() const { return m_hasChanged ? m_setting.change : MapChange(); }
    void Mend(const Place& place, const Source& at);
    void ChangeDebris(const std::vector<const Place*>& debris, std::string_view action, const Source& at);
    void MoveTrain(const Place& place, bool isComing, const engine::Value& change, const Source& at);
    void Wait(float seconds, const Source& at);
    void Banner(std::string_view screen, int chapter, const Source& at);

    Setting m_setting;
    const Places& m_places;
    const Ways& m_ways;
    const Cast& m_cast;
    Names& m_names;
    LinearScript m_story, m_skip, m_end;
    Source m_texts;
    std::string m_printed;
    bool m_hasChanged = false;

    const Place* m_stage = nullptr;  // where people gather
    const Place* m_shown = nullptr;  // what is in view while they talk
    const Place* m_seen = nullptr;   // what the camera looks at now
    std::set<const Place*> m_mended; // nobody stands before these
    std::map<std::string, Actor> m_actors;
    const Cast::Person* m_gesturing = nullptr; // is in a loop that the next beat ends

    bool m_isBoxOpen = false;
    std::array<const Cast::Person*, 2> m_portraits{}; // left and right
    size_t m_lastSide = 0;
};

} // namespace fernhill::content
