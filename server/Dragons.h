#pragma once

namespace GameProto {
class Evolve_monster_request;
class Login_data;
}  // namespace GameProto

namespace dragons {

// Takes what is given for it; the new one waits in a loot ball until the player lets it out.
void Evolve(GameProto::Login_data& game, const GameProto::Evolve_monster_request& request);

}  // namespace dragons
