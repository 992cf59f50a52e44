#pragma once

#include "engine/base/Record.h"
#include "engine/base/Task.h"
#include "framework/Engine.h"

namespace fernhill {

// Where in the world the player is, as a geolocation service tells it from the network address. The last answer is
// kept, so that a start waits for nobody.
class IpDetector {
public:
    struct IpData {
        static constexpr std::string_view SuccessResult = "success";

        std::string Status, Continent, ContinentCode, Currency, Country, IpAddress, CountryCode, Region, RegionName,
            City;
    };

    // The service's address, "geo.example.com"; https unless it says otherwise. Without one nobody is asked.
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
