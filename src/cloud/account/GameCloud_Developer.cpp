/*
 * Replaces the local save with one found by its owner's id, then quits the game. An account name
 * is first turned into that id, so both ways in meet in TakeSaveOfUser. They run in m_tasks, and a
 * change of account cancels them.
 */
#include "cloud/account/GameCloud.h"

#include "framework/helpers/GameDebug.h"
#include "framework/save/UserBigSave.h"

// A developer takes another player's save.

namespace fernhill {

namespace {

constexpr char Tag[] = "GameCloud";

} // namespace

void GameCloud::UseOtherUserSaves(std::string otherUserId)
{
    m_tasks.Start(TakeSaveOfUser(std::move(otherUserId)), Tag);
}

void GameCloud::UseOtherUserSavesByAccount(std::string account)
{
    m_tasks.Start(TakeSaveOfAccount(std::move(account)), Tag);
}

Task<> GameCloud::TakeSaveOfUser(std::string userId)
{
    if (!IsLoggedIn())
        co_return;
    const CloudRequestState found = co_await SaveSync::QuerySaveOf(userId);
    if (!found.Ok())
        co_return LogError(found);
    if (found.list.empty())
        co_return GameDebug::Log(Tag, "<color=orange>no saves found in server</color>");
    const UserBigSave save{found.list.front().Get<std::string>("SavedData")};
    // Checked before Adopt, so a blank record leaves the local save as it is.
    if (IsBlank(save.SavedData))
        co_return GameDebug::Log(Tag, "<color=orange>server saves is empty can't use saves:" + userId + "</color>");
    save.Adopt();
    GameDebug::Log(Tag, "<color=orange>Use user:" + userId + " saves</color>");
    m_game.Quit();
}

Task<> GameCloud::TakeSaveOfAccount(std::string account)
{
    if (!IsLoggedIn())
        co_return;
    // A separate CloudUser does the lookup, and m_user stays the logged-in player.
    CloudUser other;
    other.SetAccount(std::move(account));
    CloudRequestState found = co_await other.Refresh();
    if (!found.Ok()) {
        // Keeps the slash: "a/users/bob" becomes "a/users/".
        found.Url.erase(found.Url.rfind('/') + 1); // it ends in the account's name
        LogError(found);
    } else if (!other.UserId().empty()) {
        co_await TakeSaveOfUser(other.UserId());
    }
}

} // namespace fernhill
