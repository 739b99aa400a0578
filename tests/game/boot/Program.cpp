#include "tests/game/boot/Program.h"

#include <gtest/gtest.h>

#include <cstring>

#include "engine/core/Time.h"
#include "engine/net/Http.h"
#include "engine/net/Socket.h"
#include "engine/scene/Scene.h"
#include "game/account/LoginUIModel.h"
#include "game/boot/GameSetup.h"
#include "game/core/GameConfig.h"
#include "game/core/RandomMgr.h"
#include "server/Conversations.h"
#include "tests/QuietDay.h"

using namespace engine;

void Program::Start()
{
    // The device's clock, which the server uses too, goes on from one start to the next.
    const int64_t now = loop ? Time::LocalMilliseconds() : quietDay;
    driver.reset();
    listener.reset();
    loop.reset();
    loop = std::make_unique<GameLoop>();
    Time::SetLocal(now, 0);
    driver.emplace(*loop);
    driver->afterFrame = [this] {
        if (distance > 0 && listener) listener->SendUnasked();
    };
    Files::SetFolders({disk.Path("persistent"), packaged, disk.Path("temporary")});
    Socket::UseMemory();
    GameSetup::Prepare();
    GameConfig::Get().DebugEnabled = true;
    RandomMgr::SetSetPrevious(1);
    StartServer();
    Http::UseScript([this](const HttpRequest& request) {
        if (isOffline) return HttpAnswer{0, "", "no network"};
        std::string path = request.address.substr(request.address.find('/', strlen("http://")));
        if (!webPage.empty()) return HttpAnswer{200, webPage};
        auto web = conversations::Web(listener->Port(), disk.Path("updates"),
                                      [this](auto page, auto body) { return server->Post(page, body); });
        HttpAnswer answer = conversations::Ask(web, request);
        if (!request.body.empty()) listener->SendUnasked();
        if (!damaged.empty() && path.ends_with(damaged)) answer.bytes.back() ^= 1;
        if (forgesPage) answer.bytes = forgesPage(std::move(answer.bytes));
        fetched += path.substr(path.rfind('/') + 1) + " ";
        return answer;
    });
    Scene::Load("Launcher");
}

void Program::Kill()
{
    losesAnswers = false;
    Start();
    UntilTheIslandStands();
    driver->Step(3);
}

void Program::KillServer()
{
    listener.reset();
    server.reset();
    isOffline = true;
}

void Program::StartServer()
{
    if (!server) server.emplace(disk.Path("server.db"));
    listener = std::make_unique<Listener>(uint16_t(port), [this] {
        return [this,
                talk = conversations::WithDelay(conversations::Play(*server), distance)](const std::string& arrived) {
            underWay += forges ? forges(talk(arrived)) : talk(arrived);
            if (losesAnswers) underWay.clear();
            return isSlow ? "" : std::exchange(underWay, "");
        };
    });
    port = listener->Port();
    isOffline = false;
}

bool Program::IsAtTheTitleAfter(double seconds)
{
    driver->Step(seconds);
    return driver->Visible("LoginUI");
}

void Program::AgreeWhenAsked()
{
    if (driver->Visible("UserAgreementUI")) driver->Tap("UserAgreementUI/briefAgreeButton");
}

void Program::ReadTheNews()
{
    if (driver->Visible("InGameAnnouncementUI")) driver->Tap("InGameAnnouncementUI/closeButton");
    if (driver->Visible("UnderageTipUI")) driver->Tap("UnderageTipUI/confirmButton");
}

void Program::UntilTheLoginIsOffered()
{
    for (int tenth = 0; tenth < 30 && !driver->Visible("LoginUI/firstloginPanel"); tenth++) {
        driver->Step(0.1);
        AgreeWhenAsked();
        ReadTheNews();
    }
    ASSERT_TRUE(driver->Visible("LoginUI/firstloginPanel"));
}

void Program::UntilTheIslandStands()
{
    // This may take long, because reports that the server has missed are sent first.
    for (int tenth = 0; tenth < 600 && LoginUIModel::IsFirstLogin(); tenth++) {
        driver->Step(0.1);
        AgreeWhenAsked();
        ReadTheNews();
        if (driver->Visible("LoginUI/guestBtn")) driver->Tap("LoginUI/guestBtn");
        if (driver->Visible("LoginUI/startBtn")) driver->Tap("LoginUI/startBtn");
    }
    if (!forges) ASSERT_FALSE(LoginUIModel::IsFirstLogin());  // a changed answer may prevent the login
}

void Program::Until(const std::function<bool()>& holds)
{
    for (int tenth = 0; tenth < 600 && !holds(); tenth++) driver->Step(0.1);
    ASSERT_TRUE(holds());
}
