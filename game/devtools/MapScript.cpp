#include "game/devtools/MapScript.h"

#include <network.pb.h>

#include <set>

#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/desktop/Driver.h"
#include "engine/scene/Drawing.h"
#include "engine/scene/FieldTypes.h"
#include "engine/scene/HitBox.h"
#include "engine/ui/Pointer.h"
#include "game/account/LoginUIModel.h"
#include "game/features/chapters/ChapterGuide.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/MergeGroup.h"
#include "game/map/records/ObjectReport.h"
#include "game/tables/MapObjectRows.h"

using engine::Driver;
using engine::Vec2;

namespace {

std::vector<MapObject*> All(int32_t id)
{
    const auto* alike = MapMgr::GetMapObjectEntityListByID(id);
    return alike ? std::vector<MapObject*>(alike->begin(), alike->end()) : std::vector<MapObject*>();
}

std::vector<MapObject*> Awake(int32_t id)
{
    std::vector<MapObject*> awake = All(id);
    std::erase_if(awake, [](const MapObject* one) { return !one->IsOnLivingLand(); });
    return awake;
}

Vec2 OnScreen(Point cell)
{
    return CameraGestureMgr::Instance()->gameCamera->WorldToScreen(MapMgr::GetWorldPosByPointCenter(cell));
}

// Where a tap reaches the object: in its middle, or beside it when a dragon is in front.
Vec2 OnScreen(const MapObject& thing)
{
    const engine::Camera& camera = *CameraGestureMgr::Instance()->gameCamera;
    const engine::Rect bounds = engine::WorldBounds(*thing.EntityNode());
    for (Vec2 aside : {Vec2(), Vec2(-0.3f, 0), Vec2(0.3f, 0), Vec2(0, 0.3f), Vec2(0, -0.3f)}) {
        Vec2 place = camera.WorldToScreen(bounds.Middle() + aside * bounds.Size());
        const engine::HitBox* hit = engine::Pick(camera, place);
        if (hit && hit->node->GetAbove<MapObject>() == &thing) return place;
    }
    return camera.WorldToScreen(bounds.Middle());
}

bool CanBeTouched(Point cell)
{
    constexpr float edge = 90;  // pixels from the screen's edge, where dragging an object scrolls the map
    Vec2 place = OnScreen(cell), screen = engine::Device::ScreenSize();
    bool isSeen = place.x > edge && place.y > edge && place.x < screen.x - edge && place.y < screen.y - edge;
    return isSeen && !engine::Pointers::IsOverInterface(place);
}

// Taps every button on the way to the island. IsFirstLogin() is true until the island has been loaded.
void Enter(Driver& driver)
{
    for (int tenth = 0; tenth < 600 && LoginUIModel::IsFirstLogin(); tenth++) {
        driver.Step(0.1);
        // InformUI opens when the server does not know the guest account of this device.
        for (std::string_view button : {"UserAgreementUI/briefAgreeButton", "InGameAnnouncementUI/closeButton",
                                        "InformUI/closeBtn", "LoginUI/guestBtn", "LoginUI/startBtn"}) {
            if (driver.Visible(button)) driver.Tap(driver.PlaceOf(button));
        }
    }
    if (LoginUIModel::IsFirstLogin()) throw Driver::Failure("the island has not opened within a minute");
}

// Whether a touch would reach something else, such as a taller object in front.
bool IsHidden(const MapObject* thing)
{
    const engine::HitBox* hit = engine::Pick(*CameraGestureMgr::Instance()->gameCamera, OnScreen(thing->StaticPos()));
    return !hit || hit->node->GetAbove<MapObject>() != thing;
}

void Merge(Driver& driver, int32_t id)
{
    for (int drags = 0; drags < 5; drags++) {
        std::vector<MapObject*> seen = Awake(id);
        std::erase_if(seen, IsHidden);
        auto move = ChapterGuide::Join(seen);
        if (!move) throw Driver::Failure("no three objects with this id can be brought together");
        engine::Ref<MapObject> dragged = MapMgr::GetMapGridData(move->from)->entity;
        driver.Drag(OnScreen(move->from), OnScreen(move->to));
        driver.Step(1);
        if (!dragged) return;  // the dragged object has merged
    }
    throw Driver::Failure("the objects have not merged after 5 drags");
}

void ShowFirst(int32_t id)
{
    std::vector<MapObject*> all = All(id);
    if (all.empty()) throw Driver::Failure("there is no object with this id");
    CameraGestureMgr::Instance()->MoveCameraInstant(all[0]->node->WorldPosition());
}

void Remove(int32_t id)
{
    ObjectReport report;
    for (MapObject* one : Awake(id)) {
        report.Remove(*one);
        MapMgr::RemoveMapObjectEntity(*one);
    }
    report.Send(GameProto::OBJECT_ACT_TYPE_DELETE);
}

// ---- merging many objects at once

using Cells = std::set<std::pair<int32_t, int32_t>>;

// The size of the connected group of taken cells around this one; 0 if this one is not taken.
size_t GroupSize(Point cell, const Cells& taken, Cells& seen)
{
    if (!taken.contains({cell.x, cell.y}) || !seen.insert({cell.x, cell.y}).second) return 0;
    size_t size = 1;
    for (Point next : cell.Surrounded()) size += GroupSize(next, taken, seen);
    return size;
}

// Whether at least three of these cells are connected, so that the objects there merge.
bool HasMerge(const Cells& taken)
{
    return std::ranges::any_of(taken, [&](auto cell) {
        Cells seen;
        return GroupSize({cell.first, cell.second}, taken, seen) >= 3;
    });
}

// Plans the drags that bring objects with the same id together. The last object joins all others, so it is moved last;
// until then no three may touch, because they would merge.
class Gathering {
public:
    Gathering(int32_t id, size_t wanted) : wanted(wanted)
    {
        for (const MapObject* one : Awake(id)) {
            if (CanBeTouched(one->StaticPos())) awake.push_back(one->StaticPos());
        }
        for (const MapObject* one : All(id)) {
            if (std::ranges::find(awake, one->StaticPos()) == awake.end()) asleep.insert(Key(one->StaticPos()));
        }
        for (const MapGrid* cell : MapMgr::MapGrids()) {
            if (cell->Status() != MapGridState::UnlockAndCured || cell->entity) continue;
            if (CanBeTouched(cell->point)) free.push_back(cell->point);
        }
    }

