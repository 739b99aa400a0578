#include "game/net/ReplyRule.h"

#include <network.pb.h>

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "game/net/NetAPI.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "tests/game/proto/FillMessage.h"

using namespace GameProto;

namespace {

std::unique_ptr<google::protobuf::Message> Answer(int32_t cmd, int32_t status, const char* field = "status")
{
    std::unique_ptr<google::protobuf::Message> reply(ReplyRule::Find(cmd)->type->New());
    reply->GetReflection()->SetEnumValue(reply.get(), reply->GetDescriptor()->FindFieldByName(field), status);
    return reply;
}

}  // namespace

TEST(ReplyRule, TellsSuccessFromFailureAndFromRejection)
{
    using enum NetAPIDef::Id;
    struct {
        int32_t cmd, status;
        bool isSucceed;
        std::string reloadReason;
        const char* field = "status";
    } const cases[] = {
        {eSTC_GAMESER_UPDATE_OBJECT, 1, true, ""},
        {eSTC_GAMESER_UPDATE_OBJECT, 0, false, ""},
        {eSTC_GAMESER_UPDATE_OBJECT, 4, false, "LessDiamond"},
        {eSTC_GAMESER_UPDATE_OBJECT, 999, false, "999"},
        {eSTC_GAMESER_BUY_PROTECT_TIME, 4, false, "LessDiamond"},
        {eSTC_GAMESER_COST_DIAMOND_TOTAL, 0, true, ""},
        {eSTC_GAMESER_COST_DIAMOND_TOTAL, 100, false, ""},
        {eSTC_ALLIANCE_CREATE, 127, true, ""},
        {eSTC_ALLIANCE_DONATE, 100, false, "Failed"},
        {eSTC_GET_ACTIVITY_TASK_REWARD, 1, false, ""},
        {eSTC_ALLIANCE_LEVEL_BOSS, 140, true, ""},
        {eSTC_ALLIANCE_LEVEL_BOSS, 2, false, ""},
        {eSTC_RANK_REQUEST_RANK_EVENT, 150, false, ""},
        {eSTC_RANK_REQUEST_RANK_EVENT, 100, false, "Failed"},
        {eSTC_GAMESER_GET_EXTEND_DATA, 100, false, "Failed"},
        {eSTC_FRIEND_ACT_FRIEND, 102, true, ""},
        {eSTC_FRIEND_ACT_FRIEND, 0, true, ""},
        {eSTC_FRIEND_ACT_FRIEND, 100, false, "Failed"},
        {eSTC_UPDATE_ACTIVITY_INFO, 4, true, "", "type"},
        {eSTC_DEAL_ROULETTE, 0, false, "Failed", "type"},
        {eSTC_GAMESER_BUY_SPECIAL_ITEM, 4, false, "LessDiamond"},
        {eSTC_EVENT_BUY_TICKET, 0, false, "Failed"},
        {eSTC_EVENT_PLAY_LOTTERY, 0, false, "Nil"},
        {eSTC_CREATE_TICKET, 3, true, ""},
        {eSTC_CREATE_TICKET, 0, false, ""},
        {eSTC_LOGIN_LOGIN, 7, true, ""},
        {eSTC_MESSAGE_RECEIVED_MAIL, 100, false, ""},
    };
    for (const auto& c : cases) {
        auto verdict = ReplyRule::Find(c.cmd)->judge(Answer(c.cmd, c.status, c.field).get());
        EXPECT_EQ(verdict.isSucceed, c.isSucceed) << std::hex << c.cmd << " with " << std::dec << c.status;
        EXPECT_EQ(verdict.reloadReason, c.reloadReason) << std::hex << c.cmd << " with " << std::dec << c.status;
    }
}

TEST(ReplyRule, AShopReplyFailsByItsLastFailingPart)
{
    Game_common_response_list reply;
    const ReplyRule* rule = ReplyRule::Find(NetAPIDef::eSTC_GAMESER_ACT_SHOP);
    EXPECT_TRUE(rule->judge(&reply).isSucceed);
    for (int status : {1, 4, 1, 15}) reply.add_status_list(Game_common_status(status));
    EXPECT_EQ(rule->judge(&reply).reloadReason, "LessMoney");
}

TEST(ReplyRule, EveryKindOfMessageIsReadAsItsType)
{
    int kinds = 0;
    for (int32_t cmd = 0; cmd < 0x14000; ++cmd) {
        const ReplyRule* rule = ReplyRule::Find(cmd);
        if (!rule) continue;
        kinds++;
        if (!rule->type) continue;
        auto sent = NewMessage(rule->type->GetDescriptor());
        FillMessage(*sent);
        auto received = NetAPI::Parse({cmd, 1, Codec::Encode(*sent)});
        ASSERT_TRUE(received.message) << std::hex << cmd;
        EXPECT_EQ(Codec::Encode(*received.message), Codec::Encode(*sent)) << std::hex << cmd;
    }
    EXPECT_GT(kinds, 0);
    EXPECT_TRUE(NetAPI::Parse({NetAPIDef::eCTS_GAMESER_GET_GAME_INFO, 1, ""}).isUnknown);
}

TEST(ReplyRule, AnUnreadableBodyIsWrittenToAFileUnlessItMayHoldASecret)
{
    engine::Game game;
    engine::ScratchFolder folder;
    engine::Files::SetFolders({folder.Path(), "", ""});
    for (int32_t cmd : {NetAPIDef::eSTC_GAMESER_UPDATE_OBJECT, NetAPIDef::eSTC_LOGIN_LOGIN,
                        NetAPIDef::eSTC_CREATE_TICKET, NetAPIDef::eSTC_ALLIANCE_CHAT_MSG}) {
        auto received = NetAPI::Parse({cmd, 7, "\x08"});
        EXPECT_TRUE(received.isUnreadable);
        EXPECT_FALSE(received.frame.isSucceed);
        NetAPI::OnReceiveData(received);
    }
    auto files = engine::Files::List(folder.Path());
    ASSERT_EQ(files.size(), 1u);
    EXPECT_TRUE(files[0].starts_with("0_7_3212_")) << files[0];
}
