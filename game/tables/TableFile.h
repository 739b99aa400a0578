#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "game/tables/TableDataMgr.h"

// Reads the files of tables: JSON lists with one row a line. A field that a row leaves out has its default value.
class TableFile {
public:
    static const std::string& Name(TableDataName name);  // "ShopDataTable"

    // Reads the table from the archives or, where they have none or a damaged one, from the program's own assets.
    static std::shared_ptr<const AnyTable> Load(TableDataName name);
    // Whether an archive was damaged when the table was loaded, so that rows which an update has brought are missing.
    static bool LacksUpdates(TableDataName name);

    // Null when the text is not JSON. Unknown columns and wrong values are logged and left out. If the text is the same
    // as last time, the same table with the same rows is returned.
    static std::shared_ptr<const AnyTable> Parse(TableDataName name, std::string_view json);
};
