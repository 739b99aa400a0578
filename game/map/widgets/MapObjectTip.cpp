#include "game/map/widgets/MapObjectTip.h"

#include "game/core/ComponentPool.h"

COMPONENT(MapObjectTip)

namespace {

constexpr float unitsOfText = 0.01f;  // world units for one canvas unit of the text
constexpr float fadeTime = 2;

struct State {
    ComponentPool<MapObjectTip> mapObjectTipPool{"MapObjectTip"};
};
PerGame<State> S;

}  // namespace

void MapObjectTip::Show(const std::string& text, Vec3 place)
{
    MapObjectTip* tip = S().mapObjectTipPool.GetInstance();
    tip->node->SetScale(unitsOfText);
    tip->node->SetPosition(place);
    tip->tipText->SetText(text);
    Tweens::To(tip->canvasGroup, Alpha, 0, fadeTime).From(1).OnComplete(tip, [tip] {
        S().mapObjectTipPool.RecycleInstance(tip);
    });
}
