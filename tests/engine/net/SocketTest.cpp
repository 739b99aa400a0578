#include <condition_variable>

#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"
#include "engine/net/SocketClient.h"
#include "engine/net/SocketServer.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

using Lines = std::vector<std::string>;

// Runs each test with both kinds of sockets, which must behave alike: TCP sockets on the loopback interface, and
// sockets in memory.
class SocketTest : public testing::TestWithParam<const char*> {
protected:
    SocketTest() : memory(GetParam() == std::string("Memory"))
    {
        if (memory) Socket::UseMemory();
        server.ConnectionRequested.Add([](SocketServer& self, std::shared_ptr<Socket> caller) { self.Accept(caller); });
        server.DataArrived.Add([this](auto&, const std::string& bytes) {
            Note([&] {
                heard += bytes;
                longest = std::max(longest, bytes.size());
            });
        });
        Follow(server, serverLines);
        Serve();
    }
    // The sockets' handlers write to the lists below, so the sockets have to end first.
    ~SocketTest() override { SocketBase::DropAll(); }

    void Serve()
    {
        server.Listen(0, "127.0.0.1");
        to = {"127.0.0.1", uint16_t(server.LocalPort())};
    }

    template <class F>
    void Note(F change)
    {
        std::lock_guard hold(lock);
        change();
        noted.notify_all();
    }

    // Notes each event of a socket as a line, whatever thread it comes from.
    void Follow(SocketBase& socket, Lines& lines)
    {
        auto add = [this, &lines](std::string line) { Note([&] { lines.push_back(std::move(line)); }); };
        socket.StateChanged.Add([add](auto&, SocketState state) { add(std::string(NameOf(state))); });
        socket.Connected.Add([add](auto&, const EndPoint& other) { add("connected to " + other.address); });
        socket.Disconnected.Add([add](auto&, const std::string& reason) { add("disconnected: " + reason); });
        socket.ErrorReceived.Add([add](auto&, const std::string& operation, const std::string& error) {
            add("error in " + operation + ": " + error);
        });
    }

    // Waits until the condition holds, for ten seconds at most.
    template <class F>
    bool Wait(F condition)
    {
        if (memory) ActionQueue::Engine().Drain();
        std::unique_lock hold(lock);
        return noted.wait_for(hold, std::chrono::seconds(memory ? 0 : 10), condition);
    }
    bool WaitFor(const Lines& lines, const std::string& last)
    {
        return Wait([&] { return !lines.empty() && lines.back() == last; });
    }

    Game game;
    const bool memory;
    std::mutex lock;
    std::condition_variable noted;
    std::string heard;
    size_t longest = 0;
    Lines serverLines, lines;
    EndPoint to;
    SocketServer server;
    SocketClient client;
};
INSTANTIATE_TEST_SUITE_P(On, SocketTest, testing::Values("Tcp", "Memory"), [](auto& info) { return info.param; });

TEST_P(SocketTest, RaisesItsEventsInOrder)
{
    Follow(client, lines);
    client.Connect(to);
    EXPECT_EQ(lines, (Lines{"Connecting", "Connected", "connected to 127.0.0.1"}));
    client.Connect(to);  // does nothing, because the client is connected
    EXPECT_EQ(lines.size(), 3u);
    client.Send("hello");
    ASSERT_TRUE(Wait([&] { return heard == "hello"; }));

    lines.clear();
    client.Close("enough");
    client.Close("once more");
    EXPECT_EQ(lines, (Lines{"Closing", "Closed", "disconnected: enough"}));
    ASSERT_TRUE(WaitFor(serverLines, "disconnected: Receive 0 byte data"));
    EXPECT_EQ(serverLines, (Lines{"Listening", "Connected", "connected to 127.0.0.1", "Closing", "Closed",
                                  "disconnected: Receive 0 byte data"}));
}

