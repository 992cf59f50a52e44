/*
 * Adds to a web request the headers that its kind calls for, as looked up in a table of bit sets.
 */
#include "cloud/client/HeadLoader.h"

namespace fernhill {

namespace {

// Powers of two, so that one number holds a set of headers: All is 31, and All without Accept is
// 23.
enum Header : unsigned { Token = 1, Encoding = 2, Type = 4, Accept = 8, AppId = 16 };
constexpr unsigned All = Token | Encoding | Type | Accept | AppId;

// Needs a row for each ServerHead, since SetHead uses the search result without checking that a
// row was found. A new kind must be added here as well; 0 means none of the five headers.
constexpr std::pair<ServerHead, unsigned> GameHead[] = {
    {ServerHead::Register, All},
    {ServerHead::Login, All},
    {ServerHead::LoginToken, All},
    {ServerHead::Refresh, All},
    {ServerHead::Query, All},
    {ServerHead::UpdateUser, All},
    {ServerHead::UpdateObject, All},
    {ServerHead::Delete, All & ~Accept},
    {ServerHead::ServerEndPoint, All & ~Accept},
    {ServerHead::DownLoad, All & ~Accept},
    {ServerHead::UploadLoadImg, Encoding},
    {ServerHead::UploadLoadText, All},
    {ServerHead::Publish, 0},
    {ServerHead::Group, All},
    {ServerHead::GroupRefresh, All & ~Accept},
};

constexpr std::string_view JsonType = "application/json;charset=utf-8";

} // namespace

void HeadLoader::SetHead(ServerHead kind, WebRequest& request, const HeadParameters& parameters)
{
    const unsigned wanted = std::ranges::find(GameHead, kind, &std::pair<ServerHead, unsigned>::first)->second;
    const auto set = [&](Header header, std::string_view name, std::string_view value) {
        // Appends without looking for a header of the same name that is already there.
        if (wanted & header)
            request.headers.emplace_back(name, value);
    };
    set(Token, "token", parameters.Token);     // also when it is empty
    set(Encoding, "Content-Encoding", "gzip"); // the backend expects it, although bodies are plain
    set(Type, "Content-Type", JsonType);
    set(Accept, "Accept", JsonType);
    set(AppId, "appid", parameters.AppId);
}

} // namespace fernhill
