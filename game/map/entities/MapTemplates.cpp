#include "game/map/entities/MapTemplates.h"

#include <charconv>

#include "engine/assets/Resources.h"
#include "engine/assets/Sprite.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "game/map/entities/MapObject.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Vec2;

namespace {

// The object stands with its foot a little below the middle of its cells, on a soft shadow, and can be touched all over
// them, and up to its head where that is seen; what hovers, no wider than it is seen, for it comes between the finger
// and the land; what the wind carries past, only where it is seen, however it leans, high above its shadow. Its node
// lies on the lowest corner of its anchor; what has no cells lies on its own middle.
std::string LinesOf(const MapObjectData& row)
{
    Point area = MapObject::AreaOf(row);
    auto cells = float(std::max(area.x, area.y));
    Vec2 middle = row.detachGrid ? Vec2() : Vec2(float(area.x - area.y) * 0.75f, float(area.x + area.y) * 0.375f);
    Vec2 foot = middle - Vec2(0, 0.26f * cells);
    bool isCloud = row.id >= MapObject::OBJECT_ID_RAIN_CLOUD && row.id <= MapObject::OBJECT_ID_CLOUD_2;
    auto picture = engine::Sprites::Find(std::to_string(row.id));
    float shadow = picture->Size().x * 1.1f;
    bool isGift = row.objectType == MapObject::OBJECT_TYPE_WIND_GIFT;
    Vec2 seen = (Vec2(0.5f, 0.5f) - picture->pivot) * picture->Size();  // the middle, from the body's place
    Vec2 touch = isGift ? seen : Vec2(foot.x, row.detachGrid ? foot.y + seen.y : middle.y + 0.3f * cells);
    float width = row.detachGrid ? std::clamp(picture->Size().x, 1.3f, 2.f) : 2;
    Vec2 touched = isGift ? Vec2(std::max(picture->Size().x, 1.3f), picture->Size().y) : Vec2(width, 1.6f) * cells;
    // Small things keep their whole place for themselves: fingers tremble.
    float head = foot.y + (1 - picture->pivot.y) * picture->Size().y;
    bool isTall = !row.detachGrid && head > touch.y + touched.y / 2;
    // Dragons flap their wings, each in its own time.
    bool flaps = engine::Resources::Exists(engine::Format("skeletons/{0}", row.id));
    std::string body =
        engine::Format(flaps ? "skel {0} {1} {2} sorting={3} class=SkeletonRandomTrackTime data={0} play=idle"
                             : "spr {0} {1} {2} sorting={3} sprite={0}",
                       row.id, foot.x, foot.y, row.detachGrid ? "Floating" : "Object");
    // What waits for a tap stands in a light that comes and goes, and what does not last tells its time.
    std::string extras;
    if (row.clickParticle != 0) {
        extras = engine::Format(
            "  spr ClickableVFX {0} {1} {2} {3} off class=UITweenAlpha start=0.15 end=0.95 duration=0.9 ease=InOutSine "
            "sprite=soft_spot color=#FFE873 sorting=Shadow order=1\n",
            foot.x, foot.y + 0.1f * cells, shadow * 2, shadow);
    }
    if (row.liveTime.size() == 2) {
        extras += engine::Format("  use SurvivalSlider {0} {1}\n", foot.x, foot.y + picture->Size().y + 0.25f);
    }
    return engine::Format(
               "node {0} class=MapObject{1} layer={2}\n"
               "  {3}\n"
               "    node EntityVFX\n"
               "{4}  box touch {5} {6} {7} {8}{9}\n"
               "  spr Shadow {10} {11} {12} {13} sprite=soft_spot sorting=Shadow color=#1F4A44{14}\n",
               row.id, row.objectType == MapObject::OBJECT_TYPE_BATTER_BALL ? ",Batterball" : "",
               isCloud ? "Cloud" : "DragObject", body, isGift ? "  " : "", touch.x, touch.y, touched.x, touched.y,
               isTall ? " asSeen=true" : "", foot.x, foot.y + (isGift ? -1.4f : 0.06f * cells), shadow, shadow / 2,
               isGift ? "28" : "99") +
           extras;
}

// A loot ball shows through its skin what it holds, and is touched where it floats.
std::string BallLinesOf(const MapObjectData& row)
{
    auto ball = engine::Sprites::Find(std::to_string(row.id));
    float middle = (0.5f - ball->pivot.y) * ball->Size().y;
    return engine::Format(
        "node {0} class=MapObject,TrophyBall layer=DragObject\n"
        "  spr {0} sprite={0} sorting=Floating\n"
        "    spr Icon sorting=ObjectEffect\n"
        "    node EntityVFX\n"
        "  spr Shadow 0 0 1.2 0.6 sprite=soft_spot sorting=Shadow color=#1F4A4499\n"
        "  box touch 0 {1} 1.7 1.7\n",
        row.id, middle);
}

}  // namespace

bool MapTemplates::Exists(const std::string& name)
{
    if (engine::Templates::Exists(name)) return true;
    int32_t id = 0;
    auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), id);
    if (error != std::errc() || end != name.data() + name.size()) return false;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(id);
    if (!row) return false;
    bool isBall = row->objectType == MapObject::OBJECT_TYPE_TROPHY_BALL;
    engine::Templates::Read(isBall ? BallLinesOf(*row) : LinesOf(*row), "map object " + name);
    return true;
}
