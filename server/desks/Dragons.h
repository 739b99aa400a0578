#pragma once

namespace GameProto {
class Evolve_monster_request;
class Login_data;
}  // namespace GameProto

namespace dragons {

// Takes the dragons and materials that the evolution costs. The new dragon waits in a loot ball until the player opens
// it.
void Evolve(GameProto::Login_data& game, const GameProto::Evolve_monster_request& request);

}  // namespace dragons
