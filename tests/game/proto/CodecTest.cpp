#include "game/proto/Codec.h"

#include <game_data.pb.h>
#include <network.pb.h>
#include <recharge.pb.h>
#include <token.pb.h>

#include "tests/game/proto/FillMessage.h"

using namespace GameProto;
using google::protobuf::Message;

namespace {

std::string Hex(const Message& message)
{
    std::string hex;
    for (uint8_t byte : Codec::Encode(message)) {
        hex += "0123456789abcdef"[byte >> 4];
        hex += "0123456789abcdef"[byte & 15];
    }
    return hex;
}

template <class T>
T With(std::string_view bytes)
{
    auto message = Codec::Parse<T>(bytes);
    EXPECT_TRUE(message);
    return message.value_or(T());
}

}  // namespace

TEST(Codec, EveryMessageCanBeReadAsItWasWritten)
{
    int types = 0;
    for (const auto* file :
         {Login_event::descriptor()->file(), Login_data::descriptor()->file(),
          RechargeProto::Ticket_info::descriptor()->file(), GameToken::Push_token_request::descriptor()->file()}) {
        for (int i = 0; i < file->message_type_count(); ++i, ++types) {
            auto sent = NewMessage(file->message_type(i));
            FillMessage(*sent);
            auto received = NewMessage(file->message_type(i));
            ASSERT_TRUE(Codec::ParseInto(Codec::Encode(*sent), *received)) << sent->GetTypeName();
            EXPECT_EQ(Codec::ToJson(*received, Codec::Json::Diagnostic), Codec::ToJson(*sent, Codec::Json::Diagnostic));
            EXPECT_EQ(Codec::Encode(*received), Codec::Encode(*sent)) << sent->GetTypeName();
        }
    }
    EXPECT_GT(types, 0);
}

TEST(Codec, WritesTheBytesThatTheServerExpects)
{
    Game_data game;
    game.mutable_extend_data();
    EXPECT_EQ(Hex(game), "820100");
    Mail_data mail;
    mail.add_template_data(1001);
    EXPECT_EQ(Hex(mail), "8a0102e907");
    Activity_base_data activity;
    activity.set_discount(1);
    EXPECT_EQ(Hex(activity), "550000803f");
    Game_common_response_list list;
    list.add_status_list(GAME_COMMON_STATUS_SUCCESS);
    list.add_status_list(GAME_COMMON_STATUS_LESS_MONEY);
    EXPECT_EQ(Hex(list), "0a02010f");
    EXPECT_EQ(Hex(Login_data()), "");
}

TEST(Codec, ReadsWhatOtherVersionsWrite)
{
    // A list of numbers that come partly one by one and partly packed.
    auto list = With<Game_common_response_list>({"\x08\x01\x0a\x02\x04\x0f\x08\x01", 8});
    EXPECT_EQ(Hex(list), "0a0401040f01");

    // An enum's number without a name, a field that this schema lacks, and one that has another type here. All of them
    // are written back unchanged.
    auto response = With<Game_common_response>("\x08\xe7\x07\x12\x02hi");
    EXPECT_EQ(int(response.status()), 999);
    EXPECT_EQ(Hex(response), "08e70712026869");
    EXPECT_NE(Hex(response), Hex(With<Game_common_response>("\x08\xe7\x07")));
    auto text = With<Game_common_response>({"\x0a\x01x", 3});
    EXPECT_EQ(int(text.status()), 0);
    EXPECT_EQ(Hex(text), "0a0178");
}

TEST(Codec, ReplacesInvalidCharactersInAllTexts)
{
    std::string cut = "龙岛";
    cut.pop_back();
    Friend_data_list sent;
    sent.add_list()->mutable_player()->set_name(cut);
    sent.add_list()->mutable_player()->set_name("whole");
    auto received = With<Friend_data_list>(Codec::Encode(sent));
    ASSERT_EQ(received.list_size(), 2);
    EXPECT_EQ(received.list(0).player().name(), "龙\uFFFD");
    EXPECT_EQ(received.list(1).player().name(), "whole");
}

