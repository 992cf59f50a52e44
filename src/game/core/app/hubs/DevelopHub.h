#pragma once

#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"

#include <map>

namespace fernhill {

// Thrown by a row's command before it has changed anything. The panel shows the text as a tip and stays open.
struct DevRefusal : GameError {
    using GameError::GameError;
};

// What the controls of a row hold when its command runs.
struct DevInput {
    std::vector<std::string> texts;   // of its fields
    int choice = -1;                  // in its list; -1 when that is empty
    bool isOn = false;                // its toggle
    std::function<void()> closePanel; // for a command that goes on to open a window or a story

    int Number(size_t field = 0) const;         // 0 when the text is no number
    int RequiredNumber(size_t field = 0) const; // refuses such a text
};

// One line of a developer panel. The names become those of its nodes; the words are English and not translated.
struct DevRow {
    // Which control runs the command: a button, a toggle, the row's list, or its field when the editing ends.
    enum class Kind { Button, Toggle, List, Field };

    struct Field {
        std::string name; // a later row that names it again reads the same field
        std::string hint = "0";
        std::function<std::string(int choice)> text; // optional: set at each opening and each choice in the list
        bool isNumber = true;
    };
    struct List {
        std::string name; // empty: the row has none
        std::function<std::vector<std::string>()> entries;
        std::function<int()> chosen; // optional; else the first
    };
    struct Readout {
        std::string name; // empty: the row has none
        std::function<std::string()> text;
    };

    std::string control, label;
    Kind kind = Kind::Button;
    std::string verb = "Run"; // on the button
    std::vector<Field> fields;
    List list;
    Readout readout;                 // a line below the label, refreshed after every command
    std::function<bool()> isOn;      // of a toggle
    std::function<bool()> isOffered; // optional
    std::function<void(const DevInput&)> command;
    bool closes = false; // the panel, after the command
};

// The rows of the developer panels. Each room adds its own in its DevRows.cpp; see game/develop/README.md.
struct DevelopHub : Hub, Single<DevelopHub> {
    // UIDevelop shows those up to Unused, UITest shows Missions and the rest.
    enum class Section {
        Player,
        Missions,
        Board,
        Features,
        Ranking,
        Adverts,
        Data,
        Diagnostics,
        Unused,
        Map,
        Car,
        Switches
    };
    friend ENUM_NAMES(Section, Player, Missions, Board, Features, Ranking, Adverts, Data, Diagnostics, Unused, Map, Car,
                      Switches)

    DevelopHub() : Hub("DevelopHub") {}

    void Add(Section section, DevRow row) { rows[section].push_back(std::move(row)); }

    std::map<Section, std::vector<DevRow>> rows;
};

} // namespace fernhill
