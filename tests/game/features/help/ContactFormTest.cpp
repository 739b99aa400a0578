#include "engine/assets/Json.h"
#include "engine/net/Http.h"
#include "engine/ui/Button.h"
#include "game/account/LoginUIModel.h"
#include "game/net/GameServers.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

using namespace engine;

TEST(ContactForm, ALateAnswerDoesNotCloseTheNextLetter)
{
    TestGame game;
    int sent = 0;
    Http::UseScript([&](const HttpRequest&) {
        sent++;
        return HttpAnswer{200, "thanks"};
    });
    auto write = [&] {
        game.Show("SendMailUI");
        game.Tap("SendMailUI/mailTitleInput");
        game.driver->Type("a");
        game.Tap("SendMailUI/mailContentInput");
        game.driver->Type("b");
    };
    write();
    game.driver->Find("SendMailUI/submitButton")->Get<Button>()->Click();
    UIMgr::HideUI("SendMailUI");  // before the answer
    UIMgr::ShowUI("SendMailUI");
    game.Step(1);
    EXPECT_TRUE(game.Visible("SendMailUI"));
    write();
    game.Tap("SendMailUI/submitButton");
    game.Step(0.1);
    EXPECT_EQ(sent, 2);
    EXPECT_FALSE(game.Visible("SendMailUI"));
}

TEST(ContactForm, KeepsTheLetterUntilItHasArrived)
{
    TestGame game;
    std::vector<HttpRequest> sent;
    HttpAnswer answer{500, ""};
    Http::UseScript([&](const HttpRequest& request) {
        sent.push_back(request);
        return answer;
    });
    GameServers::Get().WebServer = "http://server";
    LoginUIModel::UserAccount().userID = 5;
    game.Show("SendMailUI");
    game.Tap("SendMailUI/submitButton");
    EXPECT_TRUE(sent.empty());

    game.Tap("SendMailUI/mailTitleInput");
    game.driver->Type("小龙");
    game.Tap("SendMailUI/mailContentInput");
    game.driver->Type("我的\"龙\"不见了。");
    game.driver->Press(Key::Enter);
    game.driver->Type("它是蓝色的，喜欢吃蘑菇，昨天晚上还在树下睡觉，今天早上就找不到了。");
    game.Picture("ContactForm");
    game.Tap("SendMailUI/submitButton");
    game.Step(0.1);
    EXPECT_TRUE(game.Visible("SendMailUI"));

    answer = {200, "thanks"};
    game.Tap("SendMailUI/submitButton");
    game.Step(0.1);
    EXPECT_FALSE(game.Visible("SendMailUI"));
    ASSERT_EQ(sent.size(), 2);
    EXPECT_EQ(sent[1].address, "http://server/contact_us");
    Json letter = Json::Parse(sent[1].body);
    EXPECT_EQ(letter.Get<int32_t>("user_id"), 5);
    EXPECT_EQ(letter.Get<std::string>("title"), "小龙");
    EXPECT_TRUE(letter.Get<std::string>("content").starts_with("我的\"龙\"不见了。\n它是蓝色的"));
}
