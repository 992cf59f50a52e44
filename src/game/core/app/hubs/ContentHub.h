#pragma once

#include "framework/data/DataSetting.h"
#include "framework/wiring/Hub.h"
#include "framework/wiring/Instance.h"
#include "game/core/tables/TableFields.h"

namespace fernhill {

// What rooms bring besides code: their tables and the bundles of their screens.
//
//     ContentHub& content = *ContentHub::Instance;
//     content.AddTable<BingoConfig>([] { return CheckBingo(*BingoConfig::Instance); });
//     content.bundles.push_back({.names = {"ui/ui_bingo_common"},
//                                .soon = [] { return PlayerFacts::IsNear(BingoConfig::Instance->openLevel); }});
struct ContentHub : Hub, Single<ContentHub> {
    ContentHub() : Hub("ContentHub") {}

    using Faults = std::vector<std::string>;

    // --- Tables. All are loaded before the first screen; one that is missing stops the start.
    struct TableType {
        const Kind& kind;
        std::unique_ptr<DataSetting> (*make)(); // with the record's defaults
        Task<> (*load)();                       // on a worker thread, see DataSetting::WaitThreadLoadComplete
    };
    std::vector<TableType> tables;

    template <class T>
    void AddTable()
    {
        tables.push_back({KindOf<T>, []() -> std::unique_ptr<DataSetting> { return std::make_unique<T>(); },
                          [] { return DataSetting::RuntimeThreadLoad<T>(false); }});
        CheckFields<T>();
    }
    template <class T>
    void AddTable(std::function<Faults()> check)
    {
        AddTable<T>();
        checks.push_back(std::move(check));
    }

    // --- What `fernhill --check-content` asks: faults that would keep a feature from working
    std::vector<std::function<Faults()>> checks;

    template <class T>
    void CheckFields() // of a table that its feature loads by itself
    {
        checks.push_back([] { return UnreadFields(std::string(RecordName<T>()), KindOf<T>); });
    }

    // --- Bundles
    struct Bundles {
        std::vector<std::string> names;
        std::function<bool()> withMap; // whether the map waits for them
        std::function<bool()> soon;    // whether to load them during play; asked on the map and at each new level
        bool autoLoadAtlas = true;     // else pictures are loaded when a window shows them
        Callback<> onLoaded;           // for each that `soon` has loaded
    };
    std::vector<Bundles> bundles;
};

} // namespace fernhill
