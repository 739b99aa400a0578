#include <network.pb.h>

#include <random>
#include <set>

#include "engine/core/Format.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/merge/MergeGroup.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/tables/MapObjectRows.h"
#include "tests/TestGame.h"

using engine::Format;

namespace {

// A careless player on the first island: now they merge something, now they drop anything anywhere, now they tap.
struct CarelessPlayer : TestGame {
    explicit CarelessPlayer(uint32_t seed) : random(seed)
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        TapJob::Event_ValidClick().Add([this](MapObject*) { taps++; });
    }

    using Things = std::vector<MapObject*>;
    using Cells = std::vector<MapGrid*>;

    static std::optional<std::pair<MapObject*, MapGrid*>> FindMerge(const Things& things, const Cells& land)
    {
        for (MapObject* thing : things) {
            for (MapGrid* cell : land) {
                if (MergeGroup::Find(*thing, cell)) return std::pair(thing, cell);
            }
        }
        return {};
    }

    void DropSomethingSomewhere()
    {
        Things things;
        Cells land;
        for (MapGrid* cell : MapMgr::MapGrids()) {
            if (cell->Status() != MapGridState::UnlockAndCured) continue;
            land.push_back(cell);
            if (cell->entity && cell->entity->isCanBeSelected && cell->entity->BasicData().canDrag) {
                things.push_back(cell->entity.Get());
            }
        }
        std::shuffle(things.begin(), things.end(), random);
        std::shuffle(land.begin(), land.end(), random);
        MapObject* thing = things[0];
        MapGrid* target = land[0];
        if (random() % 2) std::tie(thing, target) = FindMerge(things, land).value_or(std::pair(thing, target));
        engine::Vec2 from = MapMgr::GetWorldPosByPointCenter(thing->StaticPos()).XY();
        engine::Vec2 to = MapMgr::GetWorldPosByPointCenter(target->point).XY();
        DragObjectMgr::SetDragObject(thing);
        DragObjectMgr::DragStart(from);
        DragObjectMgr::DragMove(to);
        DragObjectMgr::DragEnd(to);
        DragObjectMgr::SetDragObject(nullptr);
    }

    void TapSomething()
    {
        Things things;
        for (const MapGrid* cell : MapMgr::MapGrids()) {
            MapObject* thing = cell->Status() == MapGridState::UnlockAndCured ? cell->entity.Get() : nullptr;
            if (thing && thing->isCanBeSelected && thing->BasicData().canClick) things.push_back(thing);
        }
        if (!things.empty()) things[random() % things.size()]->tap.ClickOutPut();
    }

    std::multiset<std::string> Here() const
    {
        std::multiset<std::string> all;
        for (const auto& [id, objects] : MapMgr::EntityMapObjectDic()) {
            for (const MapObject* one : MapMgr::ObjectList(objects)) {
                if (TrophyBallMgr::IsTrophyBall(id)) continue;
                if (one->ObjectType() == MapObject::OBJECT_TYPE_BATTER_BALL) continue;  // no business of the server
                all.insert(one->staticMapGridList.empty() ? Format("{0} roams", id)
                                                          : Format("{0} at {1}", id, one->StaticPos().ToString()));
            }
        }
        for (const MapObjectGameData& ball : TrophyBallMgr::BaseCampTrophyBallList()) {
            for (const MapObjectGameData& inside : ball.object_list) all.insert(Format("{0} floats", inside.id));
        }
        return all;
    }

    std::multiset<std::string> AtTheServer()
    {
        GameServer::Session session{uint32_t(PlayerData::UserID())};
        auto answer = server.Answer(session, {NetAPIDef::eCTS_GAMESER_GET_GAME_INFO, 1, {}});
        auto game = Codec::Parse<GameProto::Login_data>(answer->data.value_or(""));
        std::multiset<std::string> all;
        for (const auto& cell : game->game_data().camp_data().grid()) {
            if (!cell.has_entity()) continue;
            Point place(int32_t(cell.coord().x()), int32_t(cell.coord().y()));
            all.insert(Format("{0} at {1}", cell.entity().id(), place.ToString()));
        }
        for (const auto& kind : game->game_data().monster_list()) {
            for (int i = 0; i < kind.list_size(); i++) all.insert(Format("{0} roams", kind.monster_id()));
        }
        for (const auto& ball : game->game_data().camp_data().floating()) {
            for (const auto& inside : ball.include_objects()) all.insert(Format("{0} floats", inside.id()));
        }
        return all;
    }

    // Each thing stands on all the cells that say so, and on no others.
    void ExpectOrder() const
    {
        for (MapGrid* cell : MapMgr::MapGrids()) {
            if (!cell->entity) continue;
            const auto& stands = cell->entity->staticMapGridList;
            EXPECT_EQ(std::count(stands.begin(), stands.end(), cell), 1) << cell->point.ToString();
            const std::vector<int32_t>& area = cell->entity->BasicData().area;
            EXPECT_EQ(int32_t(stands.size()), area[0] * area[1]) << cell->point.ToString();
        }
    }

    std::minstd_rand random;
    int taps = 0;  // that gave something
};

std::string Difference(const std::multiset<std::string>& a, const std::multiset<std::string>& b)
{
    std::vector<std::string> only;
    std::set_difference(a.begin(), a.end(), b.begin(), b.end(), std::back_inserter(only));
    std::string all;
    for (const std::string& one : only) all += one + "\n";
    return all;
}

}  // namespace

class RandomMerges : public testing::TestWithParam<uint32_t> {};

TEST_P(RandomMerges, KeepTheIslandInOrderAndTheServerInformed)
{
    CarelessPlayer player(GetParam());
    size_t before = player.Here().size();
    ASSERT_EQ(Difference(player.Here(), player.AtTheServer()), "");
    for (int round = 0; round < 20 && !testing::Test::HasFailure(); round++) {
        for (int drop = 0; drop < 50; drop++) {
            player.DropSomethingSomewhere();
            if (drop % 2) player.TapSomething();
            player.Step(0.3);
        }
        player.Step(3);
        player.ExpectOrder();
        EXPECT_EQ(Difference(player.Here(), player.AtTheServer()), "") << "only here";
        EXPECT_EQ(Difference(player.AtTheServer(), player.Here()), "") << "only at the server";
    }
    EXPECT_LT(player.Here().size() + 50, before) << "hardly anything merged";
    EXPECT_GT(player.taps, 2);
}

INSTANTIATE_TEST_SUITE_P(Players, RandomMerges, testing::Range(1u, 5u));
