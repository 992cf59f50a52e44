#pragma once

#include "framework/data/DataSetting.h"

namespace fernhill {

// Settings of the analytics service, and the share of installations that report to it.
struct ThinkingAnalyticsSettingData : Table<ThinkingAnalyticsSettingData> {
    std::string APPID_Android; // without one it stays off
    std::string APPID_IOS, APPID_WebGL;

    // Seconds between two reports: for the first few of a counter, and later.
    int newUserDuration = 0, oldUserDuration = 0;
    int changeDurationTimes = 0;

    int percent = 100;              // of the installations,
    int samplingVersion = 99999999; // from this version on; older ones all report
};
RECORD(ThinkingAnalyticsSettingData, APPID_Android, APPID_IOS, APPID_WebGL, newUserDuration, oldUserDuration,
       changeDurationTimes, percent, samplingVersion)

} // namespace fernhill
