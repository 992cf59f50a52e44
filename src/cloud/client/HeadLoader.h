#pragma once

#include "cloud/client/CloudSetting.h"
#include "engine/device/Web.h"

namespace fernhill {

// The kinds of request that have a set of headers. `Query` is the standard set of all five.
enum class ServerHead {
    Register,
    Login,
    LoginToken,
    Refresh,
    Query,
    UpdateUser,
    UpdateObject,
    Delete,
    ServerEndPoint,
    DownLoad,
    UploadLoadImg,
    UploadLoadText,
    Publish,
    Group,
    GroupRefresh
};

// Knows which headers each kind of request carries.
class HeadLoader {
public:
    static void SetHead(ServerHead kind, WebRequest& request, const HeadParameters& parameters);
};

} // namespace fernhill
