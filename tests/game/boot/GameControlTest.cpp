#include "game/boot/GameControl.h"

#include "engine/assets/Json.h"
#include "engine/core/Format.h"
#include "engine/desktop/Device.h"
#include "engine/net/Http.h"
#include "game/core/GameConfig.h"
#include "game/net/GameServers.h"
#include "game/storage/PlayerProfile.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

struct ControlledGame : TestGame {
    HttpAnswer answer;
    std::vector<std::string> opened;  // addresses opened in the browser

    ControlledGame()
    {
        PlayerProfile::SaveUserAgreement(true);
        Device::Get().gameVersion = "1.2.3";
        Device::SetServices({.open = [this](const std::string& address) { opened.push_back(address); }});
        Http::UseScript([this](const HttpRequest&) { return answer; });
    }

    // Lets the web server answer the start's request with this reply. Returns the name of the panel that is then on
    // top.
    std::string Ask(std::string_view reply)
    {
        answer = {200, std::string(reply)};
        GameControl::RequestGameControl();
        Step(1);
        return UIMgr::CurrentUI() ? UIMgr::CurrentUI()->ObjectName() : "";
    }
};

std::string Reply(const std::string& versions)
{
    return R"({"control_status":false,"update_url":"https://store.example/isle",)" + versions +
           R"(,"connect_addr":{"addr":["127.0.0.9:7003"]}})";
}

}  // namespace

TEST(GameControl, TheAnswerDecidesWhichVersionsMayPlay)
{
    struct Case {
        std::string reply;
        std::string_view shown;
        bool passed, underReview = false;
    };
    const Case cases[] = {
        {Reply(R"("limit_num":"1.2.3","review_num":"9.0.0")"), UIDef::LoginUI, true},
        {Reply(R"("limit_num":"1.2.3.","review_num":"9.0.0")"), UIDef::LoginUI, true},
        {Reply(R"("limit_num":"1.2.3.4","review_num":"9.0.0")"), UIDef::InformUI, false},
        {Reply(R"("limit_num":"1.2.4","review_num":"9.0.0")"), UIDef::InformUI, false},
        {Reply(R"("limit_num":"1.3","review_num":"9.0.0")"), UIDef::InformUI, false},
        {Reply(R"("limit_num":"","review_num":"9.0.0")"), UIDef::InformUI, false},
        {Reply(R"("limit_num":"1.0.0")"), UIDef::InformUI, false},
        {Reply(R"("limit_num":"1.0.0","review_num":"1.2.3")"), UIDef::LoginUI, true, true},
        {Reply(R"("limit_num":"1.0.0","review_num":"9.0.0","latest_version":"1.2.4")"), UIDef::UpdateVersionUI, true},
        {Reply(R"("limit_num":"1.0.0","review_num":"9.0.0","latest_version":"1.2.3")"), UIDef::LoginUI, true},
        {R"({"control_status":true,"limit_num":"1.0.0","review_num":"9.0.0"})", UIDef::UrgentAnnouncementUI, false},
        {"<html>", UIDef::InformUI, false},
    };
    ControlledGame game;
    game.Ask("{}");  // the first request of a run does not open the login panel
    for (const Case& one : cases) {
        EXPECT_EQ(game.Ask(one.reply), one.shown) << one.reply;
        EXPECT_EQ(GameControl::IsGameControlPassed(), one.passed) << one.reply;
        EXPECT_EQ(GameServers::Get().RedirectToReview, one.underReview) << one.reply;
    }
}

TEST(GameControl, ALongNoticeThatTheGameIsClosedCanBeReadToItsEnd)
{
    ControlledGame game;
    std::string notice;
    for (int line = 0; line < 40; line++) notice += "停服维护\\n";
    game.Ask(R"({"control_status":true,"Cn_announce":")" + notice + "\"}");
    const Node* words = game.driver->Find("UrgentAnnouncementUI/contentText");
    const Node* paper = game.driver->Find("UrgentAnnouncementUI/contentBack");
    auto lowerEdge = [](const Node* of) { return of->ToWorld({0, of->area->Local().y, 0}).y; };
    EXPECT_LT(lowerEdge(words), lowerEdge(paper));
    game.driver->Wheel(game.driver->PlaceOf("UrgentAnnouncementUI/contentBack"), -100);
    EXPECT_GT(lowerEdge(words), lowerEdge(paper));
}

TEST(GameControl, TheWhiteListIsReadOnlyTogetherWithItsSwitch)
{
    ControlledGame game;
    const std::string versions = R"("limit_num":"1.0.0","review_num":"9.0.0",)";
    game.Ask(Reply(versions + R"("account_login_switch":true,"login_white_list":"Ann,,Bob")"));
    game.Ask(Reply(versions + R"("identity_authentication_switch":true,"login_white_list":"Cid")"));
    EXPECT_TRUE(GameControl::AccountLoginSwitch());
    EXPECT_TRUE(GameControl::IdentityAuthenticationSwitch());
    EXPECT_EQ(GameControl::LoginWhiteList(), (std::vector<std::string>{"Ann", "Bob"}));
}

