#include "server/Visit.h"

#include <network.pb.h>

#include "game/proto/Codec.h"
#include "server/Purse.h"

Visit::Visit(Players& players, uint32_t user, int64_t now)
    : players(players),
      transaction(players.database),
      database(players.database),
      user(user),
      now(now),
      game(GameOf(user))
{
    purse::RecoverStamina(game, now);
}

Visit::~Visit() = default;

Players::Game& Visit::GameOf(uint32_t player)
{
    auto& copy = games[player];
    if (!copy) copy = std::make_unique<Players::Game>(players.GameOf(player));
    return *copy;
}

const Players::Game& Visit::See(uint32_t player)
{
    auto copy = games.find(player);
    return copy == games.end() ? players.GameOf(player) : *copy->second;
}

void Visit::Tell(uint32_t player, int32_t cmd, const google::protobuf::Message* message)
{
    news.push_back({player, {cmd, 0, message ? std::optional(Codec::Encode(*message)) : std::nullopt}});
}

void Visit::Keep()
{
    purse::RecoverStamina(game, now);
    for (const auto& [player, changed] : games) {
        // If the commit fails, it may have been written all the same. The game is then read again.
        players.games.erase(player);
        database.Run("REPLACE INTO games (user, game) VALUES (?, ?)", player, Codec::Encode(*changed));
    }
    database.Run("REPLACE INTO visits (user, last) VALUES (?, ?)", user, now);
    transaction.Commit();
    for (auto& [player, changed] : games) players.games[player] = std::move(changed);
    for (auto& [player, message] : news) players.news[player].push_back(std::move(message));
}
