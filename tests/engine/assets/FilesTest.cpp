#include "engine/assets/Files.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include "engine/assets/Bytes.h"

using engine::Files;
using engine::ScratchFolder;

TEST(Files, ReplacingWriteCutShortLeavesTheOldFileWhole)
{
    ScratchFolder folder;
    std::string path = folder.Path("save/island.dat");
    ASSERT_TRUE(Files::Write(path, "old"));

    // From here on, no file can grow beyond four bytes: the system cuts longer writes short.
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    auto handler = std::signal(SIGXFSZ, SIG_IGN);
    rlimit small{4, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    bool written = Files::Write(path, "new and longer");
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);

    EXPECT_FALSE(written);
    EXPECT_EQ(Files::Read(path), "old");
    EXPECT_EQ(Files::List(folder.Path(), "*", true), std::vector<std::string>{"save/island.dat"});
    EXPECT_TRUE(Files::Write(path, "new and longer"));
    EXPECT_EQ(Files::Read(path), "new and longer");
}

TEST(Files, PartsAreChangedAndAddedInPlace)
{
    ScratchFolder folder;
    std::string path = folder.Path("log.bin");
    EXPECT_TRUE(Files::WriteAt(path, 2, "cd"));
    EXPECT_TRUE(Files::WriteAt(path, 0, "ab"));
    EXPECT_TRUE(Files::Append(path, "ef"));
    EXPECT_EQ(Files::Read(path), "abcdef");
}

TEST(Files, TextsLoseTheirByteOrderMark)
{
    ScratchFolder folder;
    ASSERT_TRUE(Files::WriteText(folder.Path("a"), "龙", true));
    EXPECT_EQ(Files::Size(folder.Path("a")), 6);
    EXPECT_EQ(Files::ReadText(folder.Path("a")), "龙");
    EXPECT_EQ(Files::ReadText(folder.Path("b")), std::nullopt);
}

TEST(Files, FoldersAreListedByPatternMovedAndDeletedWithAllTheyHold)
{
    ScratchFolder folder;
    for (const char* name : {"b.txt", "a.txt", "c.bin", "sub/d.txt"}) ASSERT_TRUE(Files::Write(folder.Path(name), ""));
    using Names = std::vector<std::string>;
    EXPECT_EQ(Files::List(folder.Path(), "*.txt"), (Names{"a.txt", "b.txt"}));
    EXPECT_EQ(Files::List(folder.Path(), "?.txt", true), (Names{"a.txt", "b.txt", "sub/d.txt"}));
    EXPECT_TRUE(Files::Move(folder.Path("sub"), folder.Path("new/place")));
    EXPECT_EQ(Files::List(folder.Path("new"), "*", true), Names{"place/d.txt"});
    EXPECT_TRUE(Files::Delete(folder.Path("new")));
    EXPECT_FALSE(Files::Exists(folder.Path("new")));
    EXPECT_EQ(Files::List(folder.Path("new")), Names{});
}

TEST(Files, OnlyOneProgramCanClaimAFile)
{
    ScratchFolder folder;
    EXPECT_TRUE(Files::Claim(folder.Path("new/running")));
    EXPECT_FALSE(Files::Claim(folder.Path("new/running")));
    EXPECT_TRUE(Files::Claim(folder.Path("another")));
}

TEST(Files, NamesCannotLeadOutOfTheirFolder)
{
    EXPECT_EQ(Files::Inside("/data", "maps/a..b.json"), "/data/maps/a..b.json");
    for (std::string name : {"", "/etc/passwd", "../x", "a/../../x", "a/..", "a\\..\\x", "\\x"}) {
        EXPECT_EQ(Files::Inside("/data", name), std::nullopt) << name;
    }
}

TEST(Bytes, NumbersStandLowestByteFirstAndReadingStopsAtTheEnd)
{
    std::string bytes;
    engine::PutNumber(bytes, uint16_t(0x1234));
    engine::PutNumber(bytes, -2);
    EXPECT_EQ(bytes, std::string("\x34\x12\xFE\xFF\xFF\xFF"));
    engine::ByteReader reader(bytes);
    EXPECT_EQ(reader.Number<uint16_t>(), 0x1234);
    EXPECT_EQ(reader.Number<int64_t>(), std::nullopt);
    EXPECT_EQ(reader.Number<int32_t>(), -2);
    EXPECT_EQ(reader.Take(1), std::nullopt);
}

TEST(Bytes, TextsFollowTheirLength)
{
    std::string bytes;
    engine::WriteString(bytes, "abc");
    engine::PutNumber(bytes, -1);
    engine::PutNumber(bytes, 5);
    engine::ByteReader reader(bytes);
    EXPECT_EQ(reader.ReadString(), "abc");
    EXPECT_EQ(reader.ReadString(), "") << "a length below 0";
    EXPECT_EQ(reader.ReadString(), std::nullopt) << "a text that is cut off";
}

TEST(Bytes, DigestsAndBase64AreTheKnownOnes)
{
    EXPECT_EQ(engine::Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(engine::Sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    for (std::string text : {"", "f", "fo", "foo", "\xFF\x01\x02\x03"}) {
        EXPECT_EQ(engine::FromBase64(engine::ToBase64(text)), text);
    }
    EXPECT_EQ(engine::ToBase64("fo"), "Zm8=");
    for (const char* broken : {"Zm8", "Zm 8", "Z=m8", "Z===", "Zm8!", "Zm8v----"}) {
        EXPECT_EQ(engine::FromBase64(broken), std::nullopt) << broken;
    }
}
