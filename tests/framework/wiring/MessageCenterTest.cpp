/*
 * Sends "ON_TEST" with a text and the number 7 to listeners that write into a shared string, and
 * reads the order of delivery from that string. Listeners that take values are called before those
 * that take none, whatever the order in which they were added. The center is static, so the
 * fixture clears it after each test.
 */
#include "framework/wiring/MessageCenter.h"

#include <gtest/gtest.h>

namespace fernhill::tests {

namespace {

class Listener : public Object {
public:
    // The string must outlive the listener, which keeps a reference to it.
    explicit Listener(std::string& heard) : m_heard(heard) {}
    void OnPlain() { m_heard += "plain "; }
    void OnValue(const MessageValue& value) { m_heard += value.Get<std::string>(0) + " "; }

private:
    std::string& m_heard;
};

class MessageCenterTest : public testing::Test {
protected:
    ~MessageCenterTest() override { MessageCenter::ClearMessage(); }

    std::string Heard(std::string_view text = "value")
    {
        heard.clear();
        MessageCenter::SendMessage("ON_TEST", text, 7);
        return heard;
    }

    std::string heard;
};

} // namespace

TEST_F(MessageCenterTest, ListenersWithValuesComeFirstEachAsOftenAsItWasAdded)
{
    auto a = std::make_unique<Listener>(heard);
    MessageCenter::AddListener("ON_TEST", {a.get(), &Listener::OnPlain});
    MessageCenter::AddListener("ON_TEST", {a.get(), &Listener::OnValue});
    MessageCenter::AddListener("ON_TEST", {a.get(), &Listener::OnValue});
    MessageCenter::AddListener("ON_OTHER", {a.get(), &Listener::OnPlain});
    EXPECT_EQ(Heard(), "value value plain ");
    MessageCenter::RemoveListener("ON_TEST", {a.get(), &Listener::OnValue});
    EXPECT_EQ(Heard(), "value plain ");
    // Nothing is removed by hand: entries bound to the object fall silent with it.
    a.reset();
    EXPECT_EQ(Heard(), "");
}

TEST_F(MessageCenterTest, WhoComesAndGoesDuringAMessageCountsFromTheNext)
{
    // Kept in a variable so that the same Message can be added and later removed.
    const MessageCenter::Message b = [this](const MessageValue&) { heard += "b "; };
    MessageCenter::AddListener("ON_TEST", [this, b](const MessageValue&) {
        heard += "a ";
        MessageCenter::RemoveListener("ON_TEST", b);
        MessageCenter::AddListener("ON_TEST", [this](const MessageValue&) { heard += "late "; });
        MessageCenter::AddListener("ON_TEST", [this] { heard += "plain "; });
    });
    MessageCenter::AddListener("ON_TEST", b);
    EXPECT_EQ(Heard(), "a b plain ") << "those without values are asked for only then";
    // In this round the first listener adds a second "plain ", which is heard at once, and a
    // second "late ", which is not.
    EXPECT_EQ(Heard(), "a late plain plain ");
}

TEST_F(MessageCenterTest, AWrongValueIsAnErrorThatNamesMessageAndPlace)
{
    bool reached = false;
    // Place 1 holds the number 7, not a text; place 2 is past the last value.
    for (const size_t place : {size_t(1), size_t(2)}) {
        // Otherwise the listener of the first round would throw first and name place 1 again.
        MessageCenter::ClearMessage();
        MessageCenter::AddListener("ON_TEST", [place](const MessageValue& value) { value.Get<std::string>(place); });
        MessageCenter::AddListener("ON_TEST", [&] { reached = true; });
        try {
            Heard();
            ADD_FAILURE() << "no error";
        } catch (const GameError& error) {
            const std::string text = error.what();
            EXPECT_NE(text.find("ON_TEST"), text.npos) << text;
            EXPECT_NE(text.find("place " + std::to_string(place)), text.npos) << text;
        }
    }
    EXPECT_FALSE(reached) << "an error ends the delivery";
}

} // namespace fernhill::tests
