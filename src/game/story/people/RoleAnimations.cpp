/*
 * Holds two tables and the code that reads them: the numbers that stand for each character's
 * animations and items, and the animation changes that are allowed from a given state.
 * RoleNumbers::All hands the first to the registration of the actions made for one character,
 * which keep pointers to its lists and call NameOf when they need a name.
 * RoleAnimationAssert::isError searches the second for a rule that permits a change;
 * RoleAnimationAbstract::Play asks it before each change and only logs the answer.
 */
#include "game/story/people/RoleAnimations.h"

#include "game/city/people/RoleController3D.h"
#include "game/core/debug/DeveloperAids.h"

namespace fernhill {

namespace {

// Stored scripts hold these numbers: never change one.
constexpr RoleNumbers Numbers[] = {
    {Role::Aviator, "", "", nullptr},
    {Role::Baker, "talk 1, fear 101, think 102, rise 103, listen 104, fishing 106",
     "yamn 1, endorse 2, surprise 3, handclap 201, wipe 202, introduce 203, angry 204, nod_head 205, come_on 206, "
     "doubt 207, smell 208, operation 209, sit 210, sit_shake_head 211, trample 212",
     nullptr},
    {Role::Butler,
     "sit_bored 5, lay 6, please 7, cover_eye 9, talk 10, sad 11, listen 21, stand_lay 32, think 33, "
     "read_newspapers 34, book_idle 101, book_talk 102, shovel_soil 104, sit_read_magazine 105, push_car 106, "
     "phone_call 107, stand_lay2 108, icecream_idle 109, idle 110",
     "wipe 3, bye 4, wave_hand 8, shock 19, nod_head 20, scare 28, handclap 27, unsatisfy 29, doubt 30, "
     "stand_unstable 31, sit_shake_head 22, sit 201, sit_doubt 202, build 203, endorse 204",
     "shoupa 0, chuang_hu_tuo_ba 1, unuse1 2, baozhi 3, shengjing 4, tieqiao 5, za_zhi1 6, za_zhi2 7, "
     "gukeA_shouji 8"},
    {Role::Contractor, "talk 2, think 3, listen 4, drawing 5, build 6, spray_pesticide 7, idle 0", "sorry 201",
     "gongjvxiang 0, chui_zi 1, shua_zi 2, penwuqi 3"},
    {Role::Customer1, "talk 8, sit 6", "show1 2, show2 3, show3 4, show4 5, sit_surprise 7", "gukeA_shouji 0"},
    {Role::Customer2, "sit 6, think 101, talk 102",
     "show1 2, show2 3, show3 4, show4 5, sit_diss 7, praise 8, nod 201, dissatisfied 202", "shoubao 0"},
    {Role::Customer3, "check 2, sit 4", "eating 3, talk 201, laugh 202, shake_head 203, sit_talk 204", ""},
    {Role::Customer4, "idle 0", "call 2, eating 3, but_refused 4, doubt 5, sit 201, nod_head 202, shy 203, talk 204",
     "shoubao2 0, hongjiubei 1"},
    {Role::Deliveryman, "take_box 2, idle 0", "put_box 3, wipe 4, endorse 5, shake_hands 6", "xiangzi 0, ben 1"},
    {Role::Fish, "", "", nullptr},
    {Role::Tolvan,
     "idle 0, hand_hip 3, talk 4, think 5, look_screen 7, phone_call 8, hold_arm 14, look_around 19, sad 22, "
     "proud 23, listen 27, say_yes 32, idle_special1 33, sit_special1 34, idle_special2 35, run_away 37, "
     "reading_magazines 101, repair 102, barbecue 103, take_plate 104, push_car 105, pray 106, check_pad 107, "
     "waist_pain 108",
     "greeting 1, celebrate 2, shake_head 6, drink 9, sharpen 10, sit 13, stretch 20, yawn 21, nod_head 26, "
     "endorse 29, doubt 30, surprise 31, angry 36, point 38, intercept 39, sit_shake_head 40, inspection 201, "
     "command 202, shake 203, handclap 204, look_screen_greeting 205, wipe 206, look_around2 207, sit_talk 208, "
     "sit_finger 209, collision_door 210, itch 211, build 212, clear 213, fan 214, Laugh 215, open_door 216",
     "buxiugangguo 0, dao 1, dianhua 2, hongjiubei 3, modaobang 4, qianbi 5, chuyizazhi01 6, chuyizazhi02 7, "
     "kaoroujia 8, chui_zi 9"},
    {Role::MainRole,
     "idle 0, look_screen 1, hold_arm 2, hand_hip 4, talk 9, think 10, phone_call 11, read_letter 14, excite 21, "
     "scared 24, hope 28, ordering 32, check_book 33, photograph 34, check_phone 35, listen 38, say_yes 43, "
     "say_no 44, sit_read_magazine 46, take_scarecrow 47, take_Antique_box 49, look_screen_greeting 54, "
     "clean_window 55, scared_back 59, paint 62, clean_floor 64, run_away 65, looking_for 68, sit_think 72, "
     "watering 13, take_plate 16, sit_rise 101, play_piano 102, construction_plans 103, read_magazine 104, "
     "sit_cold 105",
     "hair 3, shake_head 5, hand_combine 6, celebrate 7, greeting 8, clean 15, sit 18, sit_jump 22, magic_cast 23, "
     "shock 26, surprise 27, big_celebrate 29, selfie 40, small_magic_cast 42, yawn 45, doubt 56, distrust 61, "
     "look_left 66, look_right 67, come_on 69, conjure 70, handclap 71, look_45finger 57, look_45doubt 60, "
     "sit_shake_head 73, sit_hand_combine 74, doubt2 202, think2 203, depressed 204, surprised 205, happy 206, "
     "nod_head 207, press 208, jump 209, refresh 210, sit_talk 211, raise_the_bucket 212, cough 213, yeah 214, "
     "dance 215, dance2 216, encourage 217, worry 218, angry 219",
     "mabu 0, unuse1 1, unuse2 2, unuse3 3, unuse4 4, shouji 5, sashuihu 6, xin 7, hongjiubei 8, buxiugangguo 9, "
     "cai_dan 10, cai_dan_bi 11, unuse5 12, gu_dong_he_zi1 13, gu_dong_he_zi2 14, 没有用1 15, 没有用2 16, unuse6 17, "
     "unuse7 18, saoba 19, huabi 20, huaban 21, fangdajing 22, za_zhi4 23, za_zhi5 24, za_zhi6 25, za_zhi9 26, "
     "za_zhi10 27"},
    {Role::Parrot, "idle 0, look_paint 11, apple 101, stand_ground 102, lie 103",
     "talk 2, fall_wood 3, slip 4, happy 5, trip 6, arrogant 7, fall_ground 8, walk_pumo 9, right_turn 201, "
     "left_turn 202, walk 203, idle_talk 204, fall 205, intimate 206, eat 207, alarmed 208, refuse 209, "
     "collide_ground 210",
     nullptr},
    {Role::Pilot, "idle 201, talk 202, listen 203, boxing 204, play_guitar 205, think 206, use_PAD 207",
     "laugh 101, build 102, doubt 103, thanks 104, sit 105, handclap 106, letme 107, endorse 108, depressed 109, "
     "celebrate 110",
     nullptr},
    {Role::Researcher,
     "idle 101, think 102, talk 103, calculation 104, observation 105, listen 106, phonecall 107, look_up 108",
     "handclap 201, bow 202, depressed 203, build 204, disagree 205, introduce 206, point_head 207, nod_head 208, "
     "recollect 209, say_not 210",
     nullptr},
    {Role::Robot, "", "", ""},
};

// An empty role or state stands for any; "*" before an animation for all whose name contains it.
struct AllowedChange {
    // Views of literals, so nothing is copied. The role is compared exactly, so it must be
    // spelled, capitals included, as the caller passes it.
    std::string_view role, state;
    // One hit is enough. A plain entry must equal the whole name, so "sit" doesn't cover
    // "sit_talk"; "*sofa" covers a name with "sofa" at any place in it, and a lone "*" covers
    // every name.
    std::vector<std::string_view> animations;
};
// Rules only permit: their order doesn't matter, and none can forbid what another allows. A change
// that no rule covers counts as an error, so a new animation that may follow a state other than
// "idle" or "sit" needs an entry. From "talk", for example, "shake_head" passes but "wipe"
// doesn't. Unlike the constexpr table above, this one holds vectors and is built at program start,
// so the initialisers of other files must not rely on it.
const AllowedChange AllowedChanges[] = {
    {"", "", {"idle", "sit", "lay", "*sofa"}},
    {"", "idle", {"*"}},
    {"", "sit", {"*"}},
    {"", "talk", {"shake_head"}},
    {"", "think", {"shake_head", "hand_combine"}},
    {"", "hope", {"celebrate", "hand_combine", "shake_head"}},
    {"", "idle_to_hope", {"celebrate", "hand_combine", "shake_head"}},
    {"", "idle_take_plate", {"walk", "put_down_plate"}},
    {"", "check_Antique_box", {"walk", "open_Antique_box"}},
    {"", "sit_special1", {"shake_head"}},
    {"Parrot", "walk", {"fall_wood", "slip", "fall_ground", "talk", "walk_pumo"}},
    {"Deliveryman", "", {"*box"}},
    {"MainRole", "", {"*scarecrow"}},
    {"MainRole", "look_screen", {"look_45finger", "look_45doubt"}},
    {"MainRole", "hold_arm", {"distrust"}},
    {"Butler", "walk", {"stand_unstable"}},
};

} // namespace

// The span covers static storage, so it and the list pointers in it stay valid for the whole run.
// The order of the table is the order of registration.
std::span<const RoleNumbers> RoleNumbers::All()
{
    return Numbers;
}

// Goes through the list on each call and returns the first entry that has the number, so a number
// may occur only once within a list. Separate lists may reuse it: for the Baker, 1 is "talk" among
// the loops and "yamn" among the others.
std::string RoleNumbers::NameOf(Names names, int number)
{
    // The blank makes the number match as a whole: " 1" fits "talk 1" but not "fear 101", which a
    // bare "1" would also fit.
    const std::string ending = " " + ToText(number);
    // Reads `names` as text, so a null list must not get here; the registration skips characters
    // whose `items` is null.
    for (const std::string& entry : Split(names, ',')) {
        // An entry may still carry the blank that followed the comma. " fear 101" has 9 characters
        // and the ending " 101" has 4, so the first 5 remain, " fear", and Trim takes off the
        // blank.
        if (entry.ends_with(ending))
            return std::string(Trim(entry.substr(0, entry.size() - ending.size())));
    }
    // An unknown number is no error here. It becomes text such as "999", which the Check of the
    // actions then looks for in the role's data.
    return ToText(number);
}

bool RoleAnimationAssert::isError(std::string_view roleName, const RoleController3D& role, std::string_view anim)
{
    // Without the developer aids, or with this one switched off, every change passes and the table
    // isn't searched.
    if (!TestEnviroment::Instance || !TestEnviroment::Instance->RoleAnimationAssert)
        return false;
    // Keeps a view of the caller's text, which is enough because the lambda is used only within
    // this call.
    const auto matches = [anim](std::string_view allowed) {
        return allowed.starts_with('*') ? anim.find(allowed.substr(1)) != anim.npos : anim == allowed;
    };
    // Role, state and animation must all fit within one and the same rule; parts met by different
    // rules don't add up. A Parrot in "walk" may change to "slip" by its own rule, while for a
    // Butler in "walk" no rule allows that.
    return std::ranges::none_of(AllowedChanges, [&](const AllowedChange& change) {
        return (change.role.empty() || change.role == roleName) &&
               (change.state.empty() || role.IsAnimState(change.state)) &&
               std::ranges::any_of(change.animations, matches);
    });
}

} // namespace fernhill
