/*
 * Sends requests from the cloud client to a test server owned by the fixture, then compares the
 * client's view with what the server has stored. A request is a task that Wait finishes by
 * stepping the frame. The login in force when a bucket or group is made decides whose data it
 * touches, so the order of logins and constructions matters. Two tests answer from a small server
 * with fixed replies instead, and the last one needs no server, only a virtual clock.
 */
#include "cloud/client/CloudDataState.h"
#include "cloud/client/CloudGroup.h"
#include "cloud/client/CloudUser.h"
#include "cloud/client/RequestHelper.h"
#include "engine/device/Device.h"
#include "engine/draw/Texture.h"
#include "framework/app/GameApp.h"
#include "framework/helpers/GameDebug.h"
#include "support/StoreTest.h"
#include "support/TestServer.h"

namespace fernhill::tests {
namespace {

using Kind = CloudRequestState::Kind;
using Names = std::vector<std::string>;

// Single quotes stand in for double quotes, which spares the literals their escapes. The swap is
// blind, so a text with an apostrophe can't be passed.
Value Json(std::string_view text)
{
    return Value::Parse(Replace(text, "'", "\""));
}

// The real client against the real server.
class CloudClient : public StoreTest {
protected:
    CloudRequestState Wait(Task<CloudRequestState> task)
    {
        RunUntil([&] { return task.IsDone(); });
        return task.Result();
    }
    void RunUntil(const std::function<bool()>& holds)
    {
        // The loop gives up after 100,000 rounds, which is 1,000 seconds of frame time and at
        // least 20 seconds of real sleep. It reports nothing when it does, so a caller has to
        // check the result it waited for.
        for (int i = 0; i < 100'000 && !holds(); ++i) {
            m_frame.Step(0.01);
            std::this_thread::sleep_for(std::chrono::microseconds(200));
        }
    }

    // Buckets and groups made from now on act as this user.
    CloudUser LogIn(const std::string& account)
    {
        CloudUser user;
        user.SetAccount(account);
        user.SetPassward("12345678");
        // The outcome of the registration is left unread; the login that follows is the one that
        // must succeed.
        Wait(user.Register());
        EXPECT_TRUE(Wait(user.Login()).Ok());
        return user;
    }

    CloudObject Add(const CloudBucket& bucket, std::string_view members)
    {
        CloudObject object = bucket.CreateNewObj();
        const Value parsed = Json(members);
        for (const auto& [name, value] : parsed.Members())
            object.Set(name, value);
        EXPECT_TRUE(Wait(object.Save()).Ok());
        return object;
    }

    // Joins one member of the objects with single spaces, in list order. A missing member counts
    // as empty text, so two objects without a name give " ".
    template <class Object>
    static std::string Each(const std::vector<Object>& objects, std::string_view member = "name")
    {
        Names values;
        for (const CloudObject& object : objects)
            values.push_back(CloudTool::TextForm(object[member]));
        return Join(values, " ");
    }

