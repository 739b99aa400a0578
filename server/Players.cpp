#include "server/Players.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "game/proto/Codec.h"
#include "server/FirstIsland.h"
#include "server/SavedGame.h"

Players::Players(engine::Database& database, std::vector<std::string> islands)
    : database(database), islands(std::move(islands))
{
    database.Execute(R"(
        CREATE TABLE IF NOT EXISTS games (user INTEGER PRIMARY KEY, game BLOB);
        CREATE TABLE IF NOT EXISTS visits (user INTEGER PRIMARY KEY, last INTEGER);
    )");
}

Players::~Players() = default;

const Players::Game& Players::GameOf(uint32_t user)
{
    auto& game = games[user];
    if (!game) {
        auto stored = database.Query("SELECT game FROM games WHERE user = @user", {{"@user", user}});
        const std::string& island = islands[std::min<size_t>(user, islands.size()) - 1];
        auto loaded = stored.Size() ? Codec::Parse<Game>(stored[0][0].Text()) : SavedGame::New(FirstIsland(island));
        if (!loaded) throw std::runtime_error(engine::Format("the game of player {0} cannot be read", user));
        SavedGame::BeginTasks(*loaded);
        SavedGame::BeginHandbook(*loaded);
        game = std::make_unique<const Game>(std::move(*loaded));
    }
    return *game;
}

int64_t Players::LastHere(uint32_t user)
{
    return database.Scalar("SELECT last FROM visits WHERE user = @user", {{"@user", user}}).Int64();
}
