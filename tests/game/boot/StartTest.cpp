#include <gtest/gtest.h>

#include <optional>

#include "engine/assets/Files.h"
#include "engine/desktop/Driver.h"
#include "engine/GameLoop.h"
#include "engine/net/Socket.h"
#include "engine/scene/Scene.h"
#include "game/account/LoginUIModel.h"
#include "game/boot/GameMgr.h"
#include "game/boot/GameSetup.h"
#include "game/boot/ResMgr.h"
#include "game/core/PlayerData.h"
#include "game/map/MapMgr.h"
#include "game/net/NetMgr.h"
#include "game/tables/L10NMgr.h"
#include "server/Conversations.h"

using namespace engine;

namespace {

// The program itself, from its first scene on.
struct Program {
    GameServer server{":memory:"};
    ScratchFolder disk;
    std::unique_ptr<GameLoop> loop;
    std::unique_ptr<Listener> listener;
    std::optional<Driver> driver;

    Program() { Start(); }

    void Start()
    {
        driver.reset();
        listener.reset();
        loop.reset();
        loop = std::make_unique<GameLoop>();
        driver.emplace(*loop);
        Files::SetFolders({disk.Path("persistent"), Files::GetFolders().packaged, disk.Path("temporary")});
        Socket::UseMemory();
        GameSetup::Prepare();
        ResMgr::Init();
        L10NMgr::Init();
        listener = std::make_unique<Listener>(0, [this] { return conversations::Play(server); });
        GameMgr::SetGameServer("127.0.0.1", listener->Port());
        Scene::Load("Start");
    }

    void UntilTheIslandStands()
    {
        for (int tenth = 0; tenth < 30 && LoginUIModel::IsFirstLogin(); tenth++) {
            driver->Step(0.1);
            if (driver->Visible("LoginUI/startBtn")) driver->Tap("LoginUI/startBtn");
        }
        ASSERT_FALSE(LoginUIModel::IsFirstLogin());
    }
};

}  // namespace

TEST(Start, ANewPlayerBecomesAGuestAndIsKnownTheNextTime)
{
    Program program;
    program.UntilTheIslandStands();
    int32_t user = PlayerData::UserID();
    std::string name = PlayerData::UserName();
    EXPECT_NE(user, 0);
    EXPECT_NE(name, "");

    program.Start();
    program.UntilTheIslandStands();
    EXPECT_EQ(PlayerData::UserID(), user);
    EXPECT_EQ(PlayerData::UserName(), name);
}

TEST(Start, AGameWhoseConnectionBreaksGoesOnByItself)
{
    Program program;
    program.UntilTheIslandStands();
    size_t things = MapMgr::EntityMapObjectDic().Size();
    program.listener->HangUp();
    program.driver->Step(1 / 30.0);
    EXPECT_TRUE(GameMgr::IsAutoReconnecting());
    program.driver->Step(3);
    EXPECT_EQ(NetMgr::GetClientState(), SocketState::Connected);
    EXPECT_FALSE(GameMgr::IsAutoReconnecting());
    EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
    EXPECT_EQ(MapMgr::EntityMapObjectDic().Size(), things);
}
