#include "bench/Compare.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/scene/Area.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Image.h"

using namespace engine;

namespace {

class Counting : public Component {
public:
    void Update() override { updates++; }
    int updates = 0;
};

void Updating()
{
    Game game;
    std::vector<Component*> components;
    for (int i = 0; i < 2000; i++) components.push_back(Scene::Root()->AddChild("thing")->Add<Counting>());
    Scene::StartPending();
    bench::Compare(
        "2,000 Update", 2, [] { Scene::Update(); },
        [&] {
            for (Component* component : components) component->Update();
        });
}

// As large as a Node, and an Owner like it.
struct BareNode : Owner {
    std::string name = "frame";
    char rest[sizeof(Node) - sizeof(Owner) - sizeof(std::string)] = {};
};

void Making()
{
    Game game;
    std::string lines = "node Bench\n";
    for (int i = 0; i < 149; i++) lines += Format("  img frame {0} 0 110 110\n", i);
    Templates::Read(lines, "bench");
    bench::Compare(
        "150-node template", 4,
        [] {
            Templates::Make("Bench", Scene::Root())->Destroy();
            Scene::EndFrame();
        },
        [] {
            struct {
                std::unique_ptr<BareNode> node;
                std::unique_ptr<Area> area;
                std::unique_ptr<Image> image;
            } made[150];
            for (auto& one : made) {
                one.node = std::make_unique<BareNode>();
                one.area = std::make_unique<Area>(*Scene::Root());
                one.image = std::make_unique<Image>();
            }
        });
}

const bench::Rows rows([] {
    Updating();
    Making();
});

}  // namespace
