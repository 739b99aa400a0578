#include <gtest/gtest.h>

#include <network.pb.h>

#include "engine/assets/Database.h"
#include "engine/assets/Json.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "game/account/LoginUIModel.h"
#include "game/analytics/ReportedEvents.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/MapMgr.h"
#include "game/native/DesktopNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/boot/Program.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

std::string AnotherAccount() { return R"({"id":"secret-id", "url":"https://faces.example/7", "name":"阿雅"})"; }

GameProto::Login_response Refusal(GameProto::Login_status status, GameProto::Banned_code why = {})
{
    GameProto::Login_response refusal;
    refusal.set_status(status);
    refusal.set_error_code(why);
    return refusal;
}

void CloseTheError(Program& program)
{
    program.Until([&] {
        program.ReadTheNews();
        return program.driver->Visible("InformUI");
    });
    program.driver->Step(0.5);
    program.driver->Tap("InformUI/background/closeBtn");
}

void LinkAccount(engine::Driver& player)
{
    UIMgr::ShowUI(UIDef::SettingUI);
    player.Step(0.5);
    player.Tap("SettingUI/bindButton");
    player.Tap("SettingUI/ThirdpartyBtn/button");
    player.Step(0.5);
}

void SignOut(engine::Driver& player)
{
    UIMgr::ShowUI(UIDef::SettingUI);
    player.Step(0.5);
    player.Tap("SettingUI/signOutButton");
    player.Step(0.5);
}

std::string GuestButton(const engine::Driver& player)
{
    return player.Find("LoginUI/guestButtonText")->Get<Label>()->Text();
}

// Leaves the player in a chapter, with gems that the server has not heard of.
void LeaveInAChapter(Program& program)
{
    program.driver->Step(1);
    UIMgr::HideUI(UIDef::MainUI);
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
    program.driver->Step(1);
    ChapterModel::ChapterSceneInChapterScene(1);
    program.driver->Step(8);
    ChapterModel::AddChapterScore(777);
    program.losesAnswers = true;
    program.listener->HangUp();
    PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_DIAMOND, 0, 5000);
    program.driver->Step(0.1);
    program.losesAnswers = false;
}

// Replaces the server by another one, which knows nobody yet; the second time, by the first one.
void ChangeServer(Program& program)
{
    program.KillServer();
    const std::string present = program.disk.Path("server.db"), other = program.disk.Path("other.db");
    Files::Move(present, present + ".left");
    if (Files::Exists(other)) Files::Move(other, present);
    Files::Move(present + ".left", other);
    program.StartServer();
}

// Answers all questions on the way to the island or to the chapter in which the player has left.
void Arrive(Program& program)
{
    program.Until([&] {
        program.ReadTheNews();
        for (const char* button : {"InformUI/closeBtn", "ReConnectUI/closeBtn", "LoginUI/guestBtn", "LoginUI/startBtn"})
            if (program.driver->Visible(button)) program.driver->Tap(button);
        return (OnIsland() || InChapter()) && NetMgr::IsOnline() && !MapMgr::IsMapInitialzeLoading();
    });
    program.driver->Step(1);
}

// The players whose login was reported to the device's system.
std::vector<int32_t> WhoEnteredTheGame()
{
    std::vector<int32_t> users;
    for (const ReportedEvent& event : ReportedEvents::Latest()) {
        if (event.name == "enterGame") users.push_back(text::ToInt(event.values[0].second).value());
    }
    return users;
}

}  // namespace

TEST(Login, ANewGuestWhoGoesBackKeepsTheSameAccount)
{
    Program program;
    program.UntilTheLoginIsOffered();
    program.driver->Tap("LoginUI/guestBtn");
    program.driver->Step(0.5);
    ASSERT_TRUE(program.driver->Visible("LoginUI/startBtn"));
    std::string account = LoginUIModel::UserAccount().account;

    program.driver->Tap("LoginUI/guestEnterGamePanel/backBtn");
    program.driver->Step(0.5);
    EXPECT_EQ(GuestButton(*program.driver), "游客登录");
    program.driver->Tap("LoginUI/guestBtn");
    program.driver->Step(0.5);
    ASSERT_TRUE(program.driver->Visible("LoginUI/startBtn")) << "the guest can no longer choose a name";
    program.UntilTheIslandStands();
    EXPECT_EQ(LoginUIModel::UserAccount().account, account);
}

