#include "engine/ui/Font.h"

#include "engine/assets/Texture.h"

using namespace engine;

// The sum of the opacity of a letter's pixels, as a measure of how bold it is drawn.
static int Ink(const Glyph& glyph)
{
    int ink = 0;
    for (int y = 0; y < int(glyph.part.height); y++) {
        for (int x = 0; x < int(glyph.part.width); x++) {
            ink += glyph.texture->Pixels().At(int(glyph.part.x) + x, int(glyph.part.y) + y).a;
        }
    }
    return ink;
}

TEST(Font, WidthsDependOnTheSizeAloneAndPicturesAlsoOnTheScreen)
{
    Font& font = Font::Body();
    EXPECT_FLOAT_EQ(font.Advance(U'龙', 22), 22);
    EXPECT_FLOAT_EQ(font.Width(U"合成", 30), 60);
    EXPECT_NEAR(font.Width(U"Dragon", 100), 10 * font.Width(U"Dragon", 10), 0.01);

    Glyph one = font.Get(U'龙', 24, 0, 1), two = font.Get(U'龙', 24, 0, 2);
    EXPECT_NEAR(one.box.width, two.box.width, 1);
    EXPECT_GT(two.part.width, 1.8f * one.part.width);
    EXPECT_LT(one.box.y, 0);  // reaches below the base line
    EXPECT_GT(one.box.Max().y, 18);

    Glyph edge = font.Get(U'龙', 24, 3, 1);
    EXPECT_NEAR(edge.box.x, one.box.x - 3, 1);
    EXPECT_NEAR(edge.box.width, one.box.width + 6, 1.5);
    EXPECT_GT(Ink(edge), 1.5f * float(Ink(one)));
    EXPECT_EQ(font.Get(U' ', 24, 0, 1).texture, nullptr);
}

TEST(Font, MissingLettersComeFromOtherFontsOrAreBoxes)
{
    EXPECT_GT(Ink(Font::Body().Get(U'Ć', 40, 0, 1)), Ink(Font::Body().Get(U'C', 40, 0, 1)))
        << "the letter is thinner than its neighbours in a name";
    Glyph missing = Font::Title().Get(0xF0000, 40, 0, 1);
    ASSERT_TRUE(missing.texture);
    EXPECT_GT(missing.box.width, 10);
    EXPECT_NE(Ink(Font::Body().Get(U'\u0634', 40, 0, 1)), Ink(Font::Body().Get(U'\u0644', 40, 0, 1)))
        << "two Arabic names look the same";
}
