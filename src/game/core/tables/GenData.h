/*
 * Gives list tables their row types. GenData has no data members or methods; it only scopes the
 * structs. Each struct pairs members that carry defaults with a DESCRIBED line naming the same
 * members in the same order, so adding, renaming or removing a field means editing both places. A
 * freshly made row is all zeros, false and empty strings. Nothing here checks ranges, duplicate
 * ids or references between tables, so code that reads the rows has to do that itself.
 */
#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

namespace fernhill {

// Rows of tables that are lists: the text asset named like the row holds {"values": [row, ...]}, a JsonTemplate.
struct GenData {
    // When an activity runs. Its asset's name ends with the project's code.
    struct ActivityConfig {
        std::string id, identifier, name, resBundle;
        int popPriority = 0;
        // Kept as text and empty by default, so it has to be parsed before any date arithmetic,
        // unlike the numeric fields around it.
        std::string openDate;
        int duration = 0, interval = 0, group = 0, group_order = 0;
        bool byServerDate = false;
        int openTime = 0, endTime = 0;

        DESCRIBED(ActivityConfig, void, id, identifier, name, resBundle, popPriority, openDate, duration, interval,
                  group, group_order, byServerDate, openTime, endTime)
    };

    // --- Values of items
    struct DifficultyConfig {
        int groupId = 0;
        float starRate = 0;
        int rootGroup = 0, lastGroup = 0;
        float baseValue = 0;
        // Ten separate members, not an array: a level cannot index them, and code that picks one
        // needs its own mapping and its own answer for levels outside 0 to 9.
        float value0 = 0, value1 = 0, value2 = 0, value3 = 0, value4 = 0, value5 = 0, value6 = 0, value7 = 0,
              value8 = 0, value9 = 0; // by level

        DESCRIBED(DifficultyConfig, void, groupId, starRate, rootGroup, lastGroup, baseValue, value0, value1, value2,
                  value3, value4, value5, value6, value7, value8, value9)
    };
    struct TransactionConfig {
        int itemId = 0;
        // A float holds every whole number exactly only up to 16777216; larger values may be
        // rounded.
        float value = 0;

        DESCRIBED(TransactionConfig, void, itemId, value)
    };
    struct CoverTaskConfig {
        int itemId = 0, count = 0;

        DESCRIBED(CoverTaskConfig, void, itemId, count)
    };

    // Names of simulated players.
    struct FakeName {
        int ID = 0;
        std::string robot_name;

        DESCRIBED(FakeName, void, ID, robot_name)
    };

    // --- Stages of the tile-match game
    struct StagePool {
        int id = 0, group = 0;

        DESCRIBED(StagePool, void, id, group)
    };
    // Same fields as StagePool but an unrelated type, so the compiler keeps rows of the two pools
    // from being mixed up.
    struct LoopPool {
        int id = 0, group = 0;

        DESCRIBED(LoopPool, void, id, group)
    };
    struct StageColorConfig {
        // One row carries the numbers for both platforms, so the reader chooses between them.
        int stage = 0, color_android = 0, color_ios = 0;

        DESCRIBED(StageColorConfig, void, stage, color_android, color_ios)
    };

    // --- The town
    struct BuildingConfig {
        int nouse1 = 0;
        std::string name;
        int exp = 0, nouse2 = 0;
        std::string nouse3, reward_id;
        int reward_count = 0;
        int cost_coin = 0, cost_item72 = 0, cost_item73 = 0, cost_item74 = 0, cost_item75 = 0;
        int map_id = 0, building_id = 0, nouse99 = 0, nouse100 = 0;

        DESCRIBED(BuildingConfig, void, nouse1, name, exp, nouse2, nouse3, reward_id, reward_count, cost_coin,
                  cost_item72, cost_item73, cost_item74, cost_item75, map_id, building_id, nouse99, nouse100)
    };
    struct Map_BuildingGroup {
        int m_ID = 0, m_storyID = 0, m_num = 0, m_getType = 0;
        std::string m_name;
        int m_needStar = 0, m_needDiamond = 0;
        std::string m_needItem, m_selectPos;
        int m_mapID = 0;

        DESCRIBED(Map_BuildingGroup, void, m_ID, m_storyID, m_num, m_getType, m_name, m_needStar, m_needDiamond,
                  m_needItem, m_selectPos, m_mapID)
    };
    struct Map_ChapterReward {
        int m_chapter = 0;
        std::string m_icon, m_reward, npc;

        DESCRIBED(Map_ChapterReward, void, m_chapter, m_icon, m_reward, npc)
    };
    struct Map_Mission {
        int m_chapter = 0;
        // Both ids are strings and compare as text: "2" and "02" would be different missions.
        std::string m_icon, m_id, m_prev;
        int m_type = 0, m_needStar = 0;
        std::string m_needItem;
        int m_sort = 0;
        std::string m_reward;

        DESCRIBED(Map_Mission, void, m_chapter, m_icon, m_id, m_prev, m_type, m_needStar, m_needItem, m_sort, m_reward)
    };
    struct MissionTest {
        int chapter = 0, majorProgress = 0;
        std::string building, buildingAttach, clearJungle, showJungle, showBuilding;

        DESCRIBED(MissionTest, void, chapter, majorProgress, building, buildingAttach, clearJungle, showJungle,
                  showBuilding)
    };
    // Repeats the fields of MissionTest and adds subProgress. The two share no base, so a change
    // to a common field has to be made in both.
    struct MissionMinorTest {
        int chapter = 0, majorProgress = 0, subProgress = 0;
        std::string building, buildingAttach, clearJungle, showJungle, showBuilding;

        DESCRIBED(MissionMinorTest, void, chapter, majorProgress, subProgress, building, buildingAttach, clearJungle,
                  showJungle, showBuilding)
    };
    struct MapMaterialEvent {
        int m_mapID = 0, m_eventID = 0;
        // m_keyEventID is text while m_eventID is an int, so comparing them takes a conversion.
        std::string m_image, m_keyEventID;

        DESCRIBED(MapMaterialEvent, void, m_mapID, m_eventID, m_image, m_keyEventID)
    };
};

} // namespace fernhill
