#include "engine/desktop/Screenshot.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Scene.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"

TEST(MapBuild, MakesTheMapThatWasDescribed)
{
    std::vector<std::string> drawn{"~~~~~~", "~##dd~", "~#dda~", "~a..a~", "~~~~~~"};
    SmallMap game(drawn, {{'a', 10101}});
    EXPECT_EQ(game.Picture(), drawn);
    engine::Scene::Root()->AddChild("Camera")->Add<engine::Camera>()->node->SetPosition({0, 4});
    game.Step(0.1);
    engine::Screenshot::Save("/tmp/map1.png");
}
