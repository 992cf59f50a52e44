/*
 * Translates the game's events into the form that each of four analytics services takes, and hands
 * them to the shared AnalyticsSink under the service's name. Each Init starts its service before
 * it marks the adapter as initialized. GA also waits for the install data that AF fetches, because
 * its first dimension names the install source. A failed start throws in AF, FB and GA, while
 * Firebase logs it and stays uninitialized.
 */
#include "services/analytics/AnalyticsAdapters.h"

#include "engine/base/records/Json.h"
#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "framework/data/CloudFlag.h"
#include "framework/helpers/GameDebug.h"
#include "services/analytics/AnalyticsPlayer.h"
#include "services/analytics/AnalyticsSink.h"
#include "services/registry/GamePluginSetting.h"

namespace fernhill {

namespace {

// Throws when the service doesn't work; the registry logs that.
Task<> StartService(std::string service, AnalyticsSink::Account account = {})
{
    // An empty answer means that the service has started; other text is the reason why not.
    const std::string problem = co_await AnalyticsSink::Instance->Start(std::move(service), std::move(account));
    if (!problem.empty())
        throw GameError(problem);
}

std::string InstallSource()
{
    // The parts are in lower case, because the source is lowered before the search. The first
    // match wins, and both "adwords" and "google" give Adwords.
    static constexpr std::pair<const char*, const char*> Networks[] = {
        {"facebook", "Facebook"}, {"adwords", "Adwords"}, {"google", "Adwords"}, {"ironsource", "IronSource"},
        {"applovin", "Applovin"}, {"vungle", "Vungle"},   {"mopub", "Mopub"},    {"chartboost", "Chartboost"},
    };
    // An install without a status counts as organic. With the status "Non-organic" and the source
    // "applovin_int", this check passes and the loop finds "applovin", which gives Applovin. A
    // paid install without a source matches nothing and ends as Other.
    if (ToLower(AnalyticsAF::InstallText("af_status", "Organic")) == "organic")
        return "Organic";
    const std::string source = ToLower(AnalyticsAF::InstallText("media_source", "Organic"));
    for (const auto& [part, network] : Networks) {
        if (source.find(part) != std::string::npos)
            return network;
    }
    return "Other";
}

std::string TextMember(const Value& object, const char* name)
{
    // The exception ends the whole purchase event: AnalyticsGA::LogRevenueEvent catches and logs
    // it.
    if (!object[name].IsText())
        throw GameError(Format("the receipt has no {0}", name));
    return object[name].AsText();
}

} // namespace

void SinkAdapter::Send(std::string name, AnalyticsData data) const
{
    AnalyticsSink::Instance->Send({ServiceName, std::move(name), std::move(data)});
}

// ---- AnalyticsAF

const AnalyticsData* AnalyticsAF::installData()
{
    // Null both when there is no AF adapter and while its data hasn't arrived, so callers needn't
    // tell these apart. The pointer leads into the adapter and must not outlive it.
    const AnalyticsAF* const adapter = GameSDKManager::Get<AnalyticsAF>();
    return adapter && adapter->m_installData ? &*adapter->m_installData : nullptr;
}

std::string AnalyticsAF::InstallText(const std::string& key, std::string_view whenMissing)
{
    const AnalyticsValue* const value = installData() ? installData()->Find(key) : nullptr;
    // Values of other types are turned into text, so callers can compare them as strings.
    return value ? AnalyticsText(*value) : std::string(whenMissing);
}

Task<> AnalyticsAF::Init()
{
    GameDebug::Log("AF", "Starting");
    co_await StartService(ServiceName, {GamePluginSetting::GetAFAppId(), GamePluginSetting::GetAFKey()});
    // An empty answer still sets m_installData, which ends GA's wait, although this adapter then
    // stays uninitialized.
    m_installData = co_await AnalyticsSink::Instance->InstallData();
    m_isInitialized = !m_installData->Empty();
}

void AnalyticsAF::LogEvent(const NormalEvent& eventItem)
{
    // AF gets each parameter as text, whatever its type was.
    AnalyticsData texts;
    for (const auto& [name, text] : eventItem.TransToStringMap())
        texts[name] = text;
    Send(eventItem.eventName, std::move(texts));
}

// Prices are single precision: as a double, 4.99 would read 4.989999771118164.
void AnalyticsAF::LogRevenueEvent(const RevenueEvent& revenueEvent)
{
    Send("af_purchase",
         Properties({{"af_currency", "USD"}, {"af_revenue", ToText(float(revenueEvent.value))}, {"af_quantity", "1"}}));
}

void AnalyticsAF::LogAdsRevenueEvent(const AdsRevenueEvent& revenueEvent)
{
    // The event name is fixed, so the record's own eventName isn't used. Unlike the purchase
    // above, the revenue goes out as a number.
    Send("ad_revenue", Properties({{"monetization_network", revenueEvent.networkName},
                                   {"mediation_network", "local"},
                                   {"revenue", revenueEvent.revenue},
                                   {"currency", revenueEvent.currency}}));
}

// ---- AnalyticsFirebase

Task<> AnalyticsFirebase::Init()
{
    constexpr int SessionTimeoutMinutes = 30;
    // Doesn't use StartService, which would throw: here a problem is logged and Init ends with the
    // adapter uninitialized.
    const std::string problem = co_await AnalyticsSink::Instance->Start(ServiceName, {});
    if (!problem.empty())
        co_return GameDebug::LogError("Firebase", "Could not resolve all Firebase dependencies: " + problem);
    Send("user_set", Properties({{"PurchaseUser", AnalyticsPlayer::Instance->TotalPurchase() > 0 ? "1" : "0"},
                                 {"user_id", GameApp::GetDeviceId()},
                                 {"session_timeout_minutes", SessionTimeoutMinutes}}));
    GameDebug::Log("Firebase", "CrashlyticsEnableTrue"); // the crash reporter is always on
    m_isInitialized = true;
}

void AnalyticsFirebase::LogEvent(const NormalEvent& eventItem)
{
    AnalyticsData parameters;
    // Only whole numbers, reals and texts pass; a parameter of another kind is dropped and the
    // rest of the event still goes out.
    for (const auto& [name, value] : eventItem.eventPars) {
        if (std::holds_alternative<int64_t>(value) || std::holds_alternative<double>(value) ||
            std::holds_alternative<std::string>(value))
            parameters[name] = value;
    }
    // Set after the copy, so it replaces a parameter of the same name.
    parameters["LT"] = GameApp::LT;
    GameDebug::Log("FireBaseDimension", eventItem.eventName);
    // A failed send is logged and goes no further, so the code that reported the event carries on.
    try {
        Send(eventItem.eventName, std::move(parameters));
    } catch (const std::exception& error) {
        GameDebug::DebugTrace("Firebase", error.what());
    }
}

void AnalyticsFirebase::LogRevenueEvent(const RevenueEvent& revenueEvent)
{
    SendRevenue(revenueEvent.eventName, revenueEvent.currency, revenueEvent.value);
}

void AnalyticsFirebase::LogAdsRevenueEvent(const AdsRevenueEvent& revenueEvent)
{
    // Tested after the conversion, so an amount that becomes 0 as a float is dropped along with
    // zero, negative and NaN revenue.
    if (const auto revenue = float(revenueEvent.revenue); revenue > 0)
        SendRevenue(revenueEvent.eventName, revenueEvent.currency, revenue);
}

// Purchases carry the same coupon as adverts.
void AnalyticsFirebase::SendRevenue(const std::string& name, const std::string& currency, AnalyticsValue value) const
{
    Send(name, Properties({{"currency", currency}, {"value", std::move(value)}, {"coupon", "AdsRevenue"}}));
}

// ---- AnalyticsFB

Task<> AnalyticsFB::Init()
{
    co_await StartService(ServiceName);
    m_isInitialized = true;
    Send("activate_app");
}

void AnalyticsFB::LogEvent(const NormalEvent& eventItem)
{
    AnalyticsData parameters = eventItem.eventPars;
    // Replaces a parameter of this name if the event brought one.
    parameters["value_to_sum"] = float(eventItem.submitValue);
    Send(eventItem.eventName, std::move(parameters));
}

void AnalyticsFB::LogRevenueEvent(const RevenueEvent& revenueEvent)
{
    // The flag counts as 1 when it is missing, so purchases are sent unless it is set to another
    // value.
    if (CloudFlag::GetInt("OpenFBPurchaseEvent", 1) == 1)
        Send("purchase", Properties({{"value", float(revenueEvent.value)}, {"currency", revenueEvent.currency}}));
}

// ---- AnalyticsGA

Task<> AnalyticsGA::Init()
{
    // Before AF's data is there, InstallSource would answer Organic for every player.
    co_await Until([] { return AnalyticsAF::installData() != nullptr; });
    GameDebug::Log("GA", "GAInit");
    co_await StartService(ServiceName, {GamePluginSetting::GetGA_AppId(), GamePluginSetting::GetGA_Secret(),
                                        GamePluginSetting::GetGameVersion()});

    AnalyticsData dimensions = Properties({{"dimension1", InstallSource()}});
    // Players without a purchase get no second dimension at all, rather than an empty one.
    if (const AnalyticsPlayer& player = *AnalyticsPlayer::Instance; player.PurchaseCount() > 0)
        dimensions["dimension2"] = player.IsEarlyPurchaseUser() ? "EarlyPurchase" : "LatePurchase";
    Send("user_set", std::move(dimensions));
    m_isInitialized = true;
}

void AnalyticsGA::LogEvent(const NormalEvent& eventItem)
{
    // GA takes a single number, looked up under the event's own name. When it is missing, Find
    // gives null, and get_if answers null for that, so the event goes out without a value. A text
    // has the same result.
    const AnalyticsValue* const own = eventItem.eventPars.Find(eventItem.eventName);
    AnalyticsData data;
    if (const auto* const real = std::get_if<double>(own))
        data["value"] = float(*real);
    else if (const auto* const whole = std::get_if<int64_t>(own))
        data["value"] = float(*whole);
    Send(eventItem.eventName, std::move(data));
}

void AnalyticsGA::LogRevenueEvent(const RevenueEvent& revenueEvent)
{
    // Covers the parsing as well as the sending: with a receipt that can't be read, the purchase
    // is logged as an error and not sent to GA.
    try {
        // The receipt is JSON whose Payload member is a text that holds JSON again, hence the two
        // parses.
        const Value payload = Value::Parse(TextMember(Value::Parse(revenueEvent.receipt), "Payload"));
        // The amount is rounded because a price may lie just below its cents: 4.989999771118164
        // times 100 is about 498.99998, which a plain cast would cut to 498, while rounding gives
        // 499.
        Send("business", Properties({{"currency", "USD"},
                                     {"amount", int64_t(RoundHalfAway(revenueEvent.value * 100))}, // cents
                                     {"item_type", revenueEvent.type},
                                     {"item_id", revenueEvent.title},
                                     {"cart_type", revenueEvent.source},
                                     {"receipt", TextMember(payload, "json")},
                                     {"signature", TextMember(payload, "signature")}}));
    } catch (const std::exception& error) {
        GameDebug::LogError("GA", std::string("LogRevenueEvent error: ") + error.what());
    }
}

} // namespace fernhill
