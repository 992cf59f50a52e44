#include "cloud/account/KnownSave.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/app/GameApp.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

constexpr char KnownKey[] = "KnownCloudSave", BeforeKey[] = "KnownCloudSaveBefore";

bool s_hasRun = false; // the save's last run is still being played

int Touches()
{
    return DB::GetInt(TownMark::TouchesKey);
}

std::string Town()
{
    return DB::GetString(TownMark::IdKey);
}

KnownSave Read(std::string_view key)
{
    KnownSave known;
    Guarded("GameCloud", [&] { ReadJson(Preferences::Get(key, "{}"), known); });
    return known;
}

void Store(const KnownSave& known, const KnownSave& before = {})
{
    Preferences::SetInBackground(BeforeKey, ToRecordJson(before));
    Preferences::SetInBackground(KnownKey, ToRecordJson(known));
}

bool FitsLocal(const KnownSave& known)
{
    return !known.town.empty() && known.town == Town() && known.touches <= Touches();
}

void BeginRun()
{
    constexpr size_t IdSize = 6, MostRuns = 500; // a computer that was away for longer asks
    auto runs = DB::GetDictionary<std::string, int>(TownMark::PastRunsKey);
    if (const std::string last = DB::GetString(TownMark::RunKey); !last.empty())
        runs.Add(last, Touches());
    if (runs.Size() > MostRuns)
        runs.Remove(runs.begin()->first);
    DB::SetDictionary(TownMark::PastRunsKey, runs);
    DB::SetString(TownMark::RunKey, Device::Base64(Device::RandomBytes(IdSize)));
    s_hasRun = true;
}

// The save changes together with what is known about it, but they lie in two files. Until both are written, the old
// record stays, too: after a crash, the one that fits the save counts.
void StoreWithSave(const KnownSave& known, const KnownSave& before)
{
    Store(known, before);
    Preferences::Flush();
    if (DB::Save())
        Store(known);
}

} // namespace

KnownSave KnownSave::Load()
{
    KnownSave known = Read(KnownKey), before = Read(BeforeKey);
    return !FitsLocal(known) && FitsLocal(before) ? before : known;
}

TownMark KnownSave::Local()
{
    return {Town(),
            Touches(),
            {DB::GetLong(TownMark::PlayedAtKey)},
            DB::GetString(TownMark::RunKey),
            DB::GetDictionary<std::string, int>(TownMark::PastRunsKey)};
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
    DB::SetInt(TownMark::TouchesKey, Touches() + 1);
    DB::SetLong(TownMark::PlayedAtKey, GameApp::ProtectUTCTime().ticks);
}

void KnownSave::EndRun()
{
    s_hasRun = false;
}

KnownSave::Change KnownSave::Compare(const CloudObject& cloud, const std::string& cloudHash, const TownMark& cloudTown)
{
    if (sentHash == cloudHash)
        OnSent(cloud);
    const TownMark local = Local();
    const bool isSameTown = cloudTown.id == local.id;
    const bool holdsCloud = local.Continues(cloudTown), isHeldByCloud = cloudTown.Continues(local);
    if (id.empty() || id != cloud.Id()) { // a new server, say, or another account
        if (!isSameTown || local.run.empty() || cloudTown.run.empty())
            return Change::Unknown;
        if (!holdsCloud)
            return isHeldByCloud ? Change::Cloud : Change::Both;
        *this = {.id = cloud.Id(),
                 .version = cloud.version(),
                 .hash = cloudHash,
                 .town = local.id,
                 .touches = cloudTown.touches};
        Store(*this);
    }
    const bool isSameVersion = version == cloud.version();
    const bool isPutBack = town != Town() || Touches() < touches; // by hand, from a side file or a backup
    const bool isCloudPutBack =                                   // with the whole server
        cloud.version() < version || (isSameVersion && !hash.empty() && hash != cloudHash);
    // Neither continues the other, and the player hasn't been asked, or one had another id: the game crashed while it
    // took the cloud's save, or somebody has played on from a backup.
    const bool haveParted = isSameTown && !(isSameVersion ? holdsCloud : isHeldByCloud);
    if (isPutBack || isCloudPutBack || haveParted)
        return Change::Both;
    if (isSameVersion)
        return HasLocalChanged() ? Change::Local : Change::None;
    const bool isCertain = isSameTown && !local.run.empty(); // also when the answer to the last upload was lost
    return isCertain || !HasLocalChanged() ? Change::Cloud : Change::Both;
}

bool KnownSave::HasLocalChanged() const
{
    return id.empty() || town != Town() || touches != Touches();
}

bool KnownSave::IsInCloud(const CloudObject& cloud) const
{
    return Knows(cloud) && !HasLocalChanged();
}

void KnownSave::OnSnapshot()
{
    if (Town().empty())
        DB::SetString(TownMark::IdKey, NewBranch());
    if (town != Town())
        *this = {.town = Town()};
    sentTouches = Touches();
}

void KnownSave::OnSending(std::string newHash)
{
    sentHash = std::move(newHash);
    Store(*this);
}

void KnownSave::OnSent(const CloudObject& cloud)
{
    id = cloud.Id();
    version = cloud.version();
    hash = sentHash;
    touches = sentTouches;
    Store(*this);
}

void KnownSave::OnTaken(const CloudObject& cloud, std::string newHash)
{
    const KnownSave before = *this;
    *this = {
        .id = cloud.Id(), .version = cloud.version(), .hash = std::move(newHash), .town = Town(), .touches = Touches()};
    StoreWithSave(*this, before);
}

// The other computers must not take the town for the one that they know.
void KnownSave::OnRefused(const CloudObject& cloud, std::string newHash)
{
    const KnownSave before = *this;
    DB::SetString(TownMark::IdKey, NewBranch());
    *this = {.id = cloud.Id(),
             .version = cloud.version(),
             .hash = std::move(newHash),
             .town = Town(),
             .touches = Touches() - 1};
    StoreWithSave(*this, before);
}

} // namespace fernhill