TEST(Login, ANewGuestCanTypeHisNameOverTheProposedOne)
{
    Program program;
    program.UntilTheLoginIsOffered();
    program.driver->Tap("LoginUI/guestBtn");
    program.driver->Step(0.5);
    program.driver->Tap("LoginUI/randomNameBtn");
    program.driver->Tap("LoginUI/inputName");
    program.driver->Type("Ann");
    program.driver->Press(engine::Key::Enter);
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserName(), "Ann");
}

TEST(Login, ANewGuestWhoseConnectionBreaksPlaysUnderTheProposedName)
{
    Program program;
    program.UntilTheLoginIsOffered();
    program.driver->Tap("LoginUI/guestBtn");
    program.driver->Step(0.5);
    ASSERT_TRUE(program.driver->Visible("LoginUI/startBtn"));
    std::string proposed = PlayerData::UserName();
    program.listener->HangUp();
    program.driver->Step(5.5);
    program.driver->Tap("ReConnectUI/closeBtn");
    program.Until([] { return !LoginUIModel::IsFirstLogin(); });
    EXPECT_EQ(PlayerData::UserName(), proposed);
}

TEST(Login, ANewGuestWhoseFirstNameWasNeverReportedGetsOneAtTheNextStart)
{
    Program program;
    program.UntilTheLoginIsOffered();
    program.driver->Tap("LoginUI/guestBtn");
    for (int frame = 0; frame < 100 && !LoginUIModel::UserAccount().userID; frame++) program.driver->Step(0.03);
    ASSERT_NE(LoginUIModel::UserAccount().userID, 0);
    ASSERT_EQ(PlayerData::UserName(), "");
    program.Start();
    program.UntilTheIslandStands();
    EXPECT_NE(PlayerData::UserName(), "");
}

TEST(Login, ANewGuestsAccountIsKeptWhileAnotherPlayerSignsIn)
{
    Program program;
    program.UntilTheLoginIsOffered();
    auto& player = *program.driver;
    player.Tap("LoginUI/guestBtn");
    player.Step(0.5);
    std::string guest = LoginUIModel::UserAccount().account;
    player.Tap("LoginUI/guestEnterGamePanel/backBtn");
    DesktopNative::Get().signsIn = AnotherAccount();
    player.Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_NE(LoginUIModel::UserAccount().account, guest);
    SignOut(player);
    program.UntilTheIslandStands();
    EXPECT_EQ(LoginUIModel::UserAccount().account, guest);
}

TEST(Login, AGuestCanLogInAfterTheServerWasDown)
{
    Program program;
    program.UntilTheLoginIsOffered();
    program.driver->Tap("LoginUI/guestBtn");
    program.driver->Step(0.5);
    program.driver->Tap("LoginUI/guestEnterGamePanel/backBtn");
    program.KillServer();
    program.driver->Tap("LoginUI/guestBtn");
    program.driver->Step(1);
    ASSERT_TRUE(program.driver->Visible("ReConnectUI"));
    program.StartServer();
    program.driver->Step(5);
    program.driver->Tap("ReConnectUI/closeBtn");
    program.UntilTheIslandStands();
}

