#pragma once

#include "engine/base/records/Json.h"
#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

namespace fernhill {

// The backend's exchange rates, fetched at most once a day and kept in the save store.
class ExchangeRates {
public:
    Task<> CheckExchangeRate(); // asks nobody while there is no backend

    float UnitsPerUsd(std::string_view currencyCode) const; // 0 when unknown

private:
    bool Read(const std::string& json); // logs a text that is no JSON object

    Value m_answer;
};

} // namespace fernhill