    struct Move {
        Point from, to;
        bool isLast;
    };
    std::optional<Move> Next()
    {
        for (size_t last = 0; last < awake.size(); last++) {
            std::swap(awake[last], awake.back());
            for (Point end : free) TryPlans(end, DistanceFromScreenMiddle(end));
            std::swap(awake[last], awake.back());
        }
        return best;
    }

private:
    static std::pair<int32_t, int32_t> Key(Point cell) { return {cell.x, cell.y}; }

    // Tries all plans in which the last object is dragged to `end`, while each other object stays where it is or is
    // dragged to a free cell near `end`. The best plan has the fewest drags. Of several such plans, the best one uses
    // cells near the middle of the screen.
    void TryPlans(Point end, float cost)
    {
        if (cost >= bestCost) return;
        if (places.size() + 1 == awake.size()) return TryPlan(end, cost);
        constexpr float costOfDrag = 10'000;  // far more than any distance on the screen
        Point now = awake[places.size()];
        auto tryOn = [&](Point cell) {
            places.push_back(cell);
            TryPlans(end, cell == now ? cost : cost + costOfDrag + DistanceFromScreenMiddle(cell));
            places.pop_back();
        };
        tryOn(now);
        for (Point cell : free) {
            bool isNear = std::abs(cell.x - end.x) + std::abs(cell.y - end.y) < 3;
            if (isNear && cell != end && std::ranges::find(places, cell) == places.end()) tryOn(cell);
        }
    }

