#include "game/ui/UISpriteAtlasMgr.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Files.h"
#include "engine/assets/Picture.h"
#include "game/ui/UISpriteLoader.h"
#include "tests/TestGame.h"

namespace {

void Update(const std::string& sprite)
{
    engine::Archive::Create(engine::Files::Persistent("AssetBundle/sprites.zip"),
                            {{"atlas.json", R"({"sprites":[{"name":")" + sprite + R"(","atlas":0,"w":3,"h":3}]})"},
                             {"atlas_0.png", engine::Picture(3, 3).ToPng()}});
    UISpriteAtlasMgr::ReloadSpriteAtlasIni();
}

TEST(UISpriteAtlasMgr, PrefersTheSpriteOfTheNamedGroup)
{
    TestGame game;
    EXPECT_EQ(UISpriteAtlasMgr::LoadSprite("title", AtlasDef::LeagueUI), Sprites::Get("title"));
    Update("League/title");
    EXPECT_EQ(UISpriteAtlasMgr::LoadSprite("title", AtlasDef::LeagueUI)->name, "League/title");
    EXPECT_EQ(UISpriteAtlasMgr::LoadSprite("title", AtlasDef::Shop)->name, "title");
}

TEST(UISpriteAtlasMgr, PanelsShowTheSpritesOfAnUpdate)
{
    TestGame game;
    Templates::Read("panel Early\n  img badge 0 0 40 40 sprite=badge", "test");
    Node* panel = game.Show("Early");
    auto* image = panel->GetWithin<Image>();
    auto old = image->sprite;
    Update("badge");
    EXPECT_EQ(image->sprite, old);
    panel->Add<UISpriteLoader>()->Refresh();
    EXPECT_EQ(image->sprite->region.width, 3);
}

}  // namespace
