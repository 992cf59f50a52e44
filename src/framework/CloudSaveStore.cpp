/*
 * Keeps the pointer to the store in use, with a neutral one when none is set, and decides whether
 * an upload may replace the cloud's save.
 */
#include "framework/CloudSaveStore.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace fernhill {

namespace {

CloudSaveStore* s_current = nullptr;

} // namespace

CloudSaveStore& CloudSaveStore::Current()
{
    static CloudSaveStore neutral;
    return s_current ? *s_current : neutral;
}

void CloudSaveStore::SetCurrent(CloudSaveStore* store)
{
    s_current = store;
}

bool CloudSaveGuard::AllowsUpload(int buildVersionNum) const
{
    // Equal builds pass: with appVer 12, build 11 is refused and 12 goes on. An unknown appVer
    // refuses nobody.
    if (appVer && buildVersionNum < *appVer) {
        Log::Error("GameCloud", Format("client version lower then server! client:{0} server:{1}", buildVersionNum, *appVer));
        return false;
    }
    if (serverSaveWon)
        Log::Info("GameCloud", "The save in the cloud is ahead and stays; the next start decides again");
    return !serverSaveWon;
}

} // namespace fernhill
