/*
 * Chooses the account's name from two entries in protected storage: the secret one wins, then the
 * derived one, and Name makes a new secret only when both are empty. Calling BeginSecret while a
 * derived name is in use switches Name to the secret; the derived entry remains until
 * ForgetDerived.
 */
#include "framework/app/OwnAccount.h"

#include "engine/device/Device.h"
#include "engine/device/ProtectedStorage.h"

namespace fernhill {

namespace {

constexpr char SecretKey[] = "OwnAccount", DerivedKey[] = "UsingAccount";

} // namespace

std::string OwnAccount::Name()
{
    if (ProtectedStorage::Get(SecretKey).empty()) {
        if (std::string derived = Derived(); !derived.empty())
            return derived;
        BeginSecret();
    }
    return ProtectedStorage::Get(SecretKey);
}

std::string OwnAccount::Derived()
{
    return ProtectedStorage::Get(DerivedKey);
}

bool OwnAccount::BeginSecret()
{
    constexpr size_t SecretSize = 16;
    if (!ProtectedStorage::Get(SecretKey).empty() ||
        ProtectedStorage::Set(SecretKey, Device::Md5(Device::RandomBytes(SecretSize))))
        return true;
    if (!Derived().empty())
        ProtectedStorage::Delete(SecretKey); // the next start would look for the town under the old name
    return false;
}

void OwnAccount::ForgetDerived()
{
    ProtectedStorage::Delete(DerivedKey);
}

} // namespace fernhill
