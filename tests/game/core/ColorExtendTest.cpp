#include "game/core/ColorExtend.h"

#include "game/core/FileUtilAddon.h"
#include "game/core/HashUtil.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using engine::Color;

TEST(ColorExtend, FindsAColourAnywhereInTheText)
{
    const Color green = Color::Hex(0x86A15C);
    for (const char* text : {"86A15C", "#86a15c", "86A15CFF", "the colour #86A15C!"}) {
        EXPECT_EQ(ColorExtend::ParseHexString(text), green) << text;
    }
    EXPECT_EQ(ColorExtend::ParseHexAplaString("#86A15C80"), green.WithAlpha(128 / 255.0f));
    EXPECT_EQ(ColorExtend::ParseHexAplaString("86A15C"), Color::Hex(0));
    EXPECT_EQ(ColorExtend::ParseHexString("12345 678"), Color::Hex(0));
    EXPECT_TRUE(TestLog::Contains("Input: 12345 678 is not valid hex color string"));
}

TEST(FileUtilAddon, WritesSizesWithTheirUnits)
{
    const std::vector<std::pair<int64_t, std::string>> cases{
        {0, "0Bytes"},    {-5000, "-5000Bytes"},          {1024, "1024Bytes"}, {1536, "1KB"}, {1048577, "1024KB"},
        {3 << 20, "3MB"}, {int64_t(5000) << 40, "5000TB"}};
    for (const auto& [size, text] : cases) EXPECT_EQ(FileUtilAddon::GetFileSizeString(size), text);
}

TEST(HashUtil, ComputesMd5SumsOfFilesAndTexts)
{
    TestGame game;
    const std::string path = engine::Files::Persistent("picture");
    EXPECT_EQ(HashUtil::ComputeMD5(path), "");
    engine::Files::Write(path, "abc");
    EXPECT_EQ(HashUtil::ComputeMD5(path), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(HashUtil::ComputeMD5WithString("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(HashUtil::ComputeMD5WithString(""), "");
}

TEST(HashUtil, ListsTheFilesOfAFolderSortedByTheirOwnNames)
{
    TestGame game;
    const std::string folder = engine::Files::Persistent("archives");
    for (const char* name : {"b.zip", "maps/a.zip", "b.zip.manifest", "b.zip.meta", "list.txt"}) {
        engine::Files::Write(folder + "/" + name, "abc");
    }
    const std::string list = HashUtil::ComputeVersionAndHash(folder, "list.txt", HashUtil::HashType::SHA1);
    EXPECT_EQ(list.substr(strlen("20240305070809")),
              "\r\nmaps/a.zip|a9993e364706816aba3e25717850c26c9cd0d89d|3"
              "\r\nb.zip|a9993e364706816aba3e25717850c26c9cd0d89d|3");
    EXPECT_EQ(engine::Files::Read(folder + "/list.txt"), list);
}
