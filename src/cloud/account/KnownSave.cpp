#include "cloud/account/KnownSave.h"

#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "framework/save/DB.h"

namespace fernhill {

namespace {

constexpr char KnownKey[] = "KnownCloudSave";
constexpr char TownKey[] = "TownId", TouchesKey[] = "TownTouches"; // in the save

int Touches()
{
    return DB::GetInt(TouchesKey);
}

std::string Town()
{
    return DB::GetString(TownKey);
}

std::string BeginTown()
{
    constexpr size_t IdSize = 12;
    DB::SetString(TownKey, Device::Base64(Device::RandomBytes(IdSize)));
    DB::Save(); // the preferences will know it, too
    return Town();
}

void Store(const KnownSave& known)
{
    Preferences::SetInBackground(KnownKey, ToRecordJson(known));
}

} // namespace

KnownSave KnownSave::Load()
{
    KnownSave known;
    Guarded("GameCloud", [&] { ReadJson(Preferences::Get(KnownKey, "{}"), known); });
    return known;
}

void KnownSave::CountTouch()
{
    DB::SetInt(TouchesKey, Touches() + 1);
}

KnownSave::Change KnownSave::Compare(const CloudObject& cloud, const std::string& cloudHash)
{
    if (sentHash == cloudHash)
        OnSent(cloud);
    if (id.empty() || id != cloud.Id())
        return Change::Unknown;
    const bool isPutBack = town != Town() || Touches() < touches; // by hand, from a side file or a backup
    const bool isCloudPutBack = cloud.version() < version;        // with the whole server
    if (isPutBack || isCloudPutBack)
        return Change::Both;
    if (version == cloud.version())
        return HasLocalChanged() ? Change::Local : Change::None;
    return HasLocalChanged() ? Change::Both : Change::Cloud;
}

bool KnownSave::HasLocalChanged() const
{
    return id.empty() || town != Town() || touches != Touches();
}

bool KnownSave::IsInCloud(const CloudObject& cloud) const
{
    return id == cloud.Id() && version == cloud.version() && !HasLocalChanged();
}

void KnownSave::OnSnapshot()
{
    if (town.empty() || town != Town())
        *this = {.town = Town().empty() ? BeginTown() : Town()};
    sentTouches = Touches();
}

void KnownSave::OnSending(std::string hash)
{
    sentHash = std::move(hash);
    Store(*this);
}

void KnownSave::OnSent(const CloudObject& cloud)
{
    id = cloud.Id();
    version = cloud.version();
    touches = sentTouches;
    Store(*this);
}

void KnownSave::OnTaken(const CloudObject& cloud)
{
    *this = {.id = cloud.Id(), .version = cloud.version(), .town = Town(), .touches = Touches()};
    Store(*this);
}

// The town gets a new id, so that copies of it that went another way are told apart from it.
void KnownSave::OnRefused(const CloudObject& cloud)
{
    *this = {.id = cloud.Id(), .version = cloud.version(), .town = BeginTown(), .touches = Touches() - 1};
    Store(*this);
}

} // namespace fernhill
