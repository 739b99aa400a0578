#include "server/Neighbours.h"

#include <game_data.pb.h>

#include <algorithm>
#include <cmath>

#include "engine/assets/Asset.h"
#include "engine/assets/Record.h"
#include "engine/assets/Resources.h"

RECORD(Neighbour, id, name, avatar, frame, level, trophies, alliance, dragons, handbookBonus, map, online, attacks,
       donations)
RECORD(ServerRules, days, closedHours, freeRaidsADay, opponentsNotAgain, shieldHoursAfterADefeat, raidsOnThePlayerADay,
       onlyWhenAwayHours, bossHours, tutorialMap, tutorialDragons)

namespace {

template <class Row>
std::vector<Row> Read(const char* name)
{
    auto file = engine::Resources::Load<engine::TextAsset>(name);
    if (!file) throw std::runtime_error(std::string("there is no ") + name);
    return engine::FromJson<std::vector<Row>>(file->text);
}

}  // namespace

GameProto::Player_data Neighbour::Shown() const
{
    GameProto::Player_data shown;
    shown.set_name(name);
    shown.set_icon(uint32_t(avatar << 16 | frame));
    shown.set_alliance_id(uint32_t(alliance));
    return shown;
}

GameProto::Monster_data Neighbour::Dragon(size_t place) const
{
    GameProto::Monster_data dragon;
    dragon.mutable_identity()->set_only_id(uint32_t(place) + 1);
    dragon.mutable_identity()->set_monster_id(uint32_t(dragons.at(place)));
    return dragon;
}

bool Neighbour::IsOnline(int64_t now) const
{
    if (online.size() != 2) return false;
    int64_t hour = now / 3600 % 24;
    return (hour - online[0] + 24) % 24 < online[1];
}

int32_t Neighbour::TrophiesAt(int64_t now) const
{
    int64_t week = now / (Neighbours::GetServerRules().days * 86400);
    return int32_t(trophies * (1 + 0.1 * std::sin(double(week + id))));
}

const std::vector<Neighbour>& Neighbours::All()
{
    static const std::vector<Neighbour> all = Read<Neighbour>("server/players");
    return all;
}

const Neighbour* Neighbours::Find(uint32_t id)
{
    auto found = std::ranges::find(All(), id, &Neighbour::id);
    return found == All().end() ? nullptr : &*found;
}

const ServerRules& Neighbours::GetServerRules()
{
    static const ServerRules rules = Read<ServerRules>("server/season").at(0);
    return rules;
}
