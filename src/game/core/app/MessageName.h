#pragma once

#include "framework/wiring/MessageCenter.h"

namespace fernhill {

// The game's message names, for MessageCenter. They carry no arguments unless a comment says so.
struct MessageName {
    using Name = std::string_view;

    // What the player owns. The four of diamonds and stars carry the amount as an int.
    static constexpr Name ON_DIAMOND_ADD = "ON_DIAMOND_ADD";
    static constexpr Name ON_DIAMOND_USE = "ON_DIAMOND_USE";
    static constexpr Name ON_STAR_ADD = "ON_STAR_ADD";
    static constexpr Name ON_STAR_USE = "ON_STAR_USE";
    static constexpr Name ON_HEART_CHANGE = "ON_HEART_CHANGE";
    static constexpr Name ON_EXP_CHANGE = "ON_EXP_CHANGE";
    static constexpr Name ON_LEVEL_CHANGE = "ON_LEVEL_CHANGE";
    static constexpr Name ON_TILE_COIN_CHANGE = "ON_TILE_COIN_CHANGE";
    static constexpr Name ON_MATERIAL_CHANGE = "ON_MATERIAL_CHANGE";
    static constexpr Name ON_USER_ITEM_CHANGE = "ON_USER_ITEM_CHANGE";
    static constexpr Name ON_PUZZLE_BLOCK_CHANGE = "ON_PUZZLE_BLOCK_CHANGE";
    static constexpr Name ON_CARACC_USE = ON_DIAMOND_USE; // tickets of the material car; the same displays follow

    // The player and the program
    static constexpr Name ON_LANGUAGE_CHANGE = GameMessage::ON_LANGUAGE_CHANGE;
    static constexpr Name ON_GAME_PAUSE = "ON_GAME_PAUSE";
    static constexpr Name ON_GAME_RESUME = "ON_GAME_RESUME";
    static constexpr Name ON_LOGIN_NEW_DAY = "ON_LOGIN_NEW_DAY";
    static constexpr Name ON_CLOCK_SET_BACK = "ON_CLOCK_SET_BACK"; // what waits for a date begins to wait anew
    static constexpr Name ON_CHANGE_NAME = "ON_CHANGE_NAME";
    static constexpr Name ON_USERHEAD_CHANGE = "ON_USERHEAD_CHANGE";
    static constexpr Name ON_GET_NEWSKIN = "ON_GET_NEWSKIN";

    // Board and town. A finished task carries its order item.
    static constexpr Name ON_FINISH_TASK = "ON_FINISH_TASK";
    static constexpr Name ON_MISSION_CHANGE = "ON_MISSION_CHANGE";
    static constexpr Name ON_GetNewBuild = "ON_GetNewBuild";
    static constexpr Name ON_UNLOCK_ZONE = "ON_UNLOCK_ZONE";
    static constexpr Name ON_PERFORMANCE_DONE = "ON_PERFORMANCE_DONE";
    static constexpr Name ON_ROCK_TO_MATCH = "ON_ROCK_TO_MATCH";
    static constexpr Name ON_DOMINO_ITEM_UPDATE = "ON_DOMINO_ITEM_UPDATE";

    // Shop and offers
    static constexpr Name ON_SHOP_REFRESH = "ON_SHOP_REFRESH";
    static constexpr Name ON_FLASHSALE_REFRESH = "ON_FLASHSALE_REFRESH";
    static constexpr Name ON_DISCOUNT_CHANGE = "ON_DISCOUNT_CHANGE";
    static constexpr Name ON_DAILY_REWARD_CHANGE = "ON_DAILY_REWARD_CHANGE";
    static constexpr Name ON_INFINITEREWARD_CHANGE = "ON_INFINITEREWARD_CHANGE";
    static constexpr Name ON_PIGGYBANK_CHANGE = "ON_PIGGYBANK_CHANGE";
    static constexpr Name ON_TASK_DAILY_REWARD_STATE_CHANGE = "ON_TASK_DAILY_REWARD_STATE_CHANGE";

    // Battle pass, card season and ranking
    static constexpr Name ON_BATTLEPASS_CHANGE = "ON_BATTLEPASS_CHANGE";
    static constexpr Name ON_BATTLEPASS_ADD = "ON_BATTLEPASS_ADD";
    static constexpr Name ON_BATTLEPASS_TIMEUP = "ON_BATTLEPASS_TIMEUP";
    static constexpr Name ON_BATTLEPASS_UICLOSE = "ON_BATTLEPASS_UICLOSE";
    static constexpr Name ON_BATTLEPASS_SHOW_SUBPAGE = "ON_BATTLEPASS_SHOW_SUBPAGE";
    static constexpr Name ON_BATTLEPASS_HIDE_SUBPAGE = "ON_BATTLEPASS_HIDE_SUBPAGE";
    static constexpr Name ON_BATTLEPASS_SUBMAP_ADD = "ON_BATTLEPASS_SUBMAP_ADD";
    static constexpr Name ON_BP_VIP0 = "ON_BP_VIP0";
    static constexpr Name ON_CARD_SEASON_ACTIVE = "ON_CARD_SEASON_ACTIVE";
    static constexpr Name ON_LOCALRANKING_CHANGE = "ON_LOCALRANKING_CHANGE";

    // Little games
    static constexpr Name ON_LITTLE_CTRL_OPEN = "ON_LITTLE_CTRL_OPEN";
    static constexpr Name ON_LITTLE_CTRL_OVER = "ON_LITTLE_CTRL_OVER";
    static constexpr Name ON_LITTLE_CTRL_CHANGE = "ON_LITTLE_CTRL_CHANGE";
    static constexpr Name ON_LITTLE_GAME_HEART_CHANGE = "ON_LITTLE_GAME_HEART_CHANGE";
    static constexpr Name ON_ENERGYSUBGAME1_ADD = "ON_ENERGYSUBGAME1_ADD";
    static constexpr Name ON_ENERGYSUBGAME1_USE = "ON_ENERGYSUBGAME1_USE";
    static constexpr Name ON_SUBGAMESTAR_CHANGE = "ON_SUBGAMESTAR_CHANGE";
    static constexpr Name ON_GET_COIN_INSUBGAME = "ON_GET_COIN_INSUBGAME";

    // The material car
    static constexpr Name ON_MaterialCarAccelerate_CHANGE = "ON_MaterialCarAccelerate_CHANGE";
    static constexpr Name ON_MaterialCarState_CHANGE = "ON_MaterialCarState_CHANGE";
};

} // namespace fernhill
