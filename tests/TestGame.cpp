#include "tests/TestGame.h"

#include "engine/motion/Tweens.h"
#include "engine/net/Http.h"
#include "engine/net/Socket.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "game/core/ThreadUtil.h"
#include "game/core/TimerMgr.h"

using namespace engine;

TestGame::TestGame() { Start(); }

void TestGame::Start()
{
    loop = std::make_unique<GameLoop>();
    driver = std::make_unique<Driver>(*loop);
    Files::SetFolders({disk.Path("persistent"), Files::GetFolders().packaged, disk.Path("temporary")});
    // Servers are objects of the test, and answer within a step.
    Socket::UseMemory();
    Http::UseScript([](const HttpRequest&) { return HttpAnswer{0, "", "no server answers in this test"}; });
    panels = 0;

    Node* managers = Scene::Root()->AddChild("Managers");
    managers->Add<TimerMgr>();
    managers->Add<ThreadUtil>();
}

void TestGame::Restart()
{
    driver.reset();
    loop.reset();
    Start();
}

void TestGame::Tap(std::string_view path)
{
    driver->Tap(path);
    Settle();
}

Node* TestGame::Show(std::string_view panel)
{
    if (Camera::All().empty()) Scene::Root()->AddChild("Camera")->Add<Camera>();
    Node* node = Templates::Make(panel, Scene::Root());
    if (!node) return nullptr;
    node->GetOrAdd<Canvas>()->SetOrder(++panels);
    Settle();
    return node;
}

void TestGame::Settle()
{
    // At least a frame, and no more than any panel's animation takes.
    for (int frame = 0; frame < 90 && (frame == 0 || Tweens::AreEnding()); frame++) driver->Step(1 / 30.0);
}
