#include "cloud/client/CloudRequestState.h"

#include "engine/device/Web.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"

namespace fernhill {

namespace {

constexpr const char* Tag = "CloudRequestState";
constexpr int Created = 201;

CloudRequestState::Kind ResultOf(WebReply::Result result)
{
    switch (result) {
    case WebReply::Result::Success: return CloudRequestState::Kind::Success;
    case WebReply::Result::ProtocolError: return CloudRequestState::Kind::ProtocolError;
    default: return CloudRequestState::Kind::ConnectionError;
    }
}

// Throws the reason when the body is not one JSON object on one line.
Value ParseBody(std::string_view contentType, std::string_view body)
{
    if (contentType.find("application/json;") == std::string_view::npos)
        throw GameError("类型不对！");
    if (!CloudTool::ValidateJson(body))
        throw GameError("The reply is not one line of JSON");
    Value parsed = Value::Parse(body);
    if (!parsed.IsObject())
        throw GameError("The reply is no JSON object");
    return parsed;
}

// An account's name is a secret.
std::string WithoutAccount(const std::string& url)
{
    constexpr std::string_view Marker = "/users/account/";
    const size_t at = url.find(Marker);
    return at == std::string::npos ? url : url.substr(0, at + Marker.size()) + "***";
}

} // namespace

void CloudRequestState::SetReply(WebReply reply)
{
    Result = ResultOf(reply.result);
    ResponseCode = reply.status;
    Message = std::move(reply.error);
    for (const auto& [name, value] : reply.headers)
        if (ToLower(name) == "content-type")
            responseContentType = value;
    if (!Ok() || ResponseCode == Created || IsBlank(responseContentType))
        return;

    dataText = std::move(reply.body);
    try {
        serverObj = ParseBody(responseContentType, dataText);
    } catch (const GameError& error) {
        Result = Kind::DataProcessingError;
        Message = error.what();
    }
}

void CloudRequestState::TakeOver(const std::function<void(Value& reply)>& read)
{
    if (!Ok())
        return;
    try {
        if (!serverObj.IsObject())
            throw GameError("The reply has no data");
        read(serverObj);
    } catch (const GameError& error) {
        if (GameApp::DevelopMode())
            Log::Error(Tag, Format("{0},content={1}", error.what(), Message));
        Result = Kind::ProtocolError;
        Message = error.what();
    }
}

void CloudRequestState::Dump(std::string_view requestData) const
{
    if (IsBlank(Url))
        return GameDebug::Log(Tag, "Empty Request!");
    const std::string line =
        Format("url:{0} request:<color=green>{1}</color> response:<color=green>{2}</color> "
               "result:{3} method:<color=green>{4}</color> responseCode:{5}\n"
               "message:{6}\nrequestData:<color=yellow>{7}</color>\n",
               WithoutAccount(Url), requestContentType, responseContentType, EnumName(Result), Method, ResponseCode,
               Ok() ? Message : "<color=red>" + Message + "</color>", requestData);
    if (Ok())
        GameDebug::Log(Tag, line);
    else
        GameDebug::LogError(Tag, line);
}

} // namespace fernhill
