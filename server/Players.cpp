#include "server/Players.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/proto/Codec.h"
#include "server/FirstIsland.h"
#include "server/SavedGame.h"

// The saved game of a new player. "Map_BaseCamp@5" begins at level 5, with what a player has saved up by then.
// "Map_BaseCamp@0" begins with the tutorial, which all other players have already finished.
static GameProto::Login_data Beginner(const std::string& island)
{
    constexpr uint32_t allianceCurrency = 13;
    auto parts = engine::text::Split(island, '@');
    GameProto::Login_data game = SavedGame::New(FirstIsland(parts[0]));
    auto level = uint32_t(parts.size() < 2 ? 1 : engine::text::ToInt(parts[1]).value_or(1));
    // The tutorial of an older version, which counts as finished.
    if (level > 0) game.mutable_game_data()->set_tutorial_data(R"({"VERSION":"0","Save":0})");
    if (parts.size() < 2 || level == 0) return game;
    GameProto::Essential_data& essential = *game.mutable_essential_data();
    essential.set_level(level);
    essential.set_diamond(essential.diamond() + 20 * level);
    game.mutable_game_data()->mutable_camp_data()->set_star(level);
    GameProto::Common_item& coins = *game.mutable_game_data()->mutable_extend_data()->add_bag();
    coins.set_id(allianceCurrency);
    coins.set_count(10 * level);
    return game;
}

Players::Players(engine::Database& database, std::string island) : database(database), island(std::move(island))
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
        auto loaded = stored.Size() ? Codec::Parse<Game>(stored[0][0].Text()) : Beginner(island);
        if (!loaded) throw std::runtime_error(engine::Format("the game of player {0} cannot be read", user));
        SavedGame::BeginTasks(*loaded);
        SavedGame::BeginHandbook(*loaded);
        SavedGame::UpdateLand(*loaded, FirstIsland(island.substr(0, island.find('@'))));
        game = std::make_unique<const Game>(std::move(*loaded));
    }
    return *game;
}

int64_t Players::LastHere(uint32_t user)
{
    return database.Scalar("SELECT last FROM visits WHERE user = @user", {{"@user", user}}).Int64();
}

bool Players::ReadsEnglish(uint32_t user)
{
    const std::string language =
        database.Scalar("SELECT language FROM languages WHERE user = @user", {{"@user", user}}).Text();
    return !language.empty() && language != "Chinese";
}
