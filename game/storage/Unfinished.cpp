#include "game/storage/Unfinished.h"

#include "game/storage/LocalCache.h"

namespace {

// An error of the database, such as a full disk, is logged, and the player plays on.
template <class F>
void Try(F action)
{
    try {
        if (LocalCache::HasStore()) action();
    } catch (const engine::DatabaseError& error) {
        engine::Log::Error(error.what());
    }
}

}  // namespace

void UnfinishedNotes::Write(const char* name, const std::string& text)
{
    Try([&] { LocalCache::Store().Run("REPLACE INTO unfinished VALUES (?, ?)", name, text); });
}

std::string UnfinishedNotes::Read(const char* name)
{
    std::string text;
    Try([&] {
        text = LocalCache::Store().Scalar("SELECT matter FROM unfinished WHERE name = @name", {{"@name", name}}).Text();
    });
    return text;
}

void UnfinishedNotes::Erase(const char* name)
{
    Try([&] { LocalCache::Store().Run("DELETE FROM unfinished WHERE name = ?", name); });
}
