#pragma once
#include <string>

namespace engine {

// Keeps a damaged database as PATH.broken, with its log, which must not get into the new one.
bool PutAside(const std::string& path);

}  // namespace engine