    // Takes the plan if its last drag joins enough objects, and nothing merges after the first drag or just before the
    // last one. The drags in between are not checked, because a new plan follows each drag.
    void TryPlan(Point end, float cost)
    {
        std::optional<Move> first;
        Cells afterFirstDrag = asleep, beforeLastDrag = asleep;
        for (size_t i = 0; i < places.size(); i++) {
            bool moves = places[i] != awake[i];
            afterFirstDrag.insert(Key(moves && !first ? places[i] : awake[i]));
            beforeLastDrag.insert(Key(places[i]));
            if (moves && !first) first = Move{awake[i], places[i], false};
        }
        afterFirstDrag.insert(Key(awake.back()));
        Cells joined = beforeLastDrag, seen;
        joined.insert(Key(end));
        if (GroupSize(end, joined, seen) < wanted || HasMerge(beforeLastDrag)) return;
        if (first && HasMerge(afterFirstDrag)) return;
        bestCost = cost;
        best = first ? *first : Move{awake.back(), end, true};
    }

    static float DistanceFromScreenMiddle(Point cell)
    {
        return (OnScreen(cell) - engine::Device::ScreenSize() * 0.5f).Length();
    }

    size_t wanted;
    std::vector<Point> awake, free;
    std::vector<Point> places;  // the plan that is being tried: where each object of `awake` goes, except the last one
    Cells asleep;
    float bestCost = std::numeric_limits<float>::max();
    std::optional<Move> best;
};

void Gather(Driver& driver, int32_t id, size_t count)
{
    for (int drags = 0; drags < 9; drags++) {
        auto move = Gathering(id, count).Next();
        if (!move) throw Driver::Failure("so many objects with this id cannot be brought together");
        const MapObject* wanted = MapMgr::GetMapGridData(move->from)->entity.Get();
        driver.Hold(OnScreen(move->from), OnScreen(move->to));
        if (move->isLast && DragObjectMgr::DragObject() == wanted) return;
        driver.Release();  // another object may have been dragged, such as a cloud in front of the wanted one
        driver.Step(1);
    }
    throw Driver::Failure("the objects are not together after 9 drags");
}

// ---- healing land

// The object in this cell, if it is on living land. An object that covers several cells is found only in the first
// of them.
MapObject* LivingObjectIn(const MapGrid& cell)
{
    MapObject* thing = cell.entity.Get();
    return thing && thing->StaticPos() == cell.point && thing->IsPurified() ? thing : nullptr;
}

// The drag that merges most objects. Those on dead land count most, and then places near the middle of the screen. When
// no drag merges anything, one that brings an object to others with its id.
std::optional<ChapterGuide::Move> BestMove(const std::vector<MapGrid*>& cells)
{
    std::optional<ChapterGuide::Move> best;
    const Vec2 middle = engine::Device::ScreenSize() * 0.5f;
    float most = 0;
    for (const MapGrid* from : cells) {
        MapObject* thing = LivingObjectIn(*from);
        if (!thing || !thing->isCanBeSelected || !thing->BasicData().canMerge) continue;
        for (MapGrid* to : cells) {
            auto group = to == from ? std::nullopt : MergeGroup::Find(*thing, to);
            if (!group) continue;
            float worth = 1000 - (OnScreen(to->point) - middle).Length();
            for (const auto& member : group->members) worth += member->IsPurified() ? 100 : 600;
            if (worth <= most) continue;
            most = worth;
            best = {from->point, to->point};
        }
    }
    if (best) return best;
    for (const auto& [id, things] : MapMgr::EntityMapObjectDic()) {
        if (things.empty() || !things.front()->BasicData().canMerge) continue;
        auto move = ChapterGuide::Join(Awake(id));
        if (move && CanBeTouched(move->from) && CanBeTouched(move->to)) return move;
    }
    return {};
}

// Taps the first crystal that heals land, or object that gives something. False when there is none.
bool TapSomething(Driver& driver, const std::vector<MapGrid*>& cells)
{
    for (const MapGrid* cell : cells) {
        const MapObject* thing = LivingObjectIn(*cell);
        if (!thing) continue;
        if (!thing->purifier.IsPurifier() && thing->tap.ClickOutPutCurrentMount() < 1) continue;
        driver.Tap(OnScreen(cell->point));
        return true;
    }
    return false;
}

void Awaken(Driver& driver, int32_t id)
{
    constexpr int framesPerSecond = 10;  // few, because this can take minutes
    for (int moves = 0; moves < 200; moves++) {
        if (!Awake(id).empty()) return;
        std::vector<MapGrid*> cells = MapMgr::MapGrids();
        std::erase_if(cells, [](const MapGrid* cell) {
            return cell->Status() != MapGridState::UnlockAndCured || !CanBeTouched(cell->point);
        });
        auto move = BestMove(cells);
        if (move) driver.Drag(OnScreen(move->from), OnScreen(move->to));
        const bool hasActed = move || TapSomething(driver, cells);
        // With nothing to do, wait longer: dragons bring more objects meanwhile.
        driver.Step(hasActed ? 1.5 : 4, framesPerSecond);
    }
    throw Driver::Failure("no object with this id is on living land after 200 moves");
}

void Cure(int32_t id)
{
    std::vector<UpdateTerrainInfo> changes;
    for (const MapObject* thing : All(id)) {
        MapGrid* cell = MapMgr::GetMapGridData(thing->StaticPos());
        if (!cell || cell->Status() != MapGridState::UnlockButDead) continue;
        cell->SetStatus(MapGridState::UnlockAndCured);
        changes.push_back({.point = cell->point, .state = MapGridState::UnlockAndCured});
    }
    if (changes.empty()) throw Driver::Failure("no object with this id is on dead land");
    MapMgr::SendGridStatusChange(UpdateTerrainEventType::AllChange, changes);
}

}  // namespace

