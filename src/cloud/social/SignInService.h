#pragma once

#include "engine/base/records/Record.h"
#include "framework/Engine.h"

#include <optional>

namespace fernhill {

// What the login adapters need of a sign-in platform. The game's own is TownKeyService.
class SignInService {
public:
    enum class Status { Success, Canceled, InternalError };
    friend ENUM_NAMES(Status, Success, Canceled, InternalError)

    struct Player {
        std::string id, token; // secrets
        std::string name, headUrl;
    };

    virtual ~SignInService() = default;

    virtual void Authenticate(Callback<Status> answer) = 0; // may answer at once, later or never
    virtual std::optional<Player> LocalPlayer() const = 0;  // none unless authenticated
    virtual void SignOut() = 0;

    // The platform's web interface: "me?fields=id,name", "me/friends". The reply is JSON text, or none after an error.
    virtual std::string ApiUrl() const = 0;
    virtual void Api(std::string_view path, Callback<std::optional<std::string>> answer) = 0;
};

} // namespace fernhill
