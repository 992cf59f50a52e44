#pragma once

namespace fernhill {

struct GameHubs;

// Fills the core's places in the hubs and registers its windows.
void InstallCore(GameHubs& hubs);

// Registers the core's components for layouts and its polymorphic types for tables.
void InstallCore();
void InstallCoreTables(); // a game without screens needs only these and the tables of its features
void AddCoreDevRows();    // its rows in the developer panels

} // namespace fernhill
