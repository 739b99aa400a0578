#pragma once
#include <string>

namespace engine {

// Renames a damaged or foreign database to PATH.broken, so that a new one can take its place. Its write-ahead log is
// renamed too, because SQLite would otherwise copy it into the new database.
bool PutAside(const std::string& path);

// Puts the database aside if it is really damaged, and returns whether it has. SQLite also calls a database damaged
// when its drive cannot be read for a moment.
bool PutAsideIfDamaged(const std::string& path);

// Copies a database that may still be in use. False when it cannot be read.
bool CopyDatabase(const std::string& from, const std::string& to);

}  // namespace engine
