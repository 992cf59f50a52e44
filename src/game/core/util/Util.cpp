/*
 * Converts between text, lists of numbers and times, and wraps calls for sound, nodes and
 * animation clips. The functions remember nothing between calls. The padded list reader and the
 * set reader both go through the plain StringToIntArray, so they share its choice of separator and
 * its 0 for a bad part. Sound calls go out only while the player's switch in GlobalVars is on.
 */
#include "game/core/util/Util.h"

#include "bundles/GameBundleManagerExtensions.h"
#include "engine/base/time/Frame.h"
#include "engine/base/values/Text.h"
#include "engine/scene/Animator.h"
#include "framework/helpers/AppExtensions.h"
#include "framework/platform/GameAudioManager.h"
#include "game/core/player/GlobalVars.h"
#include "game/core/text/Localization.h"

namespace fernhill {

// --- Lists of numbers

std::string Util::IntArrayToString(const std::vector<int>& array, char split)
{
    std::string text;
    for (const int number : array) {
        // The text is empty only before the first number, so a separator never leads or trails.
        if (!text.empty())
            text += split;
        text += ToText(number);
    }
    return text;
}

std::vector<int> Util::StringToIntArray(std::string_view str)
{
    std::vector<int> numbers;
    if (str.empty())
        return numbers;
    // One comma anywhere makes the comma the only separator: "1|2" splits into "1" and "2", but
    // "1|2,3" into "1|2" and "3".
    for (const std::string& part : Split(str, str.find(',') != str.npos ? ',' : '|'))
        numbers.push_back(ParseInt(part).value_or(0));
    return numbers;
}

std::vector<int> Util::StringToIntArray(std::string_view str, size_t length, int defaultValue)
{
    return ExtendArrayLength(StringToIntArray(str), length, defaultValue);
}

std::vector<int> Util::StringToIntArray(std::string_view str, const std::vector<std::string>& split)
{
    std::string text(str);
    // Separators are replaced in the given order, so a longer one must come before its own parts:
    // after "," has been replaced, ",," is no longer found. Line breaks already in the text split
    // it too.
    for (const std::string& between : split)
        text = Replace(text, between, "\n");
    std::vector<int> numbers;
    for (const std::string& part : Split(text, '\n', false))
        numbers.push_back(ToInt(part));
    return numbers;
}

std::vector<std::vector<int>> Util::StringToIntArray2(std::string_view str)
{
    std::vector<std::vector<int>> rows;
    if (str.empty())
        return rows;
    for (const std::string& row : Split(str, '|')) {
        // This reference holds only until the next row is added, which may move the rows.
        std::vector<int>& numbers = rows.emplace_back();
        for (const std::string& part : Split(row, ','))
            numbers.push_back(ToInt(part));
    }
    return rows;
}

std::unordered_set<int> Util::StringToHashSetInt(std::string_view str)
{
    const std::vector<int> numbers = StringToIntArray(str);
    return {numbers.begin(), numbers.end()};
}

std::unordered_set<int> Util::CombineHashSetInt(std::unordered_set<int> s1, const std::unordered_set<int>& s2)
{
    s1.insert(s2.begin(), s2.end());
    return s1;
}

std::vector<int> Util::ExtendArrayLength(std::vector<int> array, size_t length, int defaultValue)
{
    // Only lengthens: five numbers with a `length` of 3 stay five.
    if (array.size() < length)
        array.resize(length, defaultValue);
    return array;
}

static int At(const std::vector<int>& array, size_t i)
{
    return i < array.size() ? array[i] : 0;
}

bool Util::ArrayValueEqual(const std::vector<int>& a1, const std::vector<int>& a2, int i)
{
    // An index below 1 counts as equal, which also keeps a negative one from becoming a huge
    // size_t.
    return i < 1 || At(a1, size_t(i)) == At(a2, size_t(i));
}

std::vector<int> Util::ArrayAdd(const std::vector<int>& a1, const std::vector<int>& a2)
{
    // The sums start as zeros and index 0 stays so: {9,1,2} and {9,3} give {0,4,2}.
    std::vector<int> sums(std::max(a1.size(), a2.size()));
    for (size_t i = 1; i < sums.size(); ++i)
        sums[i] = At(a1, i) + At(a2, i);
    return sums;
}

// --- Numbers

int Util::FloatToInt(float f)
{
    // The cast cuts towards 0, and a rest beyond 0.97 then moves one further out: -2.98 gives -2
    // with a rest of -0.98, so -3, while 2.5 stays 2. `f` must lie within the range of int, or the
    // cast is undefined.
    const int whole = int(f);
    const float rest = f - float(whole);
    return whole + (rest > 0.97f) - (rest < -0.97f);
}

float Util::StringToFloat(std::string_view str)
{
    float value = 0, weight = 1;
    bool isFraction = false;
    for (const char c : str) {
        if (c == '.')
            isFraction = true;
        if (c < '0' || c > '9')
            continue;
        const float digit = float(c - '0');
        // Each fraction digit weighs a tenth of the one before: "1.25" goes 1, 1 + 2 * 0.1, then +
        // 5 * 0.01. A second point changes nothing, so "1.2.3" reads as 1.23.
        value = isFraction ? value + digit * (weight *= 0.1f) : value * 10 + digit;
    }
    // A minus counts only as the very first character; after a space it is skipped like other
    // non-digits.
    return str.starts_with('-') ? -value : value;
}

// --- Dates and times

static constexpr DateTime StandardTime{630'822'816'000'000'000}; // 2000-01-01

DateTime Util::Now()
{
    return Frame::Current().Time().DeviceLocal();
}

std::string Util::ParseDateTimeToString(DateTime time)
{
    // Whole seconds since StandardTime, negative before it; the fraction of a second is lost.
    return ToText((time - StandardTime).ticks / TimeSpan::TicksPerSecond);
}

DateTime Util::ParseStringToDateTime(std::string_view timeString)
{
    // A plain number is taken as seconds since StandardTime, the form that ParseDateTimeToString
    // writes: "86400" is 2000-01-02.
    const auto seconds = ParseInt64(timeString);
    return seconds ? StandardTime.AddSeconds(double(*seconds)) : ToDate(timeString);
}

std::string Util::GetTimeStrHM(int sec)
{
    return Format("{0:D2}h {1:D2}m", sec / 3600, sec % 3600 / 60);
}

std::string Util::GetTimeStrHMS(int sec)
{
    return Format("{0:D2}:{1:D2}:{2:D2}", sec / 3600, sec % 3600 / 60, sec % 60);
}

std::string Util::GetTimeStrDH_Or_HMS(int sec)
{
    // Below the limit the hours run past a day: 88200 seconds read "24:30:00".
    return sec >= 25 * 3600 ? Format("{0}d{1}h", sec / 86400, sec % 86400 / 3600) : GetTimeStrHMS(sec);
}

std::string Util::GetTimeStrMS(int sec)
{
    // A time that has run out shows "00:00" instead of negative parts.
    sec = std::max(sec, 0);
    return Format("{0:D2}:{1:D2}", sec / 60, sec % 60);
}

// --- Sound

void Util::PlaySound(std::string_view name)
{
    if (GlobalVars::UseSFX)
        GameAudioManager::PlaySound(name);
}

void Util::PlayMusic(std::string_view name)
{
    if (GlobalVars::UseMusic)
        GameAudioManager::PlayMusic(name);
}

void Util::PauseMusic()
{
    if (GlobalVars::UseMusic)
        GameAudioManager::Pause();
}

// --- Nodes

Node& Util::CreateObject(Node& parent, std::string name)
{
    return parent.AddChild(std::move(name));
}

Ref<Node> Util::CopyObject(Ref<Node> copyObj, Node& parent)
{
    if (copyObj)
        return copyObj->Copy(parent);
    Log::Info("Util", "null");
    return {};
}

Ref<Node> Util::LoadPrefabAtParent(std::string_view path, Ref<Node> parent)
{
    return GameBundleManagerExtensions::GetInstantiatePrefab(path, parent);
}

Ref<Node> Util::LoadPrefabUsePrefabPosition(std::string_view path, Ref<Node> parent)
{
    return GameBundleManagerExtensions::GetInstantiatePrefabUsePrefabPosition(path, parent);
}

float Util::GetClipLength(Ref<Animator> animator, std::string_view stateName)
{
    if (!animator)
        return 0;
    for (const auto& clip : animator->Clips()) {
        // Only the clip's name is lowered, so `stateName` must be lower case already. An empty one
        // matches the first clip.
        if (ToLower(clip->name).find(stateName) != std::string::npos)
            return clip->length;
    }
    return 0;
}

std::string Util::GetLocalizeReplaceKey(std::string_view str)
{
    return Localization::FillPlaceholders(str);
}

} // namespace fernhill
