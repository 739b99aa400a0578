#include "tests/TestGame.h"

#include <network.pb.h>

#include "engine/core/ActionQueue.h"
#include "engine/core/Format.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Screenshot.h"
#include "engine/motion/Tweens.h"
#include "engine/net/Http.h"
#include "engine/net/Socket.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "game/boot/GameSetup.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/RandomMgr.h"
#include "game/core/ResMgr.h"
#include "game/core/TimerMgr.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/GameServers.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "server/Conversations.h"
#include "tests/QuietDay.h"

using namespace engine;

namespace {

struct Connection : Component {
    void Update() override
    {
        // The first call sends stored reports, the second one handles their answers.
        NetMgr::Update();
        NetMgr::Update();
    }
};

}  // namespace

TestGame::TestGame(const char* island) : server(":memory:", island)
{
    server.Now = [] { return quietDay; };
    Start();
}

void TestGame::Start()
{
    loop = std::make_unique<GameLoop>();
    Time::SetLocal(quietDay, 0);
    driver = std::make_unique<Driver>(*loop);
    Files::SetFolders({disk.Path("persistent"), Files::GetFolders().packaged, disk.Path("temporary")});
    Socket::UseMemory();
    Http::UseScript([this](const HttpRequest& request) {
        auto answer = server.Post(request.address.substr(request.address.rfind('/')), request.body);
        if (!answer) return HttpAnswer{0, "", "no server answers in this test"};
        listener->SendUnasked();
        return HttpAnswer{200, *answer, ""};
    });
    rows.clear();

    GameSetup::Prepare();
    GameConfig::Get().DebugEnabled = true;
    if (const char* chosen = std::getenv("TEXTS")) GameConfig::Get().Language = chosen;
    if (!language.empty()) GameConfig::Get().Language = language;
    RandomMgr::SetSetPrevious(1);
    GameServers::Get().WebServer = "http://server";
    Templates::Make("Main", Scene::Root())->Add<Connection>();
    ResMgr::Init();
    L10NMgr::Init();

    listener = std::make_unique<Listener>(0, [this] { return conversations::Play(server); });
    PurchaseMgr::Init();
    NetMgr::Init();
    LogIn();
}

// Logs in without letting time pass. After a restart the player is the same.
void TestGame::LogIn()
{
    using enum NetAPIDef::Id;
    TimerMgr::SetMillisecond(server.Now());
    NetMgr::StartConnect("127.0.0.1", listener->Port());
    ActionQueue::Engine().Drain();
    GameProto::Login_event event;
    event.set_platform("tester");
    NetMgr::Send(eCTS_LOGIN_CHECK, &event, [](int32_t, const NetMgr::Message* reply, bool) {
        auto user = int32_t(static_cast<const GameProto::Login_response*>(reply)->user_id());
        NetMgr::Send(eCTS_GAMESER_GET_SAVE_INDEX, nullptr, [user](int32_t, const NetMgr::Message* reply, bool) {
            auto index = static_cast<const GameProto::Login_data*>(reply)->data_save_index();
            NetMgr::InitCache(user, int32_t(index));
        });
    });
    for (int update = 0; update < 10 && !PlayerData::UserID(); update++) {
        ActionQueue::Engine().Drain();
        NetMgr::Update();
    }
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::NormalPlayGaming);
}

void TestGame::Restart()
{
    driver.reset();
    listener.reset();
    loop.reset();
    Start();
}

bool TestGame::Until(const std::function<bool()>& holds)
{
    for (int frame = 0; frame < 180 * 30 && !holds(); frame++) Step(1 / 30.0);
    return holds();
}

void TestGame::Tap(std::string_view path)
{
    driver->Tap(path);
    Settle();
}

Node* TestGame::Show(std::string_view panel)
{
    UIBase* shown = UIMgr::ShowUI(panel);
    Settle();
    return shown ? shown->node : nullptr;
}

void TestGame::Picture(const std::string& name)
{
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    if (MapMgr::MapGrids().empty() && GlobalVariable::GameState() != GameState::ChooseLevelMode) {
        MapMgr::LoadGameDataFromLocalCache();
        MapMgr::OpenBaseCamp();
        // No time passes, so that the test goes on as it does without pictures.
        while (MapMgr::IsMapInitialzeLoading()) loop->Frame(0);
        CameraGestureMgr::Instance()->MoveCameraInstant(MapMgr::Camera_InitPos);
    }
    Vec2& screen = Device::Get().screen;
    const Vec2 before = screen;
    for (Vec2 size : {Vec2{1334, 1000}, Vec2{1624, 750}, before}) {
        screen = size;
        // In the first frame the canvases get their size, in the second one their content.
        for (int frame = 0; frame < 2; frame++) loop->Frame(0);
        Files::Write(Format("{0}/{1}_{2}x{3}.png", folder, name, size.x, size.y), Screenshot::Take().ToPng());
    }
}

void TestGame::Settle()
{
    // At least one frame, and at most three seconds, which is enough for any panel's animation or the next map.
    auto isUnderWay = [] { return Tweens::AnyFinitePlaying() || UIMgr::IsOpen(UIDef::MainAndChapterSwichUI); };
    for (int frame = 0; frame < 90 && (frame == 0 || isUnderWay()); frame++) driver->Step(1 / 30.0);
}
