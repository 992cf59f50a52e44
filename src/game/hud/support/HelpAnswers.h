#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// The questions of the help centre, in the order it lists them. A row's texts are "Help_ID_Question" and
// "Help_ID_Answer".
struct HelpAnswers : Table<HelpAnswers> {
    enum class Topic { Playing, Offers, Save };
    friend ENUM_NAMES(Topic, Playing, Offers, Save)

    struct Row {
        std::string id;
        Topic topic = Topic::Playing;
        std::string icon;

        DESCRIBED(Row, void, id, topic, icon)
    };

    std::vector<Row> rows;
};
RECORD(HelpAnswers, rows)

} // namespace fernhill
