#include <gtest/gtest.h>
#include <network.pb.h>

#include <filesystem>

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/desktop/Device.h"
#include "engine/net/Http.h"
#include "engine/scene/Scene.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/account/LoginUIModel.h"
#include "game/account/MinorNotes.h"
#include "game/analytics/ReportedEvents.h"
#include "game/boot/AssetFolder.h"
#include "game/boot/GameMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/ResMgr.h"
#include "game/core/ThreadUtil.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/settings/SettingModel.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/native/DesktopNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/net/SentMessages.h"
#include "game/proto/Codec.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/MapRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/boot/Program.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

// The steps of the start that the analytics service was told, in their order.
std::string StepsReported()
{
    std::string steps;
    for (const ReportedEvent& event : ReportedEvents::Latest()) {
        bool isOther = event.to != ReportTo::Analytics || event.name == "MODIFY_NAME" || event.name == "LOGIN_PANEL";
        if (!isOther) steps += event.name + " ";
    }
    return steps;
}

}  // namespace

TEST(Start, ANewPlayerBecomesAGuestAndIsKnownTheNextTime)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t user = PlayerData::UserID();
    std::string name = PlayerData::UserName();
    EXPECT_NE(user, 0);
    EXPECT_NE(name, "");

    EXPECT_EQ(StepsReported(),
              "FRIST_LOAD_INTERFACE FIRST_END_LOAD_INTERFACE THIRDPARTY_REGISTRATION GUEST_REGISTRATION LOADING_PANEL "
              "FRIST_REGISTRATIOB_INTERFACE Register_Success_And_Click_Enter_Game_Button FRIST_TUTORIAL_OVER "
              "FRIST_LOAD_BASE_CAMP "
              "Register_Success_And_Start_Loading_BaseCamp FIRST_END_BASECAMP_LOAD_INTERFACE "
              "Register_Success_And_Loading_BaseCamp_Completed ");

    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);
    EXPECT_EQ(PlayerData::UserName(), name);
    EXPECT_EQ(StepsReported(), "");
}

TEST(Start, KeptReportsAreDroppedWhenTheAccountWasUsedOnAnotherDevice)
{
    Program program;
    program.UntilTheIslandStands();
    const int32_t gold = PlayerData::CurrentGold();
    GameProto::Update_material_event found;
    found.add_list()->set_data_type(GameProto::MATERIAL_MONEY);
    found.mutable_list(0)->set_count(7);
    SentMessages(Files::Persistent(Format("Cache/{0}", PlayerData::UserID())))
        .Save({NetAPIDef::eCTS_GAMESER_UPDATE_MATERIAL, 10'000, Codec::Encode(found)});
    program.Start();
    Device::Get().id = "another";
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::CurrentGold(), gold);
}

TEST(Start, ADamagedReportDoesNotStopTheLogin)
{
    Program program;
    program.UntilTheIslandStands();
    constexpr int32_t unknown = 0;
    SentMessages(Files::Persistent(Format("Cache/{0}", PlayerData::UserID()))).Save({unknown, 10'000, {}});
    program.Start();
    program.UntilTheIslandStands();
}

TEST(Start, QuittingKeepsTheLandHealedSoFar)
{
    Program program;
    program.UntilTheIslandStands();
    auto healed = [] {
        int32_t points = 0;
        for (const MapGrid* cell : MapMgr::MapGrids()) points += cell->CurPurificationValue();
        return points;
    };
    auto send = [] { MapMgr::CreatPurificationPowerLogic({10, 10}, MapMgr::GetWorldPosByPoint({10, 10}), 70101, 1); };
    send();
    while (healed() == 0) {
        program.driver->Step(0.3);
        send();
    }
    int32_t landed = healed();
    ASSERT_TRUE(MapMgr::IsPurifying());
    Device::Quit();
    program.driver->Step(0.1);
    program.Start();
    program.UntilTheIslandStands();
    EXPECT_GE(healed(), landed);
}

TEST(Start, AGuestWhoHasLinkedAnAccountComesBackWithItAfterSigningOut)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t user = PlayerData::UserID();
    int linked = 0;
    LoginUIModel::Event_BindThirdpartySucceed().Add([&](GameProto::Platform_type) { linked++; });
    auto platform = ZendraGameCallNative::GetChannelID();
    PlayerModel::ModifyName("Maggie", 1);
    ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::Bind, platform);
    program.driver->Step(0.2);
    EXPECT_EQ(linked, 1);
    EXPECT_EQ(PlayerData::UserName(), "Maggie")
        << "linking an outside account without a name changed the player's name";
    EXPECT_EQ(LoginUIModel::UserAccount().type, platform);
    EXPECT_TRUE(LoginUIModel::EqualRegisterVersion()) << "the link lost the version of the account";

    PlayerProfile::ClearAccountData();  // now the player can only return with the outside account
    DesktopNative::Get().signsIn = "";
    ZendraNativeCallGame::Call("NativeSwitchAccount");
    program.driver->Step(0.5);
    DesktopNative::Get().signsIn = {};
    Device::Get().id = "a new computer";
    program.driver->Tap("LoginUI/ThirdpartyBtn/button");
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);

    SettingModel::SetOn(SettingLeftItemType::DailyBox, false);
    ZendraNativeCallGame::Call("NativeSwitchAccount");  // this time the platform signs the player in at once
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);
    EXPECT_FALSE(SettingModel::IsOn(SettingLeftItemType::DailyBox));

    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);
}

