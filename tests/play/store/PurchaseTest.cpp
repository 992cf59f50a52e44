/*
 * Buys with play money and checks that an order ends in a single callback and is delivered,
 * counted and paid for once, even if the game is killed, the disk is full or the backend fails. A
 * test starts an order with Buy, answers the store's question and calls ExpectEnd, which compares
 * the reported states and then the diamonds, the purchase totals and the purse. The scripted
 * backend and the two disks replace the outside world. For late deliveries a test first closes the
 * supplement condition, so that confirmed orders wait until it opens again.
 */
#include "framework/save/SaveCycle.h"
#include "game/core/player/DataWipe.h"
#include "game/core/player/LocalUser.h"
#include "game/hud/settings/UISetting.h"
#include "game/shop/store/RewardGive.h"
#include "game/shop/store/StoreCheck.h"
#include "game/shop/store/UIWaitting.h"
#include "services/analytics/AnalyticsSink.h"
#include "support/Customer.h"

#include <fstream>

namespace fernhill::tests {

namespace {

using State = GamePurchase::OrderState;
using States = std::vector<State>;
using Folder = std::map<std::filesystem::path, std::string>;

// The expected sums are derived from these: two purchases must show as 140 diamonds and 5.98.
constexpr int Code = 60, Diamonds = 70;
constexpr float Price = 2.99f;

// Keeps the orders it is sent and answers as the test has chosen. The choice may be changed while
// a request is waiting.
class ScriptedBackend final : public Backend {
public:
    enum Answer { Records, Refuses, Throws, StaysSilent };
    Answer answer = Records;
    std::vector<OrderRecord> orders;

    std::string Url() const override { return "http://localhost"; }
    // Takes the order by value: a coroutine goes on after its first wait, when a referenced
    // argument could already be gone.
    Task<bool> GenPurchaseOrder(OrderRecord order) override
    {
        // Noted before the answer is looked at, so refused, failed and unanswered requests are in
        // the list too.
        orders.push_back(order);
        co_await NextFrame();
        // Looks at the answer again and again, so silence lasts until the test picks another one.
        co_await Until([this] { return answer != StaysSilent; });
        if (answer == Throws)
            throw GameError("no route");
        co_return answer == Records;
    }
};

// Keeps what a kill would leave of the save and the journal after each step of the disk.
class WatchedDisk final : public FileSystem {
public:
    // The former disk is remembered before this one takes its place, and the destructor puts it
    // back. Such disks therefore have to end in the reverse order of their creation.
    WatchedDisk() : m_before(Files::Disk()) { Files::SetDisk(this); }
    ~WatchedDisk() override { Files::SetDisk(&m_before); }

    // Reads the folder directly and needs no WatchedDisk, so tests also use it for the state of
    // the moment. In this class "Files::" still means the outer class, since a name before "::" is
    // never looked up as a function.
    static Folder Files()
    {
        Folder folder;
        for (const auto& entry : std::filesystem::directory_iterator(Files::UserFolder())) {
            const std::string name = entry.path().filename();
            // Matching only the beginning also takes in temporary files and copies whose names
            // continue after it.
            if (name.starts_with("fernhill.save") || name.starts_with("orders"))
                folder[entry.path()] = FileSystem().Read(entry.path()).value_or("");
        }
        return folder;
    }

    // Does nothing, because the snapshots read the files back through the same system, which shows
    // written data without a flush.
    void Flush(const std::filesystem::path&) override {}
    void Rename(const std::filesystem::path& from, const std::filesystem::path& to) override
    {
        // Renames may come from different threads; the lock keeps each rename together with its
        // snapshot.
        const std::lock_guard lock(m_mutex);
        FileSystem::Rename(from, to);
        // The map compares names and contents, so a rename that leaves the save and the journal as
        // they were adds no step.
        if (Folder now = Files(); steps.empty() || steps.back() != now)
            steps.push_back(std::move(now));
    }

    std::vector<Folder> steps;

private:
    FileSystem& m_before;
    std::mutex m_mutex;
};

// Fails only writing; reading and listing go on as usual. It acts for as long as the object lives.
class FullDisk final : public FileSystem {
public:
    FullDisk() : m_before(Files::Disk()) { Files::SetDisk(this); }
    ~FullDisk() override { Files::SetDisk(&m_before); }

