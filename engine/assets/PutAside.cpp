#include "engine/assets/PutAside.h"

#include "engine/assets/Database.h"
#include "engine/assets/Files.h"

namespace engine {

bool PutAside(const std::string& path)
{
    std::string log = path + "-wal";
    if (Files::Exists(log)) Files::Move(log, path + ".broken-wal");
    return Files::Move(path, path + ".broken");
}

bool PutAsideIfDamaged(const std::string& path)
{
    ScratchFolder folder;
    Database copy(folder.Path("copy.db"));
    if (!CopyDatabase(path, copy.Path())) return false;
    try {
        if (copy.Scalar("PRAGMA quick_check(1)").Text() == "ok") return false;
    } catch (const DatabaseError& error) {
        if (!error.broken) return false;
    }
    return PutAside(path);
}

bool CopyDatabase(const std::string& from, const std::string& to)
{
    for (const char* part : {"", "-wal"}) {
        if (!Files::Exists(from + part)) continue;
        auto bytes = Files::Read(from + part);
        if (!bytes || !Files::Write(to + part, *bytes)) return false;
    }
    return true;
}

}  // namespace engine
