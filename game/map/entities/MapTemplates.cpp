#include "game/map/entities/MapTemplates.h"

#include "engine/assets/Resources.h"
#include "engine/assets/Sprite.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Template.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Vec2;

namespace {

// The template of an object, as text. The node lies at the lowest corner of the object's first cell; that of an object
// without cells lies in its middle. The picture stands on a soft shadow, a little below the middle of the cells.
// Where the object can be touched:
// - on its cells, and at a tall one also where its picture rises above them;
// - when it hovers, only as wide as its picture, so that the land beside it can be touched too;
// - a gift in the wind, only at its picture, which leans and flies high above its shadow.
std::string LinesOf(const MapObjectData& row)
{
    Point area = MapObject::AreaOf(row);
    auto cells = float(std::max(area.x, area.y));
    Vec2 middle;
    if (!row.detachGrid) {
        // The next cell along x or y lies half a cell to the side and half a cell up.
        middle.x = float(area.x - area.y) / 2 * (MapCells::MAP_GRID_WIDTH / 2);
        middle.y = float(area.x + area.y) / 2 * (MapCells::MAP_GRID_HEIGHT / 2);
    }
    Vec2 foot = middle - Vec2(0, 0.26f * cells);
    auto picture = engine::Sprites::Get(std::to_string(row.id));
    Vec2 size = picture->Size();
    Vec2 pictureMiddle = (Vec2(0.5f, 0.5f) - picture->pivot) * size;  // from the picture's foot
    bool isCloud = row.id >= MapObject::OBJECT_ID_RAIN_CLOUD && row.id <= MapObject::OBJECT_ID_CLOUD_2;
    bool isGift = row.objectType == MapObject::OBJECT_TYPE_WIND_GIFT;
    bool isComboBall = row.objectType == MapObject::OBJECT_TYPE_BATTER_BALL;

    Vec2 touchMiddle = middle + Vec2(0, 0.4f - 0.1f * cells), touchSize = Vec2(2, 0.8f) * cells + Vec2(0, 0.8f);
    if (isGift) {
        touchMiddle = pictureMiddle;  // the box is a child of the picture
        touchSize = Vec2(std::max(size.x, 1.3f), size.y);
    } else if (row.detachGrid) {
        touchMiddle = foot + Vec2(0, pictureMiddle.y);
        touchSize = Vec2(std::clamp(size.x, 1.3f, 2.f), 1.6f) * cells;
    }
    // Only tall objects are touched by their picture (asSeen). Small ones react in the whole box, as fingers are not
    // exact.
    float top = foot.y + (1 - picture->pivot.y) * size.y;
    bool isTall = !row.detachGrid && top > touchMiddle.y + touchSize.y / 2;
    std::string box = engine::Format("{0}box touch {1} {2} {3} {4}{5}", isGift ? "    " : "  ", touchMiddle.x,
                                     touchMiddle.y, touchSize.x, touchSize.y, isTall ? " asSeen=true" : "");

    // Dragons have a skeleton that flaps its wings. Each begins at another moment, so that they do not flap in step.
    bool flaps = engine::Resources::Exists(engine::Format("skeletons/{0}", row.id));
    const char* sorting = row.detachGrid ? "Floating" : "Object";
    if (isComboBall) sorting = "MapEffect";  // in front of dragons, as loot balls are
    std::string body = engine::Format(
        flaps ? "skel {0} {1} {2} sorting={3} class=SkeletonRandomTrackTime data={0} play=idle blending=0.15"
              : "spr {0} {1} {2} sorting={3} sprite={0}",
        row.id, foot.x, foot.y, sorting);

    // An object that can be tapped may stand in a pulsing light. One with a life time has a bar that shows it.
    float shadowWidth = size.x * 1.1f;
    std::string extras;
    if (row.clickParticle != 0) {
        extras = engine::Format(
            "  spr ClickableVFX {0} {1} {2} {3} off class=UITweenAlpha start=0.15 end=0.95 duration=0.9 ease=InOutSine "
            "sprite=soft_spot color=#FFE873 sorting=Shadow order=1\n",
            foot.x, foot.y + 0.1f * cells, shadowWidth * 2, shadowWidth);
    }
    if (row.liveTime.size() == 2) {
        extras += engine::Format("  use SurvivalSlider {0} {1}\n", foot.x, foot.y + size.y + 0.25f);
    }
    return engine::Format(
               "node {0} class=MapObject{1} layer={2}\n"
               "  {3}\n"
               "    node EntityVFX\n"
               "{4}\n"
               "  spr Shadow {5} {6} {7} {8} sprite=soft_spot sorting=Shadow color={9}\n",
               row.id, isComboBall ? ",Batterball" : "", isCloud ? "Cloud" : "DragObject", body, box, foot.x,
               foot.y + (isGift ? -1.4f : 0.06f * cells), shadowWidth, shadowWidth / 2,
               isGift ? "#1F4A4428" : "#1F4A4499") +
           extras;
}

// The template of a loot ball, as text. The ball shows a picture of what it holds. It is drawn in front of dragons.
std::string BallLinesOf(const MapObjectData& row)
{
    auto ball = engine::Sprites::Get(std::to_string(row.id));
    float middle = (0.5f - ball->pivot.y) * ball->Size().y;
    return engine::Format(
        "node {0} class=MapObject,TrophyBall layer=DragObject\n"
        "  spr {0} sprite={0} sorting=MapEffect\n"
        "    spr Icon sorting=MapEffect order=-1\n"
        "    node EntityVFX\n"
        "  spr Shadow 0 0 1.2 0.6 sprite=soft_spot sorting=Shadow color=#1F4A4499\n"
        "  box touch 0 {1} 1.7 1.7\n",
        row.id, middle);
}

}  // namespace

bool MapTemplates::Exists(const std::string& name)
{
    if (engine::Templates::Exists(name)) return true;
    std::optional<int32_t> id = engine::text::ToInt(name);
    const MapObjectData* row = id ? TableDataMgr::GetSingleMapObjectData(*id) : nullptr;
    if (!row) return false;
    bool isBall = row->objectType == MapObject::OBJECT_TYPE_TROPHY_BALL;
    engine::Templates::Read(isBall ? BallLinesOf(*row) : LinesOf(*row), "map object " + name);
    return true;
}
