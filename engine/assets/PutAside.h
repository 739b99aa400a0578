#pragma once
#include <string>

namespace engine {

// Renames a damaged or foreign database to PATH.broken, so that a new one can take its place. Its write-ahead log is
// renamed too, because SQLite would otherwise copy it into the new database.
bool PutAside(const std::string& path);

}  // namespace engine
