#pragma once

#include "framework/data/DataSetting.h"
#include "game/core/items/MergeReward.h"

namespace fernhill {

// Board skins, and heads and frames for the player's portrait.
struct SkinConfig : Table<SkinConfig> {
    enum class SkinFromType {
        Gived, // everybody has it
        MaterialCar,
        NotGive, // won at an event
    };
    friend ENUM_NAMES(SkinFromType, Gived, MaterialCar, NotGive)

    struct MergeSkinConfig {
        int id = 0;                            // from 0, the first look
        std::string topBg, centerBg, bottomBg; // pictures

        DESCRIBED(MergeSkinConfig, void, id, topBg, centerBg, bottomBg)
    };
    struct HearConfig {
        int id = 0;       // from 1, without a gap
        std::string head; // picture
        SkinFromType m_fromType = SkinFromType::Gived;
        int m_weight = 10;                      // for simulated players
        std::optional<MergeReward> m_subReward; // given instead when it is already owned
        std::string m_sFrom;                    // key of the text that says where it comes from

        DESCRIBED(HearConfig, void, id, head, m_fromType, m_weight, m_subReward, m_sFrom)
    };
    struct FrameConfig {
        int id = 0; // from 1, without a gap
        std::string frame;
        SkinFromType m_fromType = SkinFromType::Gived;
        int m_weight = 10;
        std::optional<MergeReward> m_subReward;
        std::string m_sFrom;

        DESCRIBED(FrameConfig, void, id, frame, m_fromType, m_weight, m_subReward, m_sFrom)
    };

    std::vector<MergeSkinConfig> skins;
    std::vector<HearConfig> heads;
    std::vector<FrameConfig> frames;

    const MergeSkinConfig& GetSkinConfig(int id) const; // the first one for an unknown id
};
RECORD(SkinConfig, skins, heads, frames)

} // namespace fernhill
