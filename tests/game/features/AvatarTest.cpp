#include "engine/assets/Files.h"
#include "engine/assets/Picture.h"
#include "engine/net/Http.h"
#include "game/features/social/AvatarComponent.h"
#include "game/features/social/ThirdPartyAvatarMgr.h"
#include "tests/TestGame.h"

using namespace engine;

namespace {

constexpr int32_t ownPicture = 9903;

// A portrait of sorts.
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
        Http::UseScript([this](const HttpRequest&) {
            asked++;
            return answer;
        });
        avatar = Show("MainUI")->GetWithin<AvatarComponent>();
    }
    std::string Shown() const { return avatar->avatarIcon->sprite->name; }
};

}  // namespace

TEST(Avatar, AFaceFromOutsideIsFetchedOnceForAllWhoWait)
{
    GameWithFaces game;
    game.answer = HttpAnswer{200, Portrait()};
    const std::string url = "https://faces.example/7";
    int told = 0;
    ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { told++; });
    game.avatar->ShowAvatar(ownPicture, 100, url, 12);
    EXPECT_EQ(game.Shown(), "avatar_100");
    EXPECT_EQ(game.Text("MainUI/avatarComponent/level"), "12");
    game.Step(0.1);
    EXPECT_EQ(game.Shown(), url);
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
    game.Step(0.1);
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
    auto ask = [&](const std::string& url, HttpAnswer answer) {
        game.answer = std::move(answer);
        told = 0;
        ThirdPartyAvatarMgr::GetThirdPartyAvatar(url, [&](const auto&) { told++; });
        game.Step(0.1);
        return told;
    };
    EXPECT_EQ(ask("", {200, Portrait()}), 0);
    EXPECT_EQ(ask("config/config.json", {200, Portrait()}), 0);
    EXPECT_EQ(ask("http://192.168.0.1/reboot", {200, Portrait()}), 0);
    EXPECT_EQ(game.asked, 0) << "a stranger's address leads to nothing in the player's home";
    EXPECT_EQ(ask("https://faces.example/8", {200, "<html>"}), 0);
    EXPECT_EQ(ask("https://faces.example/8", {404, Portrait()}), 0);
    EXPECT_EQ(ask("https://faces.example/8", {0, "", "no network"}), 0);
    EXPECT_EQ(ask("https://faces.example/8", {200, Portrait()}), 1);
}