TEST(Start, TheGameReconnectsByItself)
{
    Program program;
    program.UntilTheIslandStands();
    size_t things = MapMgr::EntityMapObjectDic().Size();
    program.isOffline = true;
    program.listener->HangUp();
    program.driver->Step(4);
    EXPECT_TRUE(GameMgr::IsAutoReconnecting());
    program.isOffline = false;
    program.driver->Tap("InformUI/closeBtn");
    program.driver->Step(3);
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);
    EXPECT_FALSE(GameMgr::IsAutoReconnecting());
    EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
    EXPECT_EQ(MapMgr::EntityMapObjectDic().Size(), things);
}

TEST(Start, TheGameReconnectsWhenTheServerDiesInTheMiddleOfADrag)
{
    constexpr double patience = 14;  // after 15 seconds the game stops reconnecting by itself and asks the player
    struct Case {
        double heldFor, deadFor;
    };
    for (auto [heldFor, deadFor] : {Case{0, 3}, Case{0.5, 3}, Case{3.5, 3}, Case{10, 3}, Case{2, 9}}) {
        SCOPED_TRACE(Format("held for {0} s, dead for {1} s", heldFor, deadFor));
        Program program;
        program.UntilTheIslandStands();
        program.driver->Step(1);
        program.driver->Hold(OnScreen({8, 2}), OnScreen({7, 2}), 0.3);  // drags an egg to two others
        if (!heldFor) program.driver->Release();
        program.KillServer();

        auto revive = [&] {
            program.StartServer();
            program.driver->Find("InformUI/closeBtn")->Get<Button>()->click.Raise();  // the finger may still be down
        };
        std::map<double, std::function<void()>> events = {{deadFor, revive}};
        if (heldFor) events[heldFor] = [&] { program.driver->Release(); };
        double now = 0;
        for (auto& [time, happens] : events) {
            program.driver->Step(time - std::exchange(now, time));
            happens();
        }
        program.driver->Step(patience - now);
        EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);
        EXPECT_FALSE(GameMgr::IsAutoReconnecting());
        EXPECT_EQ(UIMgr::CurrentUI()->ObjectName(), UIDef::MainUI);
        EXPECT_EQ(DifferenceAtTheServer(*program.server), "");
        const bool hasMerged = ThingsOnTheIsland().contains("55002 roams");
        EXPECT_EQ(hasMerged, !heldFor) << "the egg has to return when the notice covers the island";
    }
}

TEST(Start, TheFirstStartCopiesTheArchivesAndLaterOnesRepairThem)
{
    auto isWhole = [] {
        auto list = AssetFolder::List();
        return list && list->files.size() == 5 && std::ranges::all_of(list->files, [](const UpdateFileInfo& file) {
                   return file.IsWhole(AssetFolder::PathOf(file.filePath));
               });
    };
    Program program;
    EXPECT_TRUE(program.IsAtTheTitleAfter(1));
    EXPECT_TRUE(isWhole());
    EXPECT_NE(ResMgr::LoadAssetBundleOnly<TextAsset>("ShopDataTable"), nullptr);

    auto copies = [] {
        return std::ranges::count_if(TestLog::Lines(),
                                     [](auto& line) { return line.text.find("复制成功") != line.text.npos; });
    };
    EXPECT_EQ(copies(), 5);
    program.Start();
    EXPECT_TRUE(program.IsAtTheTitleAfter(0.7));
    EXPECT_EQ(copies(), 5);

    const std::pair<const char*, const char*> damages[] = {{"tables.zip", "torn"},
                                                           {"textdataset.zip", ""},
                                                           {"assetBundleIni.txt", "ShopDataTable|a|b"},
                                                           {"manifest.json", "{"}};
    for (auto [name, bytes] : damages) {
        const auto before = copies();
        Files::Write(AssetFolder::PathOf(name), bytes);
        program.Start();
        EXPECT_TRUE(program.IsAtTheTitleAfter(1)) << name;
        EXPECT_TRUE(isWhole()) << name;
        EXPECT_EQ(copies() - before, name == damages[0].first ? 5 : 1) << name;
    }

    // Archives of an older program, and an update that was made for it.
    VersionInfo old{"older", {{"sprites.zip", "0f", 4}}};
    Files::Write(AssetFolder::PathOf("sprites.zip"), "old");
    for (const std::string& list : {old.ToText(), std::string("older\r\nsprites.zip")}) {
        Files::Write(AssetFolder::PathOf("versionInfo.txt"), list);
        program.Start();
        EXPECT_TRUE(program.IsAtTheTitleAfter(1)) << list;
        EXPECT_TRUE(isWhole()) << list;
        EXPECT_FALSE(Files::Exists(AssetFolder::PathOf("sprites.zip")));
    }
}

