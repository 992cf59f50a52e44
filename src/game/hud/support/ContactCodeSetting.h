#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// The hidden codes of the contact window's code field. Letter case doesn't matter.
struct ContactCodeSetting : Table<ContactCodeSetting> {
    std::string developerPrefix, developerSuffix; // with the project's code between them: switches develop mode
    std::string testAnalyticsCode;                // has purchases reported also in develop mode, for this run
};
RECORD(ContactCodeSetting, developerPrefix, developerSuffix, testAnalyticsCode)

} // namespace fernhill
