#include "engine/assets/Picture.h"
#include "engine/net/Http.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/ThirdPartyAvatarMgr.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using namespace engine;

namespace {

constexpr int32_t ownPicture = 9903;

// A PNG that stands for a portrait: a head and shoulders made of rectangles.
std::string Portrait()
{
    Picture picture(200, 200, {0x8F, 0xD0, 0xF0, 255});
    picture.Fill(60, 40, 80, 80, {0xF2, 0xC4, 0x9B, 255});
    picture.Fill(30, 130, 140, 70, {0xED, 0x46, 0x71, 255});
    return picture.ToPng();
}

struct GameWithPictures : TestGame {
    std::optional<HttpAnswer> answer;
    int asked = 0;
    AvatarComponent* avatar = nullptr;

    GameWithPictures() { Begin(); }
    void Begin()
    {
        Http::UseScript([this](const HttpRequest& request) {
            EXPECT_TRUE(request.address.starts_with("https://"))
                << "a request without https, which a device in the player's home network could answer";
            asked++;
            return answer;
        });
        avatar = Show("MainUI")->GetWithin<AvatarComponent>();
    }
    std::string Shown() const { return avatar->avatarIcon->sprite->name; }
    // Steps until the condition holds, for 40 real seconds at most: another thread scales the pictures down.
    bool WaitUntil(const std::function<bool()>& holds)
    {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(40);
        while (!holds() && std::chrono::steady_clock::now() < end) Step(1 / 30.0);
        return holds();
    }
};

}  // namespace

TEST(Avatar, APictureIsFetchedOnceForAllCallers)
{
    GameWithPictures game;
    game.answer = HttpAnswer{200, Portrait()};
    const std::string url = "http://faces.example/7";  // an old address, without https
    int told = 0;
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { told++; });
    game.avatar->ShowAvatar(ownPicture, 100, url, 12);
    EXPECT_EQ(game.Shown(), "avatar_100");
    EXPECT_EQ(game.Text("MainUI/avatarComponent/level"), "12");
    EXPECT_TRUE(game.WaitUntil([&] { return game.Shown() == url; }));
    EXPECT_EQ(told, 1);
    EXPECT_EQ(game.asked, 1);
}

TEST(Avatar, ALatePictureIsNotShownForAnotherPlayer)
{
    GameWithPictures game;
    game.answer = HttpAnswer{200, Portrait()};
    const std::string url = "https://faces.example/7";
    game.avatar->ShowAvatar(ownPicture, 100, url);
    game.avatar->ShowAvatar(3, 100, "");
    bool hasCome = false;
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { hasCome = true; });
    EXPECT_TRUE(game.WaitUntil([&] { return hasCome; }));
    EXPECT_EQ(game.Shown(), "avatar_3");

    game.avatar->ShowAvatar(ownPicture, 100, url, 7);
    EXPECT_EQ(game.Shown(), url);
    game.Picture("Avatar");

    game.Restart();
    game.Begin();
    game.avatar->ShowAvatar(ownPicture, 100, url);
    EXPECT_EQ(game.Shown(), url);
    EXPECT_EQ(game.asked, 1);
}

TEST(Avatar, AfterAFailureThePictureIsRequestedAgain)
{
    GameWithPictures game;
    int told = 0;
    auto ask = [&](const std::string& url, HttpAnswer answer, const std::string& fault = "none") {
        game.answer = std::move(answer);
        told = 0;
        ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { told++; });
        game.WaitUntil([&] { return told > 0 || TestLog::Contains("加载头像失败原因：" + fault); });
        return told;
    };
    EXPECT_EQ(ask("https://faces.example/8", {200, "<html>"}, "no picture"), 0);
    EXPECT_EQ(ask("https://faces.example/8", {404, Portrait()}, "status 404"), 0);
    EXPECT_EQ(ask("https://faces.example/8", {0, "", "no network"}, "no network"), 0);
    for (const char* elsewhere : {"", "config/config.json", "ftp://192.168.0.1/7"}) {
        ThirdPartyAvatarMgr::GetThirdPartyAvatar(elsewhere, [&](const auto&) { told++; });
    }
    EXPECT_EQ(game.asked, 3) << "a request was sent to an address that may be in the player's home network";
    EXPECT_EQ(ask("https://faces.example/8", {200, Portrait()}), 1);
}
