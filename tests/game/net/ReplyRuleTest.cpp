#include "game/net/ReplyRule.h"

#include <network.pb.h>

#include "game/net/NetAPIDef.h"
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
        std::string rejected;
        const char* field = "status";
    } const cases[] = {
        {eSTC_GAMESER_UPDATE_OBJECT, 1, true, ""},
        {eSTC_GAMESER_UPDATE_OBJECT, 0, false, ""},
        {eSTC_GAMESER_UPDATE_OBJECT, 4, false, "LessDiamond"},
        {eSTC_GAMESER_UPDATE_OBJECT, 999, false, "999"},
        {eSTC_GAMESER_BUY_PROTECT_TIME, 4, false, "LessDiamond"},
        {eSTC_ALLIANCE_CREATE, 127, true, ""},
        {eSTC_GET_ACTIVITY_TASK_REWARD, 1, false, ""},
        {eSTC_ALLIANCE_LEVEL_BOSS, 140, true, ""},
        {eSTC_ALLIANCE_LEVEL_BOSS, 2, false, ""},
        {eSTC_RANK_REQUEST_RANK_EVENT, 150, false, ""},
        {eSTC_RANK_REQUEST_RANK_EVENT, 4, false, "LessDiamond"},
        {eSTC_FRIEND_ACT_FRIEND, 102, true, ""},
        {eSTC_FRIEND_ACT_FRIEND, 0, true, ""},
        {eSTC_FRIEND_ACT_FRIEND, 100, false, "Failed"},
        {eSTC_UPDATE_ACTIVITY_INFO, 4, true, "", "type"},
        {eSTC_UPDATE_ACTIVITY_INFO, 0, false, "Failed", "type"},
        {eSTC_EVENT_BUY_TICKET, 0, false, "Failed"},
        {eSTC_EVENT_PLAY_LOTTERY, 0, false, "Nil"},
        {eSTC_CREATE_TICKET, 3, true, ""},
        {eSTC_CREATE_TICKET, 0, false, ""},
        {eSTC_LOGIN_LOGIN, 7, true, ""},
    };
    for (const auto& c : cases) {
        auto verdict = ReplyRule::Find(c.cmd)->judge(Answer(c.cmd, c.status, c.field).get());
        EXPECT_EQ(verdict.isSucceed, c.isSucceed) << std::hex << c.cmd << " with " << std::dec << c.status;
        EXPECT_EQ(verdict.rejected, c.rejected) << std::hex << c.cmd << " with " << std::dec << c.status;
    }
}

TEST(ReplyRule, AShopReplyFailsByItsLastFailingPart)
{
    Game_common_response_list reply;
    const ReplyRule* rule = ReplyRule::Find(NetAPIDef::eSTC_GAMESER_ACT_SHOP);
    EXPECT_TRUE(rule->judge(&reply).isSucceed);
    for (int status : {1, 4, 1, 15}) reply.add_status_list(Game_common_status(status));
    EXPECT_EQ(rule->judge(&reply).rejected, "LessMoney");
}

TEST(ReplyRule, JudgesEveryKindOfMessage)
{
    int kinds = 0;
    for (int32_t cmd = 0; cmd < 0x14000; ++cmd) {
        const ReplyRule* rule = ReplyRule::Find(cmd);
        if (!rule) continue;
        kinds++;
        if (!rule->type) continue;
        auto message = NewMessage(rule->type->GetDescriptor());
        FillMessage(*message);
        rule->judge(message.get());
    }
    EXPECT_EQ(kinds, 151);
}
