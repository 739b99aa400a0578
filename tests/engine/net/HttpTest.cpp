#include "engine/net/Http.h"

#include "engine/assets/Files.h"
#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/net/SocketServer.h"

using namespace engine;

namespace {

// Fails after ten seconds, which is far more than any machine needs.
template <class F>
void WaitUntil(F condition)
{
    auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!condition()) {
        ASSERT_LT(std::chrono::steady_clock::now(), end);
        std::this_thread::yield();
    }
}

// A web server on this machine that gives the same answer to every request. If the answer is empty, the server reads
// the request and never replies.
class WebServer {
public:
    explicit WebServer(std::string answer)
    {
        talk->answer = std::move(answer);
        listening.ConnectionRequested.Add([talk = talk](auto&, auto caller) { Serve(talk, caller, ""); });
        listening.Listen(0, "127.0.0.1");
    }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(listening.LocalPort()) + "/"; }
    std::string Heard() const
    {
        std::lock_guard hold(talk->lock);
        return talk->heard;
    }
    bool Left() const { return talk->left; }  // whether a client has hung up without an answer

private:
    // Shared with the sockets' worker thread, which may need it for longer than the server exists.
    struct Talk {
        std::string answer;
        std::mutex lock;
        std::string heard;
        std::atomic<bool> left = false;
    };

    // Answers once the whole request has arrived: its headers, and as many bytes after them as Content-Length says.
    static void Serve(std::shared_ptr<Talk> talk, std::shared_ptr<Socket> caller, std::string read)
    {
        caller->Read(8192, [talk, caller, read](const SocketResult& more) {
            if (more.outcome != SocketResult::Done || more.text.empty()) return;
            std::string now = read + more.text;
            size_t head = now.find("\r\n\r\n"), length = now.find("Content-Length: ");
            size_t body = length == now.npos ? 0 : size_t(atoi(now.c_str() + length + 16));
            if (head == now.npos || now.size() < head + 4 + body) {
                Serve(talk, caller, std::move(now));
                return;
            }
            {
                std::lock_guard hold(talk->lock);
                talk->heard = std::move(now);
            }
            if (talk->answer.empty()) {
                caller->Read(1, [talk, caller](const SocketResult&) { talk->left = true; });
            } else {
                caller->Write(talk->answer, [caller](const SocketResult&) { caller->Close(); });
            }
        });
    }

    const std::shared_ptr<Talk> talk = std::make_shared<Talk>();
    SocketServer listening;
};

std::string Reply(const std::string& status, const std::string& body, const std::string& headers = "")
{
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers + "\r\n" +
           body;
}

class HttpTest : public testing::Test {
protected:
    // Runs the posted actions until the request has ended.
    static HttpAnswer Finish(const HttpCall& call)
    {
        WaitUntil([&] {
            ActionQueue::Engine().Drain();
            return call.Ended();
        });
        return call.Answer();
    }
    static HttpAnswer Fetch(HttpRequest request) { return Finish(Http::Send(std::move(request))); }

    Game game;
};

TEST_F(HttpTest, CallsBackThroughTheActionQueueWhateverTheStatus)
{
    for (std::string status : {"200 OK", "404 Not Found"}) {
        WebServer server(Reply(status, "text"));
        std::vector<std::string> answers;
        HttpCall call = Http::Get(server.Address(), [&](const HttpAnswer& answer) {
            answers.push_back(std::to_string(answer.status) + answer.bytes + answer.error);
        });
        WaitUntil([&] { return !server.Heard().empty(); });
        EXPECT_TRUE(answers.empty());
        Finish(call);
        EXPECT_EQ(answers, std::vector<std::string>{status.substr(0, 3) + "text"});
    }
}

TEST_F(HttpTest, AnAbortedRequestNeverCallsBack)
{
    WebServer silent("");
    HttpCall call = Http::Get(silent.Address(), [](const HttpAnswer&) { ADD_FAILURE(); });
    WaitUntil([&] { return !silent.Heard().empty(); });
    call.Abort();
    EXPECT_TRUE(call.Ended());
    WaitUntil([&] { return silent.Left(); });

    // An aborted request must not call back even if its answer has already arrived.
    Http::UseScript([](const HttpRequest&) { return HttpAnswer{200}; });
    Http::Get(silent.Address(), [](const HttpAnswer&) { ADD_FAILURE(); }).Abort();
    ActionQueue::Engine().Drain();
}

TEST_F(HttpTest, UnusableAddressesFailAtOnceAndWithoutCallback)
{
    for (const char* address : {"", "http://", "http://host:99999/", "ftp://host/file", "file:///etc/passwd",
                                "no address", "../outside", "/etc/passwd"}) {
        HttpCall call = Http::Get(address, [](const HttpAnswer&) { ADD_FAILURE(); });
        EXPECT_FALSE(call.Started()) << address;
        EXPECT_NE(call.Answer().error, "") << address;
    }
    ActionQueue::Engine().Drain();
}

TEST_F(HttpTest, RedirectionsCannotReadLocalFiles)
{
    WebServer server(Reply("302 Found", "", "Location: file:///etc/passwd\r\n"));
    HttpAnswer answer = Fetch({server.Address()});
    EXPECT_NE(answer.error, "");
    EXPECT_EQ(answer.bytes, "");
}

