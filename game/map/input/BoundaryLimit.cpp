#include "engine/Names.h"
#include "engine/scene/HitBox.h"
#include "game/core/GlobalVariable.h"
#include "game/map/input/CameraGestureMgr.h"

using engine::HitBox;

// The bands along the screen's edges in which a dragged object makes the map scroll. They are hit boxes in front of the
// panels' camera. Only the island, chapters and festivals have them.
class BoundaryLimit : public Component {
public:
    void Started() override;
    void Update() override;

    // The widths of the bands in canvas units: top, bottom, left, right. MainSence is for the island, LevelSence for
    // chapters and festivals.
    std::vector<float> FIELD(MainSence), FIELD(LevelSence);
    HitBox *FIELD(top), *FIELD(bottom), *FIELD(left), *FIELD(right);

private:
    void ChangeBoundary();

    Vec2 screen;  // the screen's size in pixels when the bands were last placed
};
COMPONENT(BoundaryLimit)

void BoundaryLimit::Started()
{
    GlobalVariable::Event_GameStateChange().Add(this, [this](GameState) { ChangeBoundary(); });
    ChangeBoundary();
}

void BoundaryLimit::Update()
{
    if (CameraGestureMgr::Instance()->uiCamera->PixelSize() != screen) ChangeBoundary();
}

void BoundaryLimit::ChangeBoundary()
{
    bool isChapter = InChapter() || InFestival();
    std::vector<float> widths = OnIsland() ? MainSence : isChapter ? LevelSence : std::vector<float>();
    widths.resize(4);

    const Camera& camera = *CameraGestureMgr::Instance()->uiCamera;
    screen = camera.PixelSize();
    Vec2 min = camera.ScreenToWorld({}).XY(), max = camera.ScreenToWorld(screen).XY();
    Vec2 size = max - min, middle = (min + max) / 2;
    for (float& width : widths) width *= size.y / Canvas::reference.y;
    // The node of each band lies in the middle of its edge, and the band extends inwards from there.
    auto lay = [](HitBox* band, Vec2 edge, Vec2 extent, Vec2 inwards) {
        band->node->SetWorldPosition(Vec3(edge));
        band->size = extent;
        band->offset = inwards;
        band->SetOn(extent.x > 0 && extent.y > 0);
    };
    lay(top, {middle.x, max.y}, {size.x, widths[0]}, {0, -widths[0] / 2});
    lay(bottom, {middle.x, min.y}, {size.x, widths[1]}, {0, widths[1] / 2});
    lay(left, {min.x, middle.y}, {widths[2], size.y}, {widths[2] / 2, 0});
    lay(right, {max.x, middle.y}, {widths[3], size.y}, {-widths[3] / 2, 0});
}