TEST(Start, ADamagedArchiveOfTheProgramIsReportedAndCopiedAtTheNextStart)
{
    Program program;
    ScratchFolder package;
    for (const std::string& name : Files::List(program.packaged, "*", true)) {
        Files::MakeFolderOf(package.Path(name));
        std::filesystem::create_symlink(program.packaged + "/" + name, package.Path(name));
    }
    std::string tables = Files::Read(package.Path("tables.zip")).value();
    Files::Write(package.Path("tables.zip"), tables.substr(0, tables.size() / 2));
    program.packaged = package.Path();
    Files::Delete(Files::Persistent("AssetBundle"));
    program.Start();
    EXPECT_FALSE(program.IsAtTheTitleAfter(1));
    EXPECT_TRUE(program.driver->Text("InformUI/describe").ends_with("tables.zip"));

    Files::Write(package.Path("tables.zip"), tables);
    program.driver->Tap("InformUI/closeBtn");
    EXPECT_TRUE(Device::IsQuitting());
    program.Start();
    EXPECT_TRUE(program.IsAtTheTitleAfter(1));
    program.UntilTheIslandStands();
}

TEST(Start, AnUpdateWithUnreadableTablesChangesNothing)
{
    Program program;
    Archive::Create(program.disk.Path("updates/tables.zip"), {{"ShopDataTable.json", "[{\"id\": 1,"}});
    for (int tenth = 0; tenth < 30 && !program.driver->Visible("ConfirmUI"); tenth++) {
        program.driver->Step(0.1);
        program.AgreeWhenAsked();
        program.ReadTheNews();
    }
    program.driver->Tap("ConfirmUI/background/yesButton");
    program.UntilTheIslandStands();
    EXPECT_FALSE(ThingsOnTheIsland().empty());
    EXPECT_FALSE(TableDataMgr::GetAllShopDatas().empty());
}

TEST(Start, AnUpdateIsInstalledOnlyWhenAllItsFilesHaveArrived)
{
    Program program;
    auto news = [] {
        auto text = ResMgr::LoadAssetBundleOnly<TextAsset>("News");
        return text ? text->text : "none";
    };
    Files::Write(program.disk.Path("updates/manifest.json"), "{}");
    Files::Write(program.disk.Path("updates/assetBundleIni.txt"), "News|news|letters");
    Files::Write(program.disk.Path("updates/versionInfo.txt"), "1");  // came with the archives
    Archive::Create(program.disk.Path("updates/letters.zip"), {{"news.txt", "A new isle!"}});

    program.damaged = "letters.zip";
    program.driver->Step(1);
    program.driver->Tap("UserAgreementUI/briefAgreeButton");
    program.driver->Step(0.5);
    EXPECT_EQ(program.fetched, "control?packId=dragon.isle announcement?packId=dragon.isle ");
    program.ReadTheNews();
    program.driver->Step(0.5);
    program.driver->Tap("ConfirmUI/background/yesButton");
    program.driver->Step(0.5);
    EXPECT_FALSE(Files::Exists(AssetFolder::PathOf("letters.zip")));
    EXPECT_EQ(news(), "none");  // the new index, which names this text, was not installed either
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Closed);

    program.damaged = program.fetched = "";
    program.driver->Tap("InformUI/background/closeBtn");
    program.driver->Step(0.5);
    program.driver->Tap("ConfirmUI/background/yesButton");
    program.driver->Step(0.1);
    EXPECT_EQ(program.fetched, "versionInfo.txt letters.zip ");
    EXPECT_EQ(news(), "A new isle!");
    program.UntilTheIslandStands();

    // An archive that was damaged on this device is fetched again. Only the first damage restores all archives.
    PlayerProfile::SaveGameLaunchCount(1);
    Files::Write(AssetFolder::PathOf("letters.zip"), "torn");
    program.fetched = "";
    program.Start();
    program.driver->Step(1);
    program.ReadTheNews();
    program.driver->Step(0.5);
    program.driver->Tap("ConfirmUI/background/yesButton");
    program.UntilTheIslandStands();
    EXPECT_TRUE(program.fetched.ends_with(" versionInfo.txt letters.zip ")) << program.fetched;
    EXPECT_EQ(news(), "A new isle!");

    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(news(), "A new isle!");
}

