#include "game/net/Translator.h"

#include "engine/net/Http.h"
#include "game/core/PlayerData.h"
#include "game/tables/CommonRows.h"
#include "tests/TestGame.h"

TEST(Translator, JoinsThePiecesAndReplacesBlockedWordsOfOtherPlayers)
{
    TestGame game;
    game.Row<WordBlockList>(1).content = "troll";
    std::string address;
    engine::HttpAnswer answer{200, R"([[["Hello ","你好 "],["troll & co","巨魔和朋友们"]],null,"zh"])", ""};
    engine::Http::UseScript([&](const engine::HttpRequest& request) {
        address = request.address;
        return answer;
    });
    engine::Owner listener;
    std::vector<std::string> told;
    Translator::Event_TranslateFinish().Add(&listener, [&](bool isSucceed, const std::string&, const std::string&) {
        told.push_back(isSucceed ? "finished" : "failed");
    });
    auto translate = [&](const std::string& text, int32_t author) {
        told.clear();
        Translator::Translate(text, author, "en", [&](bool, const std::string& source, const std::string& result) {
            told.push_back(source + " > " + result);
        });
        game.Step(0.1);
        return told;
    };

    const int32_t self = PlayerData::UserID();
    EXPECT_EQ(translate("a&b=c#1+1", self + 1), (std::vector<std::string>{"a&b=c#1+1 > Hello *** & co", "finished"}));
    EXPECT_TRUE(address.ends_with("tl=en&dt=t&q=a%26b%3Dc%231%2B1")) << address;
    EXPECT_EQ(translate("你好", self)[0], "你好 > Hello troll & co");
    EXPECT_TRUE(translate("", self).empty());
    for (engine::HttpAnswer bad : {engine::HttpAnswer{200, "[1]", ""}, {503, "", ""}, {0, "", "no network"}}) {
        answer = bad;
        EXPECT_EQ(translate("你好", self).back(), "failed");
        EXPECT_GT(told[0].size(), std::string("你好 > ").size()) << "the failure comes without a reason";
    }
}