    void Write(const std::filesystem::path& file, std::string_view) override
    {
        throw std::filesystem::filesystem_error("full", file, std::make_error_code(std::errc::no_space_on_device));
    }

private:
    FileSystem& m_before;
};

} // namespace

class Purchase : public testing::Test {
protected:
    explicit Purchase(Game::Pictures pictures = Game::NoPictures) : game(pictures)
    {
        game.RunToMap();
        SetPocketMoney();
        // Taken once the map is reached, so that what the start itself gives isn't mistaken for a
        // purchase.
        m_diamondsBefore = LocalUser::Current()->Diamond();
    }

    static void Credit(const GamePurchase::PurchaseOrder& order)
    {
        for (const auto& give : order.gives) {
            // Saving between the two halves is the hard case: a kill after the first must not
            // leave 35 of the 70 diamonds in the save.
            give->Accept("Payment:Test");
            GameApp::Instance->SaveGame(true); // even this must not save a part of the order
        }
    }

    static GamePurchase::PurchasePrepare Order()
    {
        // The reward comes as two gives of 35, so that a half-delivered order can be told from a
        // whole one.
        const MergeReward half(MergeReward::RewardType::Diamond, Diamonds / 2);
        GamePurchase::PurchasePrepare prepare = GamePurchase::Buy(Code, "Test");
        prepare.Order().gives = GivesOf(std::vector{half, half});
        return prepare;
    }

    // As an offer does it.
    void Buy(GamePurchase::PurchasePrepare prepare = Order())
    {
        // During a running purchase the waiting window is already up and belongs to the first
        // order.
        if (!GamePurchase::IsBuying())
            Windows().Get<UIWaitting>()->ShowNormal();
        const auto onEnd = [this](const GamePurchase::PurchaseOrder& order) {
            ends.push_back(order.state);
            if (order.state == State::Complete)
                Credit(order);
            // A second order turned away as ExistPending must leave the window alone, since the
            // first one is still waiting behind it. Other endings close it.
            if (order.state != State::ExistPending)
                Windows().Hide<UIWaitting>();
        };
        prepare.OnComplete(onEnd).Start();
    }

    void ExpectBought(int times)
    {
        // Diamonds, count, total and purse have to agree; an order delivered but not counted, or
        // counted but not paid for, fails one of the four.
        EXPECT_EQ(LocalUser::Current()->Diamond() - m_diamondsBefore, times * Diamonds);
        EXPECT_EQ(GamePurchase::PurchaseCount(), times);
        EXPECT_NEAR(GamePurchase::TotalPurchase(), float(times) * Price, 0.001);
        EXPECT_EQ(PocketMoney::Balance(), PocketMoney::Limit - times * PocketMoney::StarsFor(Price));
    }

    void ExpectEnd(const States& expected, int timesBought)
    {
        game.Run(1);
        // Takes the states out as it compares them, so the next call sees only what has come
        // since. A callback that comes twice shows as a second entry.
        EXPECT_EQ(std::exchange(ends, {}), expected);
        ExpectBought(timesBought);
        EXPECT_FALSE(IsWindowUp("UIWaitting") || IsWindowUp("UISecondConfirmation") || GamePurchase::IsBuying());
    }

    // Replaces the log's sink with one that ignores its lines, for tests that provoke errors on
    // purpose.
    static void AllowErrors()
    {
        Log::SetSink([](LogLevel, std::string_view, std::string_view) {});
    }

    // The game owns the backend, so the reference is good only until that is replaced. A test that
    // kills the game calls this again afterwards.
    static ScriptedBackend& UseBackend()
    {
        GameApp::Instance->SetBackend(std::make_unique<ScriptedBackend>());
        return static_cast<ScriptedBackend&>(GameApp::Instance->Cloud());
    }