TEST(Login, EachKindIsReportedToTheDevicesSystem)
{
    using namespace GameProto;
    using enum ActionAfterConnected;
    TestGame game;
    struct Case {
        ActionAfterConnected purpose;
        Login_status status;
        const char* reports;
    } cases[] = {
        {RegistGuestAccount, LOGIN_STATUS_REGISTER_SUCCESS, "eventRegister eventSetUserId eventLogin "},
        {GuestAccountLogin, LOGIN_STATUS_LOGIN_SUCCESS, "eventLogin "},
        {ThirdpartyAccountLogin, LOGIN_STATUS_REGISTER_SUCCESS, "eventRegister eventSetUserId "},
        {ThirdpartyAccountLogin, LOGIN_STATUS_LOGIN_SUCCESS, "eventSetUserId eventLogin "},
        {RegistGuestAccount, LOGIN_STATUS_FAILED, "eventRegister "},
    };
    for (const auto& [purpose, status, reports] : cases) {
        Login_response reply;
        reply.set_status(status);
        reply.set_user_id(uint32_t(PlayerData::UserID()));
        reply.set_is_same_equipment(true);
        game.server.Reply(reply);
        LoginUIModel::SetActionAfterConnectedType(purpose);
        size_t before = ReportedEvents::Latest().size();
        LoginUIModel::GuestAccountLogin();
        game.Step(0.1);
        std::string all;
        for (size_t i = before; i < ReportedEvents::Latest().size(); i++) {
            const ReportedEvent& event = ReportedEvents::Latest()[i];
            if (event.to == ReportTo::Platform && event.name.starts_with("event")) all += event.name + " ";
        }
        EXPECT_EQ(all, reports) << int(purpose);
    }
}

TEST(Login, AfterABanAnotherPlayerCanLogInOnTheDevice)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t first = PlayerData::UserID();
    GameProto::Login_response banned = Refusal(GameProto::LOGIN_STATUS_ERROR_STATUS, GameProto::STATUS_CODE_BANNED);

    // Banned in the middle of the game: the client does not log in again until the player has read the notice.
    program.server->Reply(banned);
    program.listener->HangUp();
    program.driver->Step(3);
    ASSERT_TRUE(program.driver->Visible("InformUI"));
    EXPECT_TRUE(program.driver->Visible("LoginUI"));
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Closed);
    program.driver->Tap("InformUI/background/closeBtn");
    program.UntilTheLoginIsOffered();
    DesktopNative::Get().signsIn = AnotherAccount();
    program.driver->Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_NE(PlayerData::UserID(), first);
}

TEST(Login, AGuestWhomTheServerDeniesOnceGetsHisIslandBack)
{
    for (bool isAwayForLong : {false, true}) {
        SCOPED_TRACE(isAwayForLong);
        Program program;
        program.UntilTheIslandStands();
        int32_t guest = PlayerData::UserID();
        program.server->Reply(Refusal(GameProto::LOGIN_STATUS_ACCOUNT_PASSWROD_ERR));
        program.isOffline = isAwayForLong;
        program.listener->HangUp();
        if (isAwayForLong) {
            program.driver->Step(25);
            program.isOffline = false;
            program.driver->Tap("ReConnectUI/closeBtn");
        }
        CloseTheError(program);
        program.UntilTheIslandStands();
        EXPECT_EQ(PlayerData::UserID(), guest);
    }
}

TEST(Login, AGuestGetsHisIslandBackAfterAStrangeServerHasNamedAnotherAccount)
{
    using namespace GameProto;
    Program program;
    program.UntilTheIslandStands();
    const int32_t guest = PlayerData::UserID();
    for (Platform_type type : {PLATFORM_TYPE_GUEST_ANDRIOD, PLATFORM_TYPE_FACEBOOK}) {
        Login_response strange;
        strange.set_status(LOGIN_STATUS_LOGIN_SUCCESS);
        strange.set_type(type);
        strange.set_user_id(4711);
        strange.set_account("stranger");
        program.server->Reply(strange);
        program.Start();
        program.Until([] { return LoginUIModel::UserAccount().userID == 4711; });
        program.Start();
        if (type == PLATFORM_TYPE_FACEBOOK) CloseTheError(program);
        program.UntilTheIslandStands();
        EXPECT_EQ(PlayerData::UserID(), guest) << "the guest's name and password are lost, " << type;
    }
}

TEST(Login, AGuestGetsHisIslandBackAfterABan)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    for (auto why : {GameProto::STATUS_CODE_DATA_LOCK, GameProto::STATUS_CODE_BANNED}) {
        SCOPED_TRACE(why);
        program.server->Reply(Refusal(GameProto::LOGIN_STATUS_ERROR_STATUS, why));
        program.Start();
        CloseTheError(program);
        program.UntilTheLoginIsOffered();
        program.UntilTheIslandStands();
        EXPECT_EQ(PlayerData::UserID(), guest);
        program.Start();
        program.UntilTheIslandStands();
        EXPECT_EQ(PlayerData::UserID(), guest);
    }
}

