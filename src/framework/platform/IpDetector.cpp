/*
 * Finds out the player's country through a web service and keeps the answer in memory and in the
 * save store. GetIpData loads the stored answer first and calls RequestIp when there is none or
 * when the daily check asks for a new one. RequestIp replaces the data only by a successful
 * answer. The getters may be called at any moment, since they have a fallback for missing data or
 * a blank code.
 */
#include "framework/platform/IpDetector.h"

#include "engine/base/errors/ErrorBorder.h"
#include "engine/base/values/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Web.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "IpDetector";
constexpr const char* SavedAs = "UserIPData";
constexpr const char* Path =
    "/json?fields=status,message,continent,continentCode,country,countryCode,region,regionName,city,timezone,offset,"
    "currency,query";

// The country that is assumed for a language.
constexpr std::pair<std::string_view, std::string_view> Countries[] = {
    {"ko", "KR"}, {"ru", "RU"}, {"id", "ID"}, {"zh", "CN"}, {"pt", "BR"}, {"ja", "JP"}, {"it", "IT"}, {"de", "DE"},
    {"fr", "FR"}, {"tr", "TR"}, {"th", "TH"}, {"pl", "PL"}, {"es", "ES"}, {"vi", "VN"}, {"af", "ZA"}, {"en", "US"}};

// Nothing when the text can't be read or reports a failure.
std::optional<IpDetector::IpData> ReadAnswer(std::string_view text)
{
    std::optional<IpDetector::IpData> answer;
    Guarded(Tag, [&] { answer = FromObjectJson<IpDetector::IpData>(text); });
    // Stored texts and fresh replies both pass this check, so a reported failure is never taken
    // for data.
    if (answer && answer->Status != IpDetector::IpData::SuccessResult)
        answer.reset();
    return answer;
}

} // namespace

Task<> IpDetector::GetIpData()
{
    // Once there is data, further calls in the same run do nothing.
    if (UserIpData)
        co_return;
    if (DB::HasKey(SavedAs)) {
        const std::string stored = DB::GetString(SavedAs);
        GameDebug::Log(Tag, stored);
        UserIpData = ReadAnswer(stored);
        // A stored text that can't be used is removed, so that it isn't read again at the next
        // start.
        if (!UserIpData)
            DB::DeleteKey(SavedAs);
    }
    // The order protects the second part, which reads the country code and needs data to be there.
    if (!UserIpData || GameApp::StartPerDayLogic("CountryTag_" + UserIpData->CountryCode))
        co_await RequestIp();
}

Task<> IpDetector::RequestIp()
{
    if (Host.empty())
        co_return;
    // A host that names its own scheme keeps it.
    const std::string service = Host.find("://") == Host.npos ? "https://" + Host : Host;
    const WebReply reply = co_await Web::Send({.url = service + Path});
    if (std::optional<IpData> answer = reply.Ok() ? ReadAnswer(reply.body) : std::nullopt) {
        UserIpData = std::move(answer);
        // The raw reply is stored, so the next start reads it with the same ReadAnswer.
        DB::SetString(SavedAs, reply.body);
        GameDebug::Log(Tag, reply.body);
    } else if (!UserIpData) {
        FakeIp();
    }
}

void IpDetector::FakeIp()
{
    GameDebug::LogError(Tag, "Create Fake Ip!");
    // ContinentCode stays blank, so GetContinentCode still gives "AS".
    UserIpData = IpData{.Country = "None",
                        .IpAddress = "None",
                        .CountryCode = "None",
                        .Region = "None",
                        .RegionName = "None",
                        .City = "None"};
}

std::string IpDetector::GetCountryCode()
{
    if (UserIpData && !IsBlank(UserIpData->CountryCode))
        return ToUpper(UserIpData->CountryCode);
    // Two letters are enough for the table: a language that begins with "pt" gives "BR", an
    // unlisted one an empty text.
    const std::string language = Device::SystemLanguage().substr(0, 2);
    const auto found = std::ranges::find(Countries, language, [](const auto& country) { return country.first; });
    return found == std::end(Countries) ? "" : std::string(found->second);
}

std::string IpDetector::GetContinentCode()
{
    return UserIpData && !IsBlank(UserIpData->ContinentCode) ? ToUpper(UserIpData->ContinentCode) : "AS";
}

} // namespace fernhill
