#include "game/features/chapters/ChapterGuide.h"

#include "game/features/chapters/ChapterModel.h"
#include "game/features/chapters/ChapterTipHandObject.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"

namespace {

constexpr int32_t doubleTapText = 30300032;
constexpr int32_t STATUE = 60601, SACRED_GRASS = 20101, DRAGON_EGG = 50301, BONE_HEAP = 71311, DIVINEPOWER = 10101;
constexpr int32_t lightSource = 20104, light = 10102;
constexpr size_t grassAtStart = 5, eggsAtStart = 3;  // of chapters 2 and 3

std::vector<MapObject*> All(int32_t id)
{
    const MapMgr::ObjectList* things = MapMgr::GetMapObjectEntityListByID(id);
    return things ? std::vector<MapObject*>(things->begin(), things->end()) : std::vector<MapObject*>();
}

bool IsBeside(Point a, Point b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) == 1; }

std::optional<Point> FreeBeside(Point place)
{
    for (Point next : {place.Down(), place.Left(), place.Up(), place.Right()}) {
        const MapGrid* cell = MapMgr::GetMapGridData(next);
        if (cell && cell->Status() == MapGridState::UnlockAndCured && !cell->entity) return next;
    }
    return {};
}

}  // namespace

std::optional<ChapterGuide::Move> ChapterGuide::Join(const Things& things)
{
    if (things.size() < 3) return {};
    for (const MapObject* one : things) {
        for (const MapObject* other : things) {
            if (!IsBeside(one->StaticPos(), other->StaticPos())) continue;
            auto third = std::ranges::find_if(things, [&](const MapObject* it) { return it != one && it != other; });
            std::optional<Point> room = FreeBeside(one->StaticPos());
            if (!room) room = FreeBeside(other->StaticPos());
            if (room) return Move{(*third)->StaticPos(), *room};
        }
    }
    const MapObject *first = things[0], *second = things[1];
    for (size_t i = 1; i < things.size(); i++) {
        if (auto room = FreeBeside(things[i]->StaticPos())) return Move{first->StaticPos(), *room};
    }
    if (auto room = FreeBeside(first->StaticPos())) return Move{second->StaticPos(), *room};
    return {};
}

// Objects on dead land count for a merge, too: a free object moves next to one of them.
std::optional<ChapterGuide::Move> ChapterGuide::ToDeadLand(const Things& things)
{
    auto free = std::ranges::find_if(things, &MapObject::IsPurified);
    if (free == things.end()) return {};
    for (const MapObject* thing : things) {
        std::optional<Point> room = thing->IsPurified() ? std::nullopt : FreeBeside(thing->StaticPos());
        if (room) return Move{(*free)->StaticPos(), *room};
    }
    return {};
}

std::optional<ChapterGuide::Move> ChapterGuide::NextMove()
{
    auto free = [](int32_t id) {
        Things things = All(id);
        std::erase_if(things, [](const MapObject* one) { return !one->IsPurified(); });
        return things;
    };
    switch (MapMgr::CurrentChapterIndex()) {
        case 1:
            return Join(free(STATUE));
        case 2:
            if (All(SACRED_GRASS).size() == grassAtStart) return ToDeadLand(All(SACRED_GRASS));
            return Join(free(SACRED_GRASS).size() > 2 ? free(SACRED_GRASS) : free(STATUE));
        case 3:
            return All(DRAGON_EGG).size() == eggsAtStart ? Join(free(DRAGON_EGG)) : std::nullopt;
        case 12: {
            // The hand appears only while more than five divine powers lie on sealed land, and points at these.
            auto isSealed = [](const MapObject* one) {
                const MapGrid* cell = MapMgr::GetMapGridData(one->StaticPos());
                return cell && cell->deadLandData && cell->deadLandData->ignorePure;
            };
            Things power = All(DIVINEPOWER);
            std::erase_if(power, [&](const MapObject* one) { return !one->IsPurified() && !isSealed(one); });
            std::ranges::reverse(power);  // the hand joins the last of them
            return std::ranges::count_if(power, isSealed) > 5 ? ToDeadLand(power) : std::nullopt;
        }
        default:
            return {};
    }
}

void ChapterGuide::Begin()
{
    int32_t chapter = MapMgr::CurrentChapterIndex();
    const LocalChapterInfo& record = *ChapterModel::CurrentChapterInfo();
    bool hasReadStory = record.is_ancient_god, hasWon = record.pass_count > 0;
    if (chapter == 3 || chapter == 12 || (chapter == 2 && hasReadStory && !hasWon)) isOn = true;
    if (chapter != 4) return;
    for (MapObject* heap : All(BONE_HEAP)) heap->tip.ShowMapObjectTip();
}

void ChapterGuide::End()
{
    isOn = false;
    move = {};
    if (tipHand) tipHand->node->SetActive(false);
    if (doubleTapTip) doubleTapTip->Hide();
}

void ChapterGuide::Update()
{
    if (!isOn) return;
    int32_t chapter = MapMgr::CurrentChapterIndex();
    if (chapter == 3 && All(DRAGON_EGG).size() != eggsAtStart) RefreshDoubleTapTip();
    std::optional<Move> next = NextMove();
    idleTime = next == move ? idleTime + Time::Delta() : 0;
    move = next;
    // Otherwise the hand waits until the player has hesitated for some seconds.
    bool isAtOnce = chapter == 1 || chapter == 12 || (chapter == 2 && All(SACRED_GRASS).size() == grassAtStart);
    bool isShown = next && (isAtOnce || idleTime > 3);
    if (!tipHand && isShown)
        tipHand = Templates::Make("ChapterTipHandObject", Scene::Root())->Get<ChapterTipHandObject>();
    if (isShown) {
        tipHand->InitData(next->from, next->to);
    } else if (tipHand) {
        tipHand->node->SetActive(false);
    }
}

// The tip over the flowers tells the player to send a dragon there with a double tap. It goes for good once he has sent
// one, or when there is light on the map.
void ChapterGuide::RefreshDoubleTapTip()
{
    const Things sources = All(lightSource);
    auto isSent = [](const MapObject* dragon) {
        const MapObject* target = dragon->walk.targetObject.Get();
        return dragon->isPlayerOperate && target && target->Id() == lightSource;
    };
    knowsLight = knowsLight || !All(light).empty() || std::ranges::any_of(MapMgr::ActiveMonsterList(), isSent);
    if (knowsLight) {
        if (doubleTapTip) doubleTapTip->Hide();
    } else if (!doubleTapTip && !sources.empty()) {
        doubleTapTip =
            ClickToCollectTip::Show(*sources.front(), L10NMgr::GetText(doubleTapText), SenceTipEnum::DoubleClick);
    }
}