    Game game;
    States ends;

private:
    int m_diamondsBefore = 0;
};

class PicturedPurchase : public Purchase {
protected:
    PicturedPurchase() : Purchase(Game::WithPictures) {}
};

TEST_F(PicturedPurchase, OnlyTakeItBuys)
{
    std::vector<std::string> events;
    AnalyticsSink::Instance->OnSend.Add([&](const AnalyticsEvent& event) {
        if (event.name.starts_with("Payment:"))
            events.push_back(event.name);
    });
    // Two buttons lead out of the question, and both must end as a cancel that costs nothing.
    for (const char* wayOut : {"CancelBtn", "ButtonClose"}) {
        Buy();
        AnswerStore(game, wayOut);
        ExpectEnd({State::Cancel}, 0);
    }

    Windows().Pop<UISetting>(); // stands for an offer's window
    Buy();
    WaitUntilClickable(game, "UISecondConfirmation");
    PressEscape(game);
    ExpectEnd({State::Cancel}, 0);
    EXPECT_TRUE(Windows().IsActive<UISetting>());

    Buy();
    // The second order is turned away at once, so its ExistPending comes before the first one's
    // Complete.
    Buy(); // a double tap
    WaitUntilClickable(game, "UISecondConfirmation");
    game.Picture("store_question");
    TakePurchase(game);
    ExpectEnd({State::ExistPending, State::Complete}, 1);
    // Three cancels come from the two buttons and the Escape key. The order turned away in the
    // double tap sends nothing.
    EXPECT_EQ(Join(events, " "), "Payment:Cancel Payment:Cancel Payment:Cancel Payment:Success Payment:First:Test");

    // Remembered to show that a second purchase, made after a kill, moves the last time but not
    // the first.
    const DateTime first = GamePurchase::FirstPurchaseTime();
    game.Kill();
    game.RunToMap();
    Buy();
    TakePurchase(game);
    ExpectEnd({State::Complete}, 2);
    EXPECT_EQ(GamePurchase::FirstPurchaseTime(), first);
    EXPECT_GT(GamePurchase::LastPurchaseTime(), first);
    EXPECT_TRUE(GamePurchase::IsEarlyPurchaseUser());
    EXPECT_FLOAT_EQ(DB::GetFloat("Ov_PURCHASE_RISE"), Price);
}

TEST_F(PicturedPurchase, WithTooLittleMoneyThereIsNothingToTake)
{
    // One star short of the price, the nearest case that must still be refused.
    SetPocketMoney(PocketMoney::StarsFor(Price) - 1);
    Buy();
    WaitUntilClickable(game, "UISecondConfirmation");
    game.Picture("store_short");
    const Ref<Node> question = Windows().CurrentPop()->transform;
    for (const char* button : {"TakeBtn", "SellBtn", "CancelBtn"})
        EXPECT_FALSE(question->FindDeep(button)->IsActive()) << button;
    AnswerStore(game, "LaterBtn");
    // Filled up again before ExpectEnd, which expects a full purse when nothing was bought.
    SetPocketMoney();
    ExpectEnd({State::PaymentDeclined}, 0);
}

TEST_F(PicturedPurchase, TheStoreSellsWhateverTheBackendDoesAndTheRecordFollows)
{
    AllowErrors();
    using enum ScriptedBackend::Answer;
    // The rounds share one game and its save, so the expected number of purchases grows from 1 to
    // 4.
    int bought = 0;
    for (const auto answer : {Records, Refuses, Throws, StaysSilent}) {
        SCOPED_TRACE(answer);
        UseBackend().answer = answer;
        Buy();
        game.Run(2.5);
        // A backend that answers, even with a refusal or an error, lets the question come within
        // 2.5 seconds. With a silent one it comes later, and the purchase still goes through.
        EXPECT_EQ(IsWindowUp("UISecondConfirmation"), answer != StaysSilent);
        if (answer == StaysSilent)
            game.Picture("store_waiting");
        TakePurchase(game);
        ExpectEnd({State::Complete}, ++bought);

        game.Kill();
        game.RunToMap();
        ScriptedBackend& backend = UseBackend();
        // The new backend records what it gets, and a minute gives the game time to send an order
        // again.
        game.Run(60);
        // The comparison counts as 0 or 1: an order already recorded isn't sent twice, while one
        // that was refused, failed or unanswered is sent once.
        ASSERT_EQ(backend.orders.size(), answer != Records);
        if (answer != Records)
            EXPECT_FLOAT_EQ(backend.orders.back().usd, Price);
    }
}

TEST_F(Purchase, EveryRefusalEndsInOneCallbackAndLeavesNoWindow)
{
    AllowErrors();
    using Order = GamePurchase::PurchaseOrder;
    // Each function spoils one field of an otherwise good order, so a refusal can be traced to
    // that field.
    for (const auto spoil : std::initializer_list<void (*)(Order&)>{
             [](Order& order) { order.price = 0; }, [](Order& order) { order.title = " "; },
             [](Order& order) { order.orderId.clear(); }, [](Order& order) { order.purchaseId.clear(); },
             [](Order& order) { order.purchaseId = "unknown to the store"; }}) {
        // Qualified because the alias above hides the fixture's method of the same name.
        GamePurchase::PurchasePrepare prepare = Purchase::Order();
        spoil(prepare.Order());
        Buy(prepare);
        // Nobody answers the store here: such an order has to be refused before there is a
        // question.
        ExpectEnd({State::Error}, 0);
    }
    {
        // The player does take the offer here, yet the order can't be written down, so it ends as
        // an error and the purse stays full. The block ends the full disk before the next
        // purchase.
        const FullDisk disk; // without the journal no order is confirmed
        Buy();
        TakePurchase(game);
        ExpectEnd({State::Error}, 0);
    }
    EndPurchasesAs(State::PaymentDeclined);
    Buy();
    ExpectEnd({State::PaymentDeclined}, 0);
}

TEST_F(Purchase, AKillAfterAnyStepOfTheDiskDeliversAndCountsOnce)
{
    // Puts a complete save from before the purchase on the disk, so that the earliest snapshot has
    // one to fall back on.
    GameApp::Instance->SaveGame(true);
    std::vector<Folder> steps;
    {
        WatchedDisk disk;
        Buy();
        TakePurchase(game);
        // Waits until the last write is done before the steps are copied out; they would vanish
        // with the disk at the end of the block.
        GameApp::Instance->Saves().SaveAndWait();
        steps = disk.steps;
    }
    // Without this the loop could pass by having nothing to try.
    ASSERT_GE(steps.size(), 3u); // journal, save, journal
    for (const Folder& left : steps) {
        SCOPED_TRACE(&left - steps.data());
        GameApp::Instance->Saves().SaveAndWait();
        // Keeps the running game from saving over the files that are laid out next. Writes already
        // under way were finished just before.
        GameApp::ForeceClearData = true;
        // Removed first, since an early snapshot may lack a file that exists by now.
        for (const auto& [file, bytes] : WatchedDisk::Files())
            std::filesystem::remove(file);
        for (const auto& [file, bytes] : left)
            std::ofstream(file, std::ios::binary) << bytes;
        game.Kill();
        game.RunToMap();
        // An empty list means that the journal has nothing left to deliver. Only then can the
        // count show whether the order came once, twice or not at all.
        game.RunUntil([] { return Files::Read(OrderJournal::File()) == "[]"; });
        ExpectBought(1);
    }
}

TEST_F(Purchase, LateOrdersQueueAndAreCountedWhenTheyAreDelivered)
{
    // Keeps confirmed orders in the journal, as if the moment for handing them over hadn't come.
    GamePurchase::SetSupplementCondition([] { return false; });
    EndPurchasesAs(State::Complete);
    for (int i = 0; i < 2; ++i) {
        Order().Start(); // nobody waits for it
        game.Run(0.2);
    }
    // Confirmed is not yet delivered: neither the diamonds nor the totals nor the purse have
    // moved.
    ExpectBought(0);

    game.Restart();
    game.RunToLogin();
    game.Run(1);
    // Reaching the login isn't enough to hand the orders over, even after a restart.
    ExpectBought(0);
    game.RunToMap();
    GamePurchase::SetSupplementCondition([] { return true; });
    game.Run(0.2);
    ExpectBought(2);
}

TEST_F(Purchase, TwoOrdersDontSpendTheSameMoney)
{
    const int price = PocketMoney::StarsFor(Price);
    // Enough for one order but not for two, with one star to spare so that the rest can be
    // recognised.
    SetPocketMoney(price + 1);
    GamePurchase::SetSupplementCondition([] { return false; });
    std::vector<int> purses;
    // A coroutine of its own with parameters, which live on in its frame across the wait. Captures
    // would live only as long as the lambda object; the list it refers to outlives the orders.
    const auto take = [](std::vector<int>& seen, int purse) -> Task<State> {
        seen.push_back(purse);
        co_await NextFrame();
        co_return State::Complete;
    };
    GameSDKManager::Get<PlayMoneyStore>()->SetCheckout(
        [&](const PurchaseSetting::PurchaseItem&, int purse) { return take(purses, purse); });
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(GamePurchase::CanPay(Code), i == 0);
        Order().Start(); // nobody waits for it, so it is delivered later
        game.Run(0.2);
    }
    // The first order isn't delivered yet, but its price is already held back, so the second sees
    // only the one spare star.
    EXPECT_EQ(purses, (std::vector{price + 1, 1}));