TEST(Codec, RefusesMalformedMessages)
{
    auto nested = [](int levels) {
        Map_object_data outermost;
        Map_object_data* innermost = &outermost;
        for (int i = 0; i < levels; ++i) innermost = innermost->add_include_objects();
        innermost->set_id(7);
        return Codec::Encode(outermost);
    };
    EXPECT_TRUE(Codec::Parse<Map_object_data>(nested(64)));
    EXPECT_FALSE(Codec::Parse<Map_object_data>(nested(65)));

    for (std::string_view bytes : {
             std::string_view("\x08", 1),                                               // ends inside a field
             std::string_view("\x0a\x05\x08\x01", 4),                                   // ends inside a record
             std::string_view("\x08\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01", 12),  // a number that is too long
             std::string_view("\0\x01", 2),                                             // field 0
             std::string_view("\x0c", 1),      // the end of a group that did not begin
             std::string_view("\x0e\x01", 2),  // an unknown wire type
         }) {
        EXPECT_FALSE(Codec::Parse<Friend_data_list>(bytes)) << testing::PrintToString(bytes);
    }
}

TEST(Codec, ReadsTheRecordInsideAnAnyWhateverItsTypeUrl)
{
    Activity_roulette_data roulette;
    FillMessage(roulette);
    Activity_base_data activity;
    activity.mutable_any_data()->set_type_url("type.googleapis.com/GameProto.Login_data");
    activity.mutable_any_data()->set_value(Codec::Encode(roulette));
    auto record = Codec::Payload<Activity_roulette_data>(activity.any_data());
    ASSERT_TRUE(record);
    EXPECT_EQ(Codec::Encode(*record), Codec::Encode(roulette));
}

TEST(Codec, WritesJsonInThreeForms)
{
    Login_data data;
    data.set_data_save_index(4);
    data.mutable_plunder_data();
    using Json = Codec::Json;
    EXPECT_EQ(Codec::ToJson(data, Json::Diagnostic), R"({"dataSaveIndex":4,"plunderData":{}})");

    Login_event login;
    login.set_type(PLATFORM_TYPE_GUEST_ANDRIOD);
    login.set_account("a\"b\n");
    login.set_password("secret");
    login.set_platform("secret");
    login.set_time(1700000000000);
    std::string log = Codec::ToJson(login, Json::Log);
    EXPECT_EQ(log.substr(0, 50), R"({"Type":"GuestAndriod","Account":"a\"b\u000A","Ver)");
    EXPECT_NE(log.find(R"("Time":1700000000000)"), log.npos);
    EXPECT_EQ(log.find("secret"), log.npos);

    Login_data bare;
    EXPECT_NE(Codec::ToJson(bare, Json::Log).find(R"("GameData":null)"), std::string::npos);

    Id_card_cert_event identity;
    identity.set_id_card("11010519491231002X");
    EXPECT_EQ(Codec::ToJson(identity, Json::Log), "{}");

    Mail_data letter;
    letter.mutable_contact_us()->set_value("secret");
    EXPECT_EQ(Codec::ToJson(letter, Json::Log).find("secret"), std::string::npos);

    GameToken::Push_token_request token;
    token.set_userid(12);
    token.set_platform(GameToken::PUSH_PLATFORM_GOOGLE);
    EXPECT_EQ(Codec::ToJson(token, Json::Plain),
              R"({"userId":12,"platform":1,"token":"","system":"","country":"","packageName":""})");
}

TEST(Codec, ShortensTheNamesOfEnumerators)
{
    struct {
        std::string name, expected;
    } const cases[] = {
        {Codec::ShortName(GAME_COMMON_STATUS_LESS_DIAMOND), "LessDiamond"},
        {Codec::ShortName(RechargeProto::RECHARGE_PLATFORM_4399PAY_CN), "_4399PayCn"},
        {Codec::ShortName(MERGE_MONSTER_LEVEL_1), "_1"},
        {Codec::ShortName(ACTIVITY_MARKET), "ActivityMarket"},
        {Codec::ShortName(Game_common_status(999)), "999"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.name, c.expected);
    const auto* type = Platform_type_descriptor();
    EXPECT_EQ(Codec::NumberOf(type, "GuestAndriod"), PLATFORM_TYPE_GUEST_ANDRIOD);
    EXPECT_EQ(Codec::NumberOf(type, "999"), 999);
    EXPECT_EQ(Codec::NumberOf(type, "Nobody"), std::nullopt);
}
