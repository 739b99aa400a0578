#include "engine/assets/Picture.h"

#include <gtest/gtest.h>

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Sprite.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

using engine::Picture;
using engine::Pixel;
using engine::Sprites;

namespace {
constexpr Pixel red{255, 0, 0, 255}, green{0, 255, 0, 255}, half{10, 20, 30, 128}, clear{};
}

TEST(Picture, PngKeepsEveryPixelAndJpegNearlyAll)
{
    Picture picture(3, 2, red);
    picture.Set(1, 0, half);
    picture.Set(2, 1, {});
    std::string png = picture.ToPng();
    EXPECT_EQ(Picture::SizeOf(png), (Picture::Size{3, 2}));
    auto back = Picture::Decode(png);
    ASSERT_TRUE(back);
    EXPECT_EQ(back->Pixels(), picture.Pixels());

    std::string jpeg = Picture(40, 30, red).ToJpeg();
    EXPECT_EQ(Picture::SizeOf(jpeg), (Picture::Size{40, 30}));
    auto photo = Picture::Decode(jpeg);
    ASSERT_TRUE(photo);
    EXPECT_NEAR(photo->At(20, 15).r, 255, 3);
    EXPECT_NEAR(photo->At(20, 15).g, 0, 3);
}

TEST(Picture, WhatIsTooLargeOrBrokenIsRefused)
{
    std::string png = Picture(100, 100, red).ToPng();
    EXPECT_TRUE(Picture::Decode(png, "", {.pixels = 10'000}));
    EXPECT_FALSE(Picture::Decode(png, "", {.pixels = 9'999}));
    EXPECT_FALSE(Picture::Decode(png, "", {.bytes = 10}));
    std::string claims = png;
    claims[16] = claims[20] = 0x7F;
    for (const std::string& bytes : {claims, png.substr(0, 20), png.substr(0, 50), std::string("\xFF\xD8\xFF\xE0"),
                                     std::string("GIF89a"), std::string("<svg"), std::string()}) {
        EXPECT_FALSE(Picture::Decode(bytes));
    }
}

// Pictures may come from untrusted sources. These try to get past the size limit: the PNG and the JPEG have a false
// small size where a size usually stands, but the decoder finds the true one. An SVG can contain shapes that take very
// long to draw, whatever its size.
TEST(Picture, AFalseSizeDoesNotGetPastTheLimit)
{
    using namespace std::string_literals;
    std::string png = Picture(100, 100, red).ToPng(), jpeg = Picture(100, 100, red).ToJpeg();
    png.insert(8, "\0\0\0\x08puRe\0\0\0\x0A\0\0\0\x0A\0\0\0\0"s);
    // FF D0 and FF 01 are markers without a length field, and FF FE begins a comment. Code that takes FF 01 for the
    // length of FF D0 jumps into the comment, to a false size of 10 x 10.
    std::string comment(0xFFFD, ' ');
    comment.replace(0xFF01 + 4 - 10, 9, "\xFF\xC0\0\x11\x08\0\x0A\0\x0A"s);
    jpeg.insert(2, "\xFF\xD0\xFF\x01\xFF\xFE\xFF\xFF" + comment);
    std::string svg = R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"></svg>)";
    for (const std::string& bytes : {png, jpeg, svg}) {
        EXPECT_FALSE(Picture::Decode(bytes, "", {.pixels = 9'999})) << bytes.substr(0, 4);
    }
}

TEST(Picture, AnSvgIsDrawnAtTheSizeAskedFor)
{
    std::string svg =
        R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20"><rect width="40" height="20" fill="#0f0"/></svg>)";
    EXPECT_EQ(Picture::SizeOf(svg), (Picture::Size{40, 20}));
    EXPECT_EQ(Picture::DecodeSvg(svg, {})->At(39, 19), green);
    auto larger = Picture::DecodeSvg(svg, {120, 100});
    ASSERT_TRUE(larger);
    EXPECT_EQ(larger->GetSize(), (Picture::Size{120, 60}));
    EXPECT_EQ(larger->At(118, 58), green);
}

TEST(Picture, ScalingDoesNotDarkenEdgesBesideClearPixels)
{
    Picture picture(4, 1, clear);
    picture.Set(0, 0, red);
    picture.Set(1, 0, red);
    picture.Set(2, 0, red);
    Picture half = picture.Scaled(2, 1);
    EXPECT_EQ(half.At(0, 0), red);
    EXPECT_EQ(half.At(1, 0), (Pixel{255, 0, 0, 128}));

    EXPECT_EQ(picture.Scaled(8, 1).At(5, 0), (Pixel{255, 0, 0, 191}));
}

TEST(Picture, CuttingBeyondTheEdgeGivesClearPixels)
{
    Picture cut = Picture(2, 2, red).Cut(1, 1, 2, 2);
    EXPECT_EQ(cut.Pixels(), (std::vector<Pixel>{red, clear, clear, clear}));
}

TEST(Sprites, AMissingOneIsInvisibleAndLoggedOnce)
{
    engine::ScratchFolder folder;
    engine::Game game;
    engine::Files::SetFolders({.packaged = folder.Path()});
    std::vector<std::string> lines;
    engine::Log::SetHook([&](auto text, auto, auto) { lines.emplace_back(text); });
    auto missing = Sprites::Get("dragon_9");
    auto again = Sprites::Get("dragon_9");
    engine::Log::SetHook(nullptr);

    EXPECT_FALSE(Sprites::Exists("dragon_9"));
    EXPECT_EQ(missing, again);
    EXPECT_EQ(missing->name, "dragon_9");
    EXPECT_EQ(missing->texture->Pixels().At(0, 0).a, 0);
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_NE(lines[0].find("dragon_9"), std::string::npos);
}

TEST(Sprites, ComeFromTheirAtlasesAndLaterArchivesReplaceThem)
{
    engine::ScratchFolder folder;
    std::string list = R"({"sprites":[{"name":"coin","atlas":0,"x":1,"y":2,"w":32,"h":16,"pivot":[0.5,0],)"
                       R"("border":[1,2,3,4],"units":32},{"name":"gem","atlas":0,"x":0,"y":0,"w":4,"h":4}]})";
    engine::Archive::Create(folder.Path("sprites.zip"),
                            {{"atlas.json", list}, {"atlas_0.png", Picture(64, 32, red).ToPng()}});
    engine::Archive::Create(folder.Path("update/new.zip"),
                            {{"atlas.json", R"({"sprites":[{"name":"gem","atlas":3,"w":2,"h":2}]})"},
                             {"atlas_3.png", Picture(2, 2, green).ToPng()}});
    engine::Game game;
    engine::Files::SetFolders({.packaged = folder.Path()});

    auto coin = Sprites::Get("coin");
    EXPECT_EQ(coin->region, (engine::Rect{1, 2, 32, 16}));
    EXPECT_EQ(coin->Size(), (engine::Vec2{1, 0.5}));
    EXPECT_EQ(coin->pivot, (engine::Vec2{0.5, 0}));
    EXPECT_EQ(coin->border, (engine::Edges{1, 2, 3, 4}));
    auto gem = Sprites::Get("gem");
    EXPECT_EQ(gem->texture, coin->texture);

    EXPECT_TRUE(Sprites::AddArchive(folder.Path("update/new.zip")));
    EXPECT_EQ(Sprites::Get("gem")->texture->Pixels().At(0, 0), green);
    EXPECT_EQ(gem->texture->Pixels().At(0, 0), red);
}

TEST(Sprites, APictureThatStatesAnImpossibleSizeIsRefused)
{
    std::string png = Picture(1, 1).ToPng();
    png[17] = png[21] = 1;  // 65537 x 65537 pixels
    EXPECT_THROW(engine::Texture("test", png), std::runtime_error);
}

TEST(Sprites, FreedPixelsAreDecodedAgain)
{
    engine::Game game;
    // Decoded, the two pictures take more memory than Tidy() allows, so it frees the pixels of the one that was not
    // used lately.
    engine::Texture first("first", Picture(3000, 3000, red).ToPng()),
        second("second", Picture(3000, 3000, green).ToPng());
    EXPECT_EQ(first.Pixels().At(1, 1), red);
    engine::Time::BeginFrame(60);
    EXPECT_EQ(second.Pixels().At(1, 1), green);
    engine::Texture::Tidy();
    EXPECT_EQ(first.Pixels().At(1, 1), red);
    EXPECT_EQ(second.Pixels().At(1, 1), green);
}
