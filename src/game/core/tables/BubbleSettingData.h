#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// When a merge spawns a bubble and what it holds, by the player's purchases and level and the item's value.
struct BubbleSettingData : Table<BubbleSettingData> {
    struct ConfigGroup {
        enum class BubbleType { MergeObject, Energy, BattlePass };
        friend ENUM_NAMES(BubbleType, MergeObject, Energy, BattlePass)

        struct GenProbability {
            int maxValue = 0;
            int probability = 0; // percent

            bool NeedGenBubble() const;

            DESCRIBED(GenProbability, void, maxValue, probability)
        };

        struct TypeProbability {
            struct EnergyProbability {
                int times = 0; // applies once the player has had more energy bubbles today
                int probability = 0;

                DESCRIBED(EnergyProbability, void, times, probability)
            };

            // Weights of the three types.
            struct ProbabilityItem {
                int itemProbability = 0, heartProbability = 0, battlePassProbability = 0;
                std::vector<EnergyProbability> energyProbability;

                int GetEnergyProbability() const;
                BubbleType GetBubbleType() const;

                std::string ShareText(int weight) const;

                // --- Nobody uses these yet: for a panel that shows how likely each kind of bubble is.
                // The shares as display texts, "25%".
                std::string ItemP() const { return ShareText(itemProbability); }
                std::string HeartP() const { return ShareText(GetEnergyProbability()); }
                std::string BattlePassP() const { return ShareText(battlePassProbability); }

                DESCRIBED(ProbabilityItem, void, itemProbability, heartProbability, battlePassProbability,
                          energyProbability)
            };

            int maxValue = 0;
            ProbabilityItem probability;

            DESCRIBED(TypeProbability, void, maxValue, probability)
        };

        struct BubbleConfig {
            int levelRange = 0;
            std::vector<GenProbability> genProbability;
            std::vector<TypeProbability> typeProbability;

            bool NeedGenBubble(int itemValue) const;
            BubbleType GetBubbleType(int itemValue) const;

            DESCRIBED(BubbleConfig, void, levelRange, genProbability, typeProbability)
        };

        struct BubbleConfigGroup {
            std::vector<BubbleConfig> configs; // by the player's level

            bool NeedGenBubble(int itemValue) const;
            BubbleType GetBubbleType(int itemValue) const;

            DESCRIBED(BubbleConfigGroup, void, configs)
        };

        struct CanGenBubbleGroup {
            std::vector<int> groups;

            bool CanGen(int groupId) const;

            DESCRIBED(CanGenBubbleGroup, void, groups)
        };

        int freeTimes = 2;         // bubbles that a player opens for free
        int generateValueLine = 0; // lowest value of an item that brings one
        int openLevel = 0;
        int bubbleExistTime = 0;                // seconds
        int canWatchBubbleCost = 0;             // up to this price an advert opens it too
        int extraCostLimit = 10, extraCost = 1; // a price below the first is raised by the second
        BubbleConfigGroup normalUser, latePurchaseUser, earlyPurchaseUser;
        CanGenBubbleGroup canGenBubbleGroup; // checked first

        // Whether a merge that made an item of this value and level brings a bubble; then what is in it.
        bool NeedGenBubble(int itemValue, int level) const;
        BubbleType GetBubbleType(int itemValue) const;

        DESCRIBED(ConfigGroup, void, freeTimes, generateValueLine, openLevel, bubbleExistTime, canWatchBubbleCost,
                  extraCostLimit, extraCost, normalUser, latePurchaseUser, earlyPurchaseUser, canGenBubbleGroup)

    private:
        bool DrawBubble(int itemValue, int level) const;
        const BubbleConfigGroup& ForPlayer() const;
    };

    ConfigGroup config;   // of the main board
    ConfigGroup config_b; // of the boards of little games

    const ConfigGroup& GetConfig() const { return config; }
};
RECORD(BubbleSettingData, config, config_b)

} // namespace fernhill
