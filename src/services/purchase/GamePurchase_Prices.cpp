/*
 * Makes the price texts and works out what an order is worth in US dollars. The store's own text
 * comes first, and the table's serves when no store is ready or its text is blank. The price
 * before a discount is calculated from the digits in that text and put back in their place, which
 * keeps the currency sign where it was.
 */
#include "services/purchase/GamePurchase.h"

#include <cmath>
#include <regex>

namespace fernhill {

namespace {

// "US$1,999.00" gives "1999.00".
std::string DigitsOf(const std::string& text)
{
    static const std::regex number(R"(\d+\.?\d*)");
    std::string digits;
    // A comma ends a match, so "1,999.00" is found as "1" and "999.00" and joined again.
    for (std::sregex_iterator found(text.begin(), text.end(), number), end; found != end; ++found)
        digits += found->str();
    return digits;
}

// A whole amount less one cent.
std::string PriceBefore(float price, float discount)
{
    constexpr double Tolerance = 0.001; // 3 / 0.6f is just below 5
    // 4.99 at 0.5 is rounded up to 5, doubled to 10 and becomes "9.99". For 2.99 at 0.6 the
    // tolerance lifts the quotient over 5, which gives "4.99"; without it the result would be
    // "3.99".
    return Format("{0:F2}", std::trunc(std::ceil(price) / double(discount) + Tolerance) - 0.01);
}

} // namespace

float GamePurchase::PurchaseOrder::GetUSDPrice() const
{
    const float rate = Instance ? Instance->m_exchangeRates.UnitsPerUsd(currencyCode) : 0;
    // At 8 units to the dollar, a local price of 40 is 5 USD. The test also keeps an unknown rate
    // of 0 out of the division.
    return rate > 0 ? localPrice / rate : price;
}

std::string GamePurchase::GetStorePurchaseString(int purchaseCode)
{
    const PurchaseSetting::PurchaseItem* const item = PurchaseSetting::GetPurchaseItem(purchaseCode);
    if (!item)
        return "not found";
    if (Instance && Instance->IsStoreReady()) {
        if (std::string text = Instance->purchaseApi->GetLocalPurchasePriceStr(item->purchaseId); !IsBlank(text))
            return text;
    }
    return item->priceStr;
}

std::string GamePurchase::GetStoreBeforeDiscountString(int purchaseCode, float discount)
{
    const std::string text = GetStorePurchaseString(purchaseCode);
    const PurchaseSetting::PurchaseItem* const item = PurchaseSetting::GetPurchaseItem(purchaseCode);
    // A discount of 0 can't be divided by, and an unknown code has no price, so the text goes back
    // unchanged.
    if (discount <= 0 || !item)
        return text;

    const std::string digits = DigitsOf(text);
    const std::optional<float> price = ParseFloat(digits);
    if (!price)
        return Format("{0:F2}", item->price / discount);
    const std::string before = PriceBefore(*price, discount), grouped = FormatMoney(digits);
    // "US$1,999.00" at 0.5 becomes "US$3,997.99". A text without commas, "US$1999.00", doesn't
    // contain the grouped form, so the plain digits are replaced and it becomes "US$3997.99".
    return text.find(grouped) != std::string::npos ? Replace(text, grouped, FormatMoney(before))
                                                   : Replace(text, digits, before);
}

std::string GamePurchase::FormatMoney(std::string_view money)
{
    constexpr size_t Group = 3;
    const bool isNegative = money.find('-') != std::string_view::npos;
    std::string text(money.substr(isNegative ? 1 : 0));
    // Going from right to left keeps the positions still to come valid: "1234567.5" becomes
    // "1234,567.5" and then "1,234,567.5". The minus was set aside, so "-100" doesn't turn into
    // "-,100".
    for (size_t left = std::min(text.find('.'), text.size()); left > Group; left -= Group)
        text.insert(left - Group, ",");
    return isNegative ? "-" + text : text;
}

} // namespace fernhill