TEST(GameControl, AnOfferedUpdateCanBeDeclinedButADemandedOneCannot)
{
    ControlledGame game;
    game.Ask(Reply(R"("limit_num":"1.0.0","review_num":"9.0.0","latest_version":"1.2.4")"));
    game.Tap("UpdateVersionUI/background/updateButton");
    EXPECT_EQ(game.opened, std::vector<std::string>{"https://store.example/isle"});
    EXPECT_EQ(GameServers::Get().GameServerHost, "");
    game.Tap("UpdateVersionUI/background/cancleButton");
    EXPECT_FALSE(game.Visible("UpdateVersionUI"));
    EXPECT_EQ(GameServers::Get().GameServerHost, "127.0.0.9");
    EXPECT_EQ(GameServers::Get().GameServerPort, 7003);

    game.Ask(Reply(R"("limit_num":"1.2.4","review_num":"9.0.0")"));
    game.Tap("InformUI/background/closeBtn");
    game.Step(1);
    EXPECT_EQ(game.opened.size(), 2);
    EXPECT_FALSE(GameControl::IsGameControlPassed());
}

TEST(GameControl, NoUpdateIsOfferedWhileReconnecting)
{
    ControlledGame game;
    UIMgr::ShowUI(UIDef::AutoReconnectUI);
    game.Ask(Reply(R"("limit_num":"1.0.0","review_num":"9.0.0","latest_version":"1.2.4")"));
    EXPECT_FALSE(game.Visible("UpdateVersionUI"));
    EXPECT_EQ(GameServers::Get().GameServerHost, "127.0.0.9");
}

TEST(GameControl, NothingIsRequestedBeforeThePlayerAgrees)
{
    ControlledGame game;
    PlayerProfile::SaveUserAgreement(false);
    std::string reply = Reply(R"("limit_num":"1.0.0","review_num":"9.0.0")");
    EXPECT_EQ(game.Ask(reply), UIDef::UserAgreementUI);
    game.Tap("UserAgreementUI/toPrivacyAgreementButton");
    EXPECT_EQ(game.Text("UserAgreementUI/detailTitleText"),
              game.Text("UserAgreementUI/viewPrivacyAgreementButtonText"));
    game.Picture("Agreement");
    game.driver->Press(Key::Escape);  // leads back to the question
    game.Step(0.1);
    game.Tap("UserAgreementUI/toUserAgreementButton");
    EXPECT_EQ(game.Text("UserAgreementUI/detailTitleText"), game.Text("UserAgreementUI/viewUserAgreementButtonText"));

    game.Tap("UserAgreementUI/detailRefuseButton");
    EXPECT_TRUE(Device::IsQuitting());
    EXPECT_FALSE(PlayerProfile::LoadUserAgreement());
    EXPECT_FALSE(GameControl::IsGameControlPassed());

    game.Tap("UserAgreementUI/detailAgreeButton");
    game.Step(1);
    EXPECT_TRUE(GameControl::IsGameControlPassed());
    EXPECT_EQ(game.Ask(reply), UIDef::LoginUI);
}

TEST(GameServers, AreReadFromTheWebServersAnswer)
{
    TestGame game;
    GameConfig::Get().DebugEnabled = false;
    struct Case {
        const char* json;
        std::string_view game, web, asset;
    };
    const Case cases[] = {
        {R"({"addr":["a:1"],"web_addr":"https://w"})", "a:1", "https://w", "before"},
        {R"({"addr":["a:1"],"res_addr":["https://r"]})", "a:1", "https://a", "https://r"},
        {R"({"addr":["a:1"],"res_addr":["http://r:8080/"]})", "a:1", "https://a", "http://r:8080/"},
        {R"({"addr":["a:1"],"new_resource":[{"version":"1.2.3","resource":"https://n"}]})", "a:1", "https://a",
         "https://n"},
        {R"({"addr":["a:1"],"new_resource":[{"version":"1.2.4","resource":"http://n"}]})", "a:1", "https://a", ""},
        {R"({"new_addr":[{"country":["FR","DE"],"addr_list":["b:2"]},{"country":["DE"],"addr_list":["c:3"]}]})", "b:2",
         "https://b", "before"},
        {R"({"new_addr":[{"country":["FR"],"addr_list":["b:2"]},{"country":["US"],"addr_list":["c:3"]}]})", "c:3",
         "https://c", "before"},
        // These answers name no usable game server. They are refused, and the asset server stays as it was.
        {R"({"new_addr":[{"country":["FR"],"addr_list":["b:2"]}]})", "", "", "before"},
        {R"({"addr":[]})", "", "", "before"},
        {R"({"addr":["a"]})", "", "", "before"},
        {R"({"addr":["a:1"],"token_addr":"t:x"})", "", "", "before"},
        {"null", "", "", "before"},
    };
    Device::Get().country = "DE";
    for (const Case& one : cases) {
        GameServers servers;
        servers.AssetServer = "before";
        try {
            servers.ParseServerInfo(Json::Parse(one.json), "1.2.3");
            EXPECT_EQ(Format("{0}:{1}", servers.GameServerHost, servers.GameServerPort), one.game) << one.json;
        } catch (const JsonError&) {
            EXPECT_EQ(one.game, "") << one.json;
        }
        EXPECT_EQ(servers.WebServer, one.web) << one.json;
        EXPECT_EQ(servers.AssetServer, one.asset) << one.json;
    }
}