TEST(Login, ANewGuestReplacesNoEarlierGuest)
{
    Program program;
    program.UntilTheIslandStands();
    std::string account = LoginUIModel::UserAccount().account;
    int32_t guest = PlayerData::UserID();
    GameProto::Login_response unknown = Refusal(GameProto::LOGIN_STATUS_ACCOUNT_PASSWROD_ERR);
    program.server->Reply(unknown);
    program.Start();
    CloseTheError(program);
    program.UntilTheIslandStands();
    int32_t second = PlayerData::UserID();
    AccountData other = LoginUIModel::UserAccount();
    EXPECT_NE(second, guest);

    // Each player gets their own island back, as long as the server knows them.
    for (int32_t known : {guest, second, guest}) {
        if (known == second) program.server->Reply(unknown);
        program.Start();
        program.UntilTheIslandStands();
        EXPECT_EQ(PlayerData::UserID(), known);
    }

    DesktopNative::Get().signsIn = "";
    ZendraNativeCallGame::Call("NativeSwitchAccount");
    LoginUIModel::LogInWith(account, "a-wrong-password");
    CloseTheError(program);
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest);

    ZendraNativeCallGame::Call("NativeSwitchAccount");
    LoginUIModel::LogInWith(other.account, other.password);
    program.UntilTheIslandStands();
    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), second) << "the account that logged in last was not the one remembered";
    SignOut(*program.driver);
    EXPECT_EQ(GuestButton(*program.driver), "我的岛（游客）");
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest) << "the guest's island cannot be reached any more";
}

TEST(Login, ANewPlayerGetsNothingFromAnEarlierOneWithTheSameNumber)
{
    struct Case {
        bool isGuest, isRunning;  // whether the game goes on while the server is replaced
    };
    for (auto [isGuest, isRunning] : {Case{true, false}, {true, true}, {false, false}, {false, true}}) {
        SCOPED_TRACE(Format("{0} {1}", isGuest, isRunning));
        Program program;
        program.UntilTheLoginIsOffered();
        if (!isGuest) program.driver->Tap("LoginUI/ThirdpartyBtn/button");
        program.UntilTheIslandStands();
        const int32_t earlier = PlayerData::UserID(), gems = PlayerData::CurrentGem();
        LeaveInAChapter(program);
        ChangeServer(program);
        if (!isRunning) program.Start();
        Arrive(program);
        EXPECT_EQ(PlayerData::UserID(), earlier);
        EXPECT_TRUE(OnIsland());
        EXPECT_EQ(PlayerData::CurrentGem(), gems);
        EXPECT_EQ(ChapterModel::ChapterDBDataDict().Find(1)->get()->has_cache, 0);
    }
}

TEST(Login, AGuestWhoReturnsToHisServerBringsNothingFromAnother)
{
    Program program;
    program.UntilTheIslandStands();
    const std::string name = PlayerData::UserName();
    const int32_t gems = PlayerData::CurrentGem();
    ChangeServer(program);
    program.Start();
    Arrive(program);
    LeaveInAChapter(program);
    ChangeServer(program);
    program.Start();
    Arrive(program);
    EXPECT_EQ(PlayerData::UserName(), name);
    EXPECT_TRUE(OnIsland());
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
}

TEST(Login, LostAnswersCostAGuestNothing)
{
    using enum NetAPIDef::Id;
    Program program;
    auto arriveWithoutAnswerTo = [&](int32_t cmd) {
        bool isLost = false;
        program.server->Heard = [&](const MsgData& request) {
            if (request.cmd == cmd) isLost = program.losesAnswers = true;
        };
        program.Until([&] {
            program.AgreeWhenAsked();
            program.ReadTheNews();
            if (program.driver->Visible("LoginUI/guestBtn")) program.driver->Tap("LoginUI/guestBtn");
            return isLost;
        });
        program.server->Heard = {};
        program.losesAnswers = false;
        program.listener->HangUp();
        Arrive(program);
    };
    arriveWithoutAnswerTo(eCTS_LOGIN_GUEST_REGISTER);
    LeaveInAChapter(program);
    const int32_t gems = PlayerData::CurrentGem();
    for (int32_t cmd : {eCTS_LOGIN_LOGIN, eCTS_GAMESER_GET_SAVE_INDEX}) {
        program.Start();
        arriveWithoutAnswerTo(cmd);
        EXPECT_EQ(ChapterModel::ChapterScore(), 777) << cmd;
        EXPECT_EQ(PlayerData::CurrentGem(), gems) << cmd;
    }
}

