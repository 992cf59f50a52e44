#include "cloud/account/KnownSave.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

constexpr char KnownKey[] = "KnownCloudSave";

bool s_hasRun = false; // the save's last run is still being played

int Touches()
{
    return DB::GetInt(TownMark::TouchesKey);
}

std::string Town()
{
    return DB::GetString(TownMark::IdKey);
}

void Store(const KnownSave& known)
{
    Preferences::SetInBackground(KnownKey, ToRecordJson(known));
}

// When the power goes between the two, the runs in the new save tell that the cloud holds it.
void StoreWithSave(const KnownSave& known)
{
    if (DB::Save())
        Store(known);
}

void BeginRun()
{
    constexpr size_t IdSize = 6, MostRuns = 500; // a computer that was away for longer asks
    auto runs = DB::GetDictionary<std::string, int>(TownMark::PastRunsKey);
    if (const std::string last = DB::GetString(TownMark::RunKey); !last.empty())
        runs.Add(last, DB::GetInt(TownMark::RunTouchesKey, Touches()));
    if (runs.Size() > MostRuns)
        runs.Remove(runs.begin()->first);
    DB::SetDictionary(TownMark::PastRunsKey, runs);
    DB::SetString(TownMark::RunKey, Device::Base64(Device::RandomBytes(IdSize)));
    s_hasRun = true;
}

} // namespace

KnownSave KnownSave::Load()
{
    KnownSave known;
    Guarded("GameCloud", [&] { ReadJson(Preferences::Get(KnownKey, "{}"), known); });
    return known;
}

std::string KnownSave::NewBranch()
{
    constexpr size_t IdSize = 12;
    const std::string town = Local().Town(), id = Device::Base64(Device::RandomBytes(IdSize));
    return town.empty() ? id : town + "." + id;
}

void KnownSave::CountTouch()
{
    if (DB::GetLockState())
        return;
    if (Town().empty())
        DB::SetString(TownMark::IdKey, NewBranch());
    if (!s_hasRun || !DB::HasKey(TownMark::RunKey))
        BeginRun();
    for (const int touches = Touches() + 1; const char* key : {TownMark::TouchesKey, TownMark::RunTouchesKey})
        DB::SetInt(key, touches);
    DB::SetLong(TownMark::PlayedAtKey, GameApp::ProtectUTCTime().ticks);
}

void KnownSave::EndRun()
{
    s_hasRun = false;
}

KnownSave::Change KnownSave::Compare(const CloudObject& cloud, const std::string& cloudHash, const TownMark& cloudTown)
{
    const TownMark local = Local();
    // Else the cloud's is of a new server, say, or of another account, or the one here was lost.
    const bool isKnown = !id.empty() && id == cloud.Id() && !local.id.empty();
    // By hand, from a copy or a backup.
    const bool isLocalPutBack = isKnown && (town != local.id || local.touches < touches);
    const bool isCloudPutBack =
        isKnown && (cloud.version() < version || (cloud.version() == version && !hash.empty() && hash != cloudHash));

    // The runs of one town tell it, whatever the versions are.
    if (cloudTown.id == local.id && !cloudTown.run.empty() && !local.run.empty()) {
        const bool holdsCloud = local.Continues(cloudTown), isInCloud = cloudTown.Continues(local);
        if (!holdsCloud)
            return isInCloud && !isLocalPutBack ? Change::Cloud : Change::Both;
        if (!isInCloud && (isCloudPutBack || (isKnown && cloudTown.touches < touches)))
            return Change::Both;
        // Perhaps this computer sent it, and the answer was lost.
        *this = {cloud.Id(), cloud.version(), cloudHash, local.id, cloudTown.touches};
        Store(*this);
        return isInCloud ? Change::None : Change::Local;
    }

    // Another town, or a save from before there were runs.
    if (!isKnown)
        return Change::Unknown;
    if (isLocalPutBack || isCloudPutBack)
        return Change::Both;
    if (cloud.version() == version)
        return HasLocalChanged() ? Change::Local : Change::None;
    return HasLocalChanged() ? Change::Both : Change::Cloud;
}

bool KnownSave::HasLocalChanged() const
{
    return id.empty() || town != Town() || touches != Touches();
}

bool KnownSave::IsInCloud(const CloudObject& cloud) const
{
    return Knows(cloud) && !HasLocalChanged();
}

KnownSave KnownSave::Snapshot()
{
    if (Town().empty())
        DB::SetString(TownMark::IdKey, NewBranch());
    return {.town = Town(), .touches = Touches()};
}

// What isn't on this disk is known only until the game ends. Then the runs tell that the cloud's save goes on from
// here.
void KnownSave::OnSent(const CloudObject& cloud, KnownSave snapshot, bool isOnDisk)
{
    *this = std::move(snapshot);
    id = cloud.Id();
    version = cloud.version();
    if (isOnDisk)
        Store(*this);
}

void KnownSave::OnAsked(const CloudObject& cloud)
{
    asked = cloud.Id();
    Store(*this);
}

void KnownSave::OnTaken(const CloudObject& cloud, std::string newHash)
{
    *this = {cloud.Id(), cloud.version(), std::move(newHash), Town(), Touches()};
    StoreWithSave(*this);
}

// The other computers must not take the town for the one that they know.
void KnownSave::OnRefused(const CloudObject& cloud, std::string newHash)
{
    DB::SetString(TownMark::IdKey, NewBranch());
    *this = {cloud.Id(), cloud.version(), std::move(newHash), Town(), Touches() - 1};
    StoreWithSave(*this);
}

} // namespace fernhill
