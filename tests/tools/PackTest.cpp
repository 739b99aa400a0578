#include <filesystem>

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Sprite.h"
#include "engine/audio/SoundClip.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/map/records/MapDataCache.h"
#include "tools/pack/Layout.h"
#include "tools/pack/Line.h"
#include "tools/pack/MapPicture.h"
#include "tools/pack/SoundArchive.h"
#include "tools/pack/Sprite.h"

namespace {

std::string Complaint(const std::function<void()>& work)
{
    try {
        work();
        return "none";
    } catch (const pack::Failure& failure) {
        return failure.what();
    }
}

std::vector<pack::Recipe> Recipes(std::string_view text) { return ReadRecipes(pack::Line::Read("list.txt", text)[0]); }

}  // namespace

TEST(Pack, MessagesAboutSpritesNameFileLineAndFault)
{
    const std::pair<const char*, const char*> cases[] = {
        {"# no fault\n\ncoin 🪙 size=1.2", "none"},
        {"coin 🪙 siez=1.2", "list.txt:1: unknown key: siez"},
        {"# coins\ncoin 🪙 size=large", "list.txt:2: not a number: large"},
        {"coin 🪙 hue=1 hue=2", "list.txt:1: the key hue is given twice"},
        {"coin 🪙 tint=red", "list.txt:1: not a colour like #RRGGBB: red"},
        {"coin 🪙 base=wood", "list.txt:1: unknown base: wood"},
        {"frame border=1,2", "list.txt:1: a border has one number or four: left, top, right, bottom"},
        {"coin 🪙 💰", "list.txt:1: only chains have several glyphs"},
        {"coin_5..1 🪙", "list.txt:1: levels count upwards: coin_5..1"},
        {"coin.. 🪙", "list.txt:1: levels are written like flower_1..10: coin.."},
        {"coin 🪙 size=0", "list.txt:1: a size is above 0"},
        {"\n\nsize=2", "list.txt:3: a line begins with a name"},
    };
    for (auto& [text, fault] : cases) {
        EXPECT_EQ(Complaint([&, text = text] { Recipes(text); }), fault) << text;
    }
}

TEST(Pack, OneLineDescribesAWholeChain)
{
    auto chain = Recipes("bug_1..10 🐛 🐌 🐞 🐝 🦋/205 companion=🌼 free=7");
    ASSERT_EQ(chain.size(), 10u);
    EXPECT_EQ(chain[0].name, "bug_1");
    EXPECT_EQ(chain[9].name, "bug_10");
    std::string glyphs, companions, bases;
    for (const pack::Recipe& level : chain) {
        glyphs += level.source;
        companions += level.companion.empty() ? "-" : level.companion;
        bases += level.hover > 0 ? "~" : level.base.empty() ? "-" : level.base.substr(0, 2);
    }
    EXPECT_EQ(glyphs, "🐛🐛🐌🐌🐞🐞🐝🐝🦋🦋");
    EXPECT_EQ(companions, "-🌼-🌼-🌼-🌼-🌼");
    EXPECT_EQ(bases, "---sososo~~~~");
    EXPECT_FLOAT_EQ(chain[2].size, 1.35f);
    EXPECT_EQ(chain[9].color, 205);
    EXPECT_FALSE(chain[7].color);
}

TEST(Pack, SpritesNeverOverlapInTheirAtlases)
{
    struct Box {
        pack::Layout::Place place;
        int width, height;
    };
    std::vector<Box> boxes;
    pack::Layout layout(256);
    uint32_t random = 7;
    int area = 0;
    for (int i = 0; i < 300; ++i) {
        random = random * 1664525 + 1013904223;
        int width = 1 + int(random >> 8) % 60, height = 1 + int(random >> 20) % 60;
        boxes.push_back({layout.Add(width, height), width, height});
        area += width * height;
    }
    boxes.push_back({layout.Add(256, 256), 256, 256});

    for (size_t i = 0; i < boxes.size(); ++i) {
        const Box& a = boxes[i];
        EXPECT_TRUE(a.place.x >= 0 && a.place.y >= 0 && a.place.x + a.width <= 256);
        EXPECT_LE(a.place.y + a.height, layout.UsedHeight(a.place.page));
        for (size_t j = 0; j < i; ++j) {
            const Box& b = boxes[j];
            bool apart = a.place.page != b.place.page || a.place.x >= b.place.x + b.width ||
                         b.place.x >= a.place.x + a.width || a.place.y >= b.place.y + b.height ||
                         b.place.y >= a.place.y + a.height;
            ASSERT_TRUE(apart) << "box " << i << " overlaps box " << j;
        }
    }
    // At most a third of the atlases may stay empty.
    EXPECT_LE(layout.Pages() - 1, area * 3 / 2 / (256 * 256) + 1);
}