    GamePurchase::SetSupplementCondition([] { return true; });
    game.Run(0.2);
    EXPECT_EQ(GamePurchase::PurchaseCount(), 2) << "a confirmed order comes, whatever is in the purse by then";
    // Two deliveries cost more than the purse holds; it stops at zero and doesn't go below.
    EXPECT_EQ(PocketMoney::Balance(), 0);
}

TEST_F(Purchase, ALateOrderIsNotDeliveredIntoAnAdoptedSaveThatHasIt)
{
    GameApp::Instance->SaveGame(true);
    GameApp::ForeceClearData = true; // from here on the save reaches only the backend
    Buy();
    TakePurchase(game);
    // Holds the state after the delivery, while the save on the disk is still the one from before
    // the purchase.
    const std::string uploaded = DB::LoadRawBytes();

    game.Kill();
    game.RunToLogin();
    // The journal's order has to wait until the other save is in place, or it would be delivered
    // into the old one.
    GamePurchase::SetSupplementCondition([] { return false; });
    game.RunToMap();
    ExpectBought(0);
    DB::AppendRaw(uploaded);
    // Reads the purchases again from the adopted data. With that the order must be recognised as
    // delivered, and leave the journal without a second reward.
    GamePurchase::LoadData();
    GamePurchase::SetSupplementCondition([] { return true; });
    game.RunUntil([] { return Files::Read(OrderJournal::File()) == "[]"; });
    ExpectBought(1);
}

