#pragma once

#include "cloud/client/CloudObject.h"
#include "engine/base/records/Record.h"

namespace fernhill {

namespace engine {
struct WebReply;
}

// The answer to a group request.
struct GroupResult {
    struct GroupObject : CloudObject {};
    struct GroupMember : CloudObject {};
    struct GroupMessage : CloudObject {};

    GroupObject group;
    std::vector<GroupMember> members;
    std::vector<GroupMessage> messages;
};

// The outcome of one request. A new one is a success without data.
struct CloudRequestState {
    enum class Kind : int32_t {
        InProgress,
        Success,
        ConnectionError,    // no reply
        ProtocolError,      // an error status, or a reply without what the operation needs
        DataProcessingError // a reply of the wrong content type or form
    };

    Kind Result = Kind::Success;
    int ResponseCode = 200; // 0 without a reply
    std::string Message;    // why it failed
    std::string Url, Method;
    std::string requestContentType, responseContentType;

    std::string dataText; // the reply's body
    Value serverObj;      // the same, parsed; none for status 201 or a reply without a content type

    std::vector<CloudObject> list;    // of a query
    int count = 0;                    // of a count
    Value pageNext;                   // where a query's next page starts; none after the last
    std::optional<GroupResult> group; // of a group request

    bool Ok() const { return Result == Kind::Success; }

    // Takes the status over, then checks and parses the body. Runs on any thread.
    void SetReply(WebReply reply);

    // Runs an operation's own reading of a successful reply; what that throws makes it a ProtocolError.
    void TakeOver(const std::function<void(Value& reply)>& read);

    // Writes the debug line. `requestData` must hold no secrets.
    void Dump(std::string_view requestData) const;

    // --- Nobody uses this yet: for replies that hold a record of the game.
    // The reply's member "result" as a record; none after a failure.
    template <class T>
    std::optional<T> GetTData() const
    {
        return Ok() && serverObj.Has("result") ? FromObjectJson<T>(serverObj["result"].ToJson()) : std::nullopt;
    }
};
ENUM_NAMES(CloudRequestState::Kind, InProgress, Success, ConnectionError, ProtocolError, DataProcessingError)

} // namespace fernhill
