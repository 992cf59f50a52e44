#pragma once

#include "engine/base/records/Record.h"
#include "engine/base/tasks/Task.h"
#include "framework/Engine.h"

namespace fernhill {

// The player's country and continent, from a geolocation service. The last answer is cached, so the start never waits.
class IpDetector {
public:
    struct IpData {
        static constexpr std::string_view SuccessResult = "success";

        std::string Status, Continent, ContinentCode, Currency, Country, IpAddress, CountryCode, Region, RegionName,
            City;
    };

    // The service's host, "geo.example.com"; https by default. Without one no request is made.
    static inline std::string Host;

    static inline std::optional<IpData> UserIpData;

    static Task<> GetIpData(); // asks once a day

    static std::string GetCountryCode();   // "DE"; guessed from the device's language until there is an answer
    static std::string GetContinentCode(); // "EU"; "AS" until there is an answer

private:
    static Task<> RequestIp();
    static void FakeIp();
};
RECORD(IpDetector::IpData, FIELD(Status, "status"), FIELD(Continent, "continent"),
       FIELD(ContinentCode, "continentCode"), FIELD(Currency, "currency"), FIELD(Country, "country"),
       FIELD(IpAddress, "query"), FIELD(CountryCode, "countryCode"), FIELD(Region, "region"),
       FIELD(RegionName, "regionName"), FIELD(City, "city"))

} // namespace fernhill
