/*
 * Keeps the exchange rates in memory and in the save store, and looks up the rate of a currency in
 * them. CheckExchangeRate loads the saved answer first and asks the backend only when that answer
 * is more than a day old.
 */
#include "services/purchase/ExchangeRates.h"

#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "framework/time/SavedTime.h"

namespace fernhill {

namespace {

constexpr char Tag[] = "exchangerates";
constexpr char AnswerKey[] = "PurchaseExchangeRate", TimeKey[] = "PurchaseExchangeRateTime";

DateTime Now()
{
    return Frame::Current().Time().DeviceLocal();
}

} // namespace

// The saved answer counts until a newer one has arrived.
Task<> ExchangeRates::CheckExchangeRate()
{
    if (m_answer.IsNone() && DB::HasKey(AnswerKey))
        Read(DB::GetString(AnswerKey));

    Backend& backend = GameApp::Instance->Cloud();
    const bool isFresh = Now() - SavedTime(TimeKey) <= TimeSpan::Days(1);
    if (isFresh || !backend.IsConfigured())
        co_return;

    const Backend::Reply reply = co_await backend.GetExchangeRates();
    if (!reply || IsBlank(*reply)) {
        // Older rates still serve, so a failed request is an error only when there are none.
        if (m_answer.IsNone())
            GameDebug::LogError(Tag, "ExchangeRates get error!");
        co_return;
    }
    GameDebug::Log(Tag, *reply);
    if (Read(*reply)) {
        // Text and time are saved only once Read has accepted the text, so a bad reply neither
        // replaces good rates nor puts off the next request.
        DB::SetString(AnswerKey, *reply);
        DB::SetLong(TimeKey, Now().ticks);
    }
}

bool ExchangeRates::Read(const std::string& json)
{
    return Guarded(Tag, [&] {
        // Parsed into a local value first, so that a bad text leaves m_answer as it was.
        Value answer = Value::Parse(json);
        if (!answer.IsObject())
            throw GameError("The exchange rates are no JSON object");
        m_answer = std::move(answer);
    });
}

float ExchangeRates::UnitsPerUsd(std::string_view currencyCode) const
{
    return m_answer["rates"][currencyCode].AsFloat();
}

} // namespace fernhill
