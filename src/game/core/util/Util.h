#pragma once

#include "engine/base/calls/Ref.h"
#include "engine/base/time/DateTime.h"
#include "engine/base/values/Math.h"
#include "framework/Engine.h"
#include "game/core/items/Position.h"

#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

namespace fernhill::engine {
class Animator;
class Node;
}

namespace fernhill {

// Small helpers that the map, the stories and the windows share.
struct Util {
    // --- Lists of numbers as text, "3,7,12". The readers differ in what they make of a bad part.
    static std::string IntArrayToString(const std::vector<int>& array, char split = ',');
    static std::vector<int> StringToIntArray(std::string_view str); // split at "," or else at "|"; a bad part is 0
    static std::vector<int> StringToIntArray(std::string_view str, size_t length, int defaultValue); // at least as long
    static std::vector<int> StringToIntArray(std::string_view str, const std::vector<std::string>& split); // throws

    static std::vector<int> ExtendArrayLength(std::vector<int> array, size_t length, int defaultValue);

    // --- Numbers
    static int FloatToInt(float f);                   // towards 0, but 2.98 is 3
    static float StringToFloat(std::string_view str); // never fails: what is no digit is skipped

    // --- Seconds as text
    static std::string GetTimeStrHMS(int sec); // "01:02:05"

    // --- Sound, when both of the player's switches are on
    static void PlayMusic(std::string_view name); // doesn't restart music that is playing

    // --- Nodes
    static Ref<Node> CopyObject(Ref<Node> copyObj, Node& parent); // placed like the original; none without one
    // Copies of templates, at the parent's origin or where the template itself stands; none when there is no such one.
    static Ref<Node> LoadPrefabAtParent(std::string_view path, Ref<Node> parent);
    static Ref<Node> LoadPrefabUsePrefabPosition(std::string_view path, Ref<Node> parent);
    static float GetClipLength(Ref<Animator> animator,
                               std::string_view stateName); // of the first clip whose name has it

    // --- Nobody uses these yet: for scripts, tables in plain text, and times in forms that no window shows now.
    static DateTime Now(); // the device's
    static void PlaySound(std::string_view name);
    static void PauseMusic();
    static Node& CreateObject(Node& parent, std::string name);                    // empty, at the parent's origin
    static std::vector<std::vector<int>> StringToIntArray2(std::string_view str); // "1,2|3,4"; a bad part throws
    static std::unordered_set<int> StringToHashSetInt(std::string_view str);      // a bad part is 0
    static std::unordered_set<int> CombineHashSetInt(std::unordered_set<int> s1, const std::unordered_set<int>& s2);
    // A shorter list is padded with 0; index 0 is never compared or added.
    static bool ArrayValueEqual(const std::vector<int>& a1, const std::vector<int>& a2, int i);
    static std::vector<int> ArrayAdd(const std::vector<int>& a1, const std::vector<int>& a2);
    static Position VectorToPosition(Vec2 vec) { return {FloatToInt(vec.x), FloatToInt(vec.y)}; }
    static std::string ParseDateTimeToString(DateTime time);
    static DateTime ParseStringToDateTime(std::string_view timeString); // also reads a written date; others throw
    static std::string GetTimeStrHM(int sec);                           // "01h 02m"
    static std::string GetTimeStrDH_Or_HMS(int sec);                    // from 25 hours on "1d1h"
    static std::string GetTimeStrMS(int sec);                           // "62:05"
    static std::string GetLocalizeReplaceKey(std::string_view str);     // Localization::FillPlaceholders
};

} // namespace fernhill
