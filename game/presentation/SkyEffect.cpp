#include "game/presentation/SkyEffect.h"

#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"

using engine::Random;

COMPONENT(SkyEffect)

namespace {

constexpr float fullSky = 35;   // average side, in cells, of a map with all clouds; smaller maps have fewer
constexpr Vec2 entrance{2, 1};  // how far outside the view a returning cloud begins

const Rect& View() { return CameraGestureMgr::Instance()->ViewRange(); }

}  // namespace

void SkyEffect::Created()
{
    MapMgr::Event_MapInitialzeLoadFinish().Add(this, &SkyEffect::LayOut);
    CameraGestureMgr::Event_CameraMoved().Add(this, [this](Vec3 way) {
        for (const Layer& layer : layers) {
            for (Node* cloud : layer.clouds) cloud->SetPosition(cloud->Position() + way * layer.follow);
        }
    });
}

void SkyEffect::LayOut()
{
    Random& random = Random::Shared();
    float part = float((MapMgr::MapWidth() + MapMgr::MapHeight()) / 2) / fullSky;
    Vec2 min = View().Min(), max = View().Max();
    for (Layer& layer : layers) {
        while (int32_t(layer.clouds.size()) < layer.count) {
            layer.clouds.push_back(Templates::Make("SkyCloud", node));
            layer.clouds.back()->SetScale(1.5f);
        }
        int32_t flying = engine::RoundToInt(part * float(layer.count));
        for (int32_t i = 0; i < layer.count; i++) {
            Node& cloud = *layer.clouds[size_t(i)];
            cloud.SetActive(i < flying);
            ChangeLook(layer, cloud);
            cloud.SetPosition({random.Float(min.x, max.x), random.Float(min.y, max.y)});
        }
    }
}

void SkyEffect::ChangeLook(const Layer& layer, Node& cloud) const
{
    auto* view = cloud.Get<SpriteView>();
    view->SetSprite(Sprites::Get(Format("{0}-{1}", layer.name, Random::Shared().Int(1, layer.looks + 1))));
    view->SetColor(layer.color);
}

void SkyEffect::Update()
{
    if (Time::Delta() == 0) return;
    for (const Layer& layer : layers) {
        Vec2 end = View().Max() + layer.margin;
        for (Node* cloud : layer.clouds) {
            Vec3 place = cloud->Position() + Vec3(layer.drift, layer.drift);
            cloud->SetPosition(place);
            if (place.x >= end.x || place.y >= end.y) ComeBack(layer, *cloud);
        }
    }
}

// Puts a cloud that has left the view back on its other side: on the left or at the bottom.
void SkyEffect::ComeBack(const Layer& layer, Node& cloud) const
{
    Random& random = Random::Shared();
    Vec2 min = View().Min() - entrance, max = View().Max() - entrance;
    bool fromBelow = random.Int(0, 2) == 0;
    cloud.SetPosition(fromBelow ? Vec3(random.Float(min.x, max.x), min.y) : Vec3(min.x, random.Float(min.y, max.y)));
    ChangeLook(layer, cloud);
}
