/*
 * Checks packing, Base64, MD5, opening web addresses and choosing the language through the static
 * functions of Device. Results that can fail come back as optionals, so bad input is expected to
 * give nullopt instead of an exception. The later two tests steer Device through environment
 * variables, which belong to the whole process.
 */
#include "engine/device/Device.h"
#include "engine/base/time/Frame.h"
#include "engine/device/Files.h"
#include "support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <thread>

using namespace fernhill::engine;
using namespace fernhill::tests;

TEST(Device, PacksAndUnpacksWithinItsLimit)
{
    // The empty text, multi-byte characters and a long run that packs to far less than its
    // unpacked size.
    for (const std::string& text : {std::string(), std::string("Grüße aus Fernhill"), std::string(300000, 'a')}) {
        const std::string packed = Device::Gzip(text);
        EXPECT_EQ(Device::Gunzip(packed), text);
        EXPECT_EQ(Device::Gunzip(packed, text.size()), text);
        // An empty text is left out because size() - 1 would wrap round to the largest size_t and
        // limit nothing.
        if (!text.empty())
            EXPECT_EQ(Device::Gunzip(packed, text.size() - 1), std::nullopt) << "over the limit";
        EXPECT_EQ(Device::Gunzip(packed.substr(0, packed.size() - 1)), std::nullopt) << "cut off";
        EXPECT_EQ(Device::FromBase64(Device::Base64(text)), text);
    }
    // Gzip data may consist of several members in a row; they unpack to one joined text.
    EXPECT_EQ(Device::Gunzip(Device::Gzip("two ") + Device::Gzip("parts")), "two parts");
    EXPECT_EQ(Device::Gunzip("no gzip"), std::nullopt);
    EXPECT_EQ(Device::Gunzip(""), std::nullopt);
    EXPECT_EQ(Device::Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    // A line break inside Base64 is skipped, while missing padding, a foreign character or a
    // non-ASCII byte spoils the whole text.
    EXPECT_EQ(Device::FromBase64("YnJl\nYWQ="), "bread");
    for (const char* broken : {"YnJlYWQ", "YnJl*WQ=", "YnJl\xC3\xA4"})
        EXPECT_EQ(Device::FromBase64(broken), std::nullopt) << broken;
}

TEST(Device, OpensWebAddressesAndNothingElse)
{
    // A browser that writes down what it was asked to open.
    const TemporaryFolder folder;
    const std::filesystem::path opened = folder / "opened";
    // The script writes to a .part file and then renames it, so the loop below, which waits for
    // the name to exist, can't read half an address.
    Files::WriteSafely(folder / "xdg-open", "#!/bin/sh\nprintf '%s' \"$1\" > " + opened.string() + ".part\nmv " +
                                                opened.string() + ".part " + opened.string() + "\n");
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    const std::string path = std::getenv("PATH");
    ::setenv("PATH", (folder.Path().string() + ":" + path).c_str(), 1);

    for (const char* refused :
         {"file:///etc/passwd", "javascript:alert(1)", "--help", "", "http", "https://a.example/\nx"})
        EXPECT_FALSE(Device::OpenUrl(refused)) << refused;
    // The shell's special characters must arrive as one unchanged argument.
    const std::string address = "https://fernhill.example/?a=1&b=$(id);'x'";
    EXPECT_TRUE(Device::OpenUrl(address));
    for (int i = 0; i < 6000 && !std::filesystem::exists(opened); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_EQ(Files::Read(opened), address);
    ::setenv("PATH", path.c_str(), 1);
}

TEST(Device, SpeaksThePlayersLanguage)
{
    ::unsetenv("LC_ALL");
    ::unsetenv("LC_MESSAGES");
    // Only Chinese keeps its region here; a locale that names no language falls back to English.
    const std::pair<const char*, const char*> cases[] = {
        {"de_DE.UTF-8", "de"}, {"zh_CN.UTF-8", "zh-CN"}, {"sr_RS@latin", "sr"}, {"C.UTF-8", "en"}, {"", "en"}};
    for (const auto& [locale, language] : cases) {
        ::setenv("LANG", locale, 1);
        EXPECT_EQ(Device::SystemLanguage(), language) << locale;
    }
}