TEST_P(SocketTest, ArraysLeaveWholeAndInOrder)
{
    client.Connect(to);
    std::string all;
    for (char letter = 'a'; letter < 'i'; letter++) {
        std::string array(size_t(100'000 + letter), letter);
        all += array;
        client.Send(array);
    }
    ASSERT_TRUE(Wait([&] { return heard.size() >= all.size(); }));
    EXPECT_TRUE(heard == all);
    EXPECT_LE(longest, 8192u);
}

TEST_P(SocketTest, ARefusedConnectionClosesFirstAndThenSaysWhy)
{
    server.CloseSliently();
    Follow(client, lines);
    client.Connect(to);
    EXPECT_EQ(lines, (Lines{"Connecting", "Closing", "Closed", "disconnected: Socket Connect Exception",
                            "error in Socket Connect: Connection refused"}));
}

TEST_P(SocketTest, ConnectingWhileConnectingEndsBoth)
{
    Follow(client, lines);
    client.StateChanged.Add([&](auto&, SocketState state) {
        if (state == SocketState::Connecting) client.Connect(to);
    });
    client.Connect(to);
    EXPECT_EQ(lines, (Lines{"Connecting", "error in Connect: Cannot connect socket is Connecting", "Closing", "Closed",
                            "disconnected: Connect Exception"}));
    EXPECT_EQ(client.State(), SocketState::Closed);
}

TEST_P(SocketTest, AFailingHandlerEndsTheConnection)
{
    server.DataArrived.Add([](auto&, const std::string&) { throw std::runtime_error("cannot read this"); });
    client.Connect(to);
    client.Send("?");
    ASSERT_TRUE(WaitFor(serverLines, "error in Socket Receive: cannot read this"));
    EXPECT_EQ(serverLines[serverLines.size() - 2], "disconnected: Socket Receive Exception");
}

TEST_P(SocketTest, NothingOfOneConnectionReachesTheNext)
{
    client.Connect(to);
    Follow(client, lines);
    client.CloseSliently();
    EXPECT_TRUE(lines.empty());
    client.Send("");
    client.Send("too late");
    EXPECT_EQ(lines, (Lines{"error in Send: data cannot be empty", "error in Sending: The socket is not connected"}));

    ASSERT_TRUE(WaitFor(serverLines, "disconnected: Receive 0 byte data"));
    Serve();
    client.Connect(to);
    client.Send("again");
    ASSERT_TRUE(Wait([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "again");
}

TEST_P(SocketTest, AServerMayKeepSeveralConnections)
{
    std::vector<std::unique_ptr<SocketBase>> sessions;
    SocketServer listening;
    listening.ConnectionRequested.Add([&](auto&, std::shared_ptr<Socket> caller) {
        sessions.push_back(std::make_unique<SocketBase>());
        sessions.back()->DataArrived.Add([](SocketBase& self, const std::string& bytes) { self.Send(bytes + "!"); });
        sessions.back()->Take(std::move(caller));
    });
    listening.Listen(0, "127.0.0.1");
    to.port = uint16_t(listening.LocalPort());

    SocketClient other;
    std::string answers;
    for (SocketClient* one : {&client, &other}) {
        one->DataArrived.Add([&](auto&, const std::string& bytes) { Note([&] { answers += bytes; }); });
        one->Connect(to);
    }
    client.Send("a");
    ASSERT_TRUE(Wait([&] { return answers == "a!"; }));
    other.Send("b");
    ASSERT_TRUE(Wait([&] { return answers == "a!b!"; }));
    SocketBase::DropAll();
}

// Behaviour that only TCP sockets have, not those in memory.
class TcpTest : public SocketTest {};
INSTANTIATE_TEST_SUITE_P(On, TcpTest, testing::Values("Tcp"), [](auto& info) { return info.param; });

TEST_P(TcpTest, ConnectingEndsAtItsTimeLimit)
{
    // A server that accepts no connection. The system queues the first clients and ignores later ones.
    auto silent = Socket::Make(to);
    silent->Listen({"127.0.0.1", 0});
    std::vector<std::shared_ptr<Socket>> queue;
    SocketResult last;
    while (last.outcome == SocketResult::Done && queue.size() < 10) {
        queue.push_back(Socket::Make(to));
        last = queue.back()->Connect(silent->Local(), 20);
    }
    ASSERT_EQ(last.outcome, SocketResult::TimedOut);

    SocketClient hasty(20);
    Follow(hasty, lines);
    hasty.Connect(silent->Local());
    EXPECT_EQ(lines,
              (Lines{"Connecting", "error in Connect: Timeout", "Closing", "Closed", "disconnected: Connect Timeout"}));

    // A client can also give up before the time limit.
    lines.clear();
    SocketClient patient;
    Follow(patient, lines);
    patient.ConnectInBackground({"127.0.0.1"}, silent->Local().port);
    EXPECT_EQ(patient.State(), SocketState::Connecting);
    patient.Close("gave up");
    EXPECT_TRUE(WaitFor(lines, "disconnected: gave up"));

    // A host with two addresses: 127.0.0.1 never answers, and 127.0.0.2 refuses. The client then tries 127.0.0.1
    // again, up to its time limit.
    hasty.ConnectInBackground({"127.0.0.1", "127.0.0.2"}, silent->Local().port);
    EXPECT_TRUE(WaitFor(lines, "disconnected: Connect Timeout"));

    // With a third address that accepts, the client connects although the first two fail.
    server.Listen(silent->Local().port, "127.0.0.3");
    hasty.ConnectInBackground({"127.0.0.1", "127.0.0.2", "127.0.0.3"}, silent->Local().port);
    EXPECT_TRUE(WaitFor(lines, "connected to 127.0.0.3"));
}

TEST_P(TcpTest, ConnectsInBackground)
{
    Follow(client, lines);
    client.ConnectInBackground({to.address}, to.port);
    EXPECT_TRUE(WaitFor(lines, "connected to 127.0.0.1"));
    SocketBase::DropAll();
}

TEST_P(TcpTest, LongMessagesPassWithoutPauses)
{
    client.Connect(to);
    const std::string message(3'000'000, 'a');
    client.Send(message);
    ASSERT_TRUE(Wait([&] { return heard.size() == message.size(); })) << "only " << heard.size() << " bytes arrived";
    size_t answered = 0;
    client.DataArrived.Add([&](auto&, const std::string& bytes) { Note([&] { answered += bytes.size(); }); });
    server.Send(message);
    EXPECT_TRUE(Wait([&] { return answered == message.size(); })) << "only " << answered << " bytes came back";
    SocketBase::DropAll();
}

TEST_P(TcpTest, AConnectionThatTheOtherEndResetsIsClosed)
{
    SocketServer resetting;
    resetting.ConnectionRequested.Add([](auto&, std::shared_ptr<Socket> caller) {
        // Closing a socket with unread bytes resets the connection.
        caller->Read(1, [caller](const SocketResult&) {});
    });
    resetting.Listen(0, "127.0.0.1");
    to.port = uint16_t(resetting.LocalPort());
    Follow(client, lines);
    client.Connect(to);
    client.Send("more than one byte");
    EXPECT_TRUE(WaitFor(lines, "disconnected: Remote Socket Closed"));
    SocketBase::DropAll();
}

TEST_P(TcpTest, OfSeveralClosesAtOnceOnlyOneCounts)
{
    Follow(client, lines);
    for (int round = 0; round < 20; round++) {
        client.Connect(to);
        ASSERT_TRUE(Wait([&] { return server.State() == SocketState::Connected; }));
        Note([&] { lines.clear(); });
        std::thread other([&] { client.Close("one"); });
        server.Close("two");
        client.Close("three");
        other.join();
        EXPECT_TRUE(Wait([&] { return lines.size() >= 3; }));
        EXPECT_EQ(lines.size(), 3u);
        Serve();
    }
}

TEST(SocketInGame, QuestionAndAnswerTakeOneStep)
{
    TestGame game;
    SocketServer server;
    server.ConnectionRequested.Add([](SocketServer& self, std::shared_ptr<Socket> caller) { self.Accept(caller); });
    server.DataArrived.Add([](SocketBase& self, const std::string& bytes) { self.Send(bytes + "!"); });
    server.Listen(7000);
    SocketClient client;
    std::string answer;
    client.DataArrived.Add([&](auto&, const std::string& bytes) { answer += bytes; });
    client.Connect({"10.0.0.1", 7000});
    client.Send("hello");
    EXPECT_EQ(answer, "");
    game.Step(0.01);
    EXPECT_EQ(answer, "hello!");
}

TEST(FindAddresses, CallsBackThroughTheActionQueue)
{
    Game game;
    Socket::UseMemory();
    Lines found;
    for (const char* host : {"game.example", "nowhere.invalid"}) {
        FindAddresses(host,
                      [&](const Lines& addresses) { found.push_back(addresses.empty() ? "none" : addresses[0]); });
    }
    EXPECT_TRUE(found.empty());
    ActionQueue::Engine().Drain();
    EXPECT_EQ(found, (Lines{"127.0.0.1", "none"}));
}

}  // namespace