TEST_F(HttpTest, SendsHeadersBodiesAndParts)
{
    WebServer server(Reply("200 OK", ""));
    HttpRequest post{server.Address() + "a b", HttpRequest::Method::Post, {{"X-Game", "isle\r\nX-Forged: yes"}}, "a=1"};
    Fetch(post);
    std::string heard = server.Heard();
    EXPECT_TRUE(heard.starts_with("POST /a%20b HTTP/1.1\r\n")) << heard;
    EXPECT_NE(heard.find("\r\nX-Game: isle"), heard.npos) << heard;
    EXPECT_EQ(heard.find("\r\nX-Forged"), heard.npos) << heard;
    EXPECT_TRUE(heard.ends_with("\r\n\r\na=1")) << heard;

    post.parts = {{"file", "log.zip", "binary/octet-stream", std::string("P\0K", 3)}};
    Fetch(post);
    heard = server.Heard();
    EXPECT_NE(heard.find("multipart/form-data; boundary="), heard.npos) << heard;
    EXPECT_NE(heard.find("name=\"file\"; filename=\"log.zip\"\r\nContent-Type: binary/octet-stream\r\n\r\n" +
                         std::string("P\0K\r\n", 5)),
              heard.npos)
        << heard;
}

TEST_F(HttpTest, BodiesAndPartsReachAServerThatHasMoved)
{
    for (const char* status : {"301 Moved Permanently", "302 Found"}) {
        WebServer moved(Reply("200 OK", ""));
        WebServer old(Reply(status, "", "Location: " + moved.Address() + "\r\n"));
        HttpRequest post{old.Address(), HttpRequest::Method::Post, {}, "a letter"};
        Fetch(post);
        EXPECT_TRUE(moved.Heard().ends_with("\r\n\r\na letter")) << moved.Heard();
        post.parts = {{"file", "log.zip", "binary/octet-stream", "a log"}};
        Fetch(post);
        EXPECT_NE(moved.Heard().find("\r\n\r\na log\r\n"), std::string::npos) << moved.Heard();
    }
}

TEST_F(HttpTest, UnpacksWithinTheLimit)
{
    // 1,000 times the letter a, compressed by gzip.
    static const unsigned char packed[] = {0x1f, 0x8b, 0x08, 0,    0, 0, 0, 0,    2,    3,    0x4b, 0x4c, 0x1c, 5, 0xa3,
                                           0x60, 0x14, 0x0c, 0x77, 0, 0, 3, 0xda, 0x38, 0x9a, 0xe8, 3,    0,    0};
    std::string body(reinterpret_cast<const char*>(packed), sizeof packed);
    WebServer server(Reply("200 OK", body, "Content-Encoding: gzip\r\n"));
    HttpRequest request{server.Address()};
    EXPECT_EQ(Fetch(request).bytes, std::string(1000, 'a'));
    request.limit = 999;
    HttpAnswer answer = Fetch(request);
    EXPECT_EQ(answer.bytes, "");
    EXPECT_EQ(answer.error, "The answer has more than 999 bytes");
}

TEST_F(HttpTest, ADownloadReplacesItsFileOnlyWhenComplete)
{
    ScratchFolder folder;
    std::string file = folder.Path("map.zip");
    Files::Write(file, "old");
    std::string whole = Reply("200 OK", "new");
    const struct {
        std::string answer, content;
    } cases[] = {
        {whole.substr(0, whole.size() - 1), "old"},
        {Reply("404 Not Found", "sorry"), "old"},
        {whole, "new"},
        {Reply("200 OK", ""), ""},
    };
    for (const auto& [answer, content] : cases) {
        WebServer server(answer);
        HttpRequest request{server.Address()};
        request.saveTo = file;
        Fetch(request);
        EXPECT_EQ(Files::Read(file), content) << answer;
        EXPECT_EQ(Files::List(folder.Path()).size(), 1u);
    }
}

TEST_F(HttpTest, WaitsForTheBodyButNotForTheAnswer)
{
    WebServer silent("");
    HttpRequest post{silent.Address(), HttpRequest::Method::Post, {}, std::string(1'000'000, 'x')};
    HttpCall call = Http::Send(post);
    EXPECT_EQ(call.WaitSent(), "");
    EXPECT_EQ(call.Sent(), 1);
    EXPECT_FALSE(call.Ended());

    SocketServer gone;
    gone.Listen(0, "127.0.0.1");
    post.address = "http://127.0.0.1:" + std::to_string(gone.LocalPort());
    gone.CloseSliently();
    EXPECT_NE(Http::Send(post).WaitSent(), "");
}

Routine Read(std::string address, std::string* into)
{
    HttpCall call = Http::Get(address);
    co_await call.End();
    *into = call.Answer().bytes;
}

TEST_F(HttpTest, RoutinesWaitForAnswersAndPackagedFiles)
{
    ScratchFolder packaged;
    Files::Write(packaged.Path("AssetBundle/versionInfo.txt"), "packaged");
    Files::SetFolders({packaged.Path(), packaged.Path(), packaged.Path()});
    Http::UseScript([](const HttpRequest&) { return HttpAnswer{200, "scripted", ""}; });
    Owner owner;
    std::string web, relative, absolute;
    owner.Run(Read("http://game.example/", &web));
    owner.Run(Read("AssetBundle/versionInfo.txt", &relative));
    owner.Run(Read(packaged.Path("AssetBundle/versionInfo.txt"), &absolute));
    EXPECT_EQ(web + relative + absolute, "");
    Time::BeginFrame(1);
    ActionQueue::Engine().Drain();
    Routines::Step();
    EXPECT_EQ(web, "scripted");
    EXPECT_EQ(relative, "packaged");
    EXPECT_EQ(absolute, "packaged");
}

TEST(Http, EscapesParts) { EXPECT_EQ(Http::Escape("a b&c=中/~"), "a%20b%26c%3D%E4%B8%AD%2F~"); }

}  // namespace
