#include "game/net/MsgTool.h"

namespace {

// Encrypts each byte as the next higher one.
struct Wire : MsgTool {
    Wire() : MsgTool(Shifted(1), Shifted(255)) {}
    static std::vector<uint8_t> Shifted(int by)
    {
        std::vector<uint8_t> map(256);
        for (int i = 0; i < 256; ++i) map[i] = uint8_t(i + by);
        return map;
    }
};

std::string Text(const std::vector<MsgData>& messages)
{
    std::string text;
    for (const MsgData& m : messages) {
        text += std::to_string(m.cmd) + '/' + std::to_string(m.flow) + '=' + m.data.value_or("none") + ' ';
    }
    return text;
}

// A frame of the message 0x3212 whose header claims this total length, be it true or not.
std::string Crafted(int32_t totalLength, std::string_view payload)
{
    return MsgHeader{.totalLength = totalLength, .cmd = 0x3212, .flow = 1}.GetBytes() + std::string(payload);
}

}  // namespace

TEST(MsgTool, WritesTheFrameThatTheServerExpects)
{
    using namespace std::string_literals;
    Wire wire;
    EXPECT_EQ(wire.Encode({0x3211, 2, "\1\2\3"}),
              "\0\0\0\x12"s
              "AC\0\0\x32\x11\xf7\0\0\0\2\1\1\1\4\2\3\4"s);
    EXPECT_EQ(wire.Encode({0x1001, 1, {}}),
              "\0\0\0\x0b"s
              "AC\0\0\x10\1\0\0\0\0\1"s);
    EXPECT_EQ(wire.Encode({0x1001, 1, ""}).size(), 19u);
    EXPECT_EQ(wire.Encode({0x3211, 2, "\1"}, false),
              "\0\0\0\x10"s
              "AC\0\0\x32\x11\0\0\0\0\2\0\0\0\1\1"s);
}

TEST(MsgTool, JoinsFramesThatArriveInPieces)
{
    Wire wire;
    std::string stream = wire.Encode({1, 2, "first"}) + wire.Encode({3, 4, {}}) + wire.Encode({5, -6, ""});
    std::string all = "1/2=first 3/4=none 5/-6= ";
    for (size_t cut = 0; cut <= stream.size(); ++cut) {
        std::string text = Text(wire.Decode(stream.substr(0, cut)));
        text += Text(wire.Decode(stream.substr(cut)));
        ASSERT_EQ(text, all) << "cut at " << cut;
    }
    std::string text;
    for (char byte : stream) text += Text(wire.Decode({&byte, 1}));
    EXPECT_EQ(text, all);
}

TEST(MsgTool, ReadsOnAfterDamagedFrames)
{
    Wire wire;
    std::string good = wire.Encode({1, 2, "good"});
    EXPECT_EQ(Text(wire.Decode(good + good + "rubbish of some length" + good)), "1/2=good 1/2=good ");
    EXPECT_EQ(Text(wire.Decode(good)), "1/2=good ");

    // A payload too short to hold its own length, and one with a negative length.
    for (const std::string& bad : {Crafted(13, "\1\1"), Crafted(15, "\x81\1\1\1")}) {
        EXPECT_THROW(wire.Decode(good + bad), MsgTool::Damaged);
        EXPECT_EQ(Text(wire.Decode(good)), "1/2=good ");
    }

    // Lengths that are smaller and larger than what follows.
    EXPECT_EQ(Text(wire.Decode(Crafted(17, "\1\1\1\2ab"))), "12818/1=` ");
    EXPECT_EQ(Text(wire.Decode(Crafted(17,
                                       "\1\1\1\x09"
                                       "ab"))),
              "12818/1=`a ");
    EXPECT_EQ(Text(wire.Decode(Crafted(-5, ""))), "12818/1=none ");
}

TEST(MsgTool, RefusesFramesThatAreTooLong)
{
    Wire wire;
    for (int32_t length : {16 << 20, INT32_MAX}) EXPECT_THROW(wire.Decode(Crafted(length, "")), MsgTool::Oversized);
}

TEST(MsgTool, ClearDropsTheIncompleteFrameOfAnEarlierConnection)
{
    Wire wire;
    std::string frame = wire.Encode({1, 2, "good"});
    wire.Decode(frame.substr(0, 17));
    wire.Clear();
    EXPECT_EQ(Text(wire.Decode(frame)), "1/2=good ");
}
