#include "engine/assets/Picture.h"
#include "engine/net/Http.h"
#include "game/features/social/AvatarComponent.h"
#include "game/features/social/ThirdPartyAvatarMgr.h"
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

struct GameWithFaces : TestGame {
    std::optional<HttpAnswer> answer;
    int asked = 0;
    AvatarComponent* avatar = nullptr;

    GameWithFaces() { Begin(); }
    void Begin()
    {
        Http::UseScript([this](const HttpRequest& request) {
            EXPECT_TRUE(request.address.starts_with("https://"))
                << "without https, a device in the player's home could answer";
            asked++;
            return answer;
        });
        avatar = Show("MainUI")->GetWithin<AvatarComponent>();
    }
    std::string Shown() const { return avatar->avatarIcon->sprite->name; }
    // Waits in real time, because another thread scales the picture down.
    bool WaitFor(const std::string& face)
    {
        return Until([&] { return Shown() == face; });
    }
};

}  // namespace

TEST(Avatar, AFaceFromOutsideIsFetchedOnceForAllWhoWait)
{
    GameWithFaces game;
    game.answer = HttpAnswer{200, Portrait()};
    const std::string url = "http://faces.example/7";  // an old address, without https
    int told = 0;
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { told++; });
    game.avatar->ShowAvatar(ownPicture, 100, url, 12);
    EXPECT_EQ(game.Shown(), "avatar_100");
    EXPECT_EQ(game.Text("MainUI/avatarComponent/level"), "12");
    EXPECT_TRUE(game.WaitFor(url));
    EXPECT_EQ(told, 1);
    EXPECT_EQ(game.asked, 1);
}

TEST(Avatar, OnlyThePlayerWhoIsShownGetsTheirFace)
{
    GameWithFaces game;
    game.answer = HttpAnswer{200, Portrait()};
    const std::string url = "https://faces.example/7";
    game.avatar->ShowAvatar(ownPicture, 100, url);
    game.avatar->ShowAvatar(3, 100, "");
    bool hasCome = false;
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { hasCome = true; });
    EXPECT_TRUE(game.Until([&] { return hasCome; }));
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

TEST(Avatar, WhatIsNoPictureIsAskedForAgain)
{
    GameWithFaces game;
    int told = 0;
    auto ask = [&](const std::string& url, HttpAnswer answer, const std::string& fault = "none") {
        game.answer = std::move(answer);
        told = 0;
        ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { told++; });
        game.Until([&] { return told > 0 || TestLog::Contains("加载头像失败原因：" + fault); });
        return told;
    };
    EXPECT_EQ(ask("https://faces.example/8", {200, "<html>"}, "no picture"), 0);
    EXPECT_EQ(ask("https://faces.example/8", {404, Portrait()}, "status 404"), 0);
    EXPECT_EQ(ask("https://faces.example/8", {0, "", "no network"}, "no network"), 0);
    for (const char* elsewhere : {"", "config/config.json", "ftp://192.168.0.1/7"}) {
        ThirdPartyAvatarMgr::GetThirdPartyAvatar(elsewhere, [&](const auto&) { told++; });
    }
    EXPECT_EQ(game.asked, 3) << "an address was asked that may lead into the player's home";
    EXPECT_EQ(ask("https://faces.example/8", {200, Portrait()}), 1);
}
