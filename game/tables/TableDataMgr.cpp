#include "game/tables/TableDataMgr.h"

#include <array>

#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/ResMgr.h"
#include "game/tables/TableFile.h"

namespace {

constexpr std::array allTables{
#define ISLAND(Row) TableDataName::Row##Table,
#define FESTIVAL(Row) TableDataName::EventTemplate##Row##Table,
    GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND
#undef FESTIVAL
};

struct State {
    std::array<std::shared_ptr<const AnyTable>, allTables.size()> tables;
};
engine::PerGame<State> S;

// Tables that only the large festival's map uses. They are read there at their first use, after all updates.
bool IsOfFestival(TableDataName name) { return TableFile::Name(name).starts_with("EventTemplate"); }

const AnyTable* ReadSlot(TableDataName name)
{
    auto& table = S().tables[size_t(name)];
    if (!table) table = TableFile::Load(name);
    if (!table) {
        std::string missing = TableFile::Name(name);  // the log says "shopData" for ShopDataTable
        missing[0] = char(std::tolower(missing[0]));
        Debug::LogError(missing.substr(0, missing.size() - strlen("Table")) + "不存在");
    } else if (table->IsEmpty()) {
        Debug::LogError(TableFile::Name(name) + "未导入asset");
    }
    return table.get();
}

// On the large festival's map some tables have variants: returns the name of the one to use now.
TableDataName OnThisMap(TableDataName name)
{
    if (!InFestival()) return name;
    switch (name) {
#define ISLAND(Row)
#define FESTIVAL(Row)               \
    case TableDataName::Row##Table: \
        return TableDataName::EventTemplate##Row##Table;
        GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND
#undef FESTIVAL
        default:
            return name;
    }
}

}  // namespace

const AnyTable* TableDataMgr::Read(TableDataName name) { return ReadSlot(OnThisMap(name)); }

void TableDataMgr::Write(TableDataName name, std::shared_ptr<const AnyTable> table)
{
    S().tables[size_t(OnThisMap(name))] = std::move(table);
}

void TableDataMgr::LoadAllData()
{
    for (TableDataName name : allTables) {
        if (!IsOfFestival(name)) ReadSlot(name);
    }
}

void TableDataMgr::UnloadAllData()
{
    for (TableDataName name : allTables) {
        if (!IsOfFestival(name)) S().tables[size_t(name)] = nullptr;
    }
    ResMgr::UnloadAssetBundle("tables");
}
