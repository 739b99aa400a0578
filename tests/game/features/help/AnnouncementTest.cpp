#include "engine/net/Http.h"
#include "engine/scene/Area.h"
#include "game/features/help/AnnouncementModel.h"
#include "game/features/help/FAQItem.h"
#include "game/features/help/FAQModel.h"
#include "game/net/GameServers.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Conversations.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

struct GameWithNews : TestGame {
    std::optional<HttpAnswer> answer;

    GameWithNews()
    {
        GameServers::Get().WebServer = "http://server";
        Http::UseScript([this](const HttpRequest&) { return answer; });
    }
    // Loads the announcements with this answer, and returns how often the game was told to go on.
    int Ask(HttpAnswer said)
    {
        int calls = 0;
        answer = std::move(said);
        AnnouncementModel::Init([&] { calls++; });
        Step(0.1);
        return calls;
    }
};

constexpr const char* twoPieces = R"([{"title":"一","content":"第一条","title_en":"One","content_en":"The first"},
                                      {"title":"二","content":"第二条"}])";

}  // namespace

TEST(Announcements, TheGameStartsWhateverTheServerAnswers)
{
    struct Case {
        HttpAnswer answer;
        bool initialized, hasAnnouncement;
    } cases[] = {
        {{0, "", "no network"}, false, false}, {{404, "[]"}, false, false},  {{200, "<html>"}, false, false},
        {{200, "{}"}, false, false},           {{200, "null"}, true, false}, {{200, "[]"}, true, false},
        {{200, twoPieces}, true, true},
    };
    for (const Case& one : cases) {
        GameWithNews game;
        EXPECT_EQ(game.Ask(one.answer), 1) << one.answer.bytes;
        EXPECT_EQ(AnnouncementModel::Initialized(), one.initialized) << one.answer.bytes;
        EXPECT_EQ(AnnouncementModel::HasAnnouncement(), one.hasAnnouncement) << one.answer.bytes;
    }
}

TEST(Announcements, OnlyTheLatestCallbackRuns)
{
    GameWithNews game;
    std::string called;
    game.answer = HttpAnswer{200, "null"};
    AnnouncementModel::Init([&] { called += "first"; });
    AnnouncementModel::Init([&] { called += "second"; });
    game.Step(0.1);
    EXPECT_EQ(called, "second");
}

TEST(Announcements, ATapOnATitleShowsItsText)
{
    GameWithNews game;
    std::string page = conversations::Web(0, "")("GET /announcement?packId=isle HTTP/1.1\r\n\r\n");
    game.Ask({200, page.substr(page.find("\r\n\r\n"))});
    const std::vector<FAQData>& news = AnnouncementModel::AnnouncementDataList();
    ASSERT_GE(news.size(), 2);
    game.Show("InGameAnnouncementUI");
    EXPECT_EQ(game.Text("InGameAnnouncementUI/contentText"), news[0].content);
    game.Picture("News");
    game.Tap("InGameAnnouncementUI/row_1/faqButton");
    EXPECT_EQ(game.Text("InGameAnnouncementUI/contentText"), news[1].content);

    Area& text = *UIMgr::CurrentUI()->node->FindBelow("contentText")->area;
    const Vec2 beginning = text.Anchored();
    text.SetAnchored(beginning + Vec2(0, 300));
    game.Tap("InGameAnnouncementUI/row_1/faqButton");
    EXPECT_EQ(text.Anchored(), beginning) << "the title was tapped again, but its text is still scrolled";
}

TEST(FAQ, IsRequestedAgainUntilTheAnswerIsReadable)
{
    GameWithNews game;
    game.answer = HttpAnswer{200, R"({"data":7})"};
    game.Show("FAQUI");
    EXPECT_TRUE(game.Visible("FAQUI/noContentTip"));
    UIMgr::HideUI(UIDef::FAQUI);

    std::string page = conversations::Web(0, "")("GET /helpInfo HTTP/1.1\r\n\r\n");
    game.answer = HttpAnswer{200, page.substr(page.find("\r\n\r\n"))};
    game.Show("FAQUI");
    game.Step(0.1);
    EXPECT_FALSE(game.Visible("FAQUI/noContentTip"));
    ASSERT_FALSE(FAQModel::FaqDataList().empty());
    EXPECT_EQ(game.Text("FAQUI/contentText"), FAQModel::FaqDataList()[0].content);
    game.Picture("FAQ");
}

TEST(FAQ, IsNotRequestedAgainAfterAnEmptyAnswer)
{
    GameWithNews game;
    game.answer = HttpAnswer{200, ""};
    game.Show("FAQUI");
    EXPECT_FALSE(game.Visible("thirdLevelTip/text"));
    UIMgr::HideUI(UIDef::FAQUI);
    game.answer = HttpAnswer{200, R"({"data":[{"title":"?","content":"!"}]})"};
    game.Show("FAQUI");
    EXPECT_TRUE(game.Visible("FAQUI/noContentTip"));
}
