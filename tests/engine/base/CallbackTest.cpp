/*
 * Pins down how callbacks, signals and questions behave when objects die or listeners change in
 * the middle of a call. The listeners write down what they hear, and the tests compare that record
 * with the expected one. Lifetimes are ended by hand, by resetting a pointer or ending a
 * subscription, to hit the moments that matter.
 */
#include "engine/base/calls/Signal.h"

#include <gtest/gtest.h>

namespace fernhill::engine {
namespace {

struct Listener : Object {
    void Hear(int value) { heard.push_back(value); }
    void Ignore(int) {}
    std::vector<int> heard;
};
struct SpecialListener : Listener {};

TEST(Callback, IsEqualToWhatCallsTheSame)
{
    Listener one, other;
    SpecialListener special;
    // A lambda has no identity to compare, so it equals only copies of the same callback, not a
    // second one with the same body.
    const Callback<int> lambda(one, [](int) {});

    struct Case {
        Callback<int> a, b;
        bool equal;
    };
    const Case cases[] = {
        {{&one, &Listener::Hear}, {&one, &Listener::Hear}, true},
        {{&one, &Listener::Hear}, {&one, &Listener::Ignore}, false},
        {{&one, &Listener::Hear}, {&other, &Listener::Hear}, false},
        {{&special, &Listener::Hear}, {static_cast<Listener*>(&special), &Listener::Hear}, true},
        {lambda, lambda, true},
        {lambda, {one, [](int) {}}, false},
        {lambda, nullptr, false},
        {nullptr, std::function<void(int)>(), true},
    };
    for (const Case& c : cases)
        EXPECT_EQ(c.a == c.b, c.equal) << &c - cases;
}

TEST(Callback, NeverCallsADeadObject)
{
    auto listener = std::make_unique<Listener>();
    const Callback<int> callback(listener.get(), &Listener::Hear);
    Signal<int> signal;
    signal.Add(callback);
    EXPECT_TRUE(signal.HasListeners());
    listener.reset();
    // If the newcomer gets the dead listener's address, a callback that trusted the address alone
    // would reach it. Its empty record shows that neither call did.
    const Listener newcomer; // in the same place, most likely
    callback(1);
    signal(1);
    EXPECT_FALSE(signal.HasListeners());
    EXPECT_TRUE(newcomer.heard.empty());
}

TEST(Callback, ASafeCallClearsTheFieldUnlessTheCallRefilledIt)
{
    Listener listener;
    Callback<int> field(&listener, &Listener::Hear);
    SafeCall(field, 1);
    EXPECT_FALSE(field);
    SafeCall(field, 2);

    // The call refills the field it came from. The field must therefore be emptied before the call
    // and not after it, or the new callback would be lost; the 4 in the record proves it survived.
    field = {listener, [&](int) { field = {&listener, &Listener::Hear}; }};
    SafeCall(field, 3);
    SafeCall(field, 4);
    EXPECT_EQ(listener.heard, (std::vector<int>{1, 4}));
}

TEST(Signal, HoldsWhenItsListenersChangeDuringTheCall)
{
    struct Case {
        const char* name;
        std::function<void()> happens; // in the first call of listener 2 of 4
        std::string heardFirst, heardNext;
    };
    std::unique_ptr<Signal<>> signal;
    std::vector<Subscription> subscriptions;
    std::string heard;
    std::function<void()> happens;
    const auto listener = [&](char name) {
        return Callback<>([&, name] {
            heard += name;
            if (name == '2' && happens)
                std::exchange(happens, nullptr)();
        });
    };
    // Newcomers wait for the next call, while those who leave fall silent at once. Order 1 places
    // x behind 3 and before 4, which has order 2. A nested raise runs in full inside the outer
    // one: 12, then 1234, then 34.
    const Case cases[] = {
        {"nothing", [] {}, "1234", "1234"},
        {"one joins in the middle", [&] { signal->Add(listener('x'), 1); }, "1234", "123x4"},
        {"one joins in front", [&] { signal->Add(listener('x'), -1); }, "1234", "x1234"},
        {"the next leaves", [&] { subscriptions[2].End(); }, "124", "124"},
        {"it leaves itself", [&] { subscriptions[1].End(); }, "1234", "134"},
        {"an earlier one leaves", [&] { subscriptions[0].End(); }, "1234", "234"},
        {"it raises the signal again", [&] { (*signal)(); }, "12123434", "1234"},
        {"one leaves and it raises again", [&] { subscriptions[0].End(), (*signal)(); }, "1223434", "234"},
        {"many join",
         [&] {
             // Fifty newcomers make the lists grow while the signal is still going through its
             // listeners.
             for (int i = 0; i < 50; ++i)
                 subscriptions.push_back(signal->Subscribe(listener('y'), -1));
         },
         "1234", std::string(50, 'y') + "1234"},
        {"all leave", [&] { signal->Clear(); }, "12", ""},
        {"the signal dies", [&] { signal.reset(); }, "12", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // The old signal goes first, while its subscriptions are still held, so ending a
        // subscription must be harmless after the signal's death.
        signal = std::make_unique<Signal<>>();
        subscriptions.clear();
        for (const char name : {'1', '2', '3', '4'})
            subscriptions.push_back(signal->Subscribe(listener(name), name == '4' ? 2 : 1));
        happens = c.happens;
        for (const std::string& expected : {c.heardFirst, c.heardNext}) {
            heard.clear();
            if (signal)
                (*signal)();
            EXPECT_EQ(heard, expected);
        }
    }
}

TEST(Signal, ForgetsListenersThatComeAndGoUnheard)
{
    auto held = std::make_shared<int>();
    Signal<> signal;
    // The subscription ends with each round and the signal is never raised, so the listeners must
    // be let go without a call. Only the test's own pointer may remain.
    for (int i = 0; i < 1000; ++i)
        const Subscription shortly = signal.Subscribe([held] {});
    EXPECT_EQ(held.use_count(), 1);
}

TEST(Question, TheLastWhoLivesAnswers)
{
    Question<int, int> question;
    const Listener first;
    auto last = std::make_unique<Listener>();
    // With nobody to answer, the first argument comes back as the fallback; the second is the
    // question itself.
    EXPECT_EQ(question.Ask(7, 1), 7);
    question.SetAnswer(first, [](int value) { return value + 1; });
    question.SetAnswer(*last, [](int value) { return value + 2; });
    EXPECT_EQ(question.Ask(7, 1), 3);
    last.reset();
    // The earlier answer was only covered, not replaced: 1 + 1 once the later one is gone.
    EXPECT_EQ(question.Ask(7, 1), 2);
}

} // namespace
} // namespace fernhill::engine