std::optional<Vec2> MapScript::Place(std::string_view name)
{
    auto rest = [&](std::string_view start) { return name.starts_with(start) ? name.substr(start.size()) : ""; };
    if (!CameraGestureMgr::Instance() || !CameraGestureMgr::Instance()->gameCamera) return {};
    Vec2 cell;
    if (engine::ReadField(rest("cell:"), cell)) return OnScreen({int32_t(cell.x), int32_t(cell.y)});
    std::vector<std::string> thing = engine::text::Split(rest("thing:"), ':');
    thing.resize(2);
    std::vector<MapObject*> awake = Awake(engine::text::ToInt(thing[0]).value_or(0));
    auto at = size_t(engine::text::ToInt(thing[1]).value_or(1)) - 1;
    if (at >= awake.size()) return {};
    return OnScreen(*awake[at]);
}

bool MapScript::Play(Driver& driver, std::string_view what, std::string_view rest)
{
    std::vector<std::string> words = engine::text::Split(rest, ' ');
    words.resize(2);
    int32_t id = engine::text::ToInt(words[0]).value_or(0);
    if (id && MapMgr::MapGrids().empty()) throw Driver::Failure("no island is open; the line \"enter\" opens it");
    if (what == "enter") {
        Enter(driver);
    } else if (what == "merge") {
        Merge(driver, id);
    } else if (what == "show") {
        ShowFirst(id);
    } else if (what == "remove") {
        Remove(id);
    } else if (what == "gather") {
        Gather(driver, id, size_t(engine::text::ToInt(words[1]).value_or(3)));
    } else if (what == "awaken") {
        Awaken(driver, id);
    } else if (what == "cure") {
        Cure(id);
    } else {
        return what == "island" || what == "day";
    }
    return true;
}
