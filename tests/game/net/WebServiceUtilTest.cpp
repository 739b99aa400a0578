#include "game/net/WebServiceUtil.h"

#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"

using engine::HttpAnswer;

namespace {

class WebServiceUtilTest : public testing::Test {
protected:
    // Answers every request like this from now on.
    void Answer(HttpAnswer answer)
    {
        engine::Http::UseScript([this, answer](const engine::HttpRequest& request) {
            sent = request;
            return answer;
        });
    }
    WebServiceUtil::WebServiceCallback Note()
    {
        return [this](bool isSucceed, const std::string& result) { told.push_back((isSucceed ? "+" : "-") + result); };
    }

    engine::Game game;
    engine::HttpRequest sent;
    std::vector<std::string> told;
};

TEST_F(WebServiceUtilTest, OnlyStatus200IsSuccess)
{
    const struct {
        HttpAnswer answer;
        std::string told;
    } cases[] = {
        {{200, "text", ""}, "+text"},
        {{200, "", ""}, "+"},
        {{200,
          "\xEF\xBB\xBF"
          "text",
          ""},
         "+text"},
        {{200, std::string("\xFF\xFE\x2D\x4E\x3D\xD8\x00\xDE", 8), ""}, "+中😀"},
        {{200, std::string("\xFE\xFF\x4E\x2D", 4), ""}, "+中"},
        {{204, "", ""}, "-"},
        {{404, "page", ""}, "-The server answered with the error 404"},
        {{0, "", "no network"}, "-no network"},
    };
    for (const auto& [answer, expected] : cases) {
        Answer(answer);
        told.clear();
        EXPECT_TRUE(WebServiceUtil::HttpWebRequestAsync("https://game.example/control", Note()));
        EXPECT_TRUE(told.empty());
        engine::ActionQueue::Engine().Drain();
        EXPECT_EQ(told, std::vector<std::string>{expected});
    }
}

TEST_F(WebServiceUtilTest, ARequestThatCannotStartFailsInsideTheCall)
{
    EXPECT_FALSE(WebServiceUtil::HttpWebRequestAsync("no address", Note()));
    EXPECT_EQ(told.size(), 1u);
    EXPECT_FALSE(WebServiceUtil::HttpWebRequestAsync("no address", nullptr));
    EXPECT_FALSE(WebServiceUtil::HttpWebRequestPostAsync("no address", "{}", Note()));
    EXPECT_EQ(told.size(), 2u);
}

TEST_F(WebServiceUtilTest, PostsAscii)
{
    Answer({200, "ok", ""});
    WebServiceUtil::HttpWebRequestPostAsync("https://game.example/gift", "{\"code\":\"礼a包\"}", nullptr);
    EXPECT_EQ(sent.body, "{\"code\":\"?a?\"}");
    EXPECT_EQ(sent.method, engine::HttpRequest::Method::Post);
    engine::ActionQueue::Engine().Drain();
}

TEST_F(WebServiceUtilTest, AnAbortedRequestNeverCallsBack)
{
    Answer({200, "text", ""});
    WebServiceUtil::HttpWebRequestAsync("https://game.example/control", Note())->Abort();
    engine::ActionQueue::Engine().Drain();
    EXPECT_TRUE(told.empty());
}

}  // namespace
