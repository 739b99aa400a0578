#include <game_data.pb.h>

#include "engine/desktop/Device.h"
#include "engine/Names.h"
#include "engine/net/Http.h"
#include "engine/scene/Area.h"
#include "game/account/LoginUIModel.h"
#include "game/analytics/ReportedEvents.h"
#include "game/boot/GameControl.h"
#include "game/boot/ResUpdateMgr.h"
#include "game/native/DesktopNative.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "tests/TestGame.h"

using namespace engine;
using namespace GameProto;

namespace {

// The title screen before the login, when no account is known.
struct GameWithoutAccount : TestGame {
    GameWithoutAccount(Platform_type channel, ChannelLogin login, std::string_view system = "Linux",
                       bool isReview = false)
    {
        DesktopNative::Get().channelID = channel;
        DesktopNative::Get().channelLoginType = login;
        Device::Get().system = system;
        if (isReview) BeReviewed();
        Show("LoginUI");
        LoginUIModel::UserAccount() = {};
        LoginUIModel::Event_FirstLogin().Raise();
        Step(0.1);
    }
    void BeReviewed()
    {
        PlayerProfile::SaveUserAgreement(true);
        Device::Get().gameVersion = "2.0.0";
        Http::UseScript([](const HttpRequest&) {
            return HttpAnswer{200, R"({"control_status":false,"limit_num":"1.0.0","review_num":"2.0.0"})"};
        });
        GameControl::RequestGameControl();
        Step(0.1);
    }
    // The words on the buttons, from the left.
    std::string Offers()
    {
        std::map<float, std::string> all;
        const Node* row = driver->Find("LoginUI/firstloginPanel/signInButtons");
        for (Node* one : row->Children()) {
            if (one->IsActiveInTree()) all[one->area->Anchored().x] = one->GetWithin<Label>()->Text();
        }
        std::string words;
        for (auto& [place, word] : all) words += word + " ";
        return words;
    }
};

}  // namespace

TEST(LoginPanels, OfferWhatTheDeviceCanSignInWith)
{
    using enum ChannelLogin;
    struct Case {
        Platform_type channel;
        ChannelLogin login;
        const char* system;
        bool isReview;
        const char* offers;
    } cases[] = {
        {PLATFORM_TYPE_WECHAT, GuestsToo, "Linux", false, "游客登录 微信登录 "},
        {PLATFORM_TYPE_WECHAT, ThroughGame, "Linux", false, "微信登录 "},
        {PLATFORM_TYPE_WECHAT, ThroughGame, "iOS 17", false, "Apple登录 微信登录 "},
        {PLATFORM_TYPE_MYAPP, ByItself, "Android", false, "微信登录 QQ登录 "},
        {PLATFORM_TYPE_MYAPP, ThroughGame, "Android", true, "游客登录 微信登录 QQ登录 "},
    };
    for (const Case& one : cases) {
        GameWithoutAccount game(one.channel, one.login, one.system, one.isReview);
        EXPECT_EQ(game.Offers(), one.offers);
        EXPECT_EQ(game.Visible("LoginUI/accountLoginBtn"), one.isReview);
        game.Picture(Format("Login_{0}_{1}", int(&one - cases), one.system));
    }
}

TEST(LoginPanels, InviteToTryAgainAfterAFailedSignIn)
{
    GameWithoutAccount game(PLATFORM_TYPE_WECHAT, ChannelLogin::ThroughGame);
    DesktopNative::Get().channelLoginType = ChannelLogin::ByItself;
    DesktopNative::Get().signsIn = "";
    LoginUIModel::Event_FirstLogin().Raise();
    auto tries = [] {
        return std::ranges::count(ReportedEvents::Latest(), "THIRDPARTY_REGISTRATION", &ReportedEvent::name);
    };
    const auto before = tries();
    for (int more = 1; more <= 2; more++) {
        game.Step(0.5);
        ASSERT_TRUE(game.Visible("LoginUI/thirdpartyLoginPanel"));
        game.Tap("LoginUI/thirdpartyLoginPanel/thirdpartyLoginButton");
        EXPECT_EQ(tries() - before, more);
    }
}

TEST(LoginPanels, TakeOnlyANameAndAPasswordWithoutBlanks)
{
    GameWithoutAccount game(PLATFORM_TYPE_WECHAT, ChannelLogin::GuestsToo, "Linux", true);
    game.Tap("LoginUI/accountLoginBtn");
    game.Picture("AccountInput");
    auto enter = [&](std::string_view account, std::string_view password) {
        game.Tap("LoginUI/accountField");
        game.driver->Type(account);
        game.Tap("LoginUI/passwordField");
        game.driver->Type(password);
        game.Tap("LoginUI/loginBtn");
        return LoginUIModel::UserAccount().account;
    };
    EXPECT_EQ(enter("isla", ""), "");
    EXPECT_EQ(enter("", "open sesame"), "");
    game.Tap("LoginUI/inputAccountPanel/backBtn");
    game.Tap("LoginUI/accountLoginBtn");
    EXPECT_EQ(game.Text("LoginUI/accountField"), L10NMgr::GetText(20400001));  // the hint of the empty field
    EXPECT_EQ(enter("isla", "sesame"), "isla");
}

TEST(LoginPanels, ShowReviewersTheirNewAccount)
{
    GameWithoutAccount game(PLATFORM_TYPE_WECHAT, ChannelLogin::GuestsToo, "Linux", true);
    LoginUIModel::UserAccount().account = "player7";
    LoginUIModel::UserAccount().password = "k3xh2";
    LoginUIModel::UserAccount().UserName = "好奇的小鹿";
    LoginUIModel::Event_RegisterSucceed().Raise();
    EXPECT_EQ(game.Text("LoginUI/accountValue"), "player7");
    game.Picture("NameForReviewers");
}

TEST(LoginPanels, GuestsLinkAnAccountInTheSettings)
{
    TestGame game;
    game.Show("SettingUI");
    game.Tap("SettingUI/bindButton");
    game.Picture("BindTip");
    game.Tap("SettingUI/ThirdpartyBtn/button");
    game.Step(0.5);
    EXPECT_FALSE(game.Visible("SettingUI/bindTipPanel"));
    EXPECT_FALSE(game.Visible("SettingUI/bindButton"));
}

TEST(LoginPanels, ShowTheFileThatIsBeingDownloaded)
{
    TestGame game;
    game.Show("LoginUI");
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::DownloadingHotPatch);
    game.Step(1.5);
    ResUpdateMgr::Event_Downloading().Raise(1, 4, "letters.zip", 5);
    EXPECT_TRUE(game.Text("LoginUI/loadingText").ends_with("1/4\nletters.zip:05%"));
    game.Picture("Downloading");
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::Logining);
    ResUpdateMgr::Event_Downloading().Raise(2, 4, "letters.zip", 5);
    EXPECT_EQ(game.Text("LoginUI/loadingText"), L10NMgr::GetText(20000008));
}
