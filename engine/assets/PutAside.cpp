#include "engine/assets/PutAside.h"

#include "engine/assets/Files.h"

namespace engine {

bool PutAside(const std::string& path)
{
    std::string log = path + "-wal";
    if (Files::Exists(log)) Files::Move(log, path + ".broken-wal");
    return Files::Move(path, path + ".broken");
}

}  // namespace engine