TEST(Login, AGuestWhoCancelsASignInKeepsHisAccount)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    DesktopNative::Get().signsIn = "";
    ZendraNativeCallGame::Call("NativeSwitchAccount");
    program.driver->Step(0.5);
    EXPECT_EQ(PlayerData::UserID(), 0);
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest);
}

TEST(Login, AGuestGetsHisIslandBackAfterAnotherPlayerHasSignedIn)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    DesktopNative::Get().signsIn = AnotherAccount();
    ZendraNativeCallGame::Call("NativeSwitchAccount");
    program.UntilTheIslandStands();
    EXPECT_NE(PlayerData::UserID(), guest);
    program.driver->Step(1);
    DesktopNative::Get().signsIn = "";
    ZendraNativeCallGame::Call("NativeSwitchAccount");
    program.driver->Step(0.5);
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest);
}

TEST(Login, AGuestGetsHisIslandBackWithDamagedSettings)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    program.loop->Handle({InputEvent::Kind::Close});
    program.driver.reset();
    program.loop.reset();
    std::string path = program.disk.Path("persistent/settings.db");
    Files::Delete(path + "-wal");  // SQLite's log may be lost when the machine is switched off
    std::string whole = *Files::Read(path);
    for (size_t page = 0; page < whole.size(); page += 4096 * 3) {
        SCOPED_TRACE(page);
        std::string damaged = whole;
        damaged.replace(page, 4096, 4096, '\0');
        Files::Write(path, damaged);
        program.Start();
        program.UntilTheIslandStands();
        EXPECT_EQ(PlayerData::UserID(), guest);
    }
}

TEST(Login, TheDesktopsAccountIsSecretAndOutlivesTheSettings)
{
    Program program;
    auto signInWithout = [&](std::initializer_list<const char*> files) {
        program.loop->Handle({InputEvent::Kind::Close});
        program.driver.reset();
        program.loop.reset();
        for (const char* file : files) Files::Delete(program.disk.Path("persistent/") + file);
        program.Start();
        program.UntilTheLoginIsOffered();
        program.driver->Tap("LoginUI/ThirdpartyBtn/button");
        program.UntilTheIslandStands();
        return LoginUIModel::UserAccount().platformUID;
    };
    const std::string known = "desktop-" + Device::Get().id;  // to every user of this computer
    program.UntilTheIslandStands();
    const int32_t guest = PlayerData::UserID();
    LinkAccount(*program.driver);
    EXPECT_NE(LoginUIModel::UserAccount().platformUID, known);
    signInWithout({"settings.db"});
    EXPECT_EQ(PlayerData::UserID(), guest);

    EXPECT_NE(signInWithout({"settings.db", "guest", "desktop"}), known) << "a new player's";
    EXPECT_EQ(signInWithout({"settings.db", "desktop"}), known) << "that of a player of an earlier version";
}

TEST(Login, ANewGuestCannotBeginWhileHisAccountCannotBeStored)
{
    Program program;
    program.UntilTheLoginIsOffered();
    {
        Database other(Files::Persistent("settings.db"));
        other.Execute("BEGIN IMMEDIATE");
        Files::MakeFolder(Files::Persistent("guest"));  // a folder of this name prevents the second copy of the account
        program.driver->Tap("LoginUI/guestBtn");
        program.driver->Step(1);
        ASSERT_TRUE(program.driver->Visible("InformUI"));
        other.Execute("COMMIT");
    }
    program.driver->Tap("InformUI/background/closeBtn");
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest);
}

