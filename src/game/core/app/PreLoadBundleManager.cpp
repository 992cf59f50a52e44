/*
 * Keeps a list of bundles worth fetching early and offers it to GameBundleManager through a
 * registered rule. Each check rebuilds the list and starts the download on Wi-Fi.
 */
#include "game/core/app/PreLoadBundleManager.h"

#include "bundles/GameBundleManager.h"
#include "engine/base/errors/Log.h"
#include "engine/base/values/Text.h"
#include "framework/app/GameApp.h"
#include "game/core/app/MessageName.h"
#include "game/core/tables/MapTables.h"

namespace fernhill {

PreLoadBundleManager::PreLoadBundleManager()
{
    // The rule may outlive this object; the Ref is then empty and the rule names no bundles.
    GameBundleManager::RegisterPreDownloadRule(
        [self = Ref(this)] { return self ? self->m_needPreLoadBundles : std::vector<std::string>(); });
    MessageCenter::AddListener(MessageName::ON_LEVEL_CHANGE, {this, &PreLoadBundleManager::CheckPreLoadBundles});
}

void PreLoadBundleManager::CheckPreLoadBundles()
{
    using Condition = MapBundleSettingData::PreLoadCondition;
    m_needPreLoadBundles.clear();
    for (const auto& item : MapBundleSettingData::Instance->preLoadBundles) {
        if (IsBlank(item.bundleName) || GameBundleManager::ExistInLocal(item.bundleName))
            continue;
        // Entries with ByLevel or DialogAudio are passed over silently; other unknown conditions
        // are logged.
        if (item.condition == Condition::None)
            m_needPreLoadBundles.push_back(item.bundleName);
        else if (item.condition != Condition::ByLevel && item.condition != Condition::DialogAudio)
            Log::Error("PreLoadBundleManager",
                       "PreLoadBundleManager: Unknow condition: " + ToText(int(item.condition)));
    }
    // Without Wi-Fi the list stays filled, so the rule still returns it.
    if (!m_needPreLoadBundles.empty() && GameApp::Net() == GameApp::NetState::Wifi)
        GameBundleManager::StartPreDownload("PreLoad");
}

} // namespace fernhill
