#pragma once

#include "engine/base/errors/Log.h"
#include "engine/canvas/Install.h"
#include "engine/scene/Install.h"
#include "engine/scene/SceneTest.h"
#include "engine/scene/Template.h"
#include "ui/Install.h"
#include "ui/animation/AgileDB.h"
#include "ui/windows/UIWindowAnimation.h"

namespace fernhill {

// A world with the animations that a test brings, written as in the tables.
class AgileTest : public SceneTest {
protected:
    AgileTest()
    {
        InstallScene();
        InstallCanvas();
        InstallUi();
        Log::SetSink([this](LogLevel level, std::string_view, std::string_view text) {
            if (level == LogLevel::Error)
                log.emplace_back(text);
        });
    }
    ~AgileTest() override { Log::SetSink(nullptr); }

    template <class T>
    static void Add(std::vector<T>& table, std::string_view record)
    {
        table.push_back(*FromRecordJson<T>(record));
    }

    // Its steps use whatever the tables have for their names.
    void AddAgile(std::string name, std::vector<std::string> steps)
    {
        Agile& agile = tables.agiles.emplace_back();
        agile.Name = std::move(name);
        for (std::string& step : steps) {
            AgileData& data = agile.datas.emplace_back();
            data.name = std::move(step);
            data.usePos = data.useScale = data.useRotation = data.useAlpha = data.useColor = true;
        }
    }

    // What was added until now can be played.
    void Publish() { db.emplace(std::move(tables)); }

    Node& Build(std::string_view tree) { return NodeTemplate::Build(Value::Parse(tree), world); }

    AgileTables tables;
    std::optional<AgileDB> db;
    std::vector<std::string> log;
};

} // namespace fernhill
