#pragma once

#include "framework/wiring/SingletonClass.h"

#include <string>
#include <vector>

namespace fernhill {

// A friend of the player.
struct SocialUser {
    std::string Name, Id, ImgUrl;
};

struct SocialMe {
    std::string Id, Name, Email, Gender, Locale, HeadUrl;
};

// What a platform has told about the player and their friends.
class SocialDatas final : public SingletonClass<SocialDatas> {
public:
    SocialMe Me;
    std::vector<SocialUser> FriendsOutsideGameList, FriendsInsideGameList;
};

} // namespace fernhill