TEST(Login, TwoPlayersMayHaveTheSameName)
{
    Program program;
    program.UntilTheLoginIsOffered();
    for (const char* id : {"one", "two"}) {
        DesktopNative::Get().signsIn = engine::Format(R"({"id":"{0}", "url":"", "name":"阿雅"})", id);
        ZendraNativeCallGame::Call("NativeSwitchAccount");
        program.UntilTheIslandStands();
    }
    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserName(), "阿雅");
}

TEST(Login, AWrongPasswordLeadsBackToTheChoiceOfAccounts)
{
    Program program;
    program.UntilTheLoginIsOffered();
    LoginUIModel::LogInWith("player1", "a-wrong-password");
    program.driver->Step(0.5);
    program.driver->Tap("InformUI/background/closeBtn");
    program.UntilTheLoginIsOffered();
    program.UntilTheIslandStands();
    EXPECT_NE(PlayerData::UserID(), 0);
    EXPECT_FALSE(TestLog::Contains("a-wrong-password"));
}

TEST(Login, AnOutsideAccountBringsItsNameAndIsUsedAgainAtTheNextStart)
{
    Program program;
    program.UntilTheLoginIsOffered();
    DesktopNative::Get().signsIn = "";
    program.driver->Tap("LoginUI/ThirdpartyBtn/button");
    program.driver->Step(0.5);
    DesktopNative::Get().signsIn = AnotherAccount();
    program.driver->Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserName(), "阿雅");
    int32_t user = PlayerData::UserID();

    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);

    program.Start();
    DesktopNative::Get().canAutoLogin = false;
    program.UntilTheLoginIsOffered();
    DesktopNative::Get().signsIn = AnotherAccount();
    program.driver->Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);

    // Another player logs in as a guest. The next start logs in the guest, not the first player.
    program.Start();
    DesktopNative::Get().canAutoLogin = false;
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    EXPECT_NE(guest, user);
    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest);
    for (const char* secret : {"secret-id", "19900101"}) EXPECT_FALSE(TestLog::Contains(secret)) << secret;
}

TEST(Login, AnOutsideAccountWithoutANamedPlayerCanStillBeLinked)
{
    Program program;
    program.UntilTheLoginIsOffered();
    auto& player = *program.driver;
    DesktopNative::Get().signsIn = AnotherAccount();
    player.Tap("LoginUI/ThirdpartyBtn/button");
    player.Step(1);
    player.Tap("LoginUI/guestEnterGamePanel/backBtn");
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    LinkAccount(player);
    ASSERT_FALSE(player.Visible("SettingUI/bindButton"));
    SignOut(player);
    player.Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest);
}

TEST(Login, AGuestKeepsHisNameWhenHeLinksAnAccount)
{
    Program program;
    program.UntilTheIslandStands();
    PlayerModel::ModifyName("阿月", 0);
    program.Start();
    program.UntilTheIslandStands();
    auto& player = *program.driver;
    LinkAccount(player);
    EXPECT_EQ(PlayerData::UserName(), "阿月");
    SignOut(player);
    player.Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserName(), "阿月");
}

TEST(Login, AGuestGetsHisIslandBackAfterAnotherPlayerHasSignedOut)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t guest = PlayerData::UserID();
    auto& player = *program.driver;
    SignOut(player);
    DesktopNative::Get().signsIn = AnotherAccount();
    player.Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_NE(PlayerData::UserID(), guest);
    SignOut(player);
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), guest);
}

TEST(Login, AfterSigningOutAnotherPlayerGetsAnIslandOfHisOwn)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t first = PlayerData::UserID();
    auto& player = *program.driver;
    LinkAccount(player);
    SignOut(player);
    EXPECT_TRUE(player.Visible("LoginUI/firstloginPanel"));
    constexpr int32_t area = 502;
    MapMgr::UnlockHighEndArea(area);  // the first player's purchase, reported only after signing out

    program.UntilTheIslandStands();
    program.driver->Step(10);
    EXPECT_NE(PlayerData::UserID(), first);
    EXPECT_TRUE(MapMgr::IsUnlockHighEndArea(area))
        << "the first player's purchase opened land on the next player's island";
    EXPECT_EQ(WhoEnteredTheGame(), std::vector({first, PlayerData::UserID()}));

    ZendraNativeCallGame::Call("NativeSwitchAccount");
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), first);
}