    // The order of these fields matters: the setting needs the server's address when it is built,
    // and in destruction the server goes last.
    TestServer m_server;
    Frame m_frame;
    CloudSetting m_setting{"Fernhill", m_server.Url()};
};

TEST_F(CloudClient, ALoginLeavesATokenThatTheNextStartUses)
{
    // The slash and the space would break a request path if the account went into it unescaped, as
    // the lookup by account below would show.
    const CloudUser first = LogIn("a/b c");
    EXPECT_FALSE(first.Has("password"));
    EXPECT_EQ(m_setting.Token(), first.Token());

    // The new user is given no account or password, so the login can rest only on the token that
    // the setting finds again.
    m_setting.DetectToken();
    CloudUser again;
    ASSERT_TRUE(Wait(again.LoginWithToken()).Ok());
    EXPECT_EQ(again.UserId(), first.UserId());

    CloudUser byAccount;
    byAccount.SetAccount("a/b c");
    ASSERT_TRUE(Wait(byAccount.Refresh()).Ok());
    EXPECT_EQ(byAccount.NumberId(), first.NumberId());

    // Deleting the account must also end its token, hence the 401 for the same user object.
    ASSERT_TRUE(Wait(again.Delete()).Ok());
    EXPECT_EQ(Wait(again.LoginWithToken()).ResponseCode, 401);
}

TEST_F(CloudClient, AUserSaveMarksOnlyWhatItSent)
{
    CloudUser user = LogIn("rose");
    // A save without changes must succeed without a request, so the count of requests is compared
    // and not just the result.
    const size_t before = m_server.Requests().size();
    EXPECT_TRUE(Wait(user.Save()).Ok());
    EXPECT_EQ(m_server.Requests().size(), before) << "nothing had changed";

    // Listing "coins" here ties the field to the local DB: the 7 is put there and not set on the
    // user, yet the last save has to send it.
    user.Set("_autoFields", "coins, int|name");
    Task<CloudRequestState> saving = user.Save();
    // The running save didn't send this name, so its reply must not mark the name as saved. The
    // login in between must not discard it either, or the last save would have nothing to send.
    user.SetUserName("Rose"); // while the request is under way
    Wait(std::move(saving));
    Wait(user.LoginWithToken());
    DB::SetInt("coins", 7);
    Wait(user.Save());

    // A fresh user has no local changes, so what it shows came from the server.
    CloudUser stored;
    Wait(stored.LoginWithToken());
    EXPECT_EQ(stored.UserName(), "Rose");
    EXPECT_EQ(stored["coins"], Value(7));
}

TEST_F(CloudClient, AGuardedSaveRefusesToOverwriteANewerVersion)
{
    LogIn("rose");
    const CloudBucket saves("UserBigSave", CloudBucket::DataRange::User);
    CloudObject here = Add(saves, "{'SavedData':'one'}");
    // A second copy of the same object, also at version 1. It plays another device that doesn't
    // hear of later saves.
    CloudObject there = Wait(saves.Query()).list.at(0);
    EXPECT_EQ(here.version(), 1);
    EXPECT_EQ(here.CreateTime(), there.ModifyTime());
    EXPECT_TRUE(here.IsSameChange(there));

    here.Set("SavedData", std::string(2'000'000, 'x'));
    // This save raises the stored version to 2. The copy still holds 1, so its guarded save gets a
    // 409 instead of replacing the long text.
    ASSERT_TRUE(Wait(here.SafeSave(true)).Ok());
    there.Set("SavedData", "stale");
    EXPECT_EQ(Wait(there.SafeSave(true)).ResponseCode, 409);
    EXPECT_EQ(Wait(saves.CreateNewObj().SafeSave(true)).ResponseCode, 409) << "a second save object";

    // A refresh replaces the stale text and must not leave the guard's own member among the
    // object's data.
    ASSERT_TRUE(Wait(there.Refresh()).Ok());
    EXPECT_EQ(there.Get<std::string>("SavedData").size(), 2'000'000u);
    EXPECT_FALSE(there.Has("safetySave"));

    std::vector<int> saved;
    // The bucket's form looks for objects, lets the first callback pick which to save, and reports
    // to the second. It hands back no task here, so the test waits for the report.
    saves.SafeSave(
        {}, [](const CloudRequestState& found) { return found.list; },
        [&](const CloudRequestState& state, int) { saved.push_back(state.serverObj["_version"].AsInt()); });
    RunUntil([&] { return !saved.empty(); });
    // Creation gave version 1 and the long text 2; the refused saves counted for nothing, so this
    // one gives 3. A single entry also shows that only one object was stored.
    EXPECT_EQ(saved, std::vector{3});
}

TEST_F(CloudClient, ClausesOrdersPagesAndCountsSelectTheRightObjects)
{
    LogIn("other");
    CloudBucket scores("Scores", CloudBucket::DataRange::Application);
    // The scores mix kinds on purpose: abe's is the text '30', while ada's 30 and Di's 30.0 are
    // equal numbers.
    Add(scores, "{'name':'ada', 'score':30, 'team':'red', 'vip':true}");
    Add(scores, "{'name':'bo', 'score':10.5, 'team':'blue'}");
    Add(scores, "{'name':'abe', 'score':'30', 'team':'red'}");
    LogIn("me");
    // The bucket is made again because the old one still acts for "other". Without this, cy and Di
    // would belong to the wrong user, and CountMe and Delete below would give other results.
    scores = CloudBucket("Scores", CloudBucket::DataRange::Application);
    // This is 2^53 + 1, which a double would round to 9007199254740992. The query for that
    // neighbour must find nothing, so whole numbers have to be compared exactly.
    Add(scores, "{'name':'cy', 'score':9007199254740993, 'team':'blue'}");
    Add(scores, "{'name':'Di', 'score':30.0, 'team':'red'}");

    using C = CloudClause;
    // Comparisons keep to one kind, so abe's text drops out of the numeric ones. Ne also matches
    // objects that lack the member. Names compare by character code, which puts "Di" before "ada"
    // and keeps "di" from finding it. Ties keep the order of creation: by falling score, ada comes
    // before Di.
    const std::pair<CloudQuery, std::string> cases[] = {
        {{}, "ada bo abe cy Di"},
        {CloudQuery(C::Eq("score", 30)), "ada Di"},
        {CloudQuery(C::Eq("score", "30")), "abe"},
        {CloudQuery(C::Eq("score", 9007199254740992)), ""},
        {CloudQuery(C::Ne("vip", true)), "bo abe cy Di"},
        {CloudQuery(C::Gt("score", 30)), "cy"},
        {CloudQuery(C::Gte("score", 30)), "ada cy Di"},
        {CloudQuery(C::Lt("name", "ada")), "abe Di"},
        {CloudQuery(C::Lte("score", 10.5)), "bo"},
        {CloudQuery(C::InDouble("score", {10.5, 30})), "ada bo Di"},
        {CloudQuery(C::InString("name", {"cy", "di"})), "cy"},
        {CloudQuery(C::StartsWith("name", "a")), "ada abe"},
        {CloudQuery(C::And({C::Eq("team", "red"), C::Or({C::Eq("vip", true), C::Eq("name", "Di")})})), "ada Di"},
        {CloudQuery(C::Gt("score", 0)).SortByDesc("score"), "cy ada Di bo"},
        {CloudQuery().SortByAsc("team").SortByDesc("name"), "cy bo ada abe Di"},
        {CloudQuery().Page(1).SortByAsc("name").Where(C::Eq("team", "blue")), "bo cy"},
        {CloudQuery().Page(2).Exclude({"name"}), " "},
    };
    for (const auto& [query, names] : cases) {
        const CloudRequestState found = Wait(scores.Query(query));
        EXPECT_TRUE(found.Ok());
        EXPECT_EQ(Each(found.list), names) << query.ToString();
    }

    Names pages;
    CloudQuery paged = CloudQuery().Page(2).Include({"name"});
    // The empty list of pages marks the first round, when there is no reply to continue from.
    // After that each query carries the previous reply's pageNext, and a reply without one ends
    // the loop: five objects in twos make three pages.
    for (CloudRequestState page; pages.empty() || page.pageNext.IsObject();) {
        page = Wait(scores.Query(pages.empty() ? paged : paged.PageNext(page.pageNext)));
        pages.push_back(Each(page.list));
        EXPECT_EQ(page.list.at(0).Members().size(), 6u) << "the name, and the server's own five";
    }
    EXPECT_EQ(pages, (Names{"ada bo", "abe cy", "Di"}));

    const CloudQuery red(C::Eq("team", "red"));
    EXPECT_EQ(Wait(scores.Count(red)).count, 3);
    EXPECT_EQ(Each(Wait(scores.CountMe(red)).list), "Di");
    // Blue holds cy's huge score and red only 60, so -1 puts the larger sum first.
    EXPECT_EQ(Each(Wait(scores.Sum({}, "score", "team", -1)).list, "group"), "blue red");
    // Red's sum is ada's 30 and Di's 30; abe's text '30' adds nothing.
    EXPECT_EQ(Each(Wait(scores.Sum(red, "score", "team", 1)).list, "sum"), "60");

    // Although the bucket reads everyone's objects, the deletion takes only those of "me", cy and
    // Di.
    Wait(scores.Delete());
    EXPECT_EQ(Each(Wait(scores.Query()).list), "ada bo abe");
}

TEST_F(CloudClient, CountNearByGivesFiveNeighboursOnEitherSide)
{
    LogIn("other");
    // The other user's ranks are the even numbers from 0 to 26. In the format a doubled brace
    // yields one literal brace.
    for (int rank = 0; rank < 14; ++rank)
        Add(CloudBucket("Ranks", CloudBucket::DataRange::Application), Format("{{'rank':{0}}", 2 * rank));
    LogIn("me");
    const CloudBucket ranks("Ranks", CloudBucket::DataRange::Application);
    // An odd rank falls between two others, so its place is certain: 4 to 12 are the five below
    // and 14 to 22 the five above. The count still covers all 15 objects.
    Add(ranks, "{'rank':13}");

    const CloudRequestState near = Wait(ranks.CountNearBy(CloudQuery().SortByAsc("rank")));
    EXPECT_EQ(near.count, 15);
    EXPECT_EQ(Each(near.list, "rank"), "4 6 8 10 12 13 14 16 18 20 22");
}

TEST_F(CloudClient, AGroupLivesFromItsFounderToItsLastMember)
{
    const CloudQuery open(CloudClause::Eq("open", true));
    const Value garden = Json("{'groupName':'Garden', 'open':true}");
    CloudUser founder = LogIn("ada");
    const CloudGroup ada("Guild");
    // No open group exists yet, so this founds one, with Ada as its first member and one message.
    const std::string id =
        Wait(ada.QueryToCreate(open, garden, Json("{'memberName':'Ada', 'level':3}"), Json("{'text':'Hello'}")))
            .group.value()
            .group.Id();

    LogIn("bo");
    const CloudGroup bo("Guild");
    // Someone who hasn't joined sees the group's own data, but neither its members nor its
    // messages.
    GroupResult seen = Wait(bo.Query(id)).group.value();
    EXPECT_EQ(seen.group.Get<std::string>("groupName"), "Garden");
    EXPECT_TRUE(seen.members.empty() && seen.messages.empty() && Wait(bo.Message().Query()).list.empty());

    // The same call now finds Ada's open group and joins it instead of founding a second one.
    Wait(bo.QueryToCreate(open, garden, Json("{'memberName':'Bo', 'level':6}")));
    // Joining twice must neither add a member nor rename the present one, so the list stays "Ada
    // Bo".
    seen = Wait(bo.Join(Json("{'groupId':'" + id + "', 'memberName':'Bo again'}"))).group.value();
    EXPECT_EQ(Each(seen.members, "memberName"), "Ada Bo");
    EXPECT_EQ(Each(Wait(bo.Message().Query()).list, "text"), "Hello");
    // The second member is Bo, who changes his own entry from level 6 to 8.
    seen.members[1].Set("level", 8);
    EXPECT_TRUE(Wait(seen.members[1].Save()).Ok());

    using enum CloudGroup::GroupDataRefreshRule;
    // Each rule names a source member, a way to compute, a custom value and the group member to
    // fill. Two members with levels 3 and 8 give the size 2, the sum 11 and the mean 5.5.
    seen = Wait(bo.Refresh(id, {{"", Count, {}, "size"},
                                {"level", Sum, {}, "levels"},
                                {"level", Avg, {}, "mean"},
                                {"", Customer, "Grow", "motto"}}))
               .group.value();
    for (const auto& [member, text] : {std::pair{"size", "2"}, {"levels", "11"}, {"mean", "5.5"}, {"motto", "Grow"}})
        EXPECT_EQ(seen.group.Get<std::string>(member), text);

    EXPECT_EQ(Wait(bo.Query("../quit/" + id)).ResponseCode, 404) << "an id stays in its segment";
    // The group outlives its founder's account while another member remains. When Bo quits as the
    // last one, the group and its messages must go too.
    Wait(founder.Delete());
    EXPECT_EQ(Each(Wait(bo.Query(id)).group.value().members, "memberName"), "Bo");
    EXPECT_TRUE(Wait(bo.Quit(id)).Ok());
    EXPECT_TRUE(m_server.Objects("Guild_Group").empty() && m_server.Objects("Guild_GroupMessage").empty());
}

TEST_F(CloudClient, AReplyOfTheWrongTypeOrFormFailsItsRequest)
{
    const std::string json = "Content-Type: application/json; charset=utf-8\r\n";
    const struct {
        std::string status, headers, body;
        Kind plain, query; // the request cycle alone, and a request that needs data
    } cases[] = {
        {"200 OK", json, " {\"results\":[{}]}\n", Kind::Success, Kind::Success},
        {"201 Created", json, "{\"results\":[]}", Kind::Success, Kind::ProtocolError},
        {"200 OK", "", "{}", Kind::Success, Kind::ProtocolError},
        {"200 OK", json, "{\"results\":[1]}", Kind::Success, Kind::ProtocolError},
        {"200 OK", json, "{\"count\":2.5}", Kind::Success, Kind::ProtocolError},
        {"200 OK", "Content-Type: application/json\r\n", "{}", Kind::DataProcessingError, Kind::DataProcessingError},
        {"200 OK", json, "{\n}", Kind::DataProcessingError, Kind::DataProcessingError},
        {"200 OK", json, "[1,2]", Kind::DataProcessingError, Kind::DataProcessingError},
        {"200 OK", json, "{broken}", Kind::DataProcessingError, Kind::DataProcessingError},
        {"409 Conflict", json, "{}", Kind::ProtocolError, Kind::ProtocolError},
    };
    for (const auto& each : cases) {
        // Nobody is logged in, so the request must carry an empty token header, directly followed
        // by the gzip one.
        const TinyServer odd([&](const std::string& request) {
            EXPECT_NE(request.find("\r\ntoken:\r\nContent-Encoding: gzip\r\n"), std::string::npos) << request;
            return TinyServer::Reply(each.status, each.headers, each.body);
        });
        CloudBucket bucket("Any", CloudBucket::DataRange::User);
        // Only this bucket is pointed at the odd server; the setting keeps its address.
        bucket.HeadPars.Url = odd.Url("");
        EXPECT_EQ(Wait(bucket.Delete()).Result, each.plain) << each.body;
        EXPECT_EQ(Wait(bucket.Query()).Result, each.query) << each.body;
    }
}

TEST_F(CloudClient, OnlyASuccessfulReplyWithAPictureGivesATexture)
{
    // Gives 0 when no texture came back. The wait ends before the site goes out of scope, so the
    // reply can still be sent.
    const auto widthOf = [&](const std::string& status, const std::string& body) {
        const TinyServer site([&](const std::string&) { return TinyServer::Reply(status, "", body); });
        Task<std::shared_ptr<Texture>> get = RequestHelper::GET_Image(site.Url("/head.png"));
        RunUntil([&] { return get.IsDone(); });
        const std::shared_ptr<Texture> texture = get.Result();
        return texture ? texture->Width() : 0;
    };
    const std::string png = *Device::FromBase64(
        "iVBORw0KGgoAAAANSUhEUgAAAAIAAAABCAAAAADRSSBWAAAAC0lEQVR4nGNgYAAAAAMAAbitOmMAAAAASUVORK5CYII=");
    EXPECT_EQ(widthOf("200 OK", png), 2);
    // The body is a valid picture here, so the status alone must rule it out.
    EXPECT_EQ(widthOf("404 Not Found", png), 0);
    EXPECT_EQ(widthOf("200 OK", "<html>"), 0);
}

TEST_F(CloudClient, EveryInjectedFaultFailsTheRequestAndOnlySomeCommit)
{
    LogIn("rose");
    for (const Fault fault : ApiFaults) {
        // A bucket for each fault keeps the counts apart.
        const CloudBucket bucket(Format("Bucket{0}", int(fault)), CloudBucket::DataRange::User);
        CloudObject object = bucket.CreateNewObj();
        m_server.Inject(fault);
        Task<CloudRequestState> saving = object.SafeSave(true);
        if (fault == Fault::Late) {
            // The object is already stored while its reply is held back, so the save must still be
            // pending. Healing the server lets the reply through, and the save then succeeds.
            RunUntil([&] { return !m_server.Objects(bucket.Name()).empty(); });
            EXPECT_FALSE(saving.IsDone());
            m_server.Heal();
        }
        EXPECT_EQ(Wait(std::move(saving)).Ok(), fault == Fault::Late) << int(fault);
        EXPECT_EQ(object.Id().empty(), fault != Fault::Late);
        // After these faults the server has the object, though for two of them the client sees a
        // failure and gets no id. The count must be exactly one, so a repeated store would show as
        // well.
        const bool commits = fault == Fault::DroppedAfterCommit || fault == Fault::CutShort || fault == Fault::Late;
        EXPECT_EQ(m_server.Objects(bucket.Name()).size(), size_t(commits)) << int(fault);
        m_server.Heal();
    }
}

TEST_F(CloudClient, TheDebugLogShowsNoAccountPasswordOrToken)
{
    std::string log;
    // The sink writes to a local string, so it has to be removed before the test returns.
    Log::SetSink([&](LogLevel, std::string_view, std::string_view text) { log += text; });
    GameApp::SetDevelopMode(true);
    GameDebug::CloseLog = false;
    LogIn("secretname");
    CloudUser byAccount;
    byAccount.SetAccount("secretname");
    Wait(byAccount.Refresh());
    GameApp::SetDevelopMode(false);
    Log::SetSink(nullptr);

    // Proves that the request was logged at all; otherwise an empty log would pass the checks
    // below.
    EXPECT_NE(log.find("users/account/"), std::string::npos);
    for (const std::string& secret : Names{"secretname", "12345678", m_setting.Token()})
        EXPECT_EQ(log.find(secret), std::string::npos) << log;
}

TEST(CloudDataState, GrowsStaleOnlyAfterItWasChecked)
{
    using enum CloudDataState::RequestState;
    Frame frame;
    const DateTime start = DateTime::Of(2026, 3, 1);
    frame.Time().UseVirtualTime(start);
    CloudDataState data(60);
    EXPECT_TRUE(data.NeedRefresh());
    data.SetState(RequestSuccess);
    frame.Time().SetVirtualUtc(start.AddSeconds(60));
    // A request that succeeded but was not yet checked doesn't grow stale, even at the full 60
    // seconds.
    EXPECT_FALSE(data.NeedRefresh());
    // Checking doesn't restart the clock: the age runs from the success, so the data is stale at
    // 60 seconds and still fresh at 59.
    data.SetState(Checked);
    EXPECT_TRUE(data.NeedRefresh());
    frame.Time().SetVirtualUtc(start.AddSeconds(59));
    EXPECT_FALSE(data.NeedRefresh());
}

} // namespace
} // namespace fernhill::tests
