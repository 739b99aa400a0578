#include "engine/motion/Particles.h"
#include "engine/Names.h"
#include "engine/scene/Scene.h"
#include "game/core/ModelLayers.h"
#include "game/tables/PlayerRows.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/SharedLooks.h"
#include "tests/TestGame.h"

namespace {

TEST(SharedLooks, EveryRarityHasAColour)
{
    TestGame game;
    EXPECT_EQ(SharedLooks::RarityToColor(1), Color::Hex(0xD3C4AD));
    EXPECT_EQ(SharedLooks::RarityToColor(7), Color::Hex(0xD800CB));
    EXPECT_EQ(SharedLooks::RarityToOutlineColor(7), Color::Hex(0x7D0B76));
}

TEST(SharedLooks, MissingPicturesAreReplaced)
{
    TestGame game;
    game.Row<HeadIconData>(1);
    EXPECT_EQ(AvatarComponent::GetGameAvatarSprite(1)->name, "avatar_1");
    EXPECT_EQ(SharedLooks::GetLeagueIcon(-1)->name, "not_in_league");
    EXPECT_EQ(SharedLooks::GetMonsterAvatar(987654)->name, "tempObject");
    EXPECT_EQ(SharedLooks::GetMonsterAvatar(50105)->name, "50105");
    Sprite portrait = *Sprites::Get("50105");
    portrait.name = "50105_01";
    Sprites::Add(portrait);
    EXPECT_EQ(SharedLooks::GetMonsterAvatar(50105)->name, "50105_01");
}

TEST(ModelLayers, MovesAModelToAPanelsLayerAndBack)
{
    TestGame game;
    engine::SortingLayers().Set({"Default", "UI", "Object", "Floating"});
    Node* model = Scene::Root()->AddChild("model");
    auto add = [&](auto* drawing, const char* layer, int32_t order) {
        drawing->SetSortingLayer(engine::SortingLayers().Number(layer));
        drawing->SetOrder(order);
        return drawing;
    };
    engine::Drawing* all[] = {add(model->AddChild("body")->Add<SpriteView>(), "Object", 5),
                              add(model->AddChild("tip")->Add<SpriteView>(), "Floating", 7),
                              add(model->AddChild("sparks")->Add<engine::Particles>(), "Object", 6)};
    auto orders = [&] { return std::vector<int32_t>{all[0]->Order(), all[1]->Order(), all[2]->Order()}; };

    LayerSaveData before = ModelLayers::GetLayerData(model);
    ModelLayers::ChangeRenderLayer(model, "UI", 100);
    EXPECT_EQ(orders(), (std::vector<int32_t>{100, 104, 100}));
    EXPECT_EQ(all[1]->SortingLayer(), 1);
    ModelLayers::SetLayerData(before);
    EXPECT_EQ(orders(), (std::vector<int32_t>{5, 7, 6}));
    EXPECT_EQ(all[1]->SortingLayer(), 3);
}

}  // namespace