TEST_F(Purchase, AnOrderLeftInTheJournalStaysDeliveredAfterPurchasesOnAnotherComputer)
{
    GameApp::ForeceClearData = true; // the save fails, so the journal keeps the order
    Buy();
    TakePurchase(game);
    GameApp::ForeceClearData = false;
    // Kept to be put back later, when the save has moved on.
    const std::string journal = Files::Read(OrderJournal::File()).value();

    OrderJournal::DeleteFiles(); // the other computer has the save, but a journal of its own
    // The game can save again by now, so the first purchase goes along in the save although its
    // journal is gone.
    game.Restart();
    game.RunToMap();
    Buy();
    TakePurchase(game);

    // The old journal returns with the first order, while the save has a newer purchase after it.
    // Comparing with the latest one alone would deliver the first again and end at three.
    Files::WriteSafely(OrderJournal::File(), journal);
    game.Restart();
    game.RunToMap();
    game.RunUntil([] { return Files::Read(OrderJournal::File()) == "[]"; });
    ExpectBought(2);
}

TEST_F(Purchase, AWipeLeavesNoOrderBehind)
{
    AllowErrors();
    // A journal that can't be parsed must not stop the start, and what becomes of it has to go in
    // the wipe as well.
    Files::WriteSafely(OrderJournal::File(), "[{damaged");
    game.Restart();
    game.RunToMap();
    GameApp::ForeceClearData = true; // the order stays in the journal
    Buy();
    TakePurchase(game);

    EXPECT_TRUE(DataWipe::ClearLocalData().Result());
    // Checks by the beginning of the names, so copies left beside the save or the journal would be
    // found too.
    EXPECT_EQ(WatchedDisk::Files(), Folder());
}

TEST(StoreCheck, NamesEachFaultyRow)
{
    PurchaseSetting setting;
    // Six rows with one fault each. The second and third clash only with the first, which is
    // faulty for its price, so a clash must be reported once and not for both rows.
    setting.GooglePlay = {{1, "a", "Out of reach", "$1,999.00", 1999},
                          {1, "b", "Same code", "$1.00", 1},
                          {3, "a", "Same id", "$1.00", 1},
                          {4, "d", "", "$1.00", 1},
                          {5, "e", "Free", "$0.00", 0},
                          {6, "f", "Wrong text", "$12.99", 2.99f}};
    EXPECT_EQ(CheckStoreItems(setting).size(), 6u);
}

} // namespace fernhill::tests
