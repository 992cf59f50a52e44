#pragma once

#include "engine/base/time/DateTime.h"
#include "framework/Engine.h"

#include <string>

namespace fernhill {

// What an entry writes below its name. An event's last day stands out; what returns every day stays quiet.
struct TimeLeft {
    TimeLeft(std::string text = {}) : text(std::move(text)) {}
    TimeLeft(std::string text, TimeSpan left) : text(std::move(text)), isLastDay(left < TimeSpan::Days(1)) {}

    std::string text;
    bool isLastDay = false;
};

} // namespace fernhill
