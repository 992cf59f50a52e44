/*
 * Holds secret texts in one map in memory and saves the whole map as sealed JSON in one file. Load
 * fills the map when the path of that file is new and returns the same map afterwards. Set and
 * Delete change the map and then have Write seal it under a key made from the machine's id and a
 * salt. Get also moves a value over from the plain Preferences.
 */
#include "engine/device/ProtectedStorage.h"

#include "engine/base/errors/Log.h"
#include "engine/base/records/Record.h"
#include "engine/base/values/OrderedMap.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"

#include <sodium.h>

namespace fernhill::engine {

namespace {

// The file is salt, nonce and secret box, one after the other.
constexpr size_t SaltSize = crypto_generichash_KEYBYTES;
constexpr size_t HeaderSize = SaltSize + crypto_secretbox_NONCEBYTES;
constexpr char Tag[] = "ProtectedStorage";

using Key = std::array<unsigned char, crypto_secretbox_KEYBYTES>;

const unsigned char* Bytes(std::string_view text)
{
    return reinterpret_cast<const unsigned char*>(text.data());
}

// The salt is the key of the hash, so one machine gets another key for each salt, and Open gets
// Seal's key back from the salt at the head of the file.
Key MakeKey(const unsigned char* salt)
{
    const std::string machine = Device::MachineId();
    Key key;
    ::crypto_generichash(key.data(), key.size(), Bytes(machine), machine.size(), salt, SaltSize);
    return key;
}

std::string Seal(std::string_view plain)
{
    // Fresh random bytes fill the salt and the nonce at each call. A text of 100 bytes gives 32 +
    // 24 + 16 + 100 = 172 bytes.
    std::string sealed = Device::RandomBytes(HeaderSize);
    sealed.resize(HeaderSize + crypto_secretbox_MACBYTES + plain.size());
    auto* const salt = reinterpret_cast<unsigned char*>(sealed.data());
    ::crypto_secretbox_easy(salt + HeaderSize, Bytes(plain), plain.size(), salt + SaltSize, MakeKey(salt).data());
    return sealed;
}

std::string Open(std::string_view sealed)
{
    // The sizes are unsigned, so a shorter text would wrap around in the subtraction below.
    if (sealed.size() < HeaderSize + crypto_secretbox_MACBYTES)
        throw GameError("The file is cut short");
    std::string plain(sealed.size() - HeaderSize - crypto_secretbox_MACBYTES, '\0');
    const unsigned char* const salt = Bytes(sealed);
    if (::crypto_secretbox_open_easy(reinterpret_cast<unsigned char*>(plain.data()), salt + HeaderSize,
                                     sealed.size() - HeaderSize, salt + SaltSize, MakeKey(salt).data()) != 0)
        throw GameError("The file is damaged or from another machine");
    return plain;
}

struct Secrets {
    std::filesystem::path file;
    OrderedMap<std::string, std::string> values;
};

Secrets& Load()
{
    static Secrets secrets;
    const std::filesystem::path file = Files::UserFolder() / "secrets.sealed";
    if (secrets.file == file)
        return secrets;
    // The path is stored before the file is read, so a file that fails is not tried again at each
    // call.
    secrets = {file, {}};
    try {
        if (const std::optional<std::string> sealed = Files::Read(file))
            ReadJson(Open(*sealed), secrets.values);
    } catch (const std::exception& error) {
        Log::Warning(Tag, std::string("Starting empty: ") + error.what());
    }
    return secrets;
}

bool Write(const Secrets& secrets)
{
    try {
        Files::WriteSafely(secrets.file, Seal(ToRecordJson(secrets.values)), Files::Readers::Owner);
        return true;
    } catch (const std::exception& error) {
        Log::Error(Tag, error.what());
        return false;
    }
}

} // namespace

std::string ProtectedStorage::Get(std::string_view key)
{
    Secrets& secrets = Load();
    if (Preferences::Has(key)) {
        secrets.values[std::string(key)] = Preferences::Get(key);
        // The plain copy goes only once the sealed file is written; otherwise the next Get tries
        // again.
        if (Write(secrets))
            Preferences::Delete(key);
    }
    const std::string* const value = secrets.values.Find(std::string(key));
    return value ? *value : std::string();
}

bool ProtectedStorage::Set(std::string_view key, std::string_view value)
{
    Preferences::Delete(key);
    Secrets& secrets = Load();
    // The exchange stores the new value and yields the old one, so an equal value costs no write.
    return std::exchange(secrets.values[std::string(key)], value) == value || Write(secrets);
}

void ProtectedStorage::Delete(std::string_view key)
{
    Preferences::Delete(key);
    if (Secrets& secrets = Load(); secrets.values.Remove(std::string(key)))
        Write(secrets);
}

void ProtectedStorage::DeleteAll()
{
    Secrets& secrets = Load();
    secrets.values.Clear();
    Files::Disk().Remove(secrets.file);
}

} // namespace fernhill::engine
