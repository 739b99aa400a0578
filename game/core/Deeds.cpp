#include "game/core/Deeds.h"

#include "engine/core/Game.h"

namespace {
engine::PerGame<engine::Event<const Deed&>> told;
}  // namespace

void Deeds::Tell(const Deed& deed) { told().RaiseToAll(deed); }
engine::Event<const Deed&>& Deeds::Event_Told() { return told(); }