TEST(Start, AMalformedListOfUpdatesIsRefused)
{
    struct Case {
        const char* lines;
        int files;  // -1: the list is refused
    } cases[] = {
        {"", 0},
        {"1", 0},
        {"1\r\na.zip|0f|12\r\nb.zip|0e|0", 2},
        {"1\na.zip|0f|12\n\na.zip|0f|12", -1},
        {"1\na.zip|0f", -1},
        {"1\na.zip|0f|many", -1},
        {"1\na.zip|0f|-1", -1},
        {"1\n../a.zip|0f|12", -1},
        {"1\n/a.zip|0f|12", -1},
        {"1\n..|0f|12", -1},
    };
    for (auto& [lines, count] : cases) {
        auto list = VersionInfo::Parse(lines);
        EXPECT_EQ(list ? int(list->files.size()) : -1, count) << lines;
    }
}

TEST(Start, PlayersCanLogInOnceTheClosedGameOpens)
{
    Program program(R"({"control_status":true,"Cn_announce":"维护中"})");
    program.driver->Step(1);
    program.AgreeWhenAsked();
    program.driver->Step(1);
    EXPECT_EQ(program.driver->Text("UrgentAnnouncementUI/background/contentBack/contentText"), "维护中");
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Closed);

    program.driver->Press(engine::Key::Escape);
    program.driver->Step(1);
    program.driver->Tap("QuitGameUI/noButton");

    program.webPage.clear();
    program.driver->Tap("UrgentAnnouncementUI/background/closeButton");
    program.UntilTheIslandStands();
}

TEST(Start, AfterAnErrorOfTheConnectionTheIslandIsLoadedAgain)
{
    Program program;
    program.UntilTheIslandStands();
    size_t things = MapMgr::EntityMapObjectDic().Size();
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::ErrorFlow);
    program.listener->HangUp();
    program.driver->Step(1);
    program.driver->Tap("NetErrorUI/background/confirmButton");
    EXPECT_TRUE(program.driver->Visible("LoginUI"));
    program.driver->Step(5);
    EXPECT_FALSE(program.driver->Visible("LoginUI"));
    EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
    EXPECT_EQ(MapMgr::EntityMapObjectDic().Size(), things);
}

TEST(Start, FlyingOrbsStillHealWhenTheGameOrTheIslandIsLeft)
{
    auto sickness = [] {
        int32_t points = 0;
        for (const MapGrid* cell : MapMgr::MapGrids()) {
            if (cell->Status() != MapGridState::UnlockButDead) continue;
            points += cell->deadLandData->pureNeed1 - cell->CurPurificationValue();
        }
        return points;
    };
    for (bool isClosed : {true, false}) {
        Program program;
        program.UntilTheIslandStands();
        int32_t before = sickness();
        Point from{8, 6};
        MapMgr::CreatPurificationPowerLogic(from, MapMgr::GetWorldPosByPoint(from), 70101, 25);
        program.driver->Step(0.3);
        if (isClosed) {
            program.loop->Handle({InputEvent::Kind::Close});
        } else {
            UIMgr::HideUI(UIDef::MainUI);
            program.driver->Step(0.5);  // the program is killed in this state
        }
        program.Start();
        program.UntilTheIslandStands();
        EXPECT_EQ(sickness(), before - 25) << isClosed;
    }
}

TEST(Start, OnAFullDiskThePlayerStillReachesTheIsland)
{
    Program program;
    program.UntilTheIslandStands();
    // SQLite cannot work without these files. Folders of their names make it fail, as a full disk does.
    for (const std::string& name : Files::List(Files::Persistent(), "*.db")) {
        Files::Delete(Files::Persistent(name + "-shm"));
        Files::MakeFolder(Files::Persistent(name + "-shm"));
    }
    int32_t user = PlayerData::UserID();
    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);
}

