#include "tests/game/play/Ledger.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "game/features/festivals/EasterEggsModel.h"
#include "game/net/MsgTool.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

using Goods = std::map<uint32_t, int>;  // for each id, how many objects a report adds; negative for removed ones

void Count(Goods& goods, const Map_object_data& ball, int sign)
{
    for (const auto& inside : ball.include_objects()) goods[inside.id()] += sign;
}

template <class Event>
Goods BroughtBy(const Event& event)
{
    Goods goods;
    for (const auto& placed : event.add_object()) goods[placed.object().id()]++;
    for (const auto& monster : event.add_monster()) goods[monster.identity().monster_id()]++;
    for (const auto& ball : event.add_floating()) Count(goods, ball, 1);
    return goods;
}

// Whether the object disappears at the end of the egg hunt.
bool EndsWithTheHunt(int32_t id)
{
    return id == EasterEggsModel::GroundEasterEggsId || EasterEggsModel::IsEasterEggs(id);
}

Goods ChangeBy(const Update_object_event& event)
{
    Goods goods = BroughtBy(event);
    for (const auto& gone : event.remove_coord()) {
        bool isCleared = event.type() == OBJECT_ACT_TYPE_DELETE && EndsWithTheHunt(int32_t(gone.id()));
        if (!isCleared) goods[gone.id()]--;
    }
    return goods;
}

Goods ChangeBy(const Update_monster_event& event)
{
    Goods goods = BroughtBy(event);
    for (const auto& gone : event.remove()) goods[gone.identity().monster_id()]--;
    return goods;
}

Goods ChangeBy(const Update_floating_event& event)
{
    Goods goods = ChangeBy(event.update_object());
    if (event.type() == UPDATE_FLOATING_TYPE_DELETE) Count(goods, event.floating_object(), -1);
    for (uint32_t place : event.remove_included_objects()) {
        goods[event.floating_object().include_objects(int(place)).id()]--;
    }
    return goods;
}

std::string Describe(const Goods& goods)
{
    std::string changes;
    for (auto [id, more] : goods) {
        if (more) changes += engine::Format(" {0}{1} of id {2}", more > 0 ? "+" : "", more, id);
    }
    return changes;
}

bool AreLostOfOneKind(const Goods& goods)
{
    std::set<int32_t> kinds;
    for (auto [id, more] : goods) {
        const MapObjectData* row = more < 0 ? TableDataMgr::GetSingleMapObjectData(int32_t(id)) : nullptr;
        if (row) kinds.insert(row->objectType);
    }
    return kinds.size() < 2;
}

// Whether several objects disappear and nothing comes in their place. Sold, empty and expired objects go one at a time.
bool VanishTogether(const Goods& goods)
{
    int gone = 0;
    for (auto [id, more] : goods) {
        if (more > 0) return false;
        gone -= more;
    }
    return gone > 1;
}

std::string FaultsOfRemoval(const Goods& goods)
{
    if (VanishTogether(goods)) return "a report removes several objects and adds none:" + Describe(goods) + "\n";
    return AreLostOfOneKind(goods) ? ""
                                   : "a report removes objects of different kinds at once:" + Describe(goods) + "\n";
}

}  // namespace

std::string FaultsOfReport(const MsgData& report)
{
    std::string_view body = report.data ? std::string_view(*report.data) : "";
    if (report.cmd == NetAPIDef::eCTS_GAMESER_UPDATE_FLOATING) {
        std::string changes = Describe(ChangeBy(*Codec::Parse<Update_floating_event>(body)));
        return changes.empty()
                   ? ""
                   : "a report about a loot ball adds other objects to the island than it takes from the ball:" +
                         changes + "\n";
    }
    if (report.cmd == NetAPIDef::eCTS_GAMESER_UPDATE_MONSTER) {
        return FaultsOfRemoval(ChangeBy(*Codec::Parse<Update_monster_event>(body)));
    }
    if (report.cmd != NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT) return "";
    auto event = Codec::Parse<Update_object_event>(body);
    Goods goods = ChangeBy(*event);
    if (event->type() == OBJECT_ACT_TYPE_MOVE && !Describe(goods).empty()) {
        return "a report about moved objects changes their number:" + Describe(goods) + "\n";
    }
    return FaultsOfRemoval(goods);
}
