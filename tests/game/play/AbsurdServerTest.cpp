#include <gtest/gtest.h>
#include <network.pb.h>

#include <bit>
#include <iostream>

#include "engine/core/Log.h"
#include "game/core/ConnectionConfig.h"
#include "game/net/MsgTool.h"
#include "game/net/ReplyRule.h"
#include "server/Conversations.h"
#include "tests/game/play/CarelessPlayer.h"

namespace {

using google::protobuf::FieldDescriptor;

constexpr int64_t numbers[] = {0, -1, INT32_MAX, INT64_MAX, 987654};

// Gives one field, at any depth, a value that no sound server would send. Returns what it did.
std::string MakeAbsurd(google::protobuf::Message& message, CarelessPlayer& player)
{
    const auto& type = *message.GetDescriptor();
    const auto& fields = *message.GetReflection();
    if (type.field_count() == 0) return std::string(type.name());
    if (auto* packed = dynamic_cast<google::protobuf::Any*>(&message)) {
        const std::string name = packed->type_url().substr(packed->type_url().rfind('/') + 1);
        const auto* inside = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(name);
        if (!inside) return "nothing";
        std::unique_ptr<google::protobuf::Message> content(
            google::protobuf::MessageFactory::generated_factory()->GetPrototype(inside)->New());
        packed->UnpackTo(content.get());
        const std::string what = MakeAbsurd(*content, player);
        packed->PackFrom(*content);
        return what;
    }
    const FieldDescriptor* field = type.field(int(player.Dice(uint32_t(type.field_count()))));
    const std::string name = engine::Format("{0}.{1}", type.name(), field->name());
    const int count = field->is_repeated() ? fields.FieldSize(message, field) : 0;
    if (count && player.Dice(4) == 0) {
        fields.ClearField(&message, field);
        return name + " without entries";
    }
    if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
        if (!field->is_repeated()) return name + " " + MakeAbsurd(*fields.MutableMessage(&message, field), player);
        if (!count) return name + " " + MakeAbsurd(*fields.AddMessage(&message, field), player);
        auto& entry = *fields.MutableRepeatedMessage(&message, field, int(player.Dice(uint32_t(count))));
        if (player.Dice(4)) return name + " " + MakeAbsurd(entry, player);
        fields.AddMessage(&message, field)->CopyFrom(entry);
        return name + " with an entry twice";
    }
    // The client reads these as the field itself. The last value counts; in a list it is added.
    auto& added = *fields.MutableUnknownFields(&message);
    if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING) {
        const std::string text(player.Dice(2) * 100'000, '7');
        added.AddLengthDelimited(field->number(), text);
        return name + " with another text";
    }
    const int64_t number = numbers[player.Dice(std::size(numbers))];
    added.AddVarint(field->number(), uint64_t(number));
    added.AddFixed32(field->number(), std::bit_cast<uint32_t>(float(number)));
    return name + " = " + std::to_string(number);
}

// Makes about one in `every` of these messages of the server absurd.
std::string Forge(const std::string& bytes, uint32_t every, CarelessPlayer& player)
{
    const ConnectionConfig& config = ConnectionConfig::Get();
    std::string forged;
    for (MsgData& sent : MsgTool(config.encryptMap, config.decryptMap).Decode(bytes)) {
        const ReplyRule* rule = ReplyRule::Find(sent.cmd);
        // Answers that are only a status would just load the game again, which is bad luck enough (see BadLuck.cpp).
        const bool isStatus = rule && rule->type == &GameProto::Game_common_response::default_instance();
        if (rule && sent.data && !isStatus && player.Dice(every) == 0) {
            std::string what = "the server's time";
            if (rule->type) {
                std::unique_ptr<google::protobuf::Message> message(rule->type->New());
                message->ParseFromString(*sent.data);
                what = MakeAbsurd(*message, player);
                sent.data = message->SerializeAsString();
            } else {
                sent.data = std::to_string(numbers[player.Dice(std::size(numbers))]);
            }
            std::cout << "The server sends " << what << std::endl;
        }
        forged += conversations::Frame(sent);
    }
    return forged;
}

// Makes one word or number absurd in about one of `every` web pages.
std::string ForgePage(std::string page, uint32_t every, CarelessPlayer& player)
{
    if (page.empty() || player.Dice(every)) return page;
    constexpr std::string_view edges = "\",:|[]{}\n\r";
    size_t begin = page.find_last_of(edges, player.Dice(uint32_t(page.size()))) + 1;
    size_t end = std::min(page.find_first_of(edges, begin), page.size());
    const bool isQuoted = begin > 0 && page[begin - 1] == '"' && page[end] == '"';
    if (isQuoted && player.Dice(2)) begin--, end++;
    const std::string absurd[] = {"", "null", "[]", "-1", std::to_string(INT64_MAX), std::string(100'000, '7')};
    const std::string& value = absurd[player.Dice(std::size(absurd))];
    std::cout << "The web server sends " << value.substr(0, 20) << " instead of " << page.substr(begin, end - begin)
              << std::endl;
    return page.replace(begin, end - begin, value);
}

}  // namespace

// Players of a server that now and then sends an absurd value. The game may do anything but crash, stand still or fill
// the memory, and a sound server must find it playable again. PLAYERS=100 ./test AbsurdServers plays more of them, and
// PLAYERS=7-7 repeats the seventh.
class AbsurdServers : public testing::TestWithParam<uint32_t> {};

TEST_P(AbsurdServers, LeaveTheGamePlayable)
{
    CarelessPlayer player(GetParam());
    for (int round = 0; round < 6 && !HasFailure(); round++) {
        const uint32_t every = player.Dice(12) + 2;
        player.forges = [&](const std::string& bytes) { return Forge(bytes, every, player); };
        player.forgesPage = [&](std::string page) { return ForgePage(std::move(page), every, player); };
        if (player.Dice(2)) player.StartProgram();
        for (int time = 0; time < 4; time++) {
            player.ComeHome();  // away from what the last errors have opened
            // The game catches exceptions, but some acts call it directly.
            engine::Guard("an act", [&] { player.Play(6); });
        }
        player.forges = player.forgesPage = {};
        engine::Log::TakeKept();  // the game has caught these exceptions
        std::cout << "The server is sound again" << std::endl;
        player.StartProgram();
        player.ComeHome();  // first the player may read that this server does not know an account
        player.Arrive();
        player.ComeHome();
        EXPECT_TRUE(CarelessPlayer::IsAtHome()) << CarelessPlayer::TopPanel() << " stays open\n" << player.story;
    }
}

INSTANTIATE_TEST_SUITE_P(Seeds, AbsurdServers, testing::ValuesIn(CarelessPlayer::Numbers(2)),
                         testing::PrintToStringParamName());