TEST(Start, WithoutTrialTimeThePlayerHasToProveHisIdentityFirst)
{
    Program program;
    program.UntilTheIslandStands();
    GameServer::Session session{uint32_t(PlayerData::UserID())};
    GameProto::Id_card_cert_event unproved;
    unproved.set_id_card("110105");  // too short to contain a date of birth
    program.server->Answer(session, {NetAPIDef::eCTS_LOGIN_ID_CARD_CERT, 1, Codec::Encode(unproved)});
    MinorNotes::SaveExperienceTime(AntiAddictionMgr::ExperienceTime);
    program.Start();
    program.Until([&] {
        program.ReadTheNews();
        return program.driver->Visible("RealNameUI");
    });
    program.driver->Step(5);
    EXPECT_TRUE(LoginUIModel::IsFirstLogin()) << "the island opened before the player proved their identity";
    program.driver->Tap("RealNameUI/nameInput");
    program.driver->Type("王小明");
    program.driver->Tap("RealNameUI/idCardInput");
    program.driver->Type("11010519491231002X");
    program.driver->Tap("RealNameUI/comfirmButton");
    program.UntilTheIslandStands();
    EXPECT_FALSE(program.driver->Visible("RealNameUI"));
}

TEST(Start, TheAnnouncementIsShownAgainInTheNextMonth)
{
    Program program;
    program.UntilTheIslandStands();
    for (int64_t days : {0, 31}) {
        program.server->SetClock(program.server->Now() + days * 86'400'000);
        program.Start();
        program.driver->Step(1);
        EXPECT_EQ(program.driver->Visible("InGameAnnouncementUI"), days == 31);
    }
}

TEST(Start, PanelsOpenedAtTheTitleStayOpenOnTheIsland)
{
    const std::pair<std::function<void(engine::Driver&)>, const char*> windows[] = {
        {[](engine::Driver& driver) { driver.Tap("LoginUI/announceButton"); }, "InGameAnnouncementUI/closeButton"},
        {[](engine::Driver& driver) { driver.Press(engine::Key::Escape); }, "QuitGameUI/noButton"},
    };
    for (const auto& [open, wayOut] : windows) {
        Program program;
        program.UntilTheLoginIsOffered();
        program.driver->Tap("LoginUI/guestBtn");
        program.driver->Step(1);
        program.driver->Tap("LoginUI/startBtn");
        open(*program.driver);
        program.Until([] { return !LoginUIModel::IsFirstLogin(); });
        EXPECT_FALSE(UIMgr::IsMapInSight()) << wayOut;
        program.driver->Tap(wayOut);
        program.driver->Step(1);
        EXPECT_TRUE(UIMgr::IsMapInSight()) << wayOut;
    }
}

TEST(Start, AfterAFailedStepTheStartBeginsAgain)
{
    Program program;
    program.UntilTheIslandStands();
    ExpectException("the map is upside down");
    GameMgr::TryOrShowError("RequestGameData", [] { throw std::runtime_error("the map is upside down"); });
    program.driver->Step(0.5);
    EXPECT_TRUE(program.driver->Text("InformUI/describe").ends_with("the map is upside down"));
    program.driver->Tap("NetErrorUI/background/confirmButton");  // a debug build shows the exception itself first
    program.driver->Tap("InformUI/background/closeBtn");
    program.driver->Step(5);
    EXPECT_EQ(UIMgr::CurrentUI()->ObjectName(), UIDef::MainUI);
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);
}

TEST(Start, EachLoginCompletesPaidPurchases)
{
    Program program;
    program.UntilTheIslandStands();
    program.driver->Step(1);
    AntiAddictionMgr::Initialize(true, true);
    DesktopNative::Get().payment = DesktopNative::Payment::NotVerified;
    PurchaseMgr::StartPurchase(*TableDataMgr::GetSinglePurchaseData(101));
    program.driver->Step(1);
    DesktopNative::Get().payment = DesktopNative::Payment::Paid;
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::ErrorFlow);
    program.listener->HangUp();
    program.driver->Step(1);
    program.driver->Tap("NetErrorUI/background/confirmButton");
    EXPECT_EQ(program.fetched.find("receipt"), std::string::npos);
    program.driver->Step(6);
    EXPECT_NE(program.fetched.find("receipt"), std::string::npos);
}

TEST(Start, ADebugBuildShowsExceptionsToThePlayer)
{
    Program program;
    program.UntilTheIslandStands();
    ExpectException("the well is dry");
    ThreadUtil::QueueActionToMainThread([] { throw std::runtime_error("the well is dry"); });
    program.driver->Step(0.5);
    EXPECT_TRUE(program.driver->Text("NetErrorUI/titleText").starts_with("Runtime exception"));
    EXPECT_NE(program.driver->Text("NetErrorUI/conentText").find("the well is dry"), std::string::npos);
}