TEST(Pack, TheGameReadsWhatWasPacked)
{
    auto frame = engine::Sprites::Get("panel_bg");
    EXPECT_EQ(frame->border, (engine::Edges{46, 46, 46, 46}));
    EXPECT_EQ(frame->texture->Pixels().At(int(frame->region.x) + 48, int(frame->region.y) + 48),
              (engine::Pixel{0xFF, 0xF5, 0xE0, 0xFF}));
    auto dragon = engine::Sprites::Get("dragon_wave_9");
    EXPECT_NEAR(dragon->Size().y, 2.04f, 0.05f);
    EXPECT_LT(dragon->pivot.y, 0) << "the dragon does not hover above its place";
    EXPECT_EQ(engine::Sprites::Get("50309")->region, dragon->region) << "the dragon's id finds another sprite";
    EXPECT_NEAR(engine::SoundClip::Find("sfx_bgm")->seconds, 120, 0.001);
}

TEST(Pack, MusicLastsAsLongAsItsNotes)
{
    auto music = [](const char* text) { return pack::MakeSound(pack::Line::Read("music.txt", text)); };
    auto song = music(
        "song tempo=60 order=A,B,A loud=-18\n"
        "  A harp C4 E4:2 . \n"
        "  A pad  C4+E4:4\n"
        "  B bass A2:2\n");
    EXPECT_EQ(song.samples.size(), size_t(5 * pack::soundRate));
    EXPECT_NEAR(pack::Loudness(song), -18, 0.01f);

    const std::pair<const char*, const char*> cases[] = {
        {"song tempo=60\n  A harp C4\n  A pad C4:2",
         "music.txt:3: this part lasts 2 half beats, the first of its section 1"},
        {"song tempo=60 order=B\n  A harp C4", "music.txt:1: unknown section: B"},
        {"song tempo=60\n  A harp H4", "music.txt:2: not a pitch: H4"},
        {"click\n  horn C4 0.1", "music.txt:2: unknown timbre: horn"},
    };
    for (auto& [text, fault] : cases) {
        EXPECT_EQ(Complaint([&, text = text] { music(text); }), fault) << text;
    }
}

TEST(Pack, MapsAreReadFromPictures)
{
    std::string picture =
        "ground\n  ~ 2\n  3 2\n"
        "dead\n  ~ .\n  1 .\n"
        "key A 101\nlocks\n  ~ A\n  . .\n"
        "key f 201\nthings\n  ~  .\n  f3 .\n";
    auto map = engine::FromJson<MapDataCache>(pack::ReadMapPicture("isle.txt", picture));
    EXPECT_EQ(map.width, 2);
    EXPECT_EQ(map.playerDataList, (std::vector<MapGridGameData>{{0, 0, 1, 3, 0, 20103, 1, 0},
                                                                {0, 1, 0, 0, 0, 0, 0, 0},
                                                                {1, 0, 1, 2, 0, 0, 0, 0},
                                                                {1, 1, 1, 2, 0, 0, 0, 101}}));
    EXPECT_EQ(Complaint([&] { pack::ReadMapPicture("isle.txt", picture + "  m1 ."); }),
              "isle.txt:15: the sign m1 has no key");
    EXPECT_EQ(Complaint([&] { pack::ReadMapPicture("isle.txt", picture + "  f1"); }),
              "isle.txt:15: this row is not as long as the first one");
    EXPECT_EQ(Complaint([&] { pack::ReadMapPicture("isle.txt", picture + "  f1 ."); }),
              "isle.txt: the picture things has not as many rows as the ground");
    EXPECT_EQ(Complaint([&] { pack::ReadMapPicture("isle.txt", picture + "things\n  ~ .\n  . ."); }),
              "isle.txt:15: the picture things is given twice");
    const std::string twice = engine::text::Replace(picture, "key f 201\n", "key f 201\nkey f 208\n");
    EXPECT_EQ(Complaint([&] { pack::ReadMapPicture("isle.txt", twice); }), "isle.txt:12: the key f is given twice");
    EXPECT_EQ(Complaint([&] { pack::ReadMapPicture("isle.txt", "key f 208\n" + picture); }), "none")
        << "a later picture may use a letter anew";
}

TEST(Pack, LeavesOutTheCopiesThatEditorsKeep)
{
    const engine::ScratchFolder folder;
    for (const char* name : {"ui/mail.ui", "ui/mail.ui~", "ui/mail.ui.bak", "ui/mail.old.ui", "ui/.mail.ui.swp"}) {
        ASSERT_TRUE(engine::Files::Write(folder.Path(name), "panel MailUI"));
    }
    const std::string pack = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "tools/pack";
    ASSERT_EQ(std::system(engine::Format("'{0}' folder '{1}' '{1}.zip'", pack, folder.Path("ui")).c_str()), 0);
    EXPECT_EQ(engine::Archive::Open(folder.Path("ui.zip"))->Names(), std::vector<std::string>{"mail.ui"});
}
