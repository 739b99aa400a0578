#include "game/tables/TableFile.h"

#include <charconv>
#include <deque>

#include "game/core/Debug.h"
#include "game/core/ResMgr.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TaskRows.h"

using engine::Format;

namespace {

// Names the row in which a problem was found: "id 7" for the position "[3].price".
template <class Row>
std::string RowAt(const std::vector<Row>& rows, std::string_view where)
{
    size_t index = 0;
    if (where.starts_with('[')) std::from_chars(where.data() + 1, where.data() + where.size(), index);
    if constexpr (requires(Row row) { row.id; }) {
        if (index < rows.size()) return Format("id {0}", rows[index].id);
    }
    return Format("row {0}", index);
}

template <class Row>
std::shared_ptr<const AnyTable> ParseRows(const std::string& name, std::string_view json)
{
    static std::deque<std::vector<Row>> kept;  // see Table: rows outlive their tables
    std::vector<std::pair<std::string, std::string>> problems;
    auto& rows = kept.emplace_back(engine::FromJson<std::vector<Row>>(
        json, [&](std::string_view where, std::string_view what) { problems.emplace_back(where, what); }));
    for (const auto& [where, what] : problems) {
        Debug::LogErrorFormat("{0}.json, {1}: {2}: {3}", name, RowAt(rows, where), where, what);
    }

    auto table = std::make_shared<Table<Row>>();
    for (const Row& row : rows) {
        if constexpr (requires { row.id; }) {
            if (!table->Add(row.id, &row)) Debug::LogErrorFormat("id重复检查数据表{0} ({1}.json)", row.id, name);
        } else {
            table->Add(&row);
        }
    }
    return table;
}

struct Kind {
    std::string name;
    std::shared_ptr<const AnyTable> (*parse)(const std::string& name, std::string_view json);

    std::string text;                       // the JSON that was parsed last
    std::shared_ptr<const AnyTable> table;  // the table made from it
    bool lacksUpdates = false;
};

Kind& KindOf(TableDataName name)
{
    static Kind kinds[] = {
#define ISLAND(Row) {#Row "Table", ParseRows<Row>, {}, {}},
#define FESTIVAL(Row) {"EventTemplate" #Row "Table", ParseRows<Row>, {}, {}},
        GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND
#undef FESTIVAL
    };
    return kinds[size_t(name)];
}

}  // namespace

const std::string& TableFile::Name(TableDataName name) { return KindOf(name).name; }

std::shared_ptr<const AnyTable> TableFile::Load(TableDataName name)
{
    using engine::TextAsset;
    Kind& kind = KindOf(name);
    kind.lacksUpdates = ResMgr::IsReplacement(kind.name);
    for (auto load : {ResMgr::Load<TextAsset>, ResMgr::LoadResourcesOnly<TextAsset>}) {
        auto file = load(kind.name);
        if (auto table = file ? Parse(name, file->text) : nullptr) return table;
        kind.lacksUpdates = true;
    }
    return nullptr;
}

bool TableFile::LacksUpdates(TableDataName name) { return KindOf(name).lacksUpdates; }

std::shared_ptr<const AnyTable> TableFile::Parse(TableDataName name, std::string_view json)
{
    Kind& kind = KindOf(name);
    if (kind.table && kind.text == json) return kind.table;
    try {
        kind.table = kind.parse(kind.name, json);
        kind.text = json;
        return kind.table;
    } catch (const engine::JsonError& error) {
        Debug::LogErrorFormat("{0}.json: {1}", kind.name, error.what());
        return nullptr;
    }
}
