#pragma once

#include "cloud/account/GameCloud.h"
#include "cloud/social/SocialLoginManager.h"
#include "cloud/social/TownKeyService.h"
#include "framework/app/OwnAccount.h"
#include "framework/save/SaveCycle.h"
#include "framework/save/UserBigSave.h"
#include "framework/states/StateUI.h"
#include "game/core/player/LocalUser.h"
#include "support/Game.h"
#include "support/TestServer.h"

#include <set>
#include <thread>

namespace fernhill::tests {

// The real game against the real server. At its end it checks that no log line and no file shows a secret.
class CloudGame : public testing::Test {
protected:
    using SyncState = GameCloud::SyncState;

    explicit CloudGame(Game::Pictures pictures = Game::NoPictures) : game(pictures)
    {
        ::setenv("FERNHILL_SERVER", server.Url().c_str(), 1);
        ::setenv("https_proxy", "http://127.0.0.1:1", 1); // the network probe stays on this machine
        Log::SetSink([this](LogLevel level, std::string_view tag, std::string_view text) {
            m_log += std::string(text) + "\n";
            if (level == LogLevel::Error && tag != "GameCloud" && !mayLogErrors)
                ADD_FAILURE() << tag << ": " << text;
        });
    }

    ~CloudGame() override
    {
        NoteSecrets();
        server.Heal();
        ExpectNoSecret(m_log, "the log");
        for (const auto& entry : std::filesystem::recursive_directory_iterator(m_computers.Path())) {
            if (entry.is_regular_file())
                ExpectNoSecret(Files::Read(entry.path()).value_or(""), entry.path());
        }
        ::unsetenv("FERNHILL_SERVER");
    }

    // --- Computers. They share this process, so one plays at a time.
    std::filesystem::path Computer(const std::string& name) const { return m_computers / name; }
    void Open(const std::string& computer)
    {
        NoteSecrets();
        game.MoveTo(Computer(computer));
        WaitFor([] { return GameCloud::Instance && Cloud().IsConfigured(); });
    }
    void OpenInSync(const std::string& computer)
    {
        Open(computer);
        Settle();
    }
    static std::vector<std::string> SideFiles()
    {
        std::vector<std::string> saves;
        for (const std::filesystem::path& file : Files::Disk().List(Files::UserFolder())) {
            if (file.filename().string().starts_with("fernhill.save.aside"))
                saves.push_back(*Files::Read(file));
        }
        return saves;
    }

    // --- The network needs real time; the game's clock nearly stands still meanwhile.
    void WaitFor(const std::function<bool()>& holds)
    {
        AwaitNetwork(holds, [this] { game.GetProgram().Step(1e-5); });
    }
    void Settle()
    {
        game.Run(0.15); // a save that was asked for is written, and begins its upload
        WaitFor([] { return Cloud().IsIdle(); });
        NoteSecrets();
    }
    template <class T>
    T Await(Task<T> task)
    {
        WaitFor([&] { return task.IsDone(); });
        return task.Result();
    }

    // The player does something, which changes this value of the save.
    static void Play(std::string_view key, int value)
    {
        DB::SetInt(key, value);
        KnownSave::CountTouch();
    }

    // --- The account
    static GameCloud& Cloud() { return *GameCloud::Instance; }
    void SignIn(const TownKey& key)
    {
        Remember(key);
        TownKeyService::Instance->Offer(key);
        SocialLoginManager::Instance->Login({}, {}, SocialPlatform::Google);
    }
    void Upload()
    {
        GameApp::Instance->UploadSave();
        Settle();
    }
    std::vector<CloudObject> CloudSaves()
    {
        return Await(CloudBucket("UserBigSave", CloudBucket::DataRange::User).Query()).list;
    }
    int InCloud(std::string_view key)
    {
        const UserBigSave save{CloudSaves().at(0).Get<std::string>("SavedData")};
        return DB::ReadFromRaw(save.RawBytes().value(), key, 0);
    }

    // What a second computer in the same account does to the server while this one plays.
    void UploadFromElsewhere(std::string savedData)
    {
        CloudObject object = CloudSaves().at(0);
        object.Set("SavedData", std::move(savedData));
        ASSERT_TRUE(Await(object.SafeSave(true)).Ok());
    }
    // This save as another computer sends it that has played on from it.
    static std::string PlayedOn(const std::string& save, const std::function<void()>& play)
    {
        const std::string here = DB::LoadRawBytes();
        DB::AppendRaw(save);
        KnownSave::EndRun();
        play();
        KnownSave::CountTouch();
        std::string savedData = UserBigSave::Of(DB::LoadRawBytes()).SavedData;
        DB::AppendRaw(here);
        KnownSave::EndRun();
        return savedData;
    }
    static std::string ThisSaveAt(int level, int exp = 0)
    {
        return PlayedOn(DB::LoadRawBytes(), [=] {
            DB::SetInt("MergeLevel", level);
            DB::SetInt("MergeExp", exp);
        });
    }

    static void ForgetRuns() // as a save from before there were any
    {
        for (const char* key : {TownMark::RunKey, TownMark::RunTouchesKey, TownMark::PastRunsKey})
            DB::DeleteKey(key);
    }
    static void TouchInEarlierVersion(SaveContent& save) // which knows no runs
    {
        save.Set(TownMark::TouchesKey, save.Get<int>(TownMark::TouchesKey).value_or(0) + 1);
    }

    static int Level() { return DB::GetInt("MergeLevel", 1); }
    static bool IsOpen(std::string_view window)
    {
        const Ref<UIWindow> found = UIWindowManager::Instance->TryGetWindow(window);
        return found && found->Activite();
    }

    bool mayLogErrors = false; // beside those of GameCloud

private:
    void Remember(const TownKey& key)
    {
        m_secrets.insert({key.ToText(), Replace(key.ToText(), "-", ""), key.SocialId()});
    }
    void NoteSecrets()
    {
        if (GameCloud::Instance)
            m_secrets.insert(OwnAccount::Name());
        if (CloudSetting::Instance && !CloudSetting::Instance->Token().empty())
            m_secrets.insert(CloudSetting::Instance->Token());
        if (TownKeyService::Instance && TownKeyService::Instance->Key())
            Remember(*TownKeyService::Instance->Key());
    }
    void ExpectNoSecret(std::string_view text, const std::string& place) const
    {
        for (const std::string& secret : m_secrets)
            EXPECT_EQ(text.find(secret), std::string::npos) << place << " shows " << secret;
    }

    const TemporaryFolder m_computers;
    std::string m_log;
    std::set<std::string> m_secrets;

protected:
    TestServer server;
    Game game;
};

} // namespace fernhill::tests
