/*
 * Sorts what the player typed into hidden codes, codes already credited and codes for the backend,
 * and credits the reward that the backend returns. Enter decides by comparison and starts Redeem
 * for an unknown code; Redeem waits for the reply, has ReadReward parse and check it, then stores
 * reward and code together. Codes are compared in upper case with the hidden ones, but sent and
 * stored in lower case.
 */
#include "game/hud/support/RewardCodes.h"

#include "engine/base/records/Json.h"
#include "engine/base/values/Lists.h"
#include "framework/app/GameApp.h"
#include "framework/data/GameProject.h"
#include "framework/helpers/GameDebug.h"
#include "framework/save/SaveCycle.h"
#include "framework/states/StateUI.h"
#include "game/board/items/MergeDataManager.h"
#include "game/board/rewards/GameRewardManager.h"
#include "game/core/app/hubs/RewardHub.h"
#include "game/core/items/CodeLimits.h"
#include "game/core/player/ArchiveLoader.h"
#include "game/core/text/Tip.h"
#include "game/hud/support/ContactCodeSetting.h"
#include "services/analytics/ShuShuSDK.h"
#include "services/purchase/GamePurchase.h"

namespace fernhill {

namespace {

using RewardType = MergeReward::RewardType;

constexpr char Tag[] = "UIContactUs", SaveKey[] = "CreditedRewardCodes";

// ---- The hidden codes

// Empty when the table has none.
std::string DeveloperCode()
{
    // Without this check, a table with empty prefix and suffix would make the bare project code
    // switch develop mode. The empty result can't match, since Enter has sorted out empty input
    // before.
    const ContactCodeSetting& codes = *ContactCodeSetting::Instance;
    if (codes.developerPrefix.empty() && codes.developerSuffix.empty())
        return {};
    return ToUpper(codes.developerPrefix + ToText(GameApp::Instance->Project()->code) + codes.developerSuffix);
}

void SwitchDevelopMode()
{
    // A develop package is in this mode anyway, so the code gives a notice and changes nothing.
    if (GameApp::IsDevelopPackage()) {
        GameDebug::DebugTrace(Tag, "Debug包无需开启");
        return Tip::Show("UIContactUs_DevelopAlways");
    }
    const bool on = !GameApp::DevelopMode();
    GameApp::SetDevelopMode(on);
    GameDebug::DebugTrace(Tag, on ? "已开启" : "已关闭");
    Tip::Show(on ? "UIContactUs_DevelopOn" : "UIContactUs_DevelopOff");
    if (on)
        ShuShuSDK::OnOpenDev();
}

void TestPurchaseAnalytics()
{
    GamePurchase::Instance->TestAnalytics = true;
    GameDebug::DebugTrace(Tag, "已开启内购统计测试模式");
    Tip::Show("UIContactUs_TestAnalytics");
}

// ---- Reward codes

bool IsSoundItem(int mergeId, int count)
{
    // Zero passes here, for the products inside an item; the reward's own count has been held to
    // at least 1 by IsSound.
    return MergeDataManager::Instance->IsAvailableItem(mergeId) && count >= 0 && count <= CodeLimits::Items;
}

// Whether this game can credit it.
bool IsSound(const MergeReward& reward)
{
    // Applies to every type; a MergeItem must also keep to the lower-level limits of IsSoundItem,
    // for itself and for its products.
    if (reward.count < 1 || reward.count > CodeLimits::Points)
        return false;
    switch (reward.type) {
    case RewardType::Star:
    case RewardType::Diamond:
    case RewardType::Heart:
    case RewardType::Exp:
    case RewardType::TileCoin: return true;
    case RewardType::MergeItem:
        return IsSoundItem(reward.mergeId, reward.count) && reward.products.size() <= CodeLimits::Items &&
               std::ranges::all_of(reward.products, [](const MergeData::ProductItem& product) {
                   return IsSoundItem(product.mergeId, product.value);
               });
    default: {
        // Other types count as known if a filled place in the credit hub is named for them: Skin
        // needs a name that ends in ".Skin". The dot keeps a type from matching the tail of a
        // longer name.
        const std::string ending = "." + std::string(EnumName(reward.type));
        return std::ranges::any_of(RewardHub::Instance->credit, [&](const Place& place) {
            return place.IsFilled() && place.Name().ends_with(ending);
        });
    }
    }
}

// {"Data": TEXT}, where the text is one reward as JSON.
std::optional<MergeReward> ReadReward(std::string_view reply)
{
    try {
        // Parsed twice, because Data holds JSON as text and not as an object. Malformed text
        // throws and ends, like a missing type or an unsound reward, in a warning and an empty
        // result.
        const Value data = Value::Parse(Value::Parse(reply)["Data"].AsText());
        const auto reward = data.Has("type") ? FromObjectJson<MergeReward>(data.ToJson()) : std::nullopt;
        if (reward && IsSound(*reward))
            return reward;
        Log::Warning(Tag, "The code's reward is missing, or not one of this game");
    } catch (const std::exception& error) {
        Log::Warning(Tag, std::string("The code's reward can't be read: ") + error.what());
    }
    return std::nullopt;
}

struct CreditedCodes {
    std::vector<std::string> codes;
};
RECORD(CreditedCodes, codes)

} // namespace

RewardCodes::RewardCodes() : m_credited(ArchiveLoader::Load<CreditedCodes>(SaveKey).codes) {}

void RewardCodes::Enter(const std::string& text)
{
    // "  Ab12 " becomes "AB12" for the hidden codes and "ab12" for the credited list and the
    // backend. The order of the tests matters: hidden codes are caught before anything is sent,
    // and they work even while a request is under way. Another new code is ignored during that
    // time.
    const std::string code = ToUpper(Trim(text));
    if (code.empty())
        Tip::Show("UIContactUs_CodeError");
    else if (code == DeveloperCode())
        SwitchDevelopMode();
    else if (code == ToUpper(ContactCodeSetting::Instance->testAnalyticsCode))
        TestPurchaseAnalytics();
    else if (Contains(m_credited, ToLower(code)))
        Tip::Show("UIContactUs_CodeUsed");
    else if (!IsWaiting())
        m_request.Start(Redeem(ToLower(code)), Tag);
}

// Takes the code by value: the coroutine goes on after Enter has returned, when a reference to its
// temporary string would dangle.
Task<> RewardCodes::Redeem(std::string code)
{
    const Backend::Reply reply = co_await GameApp::Instance->Cloud().UseCode(code);
    if (!reply || IsBlank(*reply))
        co_return Tip::Show("UIContactUs_CodeError");
    const std::optional<MergeReward> reward = ReadReward(*reply);
    if (!reward)
        co_return Tip::Show("UIContactUs_CodeError");

    // Reward and code belong in one save. If just the reward were kept, the same code could be
    // credited again; if just the code, the player would lose the reward and be told that it was
    // used.
    GameApp::Instance->Saves().SaveTogether([&] {
        GameRewardManager::Instance->Append(*reward, "RewardCode");
        m_credited.push_back(code);
        ArchiveLoader::Save(SaveKey, CreditedCodes{m_credited});
    });
    if (GameRewardManager::Instance->HasReward())
        GameRewardManager::Instance->Show(UIWindowManager::WindowMode::Pop);
}

} // namespace fernhill
